import QtQuick
import Game
import "../kit"

// Over every screen: who the player is, what they have, and the ways to everything.
Item {
  id: header
  property string component: "Header"
  property bool listensToBack: true
  anchors.fill: parent

  readonly property bool shown: vm.IsShown ?? false
  readonly property bool open: shown && (vm.IsMenuOpen ?? false)
  readonly property var parts: vm.Model
  onPartsChanged: settling.restart()
  Timer { id: settling; interval: 200 }  // a second press of the way back belongs to the screen that was left

  HeaderPart {
    objectName: "headerUi"
    anchors { left: parent.left; right: parent.right; top: parent.top }
    height: Theme.headerRoom
    fromY: -Theme.headerRoom
    shown: header.shown && !header.open

    TitleBar {
      objectName: "titleBar"
      visible: vm.Model.Title ?? false
      title: vm.Model.TitleText ?? ""
      dark: vm.Model.IsOfMaze ?? false
      canBack: vm.Model.CanBack ?? false
      canHelp: vm.Model.CanHelp ?? false
      canGuide: vm.Model.CanGuide ?? false
      listensToBack: header.listensToBack && !settling.running
      onBack: act("MoveBack")
      onHelp: act("OpenHelp")
    }
    HeaderProfile {
      objectName: "profile"
      anchors { left: parent.left; top: parent.top; leftMargin: Theme.gapL; topMargin: Theme.gapM }
      visible: vm.Model.Profile ?? false
    }
    Row {
      anchors { right: parent.right; top: parent.top; rightMargin: Theme.gapL; topMargin: Theme.gapL }
      spacing: Theme.gapM
      Currency {
        objectName: "vipRank"
        visible: vm.Model.VipRank ?? false
        icon: "crown"
        tone: "warm"
        text: "VIP " + vm.User.VipRank
        onClicked: act("MoveToVipRank")
      }
      Currency {
        objectName: "ticket"
        visible: vm.Model.Ticket ?? false
        picture: vm.User.TicketPicture ?? ""
        text: vm.User.Tickets ?? ""
        onClicked: act("ShowTicketDetail")
      }
      Currency {
        objectName: "point"
        visible: vm.Model.Point ?? false
        picture: vm.User.PointPicture ?? ""
        text: vm.User.Points ?? ""
        canAdd: true
        onClicked: act("ShowPointDetail")
        onAdded: act("MoveToExchange")
      }
      Currency {
        objectName: "money"
        visible: vm.Model.Money ?? false
        icon: "coins"
        tone: "warm"
        text: vm.User.Money ?? ""
        onClicked: act("ShowMoneyDetail")
      }
      Currency {
        objectName: "gem"
        visible: vm.Model.Gem ?? false
        icon: "gem"
        text: vm.User.Gems ?? ""
        note: vm.User.PaidGems ?? ""
        canAdd: true
        onClicked: act("ShowGemDetail")
        onAdded: act("MoveToGemShop")
      }
      IconButton { objectName: "gemDetail"; visible: vm.Model.GemDetail ?? false; icon: "info"; onClicked: act("OpenGemDetailWindow") }
      IconButton { objectName: "newsButton"; visible: vm.Model.Menu ?? false; icon: "news"; onClicked: act("OpenNews") }
      IconButton {
        objectName: "homeButton"
        leaves: true
        visible: (vm.Model.Menu ?? false) && !vm.Model.Home
        icon: "home"
        onClicked: act("MoveToHome")
      }
      IconButton { objectName: "menuButton"; visible: vm.Model.Menu ?? false; icon: "menu"; tone: "primary"; onClicked: act("OpenMenu") }
    }
  }

  HeaderMenu { objectName: "globalMenuUi"; anchors.fill: parent; shown: header.open }
  HeaderSide {
    objectName: "globalSideMenuUi"
    anchors { right: parent.right; top: parent.top; rightMargin: Theme.gapL; topMargin: Theme.headerRoom + Theme.gapM }
    shown: header.open || header.shown && (vm.Model.Home ?? false)
  }
  HeaderFooter {
    objectName: "footerUi"
    anchors { left: parent.left; right: parent.right; bottom: parent.bottom }
    shown: header.open || header.shown && (vm.Model.Footer ?? false)
  }
}
