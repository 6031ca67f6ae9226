import QtQuick
import Game
import "../icons"
import "../kit"

// A point of the map: its picture in a round frame, its name, and above it whoever is there.
Touch {
  id: point
  property var pin
  property int turn
  property bool isHere
  readonly property bool hasSomebody: pin.Characters.length > 0
  width: 320
  height: 380
  scale: pressed ? 0.95 : 1
  Behavior on scale { NumberAnimation { duration: Theme.quick; easing.type: Theme.settle } }

  transform: Scale { id: popping; origin { x: point.width / 2; y: point.height } }
  SequentialAnimation {
    running: point.isHere
    PropertyAction { target: popping; properties: "xScale,yScale"; value: 0 }
    PauseAnimation { duration: Theme.calm + 80 * point.turn }
    NumberAnimation { target: popping; properties: "xScale,yScale"; to: 1; duration: Theme.slow; easing.type: Theme.spring }
  }

  Box {
    id: place
    anchors { horizontalCenter: parent.horizontalCenter; bottom: name.top; bottomMargin: -Theme.gapM }
    width: 1.25 * Theme.tile
    height: width
    radius: Theme.roundEnds
    color: Theme.paper
    lift: point.hovered ? Theme.liftPanel : Theme.liftCard
    shadow: Theme.shade
    Picture { anchors { fill: parent; margins: Theme.gapS } key: point.pin.Picture; fillMode: Picture.Crop; radius: width / 2; opacity: point.hasSomebody ? 1 : 0.6 }
  }
  Box {
    id: name
    anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom }
    width: Math.min(parent.width, words.implicitWidth + 2 * Theme.gapL)
    height: Theme.touchSmall - Theme.gapS
    radius: Theme.roundEnds
    color: point.hasSomebody ? Theme.tones.primary.top : Theme.paper
    colorTo: point.hasSomebody ? Theme.tones.primary.bottom : Theme.paperTo
    lift: Theme.liftLow
    shadow: Theme.shade
    Label { id: words; objectName: "pointName"; anchors.centerIn: parent; width: Math.min(implicitWidth, parent.width - Theme.gapL); text: point.pin.Name; size: Theme.sizeSmall; weight: Theme.heavy; color: point.hasSomebody ? Theme.inkOnColor : Theme.inkSoft }
  }
  Row {
    id: faces
    anchors { horizontalCenter: parent.horizontalCenter; bottom: place.top; bottomMargin: -0.8 * Theme.touch }
    spacing: -Theme.gapS
    Repeater {
      model: point.pin.Characters
      ThingIcon {
        required property var modelData
        required property int index
        visible: index < 3
        width: Theme.touchLarge
        height: width
        icon: modelData
      }
    }
    transform: Translate { id: bob }
    Lively {
      shown: point.isHere && point.hasSomebody
      NumberAnimation { target: bob; property: "y"; to: -Theme.gapS; duration: 900; easing.type: Easing.InOutSine }
      NumberAnimation { target: bob; property: "y"; to: 0; duration: 900; easing.type: Easing.InOutSine }
    }
  }
}
