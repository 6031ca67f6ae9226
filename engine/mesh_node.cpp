/*
 * Draws a mesh with its picture and look, in one of two ways that `DrawMesh` picks by the window's
 * graphics API. With a GPU, `MeshNode` copies the corners into scene graph geometry and
 * `MeshMaterial` chooses a shader and hands it the uniforms. Without one, `PlainMeshNode` keeps a
 * copy of the mesh, and `Painter` does the shader's work pixel by pixel into an image that is kept
 * until the mesh or its transform changes. Both ways read the look from the same `Uniforms`.
 */
#include "engine/qt/mesh_node.h"

#include <QPainter>
#include <QSGGeometryNode>
#include <QSGMaterial>
#include <QSGRenderNode>
#include <QSGTexture>
#include <algorithm>
#include <cmath>
#include <cstring>

#include "engine/qt/picture_node.h"
#include "engine/qt/plain_painter.h"
#include "engine/qt/triangles.h"

namespace {

/// As the shader reads it.
struct Uniforms {
  // Copied byte for byte into the shader's block, so order and types must stay in step with it.
  // The fourth float is the alpha of `tint` and the strength of `overlay` and `light`.
  float tint[4], overlay[4], light[4], erosion;

  bool IsNeutral() const {
    return std::ranges::all_of(tint, [](float part) { return part == 1; }) && overlay[3] == 0 && light[3] == 0 &&
           erosion == 1;
  }
  explicit Uniforms(const MeshLook& look = {}) : erosion(static_cast<float>(std::clamp(look.Erosion, 0.0, 1.0))) {
    auto write = [](const Color& color, double last, float* to) {
      for (double part : {color.R, color.G, color.B, last}) *to++ = static_cast<float>(part);
    };
    write(look.Tint, look.Tint.A, tint);
    write(look.Overlay, look.OverlayStrength, overlay);
    write(look.Light, look.LightStrength, light);
  }
};

// ---- With a GPU. All of this runs on the thread that draws.

class MeshMaterial : public QSGMaterial {
 public:
  // `NoBatching` keeps the renderer from merging this geometry with that of other nodes.
  MeshMaterial() { setFlag(Blending | NoBatching); }
  // The scene graph keeps one shader for each type, so every kind needs a type of its own, shared
  // by all materials of that kind.
  QSGMaterialType* type() const override {
    static QSGMaterialType kinds[3];
    return &kinds[Kind()];
  }
  QSGMaterialShader* createShader(QSGRendererInterface::RenderMode) const override;
  // A material equals only itself, so the renderer does not take the uniforms of one mesh for
  // those of another.
  int compare(const QSGMaterial* other) const override { return this == other ? 0 : this < other ? -1 : 1; }

  Uniforms uniforms;
  SharedTexture texture;

 private:
  enum Kinds { Plain, Coloured, Eroded };
  Kinds Kind() const {
    // Asked first: an eroded mesh takes this shader whether or not it has an overlay or light as
    // well.
    if (uniforms.erosion < 1) return Eroded;
    return uniforms.overlay[3] != 0 || uniforms.light[3] != 0 ? Coloured : Plain;
  }
};

class MeshShader : public QSGMaterialShader {
 public:
  explicit MeshShader(const QString& fragments) {
    setShaderFileName(VertexStage, ":/engine/shaders/mesh.vert.qsb");
    setShaderFileName(FragmentStage, ":/engine/shaders/" + fragments + ".frag.qsb");
  }

  bool updateUniformData(RenderState& state, QSGMaterial* now, QSGMaterial*) override {
    // The matrix takes 64 bytes and the 13 floats of `Uniforms` 52, so the opacity lies at 116.
    constexpr int UniformsAt = 64, OpacityAt = UniformsAt + sizeof(Uniforms);
    auto* data = state.uniformData()->data();
    std::memcpy(data, state.combinedMatrix().constData(), UniformsAt);
    std::memcpy(data + UniformsAt, &static_cast<MeshMaterial*>(now)->uniforms, sizeof(Uniforms));
    float opacity = state.opacity();
    std::memcpy(data + OpacityAt, &opacity, sizeof opacity);
    return true;
  }

