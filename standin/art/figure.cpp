#include "standin/art/figure.h"

#include <QTransform>
#include <algorithm>
#include <array>
#include <cmath>

#include "standin/art/battle/gear.h"
#include "standin/art/brush.h"
#include "standin/art/clothes.h"
#include "standin/art/kept.h"
#include "standin/art/palette.h"

namespace art {

namespace {

constexpr std::array FaceWords{"normal",   "shy",      "delighted", "angry", "sad",
                               "surprise", "confused", "scared",    "custom"};
constexpr std::array OpenedWords{"closed", "halfed", "opened"};

std::string Named(const std::string& part, Face face) { return part + "_" + FaceWords[static_cast<int>(face)]; }
std::string Named(const std::string& part, Face face, Opened opened) {
  return Named(part, face) + "_" + OpenedWords[static_cast<int>(opened)];
}

/// Heads are drawn a little larger than bodies: faces are what players look at.
constexpr double HeadSize = 1.12;
constexpr QPointF FromEyes(double x, double y) { return QPointF(x, y - 96) * HeadSize; }

/// Where a drawing's own middle lies, seen from the joint that carries it, and its size.
struct Hung {
  QPointF middle;
  double size = 1;
};
constexpr Hung OnJoint{}, OnHead{FromEyes(0, 0), HeadSize}, OnTail{{}, HeadSize};
constexpr Hung OnTemple(int side) { return {QPointF(-side * 100, 40) * HeadSize, HeadSize}; }

constexpr QRectF Sheet(-260, -360, 520, 900), FaceSheet(-120, -210, 240, 250);

class Tailor {
 public:
  Tailor(const Student& who, double detail) : who(who) { puppet.detail = detail; }

  Puppet Make() {
    Bones();
    const bool twins = who.back == BackHair::TwinTails, braid = who.back == BackHair::Braid;
    const bool behind = twins || who.back == BackHair::Ponytail || who.back == BackHair::Bun;
    if (behind) Add("tail", OnTail, PaintTail);
    if (twins) puppet.layers.push_back({"tail_right", "tail_right", {"tail"}});
    Add("hair_back", OnHead, PaintBackHair);
    for (int side : {-1, 1}) {
      Add(Sided("foot", side), OnJoint, PaintFoot, side);
      Add(Sided("shin", side), OnJoint, PaintShin, side);
      Add(Sided("thigh", side), OnJoint, PaintThigh, side);
    }
    Add("skirt", OnJoint, PaintSkirt);
    Add("neck", OnJoint, PaintNeck);
    Add("chest", OnJoint, PaintTorso);
    for (int side : {-1, 1}) {
      Add(Sided("hand", side), OnJoint, PaintHand, side);
      Add(Sided("forearm", side), OnJoint, PaintLowerArm, side);
      Add(Sided("arm", side), OnJoint, PaintUpperArm, side);
    }
    Add("head", OnHead, PaintFace);
    Faces();
    for (int side : {-1, 1}) Add(Sided("lock", side), OnTemple(side), PaintSideHair, side);
    Add("hair_front", OnHead, PaintFrontHair);
    if (who.extra != Extra::None) Add("extra", OnHead, PaintExtra);
    if (braid) Add("tail", OnTail, PaintTail);
    return std::move(puppet);
  }

  /// The hand that holds the gear lies over it.
  Puppet MakeFighter() {
    puppet = Make();
    Gear();
    auto layer = std::ranges::find(puppet.layers, "hand_right", &Layer::name);
    puppet.layers.insert(layer, {"gear", "gear", {"gear"}});
    puppet.Ground(ShadowSize);
    return std::move(puppet);
  }

  /// What reaches forward is behind her then; hair and hood are in front.
  Puppet MakeFromBehind(bool isFighting) {
    Bones();
    if (isFighting) {
      Gear();
      puppet.layers.push_back({"gear", "gear", {"gear"}});
    }
    for (int side : {-1, 1}) {
      Add(Sided("hand", side), OnJoint, PaintHand, side);
      Add(Sided("forearm", side), OnJoint, PaintLowerArm, side);
    }
    for (int side : {-1, 1}) {
      Add(Sided("foot", side), OnJoint, PaintHeel);
      Add(Sided("shin", side), OnJoint, PaintShin, side);
      Add(Sided("thigh", side), OnJoint, PaintThigh, side);
    }
    Add("skirt", OnJoint, PaintSkirt);
    Add("neck", OnJoint, PaintNape);
    Add("chest", OnJoint, PaintBack);
    for (int side : {-1, 1}) Add(Sided("arm", side), OnJoint, PaintUpperArm, side);
    Add("hair_back", OnHead, PaintHeadFromBehind);
    const bool twins = who.back == BackHair::TwinTails;
    if (twins || who.back == BackHair::Ponytail || who.back == BackHair::Bun || who.back == BackHair::Braid)
      Add("tail", OnTail, PaintTail);
    if (twins) puppet.layers.push_back({"tail_right", "tail_right", {"tail"}});
    if (isFighting) puppet.Ground(ShadowSize);
    return std::move(puppet);
  }

