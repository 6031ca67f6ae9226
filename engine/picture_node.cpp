/*
 * Draws a PictureDrawing in one of two ways, chosen by DrawPicture from the window's graphics API.
 * PictureNode turns the pieces into triangles and leaves the finish to shaders; PlainNode paints
 * the pieces into an image, applies blur and finish there, and keeps the result until the drawing
 * or the scale changes. Both follow a texture drawn by other items through Layer, which marks them
 * dirty when it changes. Places of pieces are relative to the drawing's place, regions are
 * fractions of the picture.
 */
#include "engine/qt/picture_node.h"

#include <QPainter>
#include <QPointer>
#include <QQuickWindow>
#include <QSGDynamicTexture>
#include <QSGGeometryNode>
#include <QSGMaterial>
#include <QSGRenderNode>
#include <QSGTextureProvider>
#include <algorithm>
#include <cmath>
#include <cstring>
#include <numbers>
#include <unordered_map>

#include <private/qrhi_p.h>
#include <private/qsgadaptationlayer_p.h>

#include "engine/qt/plain_painter.h"

namespace {

const QRectF Whole(0, 0, 1, 1);

// The tolerance keeps a region that ends at 1.0000000001 through rounding from counting as
// repeated.
bool Repeats(const std::vector<PicturePiece>& pieces) {
  constexpr double Rounding = 1e-6;
  auto all = Whole.adjusted(-Rounding, -Rounding, Rounding, Rounding);
  return std::ranges::any_of(pieces, [&](auto& piece) { return !all.contains(piece.region); });
}

/// A texture that other items draw into. Tells the node that shows it of every change.
class Layer {
 public:
  explicit Layer(QSGNode& shownBy) : shownBy(shownBy) {}
  // The connected lambda holds this object; without the disconnect, a later change would reach a
  // node that is gone.
  ~Layer() { QObject::disconnect(change); }

  // The old connection goes first, or the node would still be told of changes to a layer it no
  // longer shows.
  void Set(QSGTextureProvider* next) {
    if (next == provider) return;
    QObject::disconnect(change);
    provider = next;
    if (!next) return;
    auto tell = [this] { shownBy.markDirty(QSGNode::DirtyMaterial); };
    // With the provider as context, the connection ends when the provider does. Being direct, it
    // marks the node at once, on the thread that emits.
    change = QObject::connect(next, &QSGTextureProvider::textureChanged, next, tell, Qt::DirectConnection);
  }
  explicit operator bool() const { return provider; }
  // Brings a dynamic texture up to date before returning it, while Texture() takes it as it
  // stands. Both need a provider, so callers test the layer first.
  QSGTexture* Updated() const {
    auto* texture = provider->texture();
    if (auto* dynamic = qobject_cast<QSGDynamicTexture*>(texture)) dynamic->updateTexture();
    return texture;
  }
  QSGTexture* Texture() const { return provider->texture(); }

 private:
  QSGNode& shownBy;
  // Becomes null when the provider is destroyed, and the layer then counts as absent.
  QPointer<QSGTextureProvider> provider;
  QMetaObject::Connection change;
};

}  // namespace

// ---- With a GPU. All of this runs on the thread that draws.

SharedTexture TextureOf(QQuickWindow& window, SharedImage image) {
  // Nodes that show the same image share one texture. The map holds it weakly, so it goes with the
  // last node that uses it.
  static std::unordered_map<const QImage*, std::weak_ptr<QSGTexture>> textures;
  static const auto nothing = [] {
    QImage pixel(1, 1, QImage::Format_ARGB32_Premultiplied);
    pixel.fill(Qt::transparent);
    return std::make_shared<const QImage>(pixel);
  }();
  // The material needs a texture at each binding, so a missing image becomes one transparent
  // pixel. Whether there is a mask is told by finish.masked, not by the texture.
  if (!image) image = nothing;
  auto& known = textures[image.get()];
  if (auto texture = known.lock()) return texture;
  auto* made = window.createTextureFromImage(*image, QQuickWindow::TextureHasMipmaps);
  // The deleter keeps the image alive as long as its texture. The address used as key can
  // therefore not pass to another image while the entry stands.
  SharedTexture texture(made, [image](QSGTexture* texture) {
    textures.erase(image.get());
    delete texture;
  });
  known = texture;
  return texture;
}

