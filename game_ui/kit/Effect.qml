import QtQuick

// An effect around the middle of this item. It plays whenever it is shown; code finds it as a `VfxHandler`:
//   VfxHandler* sparkles;  FIELDS(sparkles)  …  sparkles->Play();
Item {
  property string component: "Effect"
  property string key  // "VE/" with its name
  visible: false
  // For those that are seen now and then: loads it the first time.
  function play(effect) { key = effect; visible = false; visible = true }
}
