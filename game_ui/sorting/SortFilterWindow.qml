import QtQuick
import Game
import "../kit"

// What a list shows, and in which order.
ModalWindow {
  id: settings
  frame: vm.Frame
  size: ModalWindow.Large
  needs: pages.height + Theme.gapL + Math.max(filters.needs, sorts.height)
  onPressed: button => act("Press", button)

  readonly property bool hasBoth: vm.Model.Groups.length && vm.Model.Sorts.length

  Tabs {
    id: pages
    anchors { horizontalCenter: parent.horizontalCenter; top: parent.top }
    width: Theme.toastLeast
    visible: settings.hasBoth
    rows: ["フィルター", "ソート"]
    current: vm.Model.IsSorting ? 1 : 0
    onPicked: index => act("ShowPage", index === 1)
  }
  Button {
    objectName: "filterResetButton"
    anchors { right: parent.right; verticalCenter: pages.verticalCenter }
    visible: !vm.Model.IsSorting
    height: Theme.touchSmall
    size: Theme.sizeSmall
    tone: "plain"
    icon: "refresh"
    text: "リセット"
    onClicked: act("ResetFilter")
  }
  Item {
    anchors {
      fill: parent
      topMargin: pages.height + Theme.gapL
    }
    Scroll {
      id: filters
      objectName: "filterRect"
      anchors.fill: parent
      visible: !vm.Model.IsSorting
      Column {
        width: parent.width
        spacing: Theme.gapL
        Repeater {
          model: vm.Model.Groups
          Column {
            id: group
            objectName: "group" + index
            required property var modelData
            required property int index
            width: parent.width
            spacing: Theme.gapM
            Item {
              width: parent.width
              height: Theme.touchSmall
              SectionTitle { anchors.verticalCenter: parent.verticalCenter; text: group.modelData.Name }
              CheckBox {
                objectName: "BatchToggleButton"
                anchors.right: parent.right
                visible: group.modelData.Buttons.length > 1
                text: "すべて選択"
                checked: group.modelData.IsAll
                onClicked: act("SwitchAll", group.index)
              }
            }
            Flow {
              width: parent.width
              spacing: Theme.gapS
              Repeater {
                model: group.modelData.Buttons
                FilterChip {
                  objectName: "value" + modelData.Value
                  text: modelData.Text
                  picture: modelData.Picture
                  on: modelData.IsOn
                  onClicked: act("SwitchFilter", group.index, index)
                }
              }
            }
          }
        }
      }
    }
    Column {
      id: sorts
      objectName: "sortRect"
      anchors.horizontalCenter: parent.horizontalCenter
      width: pages.width
      visible: vm.Model.IsSorting
      spacing: Theme.gapM
      Repeater {
        model: vm.Model.Sorts
        FilterChip {
          objectName: "sort" + index
          width: parent.width
          height: Theme.touch
          text: modelData.Name
          on: modelData.IsOn
          onClicked: act("ChooseSort", index)
        }
      }
    }
  }
}
