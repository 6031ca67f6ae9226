import QtQuick
import Game
import "../kit"
import "../mission"

TabPage {
  id: page
  categories: vm.Days
  current: vm.Current
  onPicked: index => act("Pick", index)
  needs: missions.count ? missions.y + missions.needs + Theme.gapM + below.height : Infinity

  Picture { id: logo; width: Theme.card * 2; height: Theme.card; key: vm.Model.Logo; fillMode: Picture.Fit }
  PointGauge {
    id: gauge
    objectName: "guideRewardHole"
    anchors { left: logo.right; leftMargin: Theme.gapL; right: parent.right }
    points: vm.Points
    hasIcons: true
    onPicked: index => act("OpenPointReward", index)
  }
  List {
    id: missions
    objectName: "missions"
    anchors {
      top: logo.bottom
      topMargin: Theme.gapM
      left: parent.left
      right: parent.right
      bottom: below.top
      bottomMargin: Theme.gapM
    }
    rows: vm.Missions
    topic: page.current
    emptyText: "この日のミッションはありません"
    delegate: MissionCell {}
  }
  Row {
    id: below
    anchors { right: parent.right; bottom: parent.bottom }
    spacing: Theme.gapL
    Label {
      objectName: "countdown"
      height: Theme.touch
      text: vm.CountdownText && "残り " + vm.CountdownText
      size: Theme.sizeSmall
      weight: Theme.bold
      color: Theme.inkSoft
    }
    Button {
      objectName: "receiveAll"
      text: "一括受取"
      dimmed: !vm.CanBulkReceive
      onClicked: act("ReceiveBulkRewards")
    }
  }
  PointGain { parent: page; anchors.centerIn: parent; points: vm.Points.Gain; sign: vm.Points.Sign }
}
