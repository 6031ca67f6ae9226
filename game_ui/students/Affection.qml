import QtQuick
import Game
import "../icons"
import "../kit"

Page {
  id: page
  footerRoom: Theme.footerRoom
  readonly property var view: vm.Presents

  StudentStage {
    id: stage
    width: parent.width * 0.42
    height: parent.height
    figure: vm.Figure
    canTurn: vm.CanTurn
    onTurned: by => act("Turn", by)

    Effect { id: sparks; anchors.centerIn: parent }
    Touch { id: joy; sound: "levelup_love" }
    readonly property int gifts: vm.Gifts
    onGiftsChanged: if (gifts > 0) { sparks.play("VE/powerup"); joy.click() }
  }

  Panel {
    anchors { left: stage.right; leftMargin: Theme.gapL; right: parent.right }
    height: parent.height
    Touch { anchors.fill: parent }

    Item {
      id: inside
      anchors { fill: parent; margins: Theme.gapXL }

      Item {
        id: head
        width: parent.width
        height: Theme.touchLarge
        Picture { id: rarity; key: vm.Person.RarityPicture; height: Theme.sizeTitle; width: implicitHeight ? height * implicitWidth / implicitHeight : 0 }
        Label { anchors { left: rarity.right; leftMargin: Theme.gapM; right: buttons.left; rightMargin: Theme.gapM } height: rarity.height; text: vm.Person.ShortName; size: Theme.sizeSmall; color: Theme.inkSoft; overflow: Label.Marquee }
        Label {
          objectName: "characterName"
          anchors { top: rarity.bottom; left: parent.left; right: buttons.left; rightMargin: Theme.gapM }
          height: parent.height - rarity.height
          text: vm.Person.Name + "　<size=26>Lv.</size>" + vm.Person.Level + "<size=24>" + vm.Person.MaxLevel
          size: Theme.sizeTitle
          weight: Theme.heavy
          overflow: Label.Marquee
        }
        Row {
          id: buttons
          anchors { right: parent.right; verticalCenter: parent.verticalCenter }
          spacing: Theme.gapM
          Button { objectName: "BonosButton"; height: Theme.touchSmall; text: "ボーナス"; icon: "gift"; size: Theme.sizeSmall; tone: "plain"; onClicked: act("OpenBonusWindow") }
          Button { objectName: "scenarioButton"; height: Theme.touchSmall; text: "エピソード"; icon: vm.Person.IsEpisodeLocked ? "lock" : "book"; size: Theme.sizeSmall; tone: "plain"; dimmed: vm.Person.IsEpisodeLocked; onClicked: act("MoveToScenario") }
        }
      }

      Box {
        id: gauge
        anchors { top: head.bottom; topMargin: Theme.gapM }
        width: parent.width
        height: Theme.touchLarge
        radius: Theme.radiusL
        color: Theme.desk
        Icon { id: heart; x: Theme.gapL; anchors.verticalCenter: parent.verticalCenter; name: "heart"; size: Theme.sizeHeading; color: Theme.fukushia }
        Label {
          id: level
          objectName: "affectionLevel"
          anchors { left: heart.right; leftMargin: Theme.gapM; verticalCenter: parent.verticalCenter }
          text: "<size=26>親愛度 Lv.</size>" + page.view.Level + (page.view.Gains ? "<size=26><color=#ff701a> ≫ </color></size><color=#fa3c8c>" + page.view.LevelAfter + "</color>" : "")
          size: Theme.sizeTitle
          weight: Theme.heavy
        }
        Item {
          anchors { left: level.right; leftMargin: Theme.gapL; right: parent.right; rightMargin: Theme.gapL; verticalCenter: parent.verticalCenter }
          height: Theme.sizeLarge
          ProgressBar { anchors.fill: parent; amount: page.view.ShareAfter; tone: "warm" }
          ProgressBar {
            anchors.fill: parent
            visible: !page.view.Rises
            color: Theme.transparent
            colorTo: Theme.transparent
            tone: "accent"
            amount: page.view.Share
          }
          Label { anchors.centerIn: parent; text: Math.round((page.view.Gains ? page.view.ShareAfter : page.view.Share) * 100) + "%"; size: Theme.sizeNote; weight: Theme.heavy; outline: Theme.paper; outlineWidth: 0.12 }
        }
      }

      IconGrid {
        objectName: "guideItemViewHole"
        anchors { top: gauge.bottom; topMargin: Theme.gapL; left: parent.left; right: parent.right; bottom: counting.top; bottomMargin: Theme.gapM }
        itemName: "present"
        size: Theme.touchLarge * 1.4
        rows: page.view.Items
        emptyText: "プレゼントできるものがありません"
        onPicked: index => act("SelectEnhanceItem", index)
      }

      Stepper {
        id: counting
        objectName: "CountOperator"
        anchors { horizontalCenter: parent.horizontalCenter; bottom: below.top; bottomMargin: Theme.gapL }
        from: 0
        to: page.view.Most
        value: page.view.Quantity
        onPicked: value => act("ChangeQuantity", value)
        onRefused: by => act("RefuseQuantity", by)
      }
      Item {
        id: below
        anchors.bottom: parent.bottom
        width: parent.width
        height: Theme.touch
        Row {
          anchors.verticalCenter: parent.verticalCenter
          spacing: Theme.gapM
          Button { objectName: "AllResetButton"; text: "全てリセット"; icon: "undo"; tone: "plain"; onClicked: act("ResetAll") }
          Button { objectName: "guideAutoPresentHole"; text: "自動選択"; icon: "wand"; tone: "plain"; onClicked: act("ChooseAutomatically") }
        }
        Button {
          objectName: "guideSubmitHole"
          anchors { right: parent.right; verticalCenter: parent.verticalCenter }
          width: Theme.windowButton
          text: "プレゼント"
          icon: "gift"
          tone: "accent"
          dimmed: !page.view.CanSend
          onClicked: act("Enhance")
        }
      }
    }
  }
}
