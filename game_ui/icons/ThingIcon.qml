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
  property real surroundings: 1    // the scale of what it stands in
  readonly property real zoom: card.scale * surroundings    // how large it is on the screen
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

    Item {
      anchors.fill: parent
      scale: thing.face.Frame && !thing.face.Tilt ? 0.98 : 1  // its edges lie under the frame

      Picture {
        anchors.fill: parent
        key: thing.face.Background ?? ""
        fillMode: thing.face.IsScene ? Picture.Crop : Picture.Stretch
        radius: thing.face.Radius ?? 0
      }
      Illustration {
        id: first
        anchors { centerIn: parent; horizontalCenterOffset: thing.face.SecondPicture ? -width / 2 : 0 }
        key: thing.face.Picture ?? ""
        shape: thing.face.PictureShape ?? ""
        radius: thing.face.IsRound ? width / 2 : thing.face.Radius ?? 0
        rotation: thing.face.Tilt ?? 0
      }
      Loader {
        anchors.fill: parent
        active: !!(thing.face.SecondPicture || thing.face.HasHologram)
        sourceComponent: Item {
          Illustration {
            x: first.x + first.width
            y: first.y
            key: thing.face.SecondPicture ?? ""
            shape: first.shape
            radius: first.radius
          }
          Hologram { anchors.fill: parent; visible: thing.face.HasHologram ?? false; radius: first.radius }
        }
      }
    }
    Picture { anchors.fill: parent; key: thing.face.Frame ?? "" }
    Picture { anchors.centerIn: parent; key: thing.face.FrameDecoration ?? ""; rotation: first.rotation }
    IconParts {
      anchors.fill: parent
      signs: thing.face.Signs
      pictures: thing.face.Pictures
      texts: thing.face.Texts
      zoom: thing.zoom
    }
    Loader {
      anchors.fill: parent
      active: !!thing.face.Overlay
      sourceComponent: IconOverlay { state: thing.face.Overlay; radius: thing.face.IsRound ? card.width / 2 : thing.face.Radius; zoom: thing.zoom }
    }
  }
}
