import QtQuick

// A student that moves. Her feet stand in the middle of this item; code finds her as a `FigureView`.
Item {
  property string component: "Figure"
  property string key      // "SCS/" with the id of the student
  property string trigger  // what she does next: "Animation_1_In", "Delighted"
  property int emotion     // the sign beside her head, by its number
  property bool isComing   // and not there yet
}