  void updateSampledImage(RenderState& state, int, QSGTexture** sampled, QSGMaterial* now, QSGMaterial*) override {
    auto* texture = static_cast<MeshMaterial*>(now)->texture.get();
    texture->setFiltering(QSGTexture::Linear);
    texture->setMipmapFiltering(SmallerCopies(*state.rhi()));
    // Uploads what is pending of the texture before the draw that samples it.
    texture->commitTextureOperations(state.rhi(), state.resourceUpdateBatch());
    *sampled = texture;
  }
};

QSGMaterialShader* MeshMaterial::createShader(QSGRendererInterface::RenderMode) const {
  static const QString names[] = {"mesh", "mesh_coloured", "mesh_eroded"};
  return new MeshShader(names[Kind()]);
}

// Describes `Mesh::Corner` to the GPU: two floats of position, two of picture coordinates, four
// bytes of colour. A change to that struct's layout must be repeated here.
const QSGGeometry::AttributeSet& CornerAttributes() {
  using Attribute = QSGGeometry::Attribute;
  static const Attribute attributes[] = {
      Attribute::createWithAttributeType(0, 2, QSGGeometry::FloatType, QSGGeometry::PositionAttribute),
      Attribute::createWithAttributeType(1, 2, QSGGeometry::FloatType, QSGGeometry::TexCoordAttribute),
      Attribute::createWithAttributeType(2, 4, QSGGeometry::UnsignedByteType, QSGGeometry::ColorAttribute),
  };
  static const QSGGeometry::AttributeSet set{3, sizeof(Mesh::Corner), attributes};
  return set;
}

class MeshNode : public QSGGeometryNode {
 public:
  MeshNode() : geometry(CornerAttributes(), 0, 0) {
    geometry.setDrawingMode(QSGGeometry::DrawTriangles);
    geometry.setVertexDataPattern(QSGGeometry::StreamPattern);
    // Geometry and material are members and not flagged as owned, so the node does not try to
    // delete them.
    setGeometry(&geometry);
    setMaterial(&material);
  }

  void Set(QQuickWindow& window, const MeshDrawing& drawing) {
    // The texture comes first, because `Fill` needs its size.
    material.texture = TextureOf(window, drawing.picture);
    material.uniforms = Uniforms(drawing.look);
    material.setFlag(QSGMaterial::Blending, !IsSolid(drawing));  // what lies behind need not be drawn
    Fill(drawing.mesh, drawing.root, material.texture->textureSize());
    markDirty(DirtyMaterial | DirtyGeometry);
  }

 private:
  // One translucent corner is enough to need blending. Overlay and light are not asked about,
  // since they leave alpha as it is.
  static bool IsSolid(const MeshDrawing& drawing) {
    return drawing.picture && !drawing.picture->hasAlphaChannel() && drawing.look.Tint.A >= 1 &&
           drawing.look.Erosion >= 1 &&
           std::ranges::all_of(drawing.mesh.Corners, [](auto& corner) { return corner.Tint.A == 255; });
  }
  void Fill(const Mesh& mesh, QPointF root, QSize pixels) {
    geometry.allocate(static_cast<int>(mesh.Corners.size()), static_cast<int>(mesh.Triangles.size()));
    // Fetched only after `allocate`, which may replace the memory.
    auto* corner = static_cast<Mesh::Corner*>(geometry.vertexData());
    // Corners name places in the picture in pixels, while the shader wants parts of the whole: 128
    // of 512 becomes 0.25.
    float across = 1 / static_cast<float>(pixels.width()), down = 1 / static_cast<float>(pixels.height());
    auto left = static_cast<float>(root.x()), top = static_cast<float>(root.y());
    // Mesh heights grow upwards: with the root at 30, a corner at 10 lands at 20.
    for (auto& [x, y, u, v, tint] : mesh.Corners) *corner++ = {left + x, top - y, u * across, v * down, tint};
    std::ranges::copy(mesh.Triangles, geometry.indexDataAsUShort());
  }

