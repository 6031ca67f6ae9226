import QtQuick

// The sheets of a page that lie side by side. On a high screen they are no higher than the one that `needs` most, and
// never lower than on a desktop.
//
//   Page { Sheets { needs: choices.needs; TeamBoard { … } ChoicePanel { id: choices; … } } }
Item {
  id: sheets
  property real needs
  property bool hasCompany: true    // nobody else stands among them
  KeptHeight { id: kept; needs: sheets.needs; width: sheets.width }
  width: parent.width
  height: Math.round(Math.min(parent.height, Math.max(kept.value, Theme.stageHeight - Theme.headerRoom - Theme.gapL)))
  Company { anchors.top: parent.bottom; room: sheets.hasCompany ? sheets.parent.height - sheets.height : 0 }
}
