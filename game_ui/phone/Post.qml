import QtQuick
import Game
import "../icons"
import "../kit"

// A post of the feed, alone or as part of a thread, whose posts hang together by a line. It may ask the player something.
Touch {
  id: post
  required property var row
  signal replied(int choice)
  readonly property bool asks: row.Choices.length > 0
  objectName: "post"
  implicitHeight: Math.max(words.height, face.height) + 2 * Theme.gapM

  Box {
    anchors { fill: parent; margins: Theme.gapXS }
    radius: Theme.radiusM
    color: post.asks ? Theme.tones.primary.pale : Theme.desk
    colorTo: post.asks ? Theme.tones.primary.pale : Theme.desk
    opacity: post.asks ? 1 : post.pressed ? 0.9 : post.hovered ? 0.4 : 0
    Behavior on opacity { NumberAnimation { duration: Theme.brisk } }
  }
  component Thread: Rectangle { x: face.x + face.width / 2 - width / 2; width: Theme.gapXS; color: Theme.line }
  Thread { visible: post.row.HasPostAbove; height: face.y }
  Thread { visible: post.row.HasPostBelow; y: face.y + face.height; height: post.height - y }

  Item {
    id: face
    x: Theme.gapM
    y: Theme.gapM
    width: Theme.touch
    height: width
    ThingIcon { anchors.fill: parent; visible: !post.row.IsCompany; icon: post.row.Icon }
    Coin { anchors.fill: parent; visible: post.row.IsCompany; icon: "school" }
  }
  Column {
    id: words
    anchors { left: face.right; leftMargin: Theme.gapM; right: parent.right; rightMargin: Theme.gapM }
    y: Theme.gapM
    spacing: Theme.gapS

    Row {
      width: parent.width
      spacing: Theme.gapS
      Label {
        id: name
        width: Math.min(implicitWidth, words.width * 0.62)
        text: post.asks ? "あなたの返事は？" : post.row.DisplayName
        size: Theme.sizeSmall
        weight: Theme.heavy
        color: post.asks ? Theme.inkBlue : Theme.ink
      }
      Label {
        anchors.verticalCenter: name.verticalCenter
        visible: !post.asks
        width: Math.min(implicitWidth, words.width - name.width - signs.width - 2 * parent.spacing)
        text: post.row.Name
        size: Theme.sizeNote
        color: Theme.inkSoft
        overflow: Label.Elide
      }
    }
    Label { width: parent.width; wrap: true; text: post.row.Message; size: Theme.sizeSmall }
    Box {
      visible: post.row.Reply !== ""
      width: Math.min(parent.width, reply.implicitWidth + 2 * Theme.gapM)
      height: reply.height + 2 * Theme.gapS
      radius: Theme.radiusM
      color: Theme.tones.primary.top
      colorTo: Theme.tones.primary.bottom
      Label {
        id: reply
        x: Theme.gapM
        y: Theme.gapS
        width: words.width - 2 * Theme.gapM
        wrap: true
        text: post.row.Reply
        size: Theme.sizeSmall
        weight: Theme.bold
        color: Theme.inkOnColor
      }
    }
    Picture {
      visible: post.row.Photo !== ""
      width: parent.width
      height: width * 9 / 16
      key: post.row.Photo
      fillMode: Picture.Crop
      radius: Theme.radiusM
    }
    Repeater {
      model: post.row.Choices
      Button {
        required property var modelData
        required property int index
        objectName: "choice"
        width: words.width
        height: Theme.touchSmall
        size: Theme.sizeSmall
        text: modelData.Text
        tone: "plain"
        onClicked: post.replied(index)
      }
    }
    Row {
      visible: post.row.Replies || post.row.Likes || post.row.AffectionLevel
      spacing: Theme.gapL
      component Count: Row {
        property alias sign: icon.name
        property alias text: number.text
        property alias tint: icon.color
        visible: text
        spacing: Theme.gapXS
        Icon { id: icon; anchors.verticalCenter: parent.verticalCenter; size: Theme.sizeSmall; color: Theme.inkFaint }
        Label { id: number; size: Theme.sizeNote; weight: Theme.bold; color: Theme.inkSoft }
      }
      Count { sign: "chat"; text: post.row.Replies }
      Count { sign: "heart"; tint: Theme.brightPink; text: post.row.Likes }
      Count { sign: "smile"; tint: Theme.brightOrange; text: post.row.AffectionLevel && "親愛度 " + post.row.AffectionLevel }
    }
  }
  Row {
    id: signs
    anchors { right: parent.right; rightMargin: Theme.gapM }
    y: Theme.gapM
    spacing: Theme.gapXS
    Icon { visible: post.row.IsPinned; name: "tack"; size: Theme.sizeSmall; color: Theme.azure }
    Badge { text: post.row.IsUnread ? "•" : "" }
  }
  Rectangle {
    visible: !post.row.HasPostBelow
    anchors { left: parent.left; right: parent.right; bottom: parent.bottom; margins: Theme.gapM; bottomMargin: 0 }
    height: Theme.lineWidth
    color: Theme.line
  }
}
