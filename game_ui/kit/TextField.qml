import QtQuick
import Game

// Words of the player. `edited` tells of every finished change: not of letters that the input method still turns into
// others.
Item {
  id: field
  property alias text: input.text
  property alias input: input
  property alias limit: input.maximumLength
  property string placeholder
  property string error
  property bool counts: limit < 1000
  signal edited(string text)
  signal accepted(string text)

  implicitWidth: 640
  implicitHeight: box.height + (error || counts ? Theme.sizeNote * 1.6 : 0)

  Box {
    id: box
    width: parent.width
    height: Theme.touch
    radius: Theme.radiusM
    color: Theme.desk
    colorTo: Theme.paper
    border: input.activeFocus || field.error ? 4 : Theme.lineWidth
    borderColor: field.error ? Theme.cherryRed : input.activeFocus ? Theme.azure : Theme.line
  }
  TextInput {
    id: input
    anchors { fill: box; leftMargin: Theme.gapL; rightMargin: Theme.gapL }
    verticalAlignment: TextInput.AlignVCenter
    font { pixelSize: Theme.sizeText; weight: Theme.medium }
    color: Theme.ink
    selectionColor: Theme.brightSkyBlue
    selectByMouse: true
    clip: true
    onTextEdited: if (!inputMethodComposing) field.edited(text)
    onAccepted: if (!inputMethodComposing) field.accepted(text)
  }
  Label {
    anchors.fill: input
    visible: !input.text && !input.preeditText
    text: field.placeholder
    color: Theme.inkFaint
  }
  Label {
    anchors { left: box.left; leftMargin: Theme.gapM; top: box.bottom; topMargin: Theme.gapXS }
    width: field.width - Theme.touchLarge
    text: field.error
    size: Theme.sizeNote
    color: Theme.cherryRed
  }
  Label {
    anchors { right: box.right; rightMargin: Theme.gapM; top: box.bottom; topMargin: Theme.gapXS }
    visible: field.counts
    text: input.length + " / " + field.limit
    size: Theme.sizeNote
    color: input.length >= field.limit ? Theme.tones.warm.deep : Theme.inkFaint
  }
}
