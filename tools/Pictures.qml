import QtQuick

// The picture at the head of the README: places of the game, as a walk has painted them.
Rectangle {
  anchors.fill: parent
  Grid {
    id: grid
    readonly property real gap: 8
    anchors.fill: parent
    columns: 3
    spacing: gap
    Repeater {
      model: ["home", "battle", "story_104", "map_battle", "gacha_card", "student"]
      Image {
        width: (grid.width - 2 * grid.gap) / 3
        height: (grid.height - grid.gap) / 2
        source: "../build/pictures/" + modelData + ".png"
        mipmap: true
      }
    }
  }
}
