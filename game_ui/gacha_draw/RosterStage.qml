import QtQuick
import Game
import "../kit"

// The cards of a draw in a row, and when all have been turned what the player can do next.
Item {
  id: stage
  property var roster
  signal opened(int card)
  signal closed()
  signal rolled()
  readonly property int count: roster.Cards.length
  readonly property real room: Math.min(1, width / Theme.stageWidth)
  anchors.fill: parent
  visible: roster.IsShown && !roster.IsAside
  readonly property bool isShown: roster.IsShown
  onIsShownChanged: if (isShown) entering.restart()

  RosterSky {
    isShown: stage.isShown
    opacity: Math.min(1, 4 * row.seconds)
    rarity: { let most = 1; for (let i = 0; i < cards.count; ++i) most = Math.max(most, cards.itemAt(i)?.roster.Rarity ?? 1); return most }
  }
  Item {
    id: row
    objectName: "cardContainer"
    anchors { horizontalCenter: parent.horizontalCenter; verticalCenter: parent.verticalCenter; verticalCenterOffset: -40 * stage.room }
    width: stage.count * 180 + (stage.count - 1) * 8
    height: 512
    scale: stage.room * (stage.count === 1 ? 1.3 : 1)
    property real seconds: 9
    NumberAnimation { id: entering; target: row; property: "seconds"; from: 0; to: 2; duration: 2000 }
    Repeater {
      id: cards
      model: stage.roster.Cards
      RosterCard {
        id: card
        required property int index
        required property var modelData
        objectName: "rosterCard" + index
        readonly property real way: Math.pow(1 - Math.min(1, Math.max(0, (row.seconds - 0.07 * index) / 0.4)), 3)
        roster: modelData
        x: index * 188 + way * 2000
        rotation: 10 * way
        interactable: stage.roster.HasResult
        onClicked: stage.opened(index)
      }
    }
  }

  // ---- The result

  Column {
    anchors { horizontalCenter: parent.horizontalCenter; bottom: buttons.top; bottomMargin: Theme.gapL }
    visible: stage.roster.HasResult
    spacing: Theme.gapS
    Label {
      objectName: "caution"
      anchors.horizontalCenter: parent.horizontalCenter
      visible: stage.roster.HasStyleCards
      text: "獲得済みのキャラクターは、スタイルカードに変換されました"
      size: Theme.sizeSmall
      weight: Theme.bold
      color: Theme.ink
    }
  }
  Box {
    objectName: "points"
    anchors { left: parent.left; top: parent.top; margins: Theme.gapXXL }
    visible: stage.roster.HasResult && stage.roster.PointPicture !== ""
    width: change.width + 130
    height: Theme.touch
    radius: Theme.roundEnds
    color: Theme.glass
    Picture { x: Theme.gapM; anchors.verticalCenter: parent.verticalCenter; width: 64; height: width; key: stage.roster.PointPicture }
    Row {
      id: change
      x: 96
      anchors.verticalCenter: parent.verticalCenter
      spacing: Theme.gapM
      Label { anchors.verticalCenter: parent.verticalCenter; text: stage.roster.BeforePoint; size: Theme.sizeLarge; weight: Theme.bold; color: Theme.inkSoft }
      Icon { anchors.verticalCenter: parent.verticalCenter; name: "right"; size: Theme.sizeLarge; color: Theme.azure }
      Label { anchors.verticalCenter: parent.verticalCenter; text: stage.roster.AfterPoint; size: Theme.sizeTitle; weight: Theme.heavy; color: Theme.ink }
    }
  }
  Row {
    id: buttons
    anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom; bottomMargin: Theme.gapXXL }
    spacing: Theme.gapXL
    visible: stage.roster.HasResult
    Button {
      objectName: "backButton"
      width: 400
      height: Theme.touchLarge
      visible: text
      isWayBack: true
      tone: "plain"
      text: stage.roster.BackText
      onClicked: stage.closed()
    }
    Button {
      objectName: "rollButton"
      isWayBack: !stage.roster.BackText
      width: 400
      height: Theme.touchLarge
      visible: text
      text: stage.roster.RollText
      onClicked: stage.rolled()
    }
  }
}