  QSGGeometry geometry;
  MeshMaterial material;
};

// ---- Without a GPU: for pictures of screens, and machines without one.

struct Pixel {
  // Channels run from 0 to 1 with colour already multiplied by alpha; overlay and light may push
  // them above 1.
  float r, g, b, a;
  Pixel operator*(const Pixel& by) const { return {r * by.r, g * by.g, b * by.b, a * by.a}; }
  Pixel operator*(float by) const { return {r * by, g * by, b * by, a * by}; }
  Pixel operator+(const Pixel& by) const { return {r + by.r, g + by.g, b + by.b, a + by.a}; }
};

Pixel Read(QRgb pixel) {
  return Pixel{static_cast<float>(qRed(pixel)), static_cast<float>(qGreen(pixel)), static_cast<float>(qBlue(pixel)),
               static_cast<float>(qAlpha(pixel))} *
         (1 / 255.f);
}

/// Each channel times its share, which is 256 for all of it, over what is there. Light cannot be added to what lies
/// below the whole mesh, so it covers that a little.
class Shares {
 public:
  explicit Shares(const Pixel& part) : red(Of(part.r)), green(Of(part.g)), blue(Of(part.b)), alpha(Of(part.a)) {}
  QRgb Over(QRgb seen, QRgb below) const {
    // With a share of 128, an alpha of 200 becomes 100 and leaves a rest of 155. A channel of 200
    // below then adds 122.
    unsigned a = Part(qAlpha(seen), alpha), rest = 255 - a;
    auto channel = [rest](unsigned above, int under) {
      return static_cast<int>(std::min(255u, above + (static_cast<unsigned>(under) * rest + 127) / 255));
    };
    int r = channel(Part(qRed(seen), red), qRed(below)), g = channel(Part(qGreen(seen), green), qGreen(below)),
        b = channel(Part(qBlue(seen), blue), qBlue(below));
    // Premultiplied colour must not exceed its alpha, so alpha rises to the brightest channel.
    return qRgba(r, g, b, std::max({channel(a, qAlpha(below)), r, g, b}));
  }

 private:
  // Fixed point: 0.5 becomes 128. Shares end at 8, or 2048, which keeps the products in `Part` far
  // from overflowing.
  static unsigned Of(float part) { return static_cast<unsigned>(std::clamp(part, 0.f, 8.f) * 256 + 0.5f); }
  static unsigned Part(int of, unsigned share) {
    return std::min(255u, (static_cast<unsigned>(of) * share + 128) >> 8);
  }
  unsigned red, green, blue, alpha;
};

/// The shader's work on pixels in memory.
class Painter {
 public:
  // `uniforms` is held by reference and must outlive the painter. The inverse transform leads from
  // a pixel back to the item, where the erosion's pattern is fixed.
  Painter(QImage& canvas, const QImage& picture, const Uniforms& uniforms, const QTransform& toCanvas)
      : triangles(canvas, picture), uniforms(uniforms), toCanvas(toCanvas), toItem(toCanvas.inverted()) {}

  void Paint(const Mesh& mesh) {
    // One or two indices left over at the end are ignored.
    for (std::size_t i = 0; i + 2 < mesh.Triangles.size(); i += 3) {
      Paint(mesh.Corners[mesh.Triangles[i]], mesh.Corners[mesh.Triangles[i + 1]], mesh.Corners[mesh.Triangles[i + 2]]);
    }
  }

 private:
  /// The parts of a triangle have one colour.
  void Paint(const Mesh::Corner& a, const Mesh::Corner& b, const Mesh::Corner& c) {
    auto placed = [this](const Mesh::Corner& corner) {
      auto at = toCanvas.map(QPointF(corner.X, corner.Y));
      return Triangles::Corner{at.x(), at.y(), corner.U, corner.V};
    };
    std::array corners{placed(a), placed(b), placed(c)};
    // Four bytes add up to 1020 only if each is 255, so the sum tests for opaque white. Such
    // pixels go over the canvas unchanged.
    if (uniforms.IsNeutral() && a.Tint.R + a.Tint.G + a.Tint.B + a.Tint.A == 4 * 255) {
      return triangles.Fill(corners, [](QRgb& pixel, QRgb seen, int, int) { pixel = Triangles::Over(seen, pixel); });
    }
    Pixel shade = Read(qRgba(a.Tint.R, a.Tint.G, a.Tint.B, a.Tint.A));
    if (uniforms.light[3] == 0 && uniforms.erosion >= 1) {  // all pixels change by the same shares
      // Overlay and tint only multiply, so they can be worked out once for the triangle. Light
      // depends on each pixel's brightness and erosion on its place, so these take the slow way
      // below.
      Shares shares(Tinted(Overlaid(shade)));
      return triangles.Fill(corners, [&](QRgb& pixel, QRgb seen, int, int) { pixel = shares.Over(seen, pixel); });
    }
    triangles.Fill(corners, [&](QRgb& pixel, QRgb seen, int x, int y) {
      // The half leads to the middle of the pixel.
      pixel = Over(Colored(Read(seen) * shade, {x + 0.5, y + 0.5}), pixel);
    });
  }

