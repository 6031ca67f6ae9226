import QtQuick
import Game
import "../kit"

// With voices, or without? It says how much is still to be fetched for them.
ModalWindow {
  id: modal
  readonly property var model: vm.Model
  frame: vm.Frame
  okReady: model.IsReady
  onPressed: button => act("Press", button)

  Column {
    anchors { left: parent.left; right: parent.right; verticalCenter: parent.verticalCenter }
    anchors.verticalCenterOffset: -again.height / 2
    spacing: Theme.gapL
    Lead { text: "ボイス付きで再生しますか？" }
    Box {
      width: parent.width
      height: Theme.touchLarge
      radius: Theme.radiusM
      color: modal.model.Trouble ? Theme.tones.danger.pale : Theme.desk
      Label {
        objectName: "downloadSizeText"
        anchors { fill: parent; leftMargin: Theme.gapL; rightMargin: Theme.gapL }
        visible: modal.model.Share < 0
        align: Label.Center
        text: modal.model.Trouble || (modal.model.Size ? "ダウンロードサイズ：" + modal.model.Size : "ボイスの容量を確認しています…")
        weight: Theme.bold
        color: modal.model.Trouble ? Theme.tones.danger.deep : Theme.ink
      }
      ProgressBar {
        anchors.centerIn: parent
        width: parent.width - 2 * Theme.gapXL
        visible: modal.model.Share >= 0
        amount: modal.model.Share
        text: Math.floor(100 * Math.max(0, modal.model.Share)) + "%"
      }
    }
  }
  CheckBox {
    id: again
    objectName: "doNotShowToggleButton"
    anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom }
    text: "次回から表示しない"
    checked: vm.DoNotShow
    onClicked: act("SwitchDoNotShow")
  }
}
