import QtQuick

// The same for all that something costs or gives back:
//
//   CurrencyCards { width: parent.width; cards: vm.Model.Costs }
Column {
  id: list
  property alias cards: all.model
  Repeater {
    id: all
    CurrencyCard { objectName: "card"; required property var row; width: list.width; card: row }
  }
}
