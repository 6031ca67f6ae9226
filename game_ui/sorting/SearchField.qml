import QtQuick
import Game
import "../kit"

// Finds rows by a part of their names, letter by letter.
Item {
  id: search
  property string text
  property string placeholder
  signal edited(string text)
  implicitHeight: Theme.touchSmall

  Box {
    anchors.fill: parent
    radius: Theme.roundEnds
    color: Theme.desk
    colorTo: Theme.paper
    border: input.activeFocus ? Theme.frame : Theme.lineWidth
    borderColor: input.activeFocus ? Theme.azure : Theme.line
  }
  FieldTouch { anchors.fill: parent; text: input }
  Icon {
    id: sign
    x: Theme.gapM
    height: parent.height
    name: "search"
    size: Theme.sizeText
    color: search.text ? Theme.azure : Theme.inkFaint
  }
  LineInput {
    id: input
    anchors {
      left: sign.right
      right: clear.left
      top: parent.top
      bottom: parent.bottom
      leftMargin: Theme.gapS
      rightMargin: Theme.gapS
    }
    text: search.text
    font { pixelSize: Theme.sizeSmall; weight: Theme.medium }
    onTyped: text => search.edited(text)
  }
  Label {
    anchors.fill: input
    visible: !input.text && !input.preeditText
    text: search.placeholder
    size: Theme.sizeSmall
    color: Theme.inkFaint
  }
  Touch {
    id: clear
    anchors { right: parent.right; verticalCenter: parent.verticalCenter }
    width: search.text ? parent.height : Theme.gapS
    height: parent.height
    interactable: search.text
    onClicked: search.edited("")
    Icon { anchors.centerIn: parent; visible: search.text; name: "close"; size: Theme.sizeSmall; color: Theme.inkSoft }
  }
}
