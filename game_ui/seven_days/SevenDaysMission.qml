import QtQuick
import Game
import "../kit"
import "../mission"

TabPage {
  id: page
  readonly property var day: vm.Days.length ? (vm.Days.get ? vm.Days.get(vm.Current) : vm.Days[vm.Current]) : null
  categories: vm.Days
  current: vm.Current
  onPicked: index => act("Pick", index)

  Picture { id: logo; width: Theme.card * 2; height: Theme.card; key: vm.Model.Logo; fillMode: Picture.Fit }
  PointGauge {
    id: gauge
    objectName: "guideRewardHole"
    anchors { left: logo.right; leftMargin: Theme.gapL; right: parent.right }
    points: vm.Points
    onPicked: index => act("Points.Open", index)
  }
  List {
    objectName: "missions"
    anchors {
      top: logo.bottom
      topMargin: Theme.gapM
      left: parent.left
      right: parent.right
      bottom: below.top
      bottomMargin: Theme.gapM
    }
    rows: page.day?.Missions ?? []
    emptyText: "この日のミッションはありません"
    delegate: MissionCell {
      required property var modelData
      required property int index
      width: ListView.view.width
      mission: modelData
      onClicked: act("Press", index)
      onIconPicked: icon => act("OpenDetailWindow", index, icon)
    }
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
      text: "一括受け取り"
      dimmed: !(page.day?.CanBulkReceive ?? false)
      onClicked: act("ReceiveBulkRewards")
    }
  }
  Touch {
    parent: page
    anchors.fill: parent
    visible: vm.Points.Gain > 0
    PointGain { anchors.centerIn: parent; points: vm.Points.Gain }
  }
}
