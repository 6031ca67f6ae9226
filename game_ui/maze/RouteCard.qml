import QtQuick
import Game
import "../icons"
import "../kit"

// A way on the map, with lines to those that follow it.
Touch {
  id: way
  required property var modelData
  readonly property var card: modelData
  property real reach  // of the column
  property real gap    // to the next one
  function middleOf(place) { return reach * (place === 1 ? 1 : place === 2 ? 3 : 5) / 6 }
  readonly property real middle: middleOf(card.Place)

  objectName: card.CanChoose ? "route" : "passedRoute"
  height: Math.min(0.64 * width, reach / 3 - Theme.gapM)
  y: middle - height / 2
  visible: card.Place > 0
  interactable: card.CanChoose

  Repeater {
    model: way.card.Lines
    Item {
      id: line
      required property var modelData
      readonly property real rise: way.middleOf(modelData.To) - way.middle
      readonly property color ink: [Theme.spanishGray, Theme.azure, Theme.brightSkyBlue][modelData.Kind]
      x: way.width
      y: way.height / 2
      Box {
        y: -height / 2
        width: Math.hypot(way.gap, line.rise)
        height: Theme.edge
        radius: Theme.roundEnds
        transformOrigin: Item.Left
        rotation: Math.atan2(line.rise, way.gap) * 180 / Math.PI
        color: line.ink
        opacity: line.modelData.Kind === 0 ? 0.5 : 1
      }
      Box {
        x: way.gap - width / 2
        y: line.rise - height / 2
        width: Theme.gapM
        height: width
        radius: Theme.roundEnds
        color: line.ink
        border: 3
        borderColor: Theme.paper
      }
    }
  }
  Box {
    anchors.fill: parent
    radius: Theme.radiusM
    color: Theme.paper
    lift: way.card.IsSelected ? Theme.liftCard : way.card.CanChoose ? Theme.liftLow : 0
    shadow: Theme.shade
    border: way.card.IsSelected ? Theme.edge : Theme.lineWidth
    borderColor: way.card.IsSelected ? Theme.azure : Theme.line
  }
  Picture {
    anchors { fill: parent; margins: Theme.edge; bottomMargin: name.height }
    key: way.card.Picture
    fillMode: Picture.Crop
    radius: Theme.radiusS
    grey: way.card.IsPassed || way.card.IsAhead ? 1 : 0
    opacity: way.card.IsPassed || way.card.IsAhead ? 0.45 : 1
  }
  Label {
    id: name
    anchors { left: parent.left; right: parent.right; bottom: parent.bottom; leftMargin: Theme.gapS; rightMargin: Theme.gapS }
    height: Theme.sizeTitle
    align: Label.Center
    text: way.card.Name
    size: Theme.sizeNote
    weight: Theme.heavy
    color: way.card.IsPassed ? Theme.inkFaint : way.card.NameColor
  }
  Row {
    anchors { right: parent.right; top: parent.top; margins: Theme.gapS }
    spacing: Theme.gapXS
    Repeater {
      model: way.card.Relics
      ThingIcon { required property var modelData; width: Theme.sizeTitle; height: width; icon: modelData }
    }
  }
}