QSGTexture::Filtering SmallerCopies(QRhi& renderer) {
  // Asked once; the answer for the first renderer holds for the whole run.
  static const bool isProcessor = [&] {
    auto name = renderer.driverInfo().deviceName.toLower();
    return name.contains("llvmpipe") || name.contains("softpipe") || name.contains("swiftshader");
  }();
  // Nearest reads a single smaller copy, Linear mixes two, which costs more where a processor does
  // the drawing.
  return isProcessor ? QSGTexture::Nearest : QSGTexture::Linear;
}

namespace {

constexpr const char* PictureShaders[] = {":/engine/shaders/picture.frag.qsb",
                                          ":/engine/shaders/picture_shaped.frag.qsb",
                                          ":/engine/shaders/picture_blurred.frag.qsb"};

class PictureMaterial : public QSGMaterial {
 public:
  PictureMaterial() { setFlag(Blending); }
  QSGMaterialType* type() const override {
    // One type for each shader: the scene graph creates and reuses shaders by type, so looks that
    // need different shaders must not share one.
    static QSGMaterialType types[std::size(PictureShaders)];
    return &types[Looks()];
  }
  QSGMaterialShader* createShader(QSGRendererInterface::RenderMode) const override;
  // Nodes whose materials compare as equal may be drawn together, so all that affects the result
  // has to be compared. Addresses give the others a stable order.
  int compare(const QSGMaterial* other) const override {
    auto& that = static_cast<const PictureMaterial&>(*other);
    bool same = finish == that.finish && repeats == that.repeats && picture == that.picture && mask == that.mask;
    return same ? 0 : this < &that ? -1 : 1;
  }

  /// The least of the shaders that will do.
  int Looks() const {
    bool isShaped = finish.radius > 0 || finish.amount < 1 || finish.masked > 0;
    // Blur comes first: a picture that is both blurred and shaped gets the blurred shader.
    return finish.blur > 0 ? 2 : isShaped ? 1 : 0;
  }

  Finish finish;
  bool repeats = false;
  QSGTexture *picture{}, *mask{};
};

class PictureShader : public QSGMaterialShader {
 public:
  explicit PictureShader(int looks) {
    setShaderFileName(VertexStage, ":/engine/shaders/picture.vert.qsb");
    setShaderFileName(FragmentStage, PictureShaders[looks]);
  }

  bool updateUniformData(RenderState& state, QSGMaterial* now, QSGMaterial* before) override {
    // The matrix fills the first 64 bytes, then come Finish and the opacity. Finish is copied byte
    // by byte, so its fields have to lie as the shader's block expects them.
    constexpr int FinishAt = 64, OpacityAt = FinishAt + sizeof(Finish);
    auto* data = state.uniformData()->data();
    if (state.isMatrixDirty()) std::memcpy(data, state.combinedMatrix().constData(), FinishAt);
    if (now != before) std::memcpy(data + FinishAt, &static_cast<PictureMaterial*>(now)->finish, sizeof(Finish));
    float opacity = state.opacity();
    if (state.isOpacityDirty()) std::memcpy(data + OpacityAt, &opacity, sizeof opacity);
    return true;
  }

