import QtQuick
import Game
import "../icons"
import "../kit"
import "../shop"

// The player's gold card, what it is good for, and what lies on the counter for its holder every week.
Page {
  id: page
  readonly property var card: vm.Card

  // ---- The card

  Item {
    id: left
    width: parent.width * 0.44
    height: parent.height

    Box {
      id: gold
      objectName: "rankCard"
      anchors { left: parent.left; right: parent.right; top: parent.top; leftMargin: Theme.touch; rightMargin: Theme.touch }
      height: parent.height * 0.56
      radius: Theme.radiusXL
      color: page.card.IsCurrentRank ? Theme.gold.top : Theme.silver.top
      colorTo: page.card.IsCurrentRank ? Theme.gold.bottom : Theme.silver.bottom
      border: Theme.frame
      borderColor: Theme.paper
      shine: 0.5
      lift: Theme.liftPanel
      shadow: Theme.shade
      Box {
        anchors { fill: parent; margins: -Theme.gapM }
        visible: page.card.IsCurrentRank
        z: -1
        radius: parent.radius + Theme.gapM
        color: Theme.gold.pale
        colorTo: Theme.gold.pale
        opacity: 0
        Lively on opacity {
          shown: visible
          NumberAnimation { from: 0; to: 0.5; duration: 2000; easing.type: Easing.InOutSine }
          NumberAnimation { to: 0; duration: 2000; easing.type: Easing.InOutSine }
        }
      }
      Icon { x: Theme.gapXL; y: Theme.gapL; name: "crown"; size: Theme.sizeDisplay; color: Theme.paper }
      Tag {
        anchors { right: parent.right; top: parent.top; margins: Theme.gapXL }
        visible: page.card.IsCurrentRank
        strong: true
        tone: "warm"
        text: "現在のランク"
      }
      Column {
        anchors { horizontalCenter: parent.horizontalCenter; verticalCenter: parent.verticalCenter; verticalCenterOffset: -Theme.gapL }
        Label { anchors.horizontalCenter: parent.horizontalCenter; text: "VIP RANK"; size: Theme.sizeLarge; weight: Theme.heavy; color: Theme.gold.deep }
        Label { objectName: "rankText"; anchors.horizontalCenter: parent.horizontalCenter; text: page.card.RankText; size: Theme.sizeDisplay * 2.4; weight: Theme.heavy; color: Theme.ink; outline: Theme.paper; outlineWidth: 0.1 }
      }
      Box { anchors { fill: progress; margins: -Theme.gapM } visible: progress.visible; radius: Theme.radiusM; color: Theme.glass }
      Column {
        id: progress
        anchors { left: parent.left; right: parent.right; bottom: parent.bottom; margins: Theme.gapXL; bottomMargin: Theme.gapL }
        visible: page.card.IsCurrentRank && !page.card.IsMax
        spacing: Theme.gapS
        Item {
          width: parent.width
          height: Theme.sizeTitle * 1.3
          Label { objectName: "nextRankText"; anchors.verticalCenter: parent.verticalCenter; text: page.card.NextRankText; size: Theme.sizeSmall; weight: Theme.bold }
          Label { objectName: "pointCountText"; anchors { right: parent.right; verticalCenter: parent.verticalCenter } text: page.card.PointText; size: Theme.sizeSmall; weight: Theme.bold }
        }
        ProgressBar { width: parent.width; amount: page.card.Progress }
      }
      Label {
        anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom; bottomMargin: Theme.gapXL }
        visible: page.card.IsCurrentRank && page.card.IsMax
        text: "MAX"
        size: Theme.sizeHeading
        weight: Theme.heavy
        color: Theme.gold.deep
      }
    }
    Arrows {
      anchors { left: parent.left; right: parent.right; verticalCenter: gold.verticalCenter }
      height: Theme.touch
      canGoBack: page.card.IsLeftButtonActive
      canGoOn: page.card.IsRightButtonActive
      onTurned: by => act("AddToDisplayRank", by)
    }
    Box {
      anchors { left: gold.left; right: gold.right; top: gold.bottom; topMargin: Theme.gapXL }
      height: parent.height - gold.height - Theme.gapXL
      radius: Theme.radiusL
      color: Theme.glass
      colorTo: Theme.glass
      Column {
        id: info
        anchors { left: parent.left; right: parent.right; margins: Theme.gapL; verticalCenter: parent.verticalCenter }
        spacing: Theme.gapL
        Label { objectName: "infoText"; width: parent.width; wrap: true; align: Label.Center; text: page.card.InfoText; size: Theme.sizeSmall; lineHeight: 1.4 }
        Button {
          objectName: "shopButton"
          anchors.horizontalCenter: parent.horizontalCenter
          width: Theme.windowButton
          icon: "shop"
          text: "ショップへ"
          onClicked: act("MoveToShop")
        }
      }
    }
  }

  // ---- What it brings

  Panel {
    anchors { left: left.right; right: parent.right; leftMargin: Theme.gapXL }
    height: parent.height
    Touch { anchors.fill: parent }
    Item {
      id: sheet
      anchors { fill: parent; margins: Theme.gapXL }
      SectionTitle { id: title; text: "ランク特典" }
      List {
        id: perks
        objectName: "guidePerkHole"
        anchors { left: parent.left; right: parent.right; top: title.bottom; bottom: weekly.top; topMargin: Theme.gapS; bottomMargin: Theme.gapL }
        rows: vm.Perks
        enabled: vm.EnableScroll
        spacing: 0
        delegate: Item {
          required property var row
          width: ListView.view.width
          height: Theme.touchSmall
          Icon { id: star; anchors.verticalCenter: parent.verticalCenter; name: "sparkle"; size: Theme.sizeText; color: Theme.brightOrange }
          Label {
            anchors { left: star.right; right: parent.right; leftMargin: Theme.gapM; verticalCenter: parent.verticalCenter }
            text: row
            size: Theme.sizeSmall
            weight: Theme.bold
          }
          Box { anchors.bottom: parent.bottom; width: parent.width; height: Theme.lineWidth; color: Theme.line }
        }
      }

      Row {
        id: weekly
        anchors { left: parent.left; right: parent.right; bottom: parent.bottom }
        height: 330
        spacing: Theme.gapL
        component Privilege: Box {
          id: privilege
          property string title
          property var thing
          default property alias action: foot.data
          signal picked(int index)
          width: (weekly.width - weekly.spacing) / 2
          height: weekly.height
          radius: Theme.radiusL
          color: Theme.desk
          colorTo: Theme.desk
          Label { id: heading; x: Theme.gapL; y: Theme.gapM; text: privilege.title; size: Theme.sizeSmall; weight: Theme.heavy }
          IconStrip {
            anchors { left: parent.left; right: parent.right; top: heading.bottom; margins: Theme.gapM; topMargin: Theme.gapS }
            side: 130
            paper: Theme.desk
            icons: privilege.thing.Icons
            onPicked: index => privilege.picked(index)
          }
          Item { id: foot; anchors { left: parent.left; right: parent.right; bottom: parent.bottom; margins: Theme.gapL } height: Theme.touchSmall }
        }
        Privilege {
          objectName: "guideReceiveHole"
          title: "ウィークリー報酬"
          thing: vm.WeeklyReward
          onPicked: index => act("OpenRewardDetail", index)
          Button {
            objectName: "receiveButton"
            readonly property bool isDue: !vm.WeeklyReward.IsLocked && !vm.WeeklyReward.IsReceived
            anchors.fill: parent
            size: Theme.sizeSmall
            text: vm.WeeklyReward.IsReceived ? "受取済" : "受取"
            icon: vm.WeeklyReward.IsLocked ? "lock" : ""
            dimmed: !isDue
            badge: isDue ? "!" : ""
            onClicked: act("PostReceiveReward")
          }
        }
        Privilege {
          objectName: "guideWeeklyProductHole"
          title: "ウィークリー商品"
          thing: vm.WeeklyProduct
          onPicked: index => act("OpenProductDetail", index)
          PriceTag {
            id: price
            anchors.verticalCenter: parent.verticalCenter
            size: Theme.sizeText
            text: vm.WeeklyProduct.PriceText
            picture: vm.WeeklyProduct.PriceIcon
          }
          Button {
            objectName: "purchaseButton"
            anchors { left: price.right; right: parent.right; leftMargin: Theme.gapM }
            height: parent.height
            size: Theme.sizeSmall
            text: vm.WeeklyProduct.IsReceived ? "購入済" : "購入"
            icon: vm.WeeklyProduct.IsLocked ? "lock" : ""
            dimmed: vm.WeeklyProduct.IsLocked || vm.WeeklyProduct.IsReceived
            onClicked: act("PostPurchase")
          }
        }
      }
    }
  }
}
