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
  needs: list.count ? list.anchors.topMargin + above.height + list.needs + list.anchors.bottomMargin + below.height : Infinity

  Item { id: above; width: parent.width; height: childrenRect.height }
  List {
    id: list
    objectName: "scrollView"
    topic: page.current
    largest: width / 1350  // which the words of a row need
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
