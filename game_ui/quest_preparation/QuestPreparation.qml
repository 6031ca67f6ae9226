import QtQuick
import Game
import "../kit"
import "../icons"
import "../organization"
import "../party"

// The last look before a battle: both teams on the board, and next to it what there is to win, the memories that go
// along, and the way out.
Page {
  id: page
  readonly property var quest: vm.Information
  readonly property bool hasEnemies: !!vm.Enemies
  readonly property real boardWidth: 640
  opacity: vm.IsOpen ? 1 : 0

  component Line: Row {
    property string name
    spacing: Theme.gapM
    Tag { anchors.verticalCenter: parent.verticalCenter; text: parent.name }
  }
  component Faces: Line {
    id: faces
    property alias icons: strip.icons
    property real face: 120
    signal picked(int index)
    visible: strip.count > 0
    IconStrip {
      id: strip
      name: "face"
      width: faces.parent.width - x
      side: faces.face
      centers: false
      onPicked: index => faces.picked(index)
    }
  }

  Panel {
    id: sheet
    anchors {
      top: parent.top
      bottom: album.top
      left: parent.left
      right: parent.right
      leftMargin: page.boardWidth + Theme.gapL
      bottomMargin: Theme.gapL
    }
    Touch { anchors.fill: parent }
    Picture {    // where it happens
      anchors { fill: parent; margins: Theme.gapM; leftMargin: parent.width * 0.4 }
      radius: Theme.radiusM
      fillMode: Picture.Crop
      key: page.quest.Place
    }
    Box {
      visible: !!page.quest.Place
      anchors { fill: parent; margins: Theme.gapM; leftMargin: parent.width * 0.4 - 2 }
      across: true
      color: Theme.paper
      colorTo: Theme.transparent
    }
    Row {
      id: title
      anchors { top: parent.top; left: parent.left; margins: Theme.gapXL }
      spacing: Theme.gapM
      Tag {
        objectName: "mode"
        anchors.verticalCenter: parent.verticalCenter
        visible: !!page.quest.Mode
        strong: true
        tone: page.quest.IsMockBattle ? "primary" : "accent"
        text: page.quest.Mode
      }
      Label {
        objectName: "questName"
        width: Math.min(implicitWidth, chances.x - title.x - x - Theme.gapL)
        text: page.quest.Name
        size: Theme.sizeTitle
        weight: Theme.heavy
        color: Theme.ink
      }
    }
    Box {
      id: chances
      visible: !!page.quest.TriesText
      anchors { right: parent.right; rightMargin: Theme.gapXL; verticalCenter: title.verticalCenter }
      width: visible ? tries.width + 2 * Theme.gapL : 0
      height: Theme.touchSmall
      radius: Theme.roundEnds
      color: Theme.glass
      Label {
        id: tries
        objectName: "triesText"
        anchors.centerIn: parent
        text: page.quest.TriesText
        weight: Theme.bold
      }
    }
    Column {
      anchors { top: title.bottom; left: parent.left; right: parent.right; margins: Theme.gapXL; topMargin: Theme.gapL }
      spacing: Theme.gapM
      LevelLimits { model: page.quest }
      Faces { objectName: "rewards"; name: "報酬"; icons: page.quest.Rewards; onPicked: index => act("OpenReward", index) }
      Faces { objectName: "lent"; name: "助っ人"; icons: page.quest.Lent }
      Touch {
        objectName: "rankingButton"
        visible: page.quest.HasRanking
        width: ranking.width
        height: Theme.touchSmall
        sound: "ok"
        onClicked: act("MoveToRanking")
        Line {
          id: ranking
          name: "記録"
          anchors.verticalCenter: parent.verticalCenter
          Label { text: page.quest.RankingText; weight: Theme.bold; color: Theme.ink }
          Label { text: page.quest.RecordTitle; color: Theme.inkSoft }
          Label { objectName: "record"; text: page.quest.RecordValue; weight: Theme.heavy; color: Theme.inkBlue }
          Icon { anchors.verticalCenter: parent.verticalCenter; name: "right"; size: Theme.sizeText; color: Theme.azure }
        }
      }
    }
  }

  Panel {
    id: album
    anchors { left: sheet.left; right: parent.right; bottom: below.top; bottomMargin: Theme.gapL }
    height: memories.height + 2 * Theme.gapL
    Touch { anchors.fill: parent }
    Column {
      x: Theme.gapXL
      anchors.verticalCenter: parent.verticalCenter
      width: Theme.touchLarge
      spacing: Theme.gapS
      Icon { anchors.horizontalCenter: parent.horizontalCenter; name: "image"; size: Theme.sizeHeading; color: Theme.azure }
      Label { width: parent.width; align: Label.Center; text: "メモリー"; size: Theme.sizeNote; weight: Theme.bold; color: Theme.inkSoft }
    }
    PartySlots {
      id: memories
      objectName: "memories"
      anchors { right: parent.right; rightMargin: Theme.gapXL; verticalCenter: parent.verticalCenter }
      readonly property real room: album.width - Theme.touchLarge - 3 * Theme.gapXL
      columns: 6
      cell: Math.min(160, room / 6 - Theme.gapM)
      gap: (room - 6 * cell) / 5    // over the whole sheet
      slots: vm.Memories
      onPicked: slot => act("MoveToMemoryOrganization", slot)
      onDropped: (from, to) => act("DropMemory", from, to)
    }
  }

  Item {
    id: below
    anchors { left: sheet.left; right: parent.right; bottom: parent.bottom }
    height: Theme.touchLarge
    Row {
      anchors.verticalCenter: parent.verticalCenter
      spacing: Theme.gapM
      component Tool: Button { height: Theme.touch; tone: "plain"; size: Theme.sizeSmall }
      Tool { objectName: "autoButton"; icon: "wand"; text: "おまかせ"; onClicked: act("FillAutomatically") }
      Tool { objectName: "listButton"; icon: "list"; text: "編成一覧"; onClicked: act("OpenSavedParties") }
      Tool {
        objectName: "clearPartyButton"
        icon: "crown"
        text: "クリア編成"
        visible: vm.Tools.HasClearParties !== null
        dimmed: !vm.Tools.HasClearParties
        onClicked: act("OpenClearParties")
      }
    }
    Button {
      objectName: "sortieButton"
      anchors.right: parent.right
      width: 360
      height: parent.height
      size: Theme.sizeTitle
      tone: "accent"
      icon: "flag"
      dimmed: !vm.CanSortie
      text: vm.Tools.SortieText
      onClicked: act("Sortie")
    }
  }

  TeamBoard {
    width: page.boardWidth
    height: parent.height
    hasOpponents: page.hasEnemies

    Opponents { party: vm.Enemies; onPicked: slot => act("OpenEnemyDetail", slot); onStrengthPicked: act("OpenEnemyBuffDetail") }
    Column {
      visible: !page.hasEnemies
      width: parent.width
      spacing: Theme.gapL
      BonusCharacters {
        visible: page.quest.BonusCharacters.count > 0
        icons: page.quest.BonusCharacters
        onClicked: act("OpenBonus")
      }
      Icon { anchors.horizontalCenter: parent.horizontalCenter; name: "compass"; size: Theme.touchLarge; color: Theme.inkFaint }
      Label {
        width: parent.width
        align: Label.Center
        wrap: true
        text: "だれが待っているかは、入ってみるまでのお楽しみ"
        size: Theme.sizeSmall
        color: Theme.inkSoft
      }
    }
    OwnTeam {
      objectName: "ownTeam"
      party: vm.Party
      onPicked: slot => act("MoveToOrganization", slot)
      onHeld: slot => act("OpenSlotDetail", slot)
      onDropped: (from, to) => act("DropCharacter", from, to)
      onStrengthPicked: act("OpenBuffDetail")
      component Switch: Button { height: 44; tone: "plain"; icon: "exchange"; size: Theme.sizeNote }
      Switch { objectName: "topSwitchButton"; text: vm.Tools.TopIconText; onClicked: act("SwitchTopIcon") }
      Switch { objectName: "bottomSwitchButton"; text: vm.Tools.BottomText; onClicked: act("SwitchBottomText") }
      IconButton { objectName: "infoButton"; width: 44; height: 44; icon: "question"; onClicked: act("OpenTips") }
    }
  }
}
