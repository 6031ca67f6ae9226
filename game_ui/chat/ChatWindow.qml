import QtQuick
import Game
import "../icons"
import "../kit"
import "../sorting"

ModalWindow {
  id: chat
  readonly property bool isPrivate: vm.Channel.Type === "Private"
  readonly property bool isRoomList: isPrivate && !vm.Channel.ChannelId
  title: "チャット"
  okText: ""
  cancelText: ""
  size: ModalWindow.Medium
  onCancel: act("CloseWindow")

  Row {
    id: head
    width: parent.width
    spacing: Theme.gapM
    Tabs {
      width: parent.width - blocked.width - parent.spacing
      rows: vm.Categories
      current: ["World", "Circle", "Private"].indexOf(vm.Channel.Type)
      again: chat.isPrivate && !chat.isRoomList
      onPicked: index => act("SelectCategory", index)
    }
    Button {
      id: blocked
      objectName: "BlockListButton"
      height: Theme.touchSmall
      size: Theme.sizeSmall
      tone: "plain"
      icon: "block"
      text: "ブロック"
      dimmed: !vm.HasBlockedUsers
      onClicked: act("OpenBlockUserWindow")
    }
  }

  // Friends, and the way back to them
  Item {
    id: rooms
    visible: chat.isRoomList
    anchors { fill: parent; topMargin: head.height + Theme.gapM }
    SortFilterBar { id: tools; width: parent.width }
    List {
      objectName: "rooms"
      anchors { fill: parent; topMargin: tools.height + Theme.gapM }
      visible: !vm.IsLoading
      rows: vm.RoomArgs
      emptyText: vm.Bar.IsFiltering ? "条件に合うフレンドがいません" : "フレンドはいません"
      delegate: Card {
        id: room
        required property var row
        objectName: "room"
        width: ListView.view.width
        height: Theme.touchLarge + Theme.gapL
        badge: row.HasBadge ? "•" : ""
        onClicked: act("SelectRoom", row.UserCode)
        ThingIcon {
          id: friend
          x: Theme.gapL
          anchors.verticalCenter: parent.verticalCenter
          width: Theme.touch
          height: width
          icon: room.row.Icon
        }
        Label {
          anchors { left: friend.right; leftMargin: Theme.gapL; right: parent.right; rightMargin: Theme.touch; verticalCenter: parent.verticalCenter }
          text: room.row.Name
          weight: Theme.heavy
        }
        Icon { anchors { right: parent.right; rightMargin: Theme.gapL; verticalCenter: parent.verticalCenter } name: "right"; color: Theme.inkFaint }
      }
    }
    Loading { anchors.centerIn: parent; visible: vm.IsLoading; size: Theme.touchLarge }
  }

  Item {
    id: partner
    visible: chat.isPrivate && !chat.isRoomList
    anchors { top: head.bottom; topMargin: Theme.gapM }
    width: parent.width
    height: visible ? Theme.touchSmall : 0
    IconButton { objectName: "ToRoomSelectButton"; icon: "left"; onClicked: act("BackToRooms") }
    Label {
      anchors { left: parent.left; leftMargin: Theme.touch; right: parent.right; verticalCenter: parent.verticalCenter }
      text: vm.Channel.UserName
      size: Theme.sizeLarge
      weight: Theme.heavy
    }
  }

  Box {
    id: room
    visible: !chat.isRoomList
    anchors { left: parent.left; right: parent.right; top: partner.bottom; bottom: input.top; topMargin: partner.visible ? Theme.gapM : 0; bottomMargin: Theme.gapM }
    radius: Theme.radiusL
    color: Theme.desk
    colorTo: Theme.skyBottom

    // The newest message is in view, unless the player has gone back to older ones and says nothing themselves.
    List {
      id: log
      property bool follows: true
      readonly property string newest: vm.Newest
      readonly property string channel: vm.Channel.ChannelId
      objectName: "log"
      anchors { fill: parent; margins: Theme.gapS; leftMargin: Theme.gapXL; rightMargin: Theme.gapXL }
      visible: !vm.IsLoading
      paper: Theme.desk
      spacing: 0
      opensAt: follows ? -1 : 0
      emptyText: "まだメッセージはありません"
      rows: vm.Chat
      function follow() {
        let last = vm.Chat.length - 1  // `count` is the view's, which follows later
        if (last >= 0 && vm.Chat.get(last).Type === "Player") follows = true
        if (follows) open()
      }
      onNewestChanged: Qt.callLater(follow)
      onChannelChanged: follows = true
      delegate: ChatMessageCell {
        width: ListView.view.width
        selected: vm.SelectedMessageId !== "" && row.MessageId === vm.SelectedMessageId
        onPicked: bubble => menu.openBeside(row.MessageId, bubble)
      }
      onIsBarHeldChanged: follows = !isBarHeld && atEnd
      Connections {
        target: log.view
        function onMovementStarted() { if (menu.visible) act("ReleaseSelectedChatCell") }
        function onMovementEnded() { log.follows = log.atEnd }
      }
    }
    Loading { anchors.centerIn: parent; visible: vm.IsLoading; size: Theme.touchLarge }

    // What can be done about who has said something
    Panel {
      id: menu
      objectName: "UserMenu"
      x: room.width / 2
      visible: vm.SelectedMessageId !== ""
      width: Theme.windowButton + 2 * Theme.gapM
      height: choices.height + 2 * Theme.gapM
      function openBeside(message, bubble) {
        let at = bubble.mapToItem(room, bubble.width + Theme.gapM, 0)
        x = Math.min(at.x, room.width - width - Theme.gapL)
        y = Math.max(Theme.gapM, Math.min(at.y - Theme.gapM, room.height - height - Theme.gapM))
        act("SelectChatCell", message)
      }
      onVisibleChanged: if (visible) popping.restart()
      NumberAnimation on scale { id: popping; from: 0.9; to: 1; duration: Theme.brisk; easing.type: Theme.spring }
      Touch { anchors.fill: parent }
      Column {
        id: choices
        x: Theme.gapM
        y: Theme.gapM
        spacing: Theme.gapS
        component Choice: Button { width: Theme.windowButton; height: Theme.touchSmall; size: Theme.sizeSmall; tone: "plain" }
        Choice { objectName: "ProfileButton"; icon: "user"; text: "プロフィール"; onClicked: act("OpenUserProfileWindow") }
        Choice { objectName: "BlockButton"; icon: "block"; text: "ブロック"; onClicked: act("BlockUser") }
        Choice { objectName: "ReportButton"; icon: "report"; text: "報告"; onClicked: act("OpenReportWindow") }
      }
    }

    // Stamps slide up from the input
    Item {
      anchors.fill: parent
      clip: true
      visible: stamps.y < height
      Panel {
        id: stamps
        objectName: "stamps"
        x: Theme.gapS
        width: parent.width - 2 * Theme.gapS
        height: parent.height * 0.62
        y: vm.IsOpenStamp ? parent.height - height - Theme.gapS : parent.height + Theme.gapS
        Behavior on y { NumberAnimation { duration: Theme.brisk; easing.type: Easing.OutQuart } }
        Touch { anchors.fill: parent }
        Grid {
          anchors { fill: parent; margins: Theme.gapL }
          cell: Qt.size(Theme.tile, Theme.tile)
          emptyText: "スタンプはありません"
          rows: vm.Stamps
          delegate: Touch {
            id: stamp
            required property var row
            required property int index
            objectName: "stamp"
            width: Theme.tile
            height: width
            sound: "stamp"
            onClicked: act("SendStamp", index + 1)
            Picture { anchors.fill: parent; key: stamp.row; scale: stamp.pressed ? 0.92 : stamp.hovered ? 1.05 : 1 }
          }
        }
      }
    }
  }

  Row {
    id: input
    visible: !chat.isRoomList
    anchors.bottom: parent.bottom
    width: parent.width
    spacing: Theme.gapM
    IconButton {
      objectName: "StampButton"
      width: Theme.touch
      height: width
      icon: vm.IsOpenStamp ? "close" : "smile"
      tone: vm.ActiveStampButton ? "warm" : "off"
      onClicked: act("SwitchStamps")
    }
    TextField {
      objectName: "messageInput"
      width: parent.width - 2 * parent.spacing - Theme.touch - send.width
      limit: 50
      readOnly: !vm.ActiveMessageInput
      placeholder: "メッセージを入力"
      text: vm.InputText
      onEdited: text => act("RefreshInputText", text)
      onAccepted: act("SendMessage")
      onActiveFocusChanged: if (activeFocus && menu.visible) act("ReleaseSelectedChatCell")
    }
    Button { id: send; objectName: "SendButton"; icon: "send"; text: "送信"; dimmed: !vm.ActiveSendButton; onClicked: act("SendMessage") }
  }
}
