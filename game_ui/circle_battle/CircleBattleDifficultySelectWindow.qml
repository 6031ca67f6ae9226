import QtQuick
import Game
import "../kit"

// The same boss, at its ease or at full strength: posters side by side.
ModalWindow {
  id: window
  frame: vm.Frame
  size: ModalWindow.Medium
  titleColor: vm.IsMockBattle ? Theme.azure : Theme.tones.danger.deep
  onPressed: button => act("Press", button)

  Row {
    anchors.centerIn: parent
    height: parent.height
    spacing: Theme.gapL
    Repeater {
      id: posters
      model: vm.Difficulties
      Card {
        id: poster
        required property int index
        required property var row
        objectName: "difficulty"
        width: Math.min(360, (window.page.width - (posters.count - 1) * Theme.gapL) / Math.max(1, posters.count))
        height: parent.height
        onClicked: act("Choose", index)
        Illustration {
          anchors { fill: parent; margins: Theme.gapS }
          shape: "360x640"
          width: poster.width - 2 * Theme.gapS
          height: poster.height - 2 * Theme.gapS
          radius: Theme.radiusM
          key: poster.row.Illust
        }
        DifficultyTag { id: difficulty; x: Theme.gapL; y: Theme.gapL; strong: true; difficulty: poster.row.DifficultType }
        Box {
          anchors { left: parent.left; right: parent.right; bottom: parent.bottom; margins: Theme.gapM }
          height: words.height + Theme.gapM
          radius: Theme.radiusM
          color: Theme.glass
          Column {
            id: words
            anchors { left: parent.left; right: parent.right; margins: Theme.gapM; verticalCenter: parent.verticalCenter }
            Label { width: parent.width; align: Label.Center; wrap: true; lineHeight: 1.2; text: poster.row.Name; size: Theme.sizeNote; weight: Theme.bold }
            Label { objectName: "power"; width: parent.width; align: Label.Center; text: "戦力 " + poster.row.Power; size: Theme.sizeText; weight: Theme.heavy; color: Theme.tones[difficulty.tone].deep }
          }
        }
      }
    }
  }
}
