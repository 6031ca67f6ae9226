import QtQuick
import Game
import "../kit"
import "../party"

// What a memory does. It shows the `MemoryPreview` of the controller that is called Preview.
Item {
  id: preview
  readonly property var memory: vm.Preview
  property bool hasName: true
  readonly property real needs: memory.IsEmpty ? Theme.card : skills.y + skills.needs

  Column {
    anchors.centerIn: parent
    visible: preview.memory.IsEmpty
    spacing: Theme.gapM
    Icon {
      anchors.horizontalCenter: parent.horizontalCenter
      name: "image"
      size: Theme.touchLarge
      color: Theme.inkFaint
    }
    Label { text: "メモリーを選ぶと、その効果が見られます"; size: Theme.sizeSmall; color: Theme.inkSoft }
  }
  Item {
    anchors.fill: parent
    visible: !preview.memory.IsEmpty
    Label {
      id: name
      objectName: "name"
      visible: preview.hasName
      height: visible ? implicitHeight : 0
      width: parent.width
      overflow: Label.Marquee
      text: preview.memory.Name
      size: Theme.sizeLarge
      weight: Theme.heavy
      color: Theme.ink
    }
    Tabs {
      id: tabs
      objectName: "tabs"
      anchors { top: name.bottom; topMargin: Theme.gapS }
      width: parent.width
      rows: ["通常", "メイズ"]
      current: preview.memory.Tab === "Maze" ? 1 : 0
      onPicked: index => act("Preview.SelectTab", ["Normal", "Maze"][index])
    }
    List {
      id: skills
      objectName: "skills"
      anchors { top: tabs.bottom; topMargin: Theme.gapS; bottom: parent.bottom; left: parent.left; right: parent.right }
      rows: preview.memory.Skills
      topic: preview.memory.Name + "/" + preview.memory.Tab
      spacing: Theme.gapM
      emptyText: "効果はありません"
      delegate: Column {
        id: skill
        required property var row
        width: ListView.view.width
        spacing: Theme.gapXS
        Item {
          width: parent.width
          height: Theme.sizeText * 1.5
          Label {
            anchors { left: parent.left; right: kind.left; rightMargin: Theme.gapS; verticalCenter: parent.verticalCenter }
            overflow: Label.Marquee
            text: skill.row.Name
            size: Theme.sizeText
            weight: Theme.bold
            color: Theme.ink
          }
          SkillKind {
            id: kind
            anchors { right: parent.right; verticalCenter: parent.verticalCenter }
            text: skill.row.SkillKind
          }
        }
        Label { width: parent.width; wrap: true; text: skill.row.Description; size: Theme.sizeSmall; color: Theme.inkSoft }
      }
    }
  }
}
