import QtQuick
import Game
import "../kit"

// One card of a draw. It lies face down in the colours of its rarity, may become rarer than it seemed, and turns over.
Touch {
  id: card
  property var roster
  width: 180
  height: 512
  sound: roster.IsOpen ? "ok" : ""
  readonly property bool isOpen: roster.IsOpen
  readonly property bool isPromoted: roster.PromotedFrom > 0
  onIsOpenChanged: if (isOpen) { turning.restart(); turned.play(roster.Flip); flash.play(roster.Flash) }
  onIsPromotedChanged: if (isPromoted) trembling.restart(); else trembling.stop()
  readonly property string light: roster.Light
  onLightChanged: if (isPromoted) flash.play(roster.Flash)

  Picture {
    anchors.centerIn: parent
    width: parent.width * 1.34
    height: parent.height * 1.19
    key: card.roster.Light
    opacity: card.roster.Rarity > 1 ? 0.9 : 0.35
  }
  Item {
    id: face
    anchors.fill: parent
    transform: Rotation { id: turn; origin.x: face.width / 2; axis { x: 0; y: 1; z: 0 } angle: 0 }
    Picture { anchors.fill: parent; key: card.roster.Frame }
    Item {
      anchors.fill: parent
      visible: !front.visible
      Letter { anchors.centerIn: parent; rarity: card.roster.Rarity; scale: 0.72 }
    }
    Item {
      id: front
      anchors.fill: parent
      visible: card.isOpen && (!turning.running || turning.isOver)
      Illustration {
        anchors { fill: parent; margins: Theme.gapS }
        shape: "180x512"
        key: card.roster.Illustration
        radius: Theme.radiusS
      }
      Rectangle {
        anchors { left: parent.left; right: parent.right; bottom: parent.bottom; margins: Theme.gapS }
        height: 96
        gradient: Gradient {
          GradientStop { position: 0; color: Theme.transparent }
          GradientStop { position: 1; color: Theme.rarity[card.roster.Rarity]?.deep ?? Theme.ink }
        }
      }
      Picture { x: Theme.gapM; y: Theme.gapM; width: 48; height: width; key: card.roster.Attribute; fillMode: Picture.Fit }
      Picture {
        anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom; bottomMargin: Theme.gapM }
        width: 150
        height: 64
        key: card.roster.RarityPicture
        fillMode: Picture.Fit
      }
      Tag {
        objectName: "newBadge"
        anchors { right: parent.right; top: parent.top; topMargin: -Theme.gapM; rightMargin: -Theme.gapS }
        visible: card.roster.IsNew
        strong: true
        tone: "accent"
        text: "NEW"
        rotation: 8
      }
      Item {
        anchors.fill: parent
        visible: card.roster.StyleCardText !== ""
        Rectangle { anchors { fill: parent; margins: Theme.gapS } radius: Theme.radiusS; color: Theme.modestGrayOut }
        Item {
          anchors { horizontalCenter: parent.horizontalCenter; verticalCenter: parent.verticalCenter; verticalCenterOffset: -30 }
          width: 150
          height: width
          Illustration {
            anchors.centerIn: parent
            shape: "116x116"
            width: 100
            height: width
            key: card.roster.StyleCardIllustration
          }
          Picture { anchors.fill: parent; key: card.roster.StyleCardFrame }
        }
        Label {
          anchors { horizontalCenter: parent.horizontalCenter; verticalCenter: parent.verticalCenter; verticalCenterOffset: 84 }
          text: card.roster.StyleCardText
          size: Theme.sizeHeading * 1.2
          weight: Theme.heavy
          color: Theme.white
          outline: Theme.ink
          outlineWidth: 0.14
        }
      }
    }
  }
  Rectangle { id: blink; anchors.fill: parent; radius: Theme.radiusM; color: Theme.white; opacity: 0 }
  Effect { id: turned; anchors.centerIn: parent }
  Effect { id: flash; anchors.centerIn: parent }
  Bubble {
    visible: card.isPromoted
    anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.top; bottomMargin: Theme.gapL }
    text: card.roster.LumoBalloon ? "まさか……！" : "おや？"
    size: Theme.sizeLarge
    border: Theme.edge
    borderColor: Theme.gold.bottom
  }

  SequentialAnimation {
    id: turning
    property bool isOver: false
    PropertyAction { target: turning; property: "isOver"; value: false }
    ParallelAnimation {
      NumberAnimation { target: turn; property: "angle"; from: 0; to: 90; duration: 110; easing.type: Easing.InQuad }
      NumberAnimation { target: card; property: "scale"; to: 1.12; duration: 110 }
    }
    PropertyAction { target: turning; property: "isOver"; value: true }
    ParallelAnimation {
      NumberAnimation { target: turn; property: "angle"; from: -90; to: 0; duration: 200; easing.type: Easing.OutBack }
      NumberAnimation { target: card; property: "scale"; to: 1; duration: 320; easing.type: Easing.OutBack }
      NumberAnimation { target: blink; property: "opacity"; from: 0.9; to: 0; duration: 320 }
    }
  }
  SequentialAnimation {
    id: trembling
    loops: Animation.Infinite
    onStopped: face.rotation = 0
    NumberAnimation { target: face; property: "rotation"; to: 3; duration: 45 }
    NumberAnimation { target: face; property: "rotation"; to: -3; duration: 90 }
    NumberAnimation { target: face; property: "rotation"; to: 0; duration: 45 }
  }
}