 private:
  static constexpr double ShadowSize = 230;

  void Gear() {
    Join("gear", "hand_right", {0, 26});
    Join("gear_tip", "gear", {0, GearLength});
    Join("strike_point", "root", {0, -620});  // blows stand still, however the gear moves
    Join("guarding_left", "chest", {-150, -60});
    Join("guarding_right", "chest", {150, -60});
    Draw("gear", OnJoint, {-320, -330, 640, 1200}, PaintGear);
  }

  static std::string Sided(const char* name, int side) { return std::string(name) + (side < 0 ? "_left" : "_right"); }

  void Join(std::string name, std::string parent, QPointF place, double turn = 0) {
    puppet.Join(std::move(name), std::move(parent), place, turn);
  }

  void Bones() {
    Join("root", "", {});
    Join("hips", "root", {0, -680});
    Join("skirt", "hips", {});
    Join("chest", "hips", {0, -90});
    Join("neck", "chest", {});
    for (int side : {-1, 1}) {
      Join(Sided("thigh", side), "hips", QPointF(side * (who.bottom == Bottom::Trousers ? 43 : 40), 16), -side);
      Join(Sided("shin", side), Sided("thigh", side), {0, Thigh});
      Join(Sided("foot", side), Sided("shin", side), {0, Shin}, side);
      Join(Sided("arm", side), "chest", QPointF(side * (who.boy ? 98 : 84), -184), -side * 9);
      Join(Sided("forearm", side), Sided("arm", side), {0, UpperArm}, side * 5);
      Join(Sided("hand", side), Sided("forearm", side), {0, LowerArm});
    }
    Join("head", "chest", {0, -262});
    for (auto* name : {"hair_back", "hair_front", "extra"}) Join(name, "head", {});
    for (int side : {-1, 1}) Join(Sided("lock", side), "head", FromEyes(side * 100, -40));
    switch (who.back) {
      case BackHair::TwinTails:
        Join("tail", "head", FromEyes(-104, -58), 14);
        Join("tail_right", "head", FromEyes(104, -58), -14);
        break;
      case BackHair::Ponytail: Join("tail", "head", FromEyes(44, -104), -36); break;
      case BackHair::Bun: Join("tail", "head", FromEyes(0, -140)); break;
      case BackHair::Braid: Join("tail", "head", FromEyes(76, 74), -5); break;
      default: break;
    }
    Places();
  }

  /// Bones without a picture, for what the game adds: bubbles, signs of emotion, effects.
  void Places() {
    struct Place {
      const char *name, *parent;
      QPointF place;
    };
    for (auto& [name, parent, place] : {Place{"emotion_top_left", "head", FromEyes(-150, -130)},
                                        {"emotion_top_right", "head", FromEyes(150, -130)},
                                        {"emotion_lower", "head", FromEyes(110, 70)},
                                        {"speech_bubble_point", "head", FromEyes(130, -60)},
                                        {"chara_ctrl", "head", FromEyes(0, 0)},
                                        {"face_locator", "head", FromEyes(0, 0)},
                                        {"status_point", "head", FromEyes(0, -190)},
                                        {"damage", "chest", {0, -120}},
                                        {"focus_point", "chest", {0, -160}},
                                        {"fx_point", "chest", {0, -100}},
                                        {"tap_point_c", "chest", {0, -200}},
                                        {"tap_point_r", "chest", {160, -200}},
                                        {"fx_barrel", "hand_right", {0, 30}}})
      Join(name, parent, place);
  }

  template <class Paint, class... More>
  void Draw(const std::string& name, const Hung& hung, QRectF sheet, Paint paint, More... more) {
    puppet.pictures.emplace(name, CutOut(name, sheet, puppet.detail, [&](QPainter& p) {
                              p.translate(hung.middle);
                              p.scale(hung.size, hung.size);
                              paint(p, who, more...);
                            }));
  }

  /// A picture on the bone of the same name.
  template <class Paint, class... More>
  void Add(const std::string& name, const Hung& hung, Paint paint, More... more) {
    Draw(name, hung, Sheet, paint, more...);
    puppet.layers.push_back({name, name, {name}});
  }

  /// Eyes, brows and mouth of every face.
  void Faces() {
    Layer eyes{"eye", "head", {}}, brows{"brow", "head", {}}, mouths{"mouth", "head", {}};
    auto add = [this](Layer& layer, const std::string& name, auto paint, auto... more) {
      Draw(name, OnHead, FaceSheet, paint, more...);
      layer.pictures.push_back(name);
    };
    for (int i = 0; i < static_cast<int>(FaceWords.size()); ++i) {
      const auto face = static_cast<Face>(i);
      add(brows, Named("brow", face), PaintBrows, face);
      for (auto opened : {Opened::Open, Opened::Half, Opened::Closed}) {
        add(eyes, Named("eye", face, opened), PaintEyes, face, opened);
        add(mouths, Named("mouth", face, opened), PaintMouth, face, opened);
      }
    }
    std::swap(mouths.pictures[0], mouths.pictures[2]);  // at rest the mouth is closed
    puppet.layers.insert(puppet.layers.end(), {mouths, eyes, brows});
  }

