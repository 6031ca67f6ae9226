import QtQuick
import Game
import "../kit"

ModalWindow {
  title: "システム設定"
  size: ModalWindow.Medium
  cancelText: "閉じる"
  onCancel: act("Leave")

  component Line: Item {
    id: line
    property string text
    property string note
    default property alias control: room.data
    width: parent.width
    height: Theme.touchLarge
    Column {
      anchors { left: parent.left; leftMargin: Theme.gapM; right: room.left; rightMargin: Theme.gapL; verticalCenter: parent.verticalCenter }
      Label { width: parent.width; text: line.text; weight: Theme.bold; color: Theme.ink }
      Label { width: parent.width; visible: text; text: line.note; size: Theme.sizeNote; color: Theme.inkSoft }
    }
    Item { id: room; anchors { right: parent.right; rightMargin: Theme.gapM } width: parent.width * 0.6; height: parent.height }
    Rectangle { anchors { left: parent.left; right: parent.right; bottom: parent.bottom } height: Theme.lineWidth; color: Theme.line }
  }
  component Sheet: Column {
    property string page
    width: parent.width
    visible: vm.Shown === page
    height: visible ? implicitHeight : 0
  }
  component Volume: Line {
    id: volume
    property string name
    property int amount
    property bool muted
    Row {
      anchors { right: parent.right; verticalCenter: parent.verticalCenter }
      spacing: Theme.gapL
      Slider { anchors.verticalCenter: parent.verticalCenter; width: 420; value: volume.amount; interactable: !volume.muted; onMoved: value => act("Change", "Sound", volume.name + "Volume", value) }
      Toggle { objectName: volume.name + "Mute"; anchors.verticalCenter: parent.verticalCenter; checked: !volume.muted; interactable: !vm.Sound.AllMute; onClicked: act("Change", "Sound", volume.name + "Mute", !volume.muted) }
    }
  }
  component Switch: Line {
    id: choice
    property string group
    property string name
    property bool on
    property bool inverted    // the setting says what is not done
    Toggle {
      objectName: choice.name
      anchors { right: parent.right; verticalCenter: parent.verticalCenter }
      checked: choice.on !== choice.inverted
      onClicked: act("Change", choice.group, choice.name, !choice.on)
    }
  }
  component Reset: Item {
    width: parent.width
    height: Theme.touch + 2 * Theme.gapL
    Button { objectName: "initializationButton"; anchors.centerIn: parent; tone: "plain"; icon: "undo"; text: "初期設定に戻す"; onClicked: act("Reset") }
  }
  component Choice: Line {
    id: several
    property string group
    property string name
    property var rows
    property int first: 0
    property int value
    Tabs {
      anchors { left: parent.left; right: parent.right; verticalCenter: parent.verticalCenter }
      rows: several.rows
      current: several.value - several.first
      onPicked: index => act("Change", several.group, several.name, index + several.first)
    }
  }

  Tabs {
    id: pages
    objectName: "pages"
    anchors { top: parent.top; left: parent.left; right: parent.right }
    visible: rows.count > 1
    height: visible ? implicitHeight : 0
    rows: vm.Pages
    current: vm.Current
    onPicked: index => act("Pick", index)
  }
  Scroll {
    visible: !hours.visible
    topic: vm.Current
    anchors { top: pages.bottom; topMargin: Theme.gapM; left: parent.left; right: parent.right; bottom: parent.bottom }
    Sheet {
      page: "System"
      Choice { text: "画質"; note: "動作が重いときは「軽量」をお試しください"; group: "System"; name: "QualityLevel"; rows: ["軽量", "高画質"]; value: vm.System.QualityLevel }
      Choice { text: "スキル演出"; group: "System"; name: "SkillMovieCut"; rows: ["毎回", "1日1回"]; value: vm.System.SkillMovieCut }
      Line {
        visible: vm.HasInvitations
        text: "サークルからの勧誘"
        Tabs {
          objectName: "invitations"
          anchors { left: parent.left; right: parent.right; verticalCenter: parent.verticalCenter }
          rows: ["受け取る", "受け取らない"]
          current: vm.ReceivesInvitations ? 0 : 1
          onPicked: index => act("ReceiveInvitations", index === 0)
        }
      }
      Reset {}
    }
    Sheet {
      page: "Sound"
      Switch { text: "すべての音を消す"; group: "Sound"; name: "AllMute"; on: vm.Sound.AllMute }
      Volume { text: "BGM"; name: "Bgm"; amount: vm.Sound.BgmVolume; muted: vm.Sound.BgmMute }
      Volume { text: "SE"; name: "Se"; amount: vm.Sound.SeVolume; muted: vm.Sound.SeMute }
      Volume { text: "ボイス"; name: "Voice"; amount: vm.Sound.VoiceVolume; muted: vm.Sound.VoiceMute }
      Reset {}
    }
    Sheet {
      page: "Scenario"
      Choice { text: "文字の速さ"; group: "Scenario"; name: "ScenarioTextSpeed"; rows: ["おそい", "ふつう", "はやい", "一瞬"]; first: 1; value: vm.Scenario.ScenarioTextSpeed }
      Choice { text: "文字の背景"; group: "Scenario"; name: "ScenarioBackgroundAlpha"; rows: ["うすい", "ふつう", "こい"]; first: 1; value: vm.Scenario.ScenarioBackgroundAlpha }
      Switch { text: "ボイスのダウンロード"; group: "Scenario"; name: "ScenarioVoiceDownload"; on: vm.Scenario.ScenarioVoiceDownload }
      Switch { text: "ダウンロード前の確認"; group: "Scenario"; name: "DoNotShowVoiceDownload"; on: vm.Scenario.DoNotShowVoiceDownload; inverted: true }
      Item { width: 1; height: Theme.gapL }
      Box {
        width: parent.width
        height: 2 * Theme.touch
        radius: Theme.radiusM
        color: Theme.skyTop
        colorTo: Theme.tones.good.top
        Picture { anchors.fill: parent; key: vm.PreviewPicture; fillMode: Picture.Crop; radius: Theme.radiusM }
        Box { anchors.fill: parent; radius: Theme.radiusM; color: Theme.black; opacity: vm.PreviewOpacity }
        Row {
          id: speaker
          x: Theme.gapL
          y: Theme.gapM
          spacing: Theme.gapM
          Label { text: "テキスト"; size: Theme.sizeTitle; weight: Theme.heavy; color: Theme.inkOnColor; effect: "shadow" }
          Label { anchors.bottom: parent.bottom; text: "表示テスト"; size: Theme.sizeSmall; weight: Theme.bold; color: Theme.inkOnColor; effect: "shadow" }
        }
        TypedText {
          objectName: "preview"
          anchors { top: speaker.bottom; topMargin: Theme.gapS; left: parent.left; right: parent.right; bottom: parent.bottom; margins: Theme.gapL }
          line: vm.Preview
          size: Theme.sizeLarge
          weight: Theme.bold
          color: Theme.inkOnColor
          effect: "shadow"
        }
      }
    }
    Sheet {
      page: "Notification"
      Switch { text: "採掘の完了"; group: "Notification"; name: "NotificationActivityComplete"; on: vm.Notification.NotificationActivityComplete }
      Switch { text: "課外活動の完了"; group: "Notification"; name: "NotificationWorkCompleted"; on: vm.Notification.NotificationWorkCompleted }
      Switch { text: "しばらく会えていないとき"; group: "Notification"; name: "NotificationNotLogIn"; on: vm.Notification.NotificationNotLogIn }
      Switch { text: "デイリーミッションが残っているとき"; group: "Notification"; name: "NotificationDailyMissionNotCompleted"; on: vm.Notification.NotificationDailyMissionNotCompleted }
      Switch { text: "通知を受け取る時間を決める"; group: "Notification"; name: "NotificationTimeSetting"; on: vm.Notification.NotificationTimeSetting }
      Line {
        text: "通知を受け取る時間"
        Row {
          anchors { right: parent.right; verticalCenter: parent.verticalCenter }
          spacing: Theme.gapM
          component Hour: Button {
            property string name
            objectName: name
            anchors.verticalCenter: parent.verticalCenter
            implicitHeight: Theme.touchSmall
            tone: "plain"
            text: vm.Notification[name] + ":00"
            interactable: vm.Notification.NotificationTimeSetting
            onClicked: hours.name = name
          }
          Hour { name: "NotificationStartTime" }
          Label { anchors.verticalCenter: parent.verticalCenter; text: "～"; color: Theme.inkSoft }
          Hour { name: "NotificationEndTime" }
        }
      }
    }
  }

  Item {    // the hour that is being chosen
    id: hours
    objectName: "hours"
    property string name
    anchors.fill: parent
    visible: name !== "" && vm.Shown === "Notification"
    SectionTitle {
      id: choosing
      width: parent.width
      text: hours.name === "NotificationEndTime" ? "何時まで受け取りますか？" : "何時から受け取りますか？"
      IconButton { objectName: "timeSelectCloseButton"; icon: "close"; onClicked: hours.name = "" }
    }
    Grid {
      id: clock
      anchors { top: choosing.bottom; topMargin: Theme.gapL; left: parent.left; right: parent.right; bottom: parent.bottom }
      cell: Qt.size(Theme.card, Theme.touch)
      rows: 24
      delegate: Button {
        required property int index
        objectName: "hour"
        width: clock.cellWidth
        tone: vm.Notification[hours.name] === index ? "primary" : "plain"
        text: index + ":00"
        onClicked: {
          act("Change", "Notification", hours.name, index)
          hours.name = ""
        }
      }
    }
  }
}
