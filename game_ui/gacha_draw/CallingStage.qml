import QtQuick
import Game
import "../kit"

// Lumo has a bag full of letters. She lays them out, the player chooses a post box, and they fly to their students; now
// and then somebody calls before. What happens is said by `stage.Clip`.
Item {
  id: calling
  property var stage
  signal skipped()
  signal started(int number)
  signal answered()

  readonly property string clip: stage.Clip
  readonly property bool flies: clip === "A1" || clip === "A5"
  readonly property bool isCalled: clip === "Intro2" || clip === "ScreenNoise"
  readonly property bool talks: clip === "Talk"
  readonly property point goal: chosen > 0 ? Qt.point(posts.x + 130 + 270 * (chosen - 1), 930) : Qt.point(960, 560)
  property int chosen: 0

  anchors.fill: parent
  opacity: clip !== "" ? 1 : 0
  visible: opacity > 0
  Behavior on opacity { enabled: letters.gone > 0; NumberAnimation { duration: Theme.brisk } }  // she goes with her letters
  onClipChanged: {  // what is reckoned from the clip is still that of the one before
    if (clip === "Default") { chosen = 0; gather.stop(); fly.stop(); letters.gathered = 0; letters.gone = 0; enter.restart() }
    if (clip === "") letters.laid = false  // unseen, before the next ones come
    if (clip === "Intro1") { letters.laid = true; speak.restart() }
    if (clip.startsWith("Start")) { chosen = Number(clip.slice(5)); gather.restart() }
    if (clip === "A1" || clip === "A5") { fly.restart(); burst.play(clip === "A5" ? "VE/GachaFlash02" : "VE/GachaFlash01") }
    if (clip === "A5") chance.restart()
    if (clip === "ScreenNoise") shake.restart()
  }

  // It grows dark before something great.
  Rectangle {
    anchors.fill: parent
    color: Theme.dark
    opacity: calling.clip === "A5" ? 0.6 : calling.stage.IsCyber ? 0.45 : 0
    Behavior on opacity { NumberAnimation { duration: Theme.slow } }
  }
  Effect { anchors.centerIn: parent; key: "VE/Cyberback2"; visible: calling.stage.IsCyber }
  Beams {
    x: parent.width / 2
    y: parent.height * 0.45
    light: Qt.alpha(Theme.gold.pale, 0.4)
    turn: 30000
    visible: opacity > 0
    opacity: calling.clip === "A5" ? 1 : 0
    Behavior on opacity { NumberAnimation { duration: Theme.slow } }
  }

  Item {
    id: air
    anchors.centerIn: parent
    width: Theme.stageWidth
    height: Theme.stageHeight
    scale: Math.min(1, calling.width / width)

    // ---- Lumo

    Box {
      anchors.horizontalCenter: parent.horizontalCenter
      y: 90
      width: 820
      height: width
      radius: Theme.roundEnds
      color: calling.clip === "A5" ? Theme.rarity[5].glow : Theme.sunbeam
      opacity: 0.6
      scale: calling.clip.startsWith("Start") || calling.flies ? 1.4 : 1
      Behavior on scale { NumberAnimation { duration: 900; easing.type: Easing.OutCubic } }
    }
    Figure {
      id: lumo
      objectName: "lumo"
      key: calling.visible ? "SCS/n10001" : ""
      trigger: calling.flies ? "Animation_4_In" : calling.isCalled ? "Surprised" : calling.stage.LumoFace
      emotion: calling.stage.LumoEmotion
      x: parent.width / 2
      y: 1200
      scale: 0.82
      NumberAnimation { id: enter; target: lumo; property: "y"; from: 2300; to: 1200; duration: 650; easing.type: Easing.OutBack }
    }
    Bubble {
      id: bubble
      x: lumo.x - width - 170
      y: 130
      scale: 0
      opacity: calling.clip === "Intro1" ? 1 : 0
      transformOrigin: Item.BottomRight
      tailAt: width - Theme.gapXXL
      size: Theme.sizeLarge
      color: calling.stage.HasSpecialBalloon ? Theme.gold.pale : Theme.paper
      borderColor: calling.stage.HasSpecialBalloon ? Theme.gold.bottom : Theme.inkFaint
      border: calling.stage.HasSpecialBalloon ? Theme.edge : Theme.lineWidth
      text: calling.stage.HasSpecialBalloon ? "なんだか今日は……きらきらしてます！" : "お手紙、とどけてきますね！"
      SequentialAnimation {
        id: speak
        PropertyAction { target: bubble; property: "scale"; value: 0 }
        PauseAnimation { duration: calling.stage.HasSpecialBalloon ? 1700 : 1300 }
        NumberAnimation { target: bubble; property: "scale"; to: 1; duration: 350; easing.type: Easing.OutBack }
      }
    }

    // ---- Her letters: on an arc first, then in the chosen box, then in the sky

    Item {
      id: letters
      property bool laid: false
      property real gathered: 0
      property real gone: 0
      NumberAnimation { id: gather; target: letters; property: "gathered"; from: 0; to: 1; duration: 850; easing.type: Easing.InBack }
      NumberAnimation { id: fly; target: letters; property: "gone"; from: 0; to: 1; duration: 1500; easing.type: Easing.OutCubic }
      Repeater {
        model: calling.stage.Letters
        Letter {
          id: letter
          required property int index
          required property var modelData
          readonly property real turn: calling.stage.Count === 1 ? 0 : (index - 4.5) / 4.5
          readonly property real arcX: 960 + 800 * turn
          readonly property real arcY: 400 + 240 * (1 - turn * turn) - (index % 2) * 46
          readonly property real lane: (index * 0.37 % 1) * 2 - 1
          property real laid: letters.laid ? 1 : 0
          Behavior on laid {
            SequentialAnimation {
              PauseAnimation { duration: 200 + 90 * letter.index }
              NumberAnimation { duration: 520; easing.type: Easing.OutCubic }
            }
          }
          visible: modelData.Rarity > 0 && laid > 0 && letters.gone < 1 && !calling.talks
          rarity: modelData.Rarity
          x: 960 + (arcX - 960) * laid + (calling.goal.x - arcX) * letters.gathered + 900 * lane * letters.gone - width / 2
          y: 800 + (arcY - 800) * laid - 180 * Math.sin(Math.PI * laid) + (calling.goal.y - arcY) * letters.gathered
             - (1500 + 300 * lane) * letters.gone - height / 2
          rotation: 12 * turn + 360 * (1 - laid) + 420 * lane * letters.gone
          scale: (0.4 + 0.6 * laid) * (1 - 0.7 * letters.gathered * (1 - letters.gone))
        }
      }
    }
    Effect { id: burst; x: calling.goal.x; y: calling.goal.y }

    // ---- Where they are posted

    Row {
      id: posts
      objectName: "posts"
      anchors.horizontalCenter: parent.horizontalCenter
      y: 840 + (away ? 400 : 0)
      spacing: Theme.gapM
      readonly property bool away: calling.isCalled || calling.talks || calling.clip === "" || calling.clip === "Default"
      Behavior on y { NumberAnimation { duration: 450; easing.type: Easing.OutBack } }
      Repeater {
        model: ["accent", "warm", "primary"]
        Touch {
          id: post
          required property int index
          required property string modelData
          readonly property var look: Theme.tones[modelData]
          readonly property bool isChosen: calling.chosen === index + 1 && calling.clip !== "Intro1"
          objectName: "post" + (index + 1)
          width: 254
          height: 190
          interactable: calling.stage.CanStart
          opacity: calling.stage.CanStart || isChosen ? 1 : 0.55
          scale: pressed ? 0.94 : isChosen ? 1.15 : 1
          sound: ""
          Behavior on scale { NumberAnimation { duration: Theme.brisk; easing.type: Theme.spring } }
          onClicked: calling.started(index + 1)
          Box {
            anchors { fill: parent; margins: Theme.gapM }
            radius: Theme.radiusXL
            color: post.look.top
            colorTo: post.look.bottom
            edge: Theme.edge * 2
            edgeColor: post.look.edge
            shine: 0.5
            lift: Theme.liftCard
            shadow: Theme.shade
            Box {
              anchors.horizontalCenter: parent.horizontalCenter
              y: 26
              width: parent.width * 0.7
              height: Theme.gapM
              radius: Theme.roundEnds
              color: post.look.edge
            }
            Icon { anchors { centerIn: parent; verticalCenterOffset: Theme.gapM } name: "mail"; size: Theme.sizeDisplay; color: Theme.inkOnColor }
          }
        }
      }
    }
    Button {
      objectName: "startButton"
      anchors { horizontalCenter: parent.horizontalCenter; bottom: posts.top; bottomMargin: -Theme.gapS }
      width: 440
      visible: calling.stage.CanStart
      tone: "plain"
      icon: "send"
      text: "おまかせで送る"
      sound: ""
      onClicked: calling.started(0)
    }

    // ---- A great delivery

    Label {
      id: great
      anchors.horizontalCenter: parent.horizontalCenter
      y: 400
      visible: calling.clip === "A5"
      text: "CHANCE!"
      size: Theme.sizeDisplay * 2.6
      weight: Theme.heavy
      color: Theme.gold.top
      outline: Theme.rarity[5].deep
      outlineWidth: 0.12
      SequentialAnimation {
        id: chance
        PropertyAction { target: great; property: "scale"; value: 0 }
        PauseAnimation { duration: 900 }
        NumberAnimation { target: great; property: "scale"; to: 1.1; duration: 450; easing.type: Easing.OutBack }
        NumberAnimation { target: great; property: "scale"; to: 1; duration: 900 }
      }
    }
  }

  // ---- Somebody calls

  Item {
    id: noise
    anchors.fill: parent
    visible: calling.clip === "ScreenNoise"
    property int tick: 0
    Timer { interval: 60; repeat: true; running: noise.visible; onTriggered: ++noise.tick }
    Rectangle { anchors.fill: parent; color: Theme.dark; opacity: 0.72 }
    Repeater {
      model: 22
      Rectangle {
        required property int index
        readonly property real chance: Math.abs(Math.sin(index * 12.9898 + noise.tick * 78.233) * 43758.5453) % 1
        y: chance * noise.height
        x: (chance * 7 % 1 - 0.5) * noise.width
        width: noise.width
        height: 4 + 40 * (chance * 3 % 1)
        color: index % 3 ? Theme.brightSkyBlue : Theme.white
        opacity: 0.28 * (chance * 5 % 1)
      }
    }
    SequentialAnimation {
      id: shake
      loops: 6
      NumberAnimation { target: air; property: "anchors.horizontalCenterOffset"; to: 26; duration: 40 }
      NumberAnimation { target: air; property: "anchors.horizontalCenterOffset"; to: -26; duration: 40 }
      NumberAnimation { target: air; property: "anchors.horizontalCenterOffset"; to: 0; duration: 40 }
    }
  }
  Item {
    id: call
    anchors.fill: parent
    visible: calling.talks
    Picture { anchors.fill: parent; key: calling.stage.CallBackground; fillMode: Picture.Crop }
    Figure {
      objectName: "caller"
      key: calling.stage.Caller
      trigger: "FirstCameraIn"
      x: parent.width / 2
      y: parent.height + 500
      scale: 1.16
    }
    Row {
      anchors { left: parent.left; top: parent.top; margins: Theme.gapXXL }
      spacing: Theme.gapM
      Box {
        width: Theme.sizeLarge
        height: width
        anchors.verticalCenter: parent.verticalCenter
        radius: Theme.roundEnds
        color: Theme.vividGreen
      }
      Label { text: "通話中"; size: Theme.sizeHeading; weight: Theme.heavy; color: Theme.white; outline: Theme.ink; outlineWidth: 0.16 }
    }
    Rectangle { anchors.fill: parent; color: Theme.white; opacity: 0; NumberAnimation on opacity { running: call.visible; from: 1; to: 0; duration: 500 } }
  }
  Box {
    id: phone
    objectName: "phone"
    anchors.horizontalCenter: parent.horizontalCenter
    y: calling.stage.CanAnswer ? (parent.height - height) / 2 : parent.height + 40
    visible: calling.isCalled
    width: 460
    height: 800
    radius: Theme.phoneRadius
    color: Theme.phone
    colorTo: Theme.phoneTo
    border: Theme.gapS
    borderColor: Theme.paper
    lift: Theme.liftWindow
    shadow: Theme.shade
    Behavior on y { NumberAnimation { duration: 420; easing.type: Easing.OutBack } }
    SequentialAnimation on rotation {
      running: calling.stage.CanAnswer
      loops: Animation.Infinite
      NumberAnimation { to: 3; duration: 60 }
      NumberAnimation { to: -3; duration: 120 }
      NumberAnimation { to: 0; duration: 60 }
      PauseAnimation { duration: 260 }
    }
    Column {
      anchors { horizontalCenter: parent.horizontalCenter; top: parent.top; topMargin: Theme.touchLarge }
      spacing: Theme.gapL
      Icon { anchors.horizontalCenter: parent.horizontalCenter; name: "user"; size: Theme.sizeDisplay * 2.4; color: Theme.white }
      Label { anchors.horizontalCenter: parent.horizontalCenter; text: "だれかから着信"; size: Theme.sizeTitle; weight: Theme.bold; color: Theme.white }
    }
    Button {
      objectName: "talkButton"
      anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom; bottomMargin: Theme.touch }
      width: 330
      height: Theme.touchLarge
      interactable: calling.stage.CanAnswer
      tone: "good"
      icon: "phone"
      text: "でんわに出る"
      sound: ""
      onClicked: calling.answered()
    }
  }

  Touch { objectName: "goOn"; anchors.fill: parent; visible: calling.stage.CanGoOn; sound: ""; onClicked: calling.skipped() }
}
