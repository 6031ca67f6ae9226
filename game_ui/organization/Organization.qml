import QtQuick
import Game
import "../kit"
import "../icons"
import "../party"

// The team on the board, and next to it all who could play.
Page {
  id: page
  readonly property var model: vm.Model
  readonly property bool hasEnemies: !!vm.Enemies
  readonly property real boardWidth: 640

  Sheets {
    needs: choices.needs
    hasCompany: !choices.isShort
    ChoicePanel {
      id: choices
      anchors { left: parent.left; right: parent.right; leftMargin: page.boardWidth + Theme.gapL }
      rows: vm.Characters
      emptyText: "条件に合う生徒がいません"
      topIconText: page.model.TopIconText
      canDecide: page.model.CanDecide
      delegate: IconCard {
        required property var row
        objectName: "character"
        icon: row.Icon
        onClicked: act("Choose", row.Id)
        onLongPressed: act("OpenCharacterDetail", row.Id)
      }
      ChoicePanel.Switch { objectName: "bottomSwitchButton"; text: page.model.BottomText; onClicked: act("SwitchBottomText") }
    }

    TeamBoard {
      id: board
      width: page.boardWidth
      height: parent.height
      hasOpponents: page.hasEnemies

      Opponents { party: vm.Enemies; onPicked: slot => act("OpenEnemyDetail", slot); onStrengthPicked: act("OpenEnemyBuffDetail") }
      BonusCharacters {
        id: bonus
        visible: !page.hasEnemies && page.model.BonusCharacters.count > 0
        width: parent.width
        icons: page.model.BonusCharacters
        onClicked: act("OpenBonus")
      }
      CharacterPreview {
        objectName: "preview"
        visible: !page.hasEnemies
        anchors { top: parent.top; topMargin: bonus.visible ? bonus.height + Theme.gapM : 0; bottom: team.top; bottomMargin: Theme.gapM }
        width: parent.width
        student: vm.Preview
      }
      OwnTeam {
        id: team
        party: vm.Party
        onPicked: slot => act("SelectSlot", slot)
        onHeld: slot => act("OpenSlotDetail", slot)
        onDropped: (from, to) => act("Drop", from, to)
        onStrengthPicked: act("OpenBuffDetail")
        LevelLimits { model: page.model }
      }
    }
  }
}
