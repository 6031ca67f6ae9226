import QtQuick
import Game
import "../icons"
import "../kit"

// A step of growth: on the left what it is, on the right what it will be, and below what that costs.
ModalWindow {
  id: window
  frame: vm.Frame
  readonly property bool isShort: !vm.Model.Before.Description
  size: isShort ? ModalWindow.SmallWide : ModalWindow.Medium
  okDimmed: !vm.Model.CanExecute
  onPressed: button => button === ModalWindow.Ok ? act("Execute") : act("Press", button)

  component Side: Box {
    id: sheet
    property var side
    property bool isNext: false
    radius: Theme.radiusL
    color: isNext ? Theme.tones.warm.pale : Theme.desk
    ThingIcon { id: icon; x: Theme.gapL; y: window.isShort ? (parent.height - height) / 2 : x; width: Theme.card * (window.isShort ? 0.6 : 0.8); height: width; icon: sheet.side.Icon }
    Column {
      anchors { left: icon.right; right: parent.right; verticalCenter: icon.verticalCenter; margins: Theme.gapL }
      spacing: Theme.gapS
      Label { width: parent.width; text: sheet.side.Name; size: Theme.sizeLarge; weight: Theme.heavy; overflow: Label.Marquee }
      Label {
        objectName: sheet.isNext ? "afterLevel" : "beforeLevel"
        width: parent.width
        text: sheet.side.Kinds ? "Lv. " + sheet.side.Level : sheet.side.Level
        size: Theme.sizeTitle
        weight: Theme.heavy
        color: sheet.isNext ? Theme.inkOrange : Theme.inkBlue
      }
      SkillKinds { visible: sheet.side.Kinds; text: sheet.side.Kinds }
    }
    Scroll {
      anchors { left: parent.left; right: parent.right; top: icon.bottom; bottom: parent.bottom; margins: Theme.gapL }
      visible: sheet.side.Description
      Label { width: parent.width; wrap: true; text: sheet.side.Description; size: Theme.sizeSmall; lineHeight: 1.4 }
    }
  }

  Lead { id: lead; text: vm.Model.Lead }
  Item {
    id: sides
    anchors { top: lead.bottom; topMargin: Theme.gapL; bottom: costs.top; bottomMargin: Theme.gapL }
    width: parent.width
    Side { width: (parent.width - Theme.gapXXL) / 2; height: parent.height; side: vm.Model.Before }
    Side { anchors.right: parent.right; width: (parent.width - Theme.gapXXL) / 2; height: parent.height; side: vm.Model.After; isNext: true }
    Icon { anchors.centerIn: parent; name: "right"; size: Theme.sizeHeading; color: Theme.tropicalOrange }
  }
  IconFlow {
    id: costs
    anchors { bottom: parent.bottom; horizontalCenter: parent.horizontalCenter }
    width: Math.min(parent.width, vm.Model.Costs.length * (cell.width + Theme.gapM) - Theme.gapM)
    cell: Qt.size(height, height)
    height: Theme.card * (window.isShort ? 0.7 : 1)
    icons: vm.Model.Costs
    onPicked: index => act("OpenIconDetailWindow", index)
  }
}
