import QtQuick
import Game
import "../icons"
import "../kit"

// A way on the map, with lines to those that follow it.
Touch {
  id: way
  required property var modelData
  readonly property var card: modelData
  readonly property bool isFaint: card.IsPassed || card.IsAhead
  property real reach  // of the column
  property real gap    // to the next one
  function middleOf(place) { return reach * (({Top: 1, Center: 3, Bottom: 5})[place] ?? 3) / 6 }
  readonly property real middle: middleOf(card.Place)

  objectName: card.CanChoose ? "route" : "passedRoute"
  height: Math.min(0.64 * width, reach / 3 - Theme.gapM)
  y: middle - height / 2
  visible: card.Place !== "None"
  interactable: card.CanChoose
  scale: pressed ? 0.97 : 1
  Behavior on scale { NumberAnimation { duration: Theme.quick; easing.type: Theme.settle } }

  Repeater {
    model: way.card.Lines
    Item {
      id: line
      required property var modelData
      readonly property real rise: way.middleOf(modelData.To) - way.middle
      readonly property color ink: ({Other: Theme.spanishGray, Open: Theme.white, Walked: Theme.brightSkyBlue})[modelData.Kind]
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
      }
      Box {
        x: way.gap - width / 2
        y: line.rise - height / 2
        width: Theme.gapL
        height: width
        radius: Theme.roundEnds
        color: line.ink
        border: Theme.frame
        borderColor: Theme.dark
      }
    }
  }
  Item {
    anchors.fill: parent
    Box {
      anchors.fill: parent
      radius: Theme.radiusM
      color: way.isFaint ? Theme.desk : Theme.paper
      lift: way.card.IsSelected ? Theme.liftCard : way.card.CanChoose ? Theme.liftLow : 0
      shadow: Theme.shade
      border: way.card.IsSelected ? Theme.edge : 0
      borderColor: Theme.azure
    }
    Picture {
      anchors { fill: parent; margins: Theme.edge + Theme.gapXS; bottomMargin: name.height }
      key: way.card.Picture
      fillMode: Picture.Crop
      radius: Theme.radiusS
      grey: way.isFaint ? 1 : 0
      opacity: way.isFaint ? 0.6 : 1
    }
    Label {
      id: name
      anchors { left: parent.left; right: parent.right; bottom: parent.bottom; leftMargin: Theme.gapS; rightMargin: Theme.gapS }
      height: Theme.sizeHeading
      align: Label.Center
      text: "<color=" + way.card.NameColor + ">" + way.card.Name
      size: Theme.sizeSmall
      weight: Theme.heavy
    }
    Row {
      anchors { right: parent.right; top: parent.top; margins: Theme.gapM }
      spacing: Theme.gapXS
      Repeater {
        model: way.card.Relics
        ThingIcon { required property var modelData; width: Theme.sizeHeading; height: width; icon: modelData }
      }
    }
  }
}
