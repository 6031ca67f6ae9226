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
    width: kind.implicitWidth + 2 * Theme.gapM
    height: Theme.sizeNote * 1.7
    radius: Theme.radiusS
    color: sign.news?.CategoryColor || Theme.azure
    colorTo: sign.news?.CategoryColor || Theme.azure
    Label { id: kind; anchors.centerIn: parent; text: sign.news?.CategoryText ?? ""; size: Theme.sizeNote; weight: Theme.bold; color: Theme.inkOnColor }
  }
  Label {
    anchors.verticalCenter: parent.verticalCenter
    text: (sign.news?.StartDateText ?? "") + "　更新 " + (sign.news?.UpdateDateText ?? "")
    size: Theme.sizeNote
    color: Theme.inkSoft
  }
}
