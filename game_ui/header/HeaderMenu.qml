import QtQuick
import Game
import "../kit"

// The menu over everything: what is to be done, and the settings.
Item {
  id: menu
  anchors.fill: parent

  Touch {
    anchors.fill: parent
    onClicked: act("CloseMenu")
    Rectangle { anchors.fill: parent; color: Theme.backdrop; NumberAnimation on opacity { from: 0; to: 1; duration: Theme.brisk } }
  }
  Row {
    anchors { horizontalCenter: parent.horizontalCenter; top: parent.top; topMargin: Theme.headerRoom }
    height: parent.height - Theme.headerRoom - Theme.tile - 3 * Theme.gapL
    spacing: Theme.gapXL
    NumberAnimation on anchors.topMargin { from: Theme.headerRoom + Theme.gapXXL; to: Theme.headerRoom; duration: Theme.calm; easing.type: Theme.settle }

    Panel {
      width: 1000
      height: parent.height
      Column {
        anchors { fill: parent; margins: Theme.gapXL }
        spacing: Theme.gapL
        SectionTitle { width: parent.width; text: "今日の学園生活" }
        Flow {
          width: parent.width
          spacing: Theme.gapM
          Repeater {
            model: vm.ContentButtons
            Tile {
              required property var row
              icon: row.Icon
              text: row.Text
              badge: row.Badge
              tone: "accent"
              onClicked: act("PressContent", row.Key)
            }
          }
        }
        Box {
          width: parent.width
          height: Theme.touchLarge
          radius: Theme.radiusM
          color: Theme.tones.primary.pale
          colorTo: Theme.paper
          Icon {
            id: walker
            x: Theme.gapL
            anchors.verticalCenter: parent.verticalCenter
            name: "run"
            size: Theme.sizeHeading
            color: Theme.azure
          }
          Label {
            anchors { left: walker.right; leftMargin: Theme.gapM; verticalCenter: parent.verticalCenter }
            text: "放置探索 " + vm.Mining.Time
            weight: Theme.bold
            color: Theme.ink
          }
        }
        Card {
          width: parent.width
          height: Theme.touchLarge
          onClicked: act("OpenSmartDevice")
          Row {
            anchors.centerIn: parent
            spacing: Theme.gapM
            Icon { anchors.verticalCenter: parent.verticalCenter; name: "phone"; size: Theme.sizeTitle; color: Theme.azure }
            Label { anchors.verticalCenter: parent.verticalCenter; text: "スマートフォン"; weight: Theme.bold; color: Theme.ink }
          }
        }
      }
    }
    Panel {
      width: 620
      height: parent.height
      Scroll {
        anchors { fill: parent; margins: Theme.gapL }
        Column {
          width: parent.width
          spacing: Theme.gapS
          Repeater {
            model: vm.SettingsButtons
            Touch {
              id: entry
              required property var row
              width: parent.width
              height: Theme.touchSmall
              onClicked: act("PressSettings", row.Key)
              Box { anchors.fill: parent; radius: Theme.radiusS; color: entry.hovered || entry.pressed ? Theme.tones.primary.pale : Theme.paper }
              Icon { id: sign; anchors { left: parent.left; leftMargin: Theme.gapM; verticalCenter: parent.verticalCenter } name: entry.row.Icon; size: Theme.sizeLarge; color: Theme.azure }
              Label { anchors { left: sign.right; leftMargin: Theme.gapM; verticalCenter: parent.verticalCenter } text: entry.row.Text; weight: Theme.bold; color: Theme.ink }
              Icon { anchors { right: parent.right; rightMargin: Theme.gapM; verticalCenter: parent.verticalCenter } name: "right"; size: Theme.sizeSmall; color: Theme.inkFaint }
            }
          }
        }
      }
    }
  }
  IconButton {
    objectName: "closeButton"
    anchors { right: parent.right; top: parent.top; margins: Theme.gapL }
    icon: "close"
    onClicked: act("CloseMenu")
  }
}
