import QtQuick
import Game
import "../icons"
import "../kit"

// The places around the schools, as postcards on the wall: who is there looks out of each. On the left stands what is
// left of the afternoon.
Page {
  id: page
  footerRoom: Theme.footerRoom
  readonly property var spot: vm.Spot
  readonly property real column: 560

  // ---- The afternoon

  Item {
    anchors { top: parent.top; bottom: desk.verticalCenter }
    width: page.column
    clip: true
    Figure {
      key: page.visible ? page.spot.Figure : ""
      trigger: "IdlingLoop"
      x: page.column / 2
      y: 1400 * scale - Theme.gapL
      scale: 0.86
      transform: Translate { id: arriving }
      NumberAnimation { target: arriving; property: "x"; running: page.visible; from: Theme.card; to: 0; duration: 200; easing.type: Easing.OutQuad }
    }
  }
  ColumnPanel {
    id: desk
    anchors.bottom: parent.bottom
    width: page.column
    OutingsLeft { width: parent.width; day: page.spot.Day }
    Box { width: parent.width; height: Theme.lineWidth; color: Theme.line }
    Item {
      width: parent.width
      height: Theme.touchLarge
      Column {
        anchors.verticalCenter: parent.verticalCenter
        visible: friends.count === 0
        Label { text: "待ち合わせ"; weight: Theme.heavy; color: Theme.ink }
        Label { text: "今日会える相手はいません"; size: Theme.sizeNote; color: Theme.inkSoft }
      }
      Row {
        anchors.verticalCenter: parent.verticalCenter
        spacing: Theme.gapS
        Repeater {
          id: friends
          model: page.spot.Meetups
          IconCard { objectName: "meetupCharacter"; width: Theme.touchLarge; height: width; icon: row; onClicked: act("SelectMeetupCharacter", index) }
        }
      }
    }
    Button {
      objectName: "guideButtonHole"
      width: parent.width
      height: Theme.touchSmall
      size: Theme.sizeSmall
      tone: "plain"
      icon: "calendar"
      text: "待ち合わせ　" + page.spot.MeetupCount
      onClicked: act("MoveToMeetupSelector")
    }
  }

  // ---- The wall

  Grid {
    id: wall
    objectName: "guideAreaHole"
    anchors { fill: parent; leftMargin: page.column + Theme.gapXL }
    cell: Qt.size(540, 372)
    gap: Theme.gapL
    paper: Theme.transparent
    rows: page.spot.Areas
    emptyText: "まだ行ける場所がありません"
    emptyBy: "n10002"
    delegate: Item {
      id: cell
      required property var row
      required property int index
      width: wall.cellWidth
      height: wall.cellHeight
      SpotPostcard {
        objectName: "area"
        anchors { fill: parent; bottomMargin: wall.gap }
        area: cell.row
        onClicked: act("SelectArea", cell.index)
      }
    }
  }
}
