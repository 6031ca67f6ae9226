import QtQuick

// A button of a menu, as `feature_buttons.h` describes it, with the lock that springs open over it:
//
//   Flow {
//     objectName: "menuButtons"
//     Repeater { model: vm.Buttons; FeatureTile { onClicked: act("MoveTo", index) } }
//   }
Tile {
  required property var modelData
  required property int index
  objectName: "feature"
  icon: modelData.Icon
  text: modelData.Text
  locked: modelData.LockMessage !== ""
  badge: modelData.HasBadge ? "!" : ""
  UnlockEffect { objectName: "unlock" }
}
