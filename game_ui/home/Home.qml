import QtQuick
import Game
import "../tutorial_guide"
import "../kit"

// Home: a room in the light of the hour, the students who stand in it, and what waits for the player. The ways to
// everything else are the header's.
Item {
  id: home
  anchors.fill: parent

  HomeStage { objectName: "stage"; anchors.fill: parent; hour: vm.Hour ?? 12 }

  Swipe {
    objectName: "playSpeechButton"
    anchors.fill: parent
    onSwiped: by => act("ChangeBackground", by)
  }
  Touch {
    objectName: "screenOffButton"
    anchors.fill: parent
    visible: vm.IsScreenOffButtonActive ?? false
    isWayBack: true
    onClicked: act("ShowUi", true)
  }

  Item {
    id: ui
    readonly property bool shown: vm.IsUiActive ?? false
    objectName: "ui"
    anchors.fill: parent
    opacity: shown ? 1 : 0
    visible: opacity > 0
    Behavior on opacity {
      enabled: home.visible  // who comes back doesn't see the last visit fade
      NumberAnimation { duration: Theme.calm }
    }

    Column {
      anchors { left: parent.left; top: parent.top; leftMargin: Theme.gapL; topMargin: Theme.headerRoom + Theme.gapXL }
      spacing: Theme.gapM
      Row {
        spacing: Theme.gapM
        IconButton { objectName: "screenOnButton"; icon: "eye"; onClicked: act("ShowUi", false) }
        IconButton { objectName: "homeSettingsButton"; icon: "palette"; onClicked: act("MoveToHomeSettings") }
      }
      HomeCard {
        objectName: "sevenDaysMissionButton"
        visible: vm.SevenDaysMission.IsShown ?? false
        icon: "calendar"
        text: "七日間の記録"
        badge: vm.SevenDaysMission.HasBadge ? "!" : ""
        onClicked: act("MoveToSevenDaysMission")
        GuideArrow {    // from beside it, since other cards stand below
          objectName: "guideSevenDaysMissionArrow"
          visible: false
          anchors { horizontalCenter: parent.right; horizontalCenterOffset: height / 2 + Theme.gapS; verticalCenter: parent.verticalCenter }
          rotation: 90
        }
      }
      HomeCard {
        objectName: "flashSaleButton"
        visible: note
        icon: "bolt"
        tone: "warm"
        text: "フラッシュセール"
        note: vm.FlashSale ?? ""
        onClicked: act("OpenFlashSaleWindow")
      }
    }

    Touch {
      id: goal
      objectName: "guideMissionButton"
      readonly property var mission: vm.GuideMission
      anchors { left: parent.left; bottom: parent.bottom; leftMargin: Theme.gapL; bottomMargin: Theme.footerRoom + Theme.gapM }
      width: 560
      height: Theme.touch
      visible: mission.Text ?? false
      interactable: mission.CanJump ?? false
      onClicked: act("MoveToFromGuideMission")
      Box {
        anchors.fill: parent
        radius: Theme.radiusM
        color: Theme.paper
        lift: goal.hovered ? Theme.liftCard : Theme.liftLow
        shadow: Theme.shade
      }
      Box {
        id: mark
        anchors { left: parent.left; leftMargin: Theme.gapM; verticalCenter: parent.verticalCenter }
        width: Theme.gapS
        height: parent.height * 0.6
        radius: Theme.roundEnds
        color: Theme.tones.accent.top
        colorTo: Theme.tones.accent.bottom
      }
      Column {
        anchors { left: mark.right; right: further.left; leftMargin: Theme.gapM; rightMargin: Theme.gapM; verticalCenter: parent.verticalCenter }
        Label { text: "つぎの目標"; size: Theme.sizeNote; weight: Theme.bold; color: Theme.tones.accent.deep }
        Label {
          width: parent.width
          text: goal.mission.Text ?? ""
          size: Theme.sizeSmall
          weight: Theme.bold
          color: Theme.ink
          overflow: Label.Marquee
        }
      }
      Icon {
        id: further
        anchors { right: parent.right; rightMargin: Theme.gapM; verticalCenter: parent.verticalCenter }
        visible: goal.interactable
        name: "right"
        size: Theme.sizeLarge
        color: Theme.tones.accent.bottom
      }
    }

    // They tell that there are more rooms, and then make way for this one.
    Item {
      id: turns
      anchors { fill: parent; leftMargin: Theme.gapL; rightMargin: Theme.headerSide + 2 * Theme.gapL }
      visible: (vm.CanChangeBackground ?? false) && opacity > 0
      readonly property int announced: vm.Announcements ?? 0
      onAnnouncedChanged: fading.restart()
      SequentialAnimation {
        id: fading
        PropertyAction { target: turns; property: "opacity"; value: 1 }
        PauseAnimation { duration: 6000 }
        NumberAnimation { target: turns; property: "opacity"; to: 0; duration: 2000; easing.type: Easing.InOutQuad }
      }
      component Turn: IconButton {
        implicitWidth: Theme.touch
        anchors { verticalCenter: parent.verticalCenter; verticalCenterOffset: parent.height / 6 }    // below all faces
      }
      Turn { objectName: "backgroundChangeLeftButton"; icon: "left"; onClicked: act("ChangeBackground", -1) }
      Turn { objectName: "backgroundChangeRightButton"; anchors.right: parent.right; icon: "right"; onClicked: act("ChangeBackground", 1) }
    }
  }

  FilmSkip {}
}
