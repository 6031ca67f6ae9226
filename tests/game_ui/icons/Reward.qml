import QtQuick
import "../../../game_ui/icons"

IconCard { icon: vm.Icon }
