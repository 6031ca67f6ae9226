import QtQuick

// What a sheet needs stays its height while the player filters, so that no button moves away from the finger.
//
//   KeptHeight { id: kept; needs: list.needs; width: page.width }    // another width is another page
QtObject {
  property real needs
  property real width
  property real value: 0
  property Timer beginning: Timer { interval: Theme.brisk }    // what stands on it still finds its places
  onNeedsChanged: value = beginning.running ? needs : Math.max(value, needs)
  onWidthChanged: { value = needs; beginning.restart() }
}
