import QtQuick
import Game
import "../kit"

// Posters on the school's board, one behind the other.
FreeWindow {
  id: board
  sheet: paper

  Panel {
    id: paper
    anchors.centerIn: parent
    width: 1440
    height: 930
    radius: Theme.radiusXL
    lift: Theme.liftWindow

    Swipe { anchors.fill: parent; onSwiped: by => act("SwitchView", by) }
    Poster {
      id: poster
      anchors { top: parent.top; topMargin: Theme.gapL; horizontalCenter: parent.horizontalCenter }
      width: parent.width - 2 * Theme.gapL
      height: parent.height - Theme.touch - 3 * Theme.gapL - (words.visible ? words.height + Theme.gapM : 0)
      key: vm.Model.Image
      radius: Theme.radiusL
    }
    Label {
      id: words
      objectName: "description"
      anchors { top: poster.bottom; topMargin: Theme.gapM; left: poster.left; right: poster.right }
      visible: text !== ""
      wrap: true
      align: Label.Center
      text: vm.Model.DescriptionText
      size: Theme.sizeText
    }
    Leaf { target: words; current: vm.CurrentIndex }
    Row {
      anchors { left: poster.left; bottom: parent.bottom; bottomMargin: Theme.gapL + Theme.touch / 2 - Theme.gapS }
      spacing: Theme.gapM
      Repeater {
        model: vm.Models
        Box {
          required property int index
          width: index === vm.CurrentIndex ? Theme.gapXL : Theme.gapM
          height: Theme.gapM
          radius: Theme.roundEnds
          color: index === vm.CurrentIndex ? Theme.azure : Theme.line
          colorTo: index === vm.CurrentIndex ? Theme.azure : Theme.line
          Behavior on width { NumberAnimation { duration: Theme.calm; easing.type: Theme.settle } }
        }
      }
    }
    Row {
      anchors { right: poster.right; bottom: parent.bottom; bottomMargin: Theme.gapL }
      spacing: Theme.gapM
      Button { objectName: "move"; visible: vm.Model.HasMove; tone: "plain"; icon: "right"; text: "見にいく"; onClicked: act("MoveTo") }
      Button { objectName: "next"; visible: vm.CurrentIndex < vm.Models.length - 1; isWayBack: !vm.CanClose; text: "次へ"; onClicked: act("SwitchView", 1) }
      Button { objectName: "close"; isWayBack: true; visible: vm.CanClose; tone: vm.CurrentIndex < vm.Models.length - 1 ? "plain" : "primary"; text: "閉じる"; onClicked: act("CloseWindow") }
    }
  }
  Arrows {
    anchors.centerIn: paper
    width: paper.width + 3 * Theme.touchLarge
    canGoBack: vm.CurrentIndex > 0
    canGoOn: vm.CurrentIndex < vm.Models.length - 1
    onTurned: by => act("SwitchView", by)
  }
}
