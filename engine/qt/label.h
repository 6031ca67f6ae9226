#pragma once

#include <QColor>
#include <QPointF>
#include <QQuickItem>
#include <limits>
#include <map>
#include <memory>

#include "base/disposable.h"
#include "engine/qt/label_node.h"
#include "engine/qt/text_layout.h"

/// The one item that draws texts, plain ones too: `Label { text: vm.Title; size: 36; effect: "blue" }`. It reads the
/// game's tags, and knows its size as soon as its text changes.
class LabelItem : public QQuickItem {
  Q_OBJECT
  Q_PROPERTY(QString text MEMBER text NOTIFY textChanged)
  /// The height of a letter's square, in canvas units.
  Q_PROPERTY(double size MEMBER letterSize NOTIFY lookChanged)
  /// From 100 to 900: `Font.Medium`, `Font.Bold`.
  Q_PROPERTY(int weight MEMBER weight NOTIFY lookChanged)
  Q_PROPERTY(QColor color MEMBER color NOTIFY paintChanged)
  Q_PROPERTY(Places align MEMBER align NOTIFY lookChanged)
  Q_PROPERTY(Places verticalAlign MEMBER verticalAlign NOTIFY paintChanged)

  /// From baseline to baseline, as a part of the size.
  Q_PROPERTY(double lineHeight MEMBER lineHeight NOTIFY lookChanged)
  Q_PROPERTY(double letterSpacing MEMBER letterSpacing NOTIFY lookChanged)
  /// After each line break in the text, in canvas units.
  Q_PROPERTY(double paragraphSpacing MEMBER paragraphSpacing NOTIFY lookChanged)

  /// Whether a text that is wider than the label goes on in the next line.
  Q_PROPERTY(bool wrap MEMBER wraps NOTIFY roomChanged)
  Q_PROPERTY(int maximumLines MEMBER maximumLines NOTIFY roomChanged)
  /// What becomes of a text that is still too large for the label.
  Q_PROPERTY(Overflows overflow MEMBER overflow NOTIFY roomChanged)

  /// An outline and a shadow by name; the other properties change parts of it. Widths are parts of the size.
  Q_PROPERTY(QString effect MEMBER effect NOTIFY paintChanged)
  Q_PROPERTY(QColor outline MEMBER outline NOTIFY paintChanged)
  Q_PROPERTY(double outlineWidth MEMBER outlineWidth NOTIFY paintChanged)
  Q_PROPERTY(QColor shadow MEMBER shadow NOTIFY paintChanged)

  /// How many characters are seen; all when negative.
  Q_PROPERTY(int visibleLength MEMBER visibleLength NOTIFY paintChanged)
  /// How many there are, in UTF-16 units and without tags.
  Q_PROPERTY(int length READ Length NOTIFY placed)
  /// Whether the text had to be made smaller, or lost its end.
  Q_PROPERTY(bool shrunk READ IsShrunk NOTIFY placed)
  Q_PROPERTY(bool cut READ IsCut NOTIFY placed)

 public:
  enum Places { Left, Center, Right, Top, Bottom };
  Q_ENUM(Places)
  enum Overflows { Shrink, Elide, Marquee, MarqueeOnce, Overflow };
  Q_ENUM(Overflows)

  explicit LabelItem(QQuickItem* parent = nullptr);

  int Length() const { return layout.Length(); }
  int LineCount() const { return static_cast<int>(layout.Lines().size()); }
  bool IsShrunk() const { return layout.Scale() < 1; }
  bool IsCut() const { return layout.IsCut(); }

  int LinkIndexAt(QPointF point) const { return layout.LinkAt(point - Origin()); }
  const TextLayout& Layout() const { return layout; }
  void SetPose(int index, const CharacterPose& pose);

 signals:
  void textChanged();
  void lookChanged();
  void roomChanged();
  void paintChanged();
  void placed();

 protected:
  void componentComplete() override;
  void geometryChange(const QRectF& now, const QRectF& before) override;
  void itemChange(ItemChange change, const ItemChangeData& data) override;
  QSGNode* updatePaintNode(QSGNode* old, UpdatePaintNodeData*) override;

 private:
  void Read();
  void Place();
  void Repaint();
  /// A text that is wider than its label runs through it: again and again, or once, and then rests without its end.
  void Run();
  double Shifted() const;
  double PixelsForUnit() const;
  TextLook Look() const;
  TextEffect Effect() const;
  QPointF Origin() const;

  QString text;
  double letterSize = 28;
  int weight = QFont::Medium;
  QColor color{0x2f, 0x3b, 0x55};
  Places align = Left, verticalAlign = Center;
  double lineHeight = 1.4, letterSpacing = 0, paragraphSpacing = 0;
  bool wraps = false;
  int maximumLines = std::numeric_limits<int>::max();
  Overflows overflow = Shrink;
  QString effect;
  QColor outline, shadow;
  double outlineWidth = 0;
  int visibleLength = -1;

  TextLayout layout;
  std::map<int, CharacterPose> poses;
  bool isPlacing = false, isStale = true, hasRun = false;
  double sharpAt = 0;  // a scale that differs from the canvas's, once it has settled
  double runLength = 0, runTime = 0;
  CompositeDisposable running;
  QMetaObject::Connection canvasScale;
  std::shared_ptr<LabelItem*> self = std::make_shared<LabelItem*>(this);  // for calls from the renderer
};
