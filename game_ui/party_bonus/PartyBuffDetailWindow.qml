import QtQuick
import Game
import "../kit"

// Every bonus that members earn by what they have in common. Those of this party shine.
ModalWindow {
  id: window
  frame: vm.Frame
  size: ModalWindow.SmallLong
  needs: scroll.needs
  onPressed: button => act("Press", button)

  component Buff: Box {
    id: buff
    property var bonus
    width: parent?.width ?? 0
    height: Math.max(Theme.touch, words.height + 2 * Theme.gapM)
    radius: Theme.radiusM
    color: bonus.Has ? Theme.tones.accent.pale : Theme.desk
    border: bonus.Has ? Theme.frame : 0
    borderColor: Theme.fukushia
    Picture {
      id: sign
      x: Theme.gapM
      anchors.verticalCenter: parent.verticalCenter
      width: Theme.touchSmall
      height: width
      fillMode: Picture.Fit
      key: buff.bonus.Picture
      opacity: buff.bonus.Has ? 1 : 0.6
    }
    Column {
      id: words
      anchors { left: sign.right; leftMargin: Theme.gapM; right: effect.left; rightMargin: Theme.gapM }
      anchors.verticalCenter: parent.verticalCenter
      Label { width: parent.width; wrap: true; text: buff.bonus.Description; size: Theme.sizeSmall; color: Theme.ink }
    }
    Tag {
      id: effect
      anchors { right: parent.right; rightMargin: Theme.gapM; verticalCenter: parent.verticalCenter }
      tone: buff.bonus.Has ? "accent" : "off"
      strong: buff.bonus.Has
      text: buff.bonus.EffectText
    }
  }

  Scroll {
    id: scroll
    anchors.fill: parent
    Column {
      width: parent.width
      spacing: Theme.gapM
      SectionTitle { text: "属性・チーム" }
      Repeater { model: vm.AttributeOrTeamBuffs; Buff { required property var row; objectName: "buff"; bonus: row } }
      SectionTitle { text: "クレバー" }
      Repeater { model: vm.CleverBuffs; Buff { required property var row; objectName: "cleverBuff"; bonus: row } }
    }
  }
}
