import QtQuick
import Game

// A small word that says what kind of thing this is.
Box {
  id: tag
  property string text
  property string tone: "primary"
  property bool strong: false
  implicitWidth: word.implicitWidth + 2 * Theme.gapM
  implicitHeight: Theme.sizeNote * 1.7
  radius: Theme.radiusS
  color: strong ? Theme.tones[tone].top : Theme.tones[tone].pale
  colorTo: strong ? Theme.tones[tone].bottom : Theme.tones[tone].pale
  Label {
    id: word
    anchors.centerIn: parent
    width: Math.min(implicitWidth, tag.width - Theme.gapM)
    overflow: Label.Marquee    // where its place is narrower
    text: tag.text
    size: Theme.sizeNote
    weight: Theme.bold
    color: tag.strong ? Theme.tones[tag.tone].text : Theme.tones[tag.tone].deep
  }
}
