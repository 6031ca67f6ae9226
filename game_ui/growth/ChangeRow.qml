import QtQuick
import Game
import "../kit"

// A value and what becomes of it: `ChangeRow { name: row.Name; before: row.Before; after: row.After }`.
Item {
  id: change
  property string name
  property string before
  property string after
  property bool isHigher: before !== after
  implicitWidth: 560
  implicitHeight: Theme.sizeHeading

  Label {
    anchors { left: parent.left; verticalCenter: parent.verticalCenter }
    width: parent.width * 0.34
    text: change.name
    size: Theme.sizeSmall
    color: Theme.inkSoft
  }
  Label {
    anchors { right: arrow.left; rightMargin: Theme.gapM; verticalCenter: parent.verticalCenter }
    width: parent.width * 0.24
    align: Label.Right
    text: change.before
    weight: Theme.bold
    color: Theme.ink
  }
  Icon {
    id: arrow
    x: parent.width * 0.64
    anchors.verticalCenter: parent.verticalCenter
    name: "right"
    size: Theme.sizeSmall
    color: change.isHigher ? Theme.tropicalOrange : Theme.inkFaint
  }
  Label {
    anchors { right: parent.right; verticalCenter: parent.verticalCenter }
    width: parent.width * 0.28
    align: Label.Right
    text: change.after
    size: Theme.sizeLarge
    weight: Theme.heavy
    color: change.isHigher ? Theme.inkOrange : Theme.ink
  }
  Box { anchors.bottom: parent.bottom; width: parent.width; height: Theme.lineWidth; color: Theme.line }
}
