import QtQuick
import Game
import "../../game_ui/kit"

// Every piece that screens are made of, with its states. Look here first, and copy the line that you need.
Item {
  id: showcase
  anchors.fill: parent
  property int page: vm.Page ?? 0
  property string opened: vm.Opened ?? ""

  TitleBar {
    title: "見本帳"
    enabled: !showcase.opened
    canHelp: true
    Currency { icon: "ticket"; text: vm.Tickets; tone: "accent" }
    Currency { icon: "coins"; text: vm.Money; tone: "warm" }
    Currency { icon: "gem"; text: vm.Gems; canAdd: true }
  }
  TabPage {
    enabled: !showcase.opened
    categories: vm.Pages
    current: showcase.page
    onPicked: index => showcase.page = index
    Loader {
      anchors.fill: parent
      source: ["Buttons.qml", "Inputs.qml", "Lists.qml", "Notes.qml", "Windows.qml", "Assets.qml"][showcase.page]
    }
  }
  Loader {
    anchors.fill: parent
    source: showcase.opened ? showcase.opened + ".qml" : ""
  }
}
