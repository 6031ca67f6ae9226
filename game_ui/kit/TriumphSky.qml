import QtQuick

// The sky of great moments, behind whoever rejoices.
Rectangle {
  anchors.fill: parent
  gradient: Gradient {
    GradientStop { position: 0; color: Theme.triumph.top }
    GradientStop { position: 0.6; color: Theme.triumph.middle }
    GradientStop { position: 1; color: Theme.triumph.bottom }
  }
}
