import QtQuick
import Game
import "../kit"

// Who beats whom: four in a circle, and two who beat each other.
Item {
  id: chart
  implicitWidth: 620
  implicitHeight: 330

  component Sign: Picture {
    property string attribute
    key: "Local/Ui Textures/attribute_" + attribute + ".png"
    width: Theme.touch
    height: width
    fillMode: Picture.Fit
  }
  component Beats: Icon { name: "right"; size: Theme.sizeTitle; color: Theme.tropicalOrange }

  Box { width: 350; height: parent.height; radius: Theme.radiusL; color: Theme.desk }
  Sign { attribute: "aggressive"; x: 30; y: 30 }
  Sign { attribute: "shy"; x: 236; y: 30 }
  Sign { attribute: "cute"; x: 236; y: chart.height - height - 30 }
  Sign { attribute: "smart"; x: 30; y: chart.height - height - 30 }
  Beats { x: 175 - width / 2; y: 72 - height / 2 }
  Beats { x: 278 - width / 2; y: chart.height / 2 - height / 2; rotation: 90 }
  Beats { x: 175 - width / 2; y: chart.height - 72 - height / 2; rotation: 180 }
  Beats { x: 72 - width / 2; y: chart.height / 2 - height / 2; rotation: -90 }

  Box { x: 390; width: 230; height: parent.height; radius: Theme.radiusL; color: Theme.desk }
  Sign { attribute: "comical"; x: 463; y: 30 }
  Icon { x: 505 - width / 2; y: chart.height / 2 - height / 2; name: "exchange"; size: Theme.sizeTitle; color: Theme.tropicalOrange; rotation: 90 }
  Sign { attribute: "clever"; x: 463; y: chart.height - height - 30 }
}
