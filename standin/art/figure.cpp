/*
 * Builds a jointed puppet of a student: a tree of bones, pictures cut out around their joints,
 * layers from back to front, and rules by which each point of a picture follows several bones.
 * Tailor makes the front view, the fighter or the view from behind; bones come first, since later
 * steps hang pictures and more bones on them. Places are given with y pointing down, and
 * Puppet::Join turns them over for the bones. The weights that a rule gives for one point add up
 * to 1, but a single weight may be negative or above 1.
 */
#include "standin/art/figure.h"

#include <QTransform>
#include <algorithm>
#include <array>
#include <cmath>

#include "standin/art/battle/gear.h"
#include "standin/art/brush.h"
#include "standin/art/clothes.h"
#include "standin/art/palette.h"

namespace art {

namespace {

/// Heads are drawn a little larger than bodies: faces are what players look at.
constexpr double HeadSize = 1.04;
// Turns a place counted from the eyes into one counted from the head's joint, 96 below them, and
// scales it: the eyes themselves land at 0, -99.84. Turning undoes this, so the two have to change
// together.
constexpr QPointF FromEyes(double x, double y) { return QPointF(x, y - 96) * HeadSize; }
constexpr QPointF HeadJoint(0, -270), Hips(0, 90);  // from the waist

/// Where a drawing's own middle lies, seen from the joint that carries it, and its size.
struct Hung {
  QPointF middle;
  double size = 1;
};
constexpr Hung OnJoint{}, OnHead{FromEyes(0, 0), HeadSize}, OnTail{{}, HeadSize};
// A lock hangs from FromEyes(side * 100, -40) but is painted in places counted from the eyes. This
// leads from that joint back to the eyes, so a joint moved in Bones has to be moved here and in
// Lock too.
constexpr Hung OnTemple(int side) { return {QPointF(-side * 100, 40) * HeadSize, HeadSize}; }

constexpr QRectF BodySheet(-180, -270, 360, 600), SleeveSheet(-50, -50, 100, 370), HandSheet(-50, -30, 100, 110),
    LegSheet(-70, -40, 140, 690), FootSheet(-50, -60, 100, 110), HeadSheet(-210, -320, 420, 780),
    TailSheet(-80, -70, 160, 420), FaceSheet(-110, -190, 220, 220);

/// How far a point of a ball comes towards us: what turns, moves that much.
double Bulge(double x, double y, double radius) {
  // 1 in the middle and less towards the rim: half a radius out gives 0.87. The floor of 0.02
  // keeps the root real beyond the radius, where 0.14 remains.
  return std::sqrt(std::max(0.02, 1 - (x * x + y * y) / (radius * radius)));
}

/// A place on a limb that bends about `joint`: three bones follow each other there.
std::vector<Pull> Along(double y, double joint, const std::string& upper, const std::string& middle,
                        const std::string& lower) {
  // `two` leaves 0 only once `one` has reached 1, so no share is negative. The upper bone has all
  // at joint - 2 * Bend, the middle one at the joint and the lower one at joint + 2 * Bend. At
  // joint - Bend, upper and middle share evenly.
  const double one = Smooth(joint - 2 * Bend, joint, y), two = Smooth(joint, joint + 2 * Bend, y);
  return {{upper, 1 - one, {0, joint - Bend}}, {middle, one - two, {0, joint - Bend}}, {lower, two, {0, joint + Bend}}};
}
/// Where it is cut for that.
std::vector<double> CutsAround(double joint) {
  std::vector<double> cuts;
  for (int i = -6; i <= 6; ++i) cuts.push_back(joint + i * Bend / 3);
  return cuts;
}

// Holds one puppet while it is made. The Make functions move it out at the end, so a Tailor serves
// once; MakeFighter can go on after Make because it takes the result back.
class Tailor {
 public:
  Tailor(const Student& who, double detail) : who(who) { puppet.detail = detail; }

