import QtQuick

// Decides only whether the player signs in anew; the title stands beside it.
Item { readonly property string arrival: "atOnce" }
