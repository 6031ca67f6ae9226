import QtQuick

Item { objectName: "TitleView"; width: 1920; height: 1080 }
