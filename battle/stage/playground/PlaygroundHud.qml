import QtQuick
import Game
import "../../../game_ui/kit"

// The developer's panels, which slide in from both sides.
Item {
  id: root
  readonly property int panelWidth: 760
  anchors.fill: parent

  component Field: Column {
    property string name
    property alias text: input.text
    signal edited(string text)
    Label { text: parent.name; size: Theme.sizeNote; color: Theme.inkSoft }
    TextField { id: input; width: parent.width; onEdited: text => parent.edited(text) }
  }
  component Group: Column {
    id: group
    property bool isEnemy
    property var tiles
    property string title
    width: root.panelWidth - 2 * Theme.gapL
    spacing: Theme.gapS
    SectionTitle { text: group.title; width: parent.width }
    Repeater {
      model: group.tiles
      Row {
        id: tile
        required property var modelData
        required property int index
        spacing: Theme.gapS
        Repeater {
          model: ["AssetKey", "Position", "Scale", "CameraDistance"]
          TextField {
            required property string modelData
            width: modelData === "AssetKey" ? 230 : 116
            text: tile.modelData[modelData]
            onEdited: text => act("EditTile", group.isEnemy, tile.index, modelData, text)
          }
        }
        IconButton { icon: "close"; onClicked: act("RemoveTile", group.isEnemy, tile.index) }
      }
    }
    Button { text: "追加"; tone: "plain"; onClicked: act("AddTile", group.isEnemy) }
  }

  Panel {
    id: actors
    width: root.panelWidth
    height: parent.height
    x: vm.Panels.ActorsAreOpen ? 0 : -width
    Behavior on x { NumberAnimation { duration: 200; easing.type: Easing.OutQuad } }
    Column {
      anchors { fill: parent; margins: Theme.gapL }
      spacing: Theme.gapL
      Group { title: "味方"; tiles: vm.Players; isEnemy: false }
      Group { title: "相手"; tiles: vm.Enemies; isEnemy: true }
      Button { text: "ならべる"; onClicked: act("ApplyActors") }
    }
  }
  IconButton {
    x: actors.x + actors.width + Theme.gapM
    anchors.verticalCenter: parent.verticalCenter
    icon: vm.Panels.ActorsAreOpen ? "left" : "right"
    onClicked: act("SlideActors")
  }

  Panel {
    id: settings
    width: root.panelWidth
    height: parent.height
    x: parent.width - (vm.Panels.SettingsAreOpen ? width : 0)
    Behavior on x { NumberAnimation { duration: 200; easing.type: Easing.OutQuad } }
    Scroll {
      anchors { fill: parent; margins: Theme.gapL }
      Column {
        width: parent.width
        spacing: Theme.gapM
        Flow {
          width: parent.width
          spacing: Theme.gapS
          Button { text: "味方のスキル"; onClicked: act("ApplyPlayer") }
          Button { text: "相手のスキル"; tone: "accent"; onClicked: act("ApplyEnemy") }
          Button { text: "カメラを戻す"; tone: "plain"; onClicked: act("ResetCamera") }
          Button { text: "フィールド"; tone: "plain"; onClicked: act("ToggleLegend") }
        }
        Repeater {
          model: ["motionName", "vfxAssetKey", "eventVfxAssetKey", "jumpActionOverride", "subsequentMotionName",
            "extraSkillAssetKey", "cutInAssetKey", "cameraAssetKey", "cockpitAssetId", "fieldJson"]
          Field {
            required property string modelData
            width: parent.width
            name: modelData
            text: vm.Settings[modelData]
            onEdited: text => act("EditSetting", modelData, text)
          }
        }
        Button { text: "フィールドを読みこむ"; tone: "plain"; onClicked: act("ApplyField") }
      }
    }
  }
  IconButton {
    x: settings.x - width - Theme.gapM
    anchors.verticalCenter: parent.verticalCenter
    icon: vm.Panels.SettingsAreOpen ? "right" : "left"
    onClicked: act("SlideSettings")
  }
}
