import QtQuick
import Game
import "../icons"
import "../kit"

ModalWindow {
  frame: vm.Frame
  size: ModalWindow.Large
  okDimmed: !vm.Model.CanCustomize
  onPressed: button => button === ModalWindow.Ok ? act("Execute") : act("Press", button)

  ModuleColumn { id: modules; height: parent.height; icons: vm.Model.Modules; onPicked: index => act("SelectModule", index) }
  Item {
    id: gears
    anchors { left: modules.right; leftMargin: Theme.gapXL; top: parent.top; bottom: parent.bottom }
    width: (parent.width - modules.width) * 0.5
    SectionTitle { id: effects; width: parent.width; text: "ギア効果"; note: "ロックした効果は抽選されません" }
    Column {
      id: lines
      anchors { top: effects.bottom; bottom: price.top; margins: Theme.gapM }
      width: parent.width
      spacing: Theme.gapM
      readonly property real share: (height + spacing) / Math.max(1, vm.Model.Lines.length) - spacing
      Repeater {
        model: vm.Model.Lines
        GearLine {
          required property var row
          required property int index
          width: lines.width
          height: lines.share
          line: row
          canLock: true
          onToggled: act("ToggleGearLock", index)
        }
      }
    }
    SectionTitle { id: price; anchors.bottom: money.top; text: "ロックの費用" }
    CurrencyCard { id: money; anchors.bottom: parent.bottom; width: parent.width; card: vm.Model.Money }
  }
  Item {
    id: choice
    anchors { left: gears.right; leftMargin: Theme.gapXL; right: parent.right; top: parent.top; bottom: parent.bottom }
    SectionTitle { id: title; width: parent.width; text: "使用する素材" }
    Flow {
      id: materials
      readonly property int count: vm.Model.Materials.length
      readonly property int columns: count > 4 ? 3 : 2
      readonly property real below: Theme.gapS + Theme.touch    // what stands below each
      readonly property real side: Math.min(modules.side, (choice.width + spacing) / columns - spacing,
                                            (choice.height - title.height - Theme.gapM + spacing) / Math.ceil(count / columns) - spacing - below)
      anchors { centerIn: parent; verticalCenterOffset: title.height / 2 }
      width: columns * (side + spacing) - spacing + 1
      spacing: Theme.gapL
      Repeater {
        model: vm.Model.Materials
        Column {
          required property var row
          required property int index
          spacing: Theme.gapS
          IconCard { objectName: "material"; width: materials.side; height: width; icon: row.Icon; onClicked: act("SelectItem", index) }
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
