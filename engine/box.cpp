/*
 * Draws boxes with rounded corners, a gradient, a border, a lower edge, a shine and a shadow. On
 * each repaint updatePaintNode turns the item's properties into a Look in the item's own
 * coordinates and hands it to one of two nodes. BoxNode packs it into four vertices for a shader;
 * PlainBoxNode paints it with QPainter when Qt renders in software. Both take their bounds from
 * Look::Outside, so it must enclose whatever they paint.
 */
#include "engine/qt/box.h"

#include <QPainter>
#include <QPainterPath>
#include <QQuickWindow>
#include <QSGGeometryNode>
#include <QSGMaterial>
#include <QSGRenderNode>
#include <algorithm>
#include <array>
#include <cmath>
#include <cstring>
#include <map>

#include "engine/qt/plain_painter.h"

namespace {

struct Look {
  QRectF face, body;  // the body is the face with the edge below it
  double radius{};
  BoxItem::Corners round;
  QColor upper, lower, line, edge, shade;
  bool across{};
  double border{}, shine{}, reach{}, fall{};

  // The blur spreads by reach to all sides of the lowered body: a body 100 wide with a reach of 9
  // has a shadow 118 wide.
  QRectF Shadow() const { return body.translated(0, fall).adjusted(-reach, -reach, reach, reach); }
  /// Large rectangles are drawn for less. Small ones are better drawn together with the boxes around them.
  bool IsBare() const {
    // In square units of the item: 640 by 480 is 307,200 and counts as large, 600 by 500 is
    // exactly the limit and does not.
    constexpr double Large = 300'000;
    return radius <= 0 && reach <= 0 && border <= 0 && shine <= 0 && body == face &&
           face.width() * face.height() > Large;
  }
  QRectF Outside() const { return (reach > 0 ? body.united(Shadow()) : body).adjusted(-1, -1, 1, 1); }
};

// ---- With a GPU. All that sets one box apart from another stands in its corners, so that they share one material and
// are drawn together.

struct Corner {
  // Qt reads these as raw bytes, so order and sizes must match CornerAttributes: 20 floats, 80
  // bytes. Set also fills y through the address of x, and atY through that of atX, so these pairs
  // must stay adjacent.
  float x, y, atX, atY;
  float face[4], depth[4], colors[4], others[4];
};

const QSGGeometry::AttributeSet& CornerAttributes() {
  using G = QSGGeometry;
  static const G::Attribute attributes[] = {
      G::Attribute::createWithAttributeType(0, 2, G::FloatType, G::PositionAttribute),
      G::Attribute::createWithAttributeType(1, 2, G::FloatType, G::UnknownAttribute),
      G::Attribute::createWithAttributeType(2, 4, G::FloatType, G::UnknownAttribute),
      G::Attribute::createWithAttributeType(3, 4, G::FloatType, G::UnknownAttribute),
      G::Attribute::createWithAttributeType(4, 4, G::FloatType, G::UnknownAttribute),
      G::Attribute::createWithAttributeType(5, 4, G::FloatType, G::UnknownAttribute),
  };
  // Static, because a QSGGeometry keeps only a reference to its attribute set.
  static const G::AttributeSet set{std::size(attributes), sizeof(Corner), attributes};
  return set;
}

class BoxShader : public QSGMaterialShader {
 public:
  explicit BoxShader(bool isBare) {
    setShaderFileName(VertexStage, ":/engine/shaders/box.vert.qsb");
    setShaderFileName(FragmentStage, isBare ? ":/engine/shaders/box_bare.frag.qsb" : ":/engine/shaders/box.frag.qsb");
  }
  bool updateUniformData(RenderState& state, QSGMaterial*, QSGMaterial*) override {
    // The matrix of 16 floats fills the first 64 bytes and the opacity follows. The uniform block
    // in the shaders must have the same layout.
    constexpr int OpacityAt = 64;
    auto* data = state.uniformData()->data();
    if (state.isMatrixDirty()) std::memcpy(data, state.combinedMatrix().constData(), OpacityAt);
    float opacity = state.opacity();
    if (state.isOpacityDirty()) std::memcpy(data + OpacityAt, &opacity, sizeof opacity);
    return true;
  }
};

class BoxMaterial : public QSGMaterial {
 public:
  BoxMaterial() { setFlag(Blending); }
  QSGMaterialType* type() const override {
    // Qt tells materials apart by the address of their type and shares a shader among those of one
    // type, so each of the two shaders needs a type of its own.
    static QSGMaterialType whole, bare;
    return isBare ? &bare : &whole;
  }
  QSGMaterialShader* createShader(QSGRendererInterface::RenderMode) const override { return new BoxShader(isBare); }
  // Qt compares only materials of the same type, and these differ in nothing else. Calling them
  // equal is what lets their boxes be drawn in one batch.
  int compare(const QSGMaterial*) const override { return 0; }