  // The strength moves each factor from 1 towards the overlay: an overlay of 2 at strength 0.5
  // multiplies by 1.5. Alpha stays.
  Pixel Overlaid(const Pixel& color) const {
    auto& overlay = uniforms.overlay;
    return color * Pixel{std::lerp(1.f, overlay[0], overlay[3]), std::lerp(1.f, overlay[1], overlay[3]),
                         std::lerp(1.f, overlay[2], overlay[3]), 1};
  }
  Pixel Tinted(const Pixel& color) const {
    auto& tint = uniforms.tint;
    // The tint's alpha scales all four channels, as premultiplied colour has to fade along with
    // its alpha.
    return color * Pixel{tint[0], tint[1], tint[2], 1} * tint[3];
  }
  Pixel Colored(Pixel color, QPointF at) const {
    auto& light = uniforms.light;
    float erosion = uniforms.erosion;
    color = Overlaid(color);
    // The fourth power spares what is dim: a brightness of 0.5 gets a sixteenth of the light that
    // 1 gets.
    float bright = std::max({color.r, color.g, color.b}), falling = light[3] * 0.3f * std::pow(bright, 4.f);
    color = color * Pixel{1 + light[0] * falling, 1 + light[1] * falling, 1 + light[2] * falling, 1};
    color = Tinted(color);
    if (erosion >= 1) return color;
    constexpr float Soft = 0.5f, Grain = 1 / 15.f, Whole = 0.7f;
    // From 0.7 upwards `rest` is at least 1 everywhere, so nothing is missing yet. At 0.35 it is
    // (0.75 - cloud) / 0.5: whole where the cloud is up to 0.25, gone from 0.75 on, soft between.
    // At 0 nothing is left.
    float rest = (std::min(erosion / Whole, 1.f) * (1 + Soft) - Cloud(toItem.map(at) * Grain)) / Soft;
    // Rises smoothly while erosion falls from 1 to 0.7, so the mesh glows before it breaks up:
    // 0.85 gives a `lit` of 0.5 and a shine of 0.46.
    float lit = std::min((1 - erosion) / (1 - Whole), 1.f), shine = 0.92f * lit * lit * (3 - 2 * lit);
    // Scaled by alpha, so that transparent parts of the picture do not glow.
    auto glow = Pixel{1, 0.97f, 0.86f, 1} * (color.a * shine);
    return (color * (1 - shine) + glow) * std::clamp(rest, 0.f, 1.f);
  }

  // Smooth noise from 0 to 1, blended from the values at the four corners of a cell. It depends on
  // the place alone, so the pattern holds still from one painting to the next. With `Grain`, a
  // cell is 15 item units wide.
  static float Cloud(QPointF place) {
    auto random = [](double x, double y) {
      double value = std::sin(x * 12.9898 + y * 78.233) * 43758.5453;
      return value - std::floor(value);
    };
    auto smooth = [](double part) { return part * part * (3 - 2 * part); };
    double x = std::floor(place.x()), y = std::floor(place.y()), across = smooth(place.x() - x);
    return static_cast<float>(std::lerp(std::lerp(random(x, y), random(x + 1, y), across),
                                        std::lerp(random(x, y + 1), random(x + 1, y + 1), across),
                                        smooth(place.y() - y)));
  }

