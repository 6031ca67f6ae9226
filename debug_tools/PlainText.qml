import QtQuick
import "../game_ui/kit"

// A long text as it is, without tags, of which parts can be copied.
Scroll {
  property alias text: words.text
  TextEdit {
    id: words
    objectName: "plainText"
    width: parent?.width ?? 0
    readOnly: true
    selectByMouse: true
    textFormat: TextEdit.PlainText
    wrapMode: TextEdit.Wrap
    font { pixelSize: Theme.sizeSmall; weight: Theme.medium }
    color: Theme.ink
    selectionColor: Theme.brightSkyBlue
  }
}
