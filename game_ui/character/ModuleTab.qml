import QtQuick
import Game
import "../growth"
import "../icons"
import "../kit"

Item {
  id: tab
  readonly property var detail: vm.Module.Detail
  readonly property var gears: vm.Module.Gears

  ArcColumn {
    id: icons
    objectName: "guideModuleHole"
    height: parent.height
    icons: vm.Module.Icons
    itemName: "module"
    onPicked: index => act("Module.SelectSlot", index)
  }
  Item {
    anchors { left: icons.right; leftMargin: Theme.gapXL; right: parent.right; top: parent.top; bottom: parent.bottom }

    Item {
      id: head
      objectName: "guideModuleTierHole"
      y: tab.gears.IsActive ? 0 : (parent.height - height - status.height) / 2    // alone, it stands in the middle
      width: parent.width
      height: Theme.touch
      Picture { id: type; anchors.verticalCenter: parent.verticalCenter; key: tab.detail.TypePicture; width: Theme.touchSmall; height: width; fillMode: Picture.Fit }
      Label { anchors { left: type.right; leftMargin: Theme.gapM; right: tier.left; verticalCenter: parent.verticalCenter } text: tab.detail.Name; size: Theme.sizeTitle; weight: Theme.heavy; overflow: Label.Marquee }
      Tag { id: tier; anchors { right: parent.right; verticalCenter: parent.verticalCenter } visible: tab.detail.Tier; strong: true; tone: "warm"; text: "TIER " + tab.detail.Tier }
    }
    Box {
      id: status
      anchors { top: head.bottom; topMargin: Theme.gapM }
      width: parent.width
      height: Theme.touch * 2
      radius: Theme.radiusL
      color: Theme.desk
      Label { x: Theme.gapL; height: Theme.touch; text: tab.detail.Level; weight: Theme.heavy; color: Theme.inkBlue }
      Row {
        anchors { left: parent.left; leftMargin: Theme.gapL; bottom: parent.bottom; bottomMargin: Theme.gapS }
        spacing: Theme.gapXL
        readonly property real share: (status.width - 2 * Theme.gapL - spacing) / 2
        InfoRow { width: parent.share; text: tab.detail.StatusTitle; value: tab.detail.StatusValue }
        InfoRow { width: parent.share; text: tab.detail.AbilityTitle; value: tab.detail.AbilityValue }
      }
      Button {
        objectName: "guideModuleEnhanceHole"
        anchors { right: parent.right; rightMargin: Theme.gapL; top: parent.top; topMargin: Theme.gapM }
        height: Theme.touchSmall
        text: "モジュール強化"
        size: Theme.sizeSmall
        badge: tab.detail.HasBadge ? "!" : ""
        onClicked: act("Module.OpenModuleEnhance")
      }
    }
    Item {
      id: gearList
      anchors { top: status.bottom; topMargin: Theme.gapL; bottom: parent.bottom }
      visible: tab.gears.IsActive
      width: parent.width
      SectionTitle {
        id: title
        width: parent.width
        text: "ギア効果"
        IconButton { objectName: "gearHelpButton"; width: Theme.sizeHeading; icon: "question"; onClicked: act("Module.OpenGearHelp") }
      }
      Column {
        id: lines
        anchors { top: title.bottom; bottom: custom.top; margins: Theme.gapM }
        width: parent.width
        spacing: Theme.gapM
        readonly property real share: (height + spacing) / Math.max(1, tab.gears.Lines.length) - spacing
        Repeater { model: tab.gears.Lines; GearLine { required property var row; width: lines.width; height: Math.min(2 * Theme.touchLarge, lines.share); line: row } }
      }
      Button {
        id: custom
        objectName: "gearCustomButton"
        anchors { right: parent.right; bottom: parent.bottom }
        text: "ギアカスタム"
        icon: "settings"
        tone: "warm"
        onClicked: act("Module.OpenGearCustom")
        UnlockEffect { objectName: "gearUnlock" }
      }
    }
  }
}
