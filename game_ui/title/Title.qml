import QtQuick
import Game
import "../kit"

Item {
  id: title
  readonly property string arrival: "atOnce"  // it has an opening of its own
  anchors.fill: parent

  Item {
    objectName: "ui"
    anchors.fill: parent
    opacity: vm.ShowUi ? 1 : 0
    visible: opacity > 0
    Behavior on opacity { NumberAnimation { duration: Theme.slow } }

    Touch {
      objectName: "startButton"
      sound: ""    // the way in has one of its own
      anchors.fill: parent
      interactable: vm.CanStart ?? false
      onClicked: act("StartGame")
    }
    Picture {
      objectName: "logo"
      readonly property bool isWords: true
      key: "Local/Title/logo.png"
      anchors { horizontalCenter: parent.horizontalCenter; top: parent.top; topMargin: Theme.gapM }
      width: Math.min(parent.width, parent.height * 16 / 9) * 0.4
      height: width * 580 / 1120
      NumberAnimation on scale { running: vm.ShowUi ?? false; from: 0.9; to: 1; duration: 2 * Theme.slow; easing.type: Theme.spring }
    }
    Box {
      anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom; bottomMargin: Theme.touchLarge }
      width: prompt.implicitWidth + 3 * Theme.touch
      height: Theme.touchLarge
      radius: Theme.roundEnds
      color: Theme.glass
      colorTo: Theme.glass
      Label {
        id: prompt
        objectName: "touchToStart"
        anchors.centerIn: parent
        visible: !vm.IsEntering
        text: "TOUCH TO START"
        size: Theme.sizeHeading
        weight: Theme.heavy
        letterSpacing: 0.12
        color: Theme.inkBlue
        Lively on opacity {
          shown: vm.ShowUi ?? false
          PauseAnimation { duration: 500 }
          NumberAnimation { to: 0; duration: 1000; easing.type: Easing.InOutSine }
          NumberAnimation { to: 1; duration: 1000; easing.type: Easing.InOutSine }
        }
      }
      Loading { objectName: "entering"; anchors.centerIn: parent; visible: vm.IsEntering ?? false }
    }

    component Plate: Touch {
      property string text
      property string icon
      width: row.width + Theme.gapXL
      height: Theme.touchSmall
      Box { anchors.fill: parent; radius: Theme.roundEnds; color: Theme.glass; colorTo: Theme.glass; opacity: parent.pressed ? 0.7 : 1 }
      Row {
        id: row
        anchors.centerIn: parent
        spacing: Theme.gapS
        Icon { anchors.verticalCenter: parent.verticalCenter; visible: name; name: parent.parent.icon; size: Theme.sizeLarge; color: Theme.azure }
        Label { anchors.verticalCenter: parent.verticalCenter; text: parent.parent.text; size: Theme.sizeSmall; weight: Theme.bold; color: Theme.ink }
      }
    }
    Row {
      anchors { left: parent.left; bottom: parent.bottom; margins: Theme.gapL }
      spacing: Theme.gapM
      Plate { objectName: "idButton"; icon: vm.ShowId ? "eye" : "hidden"; text: vm.ShowId ? vm.UserId : "IDを表示"; onClicked: act("SwitchIdToShowOrHide") }
      Plate { objectName: "worldSelectButton"; visible: vm.World.Name; icon: "globe"; text: vm.World.Name; onClicked: act("OpenWorldSelectionWindow") }
    }
    Label {
      anchors { right: parent.right; bottom: parent.bottom; margins: Theme.gapL }
      text: vm.Version
      size: Theme.sizeNote
      weight: Theme.bold
      color: Theme.white
      effect: "black"
    }
    IconButton {
      objectName: "menuButton"
      anchors { right: parent.right; top: parent.top; margins: Theme.gapL }
      icon: "menu"
      onClicked: act("OpenMenuWindow")
    }
  }
}
