import QtQuick
import Game
import "../kit"

// She is as large as the screen. Beside her stands what she can say and which faces she can make.
Item {
  id: page
  anchors.fill: parent
  readonly property bool isStyle: vm.Category === "Style"
  property real zoom: 1
  readonly property real least: 0.5
  readonly property real most: 1.5
  onIsStyleChanged: rest()
  Connections { target: vm; function onVisited() { page.rest() } }
  function rest() { zoom = 1; stand.x = 0; stand.y = 0 }
  function zoomBy(step) { if (!isStyle) zoom = Math.max(least, Math.min(most, zoom + step)) }

  Box {    // her scene hangs in a frame beside the icons, until she fills the screen
    id: scene
    readonly property bool isWhole: vm.IsFullScreen
    readonly property real start: isWhole ? 0 : 300 + Theme.gapXXL + Theme.gapXL
    readonly property real wide: parent.width - start - Theme.gapXXL
    readonly property real high: parent.height - Theme.headerRoom - Theme.gapXL
    x: start
    y: isWhole ? 0 : Theme.headerRoom
    width: isWhole ? parent.width : Math.min(wide, high * 16 / 9)
    height: isWhole ? parent.height : width * 9 / 16
    visible: page.isStyle
    radius: isWhole ? 0 : Theme.radiusL
    color: isWhole ? Theme.transparent : Theme.paper
    lift: isWhole ? 0 : Theme.liftCard
    shadow: Theme.shade
    Item {
      anchors { fill: parent; margins: scene.isWhole ? 0 : Theme.gapS }
      clip: !scene.isWhole
      Figure {
        objectName: "style"
        x: parent.width / 2
        y: parent.height / 2
        scale: scene.isWhole ? 1 : parent.height / Theme.stageHeight
        key: vm.Model.StyleKey
      }
    }
  }
  PinchHandler {
    target: null
    property real reached: 1
    onActiveChanged: reached = 1
    onActiveScaleChanged: { page.zoomBy(activeScale - reached); reached = activeScale }
  }
  WheelHandler { onWheel: event => page.zoomBy(Math.max(-1, Math.min(1, event.angleDelta.y / 120)) * 0.05) }
  Touch {
    anchors.fill: parent
    enabled: !page.isStyle
    property point before
    onDown: before = Qt.point(stand.x, stand.y)
    onDragged: moved => {
      stand.x = Math.max(-page.width / 2, Math.min(page.width / 2, before.x + moved.x))
      stand.y = Math.max(-page.height / 2, Math.min(page.height / 2, before.y + moved.y))
    }
    Item {
      id: stand
      width: parent.width
      height: parent.height
      visible: !page.isStyle
      scale: page.zoom
      Behavior on scale { NumberAnimation { duration: Theme.quick } }
      Figure { objectName: "standing"; x: parent.width * 0.36; y: parent.height + Theme.card * 1.5; key: vm.Model.StandingKey }
    }
  }
  Touch {
    objectName: "animationIllustClickButton"
    sound: ""    // she answers
    anchors.fill: parent
    visible: vm.IsFullScreen && page.isStyle
    onClicked: act("TapStyle")
  }

  Page {
    visible: !vm.IsFullScreen
    IconButton { objectName: "fullScreenOnButton"; anchors { left: parent.left; bottom: parent.bottom } icon: "expand"; onClicked: act("SwitchToFullScreen", true) }
    Column {
      anchors { left: parent.left; top: parent.top }
      spacing: Theme.gapL
      component Kind: Card {
        property alias picture: image.key
        property string kind
        width: 300
        height: 168
        selected: vm.Category === kind
        onClicked: act("PickCategory", kind)
        Illustration { id: image; anchors { fill: parent; margins: Theme.gapXS } shape: "300x168" }
      }
      Kind { objectName: "standingButton"; kind: "Standing"; picture: vm.Model.StandingIcon }
      Kind { objectName: "styleButton"; kind: "Style"; visible: vm.Model.ExistsStyle; picture: vm.Model.StyleIcon }
    }
    Panel {
      anchors.right: parent.right
      width: parent.width * 0.34
      height: parent.height
      visible: !page.isStyle
      Touch { anchors.fill: parent }
      WheelHandler { blocking: true; onWheel: {} }
      Tabs {
        id: kinds
        anchors { top: parent.top; left: parent.left; right: parent.right; margins: Theme.gapL }
        rows: ["ボイス", "表情"]
        current: vm.List === "Voice" ? 0 : 1
        onPicked: index => act("PickList", ["Voice", "Emotion"][index])
      }
      List {
        anchors { top: kinds.bottom; bottom: parent.bottom; left: parent.left; right: parent.right; margins: Theme.gapL }
        rows: vm.List === "Voice" ? vm.Voices : vm.Emotions
        topic: vm.List
        delegate: Card {
          id: cell
          required property var row
          required property int index
          objectName: "cell"
          width: ListView.view.width
          height: Theme.touch
          selected: row.IsSelected
          onClicked: act(vm.List === "Voice" ? "PlayVoice" : "SelectEmotion", index)
          Icon { id: sign; x: Theme.gapL; anchors.verticalCenter: parent.verticalCenter; name: cell.row.IsLocked ? "lock" : vm.List === "Voice" ? "sound" : "smile"; size: Theme.sizeText; color: cell.row.IsLocked ? Theme.inkFaint : Theme.azure }
          Label { anchors { left: sign.right; leftMargin: Theme.gapM; right: condition.left; verticalCenter: parent.verticalCenter } text: cell.row.Name; weight: Theme.bold; color: cell.row.IsLocked ? Theme.inkFaint : Theme.ink }
          Label { id: condition; anchors { right: parent.right; rightMargin: Theme.gapL; verticalCenter: parent.verticalCenter } text: cell.row.LockText; size: Theme.sizeNote; color: Theme.inkSoft }
        }
      }
    }
  }
  IconButton {
    objectName: "fullScreenOffButton"
    anchors { left: parent.left; bottom: parent.bottom; margins: Theme.gapXXL }
    visible: vm.IsFullScreen
    isWayBack: visible
    icon: "back"
    onClicked: act("SwitchToFullScreen", false)
  }
}
