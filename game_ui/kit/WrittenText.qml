import QtQuick
import Game

// A text that its author can write anew where it stands: a pencil turns it into a field. The way back closes the field,
// and sends nothing, nor does a press that leaves.
//
//   WrittenText {
//     draft: "CircleName"
//     text: vm.Name
//     typed: vm.TypedName
//     editable: vm.IsLeader
//     onWritten: text => act("EditName", text)
//   }
Item {
  id: written
  property string text
  property string typed         // as it was typed, without marks
  required property string draft  // names what is written until the server has it: it is there again next time
  property bool editable: false
  property int limit: 32
  property int lines: 1
  property alias size: label.size
  property alias weight: label.weight
  property alias color: label.color
  property bool editing: false
  property var sent             // what is on its way to the server, or was refused
  implicitWidth: label.implicitWidth + (pencil.visible ? pencil.width + Theme.gapM : 0)
  signal written(string text)

  // The field stays open with what was written until the server has it, which changes `typed`.
  function finish(text) {
    if (!editing) return
    if (text === typed) editing = false
    else if (text !== sent) written.written(sent = text)
  }
  onTypedChanged: {
    if (Drafts.of(draft) === typed) Drafts.keep(draft, "")
    if (!field.isWriting || field.item.text === sent) editing = false
  }
  Keys.enabled: editing
  Keys.onEscapePressed: editing = false
  Connections { target: vm; function onVisited() { written.editing = false } }

  Label {
    id: label
    objectName: "text"
    visible: !written.editing
    width: parent.width - (pencil.visible ? pencil.width + Theme.gapS : 0)
    height: parent.height
    wrap: written.lines > 1
    overflow: written.lines > 1 ? Label.Elide : Label.Shrink
    text: written.text
    size: Theme.sizeText
  }
  IconButton {
    id: pencil
    objectName: "editButton"
    visible: written.editable && !written.editing
    anchors.right: parent.right
    y: written.lines > 1 ? -Theme.gapXL : (parent.height - height) / 2
    width: Theme.touchSmall * 0.85
    icon: "edit"
    onClicked: written.editing = true
  }
  Loader {
    id: field
    readonly property bool isWriting: item?.input.activeFocus ?? false
    width: parent.width / scale
    scale: written.lines > 1 ? 1 : Math.min(1, written.height / Theme.touch)
    transformOrigin: Item.TopLeft
    active: written.editing
    sourceComponent: written.lines > 1 ? area : line
    onLoaded: {
      let draft = Drafts.of(written.draft)
      item.text = draft || written.typed  // once: what is written then stays
      draft ? item.goOn() : item.begin()
    }
    onIsWritingChanged: if (isWriting) written.sent = null
    Connections {
      target: field.item
      function onEdited(text) { Drafts.keep(written.draft, text === written.typed ? "" : text) }
      function onAccepted() { written.sent = null }
      function onFinished(text) { written.finish(text) }
    }
  }
  Component { id: line; TextField { objectName: "input"; limit: written.limit; counts: false } }
  Component { id: area; TextArea { objectName: "input"; limit: written.limit; counts: false; lines: written.lines } }
}
