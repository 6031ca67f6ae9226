import QtQuick
import Game
import "../icons"
import "../kit"

ModalWindow {
  frame: vm.Frame
  size: ModalWindow.Large
  okDimmed: !vm.Model.CanCustomize
  onPressed: button => button === ModalWindow.Ok ? act("Execute") : act("Press", button)

  Column {
    id: modules
    spacing: Theme.gapM
    Repeater {
      model: vm.Model.Modules
      IconCard {
        required property var row
        required property int index
        objectName: "module"
        icon: row
        onClicked: act("SelectModule", index)
      }
    }
  }
  Column {
    id: lines
    anchors { left: modules.right; leftMargin: Theme.gapXL }
    width: (parent.width - modules.width) * 0.5
    spacing: Theme.gapM
    SectionTitle { width: parent.width; text: "ギア効果"; note: "ロックした効果は抽選されません" }
    Repeater {
      model: vm.Model.Lines
      GearLine {
        required property var row
        required property int index
        width: lines.width
        line: row
        canLock: true
        onToggled: act("ToggleGearLock", index)
      }
    }
    CurrencyCard { width: parent.width; card: vm.Model.Money }
  }
  Item {
    anchors { left: lines.right; leftMargin: Theme.gapXL; right: parent.right; top: parent.top; bottom: parent.bottom }
    SectionTitle { id: title; width: parent.width; text: "使用する素材" }
    Flow {
      anchors { top: title.bottom; topMargin: Theme.gapM }
      width: parent.width
      spacing: Theme.gapL
      Repeater {
        model: vm.Model.Materials
        Column {
          required property var row
          required property int index
          spacing: Theme.gapS
          IconCard { objectName: "material"; icon: row.Icon; onClicked: act("SelectItem", index) }
          Row {
            anchors.horizontalCenter: parent.horizontalCenter
            spacing: Theme.gapM
            Label { text: row.StockCount; weight: Theme.bold; align: Label.Center }
            IconButton {
              objectName: "probabilityButton"
              icon: "percent"
              onClicked: act("OpenGearProbabilityWindow", index)
            }
          }
        }
      }
    }
  }
}
