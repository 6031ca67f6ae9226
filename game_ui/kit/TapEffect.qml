import QtQuick
import Game

// A little ring and sparks wherever the player touches the screen.
Item {
  id: effect
  property string component: "Click"
  anchors.fill: parent
  function show(x, y) {
    for (let i = 0; i < pool.count; ++i) {
      let spark = pool.itemAt(i)
      if (!spark.visible) return spark.pop(x, y)
    }
  }
  Repeater {
    id: pool
    model: 10
    Item {
      id: spark
      visible: false
      function pop(x, y) {
        spark.x = x
        spark.y = y
        popping.restart()
      }
      property real part: 0
      SequentialAnimation {
        id: popping
        PropertyAction { target: spark; property: "visible"; value: true }
        NumberAnimation { target: spark; property: "part"; from: 0; to: 1; duration: Theme.slow; easing.type: Theme.settle }
        PropertyAction { target: spark; property: "visible"; value: false }
      }
      Box {
        objectName: "spark"
        anchors.centerIn: parent
        width: Theme.touchLarge * spark.part
        height: width
        radius: Theme.roundEnds
        border: Theme.edge * (1 - spark.part)
        borderColor: Theme.brightSkyBlue
        opacity: 1 - spark.part
      }
      Repeater {
        model: 5
        Icon {
          required property int index
          readonly property real angle: 2 * Math.PI * index / 5
          x: Math.sin(angle) * Theme.touchSmall * spark.part - width / 2
          y: -Math.cos(angle) * Theme.touchSmall * spark.part - height / 2
          name: "star"
          size: Theme.sizeNote
          color: index % 2 ? Theme.brightPink : Theme.brightOrange
          scale: 1 - spark.part
          rotation: 180 * spark.part
        }
      }
    }
  }
}
