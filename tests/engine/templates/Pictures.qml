import QtQuick
import Game

Item {
  property int rows: 50
  Touch { objectName: "button"; width: 200; height: 200; shape: one }
  Picture { id: one; objectName: "one"; width: 100; height: 100 }
  ListView {
    objectName: "list"
    x: 200; width: 100; height: 300
    reuseItems: true
    cacheBuffer: 0
    model: parent.rows
    delegate: Picture { objectName: "cell"; width: 100; height: 100; key: "row" + index }
  }
}
