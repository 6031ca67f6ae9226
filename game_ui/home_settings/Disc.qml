import QtQuick
import Game
import "../kit"

// A record with its cover in the middle.
Item {
  id: disc
  property string picture
  property bool turns: false
  height: width

  Item {
    anchors.fill: parent
    RotationAnimation on rotation { loops: Animation.Infinite; from: 0; to: 360; duration: 12000; paused: running && !(disc.turns && disc.visible && Player.isHere) }
    Box {
      anchors.fill: parent
      radius: Theme.roundEnds
      color: Theme.phone
      colorTo: Theme.phoneTo
      lift: Theme.liftCard
      shadow: Theme.shade
    }
    Repeater {    // the grooves catch the light
      model: 7
      Box {
        required property int index
        anchors.centerIn: parent
        width: disc.width * (0.94 - 0.06 * index)
        height: width
        radius: Theme.roundEnds
        border: 1
        borderColor: Theme.sunbeam
        opacity: index % 2 ? 0.25 : 0.5
      }
    }
    Picture { anchors.centerIn: parent; width: disc.width * 0.5; height: width; key: disc.picture; fillMode: Picture.Crop; radius: width / 2 }
    Box { anchors.centerIn: parent; width: disc.width * 0.05; height: width; radius: Theme.roundEnds; color: Theme.paper }
  }
}
