import QtQuick
import Game
import "../kit"

// How strong a party is: its combat power, which counts to its new value, and the bonus that its members earn together.
//
//   Strength { party: vm.Party; onClicked: act("OpenBuffDetail") }
Touch {
  id: strength
  property var party
  property color ink: Theme.ink
  implicitWidth: words.width + 2 * Theme.gapM
  implicitHeight: Theme.touchSmall
  sound: "ok"

  Box {
    anchors.fill: parent
    radius: Theme.roundEnds
    color: Theme.glass
    border: Theme.lineWidth
    borderColor: strength.hovered ? Theme.azure : Theme.line
  }
  Row {
    id: words
    anchors.centerIn: parent
    spacing: Theme.gapS
    Picture {
      anchors.verticalCenter: parent.verticalCenter
      width: strength.height - Theme.gapM
      height: width
      fillMode: Picture.Fit
      key: strength.party?.BuffPicture ?? ""
    }
    Label {
      anchors.verticalCenter: parent.verticalCenter
      text: "戦闘力"
      size: Theme.sizeNote
      weight: Theme.bold
      color: Theme.inkSoft
    }
    Label {
      id: number
      objectName: "power"
      anchors.verticalCenter: parent.verticalCenter
      text: strength.party?.Power ?? ""
      size: Theme.sizeLarge
      weight: Theme.heavy
      color: strength.party?.IsWeak ? Theme.inkRed : strength.ink
      onTextChanged: bump.restart()
      NumberAnimation on scale {
        id: bump
        running: false
        from: 1.25; to: 1
        duration: Theme.calm
        easing.type: Theme.settle
      }
    }
    Icon {
      objectName: "caution"
      anchors.verticalCenter: parent.verticalCenter
      visible: strength.party?.IsWeak ?? false
      name: "warning"
      size: Theme.sizeLarge
      color: Theme.redRyb
    }
  }
}
