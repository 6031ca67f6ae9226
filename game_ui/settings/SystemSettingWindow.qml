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
  component Volume: Line {
    id: volume
    property string name
    property int amount
    property bool muted
    Row {
      anchors { right: parent.right; verticalCenter: parent.verticalCenter }
      spacing: Theme.gapL
      Slider { anchors.verticalCenter: parent.verticalCenter; width: 420; value: volume.amount; interactable: !volume.muted; onMoved: value => act("Change", "Sound", volume.name + "Volume", value) }
      Toggle { anchors.verticalCenter: parent.verticalCenter; checked: !volume.muted; onClicked: act("Change", "Sound", volume.name + "Mute", !volume.muted) }
    }
  }
  component Switch: Line {
    id: choice
    property string group
    property string name
    property bool on
    Toggle { anchors { right: parent.right; verticalCenter: parent.verticalCenter } checked: choice.on; onClicked: act("Change", choice.group, choice.name, !choice.on) }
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
    anchors { top: pages.bottom; topMargin: Theme.gapM; left: parent.left; right: parent.right; bottom: parent.bottom }
    Column {
      width: parent.width
      visible: vm.Shown === 1
      Choice { text: "画質"; note: "動作が重いときは「軽量」をお試しください"; group: "System"; name: "QualityLevel"; rows: ["軽量", "高画質"]; value: vm.System.QualityLevel }
      Choice { text: "スキル演出"; group: "System"; name: "SkillMovieCut"; rows: ["毎回", "1日1回"]; value: vm.System.SkillMovieCut }
    }
    Column {
      width: parent.width
      visible: vm.Shown === 2
      Switch { text: "すべての音を消す"; group: "Sound"; name: "AllMute"; on: vm.Sound.AllMute }
      Volume { text: "BGM"; name: "Bgm"; amount: vm.Sound.BgmVolume; muted: vm.Sound.BgmMute }
      Volume { text: "SE"; name: "Se"; amount: vm.Sound.SeVolume; muted: vm.Sound.SeMute }
      Volume { text: "ボイス"; name: "Voice"; amount: vm.Sound.VoiceVolume; muted: vm.Sound.VoiceMute }
    }
    Column {
      width: parent.width
      visible: vm.Shown === 4
      Choice { text: "文字の速さ"; group: "Scenario"; name: "ScenarioTextSpeed"; rows: ["おそい", "ふつう", "はやい", "一瞬"]; first: 1; value: vm.Scenario.ScenarioTextSpeed }
      Choice { text: "文字の背景"; group: "Scenario"; name: "ScenarioBackgroundAlpha"; rows: ["うすい", "ふつう", "こい"]; first: 1; value: vm.Scenario.ScenarioBackgroundAlpha }
      Switch { text: "ボイスのダウンロード"; group: "Scenario"; name: "ScenarioVoiceDownload"; on: vm.Scenario.ScenarioVoiceDownload }
      Item { width: 1; height: Theme.gapL }
      Box {
        width: parent.width
        height: 150
        radius: Theme.radiusM
        color: Theme.skyTop
        colorTo: Theme.tones.good.top
        Box { anchors.fill: parent; radius: Theme.radiusM; color: Theme.black; opacity: vm.PreviewOpacity }
        TypedText {
          objectName: "preview"
          anchors { fill: parent; margins: Theme.gapL }
          line: vm.Preview
          size: Theme.sizeLarge
          weight: Theme.bold
          color: Theme.inkOnColor
          effect: "shadow"
        }
      }
    }
    Column {
      width: parent.width
      visible: vm.Shown === 8
      Switch { text: "放置探索の完了"; group: "Notification"; name: "NotificationActivityComplete"; on: vm.Notification.NotificationActivityComplete }
      Switch { text: "お仕事の完了"; group: "Notification"; name: "NotificationWorkCompleted"; on: vm.Notification.NotificationWorkCompleted }
      Switch { text: "しばらく会えていないとき"; group: "Notification"; name: "NotificationNotLogIn"; on: vm.Notification.NotificationNotLogIn }
      Switch { text: "デイリーミッションが残っているとき"; group: "Notification"; name: "NotificationDailyMissionNotCompleted"; on: vm.Notification.NotificationDailyMissionNotCompleted }
    }
  }
}
