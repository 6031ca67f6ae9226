import QtQuick
import Game
import "../kit"

// One way to draw: how many students, what it costs, and what makes it special.
Touch {
  id: button
  property var roll
  property real surroundings: 1    // the scale of the row; small words grow against it
  readonly property var look: Theme.tones[roll.DisableText ? "off" : roll.IsMultiple ? "accent" : "primary"]
  width: 372
  height: 168
  scale: pressed ? 0.96 : 1
  Behavior on scale { NumberAnimation { duration: Theme.quick } }

  Box {
    anchors.fill: parent
    radius: Theme.radiusL
    color: button.look.top
    colorTo: button.look.bottom
    edge: Theme.gapS
    edgeColor: button.look.edge
    shine: 0.3
    lift: Theme.liftCard
    shadow: button.look.glow
  }
  Label {
    objectName: "rollCountText"
    anchors { horizontalCenter: parent.horizontalCenter; top: parent.top; topMargin: Theme.gapM }
    text: button.roll.PrizeCount + "回<size=38>募集</size>"
    size: Theme.sizeHeading
    weight: Theme.heavy
    color: button.look.text
  }
  Label {
    anchors { left: parent.left; top: parent.top; margins: Theme.gapM }
    width: 96
    visible: text
    text: button.roll.PrizeCountNoticeText
    size: Theme.sizeNote / button.surroundings
    weight: Theme.bold
    color: button.look.text
  }
  Box {
    anchors { left: parent.left; right: parent.right; bottom: parent.bottom; margins: Theme.gapM; bottomMargin: Theme.gapL }
    height: 62
    radius: Theme.roundEnds
    color: Theme.paper
    Row {
      anchors.centerIn: parent
      spacing: Theme.gapS
      Picture { anchors.verticalCenter: parent.verticalCenter; width: 50; height: width; key: button.roll.IconAssetKey; fillMode: Picture.Fit }
      Label {
        objectName: "priceText"
        anchors.verticalCenter: parent.verticalCenter
        text: button.roll.PriceText
        size: Theme.sizeTitle
        weight: Theme.heavy
        color: Theme.arsenic
      }
    }
  }
  Bubble {
    anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.top; bottomMargin: Theme.gapS }
    visible: text
    text: button.roll.BalloonText
    size: Theme.sizeSmall
    color: button.roll.HighlightBalloon ? Theme.tones.accent.edge : Theme.white
    borderColor: button.roll.HighlightBalloon ? Theme.white : Theme.inkFaint
    ink: button.roll.HighlightBalloon ? Theme.white : Theme.arsenic
  }
  Tag {
    anchors { right: parent.right; bottom: parent.bottom; bottomMargin: -Theme.gapM; rightMargin: -Theme.gapXS }
    visible: button.roll.HasBonus
    strong: true
    tone: "warm"
    text: "おまけ付き"
    scale: 1 / button.surroundings
    transformOrigin: Item.BottomRight
  }
}