  Puppet Make() {
    Bones();
    const bool braid = who.back == BackHair::Braid;
    // The order of these calls is the order of painting, from back to front. A braid is the
    // exception among tails: it waits until after the front hair and so lies over it.
    if (HasTail() && !braid) Tails();
    Add("hair_back", OnHead, HeadSheet, PaintBackHair);
    HangHair();
    for (int side : {-1, 1}) ArmBehind(side);
    Legs([this](int side) { Add(Sided("foot", side), OnJoint, FootSheet, PaintFoot, side); });
    Add("neck", OnJoint, BodySheet, PaintNeck);
    Add("chest", OnJoint, BodySheet, PaintTorso);
    puppet.bending["chest"] = Back(1);
    for (int side : {-1, 1}) Arm(side);
    Add("head", OnHead, HeadSheet, PaintFace);
    puppet.bending["head"] =
        Turning({-70, -35, 0, 35, 70}, {-50, 20, 70}, [](QPointF at) { return Bulge(at.x(), 0, 94); });
    Faces();
    for (int side : {-1, 1}) Lock(side);
    Add("hair_front", OnHead, HeadSheet, PaintFrontHair);
    Fringe();
    if (who.extra != Extra::None) {
      Add("extra", OnHead, HeadSheet, PaintExtra);
      const bool onFace = who.extra == Extra::Glasses;
      puppet.bending["extra"] = Turning({-80, -40, 0, 40, 80}, {-90, -40}, [onFace](QPointF at) {
        return onFace ? 1.1 * Bulge(at.x(), 0, 120) : OnHair(at);
      });
    }
    if (braid) Tails();
    for (int side : {-1, 1}) puppet.layers.push_back(HandLayer(side, "_over", {""}));
    return std::move(puppet);
  }

  /// The hand that holds the gear lies over it.
  Puppet MakeFighter() {
    puppet = Make();
    Gear();
    // Inserting before the hand puts the gear beneath it. Arm has pushed that layer by now;
    // without it, find would give the end and the gear would lie on top of everything.
    auto layer = std::ranges::find(puppet.layers, "hand_right", &Layer::name);
    puppet.layers.insert(layer, {"gear", "gear", {"gear"}});
    puppet.Ground(ShadowSize);
    return std::move(puppet);
  }

  /// What reaches forward is behind her then; hair and hood are in front.
  Puppet MakeFromBehind(bool isFighting) {
    Bones();
    // Hands and gear come first here and so lie lowest, then arms, legs and body, with the hair
    // near the top. ArmBehind's layers, which Make puts beneath the body, now lie over the back.
    for (int side : {-1, 1}) puppet.layers.push_back(HandLayer(side, "_over", {""}));
    if (isFighting) {
      Gear();
      puppet.layers.push_back({"gear", "gear", {"gear"}});
    }
    for (int side : {-1, 1}) Arm(side);
    Legs([this](int side) { Add(Sided("foot", side), OnJoint, FootSheet, PaintHeel); });
    Add("neck", OnJoint, BodySheet, PaintNape);
    Add("chest", OnJoint, BodySheet, PaintBack);
    puppet.bending["chest"] = Back(-1);
    for (int side : {-1, 1}) ArmBehind(side);
    Add("hair_back", OnHead, HeadSheet, PaintHeadFromBehind);
    HangHair(-0.8);
    if (HasTail()) Tails();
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
    // Makes the picture alone; the callers push the layer, since the gear lies at a different
    // height in each view.
    Draw("gear", OnJoint, {-320, -330, 640, 1200}, PaintGear);
  }

  static std::string Sided(const char* name, int side) { return std::string(name) + (side < 0 ? "_left" : "_right"); }
  bool HasTail() const {
    return who.back == BackHair::TwinTails || who.back == BackHair::Ponytail || who.back == BackHair::Bun ||
           who.back == BackHair::Braid;
  }

  void Join(std::string name, std::string parent, QPointF place, double turn = 0) {
    puppet.Join(std::move(name), std::move(parent), place, turn);
  }

