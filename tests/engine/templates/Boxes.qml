import QtQuick
import Game

Item {
  anchors.fill: parent
  Rectangle { anchors.fill: parent; color: "white" }
  Box {
    x: 100; y: 100; width: 200; height: 110
    radius: 40; round: Box.Top
    color: "red"; colorTo: "blue"; edge: 10; edgeColor: "lime"
    lift: 20; shadow: "black"
  }
  Box { x: 400; y: 100; width: 100; height: 100; radius: 20; round: Box.Bottom; color: "red" }
}
