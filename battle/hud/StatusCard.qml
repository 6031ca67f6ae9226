import QtQuick
import Game
import "../../game_ui/kit"

// One of those who fight, at a glance: hit points first, then what is charged. Whoever acts steps out of the row.
Touch {
  id: card
  property var status
  property string place  // names its parts
  property real zoom: 1  // of the row; what would be too small to read is as much larger
  readonly property bool isDead: status.IsDead
  width: 222
  height: 152
  sound: ""

  // A blow shakes the card, and help lights it up.
  property var before: status
  onStatusChanged: {
    if (before.Id === status.Id && before.Hp > status.Hp) hurt.restart()
    if (before.Id === status.Id && before.Hp < status.Hp) helped.restart()
    before = status
  }
  SequentialAnimation {
    id: hurt
    PropertyAction { target: light; property: "color"; value: Theme.tones.danger.top }
    ParallelAnimation {
      NumberAnimation { target: light; property: "opacity"; from: 1; to: 0; duration: Theme.slow }
      SequentialAnimation {
        NumberAnimation { target: face; property: "x"; from: 0; to: -12; duration: 40 }
        NumberAnimation { target: face; property: "x"; to: 10; duration: 60 }
        NumberAnimation { target: face; property: "x"; to: -6; duration: 60 }
        NumberAnimation { target: face; property: "x"; to: 0; duration: 60 }
      }
    }
  }
  SequentialAnimation {
    id: helped
    PropertyAction { target: light; property: "color"; value: Theme.tones.good.top }
    NumberAnimation { target: light; property: "opacity"; from: 0.9; to: 0; duration: 2 * Theme.slow }
  }

  Item {
    id: face
    width: parent.width
    height: parent.height
    y: card.status.IsEngaged ? (card.status.IsEnemy ? 20 : -20) : 0
    opacity: card.isDead ? 0.75 : 1
    Behavior on y { NumberAnimation { duration: 100; easing.type: Theme.settle } }

    Box {
      objectName: "status" + card.place
      anchors.fill: parent
      radius: Theme.radiusM
      color: card.isDead ? Theme.tones.off.top : card.status.IsEnemy ? Theme.paper : Theme.paper
      colorTo: card.isDead ? Theme.tones.off.bottom : card.status.IsEnemy ? Theme.tones.danger.pale : Theme.paperTo
      border: card.status.IsEngaged ? Theme.frame : 0
      borderColor: card.status.IsEnemy ? Theme.cherryRed : Theme.azure
      lift: card.status.IsEngaged ? Theme.liftPanel : Theme.liftCard
      shadow: Theme.shade
    }
    Rectangle { id: light; anchors.fill: parent; radius: Theme.radiusM; opacity: 0; visible: opacity > 0 }
    Portrait {
      x: 10
      y: 10
      width: 88
      height: 88
      picture: card.status.Picture
      condition: card.status.Frame
      isEnemy: card.status.IsEnemy
      engaged: card.status.IsEngaged
    }
    Picture { x: 2; y: 2; width: 34; height: 34; key: card.status.Attribute }
    Item {
      x: 108
      y: 10
      width: parent.width - x - 8
      height: 88
      Pips { objectName: "ap" + card.place; width: parent.width; side: 20; current: card.status.Ap; most: card.status.MaxAp; full: Theme.azure }
      Pips { objectName: "pp" + card.place; y: 26; width: parent.width; side: 20; current: card.status.Pp; most: card.status.MaxPp; full: Theme.fukushia }
      AuraMarks {
        y: 86 - height
        buffs: card.status.Buffs
        debuffs: card.status.Debuffs
        abnormal: card.status.HasAbnormalState
        size: Theme.sizeNote / card.zoom
      }
    }
    HealthBar {
      x: 8
      y: 100
      width: parent.width - 16
      height: 24
      part: card.status.MaxHp > 0 ? card.status.Hp / card.status.MaxHp : 0
      shielded: card.status.HasShield
    }
    Label {
      x: 8
      y: 94
      width: parent.width - 24
      height: 32
      align: Label.Right
      text: card.isDead ? "リタイア" : card.status.IsHpSecret ? "--" : card.status.Hp
      size: Theme.sizeText
      lineHeight: 1
      weight: Theme.heavy
      color: Theme.paper
      outline: card.status.HasShield ? Theme.tones.primary.deep : Theme.phoneTo
      outlineWidth: 0.16
    }
    ExtraBar {
      objectName: "extraGauge" + card.place
      x: 8
      y: 129
      width: parent.width - 16
      height: 14
      visible: card.status.MaxEp > 0
      part: card.status.MaxEp > 0 ? card.status.Ep / card.status.MaxEp : 0
      glowing: card.status.IsGlowing
    }
    Box {
      x: 4
      y: 121
      visible: card.status.IsGlowing
      width: 46
      height: 28
      radius: Theme.radiusS
      color: Theme.gold.top
      colorTo: Theme.gold.bottom
      border: 2
      borderColor: Theme.paper
      lift: Theme.liftLow
      shadow: Theme.shade
      Label { anchors.centerIn: parent; text: "EX"; size: Theme.sizeNote / card.zoom; weight: Theme.heavy; color: Theme.paper; outline: Theme.gold.deep; outlineWidth: 0.16 }
      SequentialAnimation on scale {
        running: card.status.IsGlowing
        loops: Animation.Infinite
        NumberAnimation { from: 1; to: 1.15; duration: Theme.slow; easing.type: Easing.InOutSine }
        NumberAnimation { from: 1.15; to: 1; duration: Theme.slow; easing.type: Easing.InOutSine }
      }
    }
  }
}
