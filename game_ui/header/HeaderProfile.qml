import QtQuick
import Game
import "../icons"
import "../kit"

Touch {
  id: profile
  width: 540
  height: Theme.touchLarge + Theme.gapM
  onClicked: act("OpenUserProfileWindow")

  Box {
    anchors { fill: parent; leftMargin: parent.height / 2; topMargin: Theme.gapM; bottomMargin: Theme.gapM }
    radius: Theme.roundEnds
    color: Theme.glass
    opacity: profile.pressed ? 0.7 : 1
  }
  ThingIcon {
    id: face
    width: parent.height
    height: width
    icon: vm.User.Icon
    Badge { anchors { right: parent.right; top: parent.top } text: vm.User.HasNews ? "•" : "" }
  }
  Column {
    anchors { left: face.right; right: rank.left; leftMargin: Theme.gapM; rightMargin: Theme.gapM; verticalCenter: parent.verticalCenter }
    Row {
      spacing: Theme.gapS
      Tag { id: level; anchors.verticalCenter: parent.verticalCenter; text: "Rank " + (vm.User.Rank ?? ""); strong: true }
      Label { width: parent.parent.width - level.width - Theme.gapS; text: vm.User.Name ?? ""; weight: Theme.heavy; color: Theme.ink; overflow: Label.Elide }
    }
    Row {
      spacing: Theme.gapXS
      Icon { anchors.verticalCenter: parent.verticalCenter; name: "bolt"; size: Theme.sizeSmall; color: Theme.brightOrange }
      Label { objectName: "totalPower"; text: vm.User.TotalPower ?? ""; size: Theme.sizeSmall; weight: Theme.bold; color: Theme.inkSoft }
    }
  }
  IconButton {
    id: rank
    objectName: "rankingButton"
    anchors { right: parent.right; rightMargin: Theme.gapL; verticalCenter: parent.verticalCenter }
    icon: "trophy"
    tone: "warm"
    onClicked: act("MoveToRanking")
  }
}
