import QtQuick
import Game
import "../circle"
import "../kit"
import "../sorting"

ListPage {
  id: page
  readonly property string tab: vm.Model.TabType
  readonly property bool isFilled: vm.Friends.length > 0
  footerRoom: Theme.footerRoom
  categories: vm.Tabs
  current: vm.Model.Current
  onPicked: index => act("Refresh", index)
  rows: vm.Friends
  few: tab === "Friend" ? 3 : 0                 // beside two buttons, a row needs its whole width
  emptyText: vm.Model.EmptyText
  LoadingSign { visible: vm.Model.IsLoading }

  component Count: Row {
    property alias name: title.text
    property alias text: number.text
    anchors.verticalCenter: parent.verticalCenter
    spacing: Theme.gapS
    Label { id: title; anchors.verticalCenter: parent.verticalCenter; size: Theme.sizeSmall; color: Theme.inkSoft }
    Label { id: number; objectName: "countText"; anchors.verticalCenter: parent.verticalCenter; size: Theme.sizeText; weight: Theme.bold }
  }
  component Small: Button {
    anchors.verticalCenter: parent.verticalCenter
    width: Theme.card - Theme.gapL
    height: Theme.touchSmall
    size: Theme.sizeSmall
  }

  tools: Item {
    width: parent.width
    height: Theme.touchSmall
    Row {
      visible: page.isFilled
      spacing: Theme.gapM
      SortFilterBar { width: Theme.touchSmall }
      Label { anchors.verticalCenter: parent.verticalCenter; text: "最終ログイン順"; size: Theme.sizeSmall; weight: Theme.bold; color: Theme.inkSoft }
    }
    Row {
      anchors.right: parent.right
      height: parent.height
      spacing: Theme.gapXL
      Count { visible: page.tab !== "Friend"; name: vm.Model.CountText; text: vm.Model.LimitText }
      Count { name: "フレンド"; text: vm.Model.FriendCount + "/30" }
      Small { objectName: "searchButton"; icon: "search"; text: "検索"; onClicked: act("OpenSearchWindow") }
    }
  }

  delegate: MemberCell {
    id: cell
    required property var row
    objectName: "friend"
    width: ListView.view.width
    member: row.Member
    hasContribution: false
    hasCircle: true
    circleName: row.CircleName
    onClicked: act("SelectUser", row.Member.UserCode)
    onAvatarPicked: act("SelectUser", row.Member.UserCode)
    Tag { anchors.verticalCenter: parent.verticalCenter; text: vm.Tabs.get(vm.Model.Current)?.Text ?? "" }
    Label {
      objectName: "lastLoginAtText"
      anchors.verticalCenter: parent.verticalCenter
      width: Theme.touchLarge + Theme.gapM
      align: Label.Center
      text: cell.row.LastLoggedInFormatted
      size: Theme.sizeSmall
      weight: Theme.bold
      color: text === "ONLINE" ? Theme.inkPink : Theme.inkSoft
    }
    CheckBox {
      objectName: "selectImage"
      visible: vm.IsUnfriendMode
      anchors.verticalCenter: parent.verticalCenter
      text: "解除"
      checked: cell.row.Member.IsChosen
      onClicked: act("SelectUser", cell.row.Member.UserCode)
    }
    Small {
      objectName: "CancelButton"
      visible: page.tab === "Request"
      tone: "plain"
      text: "取消"
      onClicked: act("RemoveFriendRequest", cell.row.Member.UserCode)
    }
    Small {
      objectName: "DeleteButton"
      visible: page.tab === "PendingRequest"
      tone: "plain"
      text: "拒否"
      onClicked: act("DeleteReceivedFriendRequest", cell.row.Member.UserCode)
    }
    Small {
      objectName: "ApprovalButton"
      visible: page.tab === "PendingRequest"
      text: "承認"
      onClicked: act("ApproveFriendRequest", cell.row.Member.UserCode)
    }
  }

  footer: [
    Button {
      objectName: "unfriendToggleButton"
      visible: page.tab === "Friend" && page.isFilled
      tone: "plain"
      text: vm.IsUnfriendMode ? "やめる" : "フレンド解除"
      onClicked: act("ChangeUnfriendMode")
    },
    Button {
      objectName: "unfriendButton"
      visible: vm.IsUnfriendMode
      tone: "danger"
      dimmed: !vm.IsAnyChosen
      text: "選んだフレンドを解除"
      onClicked: act("RemoveSelectedFriend")
    },
    Button { objectName: "allCancelButton"; visible: page.tab === "Request" && page.isFilled; tone: "plain"; text: "一括取消"; onClicked: act("CancelAllSentFriendRequest") },
    Button { objectName: "allDeleteButton"; visible: page.tab === "PendingRequest" && page.isFilled; tone: "plain"; text: "一括拒否"; onClicked: act("DeleteAllReceivedRequest") },
    Button {
      objectName: "allAcceptButton"
      visible: page.tab === "PendingRequest" && page.isFilled
      text: "一括承認"
      dimmed: !vm.Model.CanApproveAll
      onClicked: act("ApproveAllFriendRequest")
    }
  ]
}
