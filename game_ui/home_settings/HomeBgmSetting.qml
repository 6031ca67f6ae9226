import QtQuick
import Game
import "../kit"

// A record player, and the records that can lie on it.
DetailPage {
  id: page
  share: 0.48
  figure: [
    Item {
      id: player
      anchors { horizontalCenter: parent.horizontalCenter; top: parent.top; bottom: controls.top; bottomMargin: Theme.gapL }
      width: parent.width
      Disc {
        id: disc
        objectName: "trackImage"
        anchors.centerIn: parent
        width: Math.min(parent.height, parent.width * 0.8) - Theme.gapL
        picture: vm.Selected.Picture
        turns: vm.IsPlaying
      }
      Item {    // the arm lies on the record while it plays
        x: disc.x + disc.width * 0.98
        y: disc.y + disc.height * 0.06
        rotation: vm.IsPlaying ? 24 : 4
        Behavior on rotation { NumberAnimation { duration: Theme.slow; easing.type: Easing.InOutQuad } }
        Box { x: -Theme.gapS; y: 0; width: Theme.gapM; height: disc.height * 0.62; radius: Theme.roundEnds; color: Theme.metal; colorTo: Theme.metalTo; lift: Theme.liftLow; shadow: Theme.shade }
        Box { x: -Theme.gapL; y: disc.height * 0.58; width: Theme.sizeHeading; height: Theme.touchSmall; radius: Theme.radiusS; color: Theme.metal; colorTo: Theme.metalTo; lift: Theme.liftLow; shadow: Theme.shade }
        Box { x: -Theme.sizeHeading / 2; y: -Theme.sizeHeading / 2; width: Theme.sizeHeading; height: width; radius: Theme.roundEnds; color: Theme.metal; colorTo: Theme.metalTo; lift: Theme.liftCard; shadow: Theme.shade }
      }
    },
    ColumnPanel {
      id: controls
      anchors { left: parent.left; right: parent.right; bottom: parent.bottom }
      Item {
        width: parent.width
        height: Theme.sizeHeading
        Label { objectName: "trackTitle"; anchors { fill: parent; leftMargin: playing.width; rightMargin: playing.width } align: Label.Center; text: vm.Selected.Title; size: Theme.sizeTitle; weight: Theme.heavy; color: Theme.ink; overflow: Label.Marquee }
        Tag { id: playing; objectName: "playing"; anchors.verticalCenter: parent.verticalCenter; opacity: vm.IsPlaying ? 1 : 0; strong: true; text: "再生中" }
      }
      Row {
        anchors.horizontalCenter: parent.horizontalCenter
        spacing: Theme.gapXL
        IconButton { objectName: "prevButton"; anchors.verticalCenter: parent.verticalCenter; implicitWidth: Theme.touch; icon: "rewind"; onClicked: act("Turn", -1) }
        IconButton { objectName: "playOrStopButton"; implicitWidth: Theme.touchLarge; tone: "primary"; icon: vm.IsPlaying ? "stop" : "play"; onClicked: act("PlayOrStopTrack") }
        IconButton { objectName: "nextButton"; anchors.verticalCenter: parent.verticalCenter; implicitWidth: Theme.touch; icon: "fast"; onClicked: act("Turn", 1) }
      }
      Row {
        id: buttons
        readonly property real share: (width - 2 * spacing) / 3
        width: parent.width
        spacing: Theme.gapM
        Button { objectName: "initialSettingButton"; width: buttons.share; tone: "plain"; text: "初期設定"; onClicked: act("SelectInitialTrack") }
        Button { objectName: "systemSettingsButton"; width: buttons.share; tone: "plain"; icon: "sound"; text: "音量"; onClicked: act("OpenSystemSetting") }
        Button { objectName: "settingButton"; width: buttons.share; text: "設定する"; onClicked: act("Save") }
      }
    }
  ]

  List {
    objectName: "scrollView"
    anchors.fill: parent
    rows: vm.Tracks
    emptyText: "曲がまだありません"
    delegate: Card {
      id: track
      required property var row
      required property int index
      objectName: "track"
      width: ListView.view.width
      height: Theme.touchLarge
      selected: row.IsSelected
      onClicked: act("SelectTrack", index)
      Picture { id: cover; x: Theme.gapM; anchors.verticalCenter: parent.verticalCenter; width: Theme.touchSmall + Theme.gapM; height: width; key: track.row.Picture; fillMode: Picture.Crop; radius: Theme.radiusS }
      Label { anchors { left: cover.right; leftMargin: Theme.gapL; right: marks.left; rightMargin: Theme.gapM; verticalCenter: parent.verticalCenter } text: track.row.Title; size: Theme.sizeText; weight: Theme.bold; color: Theme.ink }
      Row {
        id: marks
        anchors { right: parent.right; rightMargin: Theme.gapL; verticalCenter: parent.verticalCenter }
        spacing: Theme.gapM
        Tag { anchors.verticalCenter: parent.verticalCenter; visible: track.row.IsSetting; tone: "good"; text: "設定中" }
        Row {    // the music, as it plays
          anchors.verticalCenter: parent.verticalCenter
          visible: track.row.IsPlaying
          height: Theme.sizeLarge
          spacing: Theme.gapXS
          Repeater {
            model: [420, 300, 520]
            Box {
              id: bar
              required property int modelData
              anchors.bottom: parent.bottom
              width: Theme.gapS
              height: Theme.gapM
              radius: Theme.roundEnds
              color: Theme.azure
              Lively on height {
                shown: track.row.IsPlaying
                NumberAnimation { to: Theme.sizeLarge; duration: bar.modelData; easing.type: Easing.InOutSine }
                NumberAnimation { to: Theme.gapS; duration: bar.modelData; easing.type: Easing.InOutSine }
              }
            }
          }
        }
        Label { anchors.verticalCenter: parent.verticalCenter; text: track.row.Length; size: Theme.sizeSmall; color: Theme.inkSoft }
      }
    }
  }
}
