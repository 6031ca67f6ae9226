#pragma once

#include <expected>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "base/geometry.h"
#include "base/motion/mesh.h"
#include "base/value.h"

/// How a bone stands towards its parent, or how a clip moves it away from its rest. Degrees against the clock.
struct Joint {
  double X{}, Y{}, Turn{}, ScaleX = 1, ScaleY = 1;
};

/// Where a bone stands on the figure.
struct Stance {
  double XX = 1, XY = 0, YX = 0, YY = 1, X = 0, Y = 0;
  Vec2 operator()(double x, double y) const { return {XX * x + XY * y + X, YX * x + YY * y + Y}; }
  Stance operator()(const Joint& joint) const;
  /// The way back: a point of the figure as seen from this bone.
  Vec2 Inside(Vec2 point) const;
};

/// What a figure is made of: bones, and the parts of one picture that hang from them or stretch between them.
/// standin/art/FIGURES.md describes the file.
struct FigurePlan {
  struct Bone {
    std::string Name;
    int Parent = -1;
    Joint Rest;
  };
  struct Cutout {
    struct Pull {
      int Bone;  // `Own` is that of the slot
      float X, Y, Weight;
    };
    struct Corner {
      float U, V;
      std::uint16_t First, Count;  // of its pulls
    };
    static constexpr int Own = -1;
    std::vector<Corner> Corners;
    std::vector<Pull> Pulls;
    std::vector<std::uint16_t> Triangles;
  };
  struct Slot {
    std::string Name;
    int Bone;
    std::map<std::string, int, std::less<>> Pictures;  // by name: which cutout
    int AtRest;
  };
  static constexpr int Nothing = -1;

  std::string Texture;
  std::vector<Bone> Bones;  // parents come first
  std::vector<Slot> Slots;  // from back to front
  std::vector<Cutout> Cutouts;
  std::map<std::string, std::map<int, int>, std::less<>> Skins;  // slot to cutout
  std::unordered_map<std::string, int> BoneByName, SlotByName;

  /// The error says what is wrong with the file. A picture that is missing in it is merely not there.
  static std::expected<FigurePlan, std::string> From(const Value& file);
  int FindBone(std::string_view name) const;
  int FindSlot(std::string_view name) const;
};

/// How a figure stands at this moment.
class Pose {
 public:
  explicit Pose(std::shared_ptr<const FigurePlan> plan);
  const FigurePlan& Plan() const { return *plan; }

  /// Bones return to where they rest, and slots to their own pictures.
  void Rest();
  /// "arm.turn", "brow.shows", "shadow.alpha": what the tracks of clips write; nothing shows the slot's own picture.
  /// False when there is no such thing.
  bool Write(std::string_view path, const Value& value);
  /// False when the slot has no such picture. An empty name shows nothing.
  bool Show(std::string_view slot, std::string_view picture);
  /// Puts all slots back to what the skin shows. False when there is no such skin.
  bool SetSkin(std::string_view name);

  using Joints = std::vector<Joint>;
  const Joints& Moved() const { return moved; }
  /// Moves the pose a part of the way back to an earlier one, so that a new clip begins softly.
  void StayBehind(const Joints& earlier, double part);
  void Move(int bone, const Joint& joint);

  const Stance& Of(int bone) const;
  void Draw(Mesh& mesh) const;

 private:
  void Settle() const;
  std::optional<std::pair<std::size_t, int>> Find(std::string_view slot, std::string_view picture) const;

  std::shared_ptr<const FigurePlan> plan;
  Joints moved;
  struct Shown {
    int cutout;
    double alpha = 1;
    std::optional<int> written = {};  // by a clip, while it plays
  };
  std::vector<Shown> shown;
  mutable std::vector<Stance> stances;
  mutable bool isSettled = false;
};
