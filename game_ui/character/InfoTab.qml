import QtQuick
import Game
import "../kit"

Item {
  id: tab
  readonly property var person: vm.Info.Person
  readonly property var status: vm.Info.Status
  readonly property var levels: vm.Info.LevelUps
  readonly property var limitBreak: vm.Info.LimitBreak
  readonly property var gain: vm.Info.Gain
  readonly property bool grows: levels.IsActive
  readonly property bool isTall: height > 1000  // on a tablet, where all has more room

  component Sign: Touch {
    property alias key: picture.key
    width: Theme.touchSmall
    height: width
    visible: picture.key
    Picture { id: picture; anchors { fill: parent; margins: Theme.gapXS } fillMode: Picture.Fit }
  }

  // ---- Who she is
  Item {
    id: head
    width: parent.width
    height: Theme.touchLarge
    Picture { id: rarity; objectName: "rarity"; key: tab.person.RarityPicture; height: Theme.sizeTitle; width: implicitHeight ? height * implicitWidth / implicitHeight : 0 }
    Label {
      id: baseName
      objectName: "guideNameHole"
      anchors { top: rarity.bottom; left: parent.left; right: signs.left; rightMargin: Theme.gapM }
      height: parent.height - rarity.height
      text: tab.person.BaseName + (tab.person.IsEnemy ? "" : "　<size=" + Theme.sizeSmall + "><color=#6b7b98>" + tab.person.Name)
      size: Theme.sizeTitle
      weight: Theme.heavy
      overflow: Label.Marquee
    }
    Row {
      id: signs
      anchors.right: parent.right
      spacing: Theme.gapS
      Sign { objectName: "guideAttributeButtonHole"; key: tab.person.AttributePicture; onClicked: act("Info.OpenTips", "Attribute") }
      Sign { objectName: "guideTypeButtonHole"; key: tab.person.TypePicture; onClicked: act("Info.OpenTips", "Type") }
      Sign { objectName: "guideRoleButtonHole"; key: tab.person.RolePicture; onClicked: act("Info.OpenTips", "Role") }
      Button {
        objectName: "guideAppropriateButtonHole"
        visible: tab.person.Position
        height: Theme.touchSmall
        text: tab.person.Position
        size: Theme.sizeSmall
        tone: "plain"
        onClicked: act("Info.OpenTips", "Position")
      }
    }
  }

  // ---- How strong she is
  Box {
    id: numbers
    objectName: "guideStatusHole"
    anchors { top: head.bottom; topMargin: Theme.gapM }
    width: parent.width
    height: Theme.touch + rows.height + Theme.gapL
    radius: Theme.radiusL
    color: Theme.desk

    Label {
      id: level
      objectName: "levelText"
      x: Theme.gapL
      height: Theme.touch
      text: "<size=30>Lv. </size>" + tab.status.Level
      weight: Theme.heavy
      color: Theme.inkBlue
      Tag { anchors { left: parent.right; leftMargin: Theme.gapS; verticalCenter: parent.verticalCenter } visible: tab.status.Link; text: "リンク"; tone: tab.status.Link === "Sync" ? "primary" : "warm"; strong: true }
    }
    Gain { objectName: "levelGain"; anchors { left: level.right; verticalCenter: level.verticalCenter } text: tab.gain.Level }
    IconButton {
      objectName: "guideLevelResetHole"
      anchors { right: affection.left; rightMargin: Theme.gapM; verticalCenter: level.verticalCenter }
      visible: tab.status.CanReset
      icon: tab.status.IsResetLocked ? "lock" : "undo"
      onClicked: act("Info.OpenLevelResetWindow")
    }
    Label {
      id: affection
      anchors { horizontalCenter: parent.horizontalCenter; horizontalCenterOffset: Theme.gapXXL; verticalCenter: level.verticalCenter }
      text: tab.status.Affection ? "<color=#fa3c8c>♥ </color>" + tab.status.Affection : ""
      size: Theme.sizeTitle
      weight: Theme.bold
    }
    Label {
      id: power
      objectName: "powerText"
      anchors { right: parent.right; rightMargin: Theme.gapL; verticalCenter: level.verticalCenter }
      text: tab.status.Power
      size: Theme.sizeHeading
      weight: Theme.heavy
    }
    Label {
      anchors { right: power.left; rightMargin: Theme.gapS; verticalCenter: power.verticalCenter; verticalCenterOffset: Theme.gapXS }
      text: "戦闘力"
      size: Theme.sizeNote
      weight: Theme.heavy
    }
    StatusRows {
      id: rows
      x: Theme.gapL
      y: Theme.touch
      width: parent.width - 2 * x
    }
  }
  component StatusRows: Flow {
    Repeater {
      model: tab.status.Rows
      Item {
        required property var row
        required property int index
        width: rows.width / 2
        height: !tab.grows ? Theme.touch : tab.isTall ? Theme.touchSmall : Theme.sizeHeading
        Picture { id: rank; anchors.verticalCenter: parent.verticalCenter; key: row.RankPicture; width: Theme.sizeTitle; height: width; fillMode: Picture.Fit }
        Label { anchors { left: rank.right; leftMargin: Theme.gapM; verticalCenter: parent.verticalCenter } text: row.Name; size: Theme.sizeSmall; color: Theme.inkSoft }
        Label { id: number; anchors { right: parent.right; rightMargin: index % 2 ? 0 : Theme.gapXXL; verticalCenter: parent.verticalCenter } text: row.Value; weight: Theme.bold }
        Gain { anchors { right: number.left; rightMargin: Theme.gapM; verticalCenter: parent.verticalCenter } text: tab.gain.Rows.get(index) ?? "" }
      }
    }
  }
  // What a step has brought shines for a while.
  component Gain: Label {
    id: more
    size: Theme.sizeSmall
    weight: Theme.heavy
    color: Theme.inkOrange
    opacity: 0
    readonly property int step: tab.gain.Step
    onStepChanged: if (text) shining.restart()
    SequentialAnimation {
      id: shining
      NumberAnimation { target: more; property: "opacity"; to: 1; duration: 200 }
      PauseAnimation { duration: 2000 }
      NumberAnimation { target: more; property: "opacity"; to: 0; duration: 200 }
    }
  }
  // ---- How she grows
  component Sheet: Box {
    id: paper
    property string title
    property string note
    property bool isFull: false
    anchors { top: numbers.bottom; topMargin: Theme.gapL; bottom: parent.bottom }
    radius: Theme.radiusL
    border: Theme.lineWidth
    borderColor: Theme.line
    color: Theme.paper
    SectionTitle { x: Theme.gapM; y: Theme.gapS; width: parent.width - 2 * x; text: paper.title; note: paper.note }
    Label { anchors { fill: parent; topMargin: Theme.sizeHeading } visible: paper.isFull; align: Label.Center; text: "MAX"; size: Theme.sizeDisplay; weight: Theme.heavy; color: Theme.tones.warm.top }
  }
  component Costs: Item {  // between a sheet's title and its button
    anchors { fill: parent; topMargin: Theme.sizeHeading + Theme.gapM; bottomMargin: Theme.touch + 2 * Theme.gapM }
  }
  Sheet {
    id: levelSheet
    width: parent.width * 0.58
    visible: tab.grows
    title: "レベルアップ"
    isFull: tab.levels.IsMax
    Costs {
      CostRow {
        anchors.centerIn: parent
        scale: Math.min(1, (parent.width - 2 * Theme.gapM) / width)
        flow: tab.isTall ? Flow.TopToBottom : Flow.LeftToRight
        side: tab.isTall ? 110 : 72
        size: tab.isTall ? Theme.sizeLarge : Theme.sizeSmall
        costs: tab.levels.Costs
      }
    }
    Button {
      objectName: "guideEnhanceHole"
      anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom; bottomMargin: Theme.gapM }
      visible: !tab.status.Link && !tab.levels.IsMax
      width: Theme.windowButton * 1.2
      text: "レベルアップ"
      icon: "level"
      dimmed: !tab.levels.CanExecute
      badge: tab.levels.CanExecute ? "!" : ""
      repeat: tab.levels.CanExecute ? 0.12 : 0    // held, it ends where she can't go on
      onClicked: act("Info.LevelUp")
    }
    Button {
      objectName: "levelLinkButton"
      anchors.centerIn: parent
      visible: tab.status.Link
      text: "レベルリンク中"
      icon: "link"
      tone: "plain"
      onClicked: act("Info.OpenLevelLinkWindow")
    }
  }
  // For a while after a level it can be many more at once.
  readonly property bool offersBulk: levels.BulkLevel > 0 && (levels.BulkStays || offering.running)
  onLevelsChanged: if (levels.BulkLevel > 0) offering.restart()
  Timer { id: offering; interval: 5000 }
  Sheet {
    anchors.right: parent.right
    width: parent.width * 0.42 - Theme.gapL
    visible: opacity > 0
    opacity: tab.offersBulk ? 1 : 0
    Behavior on opacity { NumberAnimation { duration: 200 } }
    title: "まとめて強化"
    Costs {
      id: bulk
      Column {
        anchors { left: parent.left; right: parent.right; leftMargin: Theme.gapM; verticalCenter: parent.verticalCenter }
        spacing: Theme.gapS
        Label {
          id: reach
          objectName: "bulkLevel"
          anchors.horizontalCenter: parent.horizontalCenter
          text: "<size=28>Lv. </size>" + tab.levels.Level + " <sprite name=right_arrow color=#ff701a> <color=#ff701a>" + tab.levels.BulkLevel
          size: Theme.sizeTitle
          weight: Theme.heavy
        }
        CostRow {
          width: parent.width
          side: tab.isTall ? Theme.touchSmall : Theme.sizeHeading
          size: Theme.sizeNote
          spacing: Theme.gapS
          visible: reach.height + height <= bulk.height    // the window that asks tells it, too
          costs: tab.levels.BulkCosts
        }
      }
    }
    Button {
      objectName: "guideBulkEnhanceHole"
      anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom; bottomMargin: Theme.gapM }
      interactable: tab.offersBulk
      text: "まとめて強化"
      tone: "warm"
      onClicked: act("Info.OpenBulkEnhancementWindow")
    }
  }
  Sheet {
    anchors.right: parent.right
    width: parent.width * 0.42 - Theme.gapL
    visible: tab.limitBreak.IsActive && opacity > 0
    opacity: tab.offersBulk ? 0 : 1
    Behavior on opacity { NumberAnimation { duration: 200 } }
    title: "限界突破"
    isFull: tab.limitBreak.IsMax
    Costs {
      Row {
        anchors.centerIn: parent
        spacing: Theme.gapM
        CostRow { side: tab.isTall ? 110 : 72; size: tab.isTall ? Theme.sizeLarge : Theme.sizeSmall; costs: tab.limitBreak.Costs }
        Label { anchors.verticalCenter: parent.verticalCenter; visible: text; text: tab.limitBreak.AnyCardText; size: Theme.sizeNote; weight: Theme.bold }
      }
    }
    Button {
      objectName: "guideLimitBreakHole"
      anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom; bottomMargin: Theme.gapM }
      visible: !tab.limitBreak.IsMax
      interactable: !tab.offersBulk
      text: "限界突破"
      icon: "bolt"
      tone: "accent"
      dimmed: !tab.limitBreak.CanExecute
      badge: tab.limitBreak.HasBadge ? "!" : ""
      onClicked: act("Info.OpenLimitBreakWindow")
    }
  }

  // ---- Other looks at her
  Row {
    anchors { bottom: parent.bottom; bottomMargin: memory.visible ? memory.height + Theme.gapM : 0; horizontalCenter: parent.horizontalCenter }
    visible: !tab.grows
    spacing: Theme.gapL
    component Switch: Row {
      property string text
      property var model
      property string action
      visible: model.IsActive
      spacing: Theme.gapM
      Label { height: Theme.touchSmall; text: parent.text; weight: Theme.bold }
      Toggle { anchors.verticalCenter: parent.verticalCenter; checked: parent.model.IsOn; onClicked: act(parent.action) }
    }
    Switch { objectName: "atBest"; text: "最大レアリティ・最大レベル"; model: vm.Info.AtBest; action: "Info.SwitchAtBest" }
    Switch { text: "制限レベルで表示"; model: vm.Info.Restricted; action: "Info.SwitchRestricted" }
  }
  Button {
    id: memory
    objectName: "memoryButton"
    anchors { bottom: parent.bottom; horizontalCenter: parent.horizontalCenter }
    visible: !tab.grows && vm.Info.HasMemory
    height: Theme.touchSmall
    text: "メモリーカード"
    icon: "image"
    tone: "plain"
    onClicked: act("Info.OpenMemoryDetailWindow")
  }
  Button {
    anchors { right: numbers.right; bottom: numbers.bottom; margins: Theme.gapS }  // the last line of numbers is short
    visible: tab.grows && vm.Info.Restricted.IsActive
    height: Theme.touchSmall
    text: "制限レベル"
    size: Theme.sizeSmall
    tone: "plain"
    onClicked: act("Info.SwitchRestricted")
  }
}
