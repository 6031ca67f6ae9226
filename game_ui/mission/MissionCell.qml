import QtQuick
import Game
import "../icons"
import "../kit"

// One mission: what to do, how far it is, what it brings, and the one button that is due.
Card {
  id: cell
  property var mission
  property string sign          // of the points that it brings
  signal iconPicked(int icon)
  readonly property int button: mission.DisableButon ? 0 : mission.ButtonType  // none, challenge, receive, received
  readonly property bool isDone: mission.ButtonType === 2
  readonly property real done: mission.StageGoalValue > 0 ? mission.CurrentCount / mission.StageGoalValue : 0
  height: Theme.touchLarge + Theme.gapXL
  interactable: mission.ButtonType !== 3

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
      text: cell.mission.Description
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
        text: Math.min(cell.mission.CurrentCount, cell.mission.StageGoalValue).toLocaleString(Qt.locale("en"), "f", 0)
              + " / " + cell.mission.StageGoalValue.toLocaleString(Qt.locale("en"), "f", 0)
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
      visible: cell.mission.RewardPoint > 0
      anchors.verticalCenter: parent.verticalCenter
      spacing: Theme.gapXS
      Icon { anchors.verticalCenter: parent.verticalCenter; name: cell.sign; size: Theme.sizeTitle; color: Theme.brightOrange }
      Label { text: "× " + cell.mission.RewardPoint; size: Theme.sizeLarge; weight: Theme.heavy }
    }
    Repeater {
      model: cell.mission.RewardIcons
      IconCard {
        required property int index
        required property var modelData
        objectName: "rewardIcon"
        width: Theme.touchLarge
        height: width
        icon: modelData
        onClicked: cell.iconPicked(index)
      }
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
      visible: cell.button > 0
      size: Theme.sizeSmall
      text: ["", "挑戦", "受取", "受取済"][cell.button]
      icon: cell.mission.LockText ? "lock" : ""
      tone: cell.button === 2 ? "primary" : "plain"
      dimmed: cell.mission.LockText !== "" || cell.button === 3
      onClicked: cell.clicked()
    }
  }
}
