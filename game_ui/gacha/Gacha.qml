import QtQuick
import Game
import "../gacha_draw"
import "../icons"
import "../kit"

// Who can be met today: all gachas on the left, the chosen one before its students, and below it the ways to draw. A draw
// takes the whole screen.
Item {
  id: page
  anchors.fill: parent
  readonly property var gacha: vm.Model

  Item {
    id: menu
    anchors { fill: parent; topMargin: Theme.headerRoom; bottomMargin: Theme.footerRoom }
    visible: !vm.IsDrawing

    List {
      id: banners
      objectName: "banners"
      anchors { left: parent.left; top: parent.top; bottom: parent.bottom; leftMargin: Theme.gapL; topMargin: Theme.gapM; bottomMargin: -Theme.gapXL }  // it goes on below the footer
      width: vm.Banners.length > 0 ? 440 : page.width - 2 * Theme.gapL
      visible: vm.Banners.length > 0 || !page.gacha.Name
      rows: vm.Banners
      chosen: vm.Chosen
      emptyText: "開催中のガチャはありません"
      paper: Theme.transparent
      spacing: Theme.gapM
      delegate: BannerCard {
        required property var row
        required property int index
        objectName: "banner"
        width: 392
        height: 136
        picture: row.Picture
        text: row.Name
        remaining: row.ExpiredAtText
        selected: row.Selected
        onClicked: act("SelectGacha", index)
      }
    }

    // ---- The chosen one

    Column {
      id: title
      anchors { left: banners.visible ? banners.right : parent.left; leftMargin: Theme.gapXXL; top: parent.top; topMargin: Theme.gapL }
      spacing: Theme.gapM
      Picture { visible: page.gacha.Logo !== ""; key: page.gacha.Logo; width: 480; height: 210; fillMode: Picture.Fit }
      Label {
        visible: page.gacha.Logo === ""
        width: Math.min(implicitWidth, Theme.card * 4)
        wrap: true
        text: page.gacha.Name
        size: page.gacha.Name.length > 20 ? Theme.sizeHeading : Theme.sizeDisplay
        weight: Theme.heavy
        color: Theme.ink
        outline: Theme.paper
        outlineWidth: 0.16
      }
      Flow {
        width: 480    // beside it are the students' faces
        spacing: Theme.gapM
        Box {
          objectName: "step"
          visible: page.gacha.StepCount > 0
          width: stepText.width + 2 * Theme.gapL
          height: Theme.touchSmall
          radius: Theme.roundEnds
          color: Theme.paper
          Label {
            id: stepText
            anchors.centerIn: parent
            text: "STEP  <voffset=-0.2em><size=46><color=#ff1c0b>" + page.gacha.StepCount + (page.gacha.IsClimbed ? "</color></size></voffset>　完了！" : "")
            size: Theme.sizeLarge
            weight: Theme.heavy
          }
        }
        Box {
          visible: page.gacha.EndDateText !== ""
          width: until.width + 2 * Theme.gapL
          height: Theme.touchSmall
          radius: Theme.roundEnds
          color: Theme.glass
          Label { id: until; anchors.centerIn: parent; text: page.gacha.EndDateText; size: Theme.sizeSmall; weight: Theme.bold }
        }
      }
      Row {
        visible: vm.ShowDetail
        spacing: Theme.gapM
        Button { objectName: "rateButton"; height: Theme.touchSmall; tone: "plain"; icon: "percent"; size: Theme.sizeSmall; text: "提供割合"; onClicked: act("OpenRateWindow") }
        Button { objectName: "detailButton"; height: Theme.touchSmall; tone: "plain"; icon: "info"; size: Theme.sizeSmall; text: "ガチャ説明"; onClicked: act("OpenDetailWindow") }
      }
    }

    // ---- Whom it features, or whom the player wishes for

    IconStrip {
      id: featured
      name: "pickup"
      anchors { right: parent.right; top: parent.top; rightMargin: Theme.gapXXL; topMargin: Theme.gapL }
      width: Math.min(contentWidth, parent.width - title.x - title.width - 2 * Theme.gapXXL)
      visible: vm.ShowDetail && page.gacha.PickupType === "Pickup" && page.gacha.PickupIcons.length > 0
      side: 132
      paper: Theme.transparent
      icons: page.gacha.PickupIcons
      onPicked: index => act("MoveToCharacterDetail", index)
    }
    Touch {
      id: wishes
      objectName: "wishlistButton"
      anchors { right: parent.right; top: parent.top; rightMargin: Theme.gapXXL; topMargin: Theme.gapL }
      visible: vm.ShowDetail && page.gacha.PickupType === "Wishlist"
      width: 460
      height: Theme.touchLarge
      onClicked: act("OpenWishlistWindow")
      readonly property bool isLocked: page.gacha.WishlistType === "Locked"
      Panel { anchors.fill: parent }
      Icon { x: Theme.gapL; anchors.verticalCenter: parent.verticalCenter; name: wishes.isLocked ? "lock" : "heart"; size: Theme.sizeHeading; color: wishes.isLocked ? Theme.inkFaint : Theme.fukushia }
      Label { x: 96; anchors.verticalCenter: parent.verticalCenter; text: "ウィッシュリスト"; size: Theme.sizeText; weight: Theme.bold; color: wishes.isLocked ? Theme.inkSoft : Theme.ink }
      Label {
        visible: !wishes.isLocked
        anchors { right: parent.right; rightMargin: Theme.gapL; verticalCenter: parent.verticalCenter }
        text: page.gacha.WishlistType === "Done" ? "<color=#0096ff>設定済</color>" : "<color=#ff1c0b>未設定</color>"
        size: Theme.sizeSmall
        weight: Theme.bold
      }
    }

    // ---- The ways to draw

    Row {
      id: rolls
      anchors { right: parent.right; rightMargin: Theme.gapXXL; bottom: parent.bottom; bottomMargin: Theme.gapL }
      scale: Math.min(1, (parent.width - title.x - Theme.gapXXL) / width)
      transformOrigin: Item.BottomRight
      spacing: Theme.gapL
      Repeater {
        model: page.gacha.Buttons
        GachaRollButton {
          required property int index
          required property var modelData
          objectName: "guideRollHole" + (index ? index + 1 : "")
          roll: modelData
          surroundings: rolls.scale
          onClicked: act("ProcessRoll", index)
        }
      }
    }
  }

  // ---- A draw

  CallingStage {
    stage: vm.Calling
    onStarted: number => act("Calling.Start", number)
    onAnswered: act("Calling.Answer")
    onSkipped: act("Calling.SkipToCards")
  }
  LoadingSign { visible: vm.Calling.IsOnItsWay }
  RosterStage {
    enabled: vm.IsDrawing
    opacity: vm.IsDrawing ? 1 : 0
    layer.enabled: opacity > 0 && opacity < 1  // it fades as one picture
    layer.effect: Filter {}
    Behavior on opacity { id: going; enabled: going.targetValue === 0; NumberAnimation { duration: Theme.calm } }
    roster: vm.Roster
    onOpened: index => act("Roster.OpenBio", index)
    onClosed: act("LeaveResult")
    onRolled: act("RollAgain")
  }
  StudentEntrance { objectName: "entrance"; student: vm.Student; onClicked: act("Student.Touch") }
  StudentCard { objectName: "studentCard"; student: vm.Student; onClicked: act("Student.Touch"); onSkipped: act("Student.Skip") }

  // From wherever a draw of several is.
  Button {
    objectName: "skipButton"
    readonly property string stage: vm.Calling.HasSkip ? "Calling" : "Roster"
    anchors { right: parent.right; top: parent.top; margins: Theme.gapL }
    height: Theme.touchSmall
    visible: vm.Calling.HasSkip || vm.Roster.HasSkip
    tone: "plain"
    icon: "skip"
    size: Theme.sizeSmall
    text: vm.Calling.HasSkip ? "カードへ" : "すべて開く"
    onClicked: act(stage + ".SkipToCards")
  }
}
