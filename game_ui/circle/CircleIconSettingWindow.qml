import QtQuick
import Game
import "../icons"
import "../kit"

// An emblem is a picture in a frame. It is seen as it would be.
ModalWindow {
  id: window
  frame: vm.Frame
  size: ModalWindow.Medium
  needs: Math.max(preview.implicitHeight, pictures.needs, frames.needs)
  onPressed: button => act("Press", button)
  property int current: 0

  Column {
    id: preview
    width: Theme.card * 1.6
    height: parent.height
    spacing: Theme.gapL
    Item {
      width: parent.width
      height: width
      Box { anchors.fill: parent; radius: Theme.radiusL; color: Theme.skyTop; colorTo: Theme.skyBottom }
      ThingIcon { objectName: "previewIcon"; anchors { fill: parent; margins: Theme.gapXL } icon: vm.Preview }
    }
    Row {
      spacing: Theme.gapM
      component Part: Card {
        id: part
        property alias icon: face.icon
        property string text
        width: (preview.width - Theme.gapM) / 2
        height: width + Theme.sizeHeading
        ThingIcon { id: face; anchors { left: parent.left; right: parent.right; top: parent.top; margins: Theme.gapM } height: width }
        Label { anchors { left: parent.left; right: parent.right; bottom: parent.bottom; bottomMargin: Theme.gapM } align: Label.Center; text: part.text; size: Theme.sizeNote; weight: Theme.bold }
      }
      Part { objectName: "illustPreview"; icon: vm.IllustPreview; text: "イラスト"; selected: window.current === 0; onClicked: window.current = 0 }
      Part { objectName: "framePreview"; icon: vm.FramePreview; text: "フレーム"; selected: window.current === 1; onClicked: window.current = 1 }
    }
  }
  component Choices: IconGrid {
    anchors { left: preview.right; right: parent.right; top: parent.top; bottom: parent.bottom; leftMargin: Theme.gapXL }
    size: Theme.card - Theme.gapXL
    isLost: vm.IsLost
  }
  Choices {
    id: pictures
    itemName: "illust"
    visible: window.current === 0
    rows: vm.Illusts
    onPicked: index => act("SelectIllust", index)
  }
  Choices {
    id: frames
    itemName: "frame"
    visible: window.current === 1
    rows: vm.Frames
    onPicked: index => act("SelectFrame", index)
  }
}
