import QtQuick

// One of several sheets side by side that can hold little. It then leaves room for somebody below:
//
//   Sheets { hasCompany: !choices.isShort; …  ShortSheet { id: choices; holds: list.count ? list.needs : 0; … } }
Panel {
  id: sheet
  property real holds    // the height for all of it; none where it says that there is nothing
  readonly property real room: parent.height - y
  readonly property real spare: holds ? room - kept.value : 0
  readonly property bool isShort: spare > 0.3 * Theme.stageHeight
  height: isShort ? room - spare : room
  KeptHeight { id: kept; needs: sheet.holds; width: sheet.width }
  Company { anchors.top: parent.bottom; room: sheet.spare }
}
