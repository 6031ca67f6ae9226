import QtQuick
import Game
import "../kit"
import "../trophy"

ModalWindow {
  id: window
  frame: vm.Frame
  size: ModalWindow.Large
  readonly property var chosen: vm.SelectedTrophy
  okDimmed: chosen.Id > 0 && !chosen.HasTrophy
  onOk: act("PostApiAccountUserTrophy")
  onCancel: act("Press", ModalWindow.Cancel)

  Column {
    id: change
    width: Theme.card * 3
    spacing: Theme.gapM
    component Heading: Label { size: Theme.sizeSmall; weight: Theme.bold; color: Theme.inkSoft }
    component Plate: Trophy { width: change.width; interactable: false }

    Heading { text: "いまの称号" }
    Plate { objectName: "beforeTrophy"; trophy: vm.BeforeTrophy }
    Icon { anchors.horizontalCenter: parent.horizontalCenter; name: "down"; size: Theme.sizeHeading; color: Theme.azure }
    Heading { text: "あたらしい称号" }
    Plate { objectName: "afterTrophy"; trophy: window.chosen.Args }
    Label {
      objectName: "selectedTrophyName"
      width: parent.width
      text: window.chosen.Name
      size: Theme.sizeLarge
      weight: Theme.heavy
      overflow: Label.Marquee
    }
    Label {
      objectName: "selectedTrophyIntroduction"
      width: parent.width
      wrap: true
      text: window.chosen.Introduction
      size: Theme.sizeSmall
      color: Theme.inkSoft
    }
    Button {
      objectName: "rankChangeButton"
      visible: window.chosen.Id > 0 && !window.chosen.IsOnlyOneRank
      anchors.horizontalCenter: parent.horizontalCenter
      height: Theme.touchSmall
      size: Theme.sizeSmall
      tone: "plain"
      icon: "medal"
      text: "ランクをえらぶ"
      dimmed: !window.chosen.HasTrophy
      onClicked: act("OpenTrophyRankChangeWindow")
      Badge { anchors { right: parent.right; top: parent.top; margins: -Theme.gapS } text: window.chosen.HasNewRankTrophy ? "•" : "" }
    }
  }

  Item {
    anchors { left: change.right; leftMargin: Theme.gapXXL; right: parent.right; top: parent.top; bottom: parent.bottom }
    Tabs {
      id: tabs
      width: parent.width
      rows: vm.Categories
      current: vm.CategoryType
      onPicked: index => act("SelectCategoryType", index)
    }
    Row {
      id: tools
      anchors { top: tabs.bottom; topMargin: Theme.gapM }
      spacing: Theme.gapXL
      CheckBox { objectName: "unownedDisplayButton"; text: "未所持も表示"; checked: vm.UnownedDisplay; onClicked: act("SwitchUnownedDisplay") }
      CheckBox { objectName: "sortButton"; text: "古い順"; checked: vm.Sort; onClicked: act("SwitchSort") }
    }
    Grid {
      objectName: "titles"
      anchors { fill: parent; topMargin: tabs.height + tools.height + 2 * Theme.gapM }
      cell: Qt.size((width - gap) / 2 - 1, (width / 2 - Theme.gapM) * 120 / 560)
      rows: vm.Trophies
      topic: vm.CategoryType
      emptyText: "この種類の称号はまだありません"
      delegate: Item {
        id: place
        required property var row
        required property int index
        width: GridView.view.cellWidth
        height: GridView.view.cellHeight
        TrophyCell {
          objectName: "title"
          width: parent.width - Theme.gapM
          height: width * 120 / 560
          title: place.row
          onClicked: act("SelectTrophy", place.index)
        }
      }
    }
  }
}
