import QtQuick

// A list under its tools, with a line for what concerns all of it below.
//
//   ListPage {
//     rows: vm.Model.Missions
//     delegate: MissionRow { width: ListView.view.width; onClicked: act("Claim", index) }
//     tools: SectionTitle { text: "デイリー" }
//     footer: Button { text: "一括受取"; onClicked: act("ClaimAll") }
//   }
TabPage {
  id: page
  property alias rows: list.rows
  property alias delegate: list.delegate
  property alias emptyText: list.emptyText
  property alias isLost: list.isLost
  property alias tools: above.data
  property alias footer: below.data
  property alias few: list.few
  readonly property alias list: list
  cards: list
  readonly property real around: above.height + list.anchors.topMargin + list.anchors.bottomMargin + below.height
  needs: list.count ? around + list.needs : Infinity

  Item { id: above; width: parent.width; height: childrenRect.height }
  List {
    id: list
    objectName: "scrollView"
    topic: page.current
    // The words of a row need their width, and none of a few rows is out of sight.
    largest: Math.min(width / 1350, (page.room - page.around) / (length + 2 * Theme.gapS))
    anchors {
      top: above.bottom
      topMargin: above.height ? Theme.gapM : 0
      bottom: below.top
      bottomMargin: below.height ? Theme.gapM : 0
      left: parent.left
      right: parent.right
    }
  }
  Row { id: below; anchors { right: parent.right; bottom: parent.bottom } spacing: Theme.gapM }
}
