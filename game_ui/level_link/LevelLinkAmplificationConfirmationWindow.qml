import QtQuick
import Game
import "../kit"

ModalWindow {
  frame: vm.Frame
  size: ModalWindow.SmallWide
  okTone: "warm"
  onPressed: button => button === ModalWindow.Ok ? act("StartAmplification") : act("Press", button)

  Lead { id: lead; text: "レベルリンクが上限に到達しました！\n素材を使って、リンクレベルをさらに増幅できます。" }
  Row {
    id: arrows
    property int front: 0
    anchors { top: lead.bottom; bottom: note.top; horizontalCenter: parent.horizontalCenter }
    spacing: Theme.gapL
    Repeater {
      model: 5
      Icon {
        required property int index
        anchors.verticalCenter: parent.verticalCenter
        name: "forward"
        size: Theme.sizeDisplay
        color: Theme.tropicalOrange
        opacity: index === arrows.front ? 1 : 0.3
        Behavior on opacity { NumberAnimation { duration: Theme.brisk } }
      }
    }
    Timer { interval: 200; repeat: true; running: arrows.visible && Player.isHere; onTriggered: arrows.front = (arrows.front + 1) % 5 }
  }
  Label {
    id: note
    anchors.bottom: parent.bottom
    width: parent.width
    align: Label.Center
    wrap: true
    text: "増幅を開始すると、リンクレベルはリーダーのレベルに左右されなくなります"
    size: Theme.sizeSmall
    color: Theme.inkSoft
  }
}
