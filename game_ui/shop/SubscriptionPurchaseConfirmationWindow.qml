import QtQuick
import Game
import "../kit"

// What a subscription brings, beside what there is to know before.
ModalWindow {
  id: modal
  frame: vm.Frame
  size: ModalWindow.Medium
  needs: Math.max(details.needs, cautions.needs)
  onPressed: button => act("Press", button)

  component Sheet: Item {
    property string title
    readonly property real needs: heading.height + Theme.gapM + scroll.needs
    property alias text: words.text
    property alias name: words.objectName
    width: (modal.page.width - Theme.gapXL) / 2
    height: modal.page.height
    SectionTitle { id: heading; text: parent.title }
    Scroll {
      id: scroll
      anchors { fill: parent; topMargin: heading.height + Theme.gapM }
      Label { id: words; width: parent.width; wrap: true; size: Theme.sizeSmall; lineHeight: 1.5 }
    }
  }
  Row {
    spacing: Theme.gapXL
    Sheet { id: details; title: "特典"; name: "detailText"; text: vm.Detail }
    Sheet { id: cautions; title: "ご購入の前に"; name: "precautionText"; text: vm.Precaution }
  }
}
