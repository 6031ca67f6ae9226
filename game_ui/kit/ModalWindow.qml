import QtQuick
import Game

// The frame of every window: a page of a ring binder over the dimmed screen, with its title, up to four buttons and
// two ways to close it.
//
//   ModalWindow {
//     title: "確認"; okText: "購入する"; cancelText: "やめる"
//     onOk: act("Buy")
//     onCancel: act("Close")
//     Label { anchors.centerIn: parent; text: vm.Model.Question }
//   }
Item {
  id: modal
  enum Size { Small, SmallWide, SmallLong, Medium, Large }
  enum Button { Cancel, Ok, CustomFirst, CustomSecond }

  // What the controller says about title and buttons; each can also be given by itself. A button without a text is
  // not there.
  property var frame
  property string title: frame?.LocalizationTableTitleKey ?? ""
  property string okText: textOf(frame?.OkButton, "完了")
  property string cancelText: textOf(frame?.CancelButton, "キャンセル")
  property string firstText: textOf(frame?.CustomFirstButton, "")
  property string secondText: textOf(frame?.CustomSecondButton, "")
  property bool closable: !(frame?.DisableCancelClose ?? false)
  property color titleColor: Theme.ink
  property string okTone: "primary"
  property string firstTone: "plain"
  property string firstIcon
  property bool okReady: true
  // These can be pressed all the same, and the answer tells what is missing.
  property bool okDimmed: false
  property bool firstDimmed: false
  property bool busy: false

  property int size: ModalWindow.Small
  // Where what stands on the page can be little, it tells its height: the sheet is then no higher than that needs.
  property real needs: Infinity
  default property alias content: page.data
  readonly property alias page: page

  signal pressed(int button)
  signal ok()
  signal cancel()

  readonly property var sizes: [[1028, 688, 273], [1228, 688, 248], [1028, 996, 273], [1336, 996, 275], [1728, 996, 293]]

  readonly property real around: Theme.windowHeader + 2 * Theme.gapXL + (buttons.visible ? buttons.height + Theme.gapXL : 0)

  function textOf(button, usual) { return button ? button.LocalizationTableKey || usual : "" }
  function press(button) {
    pressed(button)
    if (button === ModalWindow.Ok) ok()
    if (button === ModalWindow.Cancel) cancel()
  }

  readonly property string arrival: "modal"
  property Item firstField    // where the player has come to write, and nothing else
  function pop() {
    popping.restart()
    firstField?.begin()
  }
  property bool isOpen: false
  readonly property alias isComing: popping.running
  property bool dims: true    // until it shares the backdrop of its layer

  anchors.fill: parent

  Touch {
    objectName: "BackGroundCloseButton"
    leaves: true
    sound: ""    // windows are heard when they close
    anchors.fill: parent
    interactable: modal.closable && !modal.busy
    onClicked: modal.press(ModalWindow.Cancel)
    Rectangle { anchors.fill: parent; visible: modal.dims; color: Theme.backdrop }
  }

  Panel {
    id: sheet
    anchors.centerIn: parent
    width: modal.sizes[modal.size][0]
    height: Math.round(Math.min(modal.sizes[modal.size][1], modal.needs + modal.around))
    Behavior on height { enabled: modal.isOpen; NumberAnimation { duration: Theme.calm; easing.type: Theme.settle } }
    radius: Theme.radiusXL
    lift: Theme.liftWindow
    NumberAnimation on scale {
      id: popping
      from: 0.92
      to: 1
      duration: Theme.calm
      easing.type: Theme.spring
      onFinished: modal.isOpen = true
    }
    Touch { anchors.fill: parent }

    Box {
      id: header
      visible: modal.title
      width: parent.width
      height: Theme.windowHeader
      radius: parent.radius
      round: Box.Top
      color: Theme.header
      colorTo: Theme.headerTo
      Label {
        objectName: "titleText"
        anchors { fill: parent; leftMargin: Theme.touch * 1.5; rightMargin: Theme.touch * 1.5 }
        align: Label.Center
        text: modal.title && "<sprite name=wing_blue_left>" + modal.title + "<sprite name=wing_blue_right>"
        size: Theme.sizeTitle
        weight: Theme.heavy
        color: modal.titleColor
      }
    }
    Rings {
      anchors { horizontalCenter: parent.horizontalCenter; verticalCenter: parent.top }
      count: Math.floor(modal.sizes[modal.size][0] / space) + 1
      space: modal.sizes[modal.size][2]
    }
    IconButton {
      objectName: "DialogCloseButton"
      sound: ""
      isWayBack: true
      anchors { right: parent.right; verticalCenter: header.verticalCenter; rightMargin: Theme.gapL }
      icon: "close"
      visible: modal.closable
      interactable: !modal.busy
      onClicked: modal.press(ModalWindow.Cancel)
    }

    Item {
      id: page
      anchors {
        top: header.bottom
        left: parent.left
        right: parent.right
        bottom: buttons.visible ? buttons.top : parent.bottom
        margins: Theme.gapXL
      }
    }

    Row {
      id: buttons
      anchors { bottom: parent.bottom; horizontalCenter: parent.horizontalCenter; bottomMargin: Theme.gapXL }
      spacing: Theme.gapL
      visible: modal.cancelText || modal.firstText || modal.secondText || modal.okText
      component Choice: Button {
        property int kind
        width: Math.max(implicitWidth, Theme.windowButton)
        visible: text
        interactable: !modal.busy
        onClicked: modal.press(kind)
      }
      Choice { objectName: "CancelButton"; sound: ""; text: modal.cancelText; tone: "plain"; kind: ModalWindow.Cancel }
      Choice {
        objectName: "CustomFirstButton"
        text: modal.firstText
        icon: modal.firstIcon
        tone: modal.firstTone
        dimmed: modal.firstDimmed
        kind: ModalWindow.CustomFirst
      }
      Choice { objectName: "CustomSecondButton"; text: modal.secondText; tone: "plain"; kind: ModalWindow.CustomSecond }
      Choice {
        objectName: "OkButton"
        text: modal.okText
        tone: modal.okTone
        kind: ModalWindow.Ok
        interactable: modal.okReady
        dimmed: modal.okDimmed
        busy: modal.busy
      }
    }
  }
}
