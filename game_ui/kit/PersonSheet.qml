import QtQuick
import Game

// Who a student is: her name, what there is to know of her, and what she is like. A button can stand beside her name.
Item {
  id: sheet
  property var person
  default property alias content: beside.data

  Item {
    id: head
    width: parent.width
    height: Theme.touchLarge
    Label { id: ruby; text: sheet.person.NameRuby; size: Theme.sizeNote; color: Theme.inkSoft }
    Label {
      objectName: "nameText"
      anchors { top: ruby.bottom; bottom: parent.bottom }
      width: parent.width - beside.width - Theme.gapL
      text: sheet.person.Name
      size: Theme.sizeTitle
      weight: Theme.heavy
      overflow: Label.Marquee
    }
    Row { id: beside; anchors { right: parent.right; verticalCenter: parent.verticalCenter } spacing: Theme.gapM }
  }
  Flow {
    id: rows
    anchors { top: head.bottom; topMargin: Theme.gapM }
    width: parent.width
    spacing: Theme.gapL
    Repeater {
      model: sheet.person.Rows
      InfoRow { required property var row; required property int index; width: index === sheet.person.Rows.count - 1 ? rows.width : (rows.width - rows.spacing) / 2; height: Theme.sizeDisplay; text: row.Name; value: row.Value }
    }
  }
  Scroll {
    topic: sheet.person.Name
    anchors { top: rows.bottom; topMargin: Theme.gapL; left: parent.left; right: parent.right; bottom: parent.bottom }
    Label { width: parent.width; wrap: true; text: sheet.person.Description; lineHeight: 1.6 }
  }
}
