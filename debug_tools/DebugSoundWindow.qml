import QtQuick
import Game
import "../game_ui/kit"

ModalWindow {
  id: window
  title: "BGM確認"
  size: ModalWindow.Large
  okText: ""
  cancelText: "閉じる"
  onCancel: act("Close")

  List {
    id: tracks
    anchors { left: parent.left; top: parent.top; bottom: parent.bottom }
    width: parent.width * 0.5
    rows: vm.Sounds
    delegate: Card {
      id: card
      required property var row
      required property int index
      objectName: "track"
      width: tracks.width
      height: Theme.touchLarge + Theme.gapL
      selected: row.IsSelected
      onClicked: act("Select", index)
      Picture { id: cover; anchors { left: parent.left; leftMargin: Theme.gapM; verticalCenter: parent.verticalCenter } width: Theme.touchLarge; height: width; radius: Theme.radiusS; key: card.row.Cover }
      Label { id: name; anchors { left: cover.right; leftMargin: Theme.gapM; right: time.left; top: cover.top } text: card.row.Name; size: Theme.sizeText; weight: Theme.bold }
      Label { anchors { left: name.left; bottom: cover.bottom } text: card.row.AssetText; size: Theme.sizeNote; color: Theme.inkSoft }
      Label { id: time; anchors { right: parent.right; rightMargin: Theme.gapL; verticalCenter: parent.verticalCenter } text: card.row.TrackLengthText; size: Theme.sizeSmall; color: Theme.inkSoft }
    }
  }
  Column {
    visible: vm.Playing.Name !== ""
    anchors { left: tracks.right; right: parent.right; verticalCenter: parent.verticalCenter; leftMargin: Theme.gapXXL }
    spacing: Theme.gapL
    Picture { anchors.horizontalCenter: parent.horizontalCenter; width: 2 * Theme.card - Theme.gapXL; height: width; radius: Theme.radiusL; key: vm.Playing.Cover }
    Label { objectName: "nameText"; width: parent.width; align: Label.Center; text: vm.Playing.Name; size: Theme.sizeTitle; weight: Theme.heavy }
    Slider { id: slider; width: parent.width; to: Math.max(1, vm.Playing.Length); value: vm.Position; onReleased: value => act("Play", value) }
    Row {
      anchors.horizontalCenter: parent.horizontalCenter
      Button { objectName: "playButton"; visible: !vm.IsPlaying; icon: "play"; text: "再生"; onClicked: act("Play", Math.round(slider.value)) }
      Button { objectName: "stopButton"; visible: vm.IsPlaying; tone: "plain"; icon: "stop"; text: "停止"; onClicked: act("Stop") }
    }
  }
}
