/*
 * Turns slots into payloads and posts them, one queue for each pair of party and half. Write
 * leaves the newest payload in the queue and asks RecordWrites to run PostNewest, which takes out
 * whatever is there once its turn comes. Callers await the queue's last task, so several can share
 * one request and its answer.
 */
#include "game_ui/party/party_writer.h"

#include "api/connection/api_client.h"
#include "api/endpoints/character.h"
#include "game_ui/kit/notices.h"
#include "game_ui/services/record_writes.h"

namespace {

template <class T, class Fill>
EditPartyParametersPayload PayloadOf(const Slots<T>& slots, Fill fill) {
  EditPartyParametersPayload payload;
  for (int slot = 0; slot < std::ssize(slots); ++slot) {
    EditSlotParametersPayload parameters{.Position = slot + 1};
    // An empty slot is sent too, with its position alone: slot 3 without content becomes Position
    // 4 and no id.
    if (slots[slot]) fill(parameters, *slots[slot]);
    payload.SlotParameters.push_back(parameters);
  }
  return payload;
}

}  // namespace

Task<bool> PartyWriter::Characters(i64 partyId, const CharacterSlots& slots) {
  return Write(partyId, Halves::Characters, PayloadOf(slots, [](auto& parameters, const PartyMember& member) {
                 parameters.CharacterId = member.CharacterId;
                 parameters.TrialPartyCharacterMasterId = member.TrialPartyCharacterMasterId;
               }));
}

Task<bool> PartyWriter::Memories(i64 partyId, const MemorySlots& slots) {
  return Write(partyId, Halves::Memories,
               PayloadOf(slots, [](auto& parameters, i64 memory) { parameters.MemoryId = memory; }));
}

Task<bool> PartyWriter::Copy(i64 partyId, CharacterSlots characters, MemorySlots memories) {
  // The && skips the memories when the characters fail. Both are taken by value, as the memories
  // must outlast the first wait.
  co_return co_await Characters(partyId, characters) && co_await Memories(partyId, memories);
}

Task<bool> PartyWriter::Settled(i64 partyId) {
  bool isSettled = true;
  for (auto half : {Halves::Characters, Halves::Memories}) {
    auto last = queues[{partyId, half}].Last;
    // With &= the second half is awaited even after the first has failed.
    if (!last.IsDone()) isSettled &= co_await OnItsOwn(last);
  }
  co_return isSettled;
}

Task<bool> PartyWriter::Write(i64 partyId, Halves half, EditPartyParametersPayload slots) {
  auto& queue = queues[{partyId, half}];
  // PostNewest empties Newest as it starts, so a value here with an unfinished task means that the
  // request has not gone out. If A is being sent and B waits, C replaces B, and the callers of B
  // and C get the answer for C.
  bool isWaiting = queue.Newest && !queue.Last.IsDone();
  queue.Newest = std::move(slots);
  if (!isWaiting) queue.Last = writes.Run([this, partyId, half] { return PostNewest(partyId, half); });
  co_return co_await OnItsOwn(queue.Last);
}

Task<bool> PartyWriter::PostNewest(i64 partyId, Halves half) {
  auto& queue = queues[{partyId, half}];
  auto& operation = half == Halves::Characters ? PostApiPartyCharacters : PostApiPartyMemories;
  auto saved = co_await api(operation, partyId, *std::exchange(queue.Newest, {}));
  bool isSaved = saved && saved->IsSuccess;
  // A reply that reports failure always warns. Without a reply it warns only if the error has not
  // been told already.
  if (!isSaved && (saved || !saved.Error().IsTold())) toast.ThrowWarning("編成を保存できませんでした");
  co_return isSaved;
}
