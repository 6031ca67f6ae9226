import QtQuick
import "../kit"

ModalWindow {
  frame: vm.Frame
  size: ModalWindow.Medium
  needs: list.needs
  onPressed: button => act("Press", button)
  Scroll {
    id: list
    anchors.fill: parent
    Row {
      id: sections
      width: parent.width
      spacing: Theme.gapXL
      Repeater {
        model: vm.Sections
        Column {
          id: section
          required property var row
          width: (sections.width - 2 * sections.spacing) / 3
          spacing: Theme.gapM
          SectionTitle { width: parent.width; text: section.row.Title }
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
