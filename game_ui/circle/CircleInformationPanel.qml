import QtQuick
import Game
import "../icons"
import "../kit"

// A circle's identity, and the fields in which its leader writes it.
Item {
  id: panel
  property var circle
  property bool isNew: false    // it has neither a code nor members yet
  readonly property bool editable: !circle.DisableEdit
  implicitHeight: Math.max(face.height, fields.height)
  signal nameEdited(string text)
  signal introductionEdited(string text)
  signal joinTypePicked(string type)
  signal emblemPicked()
  signal copied()
  property bool canCopy: false

  Column {
    id: face
    width: Theme.card + Theme.touchLarge
    spacing: Theme.gapL
    Item {
      anchors.horizontalCenter: parent.horizontalCenter
      width: Theme.card + Theme.gapXXL
      height: width
      Touch {
        objectName: "emblem"
        anchors.fill: parent
        interactable: panel.editable
        onClicked: panel.emblemPicked()
        ThingIcon { anchors.fill: parent; icon: panel.circle.Icon }
      }
      IconButton {
        objectName: "iconEditButton"
        visible: panel.editable
        anchors { right: parent.right; bottom: parent.bottom }
        icon: "edit"
        tone: "primary"
        onClicked: panel.emblemPicked()
      }
    }
    Column {
      visible: !panel.isNew && panel.circle.Rank > 0
      width: parent.width
      InfoRow { width: parent.width; icon: "level"; text: "ランク"; value: panel.circle.Rank }
      InfoRow { width: parent.width; icon: "users"; text: "メンバー"; value: panel.circle.MemberCount + "/" + panel.circle.MemberMaxCount }
    }
  }

  Column {
    id: fields
    anchors { left: face.right; leftMargin: Theme.gapXXL; right: parent.right }
    spacing: Theme.gapM
    component Heading: Label { size: Theme.sizeSmall; weight: Theme.bold; color: Theme.inkSoft }

    Item {
      visible: !panel.isNew
      width: parent.width
      height: Theme.touchSmall
      Label {
        objectName: "circleIdText"
        anchors.verticalCenter: parent.verticalCenter
        text: "サークルID  " + panel.circle.CircleCode
        size: Theme.sizeSmall
        weight: Theme.bold
        color: Theme.inkSoft
      }
      IconButton { objectName: "copyButton"; visible: panel.canCopy; anchors.right: parent.right; icon: "copy"; onClicked: panel.copied() }
    }
    Heading { visible: panel.editable; text: "サークル名" }
    TextField {
      id: name
      next: introduction
      objectName: "nameInput"
      visible: panel.editable
      width: parent.width
      text: panel.circle.TypedName
      limit: 12
      placeholder: "12文字まで"
      onEdited: text => panel.nameEdited(text)
    }
    Label {
      objectName: "nameText"
      visible: !panel.editable
      width: parent.width
      text: panel.circle.CircleName
      size: Theme.sizeTitle
      weight: Theme.heavy
    }
    Heading { visible: panel.editable; text: "紹介メッセージ" }
    TextArea {
      id: introduction
      next: name
      objectName: "introductionInput"
      visible: panel.editable
      width: parent.width
      lines: panel.isNew ? 3 : 2
      limit: 60
      text: panel.circle.TypedIntroduction
      placeholder: "どんなサークルですか？"
      onEdited: text => panel.introductionEdited(text)
    }
    Label {
      objectName: "introductionText"
      visible: !panel.editable && text !== ""
      width: parent.width
      wrap: true
      lineHeight: 1.4
      text: panel.circle.CircleIntroductionMessage
      size: Theme.sizeText
      color: Theme.ink
    }
    Tag {
      visible: !panel.editable
      tone: panel.circle.JoinType === "FreeEntry" ? "good" : "accent"
      text: panel.circle.JoinType === "FreeEntry" ? "自由参加" : "認証制"
    }
    Row {
      visible: panel.editable
      spacing: Theme.gapXL
      component Choice: CheckBox {
        property string type
        single: true
        checked: panel.circle.JoinType === type
        onClicked: panel.joinTypePicked(type)
      }
      Choice { objectName: "switchFreeButton"; type: "FreeEntry"; text: "自由参加" }
      Choice { objectName: "switchApprovalButton"; type: "ApprovalRequired"; text: "認証制" }
    }
  }
}
