import QtQuick
import Game
import "../../game_ui/kit"
import "../report"

// The glass over a battle. Left: who acts next. Top: which side wins, and the buttons. Bottom: the player's students.
Item {
  id: hud
  anchors.fill: parent

  // The views above enemies follow them.
  Repeater {
    model: vm.InWorld
    WorldStatus {
      required property var row
      readonly property var place: vm.Places[row.Id]
      status: row
      x: (place?.X ?? 0) - width / 2
      y: hud.height - (place?.Y ?? 0) - height
      visible: opacity > 0 && !!place && !vm.HasCockpitView
    }
  }
  Rectangle { anchors.fill: parent; color: Theme.phoneTo; opacity: vm.OverlayFade; visible: opacity > 0 }

  Item {
    id: layer
    anchors.fill: parent
    visible: vm.IsActive && !vm.Result.IsCovered

    Box {
      id: turn
      x: 20
      y: 16
      width: 314
      height: 86
      radius: Theme.radiusM
      color: Theme.paper
      colorTo: Theme.paperTo
      lift: Theme.liftLow
      shadow: Theme.shade
      Label { x: 18; y: 8; width: parent.width - 36; height: 26; text: vm.Quest; size: Theme.sizeNote; lineHeight: 1; weight: Theme.bold; color: Theme.inkSoft }
      Label { x: 18; y: 40; height: 38; text: "TURN"; size: Theme.sizeText; weight: Theme.heavy; color: Theme.tones.primary.deep }
      Label {
        objectName: "turnText"
        visible: vm.Turn.Number > 0  // the first one is yet to begin
        anchors { right: parent.right; rightMargin: Theme.gapM }
        y: 34
        height: 46
        text: two(vm.Turn.Number) + "/<size=28>" + two(vm.Turn.Count) + "</size>"
        size: Theme.sizeHeading
        lineHeight: 1
        weight: Theme.heavy
        color: Theme.ink
        function two(number) { return String(number).padStart(2, "0") }
      }
    }
    ActionStrip { objectName: "queue"; x: 26; y: 122; icons: vm.ActionQueue }

    Item {
      id: top
      anchors { left: turn.right; right: buttons.left; leftMargin: Theme.gapL; rightMargin: Theme.gapL }
      TeamBar {
        anchors.horizontalCenter: parent.horizontalCenter
        y: vm.Boss ? 6 : 18
        width: Math.min(760, parent.width)
        teams: vm.Teams
        players: vm.Players
        enemies: vm.Enemies
      }
      BossBar {
        anchors.horizontalCenter: parent.horizontalCenter
        y: 58
        width: Math.min(760, parent.width)
        visible: !!vm.Boss
        boss: vm.Boss
        score: vm.BossScore
      }
    }

    TurnBanner { anchors { left: parent.left; right: parent.right; top: parent.top; topMargin: Theme.headerRoom } call: vm.TurnBanner }  // above all heads
    SkillBanner {
      x: vm.SkillBanner.IsEnemy ? parent.width - width - 60 : 150
      y: parent.height - 300
      call: vm.SkillBanner
    }
    Column {
      anchors { right: parent.right; rightMargin: Theme.touchSmall; verticalCenter: parent.verticalCenter; verticalCenterOffset: 110 }  // below the numbers of the opponents
      visible: vm.TotalDamage.Opacity > 0 && vm.TotalDamage.Damage
      opacity: vm.TotalDamage.Opacity
      scale: vm.TotalDamage.Scale
      transformOrigin: Item.Right
      Label { anchors.right: parent.right; text: "Total Damage"; size: Theme.sizeLarge; weight: Theme.heavy; color: Theme.paper; outline: Theme.phoneTo; outlineWidth: 0.14 }
      Label { anchors.right: parent.right; text: vm.TotalDamage.Damage; size: 1.5 * Theme.sizeDisplay; lineHeight: 1; letterSpacing: 0.05; weight: Theme.heavy; color: Theme.gold.top; outline: Theme.gold.deep; outlineWidth: 0.1 }
      Label { anchors.right: parent.right; visible: vm.TotalDamage.Hits > 0; text: vm.TotalDamage.Hits + " Hit"; size: Theme.sizeTitle; weight: Theme.heavy; color: Theme.paper; outline: Theme.phoneTo; outlineWidth: 0.14 }
    }

    PauseMenu { anchors.fill: parent; visible: vm.IsMenuOpen; legend: vm.Legend; onClosed: act("Pause") }

    component Group: Row {
      id: group
      property var rows
      spacing: Theme.gapS
      Repeater {
        model: group.rows
        StatusCard {
          required property var row
          required property int index
          status: row
          place: (row.IsEnemy ? "Enemy" : "") + index
          zoom: group.scale
          interactable: vm.IsInteractable
          onClicked: act("OpenDetails", row.Id)
        }
      }
    }
    Group {
      objectName: "enemies"
      readonly property real across: vm.IsMenuOpen ? 800 : 600
      anchors { top: parent.top; topMargin: vm.IsMenuOpen ? 260 : 200 }
      x: Math.max(24 - width * (1 - scale) / 2, parent.width - across - width / 2)
      scale: vm.IsMenuOpen ? 1 : 0.8
      transformOrigin: Item.Top
      rows: vm.Enemies
      visible: vm.IsMenuOpen || (vm.HasStaticCamera && !vm.HasCockpitView)
    }
    Group {
      objectName: "players"
      anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom; bottomMargin: Theme.gapM }
      rows: vm.Players
    }

    Row {
      id: buttons
      anchors { right: parent.right; top: parent.top; rightMargin: Theme.gapL; topMargin: Theme.gapM }
      spacing: Theme.gapS
      enabled: vm.IsInteractable
      HudButton {
        objectName: "cockpitViewChangeButton"
        icon: "user"
        on: vm.HasCockpitView
        locked: !vm.Available.CockpitViewChange
        onChosen: act("ChangeCockpitView")
        onRefused: act("ExplainLock", "BattleCokpitViewChange")
      }
      HudButton {
        objectName: "cameraChangeButton"
        icon: "camera"
        on: vm.HasStaticCamera
        locked: !vm.Available.CameraChange
        onChosen: act("ChangeCamera")
        onRefused: act("ExplainLock", "BattleCameraViewChange")
      }
      HudButton {
        objectName: "speedButton"
        icon: "fast"
        text: "x" + vm.Speed
        on: vm.Speed > 1
        locked: !vm.Available.Speed
        onChosen: act("ChangeSpeed")
        onRefused: act("ExplainLock", "BattleSpeed")
      }
      HudButton {
        objectName: "skipButton"
        icon: "skip"
        locked: !vm.Available.Skip
        onChosen: act("Skip")
        onRefused: act("ExplainLock", "BattleSkip")
      }
      HudButton { objectName: "pauseButton"; isWayBack: !vm.IsMenuOpen; icon: vm.IsMenuOpen ? "play" : "pause"; onChosen: act("Pause") }
    }
  }

  Button {
    objectName: "skipWaitButton"
    anchors { right: parent.right; top: parent.top; margins: Theme.gapXL }
    visible: vm.IsLate && vm.Available.Skip
    icon: "skip"
    text: "スキップ"
    onClicked: act("Skip")
  }
  Loader {
    anchors.fill: parent
    active: !!vm.Details
    sourceComponent: DetailsSheet { details: vm.Details; onClosed: act("CloseDetails"); onScrolled: by => act("ScrollDetails", by) }
  }
  Loader {
    anchors.fill: parent
    active: !!vm.Result.Banner
    sourceComponent: ResultSheets { result: vm.Result }
  }
}
