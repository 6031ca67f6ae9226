import QtQuick
import Game
import "../kit"

// A student: first herself, then all that there is to know of her, tab by tab.
Item {
  id: sheet

  StudentStage {
    id: place
    width: parent.width * 0.42
    height: parent.height
    figure: vm.Figure
    canTurn: vm.CanTurn
    joys: vm.Info.Gain.Step
    onTurned: by => act("Turn", by)
  }
  Growth { anchors.fill: place; gain: vm.Info.Gain }

  Panel {
    anchors { left: place.right; leftMargin: Theme.gapL; right: parent.right }
    height: parent.height
    Touch { anchors.fill: parent }
    Tabs {
      id: bar
      anchors { top: parent.top; left: parent.left; right: parent.right; margins: Theme.gapL }
      rows: vm.TabRows
      current: vm.Current
      onPicked: index => act("Pick", index)
      Item {
        objectName: "guideModuleButtonHole"
        x: parent.share * 2 + Theme.gapXS
        width: parent.share
        height: parent.height
        visible: bar.count > 2
        Icon {
          anchors { centerIn: parent; horizontalCenterOffset: -2.5 * Theme.sizeSmall - Theme.gapL }    // before the word
          visible: vm.AreModulesLocked
          name: "lock"
          size: Theme.sizeNote
          color: Theme.inkFaint
        }
        UnlockEffect { objectName: "moduleUnlock" }
      }
    }
    Item {
      id: inside
      anchors { fill: parent; margins: Theme.gapXL; topMargin: bar.height + 2 * Theme.gapL }
      component Tab: Loader {
        required property string name
        anchors.fill: parent
        active: vm.Tab === name || opacity > 0
        opacity: vm.Tab === name ? 1 : 0
        enabled: vm.Tab === name
        visible: opacity > 0
        Behavior on opacity { NumberAnimation { duration: Theme.quick } }
      }
      Tab { name: "Info"; sourceComponent: InfoTab {} }
      Tab { name: "Skill"; sourceComponent: SkillTab {} }
      Tab { name: "Module"; sourceComponent: ModuleTab {} }
      Tab { name: "Profile"; sourceComponent: ProfileTab {} }
    }
  }
}
