import QtQuick
import Game
import "../tutorial_guide"
import "../kit"

// What there is to do today: at the side of home, and in the menu of every other screen.
HeaderPart {
  id: side
  width: Theme.headerSide
  height: column.height
  fromX: width / 4

  Column {
    id: column
    width: parent.width
    spacing: Theme.gapM

    HeaderBanners {
      objectName: "eventBanners"
      width: parent.width
      banners: side.wasShown ? vm.EventBanners : []
      onPicked: place => act("PressEventBanner", place)
    }
    Touch {
      id: story
      objectName: "mainQuestButton"
      width: parent.width
      height: Theme.touchLarge + Theme.gapXL    // the first thing that the eye finds
      onClicked: act("MoveToMainQuest")
      Box {
        anchors.fill: parent
        radius: Theme.radiusL
        color: Theme.tones.primary.top
        colorTo: Theme.tones.primary.bottom
        across: true
        edge: Theme.edge
        edgeColor: Theme.tones.primary.edge
        lift: Theme.liftCard
        shadow: Theme.tones.primary.glow
        shine: 0.4
        pressed: story.pressed ? 1 : 0
      }
      Icon { id: map; anchors { left: parent.left; leftMargin: Theme.gapL; verticalCenter: parent.verticalCenter } name: "map"; size: Theme.sizeHeading; color: Theme.inkOnColor }
      Column {
        anchors { left: map.right; right: parent.right; leftMargin: Theme.gapM; rightMargin: Theme.gapM; verticalCenter: parent.verticalCenter }
        Label { width: parent.width; text: "メインクエスト"; size: Theme.sizeTitle; weight: Theme.heavy; color: Theme.inkOnColor }
        Label { objectName: "storyNote"; text: vm.StoryNote; size: Theme.sizeSmall; weight: Theme.bold; color: Theme.inkOnColor }
      }
    }
    Row {
      width: parent.width
      spacing: Theme.gapM
      Repeater {
        id: contents
        model: vm.ContentButtons
        Touch {
          id: entry
          required property var row
          objectName: "content" + row.Name
          width: (column.width - 2 * Theme.gapM) / 3
          height: width
          onClicked: act("PressContent", row.Key)
          Box {
            anchors.fill: parent
            radius: Theme.radiusL
            color: Theme.glass
            colorTo: Theme.glass
            lift: entry.hovered ? Theme.liftCard : Theme.liftLow
            shadow: Theme.shade
          }
          Icon {
            anchors { horizontalCenter: parent.horizontalCenter; top: parent.top; topMargin: Theme.gapM }
            name: entry.row.Icon
            size: Theme.sizeHeading
            color: Theme.azure
            scale: entry.pressed ? 0.9 : entry.hovered ? 1.12 : 1
            Behavior on scale { NumberAnimation { duration: Theme.brisk; easing.type: Theme.spring } }
          }
          Label {
            anchors { left: parent.left; right: parent.right; bottom: parent.bottom; margins: Theme.gapS; bottomMargin: Theme.gapM }
            align: Label.Center
            text: entry.row.Text
            size: Theme.sizeNote
            weight: Theme.bold
            color: Theme.ink
          }
          Badge { anchors { right: parent.right; top: parent.top; margins: -Theme.gapS } text: entry.row.IsDue ? "!" : entry.row.HasBadge ? "•" : "" }
          GuideArrow {
            objectName: "guide" + entry.row.Name + "Arrow"
            visible: false
            anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.top; bottomMargin: -Theme.gapL }
            width: Theme.touchSmall * 0.85    // it covers no word of its neighbours
            distance: Theme.gapM
          }
        }
      }
    }
    HeaderMining { width: parent.width; loads: side.wasShown }
  }
}
