import QtQuick
import Game
import "../kit"

// The tools above a list that can be sorted and filtered: `ListPage { tools: SortFilterBar { width: parent.width } … }`.
// They belong to the `SortFilterBarOf` of the controller that is called Bar, or as `part` says.
Item {
  id: tools
  property string part: "Bar"
  readonly property var bar: vm[part]
  implicitHeight: Theme.touchSmall

  Row {
    id: chosen
    height: parent.height
    spacing: Theme.gapM
    Button {
      objectName: "FilterButton"
      visible: tools.bar.HasSettings
      height: parent.height
      size: Theme.sizeSmall
      icon: "filter"
      text: tools.bar.SettingsText
      tone: tools.bar.FilterValid ? "primary" : "plain"
      onClicked: act(tools.part + ".OpenSettings")
    }
    IconButton {
      objectName: "orderButton"
      visible: tools.bar.HasOrder
      icon: tools.bar.Descend ? "down" : "up"
      onClicked: act(tools.part + ".OrderChange")
    }
    Repeater {
      model: tools.bar.Rows
      Row {
        id: values
        required property var modelData
        required property int index
        visible: modelData.IsShown
        height: parent.height
        spacing: Theme.gapXS
        FilterChip {
          objectName: "AllButton"
          text: "すべて"
          on: values.modelData.IsAll
          onClicked: act(tools.part + ".PressAll", values.index)
        }
        Repeater {
          model: values.modelData.Buttons
          FilterChip {
            objectName: "value" + modelData.Value
            picture: modelData.Picture
            text: modelData.Picture ? "" : modelData.Text
            on: modelData.IsOn
            onClicked: act(tools.part + ".PressFilter", values.index, index)
          }
        }
      }
    }
  }
  Row {
    anchors.right: parent.right
    Repeater {
      model: tools.bar.Inputs
      SearchField {
        objectName: "SearchInput"
        width: Math.min(Theme.toastLeast, tools.width - chosen.width - Theme.gapL)
        text: modelData.Text
        placeholder: modelData.Placeholder
        onEdited: text => act(tools.part + ".Search", index, text)
      }
    }
  }
}
