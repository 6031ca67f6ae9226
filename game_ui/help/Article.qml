import QtQuick
import Game
import "../kit"

// An article of the guide or of the news.
//
//   Article { title: vm.Title; elements: vm.Elements; onLinked: url => act("OpenUrl", url); onJumped: … }
Item {
  id: article
  property string title
  property string banner  // a wide picture above the text
  property var elements
  signal linked(string url)
  signal jumped(string type, real target)

  SectionTitle { id: heading; width: parent.width; text: article.title }
  Scroll {
    objectName: "articleText"
    anchors { top: heading.bottom; topMargin: Theme.gapM; left: parent.left; right: parent.right; bottom: parent.bottom }
    topic: article.title
    Column {
      width: parent.width
      spacing: Theme.gapL
      Picture {
        objectName: "banner"
        anchors.horizontalCenter: parent.horizontalCenter
        visible: key !== ""
        width: Math.min(parent.width, 900)
        height: width / 3
        key: article.banner
        fillMode: Picture.Crop
        radius: Theme.radiusM
      }
      Repeater {
        model: article.elements
        Loader {
          id: piece
          required property var row
          width: parent.width
          sourceComponent: ({Text: words, Header: header, Picture: picture, Button: button})[row.Kind]
          Component {
            id: words
            Touch {
              width: piece.width
              height: text.height - (piece.row.IsHeading ? Theme.gapM : 0)  // close to what it is about
              interactable: piece.row.Url
              onClicked: article.linked(piece.row.Url)
              Label { id: text; width: parent.width; wrap: true; text: piece.row.Text; size: piece.row.Size; weight: piece.row.IsHeading ? Theme.bold : Theme.medium; align: piece.row.IsCentered ? Label.Center : Label.Left; color: Theme.ink }
            }
          }
          Component {
            id: header
            Box {
              width: piece.width
              height: Theme.touchSmall
              radius: Theme.radiusS
              color: Theme.tones.primary.top
              colorTo: Theme.tones.primary.bottom
              Label { anchors.fill: parent; align: Label.Center; text: piece.row.Text; size: piece.row.Size; weight: Theme.bold; color: Theme.inkOnColor }
            }
          }
          Component {
            id: picture
            Touch {
              width: piece.width
              height: image.height
              interactable: piece.row.Url
              onClicked: article.linked(piece.row.Url)
              Picture { id: image; anchors.horizontalCenter: parent.horizontalCenter; key: piece.row.Picture; width: Math.min(piece.width, 900); height: width * 9 / 16; fillMode: Picture.Fit; radius: Theme.radiusM }
            }
          }
          Component {
            id: button
            Item {
              width: piece.width
              height: Theme.touch
              Button { anchors.centerIn: parent; text: piece.row.Text; icon: "right"; onClicked: article.jumped(piece.row.JumpType, piece.row.JumpTargetId) }
            }
          }
        }
      }
    }
  }
}
