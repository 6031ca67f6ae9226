import QtQuick
import Game
import "../icons"
import "../kit"

// A place: its picture with a white edge, its name written below, and whoever is there today.
Card {
  id: card
  property var area
  readonly property real face: Theme.touchLarge

  Picture {
    id: view
    anchors { fill: parent; margins: Theme.gapM; bottomMargin: Theme.touchSmall }
    key: card.area.Picture
    fillMode: Picture.Crop
    radius: Theme.radiusS
    grey: card.area.IsLocked ? 1 : 0
  }
  Box {
    anchors.fill: view
    visible: card.area.IsLocked
    radius: Theme.radiusS
    color: Theme.dark
    opacity: 0.5
  }
  Column {
    anchors.centerIn: view
    width: view.width - 2 * Theme.gapL
    visible: card.area.IsLocked
    spacing: Theme.gapS
    Icon { anchors.horizontalCenter: parent.horizontalCenter; name: "lock"; size: Theme.sizeHeading; color: Theme.inkOnColor }
    Label { width: parent.width; align: Label.Center; wrap: true; text: card.area.UnlockDescription; size: Theme.sizeNote; weight: Theme.bold; color: Theme.inkOnColor }
  }
  Tag {    // how many stories the player has brought back from here
    anchors { left: view.left; top: view.top; margins: Theme.gapM }
    readonly property bool isWhole: card.area.Memories.Heard === card.area.Memories.All
    visible: !card.area.IsLocked && card.area.Memories.All > 0
    strong: true
    tone: isWhole ? "accent" : "primary"
    text: "思い出 " + card.area.Memories.Heard + "/" + card.area.Memories.All
  }
  Label {
    objectName: "areaName"
    anchors { left: view.left; right: view.right; top: view.bottom; bottom: parent.bottom; leftMargin: Theme.gapS }
    text: card.area.Name
    weight: Theme.heavy
    color: card.area.IsLocked ? Theme.inkFaint : Theme.ink
  }
  Row {
    anchors { right: view.right; bottom: view.bottom; rightMargin: Theme.gapM; bottomMargin: -Theme.gapL }
    visible: !card.area.IsLocked
    spacing: -Theme.gapM
    Repeater {
      model: card.area.Characters
      ThingIcon {
        required property var modelData
        required property int index
        visible: index < 4
        width: card.face
        height: width
        icon: modelData
      }
    }
  }
}
