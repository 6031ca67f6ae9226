import QtQuick
import Game
import "../../game_ui/kit"

// A tug-of-war between both sides' health. The marks at its ends are those who still stand.
Item {
  id: bar
  property var teams
  property var players
  property var enemies
  height: 44

  Box {
    anchors { fill: parent; topMargin: Theme.gapS; bottomMargin: Theme.gapM }
    radius: Theme.roundEnds
    color: Theme.paper
    lift: Theme.liftLow
    shadow: Theme.shade
    Item {
      anchors { fill: parent; margins: Theme.gapXS }
      visible: bar.teams.IsActive
      Box {
        anchors.fill: parent
        radius: Theme.roundEnds
        color: Theme.tones.danger.top
        colorTo: Theme.tones.danger.bottom
        shine: 0.4
      }
      Box {
        id: left
        width: parent.width * bar.teams.Left
        height: parent.height
        radius: Theme.roundEnds
        color: Theme.tones.primary.top
        colorTo: Theme.tones.primary.bottom
        shine: 0.4
        Behavior on width { NumberAnimation { duration: 100 } }
      }
      Box {
        anchors { horizontalCenter: left.right; horizontalCenterOffset: -6; verticalCenter: parent.verticalCenter }
        width: 34
        height: 34
        radius: Theme.roundEnds
        color: Theme.paper
        lift: Theme.liftLow
        shadow: Theme.shade
        Icon { anchors.centerIn: parent; name: "bolt"; size: Theme.sizeSmall; color: Theme.tropicalOrange }
      }
    }
    Label { anchors.centerIn: parent; visible: !bar.teams.IsActive; text: "スコアアタック"; size: Theme.sizeNote; weight: Theme.bold; color: Theme.tones.warm.deep }
  }
  component Marks: Row {
    property var side
    property color tone
    spacing: Theme.gapXS
    Repeater {
      model: side
      Rectangle {
        required property var row
        width: 14
        height: 14
        radius: Theme.gapS
        color: row.IsDead ? Theme.spanishGray : tone
        scale: row.IsDead ? 0.7 : 1
        border { width: 2; color: Theme.paper }
        Behavior on scale { NumberAnimation { duration: Theme.slow; easing.type: Theme.settle } }
      }
    }
  }
  Marks { anchors { left: parent.left; leftMargin: Theme.gapM; bottom: parent.bottom; bottomMargin: -4 } side: bar.players; tone: Theme.azure }
  Marks { anchors { right: parent.right; rightMargin: Theme.gapM; bottom: parent.bottom; bottomMargin: -4 } side: bar.enemies; tone: Theme.cherryRed }
}
