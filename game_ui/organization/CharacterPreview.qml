import QtQuick
import Game
import "../kit"
import "../icons"
import "../party"

// One student at a glance, from a `CharacterPreview` that a controller publishes.
Item {
  id: preview
  property var student
  clip: true

  Label {
    anchors.centerIn: parent
    visible: preview.student.IsEmpty
    text: "生徒を選ぶと、ここで紹介します"
    size: Theme.sizeSmall
    color: Theme.inkSoft
  }
  Item {
    anchors.fill: parent
    visible: !preview.student.IsEmpty

    Row {
      id: head
      spacing: Theme.gapS
      component Sign: Picture {
        anchors.verticalCenter: parent.verticalCenter
        width: 44
        height: width
        fillMode: Picture.Fit
      }
      Sign { key: preview.student.AttributePicture }
      Sign { key: preview.student.TypePicture }
      Sign { key: preview.student.RolePicture }
      Column {
        Label { text: preview.student.Name; size: Theme.sizeNote; color: Theme.inkSoft }
        Label { objectName: "baseName"; text: preview.student.BaseName; size: Theme.sizeLarge; weight: Theme.heavy; color: Theme.ink }
      }
    }
    Tag { anchors { right: parent.right; verticalCenter: head.verticalCenter } strong: true; text: preview.student.Position }
    Row {
      id: ranks
      anchors { top: head.bottom; topMargin: Theme.gapS }
      spacing: Theme.gapM
      Repeater {
        model: [
          ["HP", preview.student.HpRank], ["攻撃", preview.student.AttackRank], ["防御", preview.student.DefenseRank],
          ["会心", preview.student.CriticalRank], ["AP", preview.student.Ap], ["PP", preview.student.Pp]
        ]
        Row {
          spacing: Theme.gapXS
          Label { anchors.verticalCenter: parent.verticalCenter; text: modelData[0]; size: Theme.sizeNote; color: Theme.inkSoft }
          Label { text: modelData[1]; size: Theme.sizeText; weight: Theme.heavy; color: Theme.inkBlue }
        }
      }
    }
    List {
      objectName: "skills"
      anchors { top: ranks.bottom; topMargin: Theme.gapS; bottom: parent.bottom; left: parent.left; right: parent.right }
      rows: preview.student.Skills
      spacing: Theme.gapS
      delegate: Row {
        id: skill
        required property var row
        width: ListView.view.width
        spacing: Theme.gapM
        ThingIcon { id: sign; width: 72; height: 72; icon: skill.row.Icon }
        Column {
          width: parent.width - sign.width - parent.spacing
          spacing: Theme.gapXS
          Row {
            spacing: Theme.gapS
            SkillKind { text: skill.row.SkillKind }
            Label {
              anchors.verticalCenter: parent.verticalCenter
              text: "コスト " + skill.row.Cost + "　CT " + skill.row.Ct
              size: Theme.sizeNote
              color: Theme.inkSoft
            }
          }
          Label {
            width: parent.width
            text: "威力 " + skill.row.Power + "　ヒット " + skill.row.Hit + "　" + skill.row.Feature
            size: Theme.sizeNote
            color: Theme.ink
          }
          Label {
            width: parent.width
            text: "対象 " + skill.row.Target + "・" + skill.row.TargetRange + "・" + skill.row.TargetPriority
            size: Theme.sizeNote
            color: Theme.inkSoft
          }
        }
      }
    }
  }
}
