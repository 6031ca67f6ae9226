#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "assets/figures/figure_file.h"
#include "base/motion/tween.h"
#include "engine/element.h"
#include "engine/mesh.h"

/// What all figures have in common: they show their pose, fade, change clothes, and know where their bones are. Places
/// are in canvas units; a figure's own count from its root.
class FigureController : public Component, protected ITimelineTarget {
 public:
  const FigureFilePtr& File() const { return file; }
  Pose& Skeleton() { return pose; }
  const Pose& Skeleton() const { return pose; }
  const MeshView& View() const { return view; }
  /// Ends when its picture is there: false when it could not be had.
  Task<bool> Ready() const { return ready; }

  // ---- Settings of the figure's file
  double alpha = 1;  // holds in every frame while it is synchronised
  bool synchronizeAlpha = false;
  FIELDS(alpha, synchronizeAlpha)

  void SetSkeletonAlpha(double value);
  double SkeletonAlpha() const { return view.Opacity(); }
  /// One fade or change of colour at a time: the next one stops the one before.
  Tween DOSkeletonAlpha(double endValue, double duration);
  /// Unknown skins change nothing.
  void SetSkin(std::string_view skinName) { pose.SetSkin(skinName); }

  /// Bones by the key of their group. Where there is no such group, the one that serves in its place.
  std::vector<Vec2> GetBoneFollowersPositions(std::string_view key) const;
  std::vector<Vec2> GetBoneFollowersLocalPositions(std::string_view key) const;
  /// The first bone, or the one of this name: a group without it gives (0, 0).
  std::optional<Vec2> GetBoneFollowersPosition(std::string_view key, std::string_view boneName = "") const;
  std::optional<Vec2> GetBoneFollowersLocalPosition(std::string_view key, std::string_view boneName = "") const;
  /// Their names. No other group serves here.
  std::vector<std::string> TryGetBoneFollowers(std::string_view key) const;
  std::optional<std::string> TryGetBoneFollower(std::string_view key) const;

  /// Keeps an item on a bone, from now on or until the next call. False when there is no such bone.
  bool Carry(const Element& item, std::string_view bone);
  void Drop(const Element& item);

  void OnMade() override;
  void OnShown() override;
  void OnHidden() override;

 protected:
  FigureController(FigureFilePtr file, std::string_view fallbackKey);
  /// Moves the bones from their rest to where they are in this frame.
  virtual void Animate(double seconds) = 0;
  /// Another clip has begun: the bones glide into it.
  void Glide() { begins = true; }
  void Write(const std::string& path, const Value& value) override { pose.Write(path, value); }

  TweenSlot tween;

 private:
  const FigureFile::FollowerGroup* FindGroup(std::string_view key, std::string_view defaultKey) const;
  Vec2 PlaceOf(const std::string& bone) const;
  bool IsDue() const;
  void Move(double seconds);
  void Step(double seconds);
  void MoveCarried();

  FigureFilePtr file;
  std::string_view fallbackKey;
  Pose pose;
  LooseBones loose;
  MeshView view;
  Task<bool> ready;
  CompositeDisposable stepping;
  std::vector<std::pair<Element, int>> carried;
  Pose::Joints before, left;  // the last pose, and the one from which the bones glide
  double glided = 1;
  bool begins = false;
  double clipTime = 0;  // since another clip has begun
  double waited = 0;    // since the last pose
};
