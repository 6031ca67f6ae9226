import QtQuick
import Game
import "../kit"

// What kind of news it is, and of when.
Row {
  id: sign
  property var news
  spacing: Theme.gapM
  Box {
    anchors.verticalCenter: parent.verticalCenter
    width: kind.implicitWidth + 3 * Theme.gapM
    height: Theme.sizeNote * 1.7
    radius: Theme.radiusS
    color: Theme.desk
    Box { x: Theme.gapS; anchors.verticalCenter: parent.verticalCenter; width: Theme.gapM; height: width; radius: Theme.roundEnds; color: sign.news?.CategoryColor || Theme.azure }
    Label { id: kind; x: 2 * Theme.gapM; anchors.verticalCenter: parent.verticalCenter; text: sign.news?.CategoryText ?? ""; size: Theme.sizeNote; weight: Theme.bold; color: Theme.ink }
  }
  Label {
    anchors.verticalCenter: parent.verticalCenter
    text: (sign.news?.StartDateText ?? "") + "　更新 " + (sign.news?.UpdateDateText ?? "")
    size: Theme.sizeNote
    color: Theme.inkSoft
  }
}
