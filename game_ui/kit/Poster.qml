import QtQuick
import Game

// A large picture that the player has come to see. It tells when it is still on its way.
Picture {
  id: poster
  fillMode: Picture.Crop
  LoadingSign { visible: !!poster.key && !poster.ready && !poster.failed }
}
