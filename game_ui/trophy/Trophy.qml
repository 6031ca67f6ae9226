import QtQuick
import Game
import "../kit"

// A title that a player has earned, on its plate; or the place where one can be.
//
//   Trophy { trophy: vm.Model.Trophy; onClicked: act("SelectTrophy") }
Touch {
  id: title
  property var trophy
  readonly property string empty: trophy?.EmptyType ?? "Empty"
  readonly property real unit: width / implicitWidth

  implicitWidth: 560
  implicitHeight: 120
  height: width * implicitHeight / implicitWidth
  enabled: interactable    // otherwise the card on which it stands takes the touch

  Box {
    visible: title.empty !== "None"
    anchors { fill: parent; margins: Theme.gapXS }
    radius: Theme.roundEnds
    color: title.empty === "Empty" ? Theme.paper : Theme.desk
    border: Theme.lineWidth
    borderColor: title.empty === "Empty" ? Theme.line : Theme.wildBlueYonder
    Icon {
      anchors.centerIn: parent
      name: ({Question: "question", Plus: "plus"})[title.empty] ?? ""
      size: parent.height * 0.5
      color: Theme.wildBlueYonder
    }
    Label {
      visible: title.empty === "Empty"
      anchors.centerIn: parent
      text: "称号なし"
      size: Math.max(Theme.sizeNote, parent.height * 0.25)
      weight: Theme.bold
      color: Theme.inkFaint
    }
  }
  Item {
    visible: title.empty === "None"
    width: title.implicitWidth
    height: title.implicitHeight
    scale: title.unit
    transformOrigin: Item.TopLeft
    Picture { objectName: "frame"; anchors.fill: parent; key: title.trophy?.Frame ?? "" }
    Picture {
      id: illust
      objectName: "illust"
      anchors.verticalCenter: parent.verticalCenter
      x: Theme.gapL
      width: Theme.touch
      height: width
      key: title.trophy?.Illust ?? ""
      radius: title.trophy?.IsFace ? width / 2 : 0
    }
    Label {
      objectName: "flavorText"
      anchors { left: illust.right; right: parent.right; leftMargin: Theme.gapM; rightMargin: Theme.gapXL }
      y: marks.visible ? Theme.gapXS : 0
      height: marks.visible ? marks.y - y : parent.height
      wrap: !marks.visible
      overflow: marks.visible ? Label.Marquee : Label.Shrink
      lineHeight: 1.15
      text: title.trophy?.FlavorText ?? ""
      size: Math.max(Theme.sizeSmall, Theme.sizeNote / title.unit)    // on small plates, too, it can be read
      weight: Theme.bold
      color: Theme.ink
    }
    Row {
      id: marks
      visible: count > 0
      readonly property int count: title.trophy?.Progress ?? 0
      anchors { left: illust.right; leftMargin: Theme.gapM }
      y: parent.height * 0.63
      Repeater {
        model: marks.count
        Picture { objectName: "mark"; key: title.trophy.StageMark; width: Theme.sizeText; height: width }
      }
    }
  }
}
