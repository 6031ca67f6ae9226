import QtQuick
import Game

Item {
    Label { objectName: "paragraph"; width: 300; wrap: true; size: 30 }
}
