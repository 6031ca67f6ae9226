#pragma once

#include <map>
#include <optional>
#include <utility>

#include "api/records/party.h"
#include "base/kept.h"
#include "base/same.h"
#include "base/task.h"
#include "game_ui/party/slots.h"

class IApiClient;
class IToastComponent;
class RecordWrites;

/// Saves parties. Each answer is true only when the server said so; otherwise the player has been told, and the store
/// still holds the old party.
///
/// They go out one after another. Slots that still wait give way to newer ones of the same party, and share their answer.
class PartyWriter : public Kept {
 public:
  PartyWriter(IApiClient& api, IToastComponent& toast, RecordWrites& writes) : api(api), toast(toast), writes(writes) {}

  Task<bool> Characters(i64 partyId, const CharacterSlots& slots);
  Task<bool> Memories(i64 partyId, const MemorySlots& slots);
  /// The characters, then the memories: never the second half alone.
  Task<bool> Copy(i64 partyId, CharacterSlots characters, MemorySlots memories);
  /// Waits for what is on its way, so that the server knows the party that the player sees. False when that fails.
  Task<bool> Settled(i64 partyId);

 private:
  enum class Halves { Characters, Memories };
  struct Queue {
    std::optional<EditPartyParametersPayload> Newest;  // until it is sent
    Task<bool> Last;
  };
  Task<bool> Write(i64 partyId, Halves half, EditPartyParametersPayload slots);
  Task<bool> PostNewest(i64 partyId, Halves half);

  IApiClient& api;
  IToastComponent& toast;
  RecordWrites& writes;
  std::map<std::pair<i64, Halves>, Queue> queues;
  CompositeDisposable forgetting =
      SamePlayer::WhenOver([this] { queues.clear(); });  // the next one's have the same ids
};