  bool isBare = false;
};

/// Three bytes fit into a float exactly.
double Packed(int high, int middle, int low) { return high * 65536 + middle * 256 + low; }
// Alpha is left out and travels in others. Red 16, green 32 and blue 48 give 1,048,576 + 8,192 +
// 48 = 1,056,816.
double Packed(const QColor& color) { return Packed(color.red(), color.green(), color.blue()); }

class BoxNode : public QSGGeometryNode {
 public:
  BoxNode() : geometry(CornerAttributes(), 4) {
    geometry.setDrawingMode(QSGGeometry::DrawTriangleStrip);
    // Geometry and material are members and go with the node, so the flags that would make Qt
    // delete them stay unset.
    setGeometry(&geometry);
    setMaterial(&material);
  }

  void Set(const Look& look) {
    Corner corner{};
    auto write = [](float* to, std::initializer_list<double> values) {
      for (double value : values) *to++ = static_cast<float>(value);
    };
    write(corner.face, {look.face.width() / 2, look.face.height() / 2, look.radius, look.shine});
    write(corner.depth, {look.body.bottom() - look.face.bottom(), look.border, look.reach, look.fall});
    write(corner.colors, {Packed(look.upper), Packed(look.lower), Packed(look.line), Packed(look.edge)});
    // The 16 for across is added to the corner flags, so these have to fit into the four bits
    // below it.
    write(corner.others, {Packed(look.shade), Packed(look.upper.alpha(), look.lower.alpha(), look.line.alpha()),
                          Packed(0, look.edge.alpha(), look.shade.alpha()), 1. * look.round + (look.across ? 16 : 0)});

    auto outside = look.Outside();
    auto* to = static_cast<Corner*>(geometry.vertexData());
    // In this order the strip forms two triangles that share a diagonal and fill the rectangle.
    for (auto point : {outside.topLeft(), outside.bottomLeft(), outside.topRight(), outside.bottomRight()}) {
      // Measured from the centre of the face, to go with the half sizes in face. Interpolated
      // between the corners, it tells each pixel where it lies in the box.
      auto at = point - look.face.center();
      write(&corner.x, {point.x(), point.y()});
      write(&corner.atX, {at.x(), at.y()});
      *to++ = corner;
    }
    material.isBare = look.IsBare();
    markDirty(DirtyGeometry | DirtyMaterial);
  }

