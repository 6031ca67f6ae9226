import QtQuick
import Game
import "../kit"

// The entrance of one of the rarest: she moves on the stage behind the screen, and her name flies over it.
Touch {
  id: entrance
  property var student
  readonly property bool shown: student.Step === "Entrance"
  readonly property bool isOnHerWay: student.Step === "OnHerWay"
  anchors.fill: parent
  visible: shown || isOnHerWay
  isWayBack: true
  onShownChanged: if (shown) flying.restart()

  LoadingSign { visible: entrance.isOnHerWay }
  Repeater {
    model: 2
    Rectangle {
      required property int index
      visible: entrance.shown
      x: (entrance.width - width) / 2
      y: index ? entrance.height - height + 200 : -250
      width: entrance.width * 1.3
      height: 300
      rotation: -4
      color: Theme.dark
      opacity: 0.85
    }
  }
  Item {
    id: strip
    visible: entrance.shown
    width: parent.width
    height: 200
    anchors { bottom: parent.bottom; bottomMargin: Theme.card }
    Label {
      id: second
      x: Theme.touchLarge
      text: entrance.student.SecondName
      size: Theme.sizeHeading
      weight: Theme.bold
      color: Theme.white
      outline: Theme.rarity[5].deep
      outlineWidth: 0.16
    }
    Label {
      x: Theme.touchLarge
      y: Theme.sizeHeading * 1.4
      width: Math.min(implicitWidth, entrance.width - 2 * x)
      text: entrance.student.Name
      size: Theme.sizeDisplay * 1.6
      weight: Theme.heavy
      color: Theme.white
      outline: Theme.rarity[5].deep
      outlineWidth: 0.12
    }
  }
  Rectangle { id: flash; anchors.fill: parent; color: Theme.white; opacity: 0 }
  ParallelAnimation {
    id: flying
    NumberAnimation { target: flash; property: "opacity"; from: 1; to: 0; duration: 450 }
    SequentialAnimation {
      NumberAnimation { target: strip; property: "x"; from: -entrance.width; to: 0; duration: 450; easing.type: Easing.OutQuint }
      NumberAnimation { target: strip; property: "x"; to: 60; duration: 5000 }
    }
  }
}