  void Bones() {
    Join("root", "", {});
    Join("hips", "root", {0, -680});
    Join("skirt", "hips", {});
    // The way up cancels Hips, so breath and chest sit at the waist, from which the body drawings
    // count.
    Join("breath", "hips", -Hips);
    Join("chest", "breath", {});
    Join("front", "chest", {});
    Join("neck", "chest", {});
    for (int side : {-1, 1}) {
      Join(Sided("thigh", side), "hips", {side * HipWidth, 16}, -side);
      Join(Sided("knee", side), Sided("thigh", side), {0, Thigh - Bend});
      Join(Sided("shin", side), Sided("knee", side), {0, 2 * Bend});
      // Takes back the -side turn of the thigh, so that the foot stands level at rest.
      Join(Sided("foot", side), Sided("shin", side), {0, Shin - Bend}, side);
      Join(Sided("shoulder", side), "chest", ShoulderOf(who, side));
      Join(Sided("arm", side), Sided("shoulder", side), {}, -side * 8);
      Join(Sided("reach", side), Sided("arm", side), {0, UpperArm - Bend});
      Join(Sided("elbow", side), Sided("reach", side), {}, side * 3);
      Join(Sided("forearm", side), Sided("elbow", side), {0, 2 * Bend}, side * 3);
      // The elbow is split into joints Bend above and Bend below its true place, so the lengths
      // make up for it: the wrist ends UpperArm + LowerArm - 6 from the shoulder, the same `wrist`
      // that Arm reckons with.
      Join(Sided("wrist", side), Sided("forearm", side), {0, LowerArm - 6 - Bend});
      Join(Sided("hand", side), Sided("wrist", side), {});
    }
    Join("head", "chest", HeadJoint);
    Join("look", "head", {});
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

  // ---- Parts that bend

  template <class Foot>
  void Legs(Foot addFoot) {
    for (int side : {-1, 1}) {
      addFoot(side);
      const auto name = Sided("thigh", side);
      Add(name, OnJoint, LegSheet, PaintLeg, side);
      puppet.bending[name] = {{}, CutsAround(Thigh), [side, name](QPointF at) {
                                auto pulls = Along(at.y(), Thigh, name, Sided("knee", side), Sided("shin", side));
                                // Along puts the upper joint at the bend, which suits the arm's
                                // reach bone, but the thigh turns about the drawing's own origin.
                                pulls[0].joint = {};
                                return pulls;
                              }};
    }
    Add("skirt", OnJoint, BodySheet, PaintSkirt);
    if (who.bottom == Bottom::Trousers) return;
    // The hem hangs from three places.
    constexpr double Reach = 86;
    for (int i : {-1, 0, 1}) {
      const auto name = "hem_" + std::to_string(i + 2);
      Join(name, "skirt", {i * Reach * 0.6, -20});
      puppet.loose.push_back({name, 260, 0.5, 1.5 + 0.15 * i, 0.26, 16});
    }
    puppet.bending["skirt"] = {{-90, -45, 0, 45, 90}, {0, 60, 130, 210}, [](QPointF at) {
                                 // Nothing falls above y -20, where the hems are joined, and
                                 // everything does from 300 on. Neighbouring hems split the share:
                                 // at x 43, y 140 `falls` is 0.44, so the skirt keeps 0.56 and
                                 // hem_2 and hem_3 take 0.22 each.
                                 const double falls = std::pow(std::clamp((at.y() + 20) / 320, 0.0, 1.0), 1.2),
                                              aside = std::clamp(at.x() / Reach, -1.0, 1.0);
                                 const auto joint = [](int i) { return QPointF(i * Reach * 0.6, -20); };
                                 return std::vector<Pull>{{"skirt", 1 - falls},
                                                          {"hem_1", falls * std::max(0.0, -aside), joint(-1)},
                                                          {"hem_2", falls * (1 - std::abs(aside)), joint(0)},
                                                          {"hem_3", falls * std::max(0.0, aside), joint(1)}};
                               }};
  }

  /// Between hips and shoulders. What lies in front moves when the body turns.
  Bending Back(double front) const {
    // Refers to the Student and not to the Tailor, so the rule still works once the Tailor is
    // gone, but the Student has to live as long as the rule is used.
    return {{-78, -42, 0, 42, 78}, {-200, -160, -120, -60, -10, 40}, [&who = who, front](QPointF at) {
              const int side = at.x() < 0 ? -1 : 1;
              const double hips = 0.9 * Smooth(-50, 90, at.y()),
                           shoulder = Smooth(34, 84, std::abs(at.x())) * Smooth(-110, -185, at.y()),
                           forward = front * Bulge(at.x(), 0, 100) * (1 - 0.6 * hips);
              // The chest takes what is left. At x 0, y -100 hips and shoulder have no share, so
              // with front 1 the front bone has all. With front -1, from behind, it has -1 and the
              // chest 2, which moves the back the other way.
              return std::vector<Pull>{{"chest", 1 - hips - shoulder - forward},
                                       {"hips", hips, Hips},
                                       {Sided("shoulder", side), shoulder, ShoulderOf(who, side)},
                                       {"front", forward}};
            }};
  }

  void Arm(int side) {
    auto hand = HandLayer(side, "", {});
    for (int i = 0; i <= static_cast<int>(Hand::Peace); ++i) {
      const auto name = Named(Sided("hand", side), static_cast<Hand>(i));
      Draw(name, OnJoint, HandSheet, PaintHand, side, static_cast<Hand>(i));
    }
    puppet.layers.push_back(hand);
    const auto name = Sided("arm", side);
    Add(name, OnJoint, SleeveSheet, PaintSleeve, side);
    // back() is the sleeve's layer that Add has just pushed, so nothing may push another in
    // between.
    puppet.layers.back().pictures.push_back("");
    auto cuts = CutsAround(UpperArm);
    cuts.insert(cuts.begin(), {-16, 0, 18, 36});
    cuts.push_back(UpperArm + 80);
    puppet.bending[name] = {
        {-11, 0, 11}, cuts, [side, name](QPointF at) {
          // Elbow and wrist may come nearer; all above them goes a part of the way.
          const double elbow = UpperArm - Bend, wrist = UpperArm + LowerArm - 6;
          const auto pulls =
              Along(at.y(), UpperArm, Sided("reach", side), Sided("elbow", side), Sided("forearm", side));
          // These split the shares from Along further, so the six still add up to 1. `upper` fades
          // from shoulder to elbow: half way, while pulls[0].weight is 1, it is 0.5 and the reach
          // bone has the other half. `lower` grows likewise from the forearm's joint to the wrist.
          // `cap` gives the shoulder up to 0.7 of `upper` at the sleeve's top.
          const double cap = 0.7 * Smooth(36, -24, at.y()),
                       upper = std::clamp(1 - at.y() / elbow, 0.0, 1.0) * pulls[0].weight,
                       lower = std::clamp((at.y() - UpperArm - Bend) / (wrist - UpperArm - Bend), 0.0, 1.0);
          return std::vector<Pull>{{name, upper * (1 - cap)},
                                   {Sided("shoulder", side), upper * cap},
                                   {pulls[0].bone, pulls[0].weight - upper, pulls[0].joint},
                                   pulls[1],
                                   {pulls[2].bone, pulls[2].weight - lower, pulls[2].joint},
                                   {Sided("wrist", side), lower, {0, wrist}}};
        }};
  }
  /// The same arm, for when it is behind the back.
  void ArmBehind(int side) {
    puppet.layers.push_back(HandLayer(side, "_behind", {""}));
    puppet.layers.push_back({Sided("arm", side) + "_behind", Sided("arm", side), {"", Sided("arm", side)}});
  }
  static Layer HandLayer(int side, const char* where, std::vector<std::string> pictures) {
    Layer layer{Sided("hand", side) + where, Sided("hand", side), std::move(pictures)};
    for (int i = 0; i <= static_cast<int>(Hand::Peace); ++i)
      layer.pictures.push_back(Named(Sided("hand", side), static_cast<Hand>(i)));
    if (!*where) layer.pictures.push_back("");
    return layer;
  }

  /// On the head: moves with the face, as far as the given depth says. Places count from the eyes.
  template <class Deep>
  static Bending Turning(std::vector<double> columns, std::vector<double> rows, Deep deep) {
    for (auto& x : columns) x *= HeadSize;
    for (auto& y : rows) y = FromEyes(0, y).y();
    return {std::move(columns), std::move(rows), [deep](QPointF at) {
              // The inverse of FromEyes, because `deep` counts from the eyes. Depth 1 follows the
              // look bone fully; above 1 the head's share goes negative and the point outruns the
              // face.
              const double moves = deep(at / HeadSize + QPointF(0, 96));
              return std::vector<Pull>{{"head", 1 - moves}, {"look", moves}};
            }};
  }
  // From y -24 downwards only the sideways place counts; higher up the crown curves away as well.
  // At x 0 this gives 1.1 at y -24 and 0.95 at y -88.
  static double OnHair(QPointF at) { return 1.1 * Bulge(at.x(), std::min(0.0, at.y() + 24), 128); }

  /// A lock of hair above its joint stays, and its end swings.
  void Lock(int side) {
    const auto name = Sided("lock", side);
    Add(name, OnTemple(side), HeadSheet, PaintSideHair, side);
    puppet.loose.push_back({name, 150, 0.6, 1.9, 0.24, 13});
    puppet.bending[name] = {{}, {-20, 10, 40, 80, 120}, [side, name](QPointF at) {
                              constexpr double Deep = 0.45;
                              const double swings = Smooth(-20, 110, at.y());
                              // Both head and look turn about the head's joint, given here as seen
                              // from the lock. From y 110 on the lock has 1, look 0.45 and head
                              // -0.45, so the end swings fully and still goes part of the way with
                              // the face.
                              const auto head = -FromEyes(side * 100, -40);
                              return std::vector<Pull>{
                                  {"head", 1 - swings - Deep, head}, {name, swings}, {"look", Deep, head}};
                            }};
  }

  void Fringe() {
    // A sprig on the crown nods by itself.
    const QPointF sprig = FromEyes(0, -136);
    Join("sprig", "head", sprig);
    puppet.loose.push_back({"sprig", 40, 0, 2.6, 0.16, 28});
    puppet.bending["hair_front"] = Turning({-95, -60, -20, 20, 60, 95}, {-150, -138, -100, -60, -20}, &OnHair);
    // A copy, because the next statement replaces the very rule that it wraps.
    auto round = puppet.bending["hair_front"].pulls;
    puppet.bending["hair_front"].pulls = [round, sprig](QPointF at) {
      auto pulls = round(at);
      const double nods = Smooth(sprig.y(), sprig.y() - 24 * HeadSize, at.y());
      // Counts on Turning listing the head first. What the sprig gains is taken from there:
      // nothing at its joint, 1 from 24 eye units higher.
      pulls[0].weight -= nods;
      pulls.push_back({"sprig", nods, sprig});
      return pulls;
    };
  }

  /// Hair down the back stays behind when the face turns. Long hair swings.
  void HangHair(double deep = -0.4) {
    const QPointF nape = FromEyes(0, 30);
    Join("hair_ends", "hair_back", nape);
    puppet.loose.push_back({"hair_ends", 320, 0.6, 1.3, 0.26, 14});
    puppet.bending["hair_back"] = {
        {-80, -40, 0, 40, 80}, {FromEyes(0, -60).y(), nape.y(), 20, 80, 150, 220}, [=](QPointF at) {
          // A negative depth moves the hair against the face: at the nape, -0.4 gives hair_back
          // 1.4 and look -0.4. The view from behind passes -0.8, which is below -0.5 and so
          // rounded by Bulge: the middle moves more than the sides.
          const double swings = Smooth(nape.y(), 260, at.y()),
                       moves = deep * (deep < -0.5 ? Bulge(at.x() * 0.8, 0, 110) : 1);
          return std::vector<Pull>{{"hair_back", 1 - swings - moves}, {"hair_ends", swings, nape}, {"look", moves}};
        }};
  }

  /// Tails have three joints, one below the other.
  void Tails() {
    Draw("tail", OnTail, TailSheet, PaintTail);
    const double length = who.back == BackHair::Bun ? 40 : 290;
    for (const std::string name : {"tail", "tail_right"}) {
      if (std::ranges::find(puppet.bones, name, &Bone::name) == puppet.bones.end()) continue;
      const QPointF second(0, length * 0.36), third(0, length * 0.68);
      Join(name + "_middle", name, second);
      // `third` counts from the top of the tail, but this bone hangs on the middle one, hence the
      // difference. A length of 290 puts the joints at 104.4 and 197.2.
      Join(name + "_end", name + "_middle", third - second);
      const bool isBun = who.back == BackHair::Bun;
      puppet.loose.push_back({name, isBun ? 120.0 : 300.0, isBun ? 0.1 : 0.75, 1.4, 0.24, isBun ? 5.0 : 34.0});
      if (!isBun) {
        puppet.loose.push_back({name + "_middle", 300, 0.1, 1.7, 0.22, 20});
        puppet.loose.push_back({name + "_end", 260, 0.1, 2, 0.22, 24});
      }
      if (name != "tail")
        puppet.pictures.emplace(name, Cutout{name, puppet.pictures.at("tail").image, puppet.pictures.at("tail").joint});
      puppet.bending[name] = {
          {},
          {length * 0.14, length * 0.25, length * 0.36, length * 0.47, length * 0.58, length * 0.68, length * 0.8},
          [=](QPointF at) {
            // The two ranges overlap, for a length of 290 between 139.2 and 168.2. Multiplying
            // keeps the middle share, one * (1 - two), from going below 0 there.
            const double one = Smooth(second.y() - length * 0.22, second.y() + length * 0.22, at.y()),
                         two = Smooth(third.y() - length * 0.2, third.y() + length * 0.2, at.y());
            return std::vector<Pull>{
                {name, 1 - one}, {name + "_middle", one - one * two, second}, {name + "_end", one * two, third}};
          }};
      puppet.layers.push_back({name, name, {name}});
    }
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
    // The shift comes before the scale, so that `middle` itself is not enlarged. CutOut paints
    // before it returns, so the captured references still hold.
    puppet.pictures.emplace(name, CutOut(name, sheet, puppet.detail, [&](QPainter& p) {
                              p.translate(hung.middle);
                              p.scale(hung.size, hung.size);
                              paint(p, who, more...);
                            }));
  }

  /// A picture on the bone of the same name.
  template <class Paint, class... More>
  void Add(const std::string& name, const Hung& hung, QRectF sheet, Paint paint, More... more) {
    Draw(name, hung, sheet, paint, more...);
    puppet.layers.push_back({name, name, {name}});
  }

  /// Eyes, brows and mouth of every face.
  void Faces() {
    Layer eyes{"eye", "head", {}}, brows{"brow", "head", {}}, mouths{"mouth", "head", {}};
    auto add = [this](Layer& layer, const std::string& name, std::vector<double> columns, auto paint, auto... more) {
      Draw(name, OnHead, FaceSheet, paint, more...);
      puppet.bending[name] = Turning(std::move(columns), {}, [](QPointF at) { return Bulge(at.x(), 0, 112); });
      layer.pictures.push_back(name);
    };
    for (int i = 0; i <= static_cast<int>(Face::Custom); ++i) {
      const auto face = static_cast<Face>(i);
      add(brows, Named("brow", face), {0}, PaintBrows, face);
      // Pictures go in as open, half, closed for each face, and the swap after the loop counts on
      // that order.
      for (auto opened : {Opened::Open, Opened::Half, Opened::Closed}) {
        add(eyes, Named("eye", face, opened), {-42, 0, 42}, PaintEyes, face, opened);
        add(mouths, Named("mouth", face, opened), {}, PaintMouth, face, opened);
      }
    }
    std::swap(mouths.pictures[0], mouths.pictures[2]);  // at rest the mouth is closed
    puppet.layers.insert(puppet.layers.end(), {mouths, eyes, brows});
  }

  const Student& who;
  Puppet puppet;
};

// The Named functions index these lists by enum value without a range check, so each list must
// keep its enum's order and grow with it.
constexpr std::array FaceWords{"normal",   "shy",      "delighted", "angry", "sad",
                               "surprise", "confused", "scared",    "custom"};
constexpr std::array OpenedWords{"closed", "halfed", "opened"};
constexpr std::array HandWords{"easy", "open", "fist", "point", "flat", "peace"};

}  // namespace

double Smooth(double from, double to, double value) {
  // Eases at both ends: a quarter of the way gives 0.16. `from` may be the larger, as in Back with
  // -110 to -185, and the result then rises as the value falls. The two must differ, or this
  // divides by zero.
  const double part = std::clamp((value - from) / (to - from), 0.0, 1.0);
  return part * part * (3 - 2 * part);
}

std::string Named(const std::string& part, Face face) { return part + "_" + FaceWords[static_cast<std::size_t>(face)]; }
std::string Named(const std::string& part, Face face, Opened opened) {
  return Named(part, face) + "_" + OpenedWords[static_cast<std::size_t>(opened)];
}
std::string Named(const std::string& part, Hand hand) { return part + "_" + HandWords[static_cast<std::size_t>(hand)]; }

Cutout CutOut(const std::string& name, QRectF room, double detail, const std::function<void(QPainter&)>& paint) {
  room = QRectF(room.topLeft() * detail, room.size() * detail);
  QImage sheet(room.size().toSize(), QImage::Format_ARGB32_Premultiplied);
  sheet.fill(Qt::transparent);
  {
    // The painter has to end with this block, before the pixels are read.
    QPainter p(&sheet);
    p.setRenderHints(QPainter::Antialiasing | QPainter::SmoothPixmapTransform);
    p.translate(-room.topLeft());
    p.scale(detail, detail);
    paint(p);
  }
  QRect used;
  for (int y = 0; y < sheet.height(); ++y) {
    const auto* line = reinterpret_cast<const QRgb*>(sheet.constScanLine(y));
    // In a blank row `first` runs past `last`, and the row adds nothing to `used`.
    int first = 0, last = sheet.width() - 1;
    while (first <= last && !qAlpha(line[first])) ++first;
    while (last > first && !qAlpha(line[last])) --last;
    if (first <= last) used |= QRect(QPoint(first, y), QPoint(last, y));
  }
  // Leaves one spare pixel around the paint where the sheet has room. A drawing without paint ends
  // up as the single pixel at 0, 0; with an empty rectangle QImage::copy would take the whole
  // sheet.
  used = used.adjusted(-1, -1, 1, 1) & sheet.rect();
  // The joint in pixels of the trimmed picture: a room from -50, -50 at detail 2 has it at 100,
  // 100, and trimming 10 on the left and 20 at the top leaves 90, 80.
  return {name, sheet.copy(used), -room.topLeft() - used.topLeft()};
}

void Puppet::Join(std::string name, std::string parent, QPointF place, double turn) {
  // With y turned over, the sense of turning changes too, so both get a minus. Callers must not do
  // this themselves.
  bones.push_back({std::move(name), std::move(parent), {place.x(), -place.y()}, -turn});
}

void Puppet::Hang(const std::string& name, QRectF room, const std::function<void(QPainter&)>& paint) {
  pictures.emplace(name, CutOut(name, room, detail, paint));
  layers.push_back({name, name, {name}});
}

void Puppet::Ground(double half) {
  Join("shadow", "root", {});
  // The glow's radius of 1.25 * half is flattened by 0.24 to 0.3 * half, which fits into the 0.4 *
  // half above and below the joint.
  Hang("shadow", {-half * 1.3, -half * 0.4, half * 2.6, half * 0.8}, [half](QPainter& p) {
    p.scale(1, 0.24);
    Glow(p, {}, half * 1.25, Clear(palette::Night, 0.5));
  });
  // Hang has just pushed the shadow last. This moves it to the start, beneath everything, and
  // keeps the order of the rest.
  std::rotate(layers.begin(), layers.end() - 1, layers.end());
}

Puppet PuppetOf(const Student& who) { return Tailor(who, PuppetDetail).Make(); }

Puppet FighterOf(const Student& who, bool isFromBehind, double detail) {
  Tailor tailor(who, detail);
  return isFromBehind ? tailor.MakeFromBehind(true) : tailor.MakeFighter();
}

Puppet BackOf(const Student& who) { return Tailor(who, PuppetDetail).MakeFromBehind(false); }

}  // namespace art
