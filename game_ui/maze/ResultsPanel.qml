import QtQuick
import Game
import "../icons"
import "../kit"

// Back at daylight: how far it went, what it brought, and with whom. One of them stands beside it.
Item {
  id: panel
  readonly property var results: vm.Results
  anchors.fill: parent
  Panel {
    id: sheet
    // Missions that have been finished with the search are told above it.
    anchors { right: parent.right; top: parent.top; bottom: parent.bottom; topMargin: Theme.headerRoom + Theme.gapXXL; rightMargin: Theme.gapXXL; bottomMargin: Theme.gapXL }
    width: Math.min(parent.width * 0.66, 1240)

    Box {
      id: head
      width: parent.width
      height: 190
      radius: parent.radius
      round: Box.Top
      color: panel.results.IsCompleted ? Theme.tones.primary.bottom : Theme.sunset.top
      colorTo: panel.results.IsCompleted ? Theme.tones.primary.top : Theme.sunset.middle
      component Fact: Column {
        property string name
        property string value
        Label { text: name; size: Theme.sizeSmall; weight: Theme.bold; color: Theme.inkOnColor }
        Label { text: value; size: Theme.sizeDisplay; weight: Theme.heavy; color: Theme.inkOnColor }
      }
      Row {
        anchors { left: parent.left; leftMargin: Theme.gapXXL; verticalCenter: parent.verticalCenter }
        spacing: 1.5 * Theme.gapXXL
        Fact { objectName: "areaLevel"; name: panel.results.IsCompleted ? "探索成功" : "探索終了"; value: panel.results.Area }
        Fact { name: "到達"; value: panel.results.Progress }
        Fact { name: "撃破"; value: panel.results.Defeated }
      }
      Tag {
        anchors { right: parent.right; rightMargin: Theme.gapXXL; verticalCenter: parent.verticalCenter }
        visible: panel.results.IsNewRecord
        height: Theme.touchSmall
        text: "NEW RECORD"
        tone: "warm"
        strong: true
        NumberAnimation on scale { running: visible; from: 1.6; to: 1; duration: Theme.slow; easing.type: Theme.spring }
      }
    }

    Column {
      id: ore
      anchors { left: parent.left; top: head.bottom; leftMargin: Theme.gapXXL; topMargin: Theme.gapL }
      width: parent.width * 0.385
      spacing: Theme.gapS
      Row {
        spacing: Theme.gapM
        Picture { anchors.verticalCenter: parent.verticalCenter; width: Theme.sizeDisplay; height: width; key: vm.Screen.OrePicture }
        Label { objectName: "totalOre"; text: panel.results.Total; size: Theme.sizeDisplay; weight: Theme.heavy; color: Theme.ink }
      }
      component Account: Column {
        id: account
        property string name
        property string sign
        property string sum
        property color ink
        property var lines
        width: ore.width
        Row {
          spacing: Theme.gapM
          Label { text: account.name; size: Theme.sizeSmall; weight: Theme.bold; color: Theme.inkSoft }
          Label { text: "<color=" + account.ink + ">" + (account.sum === "0" ? "0" : account.sign + account.sum); weight: Theme.heavy }
        }
        property int first  // of all lines, which come one after the other
        Repeater {
          model: account.lines
          InfoRow {
            id: line
            property real isTold: 0
            width: account.width
            height: Theme.sizeHeading
            text: row.Text
            value: row.Value
            opacity: isTold
            transform: Translate { x: (isTold - 1) * Theme.gapXL }
            SequentialAnimation on isTold {
              PauseAnimation { duration: 300 + 2 * Theme.stagger * (account.first + index) }
              NumberAnimation { from: 0; to: 1; duration: Theme.calm; easing.type: Theme.settle }
            }
          }
        }
      }
      Account { name: "獲得"; sign: "+"; sum: panel.results.Gained; ink: Theme.inkBlue; lines: panel.results.Gains }
      Account { name: "消失"; sign: "-"; sum: panel.results.Lost; ink: Theme.inkRed; lines: panel.results.Losses; first: 4 }
    }

    Column {
      id: found
      anchors { right: parent.right; top: head.bottom; rightMargin: Theme.gapXXL; topMargin: Theme.gapL }
      width: parent.width * 0.5
      spacing: Theme.gapM
      component Things: Column {
        id: things
        property string name
        property string button
        property string opens
        property var icons
        property bool hasMore: icons.length > 6
        readonly property real cell: (found.width - 5 * Theme.gapM) / 6
        width: found.width
        visible: icons.length > 0
        spacing: Theme.gapS
        SectionTitle {
          width: parent.width
          text: things.name
          Button { objectName: things.button; visible: things.hasMore; implicitHeight: Theme.touchSmall; text: "詳細"; tone: "plain"; size: Theme.sizeSmall; onClicked: act(things.opens) }
        }
        Row {
          spacing: Theme.gapM
          Repeater {
            model: things.icons
            ThingIcon { visible: index < 6; width: Math.min(things.cell, Theme.touchLarge + Theme.gapS); height: width; icon: row }
          }
        }
      }
      Things { name: "メンバー"; button: "characterButton"; opens: "Results.OpenCharacters"; icons: panel.results.Characters }
      Things { name: "メモリー"; button: "memoryButton"; opens: "Results.OpenMemories"; icons: panel.results.Memories }
      Things { name: "レリック"; button: "relicButton"; opens: "Results.OpenRelics"; icons: panel.results.Relics; hasMore: true }
    }

    Row {
      anchors { right: parent.right; bottom: parent.bottom; margins: Theme.gapXL }
      spacing: Theme.gapL
      Button { objectName: "retrieveButton"; icon: "gem"; text: "ザルヴィ鉱を回収"; tone: "warm"; dimmed: !panel.results.CanRetrieve; onClicked: act("Results.Retrieve") }
      Button { objectName: "nextResultButton"; icon: "forward"; text: "次へ"; onClicked: act("Results.Next") }
    }
  }
}
