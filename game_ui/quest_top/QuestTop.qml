import QtQuick
import Game
import "../tutorial_guide"
import "../kit"

// The hall from which all quests begin. On the left a monitor shows the places that wait, and the events of these days;
// on the right are the doors.
Page {
  id: hall
  footerRoom: Theme.footerRoom
  readonly property var tones: ["primary", "good", "primary", "warm", "accent", "good", "warm", "plain"]
  readonly property real column: 700
  readonly property bool isTall: height > 0.6 * width    // on a tablet, where events stand below each other

  // ---- The monitor

  Box {
    id: monitor
    anchors { top: parent.top; bottom: title.top; bottomMargin: Theme.gapL }
    width: hall.column
    radius: Theme.radiusL
    color: Theme.phone
    colorTo: Theme.phoneTo
    lift: Theme.liftPanel
    shadow: Theme.shade
    Picture {
      id: screen
      objectName: "monitorImage"
      anchors { fill: parent; margins: Theme.gapM }
      key: vm.Monitor
      fillMode: Picture.Crop
      radius: Theme.radiusM
    }
    Box {
      objectName: "monitorTextContainer"
      anchors { left: screen.left; right: screen.right; bottom: screen.bottom; margins: Theme.gapM }
      height: Theme.touchLarge + Theme.gapM
      radius: Theme.radiusM
      color: Theme.glass
      opacity: vm.Caption.Text ? 1 : 0
      visible: opacity > 0
      Behavior on opacity { NumberAnimation { duration: Theme.brisk } }
      TypedText {
        anchors { fill: parent; margins: Theme.gapM }
        line: vm.Caption
        size: Theme.sizeSmall
        weight: Theme.bold
        color: Theme.ink
      }
    }
  }

  // ---- What is on

  Row {
    id: title
    anchors { bottom: events.top; bottomMargin: Theme.gapS }
    height: Theme.sizeHeading
    spacing: Theme.gapS
    Icon { anchors.verticalCenter: parent.verticalCenter; name: "calendar"; size: Theme.sizeText; color: Theme.azure }
    Label { anchors.verticalCenter: parent.verticalCenter; text: "開催中のイベント"; weight: Theme.heavy; color: Theme.ink }
  }
  List {
    id: events
    objectName: "banners"
    readonly property real banner: hall.column * (hall.isTall ? 1 : 0.88)  // the next one looks out behind it
    anchors.bottom: parent.bottom
    width: hall.column
    height: hall.isTall ? Math.min(needs, 2.55 * banner / 3) : banner / 3 + Theme.gapS + Theme.gapL
    across: !hall.isTall
    paper: Theme.transparent
    rows: vm.Banners
    emptyText: "今はイベントがありません"
    delegate: BannerCard {
      required property var row
      required property int index
      objectName: "banner"
      width: events.banner
      picture: row.Picture
      remaining: row.ExpireDate
      onClicked: act("MoveToEvent", index)
    }
  }

  // ---- The doors

  Item {
    id: pages
    objectName: "pages"
    anchors { left: monitor.right; leftMargin: Theme.gapXL; right: parent.right; top: parent.top; bottom: parent.bottom }
    readonly property real high: (height - 2 * Theme.gapL) * 0.3
    readonly property real low: (height - high - 2 * Theme.gapL) / 2
    // One wide door, then rows of three and of four.
    function place(index) {
      if (index === 0) return Qt.rect(0, 0, width, high)
      let isLast = index > 3, count = isLast ? 4 : 3
      let share = (width - (count - 1) * Theme.gapL) / count
      return Qt.rect((index - (isLast ? 4 : 1)) * (share + Theme.gapL), high + Theme.gapL + (isLast ? low + Theme.gapL : 0), share, low)
    }
    Repeater {
      model: vm.Buttons
      QuestPageCard {
        id: door
        required property int index
        required property var row
        readonly property rect place: pages.place(index)
        objectName: "page"
        x: place.x; y: place.y
        width: place.width; height: place.height
        page: row
        tone: hall.tones[index]
        isWide: index === 0
        onClicked: act("MoveToIfUnlocked", index)
        onHoveredChanged: if (hovered) act("Look", index)
        onExplained: act("Explain", index)
        onPressedChanged: if (!pressed) act("Hush")

        // They come in one after another.
        onVisibleChanged: visible ? entrance.restart() : entrance.complete()
        transform: Translate { id: rise }
        SequentialAnimation {
          id: entrance
          PropertyAction { target: door; property: "opacity"; value: 0 }
          PauseAnimation { duration: 30 * Math.max(0, door.index) }
          ParallelAnimation {
            NumberAnimation { target: door; property: "opacity"; to: 1; duration: Theme.slow }
            NumberAnimation { target: rise; property: "y"; from: 100; to: 0; duration: 720; easing.type: Easing.OutQuint }
          }
        }
      }
    }
    GuideArrow {    // from beside the first door's words
      objectName: "questArrow"
      visible: false
      x: (parent.width - width) / 2
      y: (pages.high - height) / 2
      rotation: 90
    }
  }
}
