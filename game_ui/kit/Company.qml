import QtQuick

// Short sheets leave room for somebody, below them or beside: `Company { anchors.top: sheet.bottom; room: … }`. Lumo can
// be in the sheet, to say that there is nothing, so it is Soveki.
Item {
  id: company
  objectName: "company"
  property real room    // down to the end of the page
  anchors { right: parent.right; rightMargin: Theme.card + Theme.gapXXL }
  visible: room > 0.3 * Theme.stageHeight
  Figure { key: company.visible ? "SCS/n10002" : ""; y: Theme.gapXXL + 1345 * scale; scale: 0.8 }
}
