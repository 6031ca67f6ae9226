import QtQuick
import "../kit"

Page { EmptyNote { anchors.fill: parent; text: "ただいま準備中です" } }
