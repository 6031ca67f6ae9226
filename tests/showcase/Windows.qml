import QtQuick
import Game
import "../../game_ui/kit"

Column {
  spacing: Theme.gapL
  SectionTitle { width: parent.width; text: "窓とページ"; note: "開いて確かめてください" }
  Flow {
    width: parent.width
    spacing: Theme.gapM
    Repeater {
      model: [["Question", "確認"], ["Purchase", "購入"], ["Rewards", "報酬"], ["Notice", "長いお知らせ"], ["Phone", "スマホ"], ["Detail", "詳細"]]
      Button {
        objectName: "open" + modelData[0]
        width: 280
        text: modelData[1]
        tone: "plain"
        onClicked: showcase.opened = modelData[0]
      }
    }
  }
}
