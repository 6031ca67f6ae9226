import QtQuick
import Game

// How many? Minus and plus go on while they are held; the number can be typed.
Row {
  id: stepper
  property int value: 1
  property int from: 1
  property int to: 99
  property bool hasReset: true
  property bool answers: true  // one more or less that cannot be had is `refused`, and the screen says why
  signal picked(int value)
  signal refused(int by)

  readonly property bool canFall: value > from
  readonly property bool canRise: value < to
  function fitting(next) { return Math.max(from, Math.min(to, next)) }
  function step(by) {
    if (fitting(value + by) !== value) picked(value + by)
    else if (answers) refused(by)
  }

  spacing: Theme.gapM
  Button {
    objectName: "ResetButton"
    visible: stepper.hasReset
    text: "リセット"
    tone: "plain"
    size: Theme.sizeSmall
    height: Theme.touchSmall
    interactable: stepper.answers || stepper.canFall
    dimmed: !stepper.canFall
    onClicked: stepper.picked(stepper.from)
  }
  IconButton {
    objectName: "MinusIntervalButton"
    icon: "minus"
    tone: "primary"
    repeat: stepper.canFall ? 0.08 : 0
    interactable: stepper.answers || stepper.canFall
    dimmed: !stepper.canFall
    onClicked: stepper.step(-1)
  }
  Box {
    width: Theme.touchLarge * 1.5
    height: Theme.touchSmall
    radius: Theme.radiusM
    color: Theme.desk
    border: input.activeFocus ? 3 : 0
    borderColor: Theme.azure
    LineInput {
      id: input
      objectName: "ItemCountInput"
      anchors.fill: parent
      horizontalAlignment: TextInput.AlignHCenter
      font { pixelSize: Theme.sizeLarge; weight: Theme.bold }
      inputMethodHints: Qt.ImhDigitsOnly
      validator: RegularExpressionValidator { regularExpression: /[0-9０-９]{0,9}/ }
      text: stepper.value
      onActiveFocusChanged: activeFocus ? selectAll() : showValue()  // also when nothing was typed
      onTyped: () => {  // prices follow while it is typed, and it stays as it was typed
        text = text
        let typed = stepper.fitting(number())
        if (text && typed !== stepper.value) stepper.picked(typed)
        if (number() > stepper.to) showValue()
      }
      onEditingFinished: {
        let typed = stepper.fitting(number())
        if (text && typed !== stepper.value) stepper.picked(typed)
        showValue()
      }
      function number() { return Number(text.normalize("NFKC")) }
      function showValue() { text = Qt.binding(() => stepper.value) }
      FieldTouch { anchors.fill: parent; text: input; replaces: true }
    }
  }
  IconButton {
    objectName: "PlusIntervalButton"
    icon: "plus"
    tone: "primary"
    repeat: stepper.canRise ? 0.08 : 0
    interactable: stepper.answers || stepper.canRise
    dimmed: !stepper.canRise
    onClicked: stepper.step(1)
  }
  Button {
    objectName: "MaxButton"
    text: "MAX"
    tone: "plain"
    size: Theme.sizeSmall
    height: Theme.touchSmall
    interactable: stepper.answers || stepper.canRise
    dimmed: !stepper.canRise
    onClicked: stepper.picked(stepper.fitting(stepper.to))
  }
}
