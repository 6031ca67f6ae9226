import QtQuick
import Game
import "../icons"
import "../kit"

// All that was said so far, the newest at the end. Lines can be heard again, and the story told from there.
Item {
  id: backlog
  property alias lines: list.rows
  signal heard(int line)
  signal resumed(int frame)
  signal closed()

  Touch { anchors.fill: parent; onClicked: backlog.closed() }
  Rectangle { anchors.fill: parent; color: Theme.backdrop }

  Panel {
    anchors { fill: parent; leftMargin: Theme.categoryWidth; rightMargin: Theme.categoryWidth; topMargin: Theme.gapXXL; bottomMargin: Theme.gapXXL }
    Touch { anchors.fill: parent }
    Label { x: Theme.gapXXL; y: Theme.gapL; height: Theme.touchSmall; text: "バックログ"; size: Theme.sizeTitle; weight: Theme.heavy; color: Theme.ink }
    IconButton {
      objectName: "CloseButton"
      anchors { right: parent.right; top: parent.top; margins: Theme.gapL }
      icon: "close"
      isWayBack: true
      onClicked: backlog.closed()
    }
    List {
      id: list
      anchors { fill: parent; topMargin: Theme.windowHeader; leftMargin: Theme.gapXL; rightMargin: Theme.gapXL; bottomMargin: Theme.gapL }
      emptyText: "まだ何も話していません"
      spacing: Theme.gapL
      opensAt: -1
      delegate: Item {
        id: line
        required property var row
        readonly property bool isAnswer: row.SelectionMasterId !== undefined && row.SelectionMasterId !== null
        width: ListView.view.width
        height: Math.max(isAnswer ? 0 : 120, words.y + words.height + Theme.gapM)

        ThingIcon { visible: !line.isAnswer; icon: line.row.SpeakerIcon; width: 112; height: 112 }
        Label {
          id: name
          visible: !line.isAnswer
          x: 140
          width: parent.width - 2 * x
          text: line.row.Name + (line.row.Affiliation ? " <size=24>" + line.row.Affiliation + "</size>" : "")
          size: Theme.sizeLarge
          weight: Theme.heavy
          color: Theme.tones.primary.deep
        }
        Box {
          visible: line.isAnswer
          anchors.fill: words
          anchors.margins: -Theme.gapM
          radius: Theme.radiusM
          color: Theme.tones.primary.top
          colorTo: Theme.tones.primary.bottom
        }
        Label {
          id: words
          objectName: "line"
          x: 140 + (line.isAnswer ? Theme.gapM : 0)
          y: line.isAnswer ? Theme.gapM : name.height + Theme.gapXS
          width: parent.width - 2 * 140 - (line.isAnswer ? 2 * Theme.gapM : 0)
          wrap: true
          text: line.row.Text
          size: Theme.sizeText
          weight: line.isAnswer ? Theme.bold : Theme.medium
          color: line.isAnswer ? Theme.inkOnColor : Theme.ink
        }
        Icon {
          anchors { right: words.right; verticalCenter: words.verticalCenter }
          visible: line.isAnswer && line.row.IsAnswered
          name: "done"
          size: Theme.sizeLarge
          color: Theme.inkOnColor
        }
        Row {
          visible: !line.isAnswer
          anchors.right: parent.right
          spacing: Theme.gapS
          IconButton {
            objectName: "voice"
            icon: line.row.IsPlaying ? "waves" : "sound"
            visible: line.row.VoiceAssetId
            interactable: !line.row.IsPlaying
            onClicked: backlog.heard(line.row.Id)
          }
          IconButton {
            objectName: "resume"
            icon: line.row.ForwardFrame ? "forward" : "undo"
            onClicked: backlog.resumed(line.row.FrameId)
          }
        }
      }
    }
  }
}
