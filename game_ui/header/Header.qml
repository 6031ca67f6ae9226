import QtQuick
import Game
import "../kit"

// Over every screen: who the player is, what they have, and the ways to everything.
Item {
  id: header
  property string component: "Header"
  property bool listensToBack: true
  anchors.fill: parent
  visible: vm.IsShown ?? false

  readonly property bool open: vm.IsMenuOpen ?? false

  TitleBar {
    objectName: "title"
    visible: (vm.Model.Title ?? false) && !header.open
    title: vm.Model.TitleText
    canBack: vm.Model.CanBack ?? false
    canHelp: vm.Model.CanHelp ?? false
    onBack: act("MoveBack")
    onHelp: act("OpenHelp")
  }

  HeaderProfile {
    objectName: "profile"
    anchors { left: parent.left; top: parent.top; leftMargin: Theme.gapXL; topMargin: Theme.gapM }
    visible: (vm.Model.Profile ?? false) && !header.open
  }

  Row {
    objectName: "uiRightTop"
    anchors { right: parent.right; top: parent.top; rightMargin: Theme.gapL; topMargin: Theme.gapM }
    spacing: Theme.gapM
    visible: !header.open
    Currency {
      objectName: "vipRank"
      visible: vm.Model.VipRank ?? false
      icon: "crown"; tone: "warm"; text: "VIP " + vm.User.VipRank
      onClicked: act("MoveToVipRank")
    }
    Currency { objectName: "ticket"; visible: vm.Model.Ticket ?? false; picture: vm.User.TicketPicture; text: vm.User.Tickets }
    Currency {
      objectName: "point"
      visible: vm.Model.Point ?? false
      picture: vm.User.PointPicture; text: vm.User.Points
      canAdd: true
      onAdded: act("MoveToExchange")
    }
    Currency { objectName: "money"; visible: vm.Model.Money ?? false; icon: "coins"; tone: "warm"; text: vm.User.Money }
    Column {
      visible: vm.Model.Gem ?? false
      Currency {
        objectName: "gem"
        icon: "gem"; text: vm.User.Gems
        canAdd: true
        onClicked: act("OpenGemDetailWindow")
        onAdded: act("MoveToGemShop")
      }
      Label { anchors.right: parent.right; visible: text; text: vm.User.PaidGems; size: Theme.sizeNote; weight: Theme.bold; color: Theme.ink }
    }
    IconButton { objectName: "newsButton"; visible: vm.Model.Home ?? false; icon: "news"; onClicked: act("OpenNews") }
    IconButton { objectName: "homeButton"; visible: (vm.Model.Menu ?? false) && !vm.Model.Home; icon: "home"; onClicked: act("PressFooter", 1) }
    IconButton { objectName: "menuButton"; visible: vm.Model.Menu ?? false; icon: "menu"; tone: "primary"; onClicked: act("OpenMenu") }
  }

  Loader {
    objectName: "globalMenu"
    anchors.fill: parent
    active: header.open
    sourceComponent: HeaderMenu {}
  }
  HeaderFooter {
    objectName: "footer"
    shown: header.open || (vm.Model.Footer ?? false)
  }
}
