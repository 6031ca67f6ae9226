import QtQuick
import Game
import "../icons"
import "../kit"
import "../trophy"

// Somebody in a list of a circle. What can be done with them, or what else is told, stands on the right.
Card {
  id: cell
  property var member
  property bool hasContribution: true
  property bool hasCircle: false  // where members of several circles stand together
  property string circleName
  signal avatarPicked()
  default property alias tools: right.data
  height: Theme.card - Theme.gapXL
  selected: member.IsChosen

  IconCard {
    id: avatar
    objectName: "playerIcon"
    x: Theme.gapL
    anchors.verticalCenter: parent.verticalCenter
    width: Theme.touchLarge + Theme.gapS
    height: width
    icon: cell.member.Icon
    onClicked: cell.avatarPicked()
  }
  Column {
    id: who
    anchors { left: avatar.right; leftMargin: Theme.gapL; verticalCenter: parent.verticalCenter }
    width: Math.min(420, cell.width * (cell.hasCircle ? 0.23 : 0.28))
    spacing: Theme.gapS
    Row {
      spacing: Theme.gapS
      Icon { visible: cell.member.IsLeader; name: "crown"; size: Theme.sizeText; color: Theme.brightOrange }
      Label {
        objectName: "nameText"
        width: Math.min(implicitWidth, who.width - (cell.member.IsLeader ? Theme.sizeHeading : 0))
        text: cell.member.Name
        size: Theme.sizeText
        weight: Theme.heavy
      }
    }
    Trophy { width: Math.min(300, parent.width); trophy: cell.member.Trophy; interactable: false }
  }
  Column {
    anchors { left: who.right; leftMargin: Theme.gapM; right: right.left; rightMargin: Theme.gapM; verticalCenter: parent.verticalCenter }
    spacing: Theme.gapXS
    component Fact: Item {
      property alias name: title.text
      property alias value: number.text
      width: Math.min(parent.width, Theme.card * (cell.hasCircle ? 2 : 1.5))
      height: Theme.sizeSmall * 1.3
      Label { id: title; size: Theme.sizeNote; color: Theme.inkSoft }
      Label {
        id: number
        anchors { left: title.right; leftMargin: Theme.gapS; right: parent.right }
        align: Label.Right
        size: Theme.sizeSmall
        weight: Theme.bold
      }
    }
    Fact { name: "ランク"; value: cell.member.Rank }
    Fact { name: "総戦力"; value: cell.member.AllCombatPower }
    Fact { visible: cell.hasCircle; name: "サークル"; value: cell.circleName }
    Fact { visible: cell.hasContribution; name: "貢献度"; value: cell.member.ContributionPoint }
  }
  Row {
    id: right
    anchors { right: parent.right; rightMargin: Theme.gapL; verticalCenter: parent.verticalCenter }
    spacing: Theme.gapM
  }
}
