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

  LineInput {
    id: line
    anchors.fill: parent
    focus: true
    font { pixelSize: Theme.sizeText; weight: Theme.medium }
    onAdded: field.fit()
    onTextChanged: if (!isTidying) field.known = length
    onTyped: text => field.edited(text)
    onAccepted: if (!inputMethodComposing) { trim(); field.accepted(text); field.finished(text) }
    onActiveFocusChanged: {
      if (!activeFocus) field.leave()
      else if (field.replaces) selectAll()
    }
    KeyNavigation.tab: field.next?.input ?? null
  }
}
