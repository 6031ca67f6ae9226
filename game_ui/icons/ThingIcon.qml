import QtQuick
import Game
import "../kit"

// Anything that the game can give or own, from an `IconArgs` that a controller publishes:
//
//   ThingIcon { icon: row.Icon }
//
// Its size is that of its shape, usually 188x188; in another one it keeps its proportions. It takes no touches:
// `IconCard` does.
Item {
  id: thing
  property var icon
  readonly property var face: icon ?? ({ Shape: "188x188" })
  readonly property var sides: face.Shape.split("x").map(Number)

  implicitWidth: sides[0]
  implicitHeight: sides[1]

  Item {
    id: card
    anchors.centerIn: parent
    width: thing.sides[0]
    height: thing.sides[1]
    scale: Math.min(thing.width / width, thing.height / height)

    Picture {
      anchors.fill: parent
      key: thing.face.Background ?? ""
      fillMode: thing.face.IsScene ? Picture.Crop : Picture.Stretch
      radius: thing.face.Radius ?? 0
    }
    Row {
      anchors.centerIn: parent
      rotation: thing.face.Tilt ?? 0
      Repeater {
        model: thing.face.Illusts
        Illustration {
          key: modelData
          shape: thing.face.IllustShape
          radius: thing.face.IsRound ? width / 2 : thing.face.Radius
        }
      }
    }
    Picture {
      anchors.centerIn: parent
      key: thing.face.Picture ?? ""
      width: thing.face.PictureFills ? card.width : thing.face.PictureSide || implicitWidth
      height: thing.face.PictureFills ? card.height : thing.face.PictureSide || implicitHeight
      fillMode: Picture.Crop
      radius: thing.face.IsRound ? width / 2 : thing.face.Radius ?? 0
    }
    Loader {
      anchors.fill: parent
      active: thing.face.HasHologram ?? false
      sourceComponent: Hologram { radius: thing.face.Radius }
    }
    Picture { anchors.fill: parent; key: thing.face.Frame ?? "" }
    Picture { anchors.centerIn: parent; key: thing.face.FrameDecoration ?? ""; rotation: thing.face.Tilt ?? 0 }
    IconParts {
      anchors.fill: parent
      signs: thing.face.Signs
      pictures: thing.face.Pictures
      texts: thing.face.Texts
      textScale: Math.min(1.25, Math.max(1, 0.6 / card.scale))
    }
    Loader {
      anchors.fill: parent
      active: !!thing.face.Overlay
      sourceComponent: IconOverlay { state: thing.face.Overlay; radius: thing.face.Radius }
    }
  }
}
