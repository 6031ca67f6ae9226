import QtQuick
import Game
import "../icons"
import "../kit"

// Where players without a circle look for one. The navigator has a word for each way.
Item {
  id: page
  property var hall
  readonly property string category: hall.Category
  readonly property var words: ({
    Recommendation: "気になるサークルがあったら、\nノックしてみましょう！",
    Invitation: hall.Invitations.length ? "あなたを待っている\nサークルがありますよ！" : "お誘いは、まだみたいです。\nのんびり待ちましょう。",
    Establishment: "名前とひとことがあれば、\n今日からリーダーです！",
    Pending: "お返事を待っています。\nおやつでもどうですか？"
  })

  Item {
    id: side
    width: Math.max(0, parent.width - sheet.width)
    height: parent.height
    Figure {
      id: navigator
      objectName: "navigator"
      key: page.visible ? "SCS/n10001" : ""
      x: parent.width * 0.46
      y: parent.height + Theme.footerRoom + 1.9 * Theme.card
      scale: 0.88
    }
    Bubble {
      x: Math.max(Theme.gapS, navigator.x - width * 0.6)
      y: Math.max(0, navigator.y - 1160 - height)    // above her head
      width: Math.min(implicitWidth, side.width - Theme.gapL)
      maximumWidth: side.width - 3 * Theme.gapL
      text: page.words[page.category] ?? ""
    }
  }

  Panel {
    id: sheet
    anchors.right: parent.right
    width: Math.min(1240, parent.width * 0.74)
    height: parent.height
    Touch { anchors.fill: parent }
    Tabs {
      id: tabs
      visible: page.category !== "Pending"
      anchors { top: parent.top; left: parent.left; right: parent.right; margins: Theme.gapL }
      rows: page.hall.Tabs
      current: page.hall.Current
      onPicked: index => act("Recruiting.SelectCategoryType", index)
    }
    Item {
      id: inside
      anchors { fill: parent; margins: Theme.gapXL; topMargin: tabs.visible ? tabs.height + 2 * Theme.gapL : Theme.gapXL }

      component Circles: List {
        id: circles
        emptyBy: "n10002"
        delegate: Component {
          CircleCell {
            required property var row
            width: ListView.view.width
            circle: row
            onAsked: act("Recruiting.AskToJoin", row.CircleCode)
            onClicked: act("Recruiting.OpenInformation", row.CircleCode)
          }
        }
      }

      Item {
        anchors.fill: parent
        visible: page.category === "Recommendation"
        TextField {
          objectName: "searchInput"
          width: Theme.toastLeast
          height: Theme.touch
          text: page.hall.SearchText
          limit: 32
          counts: false
          placeholder: "サークルIDでさがす"
          onAccepted: text => act("Recruiting.SearchCircle", text)
          onFinished: text => { if (text !== page.hall.SearchText) act("Recruiting.SearchCircle", text) }
        }
        Button {
          objectName: "refreshButton"
          anchors.right: parent.right
          tone: "plain"
          icon: "refresh"
          text: "更新"
          dimmed: !page.hall.CanRefresh
          onClicked: act("Recruiting.RefreshRecommendation")
        }
        Circles {
          objectName: "recommendations"
          anchors { fill: parent; topMargin: Theme.touch + Theme.gapM }
          rows: page.hall.Recommendations
          isLost: page.hall.AreRecommendationsLost
          emptyText: "おすすめのサークルはありません"
        }
      }
      Circles {
        objectName: "invitations"
        anchors.fill: parent
        visible: page.category === "Invitation"
        rows: page.hall.Invitations
        isLost: page.hall.AreInvitationsLost
        emptyText: "現在勧誘はありません"
      }
      CircleInformationPanel {
        objectName: "establishment"
        anchors { fill: parent; bottomMargin: Theme.touch + Theme.gapL }
        visible: page.category === "Establishment"
        circle: page.hall.Establishment
        isNew: true
        onNameEdited: text => act("Recruiting.EditName", text)
        onIntroductionEdited: text => act("Recruiting.EditIntroduction", text)
        onJoinTypePicked: type => act("Recruiting.SwitchJoinType", type)
        onEmblemPicked: act("Recruiting.ChooseEmblem")
      }
      Row {
        visible: page.category === "Establishment"
        anchors { right: parent.right; bottom: parent.bottom }
        spacing: Theme.gapM
        Button { objectName: "resetButton"; tone: "plain"; text: "リセット"; onClicked: act("Recruiting.Reset") }
        Button {
          objectName: "establishmentButton"
          icon: "flag"
          text: "設立する"
          dimmed: !page.hall.Establishment.TypedName || !page.hall.Establishment.TypedIntroduction
          onClicked: act("Recruiting.Found")
        }
      }
      SectionTitle { visible: page.category === "Pending"; text: "参加を申請しています" }
      CircleInformationPanel {
        objectName: "pending"
        anchors { fill: parent; topMargin: Theme.touchLarge; bottomMargin: Theme.touch + Theme.gapL }
        visible: page.category === "Pending"
        circle: page.hall.Pending
      }
      Button {
        objectName: "cancelApplicationButton"
        visible: page.category === "Pending"
        anchors { right: parent.right; bottom: parent.bottom }
        tone: "plain"
        text: "申請を取り消す"
        onClicked: act("Recruiting.CancelJoinRequest")
      }
    }
  }
}
