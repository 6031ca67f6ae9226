import QtQuick
import Game
import "../icons"
import "../kit"
import "../maze_entrance"
import "../maze_tune_up"

// The maze. Each place of it comes towards the player, who then passes it; what they carry stays in view all the way.
Item {
  id: maze
  readonly property var screen: vm.Screen
  readonly property bool isSheet: ["TuneUp", "Dungeon", "Lost"].includes(screen.Panel)
  anchors.fill: parent

  // Behind a sheet that fills the screen the place is dim. Otherwise it is what the player sees first.
  Rectangle {
    anchors.fill: parent
    color: Theme.dark
    opacity: maze.isSheet ? 0.32 : 0.08
    Behavior on opacity { NumberAnimation { duration: Theme.calm } }
  }
  NavigatorCharacter {
    objectName: "guardian"
    x: Theme.gapXXL
    y: maze.height * 0.1
    width: maze.width * 0.34
    height: maze.height
    nearness: 1.1 * maze.height / Theme.stageHeight
  }

  MazePlace { name: "Entrance"; EntrancePanel { objectName: "entrance" } }
  MazePlace { name: "Route"; RoutePanel { id: route } }
  MazePlace { name: "Relics"; RelicPanel {} }
  MazePlace { name: "Shop"; ShopPanel {} }
  MazePlace { name: "Event"; EventPanel {} }
  MazePlace { name: "HelpOption"; HelpKindPanel {} }
  MazePlace { name: "HelpDecision"; HelperPanel {} }
  MazePlace { name: "Results"; ResultsPanel {} }
  MazePlace { name: "TuneUp"; TuneUpPanel { objectName: "tuneUp" } }
  MazePlace {
    name: "Dungeon"
    Panel {
      anchors.centerIn: parent
      width: 900
      height: 520
      Label { objectName: "runText"; anchors { fill: parent; margins: Theme.gapXL } wrap: true; text: vm.Screen.RunText; color: Theme.ink }
    }
    Button { anchors { left: parent.left; top: parent.top; margins: Theme.gapXL } icon: "back"; text: "戻る"; tone: "plain"; isWayBack: true; onClicked: act("MoveBack") }
  }
  MazePlace {
    name: "Lost"
    Panel {
      anchors.centerIn: parent
      width: 900
      height: 420
      Column {
        anchors.centerIn: parent
        spacing: Theme.gapL
        Icon { anchors.horizontalCenter: parent.horizontalCenter; name: "compass"; size: Theme.sizeDisplay; color: Theme.azure }
        Label { anchors.horizontalCenter: parent.horizontalCenter; text: "メイズとの通信が途切れました"; size: Theme.sizeLarge; weight: Theme.heavy; color: Theme.ink }
        Label { anchors.horizontalCenter: parent.horizontalCenter; text: "探索は、さっきの場所から続けられます。"; color: Theme.inkSoft }
        Row {
          anchors.horizontalCenter: parent.horizontalCenter
          spacing: Theme.gapL
          Button { objectName: "backButton"; text: "戻る"; tone: "plain"; isWayBack: true; onClicked: act("MoveBack") }
          Button { objectName: "retryButton"; text: "もう一度"; icon: "refresh"; onClicked: act("Retry") }
        }
      }
    }
  }

  MazeWalk { picture: route.picture; isUnderWay: vm.Route.HasSetOut && maze.screen.Panel === "Route" }

  // ---- What a search always has in view

  Item {
    id: search
    anchors { fill: parent; leftMargin: Theme.gapXXL; rightMargin: Theme.gapXXL; topMargin: Theme.gapL; bottomMargin: Theme.gapL }
    opacity: maze.screen.IsSearching ? 1 : 0
    visible: opacity > 0
    enabled: maze.screen.IsSearching && !maze.screen.IsLeaving
    Behavior on opacity { NumberAnimation { duration: Theme.brisk } }

    Panel {
      width: progress.width + 2 * Theme.gapXL
      height: Theme.touch
      radius: Theme.roundEnds
      lift: Theme.liftLow
      Row {
        id: progress
        anchors.centerIn: parent
        spacing: Theme.gapM
        Icon { anchors.verticalCenter: parent.verticalCenter; name: "steps"; size: Theme.sizeTitle; color: Theme.azure }
        Label { objectName: "progressText"; anchors.verticalCenter: parent.verticalCenter; text: maze.screen.Progress; weight: Theme.heavy; color: Theme.ink }
      }
    }
    Row {
      anchors.right: parent.right
      spacing: Theme.gapM
      Currency { objectName: "oreAmount"; anchors.verticalCenter: parent.verticalCenter; picture: maze.screen.OrePicture; text: maze.screen.Ore; onClicked: act("OpenOre") }
      Button { objectName: "searchStatusButton"; icon: "backpack"; text: "探索状況"; tone: "plain"; onClicked: act("OpenSearchStatus") }
      Button { objectName: "stopSearchButton"; isWayBack: true; visible: maze.screen.CanStop; icon: "pause"; text: "中断"; tone: "plain"; onClicked: act("StopSearch") }
    }
    Row {
      id: members
      anchors.bottom: parent.bottom
      spacing: Theme.gapM
      Repeater {
        model: maze.screen.Members
        StatusIcon { objectName: "member"; width: Theme.touchLarge; height: width + Theme.sizeTitle; icon: row.Icon; hpPercent: row.HpPercent }
      }
    }
    List {
      anchors { bottom: parent.bottom; bottomMargin: -Theme.gapL; right: parent.right }
      width: Math.min(count * (Theme.touchLarge + spacing) + spacing, parent.width - members.width - Theme.gapXL)
      height: Theme.touchLarge + Theme.gapS + Theme.gapL
      across: true
      rows: maze.screen.Relics
      spacing: Theme.gapS
      paper: Theme.transparent
      emptyText: ""
      delegate: ThingIcon { required property var row; width: Theme.touchLarge; height: width; icon: row }
    }
  }
}
