#pragma once

#include <optional>
#include <string>
#include <vector>

#include "base/container.h"
#include "game_ui/icons/icon_args.h"
#include "game_ui/scenario/frames/frame.h"
#include "ui_framework/published_list.h"

class IAudioManager;
class IEpisodeService;

/// A line that has been said, or an answer that the player has given.
struct HistoryViewModel {
  i64 Id{}, FrameId{};
  opt<i64> SelectionMasterId;
  bool IsAnswered = false;    // the server knows the answer
  bool IsPlaying = false;     // its voice can be heard
  bool ForwardFrame = false;  // comes after the frame from which the player looks back
  std::string Name, Affiliation, Text, VoiceAssetId;
  IconArgs SpeakerIcon;
  FIELDS(Id, FrameId, SelectionMasterId, IsAnswered, IsPlaying, ForwardFrame, Name, Affiliation, Text, VoiceAssetId,
         SpeakerIcon)
};

/// All that was said in a scene so far. It also knows the way that the story took: frames are told only after an answer
/// that stands here.
class Backlog {
 public:
  explicit Backlog(IMemoryDB& db) : db(db) {}

  void Clear() { lines.clear(); }
  /// A frame that comes again adds nothing.
  void Add(const ScenarioFrame& frame, const TextViewModel& text);
  /// What followed after another answer is forgotten.
  void Answer(i64 frame, const SceneBranchSelectionMaster& selection);
  bool HasAnswer(i64 selection) const;
  /// Back to the moment before this frame.
  void RewindTo(i64 frame);
  /// The lines as they are seen from a frame.
  std::vector<HistoryViewModel> SeenFrom(i64 frame) const;

 private:
  IMemoryDB& db;
  std::vector<HistoryViewModel> lines;
};
