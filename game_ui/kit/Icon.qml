import QtQuick
import "signs.js" as Face

// A sign of the game's own icon face: `Icon { name: "gift" }`. It takes any colour and size.
Text {
  property string name
  property real size: Theme.sizeLarge
  text: Face.signOf(name)
  color: Theme.ink
  font { family: Theme.iconFace; pixelSize: size }
  textFormat: Text.PlainText
  horizontalAlignment: Text.AlignHCenter
  verticalAlignment: Text.AlignVCenter
}
