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
  readonly property real inset: Theme.gapXXL
  readonly property real step: (width - 2 * inset) / places
  readonly property real middle: height * 0.64
  readonly property int count: way.Cells.length
  readonly property bool overflows: count > places
  readonly property real end: Math.max(0, count - places) * step  // how far it scrolls
  readonly property var colors: ({Normal: Theme.inkBlue, Branch: Theme.inkGreen, Hard: Theme.inkRed})
  readonly property real before: inset + (overflows ? 0 : (places - count) * step / 2)  // the first place

  // The way winds. Places have whole numbers, and what lies between them the parts.
  function heightOf(place) { return 30 * Math.sin(1.9 * place + 0.4) }
  function yAt(place) {
    let before = Math.floor(place), part = place - before
    let eased = part * part * (3 - 2 * part)
    return middle + heightOf(before) + (heightOf(before + 1) - heightOf(before)) * eased
  }
  function open() { view.contentX = overflows ? way.First * step : 0 }
  function scroll(by) { view.contentX = Math.max(0, Math.min(end, view.contentX + by * step)) }
  function roadAt(x) { return yAt((x - before) / step - 0.5) }
  // On another map, and with each step ahead, the player sees where they are.
  readonly property string present: [way.Thema, way.Season, way.First].join()
  onPresentChanged: Qt.callLater(open)
  onStepChanged: Qt.callLater(open)
  onVisibleChanged: if (visible) open()

  component Stone: Rectangle {
    property real place  // on the way
    property bool lit
    property color shine
    x: (place - Math.floor(place + 0.5) + 0.5) * path.step - width / 2
    y: path.yAt(place) - height / 2
    width: 14; height: 14
    radius: width / 2
    color: lit ? shine : Theme.paleGray
    scale: lit ? 1 : 0.75
    Behavior on scale { enabled: path.opens; NumberAnimation { duration: Theme.calm; easing.type: Theme.spring } }
  }

  QuestLand {    // far away, and slower
    x: -0.4 * view.contentX
    width: path.width + 0.4 * path.end
    height: path.height
    look: Theme.land[path.way.Thema]
    season: path.way.Season
    horizon: path.height * 0.16
  }
  Flickable {
    id: view
    anchors.fill: parent
    contentWidth: path.width + path.end
    interactive: path.overflows
    boundsBehavior: Flickable.DragOverBounds
    clip: path.overflows
    Behavior on contentX {
      enabled: !view.moving && !view.dragging
      NumberAnimation { duration: Theme.calm; easing.type: Theme.settle }
    }

    QuestLand {
      width: path.width + path.end
      height: view.height
      look: Theme.land[path.way.Thema]
      season: path.way.Season
      horizon: path.height * 0.3
      roadAt: path.roadAt
    }
    Item {
      x: path.before
      width: path.count * path.step
      height: view.height
      Repeater {
        model: path.way.Cells
        Item {
          id: cell
          required property int index
          required property var row
          readonly property bool leadsHere: row.IsCleared || (row.IsCurrentNode && !row.IsOpening)
          readonly property color shine: path.colors[row.Thema]
          property real gone: leadsHere ? 1 : 0  // of the way from the place before
          readonly property bool isReached: gone === 1
          Behavior on gone { enabled: path.opens; NumberAnimation { duration: 1000 } }
          onIsReachedChanged: if (isReached && path.opens) joy.start()
          x: index * path.step
          width: path.step
          height: path.height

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
              name: cell.row.UnlockText ? "lock" : cell.row.IsFirstNode ? "school" : cell.row.QuestType === "Episode" ? "book" : cell.row.IsBoss ? "crown" : "flag"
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
              Lively on scale {
                shown: cell.row.IsCurrentNode
                NumberAnimation { from: 1; to: 1.4; duration: 1200; easing.type: Easing.OutQuad }
                PauseAnimation { duration: 300 }
                PropertyAction { value: 1 }
              }
              opacity: Math.max(0, 1 - (scale - 1) / 0.4)
            }
            SequentialAnimation {
              id: joy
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
            color: strong ? cell.shine : Theme.glass
            Label {
              id: name
              objectName: "stageText"
              anchors.centerIn: parent
              text: cell.row.LocationName
              size: Theme.sizeSmall
              weight: Theme.heavy
              color: plate.strong ? Theme.white : Theme.ink
            }
          }
          Tag {
            objectName: "unlockDateText"
            visible: cell.row.UnlockText !== ""
            anchors { top: plate.bottom; topMargin: Theme.gapXS; horizontalCenter: parent.horizontalCenter }
            tone: "warm"
            text: cell.row.UnlockText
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

      Effect { id: spark; x: (walker.place + 0.5) * path.step; y: path.yAt(walker.place) }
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
        scale: 0.22
        transform: Scale { xScale: walker.walks ? -1 : 1 }
      }
    }
  }

  // Somebody lives here, too.
  Repeater {
    model: 3
    Item {
      id: butterfly
      required property int index
      property real time: index * 2
      NumberAnimation on time { from: butterfly.index * 2; to: butterfly.index * 2 + 8 * Math.PI; duration: 60000; loops: Animation.Infinite }
      x: path.width * (0.2 + 0.3 * index + 0.1 * Math.sin(time))
      y: path.height * (0.42 + 0.08 * Math.sin(2.5 * time) + 0.03 * Math.sin(7 * time))
      rotation: 24 * Math.cos(time)
      Repeater {
        model: [-1, 1]
        Rectangle {
          required property int modelData
          x: modelData < 0 ? -width : 0
          width: 14 * (0.35 + 0.65 * Math.abs(Math.sin(40 * butterfly.time)))
          height: 18
          radius: width / 2
          color: butterfly.index === 1 ? Theme.gold.pale : Theme.paper
          border { width: Theme.lineWidth; color: Theme.land[path.way.Thema].petal }
        }
      }
    }
  }
  Arrows {
    anchors { left: parent.left; right: parent.right; margins: Theme.gapM }
    y: path.middle - height / 2
    height: Theme.touchSmall
    visible: path.overflows
    canGoBack: view.contentX > 1
    canGoOn: view.contentX < path.end - 1
    onTurned: by => path.scroll(by)
  }
}
