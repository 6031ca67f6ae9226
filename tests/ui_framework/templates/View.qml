import QtQuick
import Game

Touch {
  width: 1920; height: 1080
  Touch { objectName: "open"; x: 100; y: 100; width: 100; height: 100; onClicked: act("Open") }
  Touch { objectName: "yes"; x: 300; y: 100; width: 100; height: 100; onClicked: act("Answer", vm.Offer) }
}