  void updateSampledImage(RenderState& state, int binding, QSGTexture** sampled, QSGMaterial* now,
                          QSGMaterial*) override {
    auto& material = *static_cast<PictureMaterial*>(now);
    bool isMask = binding == 2;
    auto* texture = isMask ? material.mask : material.picture;
    // Only the picture is ever repeated; a mask is clamped at its edges.
    auto wrap = material.repeats && !isMask ? QSGTexture::Repeat : QSGTexture::ClampToEdge;
    texture->setHorizontalWrapMode(wrap);
    texture->setVerticalWrapMode(wrap);
    texture->setFiltering(QSGTexture::Linear);
    bool isLayer =
        qobject_cast<QSGDynamicTexture*>(texture);  // only a plain texture makes its smaller copies by itself
    // A layer without smaller copies must not be asked for them, so filtering between them is
    // turned off.
    texture->setMipmapFiltering(!isLayer || texture->hasMipmaps() ? SmallerCopies(*state.rhi()) : QSGTexture::None);
    // Hands pending uploads to the renderer; without it a new image would not reach the GPU.
    texture->commitTextureOperations(state.rhi(), state.resourceUpdateBatch());
    *sampled = texture;
  }
};

QSGMaterialShader* PictureMaterial::createShader(QSGRendererInterface::RenderMode) const {
  return new PictureShader(Looks());
}

// Position in the item, position in the texture, and position within the drawing's place. The
// attributes below have to name these pairs in the same order.
struct Vertex {
  float x, y, u, v, atX, atY;
};

const QSGGeometry::AttributeSet& VertexAttributes() {
  static const QSGGeometry::Attribute attributes[] = {
      QSGGeometry::Attribute::createWithAttributeType(0, 2, QSGGeometry::FloatType, QSGGeometry::PositionAttribute),
      QSGGeometry::Attribute::createWithAttributeType(1, 2, QSGGeometry::FloatType, QSGGeometry::TexCoordAttribute),
      QSGGeometry::Attribute::createWithAttributeType(2, 2, QSGGeometry::FloatType, QSGGeometry::UnknownAttribute),
  };
  static const QSGGeometry::AttributeSet set{3, sizeof(Vertex), attributes};
  return set;
}

class PictureNode : public QSGGeometryNode {
 public:
  // Starts without vertices; Fill allocates them. Geometry and material are members, so the node
  // is not given ownership of them.
  PictureNode() : geometry(VertexAttributes(), 0, 0) {
    geometry.setDrawingMode(QSGGeometry::DrawTriangles);
    setGeometry(&geometry);
    setMaterial(&material);
    // Without this flag the scene graph would not call preprocess().
    setFlag(UsePreprocess);
  }

  // Needs at least one piece, since the blur is measured on the first. The order matters: Use()
  // reads picture and blur and overwrites the blur in the finish, so it comes after all three are
  // set, and Looks() and Fill() depend on what it chose.
  void Set(QQuickWindow& window, const PictureDrawing& drawing) {
    layer.Set(drawing.layer);
    picture = TextureOf(window, drawing.image);
    mask = TextureOf(window, drawing.mask);
    // From units of the item to a part of the picture's width: a blur of 10 on a place 200 wide
    // that shows the whole width is 0.05.
    blur = drawing.finish.blur * drawing.pieces.front().region.width() / drawing.pieces.front().place.width();
    material.mask = mask.get();
    material.finish = drawing.finish;
    Use(layer ? layer.Texture() : nullptr);
    material.repeats = Repeats(drawing.pieces);
    // Opaque only if nothing can let the background through: no layer, no alpha in the image, no
    // corners, fill, mask or blur, and both tints fully opaque.
    bool isOpaque = !layer && drawing.image && !drawing.image->hasAlphaChannel() && material.Looks() == 0 &&
                    drawing.finish.tint[3] == 1 && drawing.finish.tintTo[3] == 1;
    material.setFlag(QSGMaterial::Blending, !isOpaque);  // what lies behind need not be drawn
    Fill(drawing);
    markDirty(DirtyMaterial | DirtyGeometry);
  }

  void preprocess() override {
    // The layer is drawn before the frame that shows it. Its texture may be a new one or of
    // another size, so it is taken up again.
    if (layer) Use(layer.Updated());
  }

 private:
  /// A layer has no texture before it has been drawn for the first time.
  void Use(QSGTexture* drawn) {
    material.picture = drawn ? drawn : picture.get();
    // From a part of the width to pixels of the current texture: 0.05 of 400 is 20. It starts from
    // the stored part each time, so repeated calls do not add up.
    material.finish.blur = static_cast<float>(blur * material.picture->textureSize().width());
  }

  void Fill(const PictureDrawing& drawing) {
    // Two triangles for each piece, without shared vertices.
    geometry.allocate(static_cast<int>(drawing.pieces.size()) * 6);
    auto* vertex = static_cast<Vertex*>(geometry.vertexData());
    auto texture = material.picture->normalizedTextureSubRect();  // a layer may be upside down
    for (auto& [place, region] : drawing.pieces) {
      for (auto [right, down] : {std::pair(0, 0), {1, 0}, {0, 1}, {0, 1}, {1, 0}, {1, 1}}) {
        double x = place.x() + right * place.width(), y = place.y() + down * place.height();
        // Only the position is mirrored, not u: in a place 100 wide, the vertex at 10 moves to 90
        // and keeps its part of the picture. Tint, corners and fill use the mirrored position and
        // so stay where they are on the screen.
        if (drawing.mirrored) x = drawing.place.width() - x;
        double u = region.x() + right * region.width(), v = region.y() + down * region.height();
        *vertex++ = {static_cast<float>(drawing.place.x() + x),
                     static_cast<float>(drawing.place.y() + y),
                     static_cast<float>(texture.x() + u * texture.width()),
                     static_cast<float>(texture.y() + v * texture.height()),
                     static_cast<float>(x),
                     static_cast<float>(y)};
      }
    }
  }

