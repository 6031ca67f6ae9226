import QtQuick
import Game
import "../../kit"

// The title of a scene, on a ribbon across the screen. The effect that carries it decides how long it stays.
Item {
  id: card
  property string head
  property string title

  Rectangle {
    id: band
    anchors.centerIn: parent
    width: parent.width
    height: 300
    color: Theme.glass
    Rectangle { width: parent.width; height: Theme.edge; color: Theme.azure; opacity: 0.7 }
    Rectangle { anchors.bottom: parent.bottom; width: parent.width; height: Theme.edge; color: Theme.azure; opacity: 0.7 }
  }
  Column {
    id: words
    anchors.centerIn: parent
    spacing: Theme.gapM
    Label {
      anchors.horizontalCenter: parent.horizontalCenter
      text: card.head
      size: Theme.sizeLarge
      weight: Theme.bold
      letterSpacing: 0.12
      color: Theme.inkBlue
    }
    Label {
      anchors.horizontalCenter: parent.horizontalCenter
      width: Math.min(implicitWidth, card.width - 4 * Theme.gapXXL)
      text: card.title
      size: Theme.sizeDisplay
      weight: Theme.heavy
      letterSpacing: 0.06
      color: Theme.ink
    }
  }
  onVisibleChanged: if (visible) arrival.restart()
  ParallelAnimation {
    id: arrival
    NumberAnimation { target: card; property: "opacity"; from: 0; to: 1; duration: Theme.slow }
    NumberAnimation { target: band; property: "height"; from: 0; to: 300; duration: Theme.slow; easing.type: Theme.settle }
    NumberAnimation {
      target: words
      property: "anchors.horizontalCenterOffset"
      from: -Theme.touchLarge
      to: 0
      duration: 2.5 * Theme.slow
      easing.type: Easing.OutQuint
    }
  }
}
