import QtQuick
import Game
import "../kit"

Item {
  id: tab
  readonly property var profile: vm.Profile

  Item {
    id: head
    width: parent.width
    height: Theme.touchLarge
    Label { id: ruby; text: tab.profile.NameRuby; size: Theme.sizeNote; color: Theme.inkSoft }
    Label { anchors { top: ruby.bottom; bottom: parent.bottom } width: parent.width - love.width - Theme.gapL; text: tab.profile.Name; size: Theme.sizeHeading; weight: Theme.heavy }
    Button {
      id: love
      objectName: "affectionButton"
      anchors { right: parent.right; verticalCenter: parent.verticalCenter }
      icon: "heart"
      text: "親愛度　" + tab.profile.Affection
      size: Theme.sizeSmall
      tone: "plain"
      onClicked: act("Profile.MoveToAffection")
    }
  }
  Flow {
    id: rows
    anchors { top: head.bottom; topMargin: Theme.gapM }
    width: parent.width
    spacing: Theme.gapM
    Repeater { model: tab.profile.Rows; InfoRow { required property var row; width: rows.width / 2 - Theme.gapM; text: row.Name; value: row.Value } }
  }
  Scroll {
    anchors { top: rows.bottom; topMargin: Theme.gapL; left: parent.left; right: parent.right; bottom: buttons.top; bottomMargin: Theme.gapL }
    Label { width: parent.width; wrap: true; text: tab.profile.Description; lineHeight: 1.6 }
  }
  Row {
    id: buttons
    anchors { right: parent.right; bottom: parent.bottom }
    spacing: Theme.gapL
    Button { objectName: "scenarioButton"; text: "エピソード"; icon: tab.profile.IsEpisodeLocked ? "lock" : "book"; tone: "plain"; dimmed: tab.profile.IsEpisodeLocked; onClicked: act("Profile.MoveToScenario") }
    Button { objectName: "viewModeButton"; text: "キャラクタービュー"; icon: "image"; onClicked: act("Profile.MoveToViewMode") }
  }
}
