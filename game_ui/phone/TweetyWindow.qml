import QtQuick
import Game
import "../kit"

PhonePage {
  id: phone
  title: "つぶやき"
  clock: vm.Clock
  canBack: vm.Shown !== "Timelines"
  onBack: act("Back")
  onClosed: act("CloseWindow")

  component Posts: Item {
    id: posts
    property alias rows: list.rows
    signal opened(int index)
    signal replied(int index, int choice)
    onVisibleChanged: if (!visible) list.opensAt = 0

    List {
      id: list
      anchors { fill: parent; bottomMargin: further.height }
      spacing: 0
      emptyText: "まだつぶやきはありません"
      delegate: Post {
        required property int index
        width: ListView.view.width
        onClicked: posts.opened(index)
        onReplied: choice => {
          list.opensAt = -1    // what is answered stands at the end
          posts.replied(index, choice)
        }
      }
    }
    IconButton {    // held, it leads on to the end
      id: further
      objectName: "PressToScrollButton"
      anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom }
      width: Theme.gapXXL
      height: width
      visible: list.overflows && !list.atEnd
      icon: "down"
      sound: ""
      repeat: 0.05
      onClicked: list.contentY = Math.min(list.contentY + Math.max(Theme.gapL, 0.01 * list.length), list.start + list.length + list.view.bottomMargin - list.room)
      Lively on opacity {
        shown: further.visible
        NumberAnimation { to: 0.6; duration: 500; easing.type: Easing.OutQuad }
        NumberAnimation { to: 1; duration: 500; easing.type: Easing.InQuad }
      }
    }
  }

  Tabs {
    id: tabs
    width: parent.width
    rows: vm.Categories
    current: vm.Current
    onPicked: index => act("SelectCategoryType", index)
  }
  Label {
    id: note
    anchors { top: tabs.bottom; topMargin: Theme.gapS; left: parent.left; right: parent.right }
    height: visible ? implicitHeight : 0
    visible: vm.NeedsSelection || vm.IsEvent && vm.Shown === "Timelines" && vm.Timelines.length > 0
    align: Label.Center
    text: vm.NeedsSelection ? "返事を選んでください" : "イベントのつぶやきは、開催中にとどきます"
    size: Theme.sizeNote
    weight: Theme.bold
    color: vm.NeedsSelection ? Theme.inkBlue : Theme.inkSoft
  }
  Pages {
    anchors {
      top: note.bottom
      topMargin: Theme.gapS
      left: parent.left
      right: parent.right
      bottom: dock.top
      leftMargin: -Theme.gapL
      rightMargin: -Theme.gapL
    }
    current: ["Timelines", "Student", "Posts"].indexOf(vm.Shown)
    Posts { objectName: "timelines"; rows: vm.Timelines; onOpened: index => act("SelectTimeline", index) }
    Posts { objectName: "student"; rows: vm.StudentTimelines; onOpened: index => act("SelectStudentTimeline", index) }
    Posts { objectName: "posts"; rows: vm.Posts; onReplied: (index, choice) => act("SelectUserReply", index, choice) }
  }
  PhoneDock { id: dock; here: "Tweety"; onPicked: type => act("OpenWindow", type) }
}