 private:
  QSGGeometry geometry;
  BoxMaterial material;
};

// ---- Without a GPU: for pictures of screens, and machines without one.

QPainterPath Outline(const QRectF& rect, const Look& look, double inset = 0) {
  auto inner = rect.adjusted(inset, inset, -inset, -inset);
  // Shrinking the radius with the rectangle keeps both curves around the same centre: radius 12
  // with an inset of 2 becomes 10.
  double radius = std::max(0., look.radius - inset);
  if (look.round == BoxItem::All) {
    QPainterPath path;
    path.addRoundedRect(inner, radius, radius);
    return path;
  }
  QPainterPath path;
  // Adds one corner, clockwise from the top left. Qt counts angles counterclockwise, hence the
  // sweep of -90 degrees. A corner that is not round becomes a plain point.
  auto corner = [&](BoxItem::Corner which, QPointF at, double from) {
    if (!(look.round & which)) return path.elementCount() == 0 ? path.moveTo(at) : path.lineTo(at);
    auto towards = inner.center() - at;
    // The square around the circle extends from the corner towards the middle. At the bottom right
    // with radius 8 its size is -16 by -16, which normalized() turns into a proper rectangle.
    QRectF circle(at, at + QPointF(std::copysign(2 * radius, towards.x()), std::copysign(2 * radius, towards.y())));
    // An empty path starts at the origin, and arcTo would draw a line from there.
    if (path.elementCount() == 0) path.arcMoveTo(circle.normalized(), from);
    path.arcTo(circle.normalized(), from, -90);
  };
  corner(BoxItem::TopLeft, inner.topLeft(), 180);
  corner(BoxItem::TopRight, inner.topRight(), 90);
  corner(BoxItem::BottomRight, inner.bottomRight(), 0);
  corner(BoxItem::BottomLeft, inner.bottomLeft(), 270);
  path.closeSubpath();
  return path;
}

/// A shadow whose middle can be stretched.
const QImage& ShadowImage(const QColor& color, int radius, int reach) {
  // One picture for each colour, radius and reach, kept until the program ends. References into a
  // map stay valid when others are added.
  static std::map<std::tuple<QRgb, int, int>, QImage> known;
  auto& image = known[{color.rgba(), radius, reach}];
  if (!image.isNull()) return image;
  // The side is odd, so that a single middle row and column can be stretched. Radius 10 and reach
  // 6 give 2 * 16 + 1 = 33 pixels.
  int solid = std::max(radius, reach), side = 2 * (solid + reach) + 1;
  image = QImage(side, side, QImage::Format_ARGB32_Premultiplied);
  for (int y = 0; y < side; ++y) {
    for (int x = 0; x < side; ++x) {
      auto beyond = [&](int at) { return std::abs(at + 0.5 - side / 2.) - (solid + 0.5) + radius; };
      double right = beyond(x), down = beyond(y);
      // The signed distance to the rounded outline: negative inside, zero on it, positive outside.
      double outside =
          std::hypot(std::max(right, 0.), std::max(down, 0.)) + std::min(std::max(right, down), 0.) - radius;
      // Distances of -reach, 0 and reach give 1, 0.5 and 0. The curve in the next line keeps these
      // values but flattens out at both ends, so the shadow shows no hard start.
      double near = std::clamp(0.5 - outside / (2 * reach), 0., 1.);
      double alpha = color.alphaF() * near * near * (3 - 2 * near);
      // The image format wants colours already multiplied by their alpha; part(1) is the alpha
      // itself.
      auto part = [&](double value) { return static_cast<int>(std::lround(value * alpha * 255)); };
      image.setPixel(x, y, qRgba(part(color.redF()), part(color.greenF()), part(color.blueF()), part(1)));
    }
  }
  return image;
}

class PlainBoxNode : public QSGRenderNode {
 public:
  explicit PlainBoxNode(QQuickWindow& window) : window(window) {}
  void Set(Look next) {
    look = std::move(next);
    markDirty(DirtyMaterial);
  }

  QRectF rect() const override { return look.Outside(); }
  // A promise to Qt that render paints nothing outside rect().
  RenderingFlags flags() const override { return BoundedRectRendering; }

  void render(const RenderState* state) override {
    auto* found = PainterFor(*this, *state, window);
    if (!found) return;
    auto& painter = *found;
    painter.setRenderHint(QPainter::Antialiasing, false);  // or thin gaps show between the shadow's pieces
    if (look.reach > 0) PaintShadow(painter);
    painter.setRenderHint(QPainter::Antialiasing);
    // The whole body is filled, but the face then covers all except the strip below it.
    if (look.body != look.face) painter.fillPath(Outline(look.body, look), look.edge);
    auto face = Outline(look.face, look);
    QLinearGradient colors(look.face.topLeft(), look.across ? look.face.topRight() : look.face.bottomLeft());
    colors.setColorAt(0, look.upper);
    colors.setColorAt(1, look.lower);
    painter.fillPath(face, colors);
    if (look.shine > 0) {
      constexpr double ShineHeight = 3;
      // The face without its own copy 3 units lower leaves a highlight along the top that follows
      // the round corners.
      painter.fillPath(face.subtracted(face.translated(0, ShineHeight)),
                       QColor(255, 255, 255, qRound(look.shine * 255)));
    }
    // A pen paints to both sides of its path, so an inset of half the border keeps the line inside
    // the face.
    if (look.border > 0) painter.strokePath(Outline(look.face, look, look.border / 2), QPen(look.line, look.border));
  }

