import QtQuick
import "../kit"

Item {
  anchors.fill: parent
  Page { CharacterSheet { anchors.fill: parent } }
  NewRarity { show: vm.Info.NewRarity; figure: vm.Figure }
}
