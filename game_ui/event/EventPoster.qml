import QtQuick
import Game
import "../kit"

// The poster of an event, pinned to the screen: its name over its scenery, how long it lasts, and below it what there is
// to earn. The controller publishes it as Face.
Item {
  id: poster
  readonly property var face: vm.Face

  Panel {
    id: paper
    y: Theme.gapM
    width: parent.width
    height: Math.min(width, ways.y - Theme.gapXXL - y)
    radius: Theme.radiusM
    lift: Theme.liftWindow
    rotation: -2
    transformOrigin: Item.Top
    SequentialAnimation on rotation {
      running: vm.IsOpen
      NumberAnimation { from: -9; to: 1; duration: Theme.slow; easing.type: Easing.InOutSine }
      NumberAnimation { to: -2; duration: Theme.slow; easing.type: Easing.InOutSine }
    }
    Item { id: photo; anchors { fill: parent; margins: Theme.gapM; bottomMargin: Theme.touch } }
    Picture {
      id: scenery
      anchors { fill: photo; margins: poster.face.Frame ? Theme.gapM : 0 }  // the frame lies over its edge
      radius: Theme.radiusS
      fillMode: Picture.Crop
      key: poster.face.Picture
    }
    Picture { objectName: "frameImage"; anchors.fill: photo; key: poster.face.Frame }
    Picture {
      objectName: "logoImage"
      anchors.centerIn: photo
      width: parent.width * 0.86
      height: width * 280 / 640
      key: poster.face.Logo
      SequentialAnimation on scale {
        running: vm.IsOpen
        PauseAnimation { duration: Theme.calm }
        NumberAnimation { from: 0.8; to: 1; duration: Theme.slow; easing.type: Theme.spring }
      }
    }
    Label {
      objectName: "periodText"
      anchors { left: parent.left; right: parent.right; bottom: parent.bottom; margins: Theme.gapM }
      height: Theme.touch - 2 * Theme.gapM
      align: Label.Center
      text: poster.face.PeriodText
      size: Theme.sizeSmall
      weight: Theme.bold
      color: Theme.ink
    }
    Box {
      anchors { horizontalCenter: parent.horizontalCenter; verticalCenter: parent.top }
      width: Theme.sizeTitle
      height: width
      radius: Theme.roundEnds
      color: Theme.tones.accent.top
      colorTo: Theme.tones.accent.bottom
      lift: Theme.liftCard
      shadow: Theme.shade
      shine: 0.45
    }
  }

  Row {
    id: ways
    anchors { bottom: parent.bottom; horizontalCenter: parent.horizontalCenter }
    spacing: Theme.gapL
    Tile {
      objectName: "guideExchangeButtonHole"
      width: 240
      icon: "exchange"
      tone: "warm"
      text: "イベント交換所"
      onClicked: act("MoveToExchange")
    }
    Tile {
      objectName: "guideMissionButtonHole"
      width: 240
      icon: "flag"
      tone: "good"
      text: "イベントミッション"
      badge: poster.face.CanReceiveMissionRewards ? "!" : ""
      onClicked: act("MoveToMission")
    }
  }
}
