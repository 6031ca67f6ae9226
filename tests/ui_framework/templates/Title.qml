import QtQuick

Item {
  property string component: "Title"
  width: 1920; height: 1080
}
