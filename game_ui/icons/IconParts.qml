import QtQuick
import Game
import "../kit"
import "places.js" as Places

// The small things that lie on an icon and tell of it. Only those that it has exist.
Item {
  id: parts
  property var signs
  property var pictures
  property var texts

  component Part: Item {
    required property var modelData
    readonly property var place: Places.places[modelData.Place]
    x: place.across * (parts.width - width) + place.x
    y: place.down * (parts.height - height) + place.y
    width: place.width
    height: place.height
  }

  Repeater {
    model: parts.signs
    Part {
      id: sign
      readonly property var look: ({
        Notification: { icon: "bell", color: Theme.cherryRed },
        Caution: { icon: "warning", color: Theme.vividOrange },
        Penalty: { icon: "fall", color: Theme.electricPurple }
      })[modelData.Place] ?? { icon: "", color: modelData.Color }
      Box {
        anchors.fill: parent
        radius: Theme.roundEnds
        color: sign.look.color
        border: Theme.frame
        borderColor: Theme.paper
        lift: Theme.liftLow
        shadow: Theme.shade
      }
      Icon { anchors.centerIn: parent; name: sign.look.icon; size: sign.height * 0.56; color: Theme.inkOnColor }
    }
  }
  Repeater {
    model: parts.pictures
    Part {
      Picture { anchors.fill: parent; key: modelData.Key; fillMode: Picture.Fit }
    }
  }
  Repeater {
    model: parts.texts
    Part {
      id: words
      readonly property bool tagged: ["TextWithClock", "TopCenterText", "Costume"].includes(modelData.Place)
      Label {
        anchors.fill: parent
        text: modelData.Text
        size: Theme.sizeTitle
        weight: Theme.heavy
        lineHeight: 0.9
        align: words.place.across === 1 ? Label.Right : words.place.across ? Label.Center : Label.Left
        verticalAlign: words.place.down ? Label.Bottom : Label.Top
        color: modelData.Outline === "white" ? Theme.ink : Theme.inkOnColor
        effect: modelData.Outline
      }
    }
  }
}
