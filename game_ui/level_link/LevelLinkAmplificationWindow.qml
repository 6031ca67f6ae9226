import QtQuick
import Game
import "../kit"

ModalWindow {
  frame: vm.Frame
  size: ModalWindow.SmallLong
  needs: missing.y + missing.height
  okDimmed: vm.Model.Shortage
  onPressed: button => button === ModalWindow.Ok ? act("AmplifyLevel") : act("Press", button)

  Lead { id: lead; text: "素材を使用してリンクレベルを上げますか？" }
  Label {
    id: levels
    anchors { top: lead.bottom; topMargin: Theme.gapL }
    width: parent.width
    align: Label.Center
    text: "Lv. " + vm.Model.BeforeLevel + "　<sprite name=right_arrow color=#ff701a>　<color=#ff701a>" + vm.Model.AfterLevel
    size: Theme.sizeHeading
    weight: Theme.heavy
  }
  CurrencyCards { id: costs; anchors { top: levels.bottom; topMargin: Theme.gapL } width: parent.width; cards: vm.Model.Costs }
  Label {
    id: missing
    anchors { top: costs.bottom; topMargin: Theme.gapM }
    width: parent.width
    align: Label.Center
    visible: vm.Model.Shortage
    text: "素材が足りません"
    weight: Theme.bold
    color: Theme.inkRed
  }
}
