import QtQuick
import Game
import "../kit"
import "../icons"

// The stages of a challenge, and the team that the event lends for it.
Page {
  id: page
  readonly property var challenge: vm.Model

  Item {
    id: team
    width: 620
    height: parent.height
    // One in full, or a team as it stands: three in front, the others behind them.
    Repeater {
      id: members
      model: page.challenge.Characters
      Panel {
        id: member
        required property var modelData
        required property int index
        readonly property bool isAlone: members.count < 2
        readonly property int row: Math.floor(index / 3)
        readonly property int inRow: Math.min(3, members.count - 3 * row)
        objectName: "member"
        width: isAlone ? 400 : (team.width - 2 * Theme.gapM) / 3
        height: isAlone ? 712 : width + Theme.touchSmall
        x: isAlone ? (team.width - width) / 2 : (team.width - inRow * (width + Theme.gapM) + Theme.gapM) / 2 + (index % 3) * (width + Theme.gapM)
        y: isAlone ? 0 : Theme.gapXXL + row * (height + Theme.gapM)
        radius: Theme.radiusM
        Illustration {
          x: Theme.gapS
          y: Theme.gapS
          width: parent.width - 2 * Theme.gapS
          height: parent.height - Theme.gapS - Theme.touchSmall
          shape: member.isAlone ? "360x640" : "188x188"
          key: member.modelData.Picture
        }
        Picture {
          id: attribute
          anchors { left: parent.left; leftMargin: Theme.gapS; verticalCenter: who.verticalCenter }
          width: Theme.sizeLarge
          height: width
          key: member.modelData.AttributePicture
        }
        Label {
          id: who
          anchors { left: attribute.right; leftMargin: Theme.gapS; right: parent.right; rightMargin: Theme.gapS; bottom: parent.bottom }
          height: Theme.touchSmall
          overflow: Label.Marquee
          text: member.modelData.Name
          size: Theme.sizeNote
          weight: Theme.bold
          color: Theme.ink
        }
      }
    }
    Column {
      anchors.bottom: parent.bottom
      width: parent.width
      spacing: Theme.gapS
      Box {
        objectName: "dayTryTextBackground"
        width: parent.width
        height: Theme.touchSmall
        radius: Theme.roundEnds
        readonly property color tone: page.challenge.CanTry ? Theme.ink : Theme.tones.danger.bottom
        color: tone
        colorTo: tone
        Label {
          objectName: "dayTryText"
          anchors { fill: parent; leftMargin: Theme.gapL; rightMargin: Theme.gapL }
          align: Label.Center
          text: page.challenge.DayTryText
          weight: Theme.bold
          color: Theme.inkOnColor
        }
      }
      Panel {
        width: parent.width
        height: Theme.sizeHeading
        radius: Theme.roundEnds
        Label {
          anchors { fill: parent; leftMargin: Theme.gapL; rightMargin: Theme.gapL }
          align: Label.Center
          text: page.challenge.PeriodText
          size: Theme.sizeNote
          weight: Theme.bold
          color: Theme.inkSoft
        }
      }
    }
  }

  Panel {
    anchors { left: team.right; leftMargin: Theme.gapXL; right: parent.right }
    height: Math.min(parent.height, stages.anchors.topMargin + stages.needs + Theme.gapXL)
    Touch { anchors.fill: parent }
    Label {
      id: name
      x: Theme.gapXL
      y: Theme.gapL
      width: parent.width - 2 * Theme.gapXL
      text: page.challenge.Name
      size: Theme.sizeTitle
      weight: Theme.heavy
      color: Theme.ink
    }
    List {
      id: stages
      objectName: "scrollView"
      anchors { fill: parent; margins: Theme.gapXL; topMargin: Theme.gapL + name.height + Theme.gapM }
      rows: vm.Stages
      delegate: Card {
        id: stage
        required property var row
        required property int index
        readonly property var look: Theme.tones[row.IsNew && !row.IsCovered ? "accent" : row.IsCleared ? "good" : "off"]
        objectName: "stage"
        width: ListView.view.width
        height: 176
        onClicked: act("SelectCell", index)
        Box {
          id: number
          x: Theme.gapS
          y: Theme.gapS
          width: 140
          height: parent.height - 2 * Theme.gapS
          radius: Theme.radiusS
          color: stage.look.top
          colorTo: stage.look.bottom
          Label {
            anchors.centerIn: parent
            text: String(stage.row.Sequence).padStart(2, "0")
            size: Theme.sizeDisplay
            weight: Theme.heavy
            color: stage.look.text
          }
        }
        Column {
          anchors { left: number.right; leftMargin: Theme.gapL; right: rewards.left; rightMargin: Theme.gapM }
          anchors.verticalCenter: parent.verticalCenter
          spacing: Theme.gapS
          Label {
            width: parent.width
            text: stage.row.Name
            size: Theme.sizeLarge
            weight: Theme.heavy
            color: stage.row.IsCovered ? Theme.inkFaint : Theme.ink
          }
          Row {
            spacing: Theme.gapS
            Tag { text: "Lv" + stage.row.FixedLevel + "固定" }
            Tag { visible: stage.row.IsNew; tone: "accent"; strong: true; text: "NEW" }
            Tag { visible: stage.row.IsCleared; tone: "good"; strong: true; text: "CLEAR" }
          }
          Label {
            objectName: "lockText"
            visible: stage.row.LockText !== ""
            width: parent.width
            text: stage.row.LockText
            size: Theme.sizeNote
            weight: Theme.bold
            color: Theme.inkSoft
          }
        }
        Row {
          id: rewards
          anchors { right: parent.right; rightMargin: Theme.gapL; verticalCenter: parent.verticalCenter }
          spacing: Theme.gapS
          Repeater {
            model: stage.row.Rewards
            IconCard {
              required property var modelData
              required property int index
              objectName: "reward"
              width: 120
              height: width
              icon: modelData
              onClicked: act("OpenReward", stage.index, index)
            }
          }
        }
      }
    }
  }
}
