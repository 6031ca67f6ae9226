import QtQuick
import Game
import "../icons"
import "../kit"

// How far the points go, and the chests on the way. A chest hops when the bar has come to it, until it is handed out.
Item {
  id: gauge
  property var points
  signal picked(int index)
  readonly property real room: track.width / Math.max(1, points.Chests.length)
  property bool hasIcons: false  // what is in the chests stands above them
  implicitHeight: Theme.touchLarge + Theme.gapL + (hasIcons ? Theme.touch : 0)

  Row {
    id: sum
    anchors.verticalCenter: track.verticalCenter
    width: Theme.card
    spacing: Theme.gapS
    Icon { anchors.verticalCenter: parent.verticalCenter; name: gauge.points.Sign; size: Theme.sizeHeading; color: Theme.brightOrange }
    Label {
      objectName: "point"
      anchors.verticalCenter: parent.verticalCenter
      width: parent.width - Theme.sizeHeading - 2 * Theme.gapS
      text: gauge.points.Point + "<size=28>P</size>"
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
    opacity: gauge.points.MissingContribution > 0 ? Theme.dimmed : 1
  }
  Repeater {
    model: gauge.points.Chests
    Touch {
      id: chest
      objectName: "chest"
      required property int index
      required property var modelData
      readonly property bool isOpen: modelData.IsOpen
      property bool opened: false  // once it has been shaken
      readonly property bool reached: !opened && track.shown * gauge.points.Chests.length > index + 0.99
      width: Theme.touchSmall + (modelData.IsGorgeous ? Theme.gapM : 0)
      height: width
      x: track.x + (index + 1) * gauge.room - width / 2
      y: track.y + track.height / 2 - height / 2
      scale: pressed ? 0.92 : 1
      opacity: track.opacity
      onClicked: gauge.picked(index)
      Component.onCompleted: opened = isOpen
      onIsOpenChanged: isOpen ? opening.start() : opened = false
      SequentialAnimation {
        id: opening
        SequentialAnimation {
          loops: 2
          NumberAnimation { target: chest; property: "rotation"; to: 14; duration: 25 }
          NumberAnimation { target: chest; property: "rotation"; to: -14; duration: 50 }
          NumberAnimation { target: chest; property: "rotation"; to: 0; duration: 25 }
        }
        ScriptAction { script: { chest.opened = true; burst.play("VE/getpoint") } }
      }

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
        Lively on anchors.verticalCenterOffset {
          shown: chest.reached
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
