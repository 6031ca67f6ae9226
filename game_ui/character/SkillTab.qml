import QtQuick
import Game
import "../growth"
import "../icons"
import "../kit"

Item {
  id: tab
  readonly property var detail: vm.Skill.Detail
  readonly property var os: vm.Skill.Os

  ArcColumn {
    id: icons
    objectName: "guideSkillHole"
    height: parent.height
    side: Theme.card * 0.8
    icons: vm.Skill.Icons
    itemName: "skill"
    onPicked: index => act("Skill.SelectIcon", index)
  }
  Item {
    anchors { left: icons.right; leftMargin: Theme.gapXL; right: parent.right; top: parent.top; bottom: os.visible ? os.top : parent.bottom; bottomMargin: os.visible ? Theme.gapL : 0 }

    Item {
      id: head
      objectName: "guideNameHole"
      width: parent.width
      height: Theme.touchLarge
      Tag { id: type; text: tab.detail.Type; strong: true }
      Label { anchors { top: type.bottom; bottom: parent.bottom } width: parent.width - level.width - Theme.gapL; text: tab.detail.Name; size: Theme.sizeTitle; weight: Theme.heavy; overflow: Label.Marquee }
      Label { id: level; objectName: "skillLevel"; anchors { right: parent.right; verticalCenter: parent.verticalCenter } text: "<size=28>Lv. </size>" + tab.detail.Level; weight: Theme.heavy; color: Theme.inkBlue }
    }
    SkillKinds { id: kinds; anchors { top: head.bottom; topMargin: Theme.gapS } text: tab.detail.Kinds }
    Flow {
      id: facts
      anchors { top: kinds.bottom; topMargin: Theme.gapM }
      width: parent.width
      spacing: Theme.gapL
      Repeater {
        model: [
          ["威力", tab.detail.Power], ["ヒット数", tab.detail.HitCount], [tab.detail.CostTitle, tab.detail.Cost], ["CT", tab.detail.CoolTime],
          ["対象", tab.detail.Target], ["範囲", tab.detail.Range], ["優先", tab.detail.Priority], ["特性", tab.detail.Trait]
        ]
        InfoRow {
          required property var modelData
          required property int index
          width: (facts.width - facts.spacing) / 2
          height: Theme.sizeHeading
          text: modelData[0]
          value: modelData[1]
        }
      }
    }
    Scroll {
      topic: tab.detail.Name
      anchors { top: facts.bottom; topMargin: Theme.gapM; left: parent.left; right: parent.right; bottom: grow.visible ? grow.top : parent.bottom; bottomMargin: Theme.gapM }
      Label { width: parent.width; wrap: true; text: tab.detail.Description; size: Theme.sizeSmall; lineHeight: 1.5 }
    }
    Button {
      id: grow
      objectName: "guideSkillEnhanceHole"
      anchors { right: parent.right; bottom: parent.bottom }
      visible: tab.detail.CanGrow
      text: "スキル強化"
      icon: "level"
      dimmed: !tab.detail.CanExecute
      badge: tab.detail.HasBadge ? "!" : ""
      onClicked: act("Skill.OpenSkillEnhance")
    }
    Row {
      anchors { left: parent.left; verticalCenter: grow.verticalCenter }
      visible: vm.Skill.AtBest.IsActive
      spacing: Theme.gapM
      Label { height: Theme.touchSmall; text: "最大レベルで表示"; weight: Theme.bold }
      Toggle { anchors.verticalCenter: parent.verticalCenter; checked: vm.Skill.AtBest.IsOn; onClicked: act("Skill.SwitchAtBest") }
    }
  }
  Box {
    id: os
    objectName: "guideOSHole"
    anchors { left: icons.right; leftMargin: Theme.gapXL; right: parent.right; bottom: parent.bottom }
    height: Theme.touchLarge + Theme.gapL
    visible: tab.os.IsActive
    radius: Theme.radiusL
    color: Theme.desk
    ThingIcon { id: face; x: Theme.gapM; anchors.verticalCenter: parent.verticalCenter; width: Theme.touchLarge; height: width; icon: tab.os.Icon; opacity: tab.os.IsLocked ? 0.5 : 1 }
    Icon { anchors.centerIn: face; visible: tab.os.IsLocked; name: "lock"; size: Theme.sizeTitle; color: Theme.ink }
    Column {
      anchors { left: face.right; leftMargin: Theme.gapL; right: buttons.left; rightMargin: Theme.gapM; verticalCenter: parent.verticalCenter }
      Label { width: parent.width; text: "専用OS　" + tab.os.Level; size: Theme.sizeSmall; weight: Theme.bold; color: Theme.inkBlue }
      Label { width: parent.width; text: tab.os.Name; weight: Theme.heavy; overflow: Label.Marquee }
    }
    Row {
      id: buttons
      anchors { right: parent.right; rightMargin: Theme.gapM; verticalCenter: parent.verticalCenter }
      visible: tab.os.CanEnhance
      width: visible ? implicitWidth : 0
      spacing: Theme.gapM
      IconButton { objectName: "osHelpButton"; anchors.verticalCenter: parent.verticalCenter; icon: "question"; onClicked: act("Skill.OpenOsHelp") }
      Button { objectName: "osEnhanceButton"; text: "OS強化"; tone: "warm"; dimmed: tab.os.IsLocked || tab.os.IsMaxLevel; badge: tab.os.HasBadge ? "!" : ""; onClicked: act("Skill.OpenOsEnhance") }
    }
  }
}
