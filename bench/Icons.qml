import QtQuick
import "../game_ui/kit"
import "../game_ui/icons"

Grid {
  width: 1760
  height: 900
  rows: vm.Icons
  delegate: IconCard {
    required property var row
    icon: row
  }
}
