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
  property real zoom: 1         // how large the icon is on the screen

  // On a small icon texts are larger, so that they can be read on a phone, and go without captions that would be too
  // small. On a tiny one there is room for the figure alone.
  readonly property real least: Theme.sizeNote / zoom
  function growth(size) { return Math.max(1, least / size) }
  readonly property var caption: /<size=26>.*<\/size>\n/
  function told(text) {
    let whole = isLong || least > 26.5 ? text.replace(caption, "") : text
    return least > 45 ? whole.split("\n").pop() : whole
  }

  // Beside the rarity a long figure has one line, and both are smaller. Where even that has no room the rarity goes.
  readonly property string figure: (parts.texts?.LowerRightTextBeside?.Text ?? "").replace(caption, "").replace(/<.*?>/g, "")
  readonly property bool isLong: figure.length > 4
  readonly property bool isCrowded: 0.55 * Math.max(least, isLong ? Theme.sizeLarge : 0) * figure.length > (isLong ? 124 : 102)
  function placeOf(name) {
    if (name === "Rarity" && isLong) return Places.of("RarityBesideLong")
    if (name === "LowerRightTextBeside" && isCrowded) return Places.of("LowerRightText")
    return Places.of(name === "LowerRightTextBeside" && isLong ? "LongTextBeside" : name)
  }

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
      id: sign
      readonly property string name: signs.names[index] ?? ""
      readonly property string text: parts.texts?.[name]?.Text ?? ""
      readonly property var place: Places.of(name)
      readonly property var look: parts.looks[name] ?? { icon: "", color: signs.parts[name] || Theme.cover }
      // What has no room for its text says only what it is about.
      readonly property real grown: parts.growth(Theme.sizeSmall)
      readonly property bool isBare: !text || !!look.icon && place.width * grown > parent.width * (place.before ? 1.1 : 0.55)
      x: Places.x(place, parent.width) + (width < place.width ? place.across * (place.width - width) : 0)
      y: Places.y(place, parent.height)
      width: text && isBare ? place.height : place.width
      height: place.height
      scale: isBare && !place.before ? 1 : grown
      transformOrigin: parts.origins[3 * place.down + 2 * place.across]
      radius: Theme.roundEnds
      color: look.color
      border: width === height ? Theme.frame : 0
      borderColor: Theme.paper
      Icon {
        anchors { centerIn: parent; horizontalCenterOffset: sign.place.before && !sign.isBare ? (height - parent.width) / 2 : 0 }
        name: sign.look.icon
        size: parent.height * (sign.look.part ?? 0.56)
        color: sign.look.ink ?? Theme.inkOnColor
      }
      Label {
        anchors { fill: parent; leftMargin: sign.place.before ?? Theme.gapXS; rightMargin: Theme.gapXS }
        visible: !sign.isBare
        align: Label.Center
        text: sign.text
        size: Theme.sizeSmall
        lineHeight: 0.9
        weight: Theme.heavy
        color: Theme.inkOnColor
      }
    }
  }
  Parts {
    id: pictures
    parts: parent.pictures
    Picture {
      readonly property string name: pictures.names[index] ?? ""
      readonly property var place: parts.placeOf(name)
      x: Places.x(place, parent.width)
      y: Places.y(place, parent.height)
      width: place.width
      height: place.height
      scale: place.letters ? Math.min(parts.growth(place.letters), (parent.width + Theme.gapM - Math.max(0, x)) / width) : 1
      transformOrigin: parts.origins[3 * place.down + 2 * place.across]
      visible: name !== "Rarity" || !parts.isCrowded
      key: pictures.parts[name] ?? ""
      fillMode: Picture.Fit
    }
  }
  Parts {
    id: texts
    parts: parent.texts
    Label {
      readonly property string name: texts.names[index] ?? ""
      objectName: name
      readonly property var place: parts.placeOf(name)
      readonly property real letters: parts.isLong ? Theme.sizeLarge : Theme.sizeTitle
      readonly property string edge: texts.parts[name]?.Outline ?? ""
      visible: !(name in (parts.signs ?? {}))  // which has it on its plate
      x: Places.x(place, parent.width) + place.across * (place.width - width)
      y: Places.y(place, parent.height)
      width: scale > 1 ? Math.min(implicitWidth, 1.25 * parent.width / scale) : place.width
      height: place.height
      scale: parts.growth(letters)
      transformOrigin: parts.origins[3 * place.down + 2 * place.across]
      text: parts.told(texts.parts[name]?.Text ?? "")
      size: letters
      weight: Theme.heavy
      lineHeight: 0.9
      align: place.across ? Label.Right : Label.Left
      verticalAlign: place.down ? Label.Bottom : Label.Top
      effect: edge
      color: edge === "white" ? Theme.ink : Theme.inkOnColor
    }
  }
}
