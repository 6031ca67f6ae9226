import QtQuick
import Game
import "../kit"

// Introduces students whom the player has received, one after the other.
Item {
  anchors.fill: parent
  Backdrop { color: Theme.cover; visible: vm.HasShade && !vm.BioOnScreen }
  StudentEntrance { objectName: "entrance"; student: vm.Student; onClicked: act("Student.Touch") }
  StudentCard { objectName: "studentCard"; student: vm.Student; onClicked: act("Student.Touch"); onSkipped: act("Student.Skip") }
}
