import QtQuick
import Game
import "../icons"
import "../kit"
import "../party"

ModalWindow {
  id: modal
  frame: vm.Frame
  size: ModalWindow.Large
  onPressed: button => act("Press", button)

  Row {
    id: head
    width: parent.width
    height: Theme.touchSmall
    spacing: Theme.gapXL
    Label { anchors.verticalCenter: parent.verticalCenter; text: vm.Model.Area; size: Theme.sizeLarge; weight: Theme.heavy; color: Theme.ink }
    Label { anchors.verticalCenter: parent.verticalCenter; text: vm.Model.ProgressText; weight: Theme.heavy; color: Theme.inkBlue }
    Currency { anchors.verticalCenter: parent.verticalCenter; ground: Theme.desk; picture: vm.Model.OrePicture; text: vm.Model.Ore; onClicked: act("OpenOre") }
  }
  RelicShelf {
    anchors { left: parent.left; top: head.bottom; bottom: parent.bottom; topMargin: Theme.gapL }
    width: parent.width * 0.42
    relics: vm.Relics
    onPicked: index => act("Relics.Select", index)
  }
  Scroll {
    anchors { right: parent.right; top: head.bottom; bottom: parent.bottom; topMargin: Theme.gapM }
    width: parent.width * 0.53
    Column {
      id: party
      width: parent.width
      spacing: Theme.gapM
      readonly property real cell: (width - 5 * Theme.gapM) / 6
      component Members: Flow { width: party.width + 1; spacing: Theme.gapM }
      SectionTitle { text: "メンバー" }
      Members {
        Repeater {
          model: vm.Model.Characters
          StatusIcon { objectName: "member"; width: party.cell; height: width + Theme.sizeHeading; icon: row.Icon; hpPercent: row.HpPercent }
        }
      }
      SectionTitle { text: "メモリー" }
      Members {
        Repeater {
          model: vm.Model.Memories
          ThingIcon { width: party.cell; height: width; icon: row }
        }
      }
      BonusCharacters { objectName: "recommended"; visible: vm.Model.Recommended.length > 0; icons: vm.Model.Recommended; onClicked: act("OpenBonus") }
    }
  }
}