  static QRgb Over(const Pixel& color, QRgb below) {
    float rest = 1 - color.a;
    auto channel = [&](float above, int under) {
      // Overlay and light can exceed 1, so the clamp keeps the byte from overflowing; the half
      // rounds to the nearest.
      return static_cast<int>(std::clamp(above * 255 + rest * static_cast<float>(under) + 0.5f, 0.f, 255.f));
    };
    int red = channel(color.r, qRed(below)), green = channel(color.g, qGreen(below)),
        blue = channel(color.b, qBlue(below));
    // Light cannot be added to what lies below the whole mesh, so it covers that a little.
    return qRgba(red, green, blue, std::max({channel(color.a, qAlpha(below)), red, green, blue}));
  }

  Triangles triangles;
  const Uniforms& uniforms;
  QTransform toCanvas, toItem;
};

class PlainMeshNode : public QSGRenderNode {
 public:
  explicit PlainMeshNode(QQuickWindow& window) : window(window) {}

  void Set(const MeshDrawing& drawing) {
    // A copy, because `render` runs later, when the caller may have refilled its mesh for another
    // item.
    mesh = drawing.mesh;
    for (auto& corner : mesh.Corners) {
      corner.X = static_cast<float>(drawing.root.x()) + corner.X;
      corner.Y = static_cast<float>(drawing.root.y()) - corner.Y;
    }
    picture = drawing.picture;
    uniforms = Uniforms(drawing.look);
    bounds = {};
    for (auto& corner : mesh.Corners) {
      // Corners that are not finite are left out, or one of them would spoil the bounds. The half
      // unit on each side gives even a single point an area.
      if (std::isfinite(corner.X) && std::isfinite(corner.Y)) bounds |= QRectF(corner.X - 0.5, corner.Y - 0.5, 1, 1);
    }
    bounds &= QRectF(-Farthest, -Farthest, 2 * Farthest, 2 * Farthest);
    // Drops the kept image, so the next `render` paints the new mesh.
    painted = {};
    markDirty(DirtyMaterial);
  }

  QRectF rect() const override { return bounds; }
  // Promises the renderer that nothing is drawn outside `rect`, so the bounds must cover the whole
  // mesh.
  RenderingFlags flags() const override { return BoundedRectRendering; }

  void render(const RenderState* state) override {
    auto* painter = PainterFor(*this, *state, window);
    if (!painter || !picture) return;
    auto toScreen = matrix()->toTransform();
    auto& canvas = *painter->device();  // a layer may be larger than the window
    // Only the part on the canvas gets an image, however far the mesh reaches beyond it.
    auto seen = toScreen.mapRect(bounds) & QRectF(0, 0, canvas.width(), canvas.height());
    if (!(seen.width() > 0 && seen.height() > 0)) return;  // NaN ends here, too
    auto place = seen.toAlignedRect();
    // While neither mesh nor transform changes, the kept image is drawn again without visiting the
    // triangles.
    if (painted.isNull() || toScreen != paintedFor) {
      painted = QImage(place.size(), QImage::Format_ARGB32_Premultiplied);
      painted.fill(Qt::transparent);
      paintedFor = toScreen;
      // The image begins at the corner of `place`, so everything shifts by it: with `place` at
      // (300, 200), the screen's (310, 205) becomes (10, 5).
      Painter(painted, *picture, uniforms, toScreen * QTransform::fromTranslate(-place.x(), -place.y())).Paint(mesh);
    }
    painter->setTransform({});  // a layer has a view of its own, which stays
    painter->drawImage(place.topLeft(), painted);
  }

 private:
  static constexpr double Farthest = 1e6;  // Qt counts the pixels of `rect` as whole numbers

  QQuickWindow& window;
  Mesh mesh;
  SharedImage picture;
  Uniforms uniforms;
  QRectF bounds;
  QImage painted;
  QTransform paintedFor;
};

}  // namespace

// `old` must be null or come from an earlier call under the same graphics API, because the casts
// do not check which of the two node classes it is.
QSGNode* DrawMesh(QSGNode* old, QQuickWindow& window, const MeshDrawing& drawing) {
  if (window.rendererInterface()->graphicsApi() == QSGRendererInterface::Software) {
    auto* node = old ? static_cast<PlainMeshNode*>(old) : new PlainMeshNode(window);
    node->Set(drawing);
    return node;
  }
  auto* node = old ? static_cast<MeshNode*>(old) : new MeshNode;
  node->Set(window, drawing);
  return node;
}
