import QtQuick
import Game
import "../help"
import "../kit"

ModalWindow {
  frame: vm.Frame
  size: ModalWindow.Large
  cancelText: vm.IsReading ? "" : "閉じる"
  firstText: vm.IsReading ? "一覧へ戻る" : ""
  firstIcon: "back"
  onPressed: button => button === ModalWindow.CustomFirst ? act("BackFromDetail") : act("Press", button)

  Item {
    anchors.fill: parent
    visible: !vm.IsReading
    Tabs {
      id: tabs
      anchors.horizontalCenter: parent.horizontalCenter
      width: Math.min(parent.width, vm.Tabs.length * Theme.card * 2)
      visible: vm.Tabs.length > 0
      rows: vm.Tabs
      current: vm.Current
      onPicked: index => act("Pick", index)
    }
    List {
      anchors { top: tabs.bottom; topMargin: Theme.gapL; left: parent.left; right: parent.right; bottom: parent.bottom }
      objectName: "articles"
      rows: vm.Cells
      topic: vm.Current
      emptyText: vm.EmptyText
      delegate: Card {
        id: cell
        required property var row
        required property int index
        objectName: "article"
        width: ListView.view.width
        height: Theme.card
        badge: row.NewBadge ? "NEW" : ""
        onClicked: act("Read", index)
        Picture {
          id: banner
          anchors { left: parent.left; leftMargin: Theme.gapM; verticalCenter: parent.verticalCenter }
          width: height * 3
          height: parent.height - 2 * Theme.gapM
          key: cell.row.Banner
          fillMode: Picture.Crop
          radius: Theme.radiusS
        }
        Column {
          anchors {
            left: banner.right
            leftMargin: Theme.gapL
            right: parent.right
            rightMargin: Theme.gapL
            verticalCenter: parent.verticalCenter
          }
          spacing: Theme.gapM
          NewsSign { news: cell.row }
          Label { width: parent.width; text: cell.row.TitleText; size: Theme.sizeLarge; weight: Theme.bold; overflow: Label.Marquee }
        }
      }
    }
  }
  Item {
    anchors.fill: parent
    visible: vm.IsReading
    NewsSign { id: sign; news: vm.Article }
    Article {
      anchors { top: sign.bottom; topMargin: Theme.gapS; left: parent.left; right: parent.right; bottom: parent.bottom }
      title: vm.Article.TitleText
      banner: vm.Article.Banner
      elements: vm.Article.Elements
      onLinked: url => act("OpenUrl", url)
      onJumped: (type, target) => act("Jump", type, target)
    }
  }
}
