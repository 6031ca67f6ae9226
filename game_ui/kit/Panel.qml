import QtQuick
import Game

// A sheet of paper: what stands together lies on one.
Box {
  color: Theme.paper
  colorTo: Theme.paperTo
  radius: Theme.radiusL
  lift: Theme.liftPanel
  shadow: Theme.shade
}
