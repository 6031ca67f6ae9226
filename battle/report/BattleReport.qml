import QtQuick
import Game
import "../../game_ui/icons"
import "../../game_ui/kit"

// Who did what: both sides beside each other, with bars of one scale.
ModalWindow {
  id: window
  frame: vm.Frame
  size: ModalWindow.Large
  onPressed: button => act("Press", button)

  component Figure: Item {
    property string icon
    property string tone
    property var gauge
    height: 26
    Icon { width: 30; height: parent.height; name: icon; size: Theme.sizeSmall; color: Theme.tones[tone].bottom }
    ProgressBar { x: 38; anchors.verticalCenter: parent.verticalCenter; width: parent.width - x - 150; height: 14; tone: parent.tone; amount: gauge.Part; glides: false }
    Label { anchors.right: parent.right; width: 140; height: parent.height; align: Label.Right; text: gauge.NumericValue; lineHeight: 1; size: Theme.sizeSmall; weight: Theme.heavy }
  }
  component Side: Item {
    id: side
    property var team
    Box {
      id: head
      width: parent.width
      height: 60
      radius: Theme.radiusM
      color: side.team.IsWiningTeam ? Theme.tones.primary.top : Theme.tones.off.top
      colorTo: side.team.IsWiningTeam ? Theme.tones.primary.bottom : Theme.tones.off.edge
      Picture { x: 12; anchors.verticalCenter: parent.verticalCenter; width: 44; height: 44; key: side.team.Badge }
      Label { anchors.fill: parent; align: Label.Center; text: side.team.Title; size: Theme.sizeLarge; weight: Theme.heavy; color: side.team.IsWiningTeam ? Theme.paper : Theme.inkSoft }
    }
    List {
      objectName: "tiles"
      anchors { fill: parent; topMargin: Theme.touchSmall }
      rows: side.team.Tiles
      spacing: Theme.gapS
      delegate: Box {
        required property var row
        width: ListView.view.width - Theme.gapL
        height: 92
        radius: Theme.radiusM
        color: row.HasDied ? Theme.tones.off.pale : Theme.desk
        ThingIcon { id: face; x: 10; anchors.verticalCenter: parent.verticalCenter; width: 78; height: 78; icon: row.Icon; opacity: row.HasDied ? 0.55 : 1 }
        Tag { anchors { horizontalCenter: face.horizontalCenter; bottom: face.bottom } width: Theme.touchLarge - Theme.gapS; visible: row.HasDied; strong: true; tone: "danger"; text: "リタイア" }
        Column {
          anchors { left: face.right; leftMargin: Theme.gapM; right: parent.right; rightMargin: Theme.gapM; verticalCenter: parent.verticalCenter }
          Figure { width: parent.width; icon: "sword"; tone: "danger"; gauge: row.Damage }
          Figure { width: parent.width; icon: "shield"; tone: "primary"; gauge: row.Defence }
          Figure { width: parent.width; icon: "heart"; tone: "good"; gauge: row.Heal }
        }
      }
    }
  }

  Label { objectName: "headerLabel"; width: parent.width - 380; height: 48; text: vm.QuestName; size: Theme.sizeLarge; weight: Theme.heavy }
  Row {
    anchors.right: parent.right
    height: 48
    spacing: Theme.gapL
    Repeater {
      model: [["sword", "danger", "与ダメージ"], ["shield", "primary", "被ダメージ"], ["heart", "good", "回復"]]
      Row {
        spacing: Theme.gapS
        height: parent.height
        Icon { height: parent.height; name: modelData[0]; size: Theme.sizeSmall; color: Theme.tones[modelData[1]].bottom }
        Label { height: parent.height; text: modelData[2]; size: Theme.sizeSmall; color: Theme.inkSoft }
      }
    }
    Label { objectName: "turnPassedLabel"; height: parent.height; text: "経過ターン:<size=36>" + vm.TurnsPassed + "</size>"; size: Theme.sizeSmall; weight: Theme.bold }
  }
  Side { anchors { left: parent.left; top: parent.top; bottom: parent.bottom; topMargin: Theme.touchSmall } width: parent.width / 2 - 16; team: vm.Player }
  Side { anchors { right: parent.right; top: parent.top; bottom: parent.bottom; topMargin: Theme.touchSmall } width: parent.width / 2 - 16; team: vm.Enemy }
}
