import QtQuick
import Game
import "../../game_ui/kit"

// The world of a battle, and the faces of those who fight in it.
Item {
  property string component: "BattleStage"
  anchors.fill: parent

  Rectangle {
    anchors.fill: parent
    gradient: Gradient {
      GradientStop { position: 0; color: Theme.skyTop }
      GradientStop { position: 0.5; color: Theme.skyBottom }
    }
  }
  Item { objectName: "world"; property string component: "World"; anchors.fill: parent; clip: true }
  // Whoever acts looks in for a moment, beside the field and behind its numbers.
  Item {
    objectName: "minimizedCockpit"
    x: 130
    y: parent.height * 0.5 - height / 2
    width: 300
    height: 300
    visible: false
    Item {
      anchors.fill: parent
      layer.enabled: true
      layer.effect: Filter { radius: Theme.roundEnds }
      Rectangle {
        anchors.fill: parent
        gradient: Gradient {
          GradientStop { position: 0; color: Theme.skyTop }
          GradientStop { position: 1; color: Theme.paper }
        }
      }
      Item { objectName: "place"; x: parent.width / 2; y: parent.height * 0.54; scale: 0.8 }
    }
    Rectangle { anchors.fill: parent; radius: width / 2; color: Theme.transparent; border { width: 8; color: Theme.paper } }
  }
  Item { objectName: "texts"; property string component: "World"; anchors.fill: parent; clip: true }
  Item {
    id: lens
    objectName: "lens"
    anchors.fill: parent
    visible: false
    component Edge: Rectangle {
      width: lens.width
      height: lens.height * 0.14
      gradient: Gradient {
        GradientStop { position: 0; color: Qt.alpha(Theme.phoneTo, 0.2) }
        GradientStop { position: 1; color: Qt.alpha(Theme.phoneTo, 0) }
      }
    }
    Edge {}
    Edge { anchors.bottom: parent.bottom; rotation: 180 }
  }
  Rectangle { objectName: "fade"; anchors.fill: parent; color: Theme.dark; visible: false }
  Item { objectName: "backdrop"; anchors.fill: parent }  // of the result

  // The cockpit view: up to three faces, side by side.
  Item {
    id: cockpits
    objectName: "cockpitBackground"
    property int count: 3
    property bool glides: false
    anchors.fill: parent
    visible: false
    Repeater {
      model: 3
      Item {
        id: panel
        required property int index
        objectName: "cockpit"
        property int slot: index
        property string mark
        property string scenery
        readonly property var marks: ({
          dead: { text: "リタイア", tone: "plain" },
          emergency: { text: "ピンチ！", tone: "danger" },
          control: { text: "うごけない", tone: "warm" }
        })
        width: cockpits.width / cockpits.count
        height: cockpits.height
        x: slot * width
        visible: false
        clip: true
        Behavior on width { enabled: cockpits.glides; NumberAnimation { duration: 200; easing.type: Easing.OutQuad } }
        Behavior on x { enabled: cockpits.glides; NumberAnimation { duration: 200; easing.type: Easing.OutQuad } }
        Rectangle { anchors.fill: parent; color: Theme.paper }
        Rectangle {  // the place where she is at home
          anchors { fill: parent; leftMargin: Theme.gapXS; rightMargin: Theme.gapXS }
          color: Theme.cockpits[panel.index]
          Picture { anchors.fill: parent; fillMode: Picture.Crop; key: cockpits.visible ? panel.scenery : "" }
          Rectangle {
            anchors.fill: parent
            gradient: Gradient {
              GradientStop { position: 0; color: Qt.alpha(Theme.cockpits[panel.index], 0.7) }
              GradientStop { position: 0.6; color: Qt.alpha(Theme.cockpits[panel.index], 0.25) }
              GradientStop { position: 1; color: Qt.alpha(Theme.paper, 0.5) }
            }
          }
        }
        Item { objectName: "place"; x: parent.width / 2; y: parent.height * 0.46; scale: 1.5 }
        Tag {
          anchors.horizontalCenter: parent.horizontalCenter
          y: parent.height * 0.68
          scale: 1.6
          strong: true
          visible: panel.mark !== ""
          text: visible ? panel.marks[panel.mark].text : ""
          tone: visible ? panel.marks[panel.mark].tone : "primary"
        }
      }
    }
    Rectangle { objectName: "damageLight"; anchors.fill: parent; color: Theme.hurt; opacity: 0 }
    Rectangle { objectName: "healLight"; anchors.fill: parent; color: Theme.cured; opacity: 0 }
  }
  Item {
    objectName: "cockpitResultLayer"
    anchors.fill: parent
    visible: false
    Item { objectName: "place"; x: parent.width * 0.25; y: parent.height * 0.5; scale: 1.7 }
  }
}
