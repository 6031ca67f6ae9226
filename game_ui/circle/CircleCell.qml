import QtQuick
import Game
import "../icons"
import "../kit"

// A circle that the player can join: what it is about, how large it is, and the way in. Only its button asks to join:
// whoever leaves again has to wait a day.
Card {
  id: cell
  property var circle
  property bool canAsk: true
  signal asked()
  readonly property string tone: circle.IsFreeEntry ? "good" : "accent"
  height: Theme.card - Theme.gapM

  IconCard {
    id: emblem
    objectName: "circleIcon"
    x: Theme.gapL
    anchors.verticalCenter: parent.verticalCenter
    width: Theme.touchLarge + Theme.gapL
    height: width
    icon: cell.circle.Icon
    onClicked: cell.clicked()
  }
  Column {
    anchors {
      left: emblem.right
      right: action.left
      leftMargin: Theme.gapL
      rightMargin: Theme.gapL
      verticalCenter: parent.verticalCenter
    }
    spacing: Theme.gapS
    Row {
      spacing: Theme.gapM
      Label {
        objectName: "nameText"
        width: Math.min(implicitWidth, cell.width - emblem.width - action.width - kind.width - 6 * Theme.gapL)
        text: cell.circle.Name
        size: Theme.sizeText
        weight: Theme.heavy
        color: Theme.ink
      }
      Tag { id: kind; anchors.verticalCenter: parent.verticalCenter; tone: cell.tone; text: cell.circle.IsFreeEntry ? "自由参加" : "認証制" }
    }
    Label {
      width: parent.width
      height: Theme.sizeSmall * 2.7
      wrap: true
      overflow: Label.Elide
      text: cell.circle.Introduction
      size: Theme.sizeNote + 2
      color: Theme.inkSoft
    }
  }
  Column {
    id: action
    anchors { right: parent.right; rightMargin: Theme.gapL; verticalCenter: parent.verticalCenter }
    width: Theme.card + Theme.gapL
    spacing: Theme.gapS
    Row {
      anchors.horizontalCenter: parent.horizontalCenter
      spacing: Theme.gapS
      Label { text: "ランク" + cell.circle.Rank; size: Theme.sizeNote; weight: Theme.bold; color: Theme.inkBlue }
      Icon { name: "users"; size: Theme.sizeSmall; color: Theme.inkSoft }
      Label { text: cell.circle.MemberCount + "/" + cell.circle.MaxMemberCount; size: Theme.sizeNote; weight: Theme.bold; color: Theme.inkSoft }
    }
    Button {
      objectName: "requestButton"
      visible: cell.canAsk
      width: parent.width
      height: Theme.touchSmall
      size: Theme.sizeSmall
      text: cell.circle.IsFreeEntry || cell.circle.IsInvate ? "参加" : "申請"
      dimmed: cell.circle.WaitingPeriod || cell.circle.MemberCount >= cell.circle.MaxMemberCount
      onClicked: cell.asked()
    }
    Label {
      visible: text !== ""
      width: parent.width
      align: Label.Center
      text: cell.circle.ExpiredText
      size: Theme.sizeNote
      color: Theme.inkSoft
    }
  }
}
