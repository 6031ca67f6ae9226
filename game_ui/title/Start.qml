import QtQuick

Item {}  // decides only whether the player signs in anew; the title stands beside it
