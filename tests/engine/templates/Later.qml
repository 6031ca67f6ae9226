import QtQuick

Item {
  property bool shows: false
  Loader { active: parent.shows; sourceComponent: Item { property string component: "Latecomer" } }
}
