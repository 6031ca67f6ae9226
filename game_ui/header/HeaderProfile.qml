import QtQuick
import Game
import "../kit"

Touch {
  id: profile
  width: 560
  height: Theme.touchLarge + Theme.gapM
  onClicked: act("OpenUserProfileWindow")

  Box {
    anchors { fill: parent; leftMargin: parent.height / 2; topMargin: Theme.gapS; bottomMargin: Theme.gapS }
    radius: Theme.roundEnds
    color: Theme.glass
    colorTo: Theme.glass
    pressed: profile.pressed ? 1 : 0
  }
  Avatar {
    id: face
    width: parent.height
    height: width
    picture: vm.User.Picture
    frame: vm.User.Frame
    badge: vm.User.HasNews ? "!" : ""
    onClicked: act("OpenUserProfileWindow")
  }
  Column {
    anchors { left: face.right; right: rank.left; leftMargin: Theme.gapM; rightMargin: Theme.gapM; verticalCenter: parent.verticalCenter }
    Row {
      spacing: Theme.gapS
      Tag { anchors.verticalCenter: parent.verticalCenter; text: "Rank " + vm.User.Rank }
      Label { text: vm.User.Name; weight: Theme.heavy; color: Theme.ink; width: Math.min(implicitWidth, 220); overflow: Label.Elide }
    }
    Row {
      spacing: Theme.gapXS
      Icon { anchors.verticalCenter: parent.verticalCenter; name: "bolt"; size: Theme.sizeText; color: Theme.brightOrange }
      Label { text: vm.User.TotalPower; size: Theme.sizeSmall; weight: Theme.bold; color: Theme.inkSoft }
    }
  }
  IconButton {
    id: rank
    anchors { right: parent.right; rightMargin: Theme.gapL; verticalCenter: parent.verticalCenter }
    icon: "trophy"
    tone: "warm"
    onClicked: act("MoveToRanking")
  }
}
