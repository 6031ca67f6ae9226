import QtQuick
import Game
import "../kit"

Page {
  id: page

  StudentStage {
    id: stage
    width: parent.width * 0.45
    height: parent.height
    figure: vm.Figure
    canTurn: vm.CanTurn
    onTurned: by => act("Turn", by)
  }

  Panel {
    anchors { left: stage.right; leftMargin: Theme.gapL; right: parent.right }
    height: parent.height
    Touch { anchors.fill: parent }
    PersonSheet {
      anchors { fill: parent; margins: Theme.gapXL; bottomMargin: ways.height + 2 * Theme.gapXL }
      person: vm.Person
      Label { objectName: "affectionLevelText"; text: "<color=#fa3c8c>♥ </color>親愛度　" + vm.Collection.Affection; weight: Theme.bold }
    }
    Row {
      id: ways
      anchors { left: parent.left; right: parent.right; bottom: parent.bottom; margins: Theme.gapXL }
      spacing: Theme.gapL
      component Way: Card {
        id: way
        property string text
        property string count
        property string icon
        width: (ways.width - 2 * ways.spacing) / 3
        height: Theme.touchLarge * 1.3
        Icon { id: sign; anchors { left: parent.left; leftMargin: Theme.gapL; verticalCenter: parent.verticalCenter } name: way.icon; size: Theme.sizeHeading; color: Theme.azure }
        Label { id: name; anchors { left: sign.right; leftMargin: Theme.gapM; top: parent.top; topMargin: Theme.gapM } text: way.text; size: Theme.sizeSmall; weight: Theme.bold; color: Theme.inkSoft }
        Label { anchors { left: name.left; top: name.bottom } text: way.count; weight: Theme.heavy }
      }
      Way { objectName: "costumeButton"; text: "衣装"; icon: "shirt"; count: vm.Collection.Costumes; onClicked: act("OpenCostumeWindow") }
      Way { objectName: "styleButton"; text: "スタイル"; icon: "cards"; count: vm.Collection.Styles; onClicked: act("MoveToCharacterList") }
      Way { objectName: "episodeButton"; text: "エピソード"; icon: "book"; count: vm.Collection.Episodes; onClicked: act("MoveToEpisode") }
    }
  }
}
