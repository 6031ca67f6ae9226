import QtQuick

Item { width: 1920; height: 1080 }
