import QtQuick
import Game
import "../icons"
import "../kit"

// Five students lead, and all who stand in the places below have the level of the weakest of them.
Page {
  id: page
  readonly property bool amplified: vm.Model.Button === "Amplified"
  readonly property var buttons: ({
    Enhance: { text: "まとめて強化", icon: "level", tone: "primary" },
    LimitBreak: { text: "オーバーリミット", icon: "bolt", tone: "warm" },
    Amplified: { text: "レベルを増幅", icon: "bolt", tone: "warm" }
  })
  readonly property var button: buttons[vm.Model.Button] ?? buttons.Enhance

  Panel {
    id: top
    objectName: "guideViewHole"
    width: parent.width
    height: Theme.card + 2 * Theme.gapM
    Touch { anchors.fill: parent }

    Item {
      id: level
      width: Theme.categoryWidth * 1.2
      height: parent.height
      Column {
        anchors.centerIn: parent
        spacing: Theme.gapS
        Tag { anchors.horizontalCenter: parent.horizontalCenter; strong: true; tone: page.amplified ? "warm" : "primary"; text: page.amplified ? "増幅レベル" : "リンクレベル" }
        Label {
          id: number
          objectName: "linkLevelText"
          anchors.horizontalCenter: parent.horizontalCenter
          text: "<size=" + Theme.sizeDisplay + ">" + vm.Model.LinkedLevel + "</size><size=" + Theme.sizeTitle + ">/" + vm.Model.MaxLinkLevel + "</size>"
          weight: Theme.heavy
          color: page.amplified ? Theme.inkOrange : Theme.inkBlue
          NumberAnimation on scale { id: bounce; from: 1.3; to: 1; duration: Theme.calm; easing.type: Theme.spring }
        }
      }
    }
    Row {
      id: leaders
      anchors { left: level.right; verticalCenter: parent.verticalCenter }
      spacing: Theme.gapL
      Repeater {
        model: vm.Model.Leaders
        IconCard {
          id: leader
          required property var row
          required property int index
          objectName: "leader"
          icon: row
          onLongPressed: act("MoveToCharacterDetail", true, index)
          Effect { id: spark; anchors.centerIn: parent }
          Connections {
            target: page
            function onSparked() { spark.play("VE/powerup") }
          }
        }
      }
    }
    Button {
      id: enhance
      objectName: vm.Model.Button === "Enhance" ? "guideEnhanceButtonHole" : "guideOverLimitButtonHole"
      anchors { right: parent.right; rightMargin: Theme.gapXL; verticalCenter: parent.verticalCenter }
      text: page.button.text
      icon: page.button.icon
      tone: page.button.tone
      dimmed: !vm.Model.CanAct
      badge: vm.Model.HasBadge ? "!" : ""
      repeat: vm.Model.Button === "Enhance" && vm.Model.CanAct ? 0.15 : 0
      onClicked: vm.Model.Button === "Enhance" ? act("Enhance") : act("Act")
      Effect { anchors.centerIn: parent; key: "VE/levellink"; visible: vm.Model.HasEffect; z: -1 }
    }
  }

  signal sparked()
  readonly property int sparks: vm.Sparks
  onSparksChanged: if (sparks > 0) { sparked(); bounce.restart() }

  Panel {
    id: places
    readonly property int step: Theme.card + Theme.gapM
    readonly property real room: parent.height - y
    // All in sight, on no wider a sheet than that takes. Somebody stands beside it.
    readonly property int columns: Math.max(5, Math.ceil(slots.count / Math.floor((room - 2 * Theme.gapL) / step)))
    anchors { top: top.bottom; topMargin: Theme.gapL }
    width: Math.min(parent.width - 1.5 * Theme.card - Theme.gapL, columns * step - Theme.gapM + 2 * Theme.gapL)
    height: Math.min(room, slots.needs + 2 * Theme.gapL)
    Touch { anchors.fill: parent }
    Grid {
      id: slots
      objectName: "guideSlotHole"
      anchors { fill: parent; margins: Theme.gapL }
      rows: vm.Slots
      delegate: Item {
        id: slot
        required property var row
        required property int index
        width: GridView.view.cellWidth - Theme.gapM
        height: GridView.view.cellHeight
        opacity: row.IsFar ? 0.5 : 1
        IconCard {
          objectName: "slot"
          anchors.horizontalCenter: parent.horizontalCenter
          icon: slot.row.Icon
          onClicked: act("SelectSlot", slot.index)
          onLongPressed: act("MoveToCharacterDetail", false, slot.index)
          Box {
            anchors.fill: parent
            visible: slot.row.CoolTime
            radius: Theme.radiusM
            color: Theme.cover
            Label {
              objectName: "coolTime"
              anchors.fill: parent
              align: Label.Center
              text: "冷却時間\n" + slot.row.CoolTime
              size: Theme.sizeSmall
              weight: Theme.bold
              color: Theme.inkOnColor
            }
          }
        }
      }
    }
  }
  Company {
    anchors { top: top.bottom; rightMargin: (parent.width - places.width - Theme.gapXXL) / 2 }
    room: places.room
  }
}
