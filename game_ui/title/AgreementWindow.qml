import QtQuick
import Game
import "../kit"

ModalWindow {
  id: agreement
  objectName: "AgreementWindow"
  title: "利用規約・プライバシーポリシー"
  size: ModalWindow.Large
  cancelText: "同意しない"
  okText: "同意してはじめる"
  okReady: vm.AgreeTermsOfService && vm.AgreePersonalInformation
  closable: false
  onOk: act("Agree")
  onCancel: act("Decline")

  component Text: Column {
    id: column
    property string heading
    property string text
    property string question
    property bool agreed
    property string tickName
    signal switched()
    width: (parent.width - Theme.gapXL) / 2
    spacing: Theme.gapM
    SectionTitle { width: parent.width; text: column.heading }
    Panel {
      width: parent.width
      height: column.parent.height - y - tick.height - Theme.gapM
      radius: Theme.radiusM
      Scroll {
        anchors { fill: parent; margins: Theme.gapL }
        Label { width: parent.width; wrap: true; text: column.text; size: Theme.sizeSmall; color: Theme.ink }
      }
    }
    CheckBox { id: tick; objectName: column.tickName; text: column.question; checked: column.agreed; onClicked: column.switched() }
  }

  Row {
    anchors.fill: parent
    spacing: Theme.gapXL
    Text {
      heading: "利用規約"
      tickName: "termsTick"
      text: vm.Texts.TermsOfUse
      question: "利用規約に同意します"
      agreed: vm.AgreeTermsOfService
      onSwitched: act("SwitchTermsOfService")
    }
    Text {
      heading: "プライバシーポリシー"
      tickName: "privacyTick"
      text: vm.Texts.PrivacyPolicy
      question: "プライバシーポリシーに同意します"
      agreed: vm.AgreePersonalInformation
      onSwitched: act("SwitchPersonalInformation")
    }
  }
}
