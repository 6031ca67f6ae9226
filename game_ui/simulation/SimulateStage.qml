import QtQuick
import Game
import "../icons"
import "../kit"

// One stage: a stamp when it is done, its opponent as long as it is not. The next one glows.
Touch {
  id: cell
  property var stage
  property bool isReached
  property bool isFirst
  readonly property bool isClear: stage.Status === "Clear"
  readonly property bool isNow: stage.Status === "Now"
  readonly property var look: Theme.tones[isClear ? "good" : isNow ? "accent" : "plain"]
  signal rewardPicked()

  // The line comes from the stage before.
  Box { anchors { left: parent.left; right: head.horizontalCenter; leftMargin: cell.isFirst ? 0 : -Theme.gapL; verticalCenter: head.verticalCenter } height: Theme.gapM; color: cell.isReached ? Theme.tones.accent.top : Theme.line }
  Box { anchors { left: head.horizontalCenter; right: parent.right; verticalCenter: head.verticalCenter } height: Theme.gapM; color: cell.isClear ? Theme.tones.accent.top : Theme.line }

  Box {
    id: head
    anchors.horizontalCenter: parent.horizontalCenter
    width: Theme.touchLarge
    height: width
    z: 1
    radius: Theme.roundEnds
    color: cell.look.top
    colorTo: cell.look.bottom
    border: Theme.frame
    borderColor: Theme.paper
    lift: Theme.liftLow
    shadow: Theme.shade
    Label { objectName: "stageText"; anchors.centerIn: parent; text: cell.stage.StageText; size: Theme.sizeTitle; weight: Theme.heavy; color: cell.isClear || cell.isNow ? Theme.inkOnColor : Theme.inkFaint }
  }
  Box {
    id: glow
    anchors { fill: body; margins: -Theme.gapS }
    visible: cell.isNow
    radius: Theme.radiusL + Theme.gapS
    color: Theme.transparent
    border: Theme.gapS
    borderColor: Theme.tones.accent.top
    Lively on opacity {
      shown: glow.visible
      NumberAnimation { to: 0.3; duration: 750 }
      NumberAnimation { to: 1; duration: 750 }
      PauseAnimation { duration: 1000 }
    }
  }
  Box {
    id: body
    anchors { left: parent.left; right: parent.right; top: head.bottom; bottom: parent.bottom; topMargin: Theme.gapL }
    radius: Theme.radiusL
    color: cell.isClear ? Theme.tones.good.pale : Theme.paper
    colorTo: Theme.tones.primary.pale
    lift: Theme.liftCard
    shadow: Theme.shade
    Illustration {
      x: Theme.gapS
      y: Theme.gapS
      width: parent.width - 2 * x
      height: parent.height - 2 * y
      visible: !cell.isClear
      shape: "180x512"
      radius: Theme.radiusM
      key: cell.stage.Picture
    }
    Box { anchors.fill: parent; visible: cell.stage.Status === "Next"; radius: parent.radius; color: Theme.dark; opacity: 0.45 }
    Column {
      anchors.centerIn: parent
      visible: cell.isClear
      Icon { anchors.horizontalCenter: parent.horizontalCenter; name: "done"; size: Theme.sizeDisplay; color: Theme.tones.good.bottom }
      Label { text: "CLEAR"; size: Theme.sizeTitle; weight: Theme.heavy; color: Theme.tones.good.deep }
    }
    Box {
      anchors { left: parent.left; right: parent.right; bottom: parent.bottom; margins: Theme.gapM }
      visible: cell.isNow
      height: Theme.touchSmall
      radius: Theme.roundEnds
      color: Theme.tones.accent.top
      colorTo: Theme.tones.accent.bottom
      Label { anchors.centerIn: parent; text: "挑戦する"; weight: Theme.heavy; color: Theme.inkOnColor }
    }
  }
  Icon { anchors { horizontalCenter: parent.horizontalCenter; top: head.bottom; topMargin: -Theme.gapS } z: 1; visible: cell.isNow; name: "down"; size: Theme.sizeLarge; color: Theme.tones.accent.bottom }
  IconCard {
    objectName: "stageReward"
    anchors { right: body.right; top: body.top; margins: -Theme.gapS }
    visible: !cell.isClear && !!cell.stage.Reward
    width: Theme.touchLarge
    height: width
    icon: cell.stage.Reward ?? undefined
    onClicked: cell.rewardPicked()
  }
}
