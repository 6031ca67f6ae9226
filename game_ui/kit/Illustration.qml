import QtQuick
import Game

// An illustration of a student, a memory or a machine in a frame of one of these shapes: 116x116, 188x188, 188x240,
// 180x512, 188x512, 300x144, 300x168, 300x188, 360x640. The picture's file may say how it lies there; otherwise it fills
// the frame, around the face. Without a shape it is as large as its pixels.
Picture {
  property string shape: "188x188"
  readonly property var sides: shape.split("x").map(Number)
  readonly property var faces: ({ ICS: Qt.point(0.5, 0.62), ICV: Qt.point(0.5, 0.3) })
  width: sides[0] || implicitWidth
  height: sides[1] || implicitHeight
  radius: Theme.radiusS
  fillMode: Picture.Crop
  center: faces[key.slice(0, 3)] ?? Qt.point(0.5, 0.5)
  placement: shape
}
