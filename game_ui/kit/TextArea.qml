import QtQuick
import Game

// The same as a `TextField`, with room for several lines: `TextArea { lines: 4; limit: 100; … }`.
FieldFrame {
  id: field
  property alias text: area.text
  property alias readOnly: area.readOnly
  lines: 3
  input: area
  length: area.length

  TextEdit {
    id: area
    anchors.fill: parent
    focus: true
    font { pixelSize: Theme.sizeText; weight: Theme.medium }
    color: Theme.ink
    selectionColor: Theme.brightSkyBlue
    selectByMouse: true
    wrapMode: TextEdit.Wrap
    textFormat: TextEdit.PlainText
    clip: true
    onTextChanged: {
      if (length > field.limit) remove(field.limit, length)
      else if (activeFocus && !inputMethodComposing) field.edited(text)
    }
    onActiveFocusChanged: if (!activeFocus) field.leave()
    Keys.onTabPressed: field.next?.forceActiveFocus()  // which would write a tab otherwise
  }
}
