import QtQuick
import Game
import "../icons"
import "../kit"

// How far the points go, and the chests on the way. A chest that has been reached hops until it is handed out.
Item {
  id: gauge
  property var points
  signal picked(int index)
  readonly property real room: track.width / Math.max(1, points.Chests.length)
  readonly property bool hasIcons: points.Chests.length > 0 && (points.Chests.get ? points.Chests.get(0) : points.Chests[0]).Icon.length > 0
  implicitHeight: Theme.touchLarge + Theme.gapL + (hasIcons ? Theme.touch : 0)

  Row {
    id: sum
    anchors.verticalCenter: track.verticalCenter
    width: Theme.card
    spacing: Theme.gapS
    Icon { anchors.verticalCenter: parent.verticalCenter; name: "star"; size: Theme.sizeHeading; color: Theme.brightOrange }
    Label {
      objectName: "point"
      anchors.verticalCenter: parent.verticalCenter
      width: parent.width - Theme.sizeHeading - 2 * Theme.gapS
      text: gauge.points.Point + "<size=20>P</size>"
      size: Theme.sizeHeading
      weight: Theme.heavy
      color: Theme.ink
    }
  }
  ProgressBar {
    id: track
    anchors { left: sum.right; right: parent.right; rightMargin: Theme.touchSmall / 2 }
    y: Theme.touchSmall / 2 - height / 2 + Theme.gapS + (gauge.hasIcons ? Theme.touch : 0)
    tone: "warm"
    amount: gauge.points.Ratio
  }
  Repeater {
    model: gauge.points.Chests
    Touch {
      id: chest
      objectName: "chest"
      required property int index
      required property var modelData
      readonly property bool opened: modelData.IsOpen
      readonly property bool reached: !opened && gauge.points.Point >= modelData.Point
      width: Theme.touchSmall + (modelData.IsGorgeous ? Theme.gapM : 0)
      height: width
      x: track.x + (index + 1) * gauge.room - width / 2
      y: track.y + track.height / 2 - height / 2
      scale: pressed ? 0.92 : 1
      onClicked: gauge.picked(index)
      onOpenedChanged: if (opened) burst.play("VE/getpoint")

      Repeater {
        model: chest.modelData.Icon
        ThingIcon {
          required property var modelData
          anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.top; bottomMargin: Theme.gapXS }
          width: Theme.touch
          height: width
          icon: modelData
        }
      }
      Box {
        id: face
        anchors.fill: parent
        radius: Theme.roundEnds
        readonly property var tone: Theme.tones[chest.opened ? "plain" : chest.modelData.IsGorgeous ? "accent" : "warm"]
        color: tone.top
        colorTo: tone.bottom
        border: Theme.frame
        borderColor: Theme.paper
        lift: Theme.liftLow
        Icon {
          anchors.centerIn: parent
          name: chest.opened ? "check" : chest.modelData.IsGorgeous ? "gift" : "chest"
          size: parent.width * 0.5
          color: face.tone.text
        }
        SequentialAnimation on anchors.verticalCenterOffset {
          running: chest.reached
          loops: Animation.Infinite
          NumberAnimation { to: -Theme.gapM; duration: Theme.calm; easing.type: Easing.OutQuad }
          NumberAnimation { to: 0; duration: Theme.calm; easing.type: Easing.InQuad }
          PauseAnimation { duration: 2 * Theme.slow }
        }
      }
      Label {
        anchors { top: parent.bottom; horizontalCenter: parent.horizontalCenter }
        text: chest.modelData.Point
        size: Theme.sizeNote
        weight: Theme.bold
        color: chest.opened ? Theme.inkFaint : Theme.inkSoft
      }
      Effect { id: burst; anchors.centerIn: parent }
    }
  }
}
