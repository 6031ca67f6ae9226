import QtQuick
import Game
import "../kit"

ListPage {
  id: page
  categories: vm.Tabs
  current: vm.Current
  onPicked: index => act("Pick", index)
  rows: vm.Model.IsCompleted ? [] : vm.Model.Missions
  emptyText: vm.Points.Gain > 0 ? "" : vm.Model.EmptyText  // what has come is shown there first
  tools: Column {
    width: parent.width
    PointGauge {
      width: parent.width
      visible: vm.Points.Chests.length > 0
      points: vm.Points
      onPicked: index => act("Points.Open", index)
    }
    Row {    // what the player does for the circle
      visible: vm.Points.ContributionPoint !== ""
      height: Theme.sizeHeading
      spacing: Theme.gapM
      Icon { anchors.verticalCenter: parent.verticalCenter; name: "handshake"; size: Theme.sizeText; color: Theme.azure }
      Label {
        objectName: "contributionPointText"
        anchors.verticalCenter: parent.verticalCenter
        text: "あなたの貢献 <b>" + vm.Points.ContributionPoint + "</b>"
        size: Theme.sizeSmall
      }
      Tag {
        anchors.verticalCenter: parent.verticalCenter
        visible: vm.Points.MissingContribution > 0
        tone: "warm"
        text: "あと" + vm.Points.MissingContribution + "で、報酬を受け取れます"
      }
    }
  }
  delegate: MissionCell {}
  footer: [
    Row {
      visible: vm.RemainTimeSpanText !== ""
      height: Theme.touch
      spacing: Theme.gapS
      Icon { anchors.verticalCenter: parent.verticalCenter; name: "clock"; size: Theme.sizeText; color: Theme.inkSoft }
      Label {
        anchors.verticalCenter: parent.verticalCenter
        text: "残り " + vm.RemainTimeSpanText
        size: Theme.sizeSmall
        weight: Theme.bold
        color: Theme.inkSoft
      }
    },
    Button {
      objectName: "receiveAll"
      text: "一括受取"
      dimmed: !vm.Model.CanReceiveInBulk
      onClicked: act("ReceiveBulkRewards")
    }
  ]

  Picture {    // of the event whose missions these are
    parent: page
    objectName: "eventLogo"
    anchors { left: parent.left; bottom: parent.bottom; margins: Theme.gapXXL }
    width: Theme.categoryWidth - Theme.gapL
    height: width * 280 / 640
    key: vm.EventLogo
  }
  PointGain { parent: page; anchors.centerIn: parent; points: vm.Points.Gain; sign: vm.Points.Sign }
}
