import QtQuick
import Game
import "../icons"
import "../kit"

// A ranking: the best rise on the podium, the third first, and the winner cheers. The list begins where the player is,
// and their own place lies below it.
Page {
  id: page
  property var board
  signal picked(int index)
  default property alias extra: below.data
  readonly property var best: [1, 0, 2].filter(place => place < board.Cards.length)

  content: [
    Item {
      id: stage
      width: parent.width - sheet.width - Theme.gapXL
      height: parent.height
      readonly property real step: Math.min(220, width / 3)

      Box {
        id: name
        visible: !!page.board.RankingName
        anchors.horizontalCenter: parent.horizontalCenter
        width: Math.min(parent.width, title.implicitWidth + 2 * Theme.gapXL)
        height: Theme.touchSmall
        radius: Theme.roundEnds
        color: Theme.glass
        Label { id: title; objectName: "rankingName"; anchors { fill: parent; leftMargin: Theme.gapL; rightMargin: Theme.gapL } align: Label.Center; text: page.board.RankingName; size: Theme.sizeLarge; weight: Theme.heavy }
      }
      Effect { id: sparks; x: leader.x; y: leader.y - 700 * leader.scale }
      Figure {
        id: leader
        objectName: "leader"
        key: page.visible ? page.board.Figure : ""
        x: steps.x + stage.step * (page.best.indexOf(0) + 0.5)
        y: parent.height - steps.high - below.height - Theme.gapM
        scale: Math.min(0.62, (y - name.height - Theme.gapL) / 1350)
      }
      SequentialAnimation {    // when all three stand there
        running: page.board.Cards.length > 0
        PauseAnimation { duration: 3 * steps.turn + Theme.calm }
        ScriptAction { script: { leader.trigger = "Animation_4_In"; sparks.play("VE/schoollevel/sub") } }
      }
      Row {    // second, first, third
        id: steps
        readonly property real high: page.board.Cards.length ? 250 : 0
        readonly property int turn: 160    // of each of them
        anchors { horizontalCenter: parent.horizontalCenter; bottom: below.top; bottomMargin: Theme.gapM }
        height: high
        Repeater {
          model: page.best
          Item {
            id: block
            required property int modelData
            readonly property var row: page.board.Cards.get(modelData)
            objectName: "podium"
            width: stage.step
            height: steps.high
            Box {
              id: plinth
              anchors.bottom: parent.bottom
              width: parent.width
              height: (parent.height - [0, Theme.gapXL, Theme.gapXXL][block.modelData]) * rise
              property real rise: 0
              SequentialAnimation on rise {
                PauseAnimation { duration: steps.turn * (2 - block.modelData) }
                NumberAnimation { to: 1; duration: Theme.slow; easing.type: Theme.spring }
              }
              radius: Theme.radiusM
              round: Box.Top
              color: Theme.paper
              colorTo: [Theme.gold.pale, Theme.desk, Theme.tones.warm.pale][block.modelData]
              lift: Theme.liftCard
              shadow: Theme.shade
              Column {
                opacity: Math.min(1, plinth.rise)
                anchors { left: parent.left; right: parent.right; bottom: parent.bottom; margins: Theme.gapS }
                Label { width: parent.width; align: Label.Center; wrap: true; maximumLines: 2; lineHeight: 1.15; text: block.row.PlayerName; size: Theme.sizeSmall; weight: Theme.heavy }
                Label { width: parent.width; align: Label.Center; wrap: true; lineHeight: 1.2; text: block.row.Note || block.row.Score; size: Theme.sizeNote; weight: Theme.bold; color: Theme.inkBlue }
              }
            }
            RankMedal {
              anchors.horizontalCenter: parent.horizontalCenter
              y: [0, Theme.gapXL, Theme.gapXXL][block.modelData] + Theme.gapS
              width: Theme.touchSmall + Theme.gapS
              height: width
              rank: block.modelData + 1
              scale: 0
              SequentialAnimation on scale {
                PauseAnimation { duration: steps.turn * (3 - block.modelData) }
                NumberAnimation { from: 0.4; to: 1; duration: Theme.slow; easing.type: Theme.spring }
              }
            }
          }
        }
      }
      Column { id: below; anchors { bottom: parent.bottom; left: parent.left; right: parent.right } spacing: Theme.gapM }
    },
    Panel {
      id: sheet
      anchors.right: parent.right
      width: Math.min(1140, parent.width * 0.63)
      height: parent.height
      Touch { anchors.fill: parent }
      List {
        id: list
        objectName: "scrollView"
        anchors { fill: parent; margins: Theme.gapXL; bottomMargin: own.height + Theme.gapXL }
        rows: page.board.Cards
        opensAt: Math.max(0, page.board.Own - 1)
        isLost: page.board.IsLost
        emptyText: "まだだれも挑戦していません"
        emptyBy: "n10002"
        delegate: RankCard {
          required property var row
          required property int index
          objectName: "rankCard"
          width: ListView.view.width
          place: row
          onClicked: page.picked(index)
        }
      }
      Touch {    // leads back to the player's row
        id: own
        objectName: "ownPlace"
        visible: !page.board.IsLost
        anchors { left: parent.left; right: parent.right; bottom: parent.bottom; margins: Theme.gapM }
        height: Theme.touch
        interactable: page.board.Own >= 0
        onClicked: list.scrollTo(Math.max(0, page.board.Own - 1), 6000)
        Box { anchors.fill: parent; radius: Theme.radiusL; color: Theme.header; colorTo: Theme.headerTo }
        Label {
          objectName: "rankText"
          anchors { left: parent.left; leftMargin: Theme.gapXL; verticalCenter: parent.verticalCenter }
          text: "<size=30>あなたのランキング</size> " + page.board.Place
          weight: Theme.heavy
          color: Theme.ink
        }
        Label {
          objectName: "scoreText"
          anchors { right: parent.right; rightMargin: Theme.gapXL; verticalCenter: parent.verticalCenter }
          visible: !!page.board.Score
          text: "<size=30>" + page.board.ScoreHead + "</size> <size=46>" + page.board.Score + "</size>"
          weight: Theme.heavy
          color: Theme.inkBlue
        }
      }
    }
  ]
}
