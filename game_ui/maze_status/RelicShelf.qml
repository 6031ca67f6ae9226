import QtQuick
import Game
import "../icons"
import "../kit"

// Relics side by side, and below them what one of them does.
Item {
  id: shelf
  property var relics
  readonly property real needs: grid.needs + (told.visible ? Theme.gapM + told.height : 0)
  signal picked(int index)
  IconGrid {
    id: grid
    objectName: "relics"
    anchors { left: parent.left; right: parent.right; top: parent.top; bottom: told.top; bottomMargin: Theme.gapM }
    size: Theme.touchLarge + Theme.gapL
    itemName: "relic"
    rows: shelf.relics.Icons
    emptyText: "まだレリックはありません"
    onPicked: index => shelf.picked(index)
  }
  Panel {
    id: told
    anchors { left: parent.left; right: parent.right; bottom: parent.bottom }
    height: visible ? Theme.card - Theme.gapL : 0
    visible: shelf.relics.Icons.length > 0
    radius: Theme.radiusM
    lift: Theme.liftLow
    ThingIcon {
      id: icon
      x: Theme.gapM
      anchors.verticalCenter: parent.verticalCenter
      width: Theme.touchLarge + Theme.gapM
      height: width
      visible: !!shelf.relics.Icon
      icon: shelf.relics.Icon
    }
    Column {
      anchors { left: icon.right; right: parent.right; verticalCenter: parent.verticalCenter; margins: Theme.gapM }
      spacing: Theme.gapXS
      Label { objectName: "relicName"; width: parent.width; text: shelf.relics.Name; weight: Theme.heavy; color: Theme.ink }
      Label { width: parent.width; height: 2.6 * size; verticalAlign: Label.Top; wrap: true; text: shelf.relics.Description; size: Theme.sizeSmall; color: Theme.inkSoft }
    }
  }
}
