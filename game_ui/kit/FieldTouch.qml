import QtQuick

// The whole sheet of a field leads into its text, not only the letters. What `replaces` is written anew by whoever
// comes to it, as one does with a short number, and lies above the letters, which would set the cursor among them.
MouseArea {
  property Item text
  property bool replaces: false
  z: replaces ? 1 : 0
  enabled: !text.readOnly
  cursorShape: Qt.IBeamCursor
  onPressed: mouse => {
    text.forceActiveFocus()
    if (replaces) text.selectAll()
    else text.cursorPosition = mouse.x < width / 2 ? 0 : text.length
  }
}
