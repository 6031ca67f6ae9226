import QtQuick

// A window with nothing but a list, and no higher than that:
//
//   ListWindow { rows: vm.Cards; emptyText: "まだだれもいません"; delegate: InfoRow { width: ListView.view.width } }
ModalWindow {
  property alias rows: list.rows
  property alias delegate: list.delegate
  property alias spacing: list.spacing
  property alias emptyText: list.emptyText
  property alias isLost: list.isLost
  frame: vm.Frame
  size: ModalWindow.SmallLong
  needs: list.needs
  onPressed: button => act("Press", button)
  List { id: list; objectName: "list"; anchors.fill: parent }
}
