import QtQuick
import Game
import "../kit"

// Who speaks, and what they say. The box is as dark as the player likes it.
Item {
  id: speech
  property var line: ({})
  property var plate: ({})
  property var box: ({})
  property var shownPlate: ({})  // keeps its words while it fades
  onPlateChanged: if (plate.IsShown) shownPlate = plate
  readonly property real lineHeight: (line.Text ?? "").includes("<r=") ? 1.65 : 1.4

  height: 300
  opacity: box.IsShown ? 1 : 0
  visible: opacity > 0
  Behavior on opacity { NumberAnimation { duration: Theme.brisk } }

  Rectangle {
    anchors { fill: parent; topMargin: -Theme.touch }
    opacity: speech.box.Opacity ?? 0
    Behavior on opacity { NumberAnimation { duration: Theme.calm } }
    gradient: Gradient {
      GradientStop { position: 0; color: Qt.alpha(Theme.black, 0) }
      GradientStop { position: 0.3; color: Theme.black }
      GradientStop { position: 1; color: Theme.black }
    }
  }

  Item {
    id: column
    anchors { horizontalCenter: parent.horizontalCenter; top: parent.top; bottom: parent.bottom }
    width: Math.min(parent.width - 4 * Theme.gapXXL, 1380)

    Row {
      id: name
      height: Theme.touchSmall
      spacing: Theme.gapM
      opacity: speech.plate.IsShown ? 1 : 0
      Behavior on opacity { NumberAnimation { duration: Theme.brisk } }
      Box {
        anchors.verticalCenter: parent.verticalCenter
        width: who.width + 2 * Theme.gapXL
        height: Theme.touchSmall
        radius: Theme.radiusS
        color: Theme.tones.primary.top
        colorTo: Theme.tones.primary.bottom
        shine: 0.3
        Label {
          id: who
          objectName: "speaker"
          anchors.centerIn: parent
          text: speech.shownPlate.Name ?? ""
          size: Theme.sizeTitle
          weight: Theme.heavy
          color: Theme.inkOnColor
        }
      }
      Label {
        anchors.verticalCenter: parent.verticalCenter
        text: speech.shownPlate.Affiliation ?? ""
        size: Theme.sizeSmall
        weight: Theme.bold
        color: Theme.inkOnColor
        effect: "shadow"
      }
    }

    TypedText {
      id: words
      objectName: "sentence"
      visible: speech.box.IsShown ?? false  // the box still fades when the next words are written
      anchors { top: name.bottom; topMargin: Theme.gapM; left: parent.left; right: parent.right; bottom: parent.bottom }
      line: speech.line
      // So large that all of it has room.
      readonly property int letters: (speech.line.Text ?? "").replace(/<[^>]*>/g, "").length
      readonly property real room: column.width * (column.height - name.height - Theme.gapM)
      readonly property real roomy: 0.9 * Math.sqrt(room / (speech.lineHeight * Math.max(1, letters)))
      size: Math.min(speech.box.Size ?? Theme.sizeTitle, Math.max(Theme.sizeTitle, roomy))
      lineHeight: speech.lineHeight
      weight: Theme.bold
      color: Theme.inkOnColor
      effect: "shadow"
    }
    Icon {
      anchors { right: parent.right; rightMargin: -Theme.touchSmall; bottom: parent.bottom; bottomMargin: Theme.gapXXL }
      name: "down"
      size: Theme.sizeLarge
      color: Theme.brightSkyBlue
      visible: speech.line.AtEnd ?? false
      SequentialAnimation on anchors.bottomMargin {
        running: speech.visible
        loops: Animation.Infinite
        NumberAnimation { to: Theme.gapXXL + 10; duration: 400; easing.type: Easing.OutQuad }
        NumberAnimation { to: Theme.gapXXL; duration: 400; easing.type: Easing.OutQuad }
      }
    }
  }
}
