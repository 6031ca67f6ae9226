import QtQuick
import Game
import "../kit"

// The menu over everything. Beside it stands what there is to do today, and below it the footer.
HeaderPart {
  id: menu
  fromY: Theme.gapXL

  Touch {
    anchors.fill: parent
    onClicked: act("CloseMenu")
    Rectangle { anchors.fill: parent; color: Theme.backdrop }
  }
  ColumnPanel {
    anchors {
      left: parent.left
      right: parent.right
      top: parent.top
      leftMargin: Theme.gapXXL
      rightMargin: Theme.headerSide + 2 * Theme.gapXL
      topMargin: Theme.headerRoom + Theme.gapM
    }
    margin: Theme.gapXL
    spacing: Theme.gapL
    SectionTitle { width: parent.width; text: "メニュー" }
    Row {
      id: ways
      width: parent.width
      spacing: Theme.gapL
      Touch {
        id: phone
        objectName: "smartDeviceButton"
        width: parent.width - (banners.visible ? banners.width + parent.spacing : 0)
        height: banners.visible ? banners.height : Theme.touchLarge + Theme.gapL
        onClicked: act("OpenSmartDevice")
        Box {
          anchors.fill: parent
          radius: Theme.radiusL
          color: Theme.phone
          colorTo: Theme.phoneTo
          lift: phone.hovered ? Theme.liftCard : Theme.liftLow
          shadow: Theme.shade
        }
        Row {
          anchors { left: parent.left; leftMargin: Theme.gapXL; verticalCenter: parent.verticalCenter }
          spacing: Theme.gapL
          Icon { anchors.verticalCenter: parent.verticalCenter; name: "phone"; size: Theme.sizeDisplay; color: Theme.brightSkyBlue }
          Column {
            anchors.verticalCenter: parent.verticalCenter
            Label { text: "スマートフォン"; size: Theme.sizeLarge; weight: Theme.heavy; color: Theme.inkOnColor }
            Label { text: "トーク・つぶやき・学校のこと"; size: Theme.sizeSmall; color: Theme.skyTop }
          }
        }
        Badge { anchors { right: parent.right; top: parent.top; margins: -Theme.gapS } text: vm.IsSmartDeviceDue ? "!" : vm.HasSmartDeviceBadge ? "•" : "" }
      }
      HeaderBanners {
        id: banners
        objectName: "navigationBanners"
        width: Math.min(parent.width * 0.42, 1.5 * Theme.headerSide)  // what is below keeps its room on wide screens
        banners: menu.wasShown ? vm.NavigationBanners : []
        onPicked: place => act("PressNavigationBanner", place)
      }
    }
    Flow {
      id: settings
      width: parent.width
      spacing: Theme.gapM
      Repeater {
        model: vm.SettingsButtons
        Touch {
          id: entry
          required property var row
          objectName: "settings" + row.Name
          width: (settings.width - 2 * Theme.gapM) / 3
          height: Theme.touch
          onClicked: act("PressSettings", row.Key)
          Box {
            anchors.fill: parent
            radius: Theme.radiusM
            color: entry.hovered || entry.pressed ? Theme.tones.primary.pale : Theme.desk
          }
          Icon { id: sign; anchors { left: parent.left; leftMargin: Theme.gapL; verticalCenter: parent.verticalCenter } name: entry.row.Icon; size: Theme.sizeTitle; color: Theme.azure }
          Label {
            anchors { left: sign.right; right: parent.right; leftMargin: Theme.gapM; rightMargin: Theme.gapM; verticalCenter: parent.verticalCenter }
            text: entry.row.Text
            weight: Theme.bold
            color: Theme.ink
          }
        }
      }
    }
  }
  Row {
    anchors { right: parent.right; top: parent.top; rightMargin: Theme.gapL; topMargin: Theme.gapL }
    spacing: Theme.gapM
    IconButton { icon: "news"; onClicked: act("OpenNews") }
    IconButton { visible: !(vm.Model.Home ?? false); icon: "home"; onClicked: act("MoveToHome") }
    IconButton { objectName: "closeButton"; isWayBack: true; icon: "close"; tone: "accent"; onClicked: act("CloseMenu") }
  }
}
