import QtQuick
import Game
import "../icons"
import "../kit"

// A call: it rings, is taken, and is over. What is said can be read as well as heard.
Item {
  id: call
  readonly property bool isRinging: vm.Type === "IncomingCall"
  readonly property bool isTalking: vm.Type === "Talking"
  readonly property bool hasEnded: vm.Type === "TalkEnds"
  property real air: isTalking ? Theme.gapXXL : Theme.touch    // what is said needs some of it
  Behavior on air { NumberAnimation { duration: Theme.calm; easing.type: Theme.settle } }

  Column {
    id: who
    anchors.horizontalCenter: parent.horizontalCenter
    y: call.air
    spacing: Theme.gapS
    width: parent.width
    Label { objectName: "caller"; width: parent.width; align: Label.Center; text: vm.CharacterName; size: Theme.sizeHeading; weight: Theme.heavy; color: Theme.inkOnColor }
    Label {
      objectName: "timer"
      width: parent.width
      align: Label.Center
      text: call.isRinging ? "着信中…" : call.hasEnded ? "通話終了　" + vm.Timer : vm.Timer
      size: Theme.sizeText
      color: Theme.skyTop
    }
  }

  Item {
    id: face
    anchors { horizontalCenter: parent.horizontalCenter; top: who.bottom; topMargin: call.air }
    width: 2 * Theme.touchLarge + Theme.gapXXL
    height: width
    Repeater {
      model: 3
      Box {
        id: ring
        required property int index
        anchors.fill: parent
        radius: Theme.roundEnds
        border: Theme.frame
        borderColor: Theme.skyTop
        visible: call.isRinging
        SequentialAnimation {
          running: call.isRinging
          loops: Animation.Infinite
          PropertyAction { target: ring; property: "opacity"; value: 0 }
          PauseAnimation { duration: 500 * ring.index }
          ParallelAnimation {
            NumberAnimation { target: ring; property: "scale"; from: 1; to: 1.7; duration: 1500; easing.type: Easing.OutQuad }
            NumberAnimation { target: ring; property: "opacity"; from: 0.7; to: 0; duration: 1500 }
          }
          PauseAnimation { duration: 1000 - 500 * ring.index }
        }
      }
    }
    ThingIcon {
      anchors.fill: parent
      icon: vm.Icon
      rotation: 0
      SequentialAnimation on rotation {
        running: call.isRinging
        loops: Animation.Infinite
        alwaysRunToEnd: true
        NumberAnimation { to: 4; duration: Theme.quick }
        NumberAnimation { to: -4; duration: Theme.brisk }
        NumberAnimation { to: 3; duration: Theme.brisk }
        NumberAnimation { to: 0; duration: Theme.quick }
        PauseAnimation { duration: 1000 }
      }
    }
  }

  Row {
    id: spectrum
    anchors { horizontalCenter: parent.horizontalCenter; top: face.bottom; topMargin: Theme.gapL }
    height: Theme.touchSmall
    spacing: Theme.gapS
    visible: call.isTalking
    Repeater {
      model: 15
      Box {
        required property int index
        readonly property real share: Math.sin((index + 1) / 16 * Math.PI) * (0.6 + 0.4 * Math.cos(index * 2.4))
        anchors.verticalCenter: parent.verticalCenter
        width: Theme.gapS
        height: Theme.gapS + Math.min(1, vm.Loudness * 5) * share * (spectrum.height - Theme.gapS)
        radius: Theme.roundEnds
        color: Theme.brightSkyBlue
        Behavior on height { NumberAnimation { duration: Theme.quick } }
      }
    }
  }
  Box {
    objectName: "subtitle"
    anchors { left: parent.left; right: parent.right; bottom: buttons.top; bottomMargin: Theme.gapL }
    height: words.height + 2 * Theme.gapL
    radius: Theme.radiusL
    color: vm.IsOwnLine ? Theme.tones.primary.bottom : Theme.modestGrayOut
    colorTo: vm.IsOwnLine ? Theme.tones.primary.deep : Theme.modestGrayOut
    visible: call.isTalking && vm.EnableSubtitle
    Label {
      id: words
      x: Theme.gapL
      y: Theme.gapL
      width: parent.width - 2 * Theme.gapL
      wrap: true
      align: Label.Center
      text: vm.Subtitle
      size: Theme.sizeText
      color: Theme.inkOnColor
    }
  }

  component Round: Column {
    id: round
    property alias name: word.text
    property alias icon: face.icon
    property alias tone: face.tone
    property alias isWayBack: face.isWayBack
    signal clicked()
    spacing: Theme.gapS
    IconButton {
      id: face
      objectName: round.objectName + "Button"
      width: Theme.touchLarge
      height: width
      onClicked: round.clicked()
    }
    Label { id: word; anchors.horizontalCenter: parent.horizontalCenter; size: Theme.sizeNote; weight: Theme.bold; color: Theme.inkOnColor }
  }
  Row {
    id: buttons
    anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom; bottomMargin: Theme.gapL }
    spacing: Theme.touch
    Round {
      objectName: "cancel"
      visible: call.isRinging && !vm.DisableCancel
      name: "あとで"
      icon: "close"
      tone: "danger"
      isWayBack: visible
      onClicked: act("Back")
    }
    Round { objectName: "response"; visible: call.isRinging; name: "応答"; icon: "phone"; tone: "good"; onClicked: act("StartTalk") }
    Round {
      objectName: "subtitleSwitch"
      visible: !call.isRinging
      name: "字幕"
      icon: "chat"
      tone: vm.EnableSubtitle ? "primary" : "plain"
      onClicked: act("SwitchSubtitle")
    }
    Round {
      objectName: "volumeSwitch"
      visible: !call.isRinging
      name: "音声"
      icon: vm.EnableTalkVoice ? "sound" : "silent"
      tone: vm.EnableTalkVoice ? "primary" : "plain"
      onClicked: act("SwitchVoiceVolume")
    }
    Round { objectName: "repeat"; visible: call.hasEnded; name: "もう一度"; icon: "refresh"; tone: "good"; onClicked: act("StartTalk") }
  }
  IconButton { objectName: "BackButton"; isWayBack: visible; visible: !call.isRinging; icon: "left"; onClicked: act("Back") }
}
