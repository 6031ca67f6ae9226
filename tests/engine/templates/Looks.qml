import QtQuick
import Game

// Two pixels, red and half transparent blue, drawn in squares of 100 units.
Item {
  component Square: Picture { width: 100; height: 100; key: "redBlue" }
  Square {}
  Square { x: 100; mirrored: true }
  Square { x: 200; region: Qt.rect(0, 0, 0.5, 1) }
  Square { x: 300; height: 50; region: Qt.rect(0, 0, 0.5, 1); radius: 50 }
  Square { x: 400; region: Qt.rect(0, 0, 0.5, 1); grey: 1 }
  Square { x: 500; region: Qt.rect(0, 0, 0.5, 1); tint: "#800000" }
  Square { x: 600; region: Qt.rect(0, 0, 0.5, 1); amount: 0.3; amountFrom: Picture.Bottom }
  Square { x: 700; region: Qt.rect(0, 0, 0.5, 1); amount: 0.25; amountFrom: Picture.Clockwise }
  Square { x: 800; fillMode: Picture.Fit }
  Square { x: 900; borders: [1, 0, 0, 0] }
  Item {
    x: 1000; width: 100; height: 100
    layer.enabled: true
    layer.effect: Filter { radius: 50 }
    Rectangle { width: 100; height: 50; color: "red" }
    Rectangle { y: 50; width: 100; height: 50; color: "blue" }
  }
  Square { x: 1100; fillMode: Picture.Crop; center: Qt.point(1, 0.5) }
  Square { x: 1200; placement: "frame" }
}
