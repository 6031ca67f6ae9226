import QtQuick
import Game
import "../icons"
import "../kit"

// One mission: what to do, how far it is, what it brings, and the one button that is due.
Card {
  id: cell
  required property var row
  required property int index
  readonly property string button: row.DisableButon ? "None" : row.ButtonType
  readonly property bool isDone: row.ButtonType === "Receive"
  readonly property real done: row.StageGoalValue > 0 ? row.CurrentCount / row.StageGoalValue : 0
  width: ListView.view.width
  height: Theme.touchLarge + Theme.gapXL
  interactable: row.ButtonType !== "Received"
  onClicked: act("Press", index)

  Rectangle {
    visible: cell.isDone
    x: Theme.gapS
    anchors.verticalCenter: parent.verticalCenter
    width: Theme.edge; height: parent.height * 0.6
    radius: width / 2
    color: Theme.fukushia
  }
  Column {
    anchors {
      left: parent.left
      leftMargin: Theme.gapXL
      right: gains.left
      rightMargin: Theme.gapL
      verticalCenter: parent.verticalCenter
    }
    spacing: Theme.gapM
    Label {
      objectName: "description"
      width: parent.width
      text: cell.row.Description
      size: Theme.sizeText
      weight: Theme.bold
      overflow: Label.Marquee
    }
    Row {
      spacing: Theme.gapM
      ProgressBar {
        anchors.verticalCenter: parent.verticalCenter
        width: Theme.card * 2
        amount: cell.done
        tone: cell.isDone ? "accent" : "primary"
      }
      Label {
        text: Math.min(cell.row.CurrentCount, cell.row.StageGoalValue).toLocaleString(Qt.locale("en"), "f", 0)
              + " / " + cell.row.StageGoalValue.toLocaleString(Qt.locale("en"), "f", 0)
        size: Theme.sizeNote
        weight: Theme.bold
        color: cell.isDone ? Theme.inkPink : Theme.inkSoft
      }
    }
  }
  Row {
    id: gains
    anchors { right: action.left; rightMargin: Theme.gapL; verticalCenter: parent.verticalCenter }
    spacing: Theme.gapS
    Row {
      visible: cell.row.RewardPoint > 0
      anchors.verticalCenter: parent.verticalCenter
      spacing: Theme.gapXS
      Icon { anchors.verticalCenter: parent.verticalCenter; name: vm.Points.Sign; size: Theme.sizeTitle; color: Theme.brightOrange }
      Label { text: "× " + cell.row.RewardPoint; size: Theme.sizeLarge; weight: Theme.heavy }
    }
    IconStrip {
      anchors.verticalCenter: parent.verticalCenter
      name: "rewardIcon"
      visible: count > 0
      width: Math.min(contentWidth, cell.width / 2 - action.width)    // what is to be done has the other half
      side: Theme.touchLarge
      icons: cell.row.RewardIcons
      onPicked: index => act("OpenDetailWindow", cell.index, index)
    }
  }
  Item {
    id: action
    anchors { right: parent.right; rightMargin: Theme.gapL; verticalCenter: parent.verticalCenter }
    width: Theme.card
    height: Theme.touchSmall
    Button {
      objectName: "action"
      anchors.fill: parent
      visible: cell.button !== "None"
      size: Theme.sizeSmall
      text: ({Challenge: "挑戦", Receive: "受取", Received: "受取済"})[cell.button] ?? ""
      icon: cell.row.LockText ? "lock" : ""
      tone: cell.button === "Receive" ? "primary" : "plain"
      dimmed: cell.row.LockText !== "" || cell.button === "Received"
      onClicked: cell.clicked()
    }
  }
}
