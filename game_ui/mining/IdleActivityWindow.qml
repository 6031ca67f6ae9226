import QtQuick
import Game
import "../tutorial_guide"
import "../icons"
import "../kit"

// Students on their way over the hills, with what they have found so far beside them.
ModalWindow {
  id: modal
  frame: vm.Frame
  size: ModalWindow.Large
  onPressed: button => act("Press", button)
  readonly property var level: vm.Level
  readonly property bool isHighest: !level.NextLevelPoint
  readonly property var time: vm.Time

  // ---- How good they are at it

  Item {
    id: strip
    objectName: "guideProgressHole"
    width: parent.width
    height: Theme.touchLarge + Theme.gapS
    Label { id: rank; objectName: "levelText"; anchors.verticalCenter: parent.verticalCenter; text: "<size=26>Lv.</size>" + modal.level.Level; size: Theme.sizeDisplay; weight: Theme.heavy; color: Theme.tones.accent.deep }
    Column {
      anchors { left: rank.right; right: next.left; leftMargin: Theme.gapXL; rightMargin: Theme.gapXL; verticalCenter: parent.verticalCenter }
      spacing: Theme.gapS
      Label { objectName: "descriptionText"; width: parent.width; text: modal.level.Description; size: Theme.sizeSmall; weight: Theme.bold; color: Theme.ink }
      Item {
        id: way
        readonly property int steps: Math.max(2, modal.level.NextLevelPoint)
        width: parent.width
        height: Theme.sizeTitle
        ProgressBar { anchors.verticalCenter: parent.verticalCenter; width: parent.width; tone: "accent"; amount: modal.isHighest ? 1 : (modal.level.Point - 1) / (way.steps - 1) }
        Repeater {
          model: modal.isHighest ? 0 : way.steps
          Box {
            required property int index
            readonly property bool isReached: index < modal.level.Point
            x: index / (way.steps - 1) * (way.width - width)
            anchors.verticalCenter: parent.verticalCenter
            width: Math.min(way.height, 0.9 * way.width / way.steps)
            height: width
            radius: Theme.roundEnds
            color: isReached ? Theme.fukushia : Theme.line
            border: Theme.frame
            borderColor: Theme.paper
            Icon { anchors.centerIn: parent; visible: parent.isReached; name: "check"; size: Theme.sizeNote; color: Theme.inkOnColor }
          }
        }
      }
    }
    Label { id: next; objectName: "nextLevelText"; anchors { right: reward.left; rightMargin: Theme.gapM; verticalCenter: parent.verticalCenter } text: modal.isHighest ? "MAX" : "NEXT Lv." + (modal.level.Level + 1); size: Theme.sizeSmall; weight: Theme.heavy; color: Theme.inkSoft }
    IconCard { id: reward; objectName: "levelReward"; visible: !modal.isHighest; anchors { right: parent.right; verticalCenter: parent.verticalCenter } width: visible ? Theme.touchLarge : 0; height: width; icon: modal.level.Reward; onClicked: act("OpenLevelReward") }
  }

  // ---- Where they are

  HikePanel {
    id: hike
    objectName: "guideReceiveHole"
    anchors { left: parent.left; top: strip.bottom; bottom: parent.bottom; topMargin: Theme.gapL }
    width: parent.width * 0.5
    time: modal.time
    status: vm.Status
    onClicked: act("Receive")
  }

  // ---- What they find

  Item {
    id: finds
    anchors { left: hike.right; right: parent.right; top: strip.bottom; bottom: parent.bottom; leftMargin: Theme.gapXL; topMargin: Theme.gapL }
    SectionTitle {
      id: waiting
      width: parent.width
      text: "たまった報酬"
      Label { anchors.verticalCenter: parent.verticalCenter; text: "効率"; size: Theme.sizeSmall; color: Theme.inkSoft }
      Label { objectName: "efficiencyPercentText"; anchors.verticalCenter: parent.verticalCenter; text: vm.Status.Efficiency; size: Theme.sizeSmall; weight: Theme.heavy; color: Theme.ink }
    }
    readonly property real cell: (width - 4 * Theme.gapM) / 5
    IconStrip {
      id: rewards
      objectName: "guideRewardsHole"
      name: "reward"
      anchors { left: parent.left; right: parent.right; top: waiting.bottom; topMargin: Theme.gapS }
      side: finds.cell
      centers: false
      icons: vm.Rewards
      onPicked: index => act("OpenReward", index)
    }
    Row {
      anchors { top: rewards.bottom }
      spacing: Theme.gapM
      Repeater {
        model: vm.Status.Rates
        Touch {
          required property int index
          required property var row
          objectName: "rate"
          visible: index < 5
          width: finds.cell
          height: Theme.touchSmall
          onClicked: act("OpenRate", index)
          Picture { id: sign; anchors.verticalCenter: parent.verticalCenter; width: Theme.sizeTitle; height: width; key: row.Picture }
          Label { anchors { left: sign.right; right: parent.right; leftMargin: Theme.gapXS; verticalCenter: parent.verticalCenter } text: row.Text; size: Theme.sizeSmall; weight: Theme.heavy; color: Theme.inkBlue }
        }
      }
    }
    Column {
      anchors { left: parent.left; right: parent.right; bottom: parent.bottom }
      spacing: Theme.gapM
      Button { objectName: "bonusListButton"; width: parent.width; height: Theme.touchSmall; size: Theme.sizeSmall; tone: "plain"; icon: "rise"; text: "ボーナス効果"; onClicked: act("OpenBonusList") }
      Button {
        id: skip
        objectName: "guideSkipHole"
        width: parent.width
        height: Theme.touchLarge
        tone: "warm"
        icon: "fast"
        dimmed: !vm.SkipButton.CanSkip
        text: "時短受取"
        onClicked: act("Skip")
        Row {
          anchors { right: parent.right; rightMargin: Theme.gapXL; verticalCenter: parent.verticalCenter }
          spacing: Theme.gapS
          Picture { anchors.verticalCenter: parent.verticalCenter; width: Theme.sizeTitle; height: width; key: vm.SkipButton.Picture }
          Label { objectName: "skipItemAmount"; anchors.verticalCenter: parent.verticalCenter; text: vm.SkipButton.RequiredGem; weight: Theme.heavy; color: skip.look.text }
          Tag { objectName: "skipRemainCount"; anchors.verticalCenter: parent.verticalCenter; visible: vm.SkipButton.Left > 0; tone: "warm"; text: "あと" + vm.SkipButton.Left + "回" }
        }
      }
    }
  }
  GuideArrow { objectName: "guideMiningArrow"; visible: false; x: hike.x + hike.width - 1.7 * width; y: hike.y + hike.height - 150 - height }
}
