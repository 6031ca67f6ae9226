import QtQuick
import Game
import "../kit"

// Who comes, who goes and who leads.
TabPage {
  id: page
  readonly property string category: vm.SelectedCategoryType
  categories: vm.Categories
  current: vm.Current
  onPicked: index => act("SelectCategory", index)

  component People: List { objectName: "people" }
  component Person: MemberCell {
    required property var row
    width: ListView.view.width
    member: row
    onAvatarPicked: act("OpenProfile", row.UserCode)
  }
  component Small: Button { anchors.verticalCenter: parent.verticalCenter; width: Theme.card - Theme.gapM; height: Theme.touchSmall; size: Theme.sizeSmall }
  component Section: Item {
    property string type
    default property alias list: inside.data
    property alias buttons: below.data
    property alias title: heading.text
    property People people: null    // whom it is about: the sheet is no higher than they need
    anchors.fill: parent
    visible: page.category === type
    Binding {
      target: page
      property: "needs"
      when: visible
      value: people && people.count ? inside.anchors.topMargin + people.y + people.needs + inside.anchors.bottomMargin : Infinity
    }
    SectionTitle {
      id: heading
      width: parent.width
      Icon { anchors.verticalCenter: parent.verticalCenter; name: "users"; size: Theme.sizeText; color: Theme.inkSoft }
      Label { objectName: "memberCountText"; text: "<size=40>" + vm.MemberCount + "</size>/" + vm.MemberMaxCount; size: Theme.sizeText; weight: Theme.bold }
    }
    Item { id: inside; anchors { fill: parent; topMargin: heading.height + Theme.gapM; bottomMargin: below.height ? below.height + Theme.gapM : 0 } }
    Row { id: below; anchors { right: parent.right; bottom: parent.bottom } spacing: Theme.gapM }
  }

  Section {
    type: "JoinRequest"
    title: "加入依頼"
    people: requests
    People {
      id: requests
      anchors.fill: parent
      rows: vm.Requests
      isLost: vm.Lost.Requests
      emptyText: "加入依頼はありません"
      delegate: Person {
        id: request
        hasContribution: false
        Small { objectName: "rejectButton"; tone: "plain"; text: "拒否"; onClicked: act("Reject", request.row.UserCode) }
        Small { objectName: "approvalButton"; text: "承認"; dimmed: !request.row.CanAct; onClicked: act("Approve", request.row.UserCode) }
      }
    }
    buttons: [
      Button { objectName: "bulkRejectButton"; tone: "plain"; text: "一括拒否"; dimmed: !vm.Requests.length; onClicked: act("RejectAll") },
      Button {
        objectName: "bulkApprovalButton"
        text: "一括承認"
        dimmed: !vm.Requests.length || vm.MemberCount >= vm.MemberMaxCount
        onClicked: act("ApproveAll")
      }
    ]
  }

  Section {
    id: inviting
    type: "Invitation"
    title: "勧誘"
    readonly property bool isNew: vm.SelectedInvitingType === 0
    people: isNew ? candidates : invitees
    Tabs {
      id: tabs
      width: Math.min(parent.width / 2 - Theme.gapM, Theme.toastLeast)
      height: Theme.touch
      rows: ["勧誘する", "勧誘中"]
      current: vm.SelectedInvitingType
      onPicked: index => act("SelectInvitingType", index)
    }
    TextField {
      objectName: "searchInput"
      visible: inviting.isNew
      anchors.right: parent.right
      width: tabs.width
      text: vm.SearchText
      limit: 32
      counts: false
      placeholder: "ユーザーIDでさがす"
      onAccepted: text => act("SearchUser", text)
      onFinished: text => { if (text !== vm.SearchText) act("SearchUser", text) }
    }
    People {
      id: candidates
      objectName: "candidates"
      visible: inviting.isNew
      anchors { fill: parent; topMargin: Theme.touch + Theme.gapM }
      rows: vm.Candidates
      isLost: vm.Lost.Candidates
      emptyText: "勧誘できるフレンドがいません"
      delegate: Person {
        id: candidate
        hasContribution: false
        Small {
          objectName: "inviteButton"
          visible: !candidate.row.IsMember
          text: "勧誘"
          dimmed: !candidate.row.CanAct
          onClicked: act("Invite", candidate.row.UserCode)
        }
        Tag { visible: candidate.row.IsMember; anchors.verticalCenter: parent.verticalCenter; tone: "good"; text: "メンバー" }
      }
    }
    People {
      id: invitees
      objectName: "inviting"
      visible: !inviting.isNew
      anchors { fill: parent; topMargin: Theme.touch + Theme.gapM }
      rows: vm.Inviting
      isLost: vm.Lost.Inviting
      emptyText: "勧誘中のユーザーはいません"
      delegate: Person {
        id: invited
        hasContribution: false
        Small { objectName: "cancelButton"; tone: "plain"; text: "取消"; onClicked: act("CancelInvite", invited.row.UserCode) }
      }
    }
    buttons: [
      Button {
        objectName: "bulkInvitationButton"
        visible: inviting.isNew
        text: "一括勧誘"
        dimmed: !vm.CanInvite
        onClicked: act("InviteAll")
      },
      Button {
        objectName: "bulkCancelButton"
        visible: !inviting.isNew
        tone: "plain"
        text: "一括取消"
        dimmed: !vm.Inviting.length
        onClicked: act("CancelAllInvites")
      }
    ]
  }

  Section {
    type: "TransferLeader"
    title: "リーダー変更"
    people: leaders
    People {
      id: leaders
      anchors.fill: parent
      rows: vm.NextLeader
      isLost: vm.Lost.Members
      emptyText: "他のメンバーがいません"
      delegate: Person {
        id: next
        onClicked: act("SelectTransferLeader", row.UserCode)
        CheckBox {
          objectName: "transferChoice"
          anchors.verticalCenter: parent.verticalCenter
          single: true
          text: "選択"
          checked: next.row.IsChosen
          onClicked: act("SelectTransferLeader", next.row.UserCode)
        }
      }
    }
    buttons: Button { objectName: "transferLeaderButton"; icon: "crown"; text: "リーダーを変更"; dimmed: !vm.CanTransfer; onClicked: act("Transfer") }
  }

  Section {
    type: "Expulsion"
    title: "メンバー解除"
    people: members
    People {
      id: members
      anchors.fill: parent
      rows: vm.Others
      isLost: vm.Lost.Members
      emptyText: "他のメンバーがいません"
      delegate: Person {
        id: other
        onClicked: act("SelectExpulsion", row.UserCode)
        CheckBox {
          objectName: "expulsionChoice"
          anchors.verticalCenter: parent.verticalCenter
          text: "選択"
          checked: other.row.IsChosen
          onClicked: act("SelectExpulsion", other.row.UserCode)
        }
      }
    }
    buttons: Button { objectName: "expulsionButton"; tone: "danger"; text: "除名する"; dimmed: !vm.CanExpel || vm.IsInBattle; onClicked: act("Expel") }
  }

  Section {
    type: "Dissolution"
    title: "解散"
    MessageText { anchors.fill: parent; icon: "flag"; text: "サークルを解散すると、元には戻せません。\n他のメンバーがいる間は解散できません。" }
    buttons: Button {
      objectName: "dissolutionButton"
      tone: "danger"
      text: "解散する"
      dimmed: vm.IsInBattle || vm.MemberCount >= 2
      onClicked: act("Dissolve")
    }
  }

  Section {
    type: "Leave"
    title: "脱退"
    MessageText { anchors.fill: parent; icon: "leave"; text: "サークルを脱退すると、\n24時間は設立・加入ができません。" }
    buttons: Button { objectName: "leaveButton"; tone: "danger"; text: "脱退する"; dimmed: vm.IsInBattle; onClicked: act("LeaveCircle") }
  }
}