 private:
  void PaintShadow(QPainter& painter) const {
    // Whole numbers let similar boxes share a picture, and a reach of at least 1 avoids a division
    // by zero in it.
    auto& image = ShadowImage(look.shade, qRound(look.radius), std::max(1, qRound(look.reach)));
    auto place = look.Shadow();
    // Corners keep their size unless the place is too small for two of them. A picture of 33
    // pixels has corners of 16; in a place 20 wide they are cut to 10 and the middle column
    // vanishes.
    double side = std::min({(image.width() - 1) / 2., place.width() / 2, place.height() / 2}), end = image.width();
    double across[] = {place.left(), place.left() + side, place.right() - side, place.right()};
    double down[] = {place.top(), place.top() + side, place.bottom() - side, place.bottom()};
    double from[] = {0, side, end - side, end};
    auto piece = [](double* x, double* y) { return QRectF(QPointF(x[0], y[0]), QPointF(x[1], y[1])); };
    for (int y = 0; y < 3; ++y) {
      for (int x = 0; x < 3; ++x) painter.drawImage(piece(across + x, down + y), image, piece(from + x, from + y));
    }
  }

  QQuickWindow& window;
  Look look;
};

template <class Node, class... Args>
QSGNode* Drawn(QSGNode* old, const Look& look, Args&... args) {
  // The cast is unchecked: it holds as long as the window keeps its graphics API, which decides on
  // the kind of node.
  auto* node = old ? static_cast<Node*>(old) : new Node(args...);
  node->Set(look);
  return node;
}

}  // namespace

BoxItem::BoxItem(QQuickItem* parent) : QQuickItem(parent) {
  // Without this flag Qt never calls updatePaintNode.
  setFlag(ItemHasContents);
  connect(this, &BoxItem::lookChanged, this, &QQuickItem::update);
  connect(this, &BoxItem::pressedChanged, this, &QQuickItem::update);
}

void BoxItem::geometryChange(const QRectF& now, const QRectF& before) {
  QQuickItem::geometryChange(now, before);
  // The look depends on the size alone; Qt moves the finished node by itself.
  if (now.size() != before.size()) update();
}

QSGNode* BoxItem::updatePaintNode(QSGNode* old, UpdatePaintNodeData*) {
  constexpr double ReachForLift = 1.8, FallForLift = 0.7;
  // A box no higher than its edge has no room for a face. Qt leaves it to this function to delete
  // the old node.
  if (width() <= 0 || height() <= edge) {
    delete old;
    return nullptr;
  }
  // Pressing moves the face down over the edge. With height 60 and edge 6 the face spans 0 to 54
  // at rest, and 6 to 60 when pressed is 1; the body then equals the face and no edge is left.
  Look look{.face = {0, edge * pressed, width(), height() - edge}, .round = round, .upper = color, .across = across};
  look.body = {0, look.face.top(), width(), height() - look.face.top()};
  // At most half of the shorter side: a face of 200 by 40 with radius 100 gets 20 and so has
  // semicircular ends.
  look.radius = std::min({radius, width() / 2, look.face.height() / 2});
  look.lower = colorTo.isValid() ? colorTo : color;
  look.line = borderColor;
  look.edge = edgeColor;
  look.shade = shadow;
  look.border = border;
  look.shine = shine;
  // Otherwise reach and fall stay 0, by which both the bounds and the painting leave the shadow
  // out.
  if (shadow.isValid() && lift > 0) {
    look.reach = lift * ReachForLift;
    look.fall = lift * FallForLift;
  }
  if (window()->rendererInterface()->graphicsApi() == QSGRendererInterface::Software) {
    return Drawn<PlainBoxNode>(old, look, *window());
  }
  return Drawn<BoxNode>(old, look);
}
