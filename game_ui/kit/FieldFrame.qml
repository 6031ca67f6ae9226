import QtQuick
import Game

// What stands around words that the player writes: a sunken sheet, a hint while it is empty, what is wrong with them,
// and how many there may be.
FocusScope {
  id: frame
  property Item input
  readonly property int length: input.length
  property int limit: 32767
  property int lines: 1
  property string placeholder
  property string error
  property bool counts: limit < 1000
  property bool replaces: false   // whoever comes to it writes it anew, as one does with a short number
  property Item next              // where the Tab key leads
  default property alias content: inside.data
  signal edited(string text)
  signal accepted(string text)
  signal finished(string text)

  implicitWidth: 640
  implicitHeight: box.height + (error || counts ? Theme.sizeNote * 1.6 : 0)

  // What stands there is written anew. A window begins with its `firstField`.
  function begin() {
    input.forceActiveFocus()
    input.selectAll()
  }
  // What stands there is written on.
  function goOn() {
    input.forceActiveFocus()
    input.cursorPosition = length
  }

  // Whoever leaves the page or the window has not finished.
  property bool isGivenUp: false
  Keys.onEscapePressed: event => { isGivenUp = true; event.accepted = false }

  // Whoever leaves in the middle of a word is brought back to it. Who looks at another program, or at what has come over
  // the field, has not left: they go on here.
  function leave() {
    if (!Window.activeFocusItem) return
    if (input.inputMethodComposing) return input.forceActiveFocus()
    if (input instanceof LineInput) input.trim()
    if (!isGivenUp) finished(input.text)
    isGivenUp = false
  }

  // Of what is added, the end goes that finds no room: nothing that stood there, and no half of a letter.
  property int known: 0         // letters before the change
  function fit() {
    let over = input.length - Math.max(limit, known)
    if (over <= 0 || !input.activeFocus) return
    let end = input.cursorPosition, isHalf = /[\uD800-\uDBFF]/.test(input.getText(end - over - 1, end - over))
    input.remove(end - over - (isHalf ? 1 : 0), end)
  }

  Box {
    id: box
    width: parent.width
    height: frame.lines > 1 ? Theme.gapM * 2 + frame.lines * Theme.sizeText * 1.5 : Theme.touch
    radius: Theme.radiusM
    color: Theme.desk
    colorTo: Theme.paper
    border: frame.input.activeFocus || frame.error ? 4 : Theme.lineWidth
    borderColor: frame.error ? Theme.cherryRed : frame.input.activeFocus ? Theme.azure : Theme.line
  }
  FieldTouch { anchors.fill: box; text: frame.input; replaces: frame.replaces }
  Item {
    id: inside
    anchors {
      fill: box
      leftMargin: Theme.gapL
      rightMargin: Theme.gapL
      topMargin: frame.lines > 1 ? Theme.gapM : 0
      bottomMargin: anchors.topMargin
    }
    Label {
      width: parent.width
      height: frame.lines > 1 ? implicitHeight : parent.height
      visible: !frame.length && !frame.input.preeditText
      text: frame.placeholder
      wrap: frame.lines > 1
      color: Theme.inkFaint
    }
  }
  Label {
    anchors { left: box.left; leftMargin: Theme.gapM; top: box.bottom; topMargin: Theme.gapXS }
    width: frame.width - Theme.touchLarge
    text: frame.error
    size: Theme.sizeNote
    color: Theme.inkRed
  }
  Label {
    anchors { right: box.right; rightMargin: Theme.gapM; top: box.bottom; topMargin: Theme.gapXS }
    visible: frame.counts
    text: frame.length + " / " + frame.limit
    size: Theme.sizeNote
    color: frame.length >= frame.limit ? Theme.tones.warm.deep : Theme.inkFaint
  }
}
