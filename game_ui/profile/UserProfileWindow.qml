import QtQuick
import Game
import "../icons"
import "../kit"
import "../trophy"

// A card of the school: the face with what is counted on the left, what its owner says and whom they like on the right.
ModalWindow {
  id: window
  frame: vm.Frame
  size: ModalWindow.Large
  needs: profile.IsKnown ? Infinity : unknown.implicitHeight
  okDimmed: vm.IsActionDimmed
  onOk: act("ProcessFriendAction")
  onCancel: act("Press", ModalWindow.Cancel)
  readonly property var profile: vm.Profile
  readonly property bool own: profile.IsOwn

  EmptyNote {
    id: unknown
    objectName: "unknown"
    anchors.fill: parent
    visible: !window.profile.IsKnown
    text: "プロフィールを表示できませんでした"
  }
  Box {
    id: card
    visible: window.profile.IsKnown
    width: Theme.card * 2 + Theme.gapXXL
    height: parent.height
    radius: Theme.radiusL
    color: Theme.header
    colorTo: Theme.paper
    border: Theme.lineWidth
    borderColor: Theme.line
    Box {
      id: hole    // where the ribbon goes through
      anchors { top: parent.top; topMargin: Theme.gapM; horizontalCenter: parent.horizontalCenter }
      width: Theme.touchLarge
      height: Theme.gapM
      radius: Theme.roundEnds
      color: Theme.metalTo
      colorTo: Theme.metal
    }
    Touch {
      id: portrait
      objectName: "playerIcon"
      anchors { top: hole.bottom; topMargin: Theme.gapM; horizontalCenter: parent.horizontalCenter }
      width: Theme.card + Theme.touchLarge + Theme.gapXL
      height: width
      interactable: window.own
      onClicked: act("OpenProfileIconSettingWindow")
      ThingIcon { anchors.fill: parent; icon: window.profile.PlayerIcon }
    }
    IconButton {
      objectName: "profileIcon"
      visible: window.own
      anchors { right: portrait.right; bottom: portrait.bottom }
      icon: "edit"
      tone: "primary"
      onClicked: act("OpenProfileIconSettingWindow")
    }
    Column {
      anchors { top: portrait.bottom; topMargin: Theme.gapM; left: parent.left; right: parent.right; leftMargin: Theme.gapL; rightMargin: Theme.gapL }
      InfoRow { objectName: "rank"; width: parent.width; icon: "level"; text: "ランク"; value: window.profile.Rank }
      InfoRow { objectName: "totalPower"; width: parent.width; icon: "bolt"; text: "総戦力"; value: window.profile.TotalPower }
      InfoRow { objectName: "guild"; width: parent.width; icon: "handshake"; value: window.profile.CircleName }
      Item {
        width: parent.width
        height: Theme.touchSmall + Theme.gapM
        Label {
          objectName: "id"
          anchors { left: parent.left; right: copy.left; rightMargin: Theme.gapS; verticalCenter: parent.verticalCenter }
          text: "ID  " + window.profile.Id
          size: Theme.sizeSmall
          weight: Theme.bold
          color: Theme.inkSoft
        }
        IconButton {
          id: copy
          objectName: "idCopyButton"
          anchors { right: parent.right; verticalCenter: parent.verticalCenter }
          icon: "copy"
          onClicked: act("CopyId")
        }
      }
    }
  }

  Item {
    visible: window.profile.IsKnown
    anchors { left: card.right; leftMargin: Theme.gapXXL; right: parent.right; top: parent.top; bottom: parent.bottom }
    WrittenText {
      id: name
      objectName: "name"
      readonly property real room: parent.width - vip.width - Theme.gapL
      width: editing ? room : Math.min(room, implicitWidth)
      height: Theme.touch
      draft: "PlayerName"
      text: window.profile.UserName
      typed: window.profile.TypedName
      editable: window.own
      limit: 12
      size: Theme.sizeHeading
      weight: Theme.heavy
      onWritten: text => act("EditName", text)
    }
    Button {
      id: vip
      objectName: "vip"
      anchors.right: parent.right
      height: Theme.touchSmall
      size: Theme.sizeSmall
      icon: "crown"
      tone: "warm"
      visible: window.own
      text: "VIP " + window.profile.Vip
      onClicked: act("MoveToVip")
    }
    Tag { visible: !window.own; anchors.right: parent.right; tone: "warm"; strong: true; text: vip.text }
    Trophy {
      id: title
      objectName: "trophy"
      anchors { top: name.bottom; topMargin: Theme.gapS }
      width: Math.min(implicitWidth, parent.width)
      trophy: window.profile.Trophy
      interactable: window.own
      onClicked: act("OpenSelectionTrophy")
      Badge { anchors { right: parent.right; top: parent.top } text: window.profile.NewTrophyBadge ? "•" : "" }
    }
    Box {
      id: speech
      anchors { top: title.bottom; topMargin: Theme.gapL }
      width: parent.width
      height: Theme.touchLarge + Theme.gapXL
      radius: Theme.radiusM
      color: Theme.desk
      colorTo: Theme.paper
    }
    WrittenText {
      objectName: "comment"
      anchors { fill: speech; margins: Theme.gapM; leftMargin: Theme.gapL; rightMargin: Theme.gapL }
      draft: "PlayerComment"
      text: window.profile.Comment
      typed: window.profile.TypedComment
      editable: window.own
      limit: 80
      lines: 2
      onWritten: text => act("EditComment", text)
    }
    SectionTitle {
      id: heading
      anchors { top: speech.bottom; topMargin: Theme.gapM }
      width: parent.width
      text: "お気に入り"
      note: window.profile.FavoriteCharacterInfo
    }
    Row {
      id: favorites
      anchors { top: heading.bottom; topMargin: Theme.gapM }
      spacing: Theme.gapL
      Repeater {
        model: window.profile.FavoriteCharacters
        Touch {
          required property var modelData
          required property int index
          objectName: "favorite"
          width: (favorites.parent.width - 4 * favorites.spacing) / 5
          height: width
          interactable: window.own
          onClicked: act("OpenSelectFavoriteCharacters", index)
          ThingIcon { anchors.fill: parent; icon: modelData }
        }
      }
    }
  }
}
