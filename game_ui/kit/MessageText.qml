import QtQuick

// What a window says in a few sentences, below a sign if it has one. Longer texts can be scrolled.
Scroll {
  id: message
  property string text
  topic: text
  property string icon
  readonly property real wanted: Math.max(words.height, Theme.card)  // a single line has air around it
  Item {
    width: parent.width
    height: Math.max(words.height, message.height)
    Column {
      id: words
      width: parent.width
      anchors.verticalCenter: parent.verticalCenter
      spacing: Theme.gapL
      Icon {
        anchors.horizontalCenter: parent.horizontalCenter
        visible: name
        name: message.icon
        size: Theme.sizeDisplay * 1.5
        color: Theme.azure
      }
      Lead { text: message.text }
    }
  }
}
