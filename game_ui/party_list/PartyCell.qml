import QtQuick
import Game
import "../kit"
import "../icons"
import "../party"

// A party on one strip: who is in it, with which memories, and how strong it is. What can be done with it stands on its
// right.
Panel {
  id: cell
  property var party
  property alias isNaming: name.editing
  signal avatarPicked()
  signal buffPicked()
  signal renamed(string name)
  default property alias tools: right.data
  readonly property real room: width - 3 * Theme.gapL - (right.width ? right.width + Theme.gapL : 0)
  readonly property real face: Math.min(108, room / 12 - Theme.gapS)

  implicitHeight: head.height + face + 2.5 * Theme.gapM
  radius: Theme.radiusM
  lift: Theme.liftLow
  border: Theme.lineWidth
  borderColor: Theme.line

  component Faces: Row {
    property alias icons: faces.model
    spacing: Theme.gapS
    Repeater { id: faces; ThingIcon { width: cell.face; height: width; icon: modelData } }
  }

  Row {
    id: head
    x: Theme.gapL
    y: Theme.gapM
    height: Theme.touchSmall
    spacing: Theme.gapM
    Loader {
      active: !!cell.party.Avatar
      visible: active
      sourceComponent: IconCard {
        objectName: "PlayerIcon"
        width: Theme.touchSmall
        height: width
        icon: cell.party.Avatar
        onClicked: cell.avatarPicked()
      }
    }
    WrittenText {
      id: name
      objectName: "name"
      width: editing ? 560 : Math.min(implicitWidth, cell.room / 2)
      height: Theme.touchSmall
      draft: "PartyName/" + cell.party.Id
      text: cell.party.Name
      typed: cell.party.TypedName
      limit: 12
      size: Theme.sizeLarge
      weight: Theme.heavy
      color: Theme.ink
      onWritten: text => { if (text) cell.renamed(text); else editing = false }  // a party without a name keeps its own
    }
    Tag {
      objectName: "isCurrent"
      anchors.verticalCenter: parent.verticalCenter
      visible: cell.party.IsCurrent ?? false
      text: "表示中"
    }
  }
  Strength {
    anchors { right: memories.right; verticalCenter: head.verticalCenter }
    party: cell.party
    onClicked: cell.buffPicked()
  }
  Faces { id: members; x: Theme.gapL; anchors { top: head.bottom; topMargin: Theme.gapS } icons: cell.party.Characters }
  Faces { id: memories; anchors { top: members.top; left: members.right; leftMargin: Theme.gapL } icons: cell.party.Memories }
  Column {
    id: right
    anchors { right: parent.right; rightMargin: Theme.gapL; verticalCenter: parent.verticalCenter }
    spacing: Theme.gapS
  }
}
