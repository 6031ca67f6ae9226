import QtQuick
import Game
import "../icons"
import "../kit"

LoginBonusStage {
  picture: vm.Model.Background
  remaining: vm.Model.RemainingDateText
  okAt: 0.26
  Picture {
    id: logo
    width: parent.width / 2
    height: 300
    key: vm.Model.Logo
    fillMode: Picture.Fit
  }
  Column {
    anchors { horizontalCenter: logo.horizontalCenter; bottom: parent.bottom; bottomMargin: Theme.gapXL }
    spacing: Theme.gapM
    Repeater {
      model: vm.Model.Bonuses
      LoginBonusDay {
        required property var modelData
        objectName: "day"
        anchors.horizontalCenter: parent.horizontalCenter
        size: Theme.card
        cell: modelData
        shows: false
      }
    }
    Label {
      text: "本日のパス報酬を受け取りました"
      size: Theme.sizeLarge
      weight: Theme.heavy
      outline: Theme.paper
      outlineWidth: 0.16
    }
  }
}
