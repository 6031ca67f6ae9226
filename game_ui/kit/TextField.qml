import QtQuick
import Game

// Words of the player.
//
//   TextField { text: vm.Name; limit: 12; onEdited: text => act("Write", text); onFinished: act("Save") }
//
// `edited` tells of every change, but not of letters that the input method still turns into others. `finished` comes
// when the player leaves the field or presses Enter.
FieldFrame {
  id: field
  property alias text: line.text
  property alias readOnly: line.readOnly
  property alias align: line.horizontalAlignment
  input: line
  length: line.length

  TextInput {
    id: line
    anchors.fill: parent
    focus: true
    verticalAlignment: TextInput.AlignVCenter
    font { pixelSize: Theme.sizeText; weight: Theme.medium }
    color: Theme.ink
    selectionColor: Theme.brightSkyBlue
    selectByMouse: true
    clip: true
    maximumLength: field.limit
    onTextEdited: {
      if (/[\uD800-\uDBFF]$/.test(text)) remove(length - 1, length)  // a letter of which only one half had room
      if (!inputMethodComposing) field.edited(text)
    }
    onAccepted: if (!inputMethodComposing) { field.accepted(text); field.finished(text) }
    onActiveFocusChanged: {
      if (!activeFocus) field.leave()
      else if (field.replaces) selectAll()
    }
    KeyNavigation.tab: field.next
  }
}
