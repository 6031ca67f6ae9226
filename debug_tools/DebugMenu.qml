import QtQuick
import Game
import "../game_ui/kit"

// A floating button over everything, and behind it a panel of tabs with all that developers need.
Item {
  id: menu
  anchors.fill: parent
  visible: vm.IsEnabled

  // ---- What is measured

  Column {
    anchors { left: parent.left; top: parent.top; margins: Theme.gapS }
    spacing: Theme.gapS
    component Display: Box {
      property alias text: words.text
      width: words.implicitWidth + 2 * Theme.gapM
      height: words.implicitHeight + Theme.gapS
      radius: Theme.radiusS
      color: Theme.cover
      Label { id: words; anchors.centerIn: parent; size: Theme.sizeNote; weight: Theme.bold; color: Theme.inkOnColor }
    }
    Display { objectName: "fpsLabel"; visible: vm.ShowsFps; text: "FPS: " + (frames.shown ? frames.shown.toFixed(1) : "--") }
    Display { objectName: "renderingStatisticsLabel"; visible: vm.ShowsMemory ?? false; text: vm.MemoryText }
  }
  FrameAnimation {
    id: frames
    property real average: 0
    property real shown: 0
    running: menu.visible && vm.ShowsFps
    onTriggered: {
      average += (frameTime - average) * 0.1
      // Small differences are not told: each new figure draws the whole screen again.
      const rate = average > 0 ? 1 / average : 0
      if (currentFrame % 60 === 0 && Math.abs(rate - shown) > 0.1 * shown) shown = rate
    }
  }
  Item {
    objectName: "screenRect"
    anchors.fill: parent
    visible: vm.ShowsTapAreas
    Repeater {
      model: vm.TapAreas
      Box {
        required property var row
        x: row.X - row.Radius
        y: parent.height - row.Y - row.Radius
        width: 2 * row.Radius
        height: width
        radius: width / 2
        color: Qt.alpha(Theme.fukushia, 0.3)
        border: Theme.frame
        borderColor: Theme.fukushia
      }
    }
  }

  IconButton {
    objectName: "debugButton"
    anchors { left: parent.left; bottom: parent.bottom; leftMargin: Theme.gapS; bottomMargin: Theme.card }
    visible: !vm.IsOpen && !vm.IsReset
    opacity: 0.7
    icon: "bug"
    tone: "warm"
    onClicked: act("OpenPanel")
  }

  // ---- The panel

  Touch {
    objectName: "gridParent"
    anchors.fill: parent
    visible: vm.IsOpen ?? false  // the first picture comes before its fields
    Rectangle { anchors.fill: parent; color: Theme.backdrop }
    Panel {
      id: sheet
      anchors { fill: parent; margins: Theme.gapXXL }
      Touch { anchors.fill: parent }
      Row {
        id: tabs
        x: Theme.gapXL
        y: Theme.gapL
        spacing: Theme.gapS
        Repeater {
          model: vm.Tabs
          Button {
            required property int index
            required property var modelData
            objectName: "debugTab"
            height: Theme.touchSmall
            size: Theme.sizeSmall
            tone: index === vm.Category ? "primary" : "plain"
            text: modelData
            onClicked: act("Pick", index)
          }
        }
      }
      Row {
        anchors { right: parent.right; rightMargin: Theme.gapXL; verticalCenter: tabs.verticalCenter }
        spacing: Theme.gapM
        IconButton { objectName: "helpButton"; icon: "question"; onClicked: act("OpenManual") }
        IconButton { objectName: "closeButton"; isWayBack: true; icon: "close"; onClicked: act("ClosePanel") }
      }
      Grid {
        id: buttons
        anchors { left: parent.left; right: info.left; top: tabs.bottom; bottom: parent.bottom; margins: Theme.gapXL; topMargin: Theme.gapL }
        cell: Qt.size(350, Theme.touchLarge)
        rows: vm.Buttons
        delegate: Item {
          id: cell
          required property var row
          required property int index
          width: buttons.cellWidth
          height: buttons.cellHeight
          Button {
            objectName: "command"
            width: parent.width
            height: Theme.touch
            size: Theme.sizeSmall
            tone: "plain"
            text: cell.row
            onClicked: act("Run", cell.index)
          }
        }
      }
      Column {
        id: info
        anchors { right: parent.right; top: tabs.bottom; margins: Theme.gapXL; topMargin: Theme.gapL }
        width: 460
        spacing: Theme.gapM
        Repeater {
          model: vm.UserInfo
          Label { required property var modelData; width: info.width; text: modelData; size: Theme.sizeSmall; color: Theme.inkSoft }
        }
        component Way: Button { width: info.width; height: Theme.touchSmall; size: Theme.sizeSmall; tone: "plain" }
        Way { objectName: "tokenButton"; icon: "copy"; text: "Token"; onClicked: act("CopyToken") }
        Way { objectName: "swaggerButton"; icon: "globe"; text: "Swagger"; onClicked: act("OpenSwagger") }
      }
    }
  }

  Touch {
    objectName: "restartBlockPanel"
    anchors.fill: parent
    visible: vm.IsReset ?? false
    Rectangle { anchors.fill: parent; color: Theme.backdrop }
    Panel {
      anchors.centerIn: parent
      width: 860
      height: 260
      Label { anchors.fill: parent; align: Label.Center; wrap: true; text: "アカウントを新しくしました\nゲームを終了して、もう一度始めてください"; size: Theme.sizeLarge; weight: Theme.bold }
    }
  }
}
