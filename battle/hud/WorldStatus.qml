import QtQuick
import Game
import "../../game_ui/kit"

// The short form, which floats above enemies in the world.
Item {
  id: view
  property var status
  width: 190
  height: 62
  opacity: status.IsShown && !status.IsDead ? 1 : 0
  visible: opacity > 0
  Behavior on opacity {
    SequentialAnimation {
      PauseAnimation { duration: view.status.FadeDelay }
      NumberAnimation { duration: view.status.FadeTime; easing.type: Easing.OutSine }
    }
  }

  HealthBar {
    x: 26
    y: 8
    width: parent.width - x
    height: 20
    part: view.status.MaxHp > 0 ? view.status.Hp / view.status.MaxHp : 0
    shielded: view.status.HasShield
  }
  ExtraBar {
    x: 34
    y: 29
    width: parent.width - x - 8
    height: 9
    visible: view.status.MaxEp > 0
    part: view.status.MaxEp > 0 ? view.status.Ep / view.status.MaxEp : 0
    glowing: view.status.IsGlowing
  }
  Pips { x: 38; y: 43; width: 70; side: 13; current: view.status.Ap; most: view.status.MaxAp; full: Theme.azure }
  Pips { x: 116; y: 43; width: 70; side: 13; current: view.status.Pp; most: view.status.MaxPp; full: Theme.fukushia }
  Picture { width: 40; height: 40; key: view.status.Attribute }
  AuraMarks {
    anchors { right: parent.right; bottom: parent.top; bottomMargin: -6 }
    buffs: view.status.Buffs
    debuffs: view.status.Debuffs
    abnormal: view.status.HasAbnormalState
    size: Theme.sizeNote
  }
}
