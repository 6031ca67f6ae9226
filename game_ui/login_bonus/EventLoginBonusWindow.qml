import QtQuick
import Game
import "../icons"
import "../kit"

LoginBonusStage {
  picture: vm.Model.Background
  remaining: vm.Model.RemainingDateText
  okAt: 0.72
  Item {
    y: -Theme.gapXL
    width: parent.width * 0.46
    height: parent.height + Theme.touch + 2 * Theme.gapXL  // from edge to edge of the sheet
    clip: true
    Figure { x: parent.width / 2; y: parent.height + Theme.card * 2.4; key: vm.Model.Figure }
  }
  Label {
    id: name
    anchors { right: parent.right; left: list.left }
    text: vm.Model.Name
    size: Theme.sizeHeading
    weight: Theme.heavy
    color: Theme.ink
    outline: Theme.paper
    outlineWidth: 0.16
  }
  List {
    id: list
    objectName: "days"
    anchors { top: name.bottom; topMargin: Theme.gapL; right: parent.right; bottom: parent.bottom }
    width: parent.width * 0.52
    rows: vm.Model.Bonuses
    opensAt: Math.max(0, vm.Model.Today)
    paper: Theme.transparent
    delegate: Card {
      id: day
      required property var row
      required property int index
      width: ListView.view.width
      height: Theme.touchLarge + Theme.gapL
      Label {
        id: count
        anchors { left: parent.left; leftMargin: Theme.gapL; verticalCenter: parent.verticalCenter }
        width: Theme.touchLarge
        text: "DAY" + day.row.DayCount
        weight: Theme.heavy
        color: day.row.IsReceived ? Theme.inkFaint : Theme.inkBlue
      }
      Row {
        id: icons
        anchors { left: count.right; leftMargin: Theme.gapL; verticalCenter: parent.verticalCenter }
        spacing: Theme.gapM
        readonly property real most: day.width - count.width - 2 * Theme.gapL
        Repeater {
          model: day.row.Icons
          IconCard {
            required property var modelData
            required property int index
            objectName: "reward"
            width: Math.min(Theme.touchLarge, icons.most / day.row.Icons.length - Theme.gapM)
            height: width
            icon: modelData
            onClicked: act("OpenDetailWindow", day.index, index)
          }
        }
      }
      Label {
        anchors { left: icons.right; right: parent.right; margins: Theme.gapL; verticalCenter: parent.verticalCenter }
        text: day.row.Name
        weight: Theme.bold
        color: day.row.IsReceived ? Theme.inkFaint : Theme.ink
      }
    }
  }
}