  QSGGeometry geometry;
  PictureMaterial material;
  SharedTexture picture, mask;
  double blur = 0;  // as a part of the picture's width
  Layer layer{*this};
};

// ---- Without a GPU: for pictures of screens, and machines without one.

/// The fragment shader's work on pixels in memory.
class Finisher {
 public:
  // The unit is the size of one pixel in the item's measure: 100 units painted on 200 pixels give
  // 0.5.
  Finisher(const Finish& finish, QSizeF pixels)
      : finish(finish), unit(finish.size[0] / static_cast<float>(pixels.width())) {}

  // The mask is read pixel by pixel beside the image, so it has to be null or of the same size.
  void Apply(QImage& image, const QImage& mask) const {
    for (int y = 0; y < image.height(); ++y) {
      auto* line = reinterpret_cast<QRgb*>(image.scanLine(y));
      auto* cut = mask.isNull() ? nullptr : reinterpret_cast<const QRgb*>(mask.constScanLine(y));
      // Half a pixel is added because the middle of the pixel is what counts.
      float atY = (static_cast<float>(y) + 0.5f) * finish.size[1] / static_cast<float>(image.height());
      for (int x = 0; x < image.width(); ++x) {
        // A fully transparent pixel would only be multiplied, so it stays as it is.
        if (line[x] == 0) continue;
        float atX = (static_cast<float>(x) + 0.5f) * unit;
        float shown = InsideCorners(atX, atY) * Filled(atX, atY);
        if (cut) shown *= static_cast<float>(qAlpha(cut[x])) / 255;
        line[x] = Colored(line[x], (finish.tintAcross == 0 ? atX / finish.size[0] : atY / finish.size[1]), shown);
      }
    }
  }

 private:
  QRgb Colored(QRgb pixel, float along, float shown) const {
    float color[] = {static_cast<float>(qRed(pixel)), static_cast<float>(qGreen(pixel)),
                     static_cast<float>(qBlue(pixel)), static_cast<float>(qAlpha(pixel))};
    float grey = 0.299f * color[0] + 0.587f * color[1] + 0.114f * color[2];
    float shade[4];
    for (int i = 0; i < 4; ++i) shade[i] = std::lerp(finish.tint[i], finish.tintTo[i], along);
    auto channel = [&](int i) {
      // The pixel is premultiplied, so the tint's alpha and the coverage multiply colours and
      // alpha alike. An opaque pixel with a red of 200 under a white tint of half alpha becomes
      // 100 with an alpha of 128.
      float value = i < 3 ? std::lerp(color[i], grey, finish.grey) * shade[i] : color[i];
      return static_cast<int>(std::lround(std::clamp(value * shade[3] * shown, 0.f, 255.f)));
    };
    return qRgba(channel(0), channel(1), channel(2), channel(3));
  }

  // Coverage from 0 to 1, with an edge one pixel wide. For a width of 100 and a radius of 20, the
  // right side lies at a distance of 20, which minus the radius is 0 and gives 0.5.
  float InsideCorners(float x, float y) const {
    if (finish.radius <= 0) return 1;
    auto beyond = [&](float at, float size) { return std::abs(at - size / 2) - size / 2 + finish.radius; };
    float right = beyond(x, finish.size[0]), down = beyond(y, finish.size[1]);
    float distance = std::hypot(std::max(right, 0.f), std::max(down, 0.f)) + std::min(std::max(right, down), 0.f);
    return std::clamp(0.5f - (distance - finish.radius) / unit, 0.f, 1.f);
  }