  const Student& who;
  Puppet puppet;
};

}  // namespace

Cutout CutOut(const std::string& name, QRectF room, double detail, const std::function<void(QPainter&)>& paint) {
  room = QRectF(room.topLeft() * detail, room.size() * detail);
  QImage sheet(room.size().toSize(), QImage::Format_ARGB32_Premultiplied);
  sheet.fill(Qt::transparent);
  {
    QPainter p(&sheet);
    p.setRenderHints(QPainter::Antialiasing | QPainter::SmoothPixmapTransform);
    p.translate(-room.topLeft());
    p.scale(detail, detail);
    paint(p);
  }
  QRect used;
  for (int y = 0; y < sheet.height(); ++y) {
    const auto* line = reinterpret_cast<const QRgb*>(sheet.constScanLine(y));
    int first = 0, last = sheet.width() - 1;
    while (first <= last && !qAlpha(line[first])) ++first;
    while (last > first && !qAlpha(line[last])) --last;
    if (first <= last) used |= QRect(QPoint(first, y), QPoint(last, y));
  }
  used = used.adjusted(-1, -1, 1, 1) & sheet.rect();
  return {name, sheet.copy(used), -room.topLeft() - used.topLeft()};
}

void Puppet::Join(std::string name, std::string parent, QPointF place, double turn) {
  bones.push_back({std::move(name), std::move(parent), {place.x(), -place.y()}, -turn});
}

void Puppet::Hang(const std::string& name, QRectF room, const std::function<void(QPainter&)>& paint) {
  pictures.emplace(name, CutOut(name, room, detail, paint));
  layers.push_back({name, name, {name}});
}

void Puppet::Ground(double half) {
  Join("shadow", "root", {});
  Hang("shadow", {-half * 1.3, -half * 0.4, half * 2.6, half * 0.8}, [half](QPainter& p) {
    p.scale(1, 0.24);
    Glow(p, {}, half * 1.25, Clear(palette::Night, 0.5));
  });
  std::rotate(layers.begin(), layers.end() - 1, layers.end());
}

const Puppet& PuppetOf(const Student& who) {
  static KeptForStudents<Puppet> puppets;
  return puppets.Get(who, [&] { return Tailor(who, PuppetDetail).Make(); });
}

Puppet FighterOf(const Student& who, bool isFromBehind, double detail) {
  Tailor tailor(who, detail);
  return isFromBehind ? tailor.MakeFromBehind(true) : tailor.MakeFighter();
}

Puppet BackOf(const Student& who) { return Tailor(who, PuppetDetail).MakeFromBehind(false); }

void PaintStudent(QPainter& p, const Student& who, const Pose& pose) {
  const auto& puppet = PuppetOf(who);
  const auto& motion = MotionNamed(pose.clip);
  auto moved = [&](const std::string& bone, const char* field, double atRest) {
    const auto track = motion.Tracks.find(bone + "." + field);
    return track == motion.Tracks.end() ? atRest : motion.At(track->second, pose.time).AsNumber();
  };
  std::map<std::string, QTransform> places;
  for (auto& bone : puppet.bones) {
    QTransform place = bone.parent.empty() ? QTransform::fromScale(1, -1) : places[bone.parent];
    place.translate(bone.place.x() + moved(bone.name, "x", 0), bone.place.y() + moved(bone.name, "y", 0));
    place.rotate(bone.turn + moved(bone.name, "turn", 0));
    place.scale(moved(bone.name, "scaleX", 1), moved(bone.name, "scaleY", 1));
    places[bone.name] = place;
  }
  const std::map<std::string, std::string> face{{"eye", Named("eye", pose.face, pose.eyes)},
                                                {"brow", Named("brow", pose.face)},
                                                {"mouth", Named("mouth", pose.face, pose.mouth)}};
  p.save();
  p.setRenderHint(QPainter::SmoothPixmapTransform);
  const auto base = p.transform();
  for (auto& layer : puppet.layers) {
    const auto chosen = face.find(layer.name);
    const auto& picture = puppet.pictures.at(chosen == face.end() ? layer.pictures.front() : chosen->second);
    p.setTransform(places.at(layer.bone) * base);
    p.scale(1 / PuppetDetail, -1 / PuppetDetail);
    p.drawImage(-picture.joint, picture.image);
  }
  p.restore();
}

void PaintStudent(QPainter& p, const Student& who, QPointF eyes, double scale, double lean, const Pose& pose) {
  constexpr double EyeHeight = 1139;
  At(p, eyes, lean, scale, [&] {
    p.translate(0, EyeHeight);
    PaintStudent(p, who, pose);
  });
}

}  // namespace art
