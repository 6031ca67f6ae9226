import QtQuick
import Game
import "../icons"
import "../kit"

// Where the way forks: the map of the search, and what the chosen way holds.
Item {
  id: panel
  readonly property var route: vm.Route
  property alias picture: view
  anchors { fill: parent; topMargin: Theme.headerRoom + Theme.gapM; bottomMargin: Theme.card + Theme.gapM; leftMargin: Theme.gapXXL; rightMargin: Theme.gapXXL }

  Item {
    anchors { left: parent.left; right: way.left; rightMargin: Theme.gapL; top: parent.top; bottom: parent.bottom }
    Box { anchors.fill: parent; radius: Theme.radiusL; color: Theme.dark; opacity: 0.8 }
    List {
      id: map
      objectName: "map"
      // A search that has just begun has a short map, which stands large in the middle.
      readonly property real most: parent.width - 2 * Theme.gapL
      readonly property int steps: Math.max(1, panel.route.Columns.length)
      readonly property real step: Math.max(330, Math.min(460, most / steps - Theme.gapS))
      anchors { horizontalCenter: parent.horizontalCenter; horizontalCenterOffset: overflows ? 0 : 0.145 * step; top: parent.top; bottom: parent.bottom; topMargin: Theme.gapL; bottomMargin: Theme.gapL }
      width: Math.min(most, steps * step + 2 * Theme.gapM)
      across: true
      opensAt: -1
      spacing: 0
      paper: Theme.transparent
      rows: panel.route.Columns
      delegate: Item {
        id: column
        required property var row
        required property int index
        z: index  // lines end beneath the next card, also when the list was filled from its end
        width: map.step
        height: map.height - Theme.gapXL
        Box {
          x: -Theme.gapS
          width: 0.71 * map.step + 2 * Theme.gapS
          height: parent.height
          visible: column.row.IsPresent
          radius: Theme.radiusL
          color: Theme.brightSkyBlue
          opacity: 0.14
          Lively on opacity {
            shown: visible
            NumberAnimation { from: 0.14; to: 0.28; duration: 1000; easing.type: Easing.InOutSine }
            NumberAnimation { from: 0.28; to: 0.14; duration: 1000; easing.type: Easing.InOutSine }
          }
        }
        Repeater {
          model: column.row.Cards
          RouteCard {
            width: 0.71 * map.step
            reach: column.height
            gap: column.width - width
            onClicked: act("Route.Choose", card.OptionId)
          }
        }
      }
    }
  }

  Panel {
    id: way
    anchors { right: parent.right; top: parent.top; bottom: parent.bottom }
    width: 560
    Picture {
      id: view
      x: Theme.gapM
      y: Theme.gapM
      width: parent.width - 2 * x
      height: Math.min(width * 9 / 16, parent.height * 0.42)
      key: panel.route.Picture
      fillMode: Picture.Crop
      radius: Theme.radiusM
    }
    Column {
      anchors { left: view.left; right: view.right; top: view.bottom; topMargin: Theme.gapM }
      spacing: Theme.gapS
      Label { objectName: "routeName"; width: parent.width; text: "<color=" + panel.route.HeadColor + ">" + panel.route.Head; size: Theme.sizeTitle; weight: Theme.heavy }
      Label { objectName: "routeDetail"; width: parent.width; height: 2.6 * size; wrap: true; verticalAlign: Label.Top; text: panel.route.Detail; size: Theme.sizeSmall; color: Theme.ink }
      IconStrip {
        name: "routeReward"
        width: parent.width
        side: Theme.touchLarge
        centers: false
        icons: panel.route.Rewards
        onPicked: index => act("Route.OpenReward", index)
      }
    }
    Button {
      objectName: "selectRouteButton"
      anchors { left: parent.left; right: parent.right; bottom: parent.bottom; margins: Theme.gapL }
      height: Theme.touchLarge
      icon: "forward"
      text: "この道を進む"
      size: Theme.sizeLarge
      onClicked: act("Route.Go")
    }
  }
}
