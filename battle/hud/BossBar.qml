import QtQuick
import Game
import "../../game_ui/kit"

// The boss's own, wide bar, and what has been scored against him. So low that it ends above all faces.
Item {
  id: view
  property var boss
  property string score
  height: 48

  Portrait {
    id: face
    width: 48
    height: 48
    picture: view.boss?.Status.Picture ?? ""
    condition: view.boss?.Status.Frame ?? "Normal"
    isEnemy: true
    edge: 4
  }
  Label {
    id: title
    anchors { left: face.right; leftMargin: Theme.gapM; verticalCenter: parent.verticalCenter }
    text: "BOSS"
    size: Theme.sizeText
    lineHeight: 1
    weight: Theme.heavy
    letterSpacing: 0.1
    color: Theme.paper
    outline: Theme.darkCrimson
    outlineWidth: 0.18
  }
  Label {
    id: total
    anchors { right: parent.right; verticalCenter: parent.verticalCenter }
    visible: view.boss?.HasScore ?? false
    text: "<size=22>SCORE</size> " + view.score
    size: Theme.sizeLarge
    lineHeight: 1
    weight: Theme.heavy
    color: Theme.gold.pale
    outline: Theme.phoneTo
    outlineWidth: 0.16
  }
  Item {
    anchors { left: title.right; right: total.visible ? total.left : parent.right; leftMargin: Theme.gapM; rightMargin: total.visible ? Theme.gapM : 0 }
    height: parent.height
    HealthBar {
      y: 5
      width: parent.width
      height: 24
      part: view.boss && view.boss.Status.MaxHp > 0 ? view.boss.Status.Hp / view.boss.Status.MaxHp : 0
      shielded: view.boss?.Status.HasShield ?? false
    }
    ExtraBar {
      x: Theme.gapS
      y: 32
      width: parent.width - 2 * x
      height: 12
      visible: (view.boss?.Status.MaxEp ?? 0) > 0
      part: view.boss && view.boss.Status.MaxEp > 0 ? view.boss.Status.Ep / view.boss.Status.MaxEp : 0
      glowing: view.boss?.Status.IsGlowing ?? false
    }
  }
}
