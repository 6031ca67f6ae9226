import QtQuick
import Game
import "../kit"

// A flag on its mast in the school yard. It flies the higher the stronger the spirit is that it stands for.
Touch {
  id: flag
  property var actuator
  property bool selected: false
  property int turn: 0
  readonly property color cloth: Theme.natures[actuator.Type] ?? Theme.azure
  readonly property real side: Math.min(width - Theme.gapL, Theme.card)

  Box {    // the mast, on its stone
    id: mast
    x: (parent.width - flag.side) / 2
    y: Theme.gapM
    width: Theme.gapS + Theme.gapXS
    height: foot.y - y + Theme.gapS
    radius: Theme.roundEnds
    color: Theme.metal
    colorTo: Theme.metalTo
    across: true
    lift: Theme.liftLow
    shadow: Theme.shade
    Box { anchors { horizontalCenter: parent.horizontalCenter; verticalCenter: parent.top } width: Theme.gapL; height: width; radius: width / 2; color: Theme.gold.top; colorTo: Theme.gold.bottom }
  }
  Box {
    id: foot
    anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom }
    width: parent.width - Theme.gapM
    height: Theme.touchSmall
    radius: Theme.radiusM
    color: flag.selected ? Theme.tones.primary.top : Theme.paper
    colorTo: flag.selected ? Theme.tones.primary.bottom : Theme.paperTo
    lift: flag.hovered ? Theme.liftCard : Theme.liftLow
    shadow: Theme.shade
    Label {
      anchors { fill: parent; leftMargin: Theme.gapS; rightMargin: Theme.gapS }
      align: Label.Center
      text: flag.actuator.Name
      size: Theme.sizeSmall
      weight: Theme.bold
      color: flag.selected ? Theme.inkOnColor : Theme.ink
    }
  }

  Item {
    id: hoist
    readonly property real free: foot.y - mast.y - height - Theme.gapXL
    x: mast.x + mast.width
    y: mast.y + Theme.gapL + free * (1 - Math.sqrt(flag.actuator.Rise))  // the first levels are seen, too
    width: flag.side - mast.width
    height: flag.side * 1.25
    scale: flag.pressed ? 0.96 : 1
    Behavior on y { NumberAnimation { duration: 2 * Theme.slow; easing.type: Easing.InOutCubic } }
    Behavior on scale { NumberAnimation { duration: Theme.quick } }

    Item {
      id: wind
      anchors.fill: parent
      transformOrigin: Item.TopLeft
      Lively on rotation {
        shown: flag.visible
        NumberAnimation { to: -2.2; duration: 1900 + 170 * flag.turn; easing.type: Easing.InOutSine }
        NumberAnimation { to: 1.4; duration: 1700 + 130 * flag.turn; easing.type: Easing.InOutSine }
      }
      Box {
        anchors.fill: parent
        radius: Theme.radiusS
        across: true
        color: Qt.darker(flag.cloth, 1.12)
        colorTo: Qt.lighter(flag.cloth, 1.16)
        border: flag.selected ? Theme.edge : Theme.frame
        borderColor: flag.selected ? Theme.gold.top : Theme.paper
        lift: flag.selected ? Theme.liftCard : Theme.liftLow
        shadow: Theme.shade
      }
      Box {
        id: disc
        anchors { horizontalCenter: parent.horizontalCenter; top: parent.top; topMargin: parent.height * 0.12 }
        width: parent.width * 0.62
        height: width
        radius: width / 2
        color: Theme.glass
        Picture { anchors.centerIn: parent; width: parent.width * 0.8; height: width; key: flag.actuator.Picture }
      }
      Label {
        objectName: "levelText"
        anchors { left: parent.left; right: parent.right; top: disc.bottom; bottom: parent.bottom; margins: Theme.gapS }
        align: Label.Center
        text: "Lv." + flag.actuator.Level
        size: Theme.sizeLarge
        weight: Theme.heavy
        color: Theme.ink
      }
    }
    Badge { anchors { right: parent.right; top: parent.top; margins: -Theme.gapS } text: flag.actuator.CanLevelUp ? "!" : "" }
  }
}
