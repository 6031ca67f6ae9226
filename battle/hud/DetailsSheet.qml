import QtQuick
import Game
import "../../game_ui/kit"

// All about somebody who fights. The replay waits meanwhile.
Item {
  id: view
  property var details
  signal closed()
  signal scrolled(int by)
  anchors.fill: parent

  readonly property var tone: Theme.tones[details.Status.IsEnemy ? "danger" : "primary"]

  component Figure: Box {
    property string name
    property string text
    property string icon
    width: 188
    height: 104
    radius: Theme.radiusM
    color: Theme.desk
    Icon { x: 10; y: 12; name: icon; size: Theme.sizeSmall; color: Theme.inkSoft }
    Label { x: 38; y: 8; width: parent.width - 42; height: 34; text: name; size: Theme.sizeNote; weight: Theme.bold; color: Theme.inkSoft }
    Label {
      x: 14
      y: 42
      width: parent.width - 28
      height: 56
      align: Label.Right
      lineHeight: 1
      text: parent.text
      size: Theme.sizeLarge
      weight: Theme.heavy
      color: Theme.ink
    }
  }

  Touch { anchors.fill: parent; onClicked: view.closed(); Rectangle { anchors.fill: parent; color: Theme.backdrop } }
  Panel {
    id: sheet
    anchors.centerIn: parent
    width: 1180
    height: 612
    radius: Theme.radiusXL
    lift: Theme.liftWindow
    Touch { anchors.fill: parent }

    Box {
      id: header
      width: parent.width
      height: 132
      radius: parent.radius
      round: Box.Top
      color: view.tone.pale
      colorTo: Theme.paper
      Tag { x: 214; y: 20; strong: true; tone: view.details.Status.IsEnemy ? "danger" : "primary"; text: view.details.Status.IsEnemy ? "エネミー" : "プレイヤー" }
      Label {
        objectName: "detailsName"
        x: 214
        y: 54
        width: parent.width - x - 110
        height: 64
        text: view.details.Name.replace("</size>", "</size>　")  // whose style it is stands a little apart
        size: Theme.sizeLarge
        weight: Theme.heavy
        color: Theme.ink
      }
    }
    Portrait {
      x: 32
      y: 28
      width: 156
      height: 156
      picture: view.details.Status.Picture
      condition: view.details.Status.Frame
      isEnemy: view.details.Status.IsEnemy
      edge: 6
    }
    Picture { x: 18; y: 14; width: 60; height: 60; key: view.details.Status.Attribute }
    Picture { x: 146; y: 136; width: 56; height: 56; key: view.details.Role }
    IconButton {
      objectName: "CloseActorDetailsButton"
      isWayBack: true
      anchors { right: parent.right; top: parent.top; margins: Theme.gapL }
      icon: "close"
      onClicked: view.closed()
    }

    Item {
      x: 214
      y: 132
      width: parent.width - x - 32
      height: 92
      HealthBar {
        width: parent.width
        y: 28
        height: 30
        part: view.details.Status.MaxHp > 0 ? view.details.Status.Hp / view.details.Status.MaxHp : 0
        shielded: view.details.Status.HasShield
      }
      Label { text: "HP"; size: Theme.sizeSmall; lineHeight: 1; height: 28; weight: Theme.heavy; color: Theme.inkSoft }
      Label {
        anchors.right: parent.right
        width: parent.width - 60
        height: 28
        align: Label.Right
        text: view.details.CurrentHp && "<size=34>" + view.details.CurrentHp + "</size> / " + view.details.TotalHp
        size: Theme.sizeSmall
        lineHeight: 1
        weight: Theme.heavy
        color: Theme.ink
      }
      Row {
        y: 68
        spacing: Theme.gapM
        Label { text: "EX"; size: Theme.sizeSmall; lineHeight: 1; height: 22; weight: Theme.heavy; color: Theme.tones.warm.deep }
        ExtraBar {
          visible: view.details.Status.MaxEp > 0
          width: 260
          height: 18
          anchors.verticalCenter: parent.verticalCenter
          part: view.details.Status.MaxEp > 0 ? view.details.Status.Ep / view.details.Status.MaxEp : 0
          glowing: view.details.Status.MaxEp > 0 && view.details.Status.Ep >= view.details.Status.MaxEp
        }
        Label { visible: !(view.details.Status.MaxEp > 0); text: "なし"; size: Theme.sizeSmall; lineHeight: 1; height: 22; color: Theme.inkSoft }
        Label { text: "AP"; size: Theme.sizeSmall; lineHeight: 1; height: 22; weight: Theme.heavy; color: Theme.inkBlue }
        Pips { width: 26 * Math.max(1, view.details.Status.MaxAp); side: 22; current: view.details.Status.Ap; most: view.details.Status.MaxAp }
        Label { text: "PP"; size: Theme.sizeSmall; lineHeight: 1; height: 22; weight: Theme.heavy; color: Theme.inkPink }
        Pips { width: 26 * Math.max(1, view.details.Status.MaxPp); side: 22; current: view.details.Status.Pp; most: view.details.Status.MaxPp; full: Theme.fukushia }
      }
    }

    Flow {
      x: 32
      y: 252
      width: 600
      spacing: Theme.gapM
      Figure { width: 136; name: "攻撃力"; icon: "sword"; text: view.details.Attack }
      Figure { width: 136; name: "防御力"; icon: "shield"; text: view.details.Defence }
      Figure { width: 136; name: "行動速度"; icon: "run"; text: view.details.Speed }
      Figure { width: 136; name: "会心率"; icon: "target"; text: view.details.Critical }
    }
    SectionTitle { x: 32; y: 386; width: 592; text: "シールド" }
    Row {
      x: 32
      y: 450
      spacing: Theme.gapM
      Figure { name: "全て"; icon: "shield"; text: view.details.UniversalShield }
      Figure { name: "物理"; icon: "fist"; text: view.details.PhysicShield }
      Figure { name: "EN"; icon: "bolt"; text: view.details.EnergyShield }
    }

    SectionTitle { x: 656; y: 246; width: 492; text: "付与効果" }
    List {
      objectName: "auras"
      x: 656
      y: 310
      width: 492
      height: 274
      rows: view.details.Auras
      emptyText: "付与されている効果はありません"
      spacing: Theme.gapS
      delegate: Box {
        required property var row
        width: ListView.view.width
        height: 64
        radius: Theme.radiusM
        color: Theme.tones[row.IsDebuff ? "good" : "warm"].pale
        Icon { x: 14; anchors.verticalCenter: parent.verticalCenter; name: row.IsDebuff ? "fall" : "rise"; size: Theme.sizeText; color: row.IsDebuff ? Theme.turquoise : Theme.tropicalOrange }
        Label { x: 54; width: parent.width - 200; height: parent.height; text: row.Description; size: Theme.sizeText; weight: Theme.bold }
        Label { anchors { right: parent.right; rightMargin: Theme.gapM } width: 120; height: parent.height; align: Label.Right; text: row.TurnLeft; size: Theme.sizeSmall; color: Theme.inkSoft }
      }
    }
  }
  Arrows {
    anchors { fill: sheet; leftMargin: -Theme.touch - Theme.gapM; rightMargin: anchors.leftMargin }
    visible: view.details.CanScroll
    onTurned: by => view.scrolled(by)
  }
}
