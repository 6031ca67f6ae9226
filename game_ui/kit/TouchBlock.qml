import QtQuick
import Game

Touch {
  property string component: "TouchBlock"
  property bool dimmed: false
  anchors.fill: parent
  Rectangle { anchors.fill: parent; color: Theme.cover; visible: parent.dimmed }
}
