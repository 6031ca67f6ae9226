import QtQuick
import Game
import "../kit"

// What a quest demands of its party: one level for all, a highest one, an attribute.
Row {
  id: limits
  property var model
  spacing: Theme.gapS
  Tag { objectName: "fixedLevel"; visible: !!limits.model.FixedLevel; tone: "warm"; text: "固定Lv." + limits.model.FixedLevel }
  Tag {
    objectName: "limitedLevel"
    visible: !!limits.model.LimitedLevel
    tone: "warm"
    text: "上限Lv." + limits.model.LimitedLevel
  }
  Row {
    objectName: "specifiedAttribute"
    visible: !!limits.model.AttributePicture
    spacing: Theme.gapXS
    Tag { tone: "accent"; text: "指定属性" }
    Picture {
      width: Theme.sizeNote * 1.7
      height: width
      fillMode: Picture.Fit
      key: limits.model.AttributePicture
    }
  }
}
