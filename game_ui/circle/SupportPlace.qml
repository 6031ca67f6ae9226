import QtQuick
import "../icons"
import "../kit"

// The place of one student whom the player lends to the circle: who stands there, or else for which type it is.
Item {
  id: place
  required property int index
  required property var modelData
  property bool isNamedAbove: false
  signal picked
  IconCard {
    objectName: "support"
    anchors.centerIn: parent
    width: parent.height
    height: width
    icon: place.modelData.Icon
    onClicked: place.picked()
  }
  Tag {
    anchors.horizontalCenter: parent.horizontalCenter
    y: place.isNamedAbove ? -height - Theme.gapXS : parent.height - height - Theme.gapS
    visible: text !== ""
    strong: true
    tone: ["danger", "primary", "good"][place.index]
    text: place.modelData.Name
  }
}
