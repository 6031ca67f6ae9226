import QtQuick
import Game
import "../kit"

PhonePage {
  id: phone
  readonly property bool isCall: vm.Shown === "Call"
  title: vm.Shown === "Calls" && vm.Calls.length ? vm.Calls.get(0).CharacterName : "トーク"
  clock: vm.Clock
  bare: isCall
  canBack: vm.Shown === "Calls"
  canClose: !vm.DisableCancel
  wallpaper: isCall ? Theme.tones.primary.deep : Theme.paper
  wallpaperTo: isCall ? Theme.phoneTo : Theme.paperTo
  ink: isCall ? Theme.inkOnColor : Theme.inkSoft
  onBack: act("Back")
  onClosed: act("CloseWindow")

  Pages {
    anchors { fill: parent; leftMargin: -Theme.gapL; rightMargin: -Theme.gapL; bottomMargin: dock.height }
    current: ["Students", "Calls", "Call"].indexOf(vm.Shown)
    List {
      objectName: "students"
      rows: vm.Students
      emptyText: "まだ着信はありません"
      delegate: TalkCell { required property int index; objectName: "student"; width: ListView.view.width; onClicked: act("SelectStudent", index) }
    }
    List {
      objectName: "calls"
      rows: vm.Calls
      delegate: TalkCell { required property int index; objectName: "call"; width: ListView.view.width; onClicked: act("SelectCall", index) }
    }
    TalkScreen {}
  }
  PhoneDock { id: dock; here: "Talk"; onPicked: type => act("OpenWindow", type) }
}
