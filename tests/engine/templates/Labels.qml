import QtQuick
import Game

Rectangle {
    width: 1920
    height: 1080
    Label { objectName: "paragraph"; width: 300; wrap: true; size: 30 }
    Label { objectName: "name"; y: 300; width: 200; size: 30 }
    Label { objectName: "running"; y: 400; width: 200; size: 30; overflow: Label.Marquee; text: "幅におさまらない名前" }
    Label { objectName: "once"; y: 450; width: 200; size: 30; overflow: Label.MarqueeOnce; text: "幅におさまらない名前" }
    Label { objectName: "sharp"; x: 900; size: 30; effect: "blue" }
}
