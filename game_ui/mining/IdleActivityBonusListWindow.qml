import QtQuick
import "../kit"

ModalWindow {
  id: modal
  frame: vm.Frame
  size: ModalWindow.Medium
  onPressed: button => act("Press", button)
  Row {
    id: sections
    anchors.fill: parent
    spacing: Theme.gapXL
    Repeater {
      model: vm.Sections
      Item {
        id: section
        required property var row
        width: (sections.width - 2 * sections.spacing) / 3
        height: sections.height
        SectionTitle { id: title; width: parent.width; text: section.row.Title }
        Scroll {
          anchors { left: parent.left; right: parent.right; top: title.bottom; bottom: parent.bottom; topMargin: Theme.gapM }
          Column {
            width: parent.width
            Repeater {
              model: section.row.Rows
              InfoRow {
                required property var modelData
                width: parent.width
                text: modelData.Title
                value: modelData.AdditionalValueText
              }
            }
          }
        }
      }
    }
  }
}
