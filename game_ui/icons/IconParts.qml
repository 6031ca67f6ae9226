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

  // From where texts grow: by `3 * down + 2 * across`.
  readonly property var origins: [
    Item.TopLeft, Item.Top, Item.TopRight, Item.BottomLeft, Item.Bottom, Item.BottomRight
  ]

  // Parts are told apart by their number, not by their list: an icon that becomes another one keeps its items.
  component Parts: Repeater {
    property var parts
    readonly property var names: Object.keys(parts ?? {})
    model: names.length
  }

  readonly property var looks: ({
    Notification: { icon: "bell", color: Theme.cherryRed },
    Caution: { icon: "warning", color: Theme.vividOrange },
    Penalty: { icon: "fall", color: Theme.electricPurple },
    TextWithClock: { icon: "clock", color: Theme.cover },
    AffectionLevel: { icon: "heart", color: Theme.transparent, ink: Theme.brightPink, part: 1.1 }
  })
  Parts {
    id: signs
    parts: parent.signs
    Box {
      readonly property string name: signs.names[index] ?? ""
      readonly property var place: Places.of(name)
      readonly property var look: parts.looks[name] ?? { icon: "", color: signs.parts[name] || Theme.cover }
      x: Places.x(place, parent.width)
      y: Places.y(place, parent.height)
      width: place.width
      height: place.height
      radius: Theme.roundEnds
      color: look.color
      border: width === height ? Theme.frame : 0
      borderColor: Theme.paper
      Icon {
        anchors { centerIn: parent; horizontalCenterOffset: parent.place.before ? (height - parent.width) / 2 : 0 }
        name: parent.look.icon
        size: parent.height * (parent.look.part ?? 0.56)
        color: parent.look.ink ?? Theme.inkOnColor
      }
    }
  }
  Parts {
    id: pictures
    parts: parent.pictures
    Picture {
      readonly property string name: pictures.names[index] ?? ""
      readonly property var place: Places.of(name)
      x: Places.x(place, parent.width)
      y: Places.y(place, parent.height)
      width: place.width
      height: place.height
      key: pictures.parts[name] ?? ""
      fillMode: Picture.Fit
    }
  }
  Parts {
    id: texts
    parts: parent.texts
    Label {
      readonly property string name: texts.names[index] ?? ""
      readonly property var place: Places.of(name)
      readonly property bool hasPlate: name in (parts.signs ?? {})
      readonly property real before: place.before ?? 0
      x: Places.x(place, parent.width) + before
      y: Places.y(place, parent.height)
      width: Math.min(place.width - before, parent.width / scale - Theme.gapM)
      height: place.height
      scale: parts.textScale
      transformOrigin: parts.origins[3 * place.down + 2 * place.across]
      text: texts.parts[name]?.Text ?? ""
      size: hasPlate ? Theme.sizeSmall : Theme.sizeTitle
      weight: Theme.heavy
      lineHeight: 0.9
      align: hasPlate ? Label.Center : place.across ? Label.Right : Label.Left
      verticalAlign: hasPlate ? Label.Center : place.down ? Label.Bottom : Label.Top
      readonly property string edge: hasPlate ? "" : texts.parts[name]?.Outline ?? ""
      effect: edge
      color: edge === "white" ? Theme.ink : Theme.inkOnColor
    }
  }
}
