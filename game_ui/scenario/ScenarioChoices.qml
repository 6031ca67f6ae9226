import QtQuick
import Game
import "../kit"

// What the player can answer. An answer that has been given once may be the only one that is left.
Item {
  id: choices
  property var question: ({})
  property real below: 0    // the room of what is said
  property bool isAsked: true    // all of the question can be read
  signal chosen(var selection)
  signal hurried()

  // Who taps through a story gives no answer before they have seen the question: first there is a moment without a press.
  readonly property bool takesAnswers: isAsked && !look.running
  onIsAskedChanged: look.restart()
  onVisibleChanged: look.restart()
  Timer { id: look; interval: Theme.slow }

  // Many answers are lower, so that all of them have room between the menu and the question.
  readonly property real menu: Theme.gapXL + Theme.touchSmall + Theme.gapM
  readonly property real room: height - menu - below - Theme.touch - (question.EnableCaution ? Theme.touchSmall + Theme.gapL : 0)
  readonly property real step: Math.min(Theme.touchLarge + Theme.gapL, room / Math.max(1, question.Selections?.length ?? 0))

  anchors.fill: parent
  visible: question.FrameId > 0
  Rectangle { anchors.fill: parent; color: Theme.backdrop; opacity: 0.45 }
  Touch {
    anchors.fill: parent
    onDown: if (look.running) look.restart()
    onClicked: if (!choices.isAsked) choices.hurried()
  }

  Column {
    anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom; bottomMargin: choices.below + Theme.touch }    // faces stay free
    spacing: Math.min(Theme.gapL, choices.step - Theme.touchSmall)
    Box {
      anchors.horizontalCenter: parent.horizontalCenter
      visible: choices.question.EnableCaution ?? false
      width: caution.width + 2 * Theme.gapXL
      height: Theme.touchSmall
      radius: Theme.roundEnds
      color: Theme.tones.warm.top
      colorTo: Theme.tones.warm.bottom
      lift: Theme.liftLow
      shadow: Theme.tones.warm.glow
      Row {
        id: caution
        anchors.centerIn: parent
        spacing: Theme.gapS
        Icon { anchors.verticalCenter: parent.verticalCenter; name: "warning"; size: Theme.sizeText; color: Theme.tones.warm.text }
        Label { text: "この選択はやり直せません"; size: Theme.sizeText; weight: Theme.bold; color: Theme.tones.warm.text }
      }
    }
    Repeater {
      model: choices.question.Selections ?? []
      Touch {
        id: answer
        required property var modelData
        required property int index
        readonly property bool settled: modelData.SelectionId === undefined || modelData.SelectionId === null
        objectName: "choice" + index
        enabled: choices.takesAnswers
        width: 1000
        height: choices.step - parent.spacing
        sound: settled ? "" : "ok"
        onClicked: choices.chosen(modelData.SelectionId)
        scale: pressed ? 0.97 : hovered ? 1.02 : 1
        Behavior on scale { NumberAnimation { duration: Theme.quick } }
        transform: Translate { id: rise }
        SequentialAnimation {
          running: true
          PropertyAction { target: answer; property: "opacity"; value: 0 }
          PauseAnimation { duration: Math.max(0, answer.index) * 2 * Theme.stagger }
          ParallelAnimation {
            NumberAnimation { target: answer; property: "opacity"; to: 1; duration: Theme.calm }
            NumberAnimation { target: rise; property: "y"; from: Theme.gapXXL; to: 0; duration: Theme.slow; easing.type: Theme.settle }
          }
        }
        Panel { anchors.fill: parent; radius: Theme.radiusL; border: Theme.frame; borderColor: answer.hovered ? Theme.azure : Theme.line }
        Label {
          anchors { fill: parent; leftMargin: Theme.touch; rightMargin: Theme.touch }
          align: Label.Center
          text: answer.modelData.Text
          size: Theme.sizeTitle
          weight: Theme.bold
          color: Theme.ink
        }
        Icon {
          anchors { left: parent.left; leftMargin: Theme.gapXL; verticalCenter: parent.verticalCenter }
          visible: answer.modelData.Answered
          name: "done"
          size: Theme.sizeHeading
          color: Theme.tones.good.deep
        }
        Box { anchors.fill: parent; radius: Theme.radiusL; color: Theme.modestGrayOut; visible: answer.settled }
      }
    }
  }
}
