import QtQuick
import Game
import "../icons"
import "../kit"

// The way from place to place on a map, as far as it leads today. The leader of the party stands where the player is,
// and walks on when a new place opens.
//
//   QuestPath { way: vm.Map; leader: vm.Leader; opens: vm.IsStageOpening; onPicked: index => act("Meet", index) }
Item {
  id: path
  property var way
  property string leader
  property bool opens: false
  signal picked(int index)

  readonly property int places: 9                     // that are seen at once
  readonly property real step: width / places
  readonly property real middle: height * 0.62
  readonly property int count: way.Cells.length
  readonly property bool overflows: count > places
  readonly property var colors: [Theme.azure, Theme.turquoise, Theme.redRyb]
  readonly property var doodles: ["tree", "flower", "cloud", "leaf", "star", "pencil", "sun", "music"]

  // The way winds. Places have whole numbers, and what lies between them the parts.
  function heightOf(place) { return 30 * Math.sin(1.9 * place + 0.4) }
  function yAt(place) {
    let before = Math.floor(place), part = place - before
    let eased = part * part * (3 - 2 * part)
    return middle + heightOf(before) + (heightOf(before + 1) - heightOf(before)) * eased
  }
  function open() { view.contentX = overflows ? way.First * step : 0 }
  function scroll(by) { view.contentX = Math.max(0, Math.min(view.contentWidth - width, view.contentX + by * step)) }
  readonly property int first: way.First
  onFirstChanged: open()
  onStepChanged: open()
  onVisibleChanged: if (visible) open()

  component Stone: Rectangle {
    property real place  // on the way
    property bool lit
    property color shine
    x: (place - Math.floor(place + 0.5) + 0.5) * path.step - width / 2
    y: path.yAt(place) - height / 2
    width: 14; height: 14
    radius: width / 2
    color: lit ? shine : Theme.line
    scale: lit ? 1 : 0.75
    Behavior on scale { enabled: path.opens; NumberAnimation { duration: Theme.calm; easing.type: Theme.spring } }
  }

  Flickable {
    id: view
    anchors.fill: parent
    contentWidth: Math.max(path.count, path.places) * path.step
    interactive: path.overflows
    boundsBehavior: Flickable.DragOverBounds
    clip: path.overflows
    Behavior on contentX {
      enabled: !view.moving && !view.dragging
      NumberAnimation { duration: Theme.calm; easing.type: Theme.settle }
    }

    Item {
      x: path.overflows ? 0 : (path.places - path.count) * path.step / 2
      width: path.count * path.step
      height: view.height
      Repeater {
        model: path.way.Cells
        Item {
          id: cell
          required property int index
          required property var row
          readonly property bool isReached: row.IsCleared || (row.IsCurrentNode && !row.IsOpening)
          readonly property color shine: path.colors[row.Thema]
          property real gone: isReached ? 1 : 0  // of the way that leads here
          Behavior on gone { enabled: path.opens; NumberAnimation { duration: 1000 } }
          onIsReachedChanged: if (isReached && path.opens) joy.start()
          x: index * path.step
          width: path.step
          height: path.height

          Icon {    // somebody has drawn on the map
            x: parent.width * (cell.index % 3) / 4
            y: cell.index % 2 ? Theme.gapM : path.height - height - Theme.gapM
            name: path.doodles[(cell.row.LocationNodeSequence + cell.index) % path.doodles.length]
            size: Theme.sizeHeading
            color: Theme.line
            rotation: 16 * Math.sin(cell.index * 2.3)
            opacity: 0.7
          }
          Repeater {
            model: cell.row.IsFirstNode ? 0 : 3
            Stone {
              required property int index
              place: cell.index - 0.46 + 0.08 * index
              lit: cell.gone > index / 3
              shine: cell.shine
            }
          }
          Repeater {
            model: cell.row.IsLastNode ? 0 : 3
            Stone {
              required property int index
              place: cell.index + 0.3 + 0.08 * index
              lit: cell.row.IsCleared || cell.row.IsFirstNode
              shine: path.colors[cell.row.NextThema]
            }
          }

          Touch {
            id: sticker
            objectName: "stage"
            readonly property real size: cell.row.IsFirstNode ? 64 : cell.row.IsCurrentNode ? 116 : 96
            x: (parent.width - width) / 2
            y: path.yAt(cell.index) - height / 2
            width: size; height: size
            interactable: cell.row.ClearPlayers.length > 0
            onClicked: path.picked(cell.index)
            Box {
              anchors.fill: parent
              radius: Theme.roundEnds
              color: cell.row.IsFirstNode || cell.isReached ? Qt.lighter(path.colors[cell.row.IsFirstNode ? cell.row.NextThema : cell.row.Thema], 1.25) : Theme.desk
              colorTo: cell.row.IsFirstNode || cell.isReached ? path.colors[cell.row.IsFirstNode ? cell.row.NextThema : cell.row.Thema] : Theme.paleGray
              border: Theme.edge
              borderColor: Theme.paper
              lift: cell.isReached ? Theme.liftCard : Theme.liftLow
              shadow: Theme.shade
            }
            Icon {
              anchors.centerIn: parent
              name: cell.row.UnlockText ? "lock" : cell.row.IsFirstNode ? "school" : cell.row.QuestType === 3 ? "book" : cell.row.IsBoss ? "crown" : "flag"
              size: parent.width * 0.46
              color: cell.row.IsFirstNode || cell.isReached ? Theme.inkOnColor : Theme.inkFaint
            }
            Icon {
              visible: cell.row.IsCleared
              anchors { right: parent.right; bottom: parent.bottom; margins: -Theme.gapXS }
              name: "done"
              size: Theme.sizeTitle
              color: Theme.tones.good.bottom
            }
            Rectangle {    // here it goes on
              anchors.centerIn: parent
              visible: cell.row.IsCurrentNode && cell.isReached && !cell.row.IsCleared
              width: parent.width; height: width
              radius: width / 2
              color: Theme.transparent
              border { width: Theme.frame; color: cell.shine }
              SequentialAnimation on scale {
                running: cell.row.IsCurrentNode
                loops: Animation.Infinite
                NumberAnimation { from: 1; to: 1.4; duration: 1200; easing.type: Easing.OutQuad }
                PauseAnimation { duration: 300 }
              }
              opacity: Math.max(0, 1 - (scale - 1) / 0.4)
            }
            Effect { id: spark; anchors.centerIn: parent }
            SequentialAnimation {
              id: joy
              PauseAnimation { duration: 1000 }
              ScriptAction { script: spark.play("VE/StageOpen1") }
              NumberAnimation { target: sticker; property: "scale"; from: 1.3; to: 1; duration: Theme.slow; easing.type: Easing.OutBounce }
            }
          }

          Box {
            id: plate
            visible: !cell.row.IsFirstNode
            readonly property bool strong: cell.row.IsCurrentNode && cell.isReached
            x: (parent.width - width) / 2
            y: sticker.y + sticker.height + Theme.gapS
            width: name.width + Theme.gapL
            height: Theme.sizeSmall * 1.5
            radius: Theme.roundEnds
            color: strong ? cell.shine : Theme.transparent
            Label {
              id: name
              objectName: "stageText"
              anchors.centerIn: parent
              text: cell.row.LocationName
              size: Theme.sizeSmall
              weight: Theme.heavy
              color: plate.strong ? Theme.white : Theme.auroMetalSaurus
            }
          }
          Label {
            objectName: "unlockDateText"
            anchors { top: plate.bottom; horizontalCenter: parent.horizontalCenter }
            width: parent.width
            align: Label.Center
            text: cell.row.UnlockText
            size: Theme.sizeNote
            weight: Theme.bold
            color: Theme.tropicalOrange
          }

          Item {    // who has come just as far
            visible: cell.row.ClearPlayers.length > 0
            x: parent.width / 2
            y: sticker.y - height - Theme.gapS
            width: parent.width / 2
            height: Theme.touch
            Loader {
              active: parent.visible
              sourceComponent: Row {
                spacing: -Theme.gapS
                ThingIcon { width: Theme.touch; height: width; icon: cell.row.ClearPlayers[0].PlayerIconArgs }
                Badge {
                  objectName: "clearPlayerCount"
                  text: cell.row.ClearPlayers.length
                }
              }
            }
          }
        }
      }

      Figure {
        id: walker
        objectName: "leader"
        property real place: path.way.Current
        readonly property bool walks: steps.running
        Behavior on place { enabled: path.opens; NumberAnimation { id: steps; duration: 1000 } }
        visible: place >= 0
        key: path.leader
        trigger: walks ? "0_12hour" : "IdlingLoop"
        x: (place + 0.5) * path.step - 0.36 * path.step
        y: path.yAt(place - 0.36) + Theme.gapS
        scale: 0.19
        transform: Scale { xScale: walker.walks ? -1 : 1 }
      }
    }
  }
  Arrows {
    anchors { left: parent.left; right: parent.right; margins: -Theme.gapM }
    y: path.middle - height / 2
    height: Theme.touchSmall
    visible: path.overflows
    canGoBack: view.contentX > 1
    canGoOn: view.contentX < view.contentWidth - view.width - 1
    onTurned: by => path.scroll(by)
  }
}
