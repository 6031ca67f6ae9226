import QtQuick
import Game
import "../ranking"

RankingBoard { board: vm.Board; onPicked: index => act("OpenUserProfileWindow", index) }
