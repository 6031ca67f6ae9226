import QtQuick
import Game

// The same as a `TextField`, with room for several lines: `TextArea { lines: 4; limit: 100; … }`. More of them can be
// scrolled, and where the player writes is always seen.
FieldFrame {
  id: field
  property alias text: area.text
  property alias readOnly: area.readOnly
  lines: 3
  input: area

  Flickable {
    id: page
    objectName: "page"
    anchors.fill: parent
    clip: true
    contentHeight: area.height
    interactive: contentHeight > height
    boundsBehavior: Flickable.StopAtBounds

    TextEdit {
      id: area
      width: page.width
      height: Math.max(page.height, implicitHeight)
      focus: true
      font { pixelSize: Theme.sizeText; weight: Theme.medium }
      color: Theme.ink
      selectionColor: Theme.brightSkyBlue
      selectByMouse: true
      wrapMode: TextEdit.Wrap
      textFormat: TextEdit.PlainText
      onTextChanged: {
        field.fit()
        field.known = length
        if (activeFocus && !inputMethodComposing) field.edited(text)
      }
      onCursorRectangleChanged: {
        let line = cursorRectangle
        page.contentY = Math.max(line.y + line.height - page.height, Math.min(line.y, page.contentY))
      }
      onActiveFocusChanged: if (!activeFocus) field.leave()
      Keys.onTabPressed: field.next?.input.forceActiveFocus()  // which would write a tab otherwise
    }
  }
}