  // How much of the point the filled amount covers. Sides 0 and 1 run across, 2 and 3 down, higher
  // ones around the centre; odd ones run the other way.
  float Filled(float x, float y) const {
    if (finish.amount >= 1) return 1;
    float along, edge;
    if (finish.side < 2) {
      along = x / finish.size[0];
      edge = unit / finish.size[0];
    } else if (finish.side < 4) {
      along = y / finish.size[1];
      edge = unit / finish.size[1];
    } else {
      constexpr float Turn = 2 * std::numbers::pi_v<float>;
      float right = x - finish.size[0] / 2, down = y - finish.size[1] / 2;
      // A part of a full turn, clockwise from the top: the right is 0.25, and the left comes out
      // as -0.25, which the next line makes 0.75.
      along = std::atan2(right, -down) / Turn;
      along -= std::floor(along);
      // A pixel spans a larger angle near the centre; the lower bound avoids a division by zero
      // right on it.
      edge = unit / (Turn * std::max(std::hypot(right, down), unit));
    }
    if (static_cast<int>(finish.side) % 2 == 1) along = 1 - along;
    edge = std::max(edge, finish.softness);
    // The stretch by the edge lets the soft border leave the picture at both ends. With an amount
    // of 0.5 and an edge of 0.1, coverage falls from 1 at 0.45 to 0 at 0.55; an amount of 0 shows
    // nothing.
    return std::clamp((finish.amount * (1 + edge) - along) / edge, 0.f, 1.f);
  }

  // Only referred to, so the finish has to outlive this object.
  const Finish& finish;
  float unit;
};

/// How many pixels of the screen one unit takes there, also in a world with depth.
double PixelsPerUnit(const QTransform& toScreen, QPointF at) {
  auto length = [&](QPointF unit) { return QLineF(toScreen.map(at), toScreen.map(at + unit)).length(); };
  // The geometric mean of both directions: 2 across and 8 down give 4. With depth the scale
  // differs from point to point, which is why one is given.
  return std::sqrt(length({1, 0}) * length({0, 1}));
}

class PlainNode : public QSGRenderNode {
 public:
  explicit PlainNode(QQuickWindow& window) : window(window) {}

  void Set(PictureDrawing next) {
    drawing = std::move(next);
    layer.Set(drawing.layer);
    // Nothing is painted yet, as the scale on the screen is known only in render().
    painted = {};
    markDirty(DirtyMaterial);
  }

  QRectF rect() const override { return drawing.place; }
  // Promises the renderer that nothing is drawn outside rect(), which holds because the image goes
  // exactly into the place.
  RenderingFlags flags() const override { return BoundedRectRendering; }

  void render(const RenderState* state) override {
    auto* painter = PainterFor(*this, *state, window);
    if (!painter) return;
    double scale = PixelsPerUnit(matrix()->toTransform(), drawing.place.center());
    // A layer may have new content each time and is painted anew; an image only after Set or when
    // the scale has changed.
    if (layer || painted.isNull() || scale != paintedScale) Paint(scale);
    painter->drawImage(drawing.place, painted);
  }

 private:
  QImage Source() const {
    if (!layer) return drawing.image ? *drawing.image : QImage();
    auto* texture = qobject_cast<QSGLayer*>(layer.Updated());
    // Only a QSGLayer can be read back into memory; with any other texture the place stays
    // transparent.
    if (!texture) return {};
    return texture->toImage().mirrored().convertToFormat(QImage::Format_ARGB32_Premultiplied);  // it is upside down
  }

  void Paint(double scale) {
    constexpr double LongestSide = 4096;
    paintedScale = scale;
    auto source = Source();
    // Each side is limited by itself, so a very long picture may be painted with different scales
    // across and down; drawing it into the place evens that out. A tiny one still gets one pixel.
    auto size = (drawing.place.size() * scale).boundedTo({LongestSide, LongestSide}).toSize().expandedTo({1, 1});
    painted = QImage(size, QImage::Format_ARGB32_Premultiplied);
    painted.fill(Qt::transparent);
    if (source.isNull()) return;
    DrawPieces(source);
    auto& finish = drawing.finish;
    // Done before the finish, so corners, mask and fill keep sharp edges. The radius is half the
    // blur in painted pixels: a blur of 8 on 100 units and 200 pixels gives 8.
    if (finish.blur > 0) Blur(painted, qRound(finish.blur * painted.width() / drawing.place.width() / 2));
    Finish neutral;
    std::ranges::copy(finish.size, neutral.size);
    neutral.blur = finish.blur;
    // If nothing but size and blur is set, the pass over all pixels is spared.
    if (finish == neutral) return;
    auto mask = drawing.mask ? drawing.mask->scaled(size, Qt::IgnoreAspectRatio, Qt::SmoothTransformation) : QImage();
    Finisher(finish, size).Apply(painted, mask);
  }

