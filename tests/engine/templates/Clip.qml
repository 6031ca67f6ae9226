import QtQuick
import Game

Video { width: 320; height: 180 }
