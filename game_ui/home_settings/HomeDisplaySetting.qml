import QtQuick
import Game
import "../home"
import "../icons"
import "../kit"

// Home, while it is being furnished: the room itself, a sheet of things to put into it, and the slots that keep such
// rooms. In the preview the sheet is gone, and the students can be moved.
Item {
  id: page
  anchors.fill: parent

  HomeStage { id: stage; objectName: "stage"; anchors.fill: parent; hour: vm.Hour }

  component Shown: Item {
    property bool on
    anchors.fill: parent
    opacity: on ? 1 : 0
    visible: opacity > 0
    Behavior on opacity { NumberAnimation { duration: Theme.calm } }
  }
  component Choice: Item {
    id: choice
    property string text
    property alias checked: toggle.checked
    property alias name: toggle.objectName
    signal clicked()
    width: parent.width
    height: Theme.touchSmall
    Label { anchors { right: toggle.left; rightMargin: Theme.gapM; verticalCenter: parent.verticalCenter } text: choice.text; size: Theme.sizeSmall; weight: Theme.bold; color: Theme.inkSoft }
    Toggle { id: toggle; anchors { right: parent.right; verticalCenter: parent.verticalCenter } onClicked: choice.clicked() }
  }

  Shown {
    on: !vm.IsPreview
    DetailPage {
      tabs: vm.CategoryTexts
      current: vm.Category
      onPicked: index => act("PickCategory", index)
      figure: [
        ColumnPanel {
          anchors { left: parent.left; right: parent.right; bottom: parent.bottom }
          Item {
            width: parent.width
            height: Theme.touchSmall
            SectionTitle { anchors.verticalCenter: parent.verticalCenter; text: "ホームのスロット" }
            Choice { name: "randomDisplayButton"; text: "ランダム表示"; checked: vm.IsRandom; onClicked: act("SwitchRandom") }
          }
          Row {
            id: slots
            width: parent.width
            spacing: Theme.gapM
            Repeater {
              model: vm.Slots
              IconCard {
                required property var row
                required property int index
                objectName: "slot"
                width: (slots.width - 4 * slots.spacing) / 5
                height: width
                icon: row
                onClicked: act("PickSlot", index)
              }
            }
          }
          Row {
            id: buttons
            readonly property real share: (width - 2 * spacing) / 3
            width: parent.width
            spacing: Theme.gapM
            Button { objectName: "slotsClearButton"; width: buttons.share; tone: "plain"; text: "クリア"; dimmed: !vm.CanClear; onClicked: act("ClearSlots") }
            Button { objectName: "previewModeButton"; width: buttons.share; tone: "plain"; icon: "eye"; text: "プレビュー"; onClicked: act("SwitchPreview", true) }
            Button { objectName: "decisionButton"; width: buttons.share; text: "決定"; dimmed: !vm.CanSave; onClicked: act("Save") }
          }
        }
      ]

      Item {
        id: tools
        width: parent.width
        height: Theme.touchSmall
        Tabs {
          objectName: "lists"
          width: parent.width * 0.5
          visible: count > 1
          rows: vm.ListTexts
          current: vm.List
          onPicked: index => act("PickList", index)
        }
        Choice { name: "unownedDisplayButton"; text: "未所持も表示"; checked: vm.ShowsUnowned; onClicked: act("SwitchUnowned") }
      }
      Grid {
        id: things
        objectName: "scrollView"
        anchors { top: tools.bottom; topMargin: Theme.gapM; left: parent.left; right: parent.right; bottom: parent.bottom }
        rows: vm.Things
        topic: vm.Category + "/" + vm.List
        emptyText: "飾れるものがまだありません"
        delegate: Item {
          required property var row
          required property int index
          width: things.cellWidth
          height: things.cellHeight
          IconCard { id: thing; objectName: "thing"; anchors.horizontalCenter: parent.horizontalCenter; icon: row.Icon; onClicked: act("Choose", index) }
          Box {
            visible: row.Price
            anchors.centerIn: thing
            width: price.width + 2 * Theme.gapM
            height: Theme.sizeHeading
            radius: Theme.roundEnds
            color: Theme.glass
            Row {
              id: price
              anchors.centerIn: parent
              spacing: Theme.gapXS
              Picture { anchors.verticalCenter: parent.verticalCenter; key: "TEII/gem"; width: Theme.sizeTitle; height: width }
              Label { anchors.verticalCenter: parent.verticalCenter; text: row.Price; weight: Theme.bold; color: Theme.ink }
            }
          }
        }
      }
    }
  }

  Shown {
    on: vm.IsPreview && !vm.IsFullScreen
    Button {
      objectName: "settingModeButton"
      anchors { left: parent.left; top: parent.top; margins: Theme.gapXL }
      isWayBack: visible && vm.IsPreview && !vm.IsFullScreen
      tone: "plain"
      icon: "back"
      text: "設定に戻る"
      onClicked: act("SwitchPreview", false)
    }
    IconButton {
      objectName: "fullScreenOnButton"
      anchors { right: parent.right; top: parent.top; margins: Theme.gapXL }
      implicitWidth: Theme.touch
      icon: "expand"
      onClicked: act("SwitchFullScreen", true)
    }
    Column {
      anchors { left: parent.left; leftMargin: Theme.gapXL; verticalCenter: parent.verticalCenter }
      spacing: Theme.gapM
      Repeater {
        model: vm.Slots
        IconCard {
          required property var row
          required property int index
          objectName: "previewSlot"
          width: Theme.touchLarge
          height: width
          icon: row
          onClicked: act("PickSlot", index)
        }
      }
    }
    Column {
      anchors { right: parent.right; rightMargin: Theme.gapXL; verticalCenter: parent.verticalCenter }
      spacing: Theme.gapL
      Repeater {
        model: vm.Students
        IconCard {
          required property var row
          required property int index
          objectName: "costumeChangeIcon"
          anchors.horizontalCenter: parent.horizontalCenter
          visible: row.CanDress
          width: Theme.card * 0.8
          height: width
          icon: row.Icon
          onClicked: act("ChangeCostume", index)
          Coin {
            anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom; bottomMargin: -Theme.gapM }
            width: Theme.sizeHeading
            border: 3
            borderColor: Theme.paper
            icon: "shirt"
          }
        }
      }
      Button {
        objectName: "swapFrontAndBackCharacterButton"
        anchors.horizontalCenter: parent.horizontalCenter
        visible: vm.Students.length > 1
        tone: "plain"
        icon: "exchange"
        text: "前後"
        onClicked: act("SwapFrontAndBack")
      }
    }
    // Each slider lies below the room, so that a student stands over her own face.
    Panel {
      visible: vm.Students.length > 0
      x: stage.range.x - Theme.gapXXL
      width: stage.range.width + 2 * Theme.gapXXL
      anchors { bottom: parent.bottom; bottomMargin: Theme.gapXL }
      height: sliders.height + 2 * Theme.gapM
      color: Theme.glass
      colorTo: Theme.glass
      Touch { anchors.fill: parent }
      Column {
        id: sliders
        anchors { horizontalCenter: parent.horizontalCenter; top: parent.top; topMargin: Theme.gapM }
        width: stage.range.width + Theme.sizeHeading
        Repeater {
          model: vm.Students
          Item {
            required property var row
            required property int index
            width: sliders.width
            height: Theme.touch
            Slider {
              objectName: "slideBar"
              anchors { left: parent.left; right: parent.right; verticalCenter: parent.verticalCenter }
              value: row.Position
              onMoved: value => act("MoveStudent", index, value)
            }
            ThingIcon {
              anchors.verticalCenter: parent.verticalCenter
              x: Theme.sizeHeading / 2 + stage.range.width * row.Position / 100 - width / 2
              width: Theme.touchSmall
              height: width
              icon: row.Icon
            }
          }
        }
      }
    }
  }
  Touch {
    objectName: "fullScreenOffButton"
    anchors.fill: parent
    visible: vm.IsFullScreen
    isWayBack: visible
    onClicked: act("SwitchFullScreen", false)
  }
}
