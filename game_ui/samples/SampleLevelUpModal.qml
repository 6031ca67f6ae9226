import QtQuick
import Game
import "../kit"

SampleModal {
  Effect { anchors.centerIn: parent; key: "VE/schoollevel/sub"; visible: vm.PlayEffect }
}
