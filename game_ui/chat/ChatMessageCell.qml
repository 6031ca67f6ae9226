import QtQuick
import Game
import "../icons"
import "../kit"

// What somebody has said: the player on the right, others on the left with their face, the game in the middle. Its
// height follows from its text at once; pictures come later and change nothing. However long a text is that somebody has
// managed to send, it leaves room for others.
Item {
  id: cell
  required property var row
  property bool selected: false
  signal picked(Item bubble)
  readonly property bool isInfo: row.Type === "Info"
  readonly property bool isOwn: row.Type === "Player"
  readonly property bool isStamp: row.Stamp !== ""
  readonly property real widest: width * 0.56
  objectName: "message"
  implicitHeight: (isInfo ? notice.height : bubble.y + bubble.height) + Theme.gapM

  Label {
    id: notice
    width: parent.width
    visible: cell.isInfo
    align: Label.Center
    wrap: true
    text: cell.isInfo ? cell.row.Content : ""
    size: Theme.sizeNote
    color: Theme.inkSoft
  }
  Touch {
    id: face
    objectName: "playerIcon"
    visible: !cell.isInfo && !cell.isOwn
    width: Theme.touch
    height: width
    interactable: !cell.selected
    onClicked: cell.picked(bubble)
    ThingIcon { anchors.fill: parent; icon: cell.isInfo ? undefined : cell.row.Icon }
    Icon {
      id: arrow
      visible: cell.selected
      x: parent.width - Theme.gapM
      anchors.verticalCenter: parent.verticalCenter
      name: "play"
      size: Theme.sizeText
      color: Theme.azure
      Lively on anchors.verticalCenterOffset {
        shown: arrow.visible
        NumberAnimation { to: -Theme.gapS; duration: Theme.slow; easing.type: Easing.OutQuad }
        NumberAnimation { to: 0; duration: Theme.slow; easing.type: Easing.InQuad }
      }
    }
  }
  Label {
    id: name
    objectName: "nameText"
    visible: face.visible
    x: bubble.x + Theme.gapS
    width: Math.min(implicitWidth, cell.widest)
    text: cell.row.Name
    size: Theme.sizeNote
    weight: Theme.bold
    color: Theme.inkSoft
  }
  Item {
    id: bubble
    visible: !cell.isInfo
    x: cell.isOwn ? cell.width - width - Theme.gapS : face.width + Theme.gapM
    y: cell.isOwn ? 0 : name.height + Theme.gapXS
    width: cell.isStamp ? Theme.card : words.width + 2 * Theme.gapL
    height: cell.isStamp ? Theme.card : words.height + 2 * Theme.gapM
    Box {
      anchors.fill: parent
      visible: !cell.isStamp
      radius: Theme.radiusL
      color: cell.isOwn ? Theme.tones.primary.top : Theme.paper
      colorTo: cell.isOwn ? Theme.tones.primary.bottom : Theme.paperTo
      lift: Theme.liftLow
      shadow: Theme.shade
    }
    Label {
      id: words
      objectName: "messageText"
      x: Theme.gapL
      y: Theme.gapM
      width: Math.min(implicitWidth, cell.widest)
      height: Math.min(implicitHeight, 8 * size)
      visible: !cell.isStamp
      wrap: true
      overflow: Label.Elide
      text: cell.isInfo ? "" : cell.row.Content
      size: Theme.sizeText
      color: cell.isOwn ? Theme.inkOnColor : Theme.ink
    }
    Picture { objectName: "stamp"; anchors.fill: parent; key: cell.row.Stamp }
  }
}
