import QtQuick
import Game

// How much of something the player has now, and will have then.
//
//   CurrencyCard { card: vm.Model.Money }
Item {
  id: change
  property var card
  implicitWidth: 760
  implicitHeight: Theme.touch

  Box {
    id: coin
    anchors.verticalCenter: parent.verticalCenter
    width: Theme.touchSmall
    height: width
    radius: Theme.radiusM
    color: Theme.desk
    Picture { anchors { fill: parent; margins: Theme.gapXS } key: change.card?.Picture ?? "" }
  }
  Tag {
    id: label
    anchors { left: coin.right; leftMargin: Theme.gapM; verticalCenter: parent.verticalCenter }
    visible: text
    width: text ? implicitWidth : 0
    text: change.card?.Label ?? ""
  }
  Label {
    anchors { left: label.right; leftMargin: Theme.gapM; right: arrow.left; verticalCenter: parent.verticalCenter }
    objectName: "beforeStockText"
    align: Label.Right
    text: change.card?.Before ?? ""
    size: Theme.sizeLarge
    weight: Theme.bold
    color: Theme.ink
  }
  Icon {
    id: arrow
    anchors.centerIn: parent
    anchors.horizontalCenterOffset: parent.width / 5
    width: Theme.touchSmall
    name: "right"
    size: Theme.sizeText
    color: Theme.tropicalOrange
  }
  Label {
    anchors { left: arrow.right; right: parent.right; rightMargin: Theme.gapM; verticalCenter: parent.verticalCenter }
    objectName: "afterStockText"
    align: Label.Right
    text: change.card ? "<color=" + change.card.AfterColor + ">" + change.card.After : ""
    size: Theme.sizeLarge
    weight: Theme.heavy
    color: Theme.ink
  }
  Box { anchors.bottom: parent.bottom; width: parent.width; height: Theme.lineWidth; color: Theme.line }
}
