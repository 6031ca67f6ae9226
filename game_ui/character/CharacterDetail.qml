import QtQuick
import "../kit"

Page { CharacterSheet { anchors.fill: parent } }
