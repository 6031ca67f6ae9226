import QtQuick
import Game
import "../kit"

// The stages of a story event, chapter by chapter. Points that are earned elsewhere open some of them.
Page {
  id: page
  readonly property var story: vm.Model

  Panel {
    id: cover
    width: 620
    height: Math.min(parent.height, words.y + words.height + points.height + 3 * Theme.gapL)
    Picture {
      id: scenery
      objectName: "eventImage"
      x: Theme.gapM
      y: Theme.gapM
      width: parent.width - 2 * Theme.gapM
      height: width * 9 / 16
      radius: Theme.radiusM
      fillMode: Picture.Crop
      key: page.story.Picture
    }
    Column {
      id: words
      anchors { top: scenery.bottom; left: parent.left; right: parent.right; margins: Theme.gapL }
      spacing: Theme.gapM
      Label {
        objectName: "chapterText"
        width: parent.width
        text: page.story.Title
        weight: Theme.heavy
        color: Theme.inkBlue
      }
      Label {
        objectName: "subTitle"
        width: parent.width
        wrap: true
        text: page.story.SubTitle
        size: Theme.sizeLarge
        weight: Theme.heavy
        color: Theme.ink
      }
      Label { width: parent.width; wrap: true; text: page.story.Overview; color: Theme.inkSoft }
      Label {
        objectName: "periodText"
        width: parent.width
        text: page.story.PeriodText
        size: Theme.sizeNote
        weight: Theme.bold
        color: Theme.inkSoft
      }
    }
    Card {
      id: points
      objectName: "unlockPoint"
      anchors { left: parent.left; right: parent.right; bottom: parent.bottom; margins: Theme.gapL }
      height: Theme.touchLarge
      onClicked: act("OpenUnlockPoint")
      Picture {
        id: point
        x: Theme.gapM
        anchors.verticalCenter: parent.verticalCenter
        width: Theme.touchSmall
        height: width
        key: page.story.UnlockPointPicture
      }
      Label {
        objectName: "unlockPointText"
        anchors { left: point.right; right: parent.right; margins: Theme.gapM; verticalCenter: parent.verticalCenter }
        text: page.story.UnlockPointText
        weight: Theme.bold
        color: Theme.ink
      }
    }
  }

  Panel {
    anchors { left: cover.right; leftMargin: Theme.gapXL; right: parent.right }
    height: Math.min(parent.height, Math.max(cover.height, stages.y + stages.needs + Theme.gapL))
    Touch { anchors.fill: parent }
    List {
      id: chapters
      objectName: "chapters"
      anchors { top: parent.top; left: parent.left; right: parent.right; margins: Theme.gapL }
      height: Theme.touch + Theme.gapL
      across: true
      rows: vm.Chapters
      emptyText: ""
      delegate: Button {
        required property var row
        required property int index
        objectName: "chapter"
        height: Theme.touchSmall
        size: Theme.sizeSmall
        icon: row.IsLock ? "lock" : ""
        text: row.Name
        tone: row.ChapterMasterId === page.story.ChapterMasterId ? "primary" : "plain"
        dimmed: row.IsLock
        onClicked: act("SelectChapter", index)
      }
    }
    List {
      id: stages
      objectName: "scrollView"
      anchors { top: chapters.bottom; left: parent.left; right: parent.right; bottom: parent.bottom }
      anchors { leftMargin: Theme.gapXL; rightMargin: Theme.gapXL; bottomMargin: Theme.gapL }
      rows: vm.Stages
      opensAt: page.story.Current
      delegate: Card {
        id: stage
        required property var row
        required property int index
        readonly property var look: Theme.tones[row.IsLock ? "off" : row.IsStory ? "primary" : "warm"]
        objectName: "stage"
        width: ListView.view.width
        height: 150
        badge: row.HasBadge ? "!" : ""
        paper.border: row.HasBadge ? Theme.frame : Theme.lineWidth
        paper.borderColor: row.HasBadge ? Theme.azure : Theme.line
        onClicked: act("SelectCell", index)
        Box {
          id: kind
          x: Theme.gapS
          y: Theme.gapS
          width: 130
          height: parent.height - 2 * Theme.gapS
          radius: Theme.radiusS
          color: stage.look.top
          colorTo: stage.look.bottom
          Icon {
            anchors.centerIn: parent
            name: stage.row.IsLock ? "lock" : stage.row.IsStory ? "book" : "sword"
            size: Theme.sizeDisplay
            color: stage.look.text
          }
        }
        Column {
          anchors { left: kind.right; leftMargin: Theme.gapL; right: lock.visible ? lock.left : parent.right }
          anchors { rightMargin: Theme.gapL; verticalCenter: parent.verticalCenter }
          Label {
            width: parent.width
            text: stage.row.CategoryText + (stage.row.ChapterText ? "　" + stage.row.ChapterText : "")
            size: Theme.sizeNote
            weight: Theme.bold
            color: stage.look.deep
          }
          Label {
            objectName: "titleText"
            width: parent.width
            text: stage.row.TitleText
            size: Theme.sizeLarge
            weight: Theme.heavy
            color: stage.row.IsLock ? Theme.inkFaint : Theme.ink
          }
        }
        Label {
          id: lock
          objectName: "lockText"
          anchors { right: parent.right; rightMargin: Theme.gapL; verticalCenter: parent.verticalCenter }
          visible: stage.row.IsLock
          width: 380
          align: Label.Right
          wrap: true
          text: stage.row.LockText
          size: Theme.sizeSmall
          weight: Theme.bold
          color: Theme.inkSoft
        }
        ClearStamp {
          anchors { right: parent.right; rightMargin: Theme.gapXL; verticalCenter: parent.verticalCenter }
          visible: stage.row.Cleared && !stage.row.IsLock
        }
      }
    }
  }
}