  void DrawPieces(QImage source) {
    auto& pieces = drawing.pieces;
    double perUnit = painted.width() / drawing.place.width();
    if (pieces.size() == 1) {  // averages the pixels where many become one
      auto& [place, region] = pieces.front();
      // The size the whole source would have at this scale: a place 100 pixels wide that shows
      // half the picture makes it 200. Regions are fractions, so they still fit the smaller
      // source.
      QSizeF wanted(place.width() * perUnit / region.width(), place.height() * perUnit / region.height());
      if (wanted.width() < source.width() && wanted.height() < source.height()) {
        source = source.scaled(wanted.toSize().expandedTo({1, 1}), Qt::IgnoreAspectRatio, Qt::SmoothTransformation);
      }
    }
    QPainter painter(&painted);
    painter.setRenderHint(QPainter::SmoothPixmapTransform);
    painter.scale(perUnit, painted.height() / drawing.place.height());
    if (drawing.mirrored) {
      // Moves the origin to the right side first; the flip alone would put the picture to the left
      // of its place.
      painter.translate(drawing.place.width(), 0);
      painter.scale(-1, 1);
    }
    bool repeats = Repeats(pieces);
    for (auto& [place, region] : pieces) {
      QRectF from(region.x() * source.width(), region.y() * source.height(), region.width() * source.width(),
                  region.height() * source.height());
      if (!repeats) {
        painter.drawImage(place, source, from);
        continue;
      }
      QBrush tiles(source);
      double across = place.width() / from.width(), down = place.height() / from.height();
      // Scales the tiles and shifts them so that the region's corner falls on the place's corner.
      tiles.setTransform({across, 0, 0, down, place.x() - from.x() * across, place.y() - from.y() * down});
      painter.fillRect(place, tiles);
    }
  }

  QQuickWindow& window;
  PictureDrawing drawing;
  Layer layer{*this};
  QImage painted;
  double paintedScale = 0;
};

}  // namespace

// Three rounds of plain averages along lines and columns come close to a bell curve. A radius of 0
// changes nothing. Each byte is one channel, so the format must have whole bytes for its channels.
void Blur(QImage& image, int radius) {
  auto blurLine = [radius](std::uint8_t* line, qsizetype step, int count, std::vector<std::uint8_t>& copy) {
    copy.resize(static_cast<std::size_t>(count));
    // The line is overwritten while its old values are still needed, so they are read from a copy.
    for (int i = 0; i < count; ++i) copy[static_cast<std::size_t>(i)] = line[i * step];
    // Beyond the ends the outermost pixel repeats, so the borders do not darken.
    auto at = [&](int i) { return int{copy[static_cast<std::size_t>(std::clamp(i, 0, count - 1))]}; };
    int sum = 0, width = 2 * radius + 1;
    for (int i = -radius; i <= radius; ++i) sum += at(i);
    for (int i = 0; i < count; ++i) {
      line[i * step] = static_cast<std::uint8_t>(sum / width);
      // The sum slides along by one pixel gained and one lost, so the effort for a pixel does not
      // grow with the radius. A radius of 1 turns 0 0 90 0 0 into 0 30 30 30 0.
      sum += at(i + radius + 1) - at(i - radius);
    }
  };
  std::vector<std::uint8_t> copy;
  int channels = image.depth() / 8;
  for (int pass = 0; pass < 3; ++pass) {
    for (int channel = 0; channel < channels; ++channel) {
      for (int y = 0; y < image.height(); ++y) blurLine(image.scanLine(y) + channel, channels, image.width(), copy);
      for (int x = 0; x < image.width(); ++x) {
        blurLine(image.bits() + x * channels + channel, image.bytesPerLine(), image.height(), copy);
      }
    }
  }
}

// The casts rely on the window keeping its graphics API as long as the old node lives, since the
// node itself is not asked for its kind.
QSGNode* DrawPicture(QSGNode* old, QQuickWindow& window, PictureDrawing drawing) {
  if (window.rendererInterface()->graphicsApi() == QSGRendererInterface::Software) {
    auto* node = old ? static_cast<PlainNode*>(old) : new PlainNode(window);
    node->Set(std::move(drawing));
    return node;
  }
  auto* node = old ? static_cast<PictureNode*>(old) : new PictureNode;
  node->Set(window, drawing);
  return node;
}
