import QtQuick

// The sheets of a page that lie side by side. On a high screen they are no higher than the one that `needs` most, and
// never lower than on a desktop. They keep their height while the player filters, so that no button moves away from the
// finger.
//
//   Page { Sheets { needs: choices.needs; TacticsBoard { … } ChoicePanel { id: choices; … } } }
Item {
  id: sheets
  property real needs: Infinity
  property real kept: 0
  onNeedsChanged: kept = Math.max(kept, needs)
  onWidthChanged: kept = needs
  width: parent.width
  height: Math.round(Math.min(parent.height, Math.max(kept, Theme.stageHeight - Theme.headerRoom - Theme.gapL)))
  Company { anchors.top: parent.bottom; room: sheets.parent.height - sheets.height }
}
