import QtQuick
import Game

// A name and its value, with a dotted lead between them.
Item {
  id: row
  property string text
  property string value
  property string icon
  property color valueColor: Theme.ink
  implicitWidth: 480
  implicitHeight: Theme.touchSmall

  Icon {
    id: sign
    anchors.verticalCenter: parent.verticalCenter
    visible: row.icon
    width: row.icon ? Theme.sizeText + Theme.gapM : 0
    horizontalAlignment: Text.AlignLeft
    name: row.icon
    size: Theme.sizeText
    color: Theme.azure
  }
  Label {
    id: head
    anchors { left: sign.right; right: number.left; rightMargin: Theme.gapM; verticalCenter: parent.verticalCenter }
    text: row.text
    size: Theme.sizeSmall
    color: Theme.inkSoft
    overflow: Label.Marquee
  }
  Label {
    id: number
    align: Label.Right
    anchors { right: parent.right; verticalCenter: parent.verticalCenter }
    width: Math.min(implicitWidth, Math.max(row.width / 2, row.width - sign.width - head.implicitWidth - Theme.gapM))
    text: row.value
    weight: Theme.bold
    color: row.valueColor
  }
  Box { anchors.bottom: parent.bottom; width: parent.width; height: Theme.lineWidth; color: Theme.line }
}
