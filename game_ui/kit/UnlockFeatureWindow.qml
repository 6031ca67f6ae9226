import QtQuick

TextModalWindow { icon: "unlock" }
