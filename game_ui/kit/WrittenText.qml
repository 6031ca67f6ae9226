import QtQuick
import Game

// A text that its author can write anew where it stands: a pencil turns it into a field.
//
//   WrittenText { text: vm.Name; typed: vm.TypedName; editable: vm.IsLeader; onWritten: text => act("EditName", text) }
Item {
  id: written
  property string text
  property string typed         // as it was typed, without marks
  property bool editable: false
  property int limit: 32
  property int lines: 1
  property alias size: label.size
  property alias weight: label.weight
  property alias color: label.color
  property bool editing: false
  implicitWidth: label.implicitWidth + (pencil.visible ? pencil.width + Theme.gapM : 0)
  signal written(string text)

  function finish(text) {
    if (!editing) return
    editing = false
    written.written(text)
  }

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
    anchors { left: parent.left; right: parent.right }
    active: written.editing
    sourceComponent: written.lines > 1 ? area : line
  }
  Component {
    id: line
    TextField {
      objectName: "input"
      text: written.typed
      limit: written.limit
      counts: false
      onFinished: text => written.finish(text)
      Component.onCompleted: begin()
    }
  }
  Component {
    id: area
    TextArea {
      objectName: "input"
      lines: written.lines
      text: written.typed
      limit: written.limit
      counts: false
      onFinished: text => written.finish(text)
      Component.onCompleted: begin()
    }
  }
}
