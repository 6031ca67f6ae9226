import QtQuick
import Game
import "../kit"

ModalWindow {
  id: menu
  title: "メニュー"
  cancelText: "閉じる"
  size: vm.HasStorePages ? ModalWindow.Large : ModalWindow.SmallWide
  readonly property int columns: vm.HasStorePages ? 3 : 2
  onCancel: act("Leave")

  component Entry: Card {
    id: entry
    property string icon
    property string text
    property string note
    property string does
    width: (parent.width - (menu.columns - 1) * Theme.gapM) / menu.columns
    height: Theme.touchLarge + Theme.gapL
    objectName: does
    visible: text
    onClicked: act(does)
    Icon {
      id: sign
      anchors { left: parent.left; leftMargin: Theme.gapL; verticalCenter: parent.verticalCenter }
      name: entry.icon
      size: Theme.sizeHeading
      color: Theme.azure
    }
    Column {
      anchors { left: sign.right; right: parent.right; leftMargin: Theme.gapM; rightMargin: Theme.gapM; verticalCenter: parent.verticalCenter }
      Label { width: parent.width; text: entry.text; weight: Theme.bold; color: Theme.ink }
      Label { width: parent.width; visible: text; text: entry.note; size: Theme.sizeNote; color: Theme.inkSoft }
    }
  }

  Column {
    anchors.fill: parent
    spacing: Theme.gapL
    SectionTitle { width: parent.width; text: "ゲーム"; visible: vm.HasStorePages }
    Flow {
      width: parent.width
      spacing: Theme.gapM
      Entry { icon: "globe"; text: vm.WorldName && "ワールド選択"; note: vm.WorldName; does: "OpenServerSelectionWindow" }
      Entry { icon: "settings"; text: "システム設定"; note: "音量や画質など"; does: "OpenSystemSettingWindow" }
      Entry { icon: "mail"; text: "お問い合わせ"; note: "ブラウザで開きます"; does: "OpenContactPage" }
      Entry { icon: "trash"; text: vm.IsCashClearSupported ? "キャッシュクリア" : ""; note: "データを整理します"; does: "OpenCacheModalWindow" }
      Entry { icon: "link"; text: "アカウント連携"; does: "OpenAccountLinkageWindow" }
      Entry { icon: "user"; text: "アカウント削除"; does: "OpenAccountDeletionWindow" }
    }
    SectionTitle { width: parent.width; text: "ストア"; visible: vm.HasStorePages }
    Flow {
      width: parent.width
      spacing: Theme.gapM
      visible: vm.HasStorePages
      Entry { icon: "shop"; text: "ストアトップ"; does: "OpenVantorStore" }
      Entry { icon: "coins"; text: "ポイントチャージ"; does: "OpenVantorPointCharge" }
      Entry { icon: "file"; text: "利用規約"; does: "OpenVantorTerm" }
      Entry { icon: "chat"; text: "ストアへのお問い合わせ"; does: "OpenVantorContact" }
      Entry { icon: "calendar"; text: "月額サービス"; does: "OpenVantorSubscription" }
    }
  }
}
