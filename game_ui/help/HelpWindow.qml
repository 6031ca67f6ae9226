import QtQuick
import Game
import "../kit"

ModalWindow {
  title: "ヘルプ"
  size: ModalWindow.Large
  cancelText: "閉じる"
  onCancel: act("Leave")

  // It may be far down.
  function revealOpenCategory() {
    for (let i = 0; i < categories.count; ++i) categories.itemAt(i).forceLayout()
    list.forceLayout()
    for (let i = 0; i < categories.count; ++i) {
      const category = categories.itemAt(i)
      if (category.row.IsSelected) contents.contentY = Math.max(0, Math.min(category.y, list.height - contents.height))
    }
  }

  Scroll {
    id: contents
    width: 480
    height: parent.height
    count: categories.count
    emptyText: "ヘルプを読み込めませんでした"
    Column {
      id: list
      width: parent.width
      spacing: Theme.gapS
      Repeater {
        id: categories
        model: vm.Categories
        Column {
          id: category
          required property var row
          width: parent.width
          spacing: Theme.gapXS
          Touch {
            objectName: "category"
            width: parent.width
            height: Theme.touchSmall
            onClicked: act("SelectCategory", category.row.Id)
            Box {
              anchors.fill: parent
              radius: Theme.radiusS
              color: category.row.IsSelected ? Theme.tones.primary.top : Theme.tab
              colorTo: category.row.IsSelected ? Theme.tones.primary.bottom : Theme.tabTo
            }
            Label {
              anchors { fill: parent; leftMargin: Theme.gapL; rightMargin: Theme.gapXXL }
              text: category.row.Title
              weight: Theme.bold
              color: category.row.IsSelected ? Theme.inkOnColor : Theme.ink
            }
            Icon {
              anchors { right: parent.right; rightMargin: Theme.gapM; verticalCenter: parent.verticalCenter }
              name: category.row.IsSelected ? "up" : "down"
              size: Theme.sizeSmall
              color: category.row.IsSelected ? Theme.inkOnColor : Theme.inkSoft
            }
          }
          Repeater {
            model: category.row.IsSelected ? category.row.Articles : []
            Touch {
              id: entry
              objectName: "article"
              required property var modelData
              width: category.width
              height: Theme.touchSmall * 0.85
              onClicked: act("SelectArticle", modelData.Id)
              Box { anchors.fill: parent; radius: Theme.radiusS; color: entry.modelData.IsSelected ? Theme.tones.primary.pale : Theme.transparent }
              Label {
                anchors { fill: parent; leftMargin: Theme.gapXL; rightMargin: Theme.gapM }
                text: entry.modelData.Title
                size: Theme.sizeSmall
                weight: Theme.medium
                color: entry.modelData.IsSelected ? Theme.inkBlue : Theme.ink
              }
            }
          }
        }
      }
    }
  }
  Article {
    anchors { left: contents.right; right: parent.right; leftMargin: Theme.gapXXL }
    height: parent.height
    title: vm.Title
    elements: vm.Elements
    onLinked: url => act("OpenUrl", url)
    onJumped: (type, target) => act("Jump", type, target)
  }
}
