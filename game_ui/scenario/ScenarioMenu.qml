import QtQuick
import Game
import "../kit"

// What the player can do with a story besides listening. Only the switches that are on keep their colour.
Row {
  id: menu
  property var switches: ({})
  signal chosen(string what)

  spacing: Theme.gapM
  visible: switches.IsShown ?? true

  component Choice: IconButton {
    property string what
    property bool on: false
    objectName: what
    width: Theme.touch
    tone: on ? "accent" : "primary"
    onClicked: menu.chosen(what)
  }
  Row {
    id: choices
    spacing: Theme.gapM
    visible: opacity > 0
    opacity: menu.switches.IsOpen ? 1 : 0
    Behavior on opacity { NumberAnimation { duration: Theme.brisk } }
    transform: Translate { x: (1 - choices.opacity) * Theme.touch }
    Choice { what: "OpenHistory"; icon: "list" }
    Choice { what: "SwitchScreen"; icon: "hidden" }
    Choice { what: "OpenSettings"; icon: "settings" }
    Choice { what: "SkipAll"; icon: "leave"; visible: menu.switches.EnableAllSkip ?? false }
  }
  Choice { what: "ApplyAutoNextSetting"; icon: "play"; on: menu.switches.AutoNext ?? false }
  Choice { what: "SwitchSkipSetting"; icon: "fast"; on: menu.switches.Skip ?? false }
  Choice { what: "SwitchMenu"; icon: menu.switches.IsOpen ? "right" : "menu"; tone: "plain" }
}
