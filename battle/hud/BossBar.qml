import QtQuick
import Game
import "../../game_ui/kit"

// The boss's own, wide bar, and what has been scored against him.
Item {
  id: view
  property var boss
  property string score
  height: 92

  Portrait {
    id: face
    width: 84
    height: 84
    picture: view.boss?.Status.Picture ?? ""
    condition: view.boss?.Status.Frame ?? 0
    isEnemy: true
    edge: 5
  }
  Label {
    anchors { left: face.right; leftMargin: Theme.gapM; top: parent.top; topMargin: Theme.lineWidth }
    height: 38
    text: "BOSS"
    size: Theme.sizeText
    weight: Theme.heavy
    letterSpacing: 0.1
    color: Theme.paper
    outline: Theme.darkCrimson
    outlineWidth: 0.18
  }
  Label {
    anchors { right: parent.right; rightMargin: Theme.gapS; top: parent.top }
    height: 38
    visible: view.boss?.HasScore ?? false
    text: "<size=22>SCORE</size> " + view.score
    size: Theme.sizeLarge
    lineHeight: 1
    weight: Theme.heavy
    color: Theme.gold.pale
    outline: Theme.phoneTo
    outlineWidth: 0.16
  }
  HealthBar {
    anchors { left: face.right; leftMargin: Theme.gapS; right: parent.right }
    y: 42
    height: 28
    part: view.boss && view.boss.Status.MaxHp > 0 ? view.boss.Status.Hp / view.boss.Status.MaxHp : 0
    shielded: view.boss?.Status.HasShield ?? false
  }
  ExtraBar {
    anchors { left: face.right; leftMargin: Theme.gapM; right: parent.right; rightMargin: Theme.touchSmall }
    y: 73
    height: 13
    visible: (view.boss?.Status.MaxEp ?? 0) > 0
    part: view.boss && view.boss.Status.MaxEp > 0 ? view.boss.Status.Ep / view.boss.Status.MaxEp : 0
    glowing: view.boss?.Status.IsGlowing ?? false
  }
}
