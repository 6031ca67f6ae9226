import QtQuick
import Game
import "../kit"

// What something costs, beside the sign of its currency. What is free says so in green.
Box {
  id: price
  property string text
  property string picture
  property int size: Theme.sizeLarge
  readonly property bool isFree: text === "無料"
  readonly property color face: Theme.tones[isFree ? "good" : "primary"].pale
  implicitWidth: words.width + 2 * Theme.gapM
  implicitHeight: Math.max(size * 1.75, words.height + Theme.gapS)
  radius: Theme.roundEnds
  color: face
  colorTo: face
  Row {
    id: words
    anchors.centerIn: parent
    spacing: Theme.gapS
    Picture {
      anchors.verticalCenter: parent.verticalCenter
      visible: !price.isFree
      width: price.size * 1.2
      height: width
      key: price.picture
    }
    Label {
      objectName: "priceText"
      anchors.verticalCenter: parent.verticalCenter
      text: price.text
      size: price.size
      weight: Theme.heavy
      color: price.isFree ? Theme.tones.good.deep : Theme.ink
    }
  }
}
