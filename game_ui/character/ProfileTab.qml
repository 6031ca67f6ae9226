import QtQuick
import Game
import "../kit"

Item {
  id: tab
  readonly property var profile: vm.Profile

  PersonSheet {
    anchors { fill: parent; bottomMargin: buttons.height + Theme.gapL }
    person: tab.profile.Person
    Button {
      objectName: "affectionButton"
      icon: "heart"
      text: "親愛度　" + tab.profile.Affection
      size: Theme.sizeSmall
      tone: "plain"
      onClicked: act("Profile.MoveToAffection")
    }
  }
  Row {
    id: buttons
    anchors { right: parent.right; bottom: parent.bottom }
    spacing: Theme.gapL
    Button { objectName: "scenarioButton"; text: "エピソード"; icon: tab.profile.IsEpisodeLocked ? "lock" : "book"; tone: "plain"; dimmed: tab.profile.IsEpisodeLocked; onClicked: act("Profile.MoveToScenario") }
    Button { objectName: "viewModeButton"; text: "キャラクタービュー"; icon: "image"; onClicked: act("Profile.MoveToViewMode") }
  }
}
