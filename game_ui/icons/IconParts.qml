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
  property real textScale: 1    // larger on small icons, so that figures can be read

  component Part: Item {
    required property var modelData
    readonly property var place: Places.places[modelData.Place]
    x: place.across * (parts.width - width) + place.x
    y: place.down * (parts.height - height) + place.y
    width: place.width
    height: place.height
  }
  component Disc: Box {
    radius: Theme.roundEnds
    border: Theme.frame
    borderColor: Theme.paper
    lift: Theme.liftLow
    shadow: Theme.shade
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
      Disc { anchors.fill: parent; color: sign.look.color }
      Icon { anchors.centerIn: parent; name: sign.look.icon; size: sign.height * 0.56; color: Theme.inkOnColor }
    }
  }
  Repeater {
    model: parts.pictures
    Part { Picture { anchors.fill: parent; key: modelData.Key; fillMode: Picture.Fit } }
  }
  Repeater {
    model: parts.texts
    Part {
      id: words
      width: Math.min(place.width, parts.width / parts.textScale - Theme.gapM)
      scale: parts.textScale
      transformOrigin: [Item.TopLeft, Item.Top, Item.TopRight, Item.BottomLeft, Item.Bottom, Item.BottomRight][
        3 * place.down + 2 * place.across]
      Loader {
        active: words.place.plate ?? false
        anchors.fill: parent
        sourceComponent: Box { radius: Theme.roundEnds; color: words.modelData.Color || Theme.cover }
      }
      Loader {
        id: sign
        active: !!words.place.sign
        height: parent.height
        sourceComponent: Icon {
          height: words.height
          leftPadding: Theme.gapS
          name: words.place.sign
          size: words.height * 0.66
          color: Theme.inkOnColor
        }
      }
      Loader {
        active: !!words.place.on
        anchors.centerIn: parent
        sourceComponent: Icon {
          name: words.place.on
          size: words.width
          color: Theme.brightPink
          style: Text.Outline
          styleColor: Theme.paper
        }
      }
      Label {
        readonly property bool stands: !words.place.plate && !words.place.on
        anchors {
          fill: parent
          leftMargin: sign.width + (stands ? 0 : Theme.gapS)
          rightMargin: stands ? 0 : Theme.gapS
        }
        text: words.modelData.Text
        size: stands ? Theme.sizeTitle : Theme.sizeSmall
        weight: Theme.heavy
        lineHeight: 0.9
        align: !stands ? Label.Center : words.place.across ? Label.Right : Label.Left
        verticalAlign: !stands ? Label.Center : words.place.down ? Label.Bottom : Label.Top
        color: words.modelData.Outline === "white" ? Theme.ink : Theme.inkOnColor
        effect: stands ? words.modelData.Outline : ""
      }
    }
  }
}
