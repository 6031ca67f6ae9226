/*
 * Checks how changes to parties reach the server: one call at a time, with a waiting change
 * replaced by a newer one of the same party. SlowApi holds back each answer until the test
 * completes it, and Asked and Calls grow together, so the same index means the same call in both.
 * The writer reports through the tasks it returns, while RecordWrites tells when nothing is left
 * to write.
 */
#include "game_ui/party/party_writer.h"

#include "api/endpoints/character.h"
#include "api/records/response.h"
#include "base/same.h"
#include "game_ui/services/record_writes.h"
#include "tests/game_ui/fixture/screen_test.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::StartsWith;

namespace {

/// Answers when the test lets it, one call after another.
struct SlowApi : TestApi {
  std::vector<OneShot<bool>> Calls;
  // The call is noted before the wait, so a test can see what has been sent but not answered. The
  // awaited answer is a copy, because Calls may grow and move its elements meanwhile.
  Task<Outcome> Send(ApiCall call, std::span<const records::Field>, std::shared_ptr<void> response) override {
    Asked.push_back(std::string(call.Name) + " " + *call.Payload);
    auto answer = Calls.emplace_back();
    bool isSaved = co_await answer;
    if (!isSaved) co_return Outcome{.Errors = {{FailureReasons::Refused}}};
    // The response comes without its type, so this cast holds only for endpoints that answer with
    // a BooleanResult.
    static_cast<ApiResponse<one<BooleanResult>>*>(response.get())->Result = BooleanResult{.IsSuccess = true};
    co_return Outcome{};
  }
};

struct PartyWriterTest : testing::Test {
  SlowApi api;
  TestToasts toasts;
  RecordWrites writes;
  // Must stay below the three fields it is built from, since members are initialized in the order
  // of their declaration.
  std::shared_ptr<PartyWriter> writer = MakeKept<PartyWriter>(api, toasts, writes);
  CharacterSlots slots{PartyMember{.CharacterId = 5}};
};

}  // namespace

TEST_F(PartyWriterTest, SlotsThatStillWaitGiveWayToNewerOnes) {
  auto first = writer->Memories(1, {10}), second = writer->Memories(1, {11}), third = writer->Memories(1, {12});
  auto other = writer->Memories(2, {20});
  auto settled = writes.Over();
  ASSERT_EQ(api.Asked.size(), 1u);
  EXPECT_THAT(api.Asked[0], HasSubstr("10"));
  api.Calls[0].Complete(true);
  ASSERT_EQ(api.Asked.size(), 2u);
  EXPECT_THAT(api.Asked[1], HasSubstr("12"));
  EXPECT_TRUE(first.Result());
  // Slot 11 was never sent, but whoever asked for it now waits for 12 and shares its result.
  EXPECT_FALSE(second.IsDone());
  api.Calls[1].Complete(false);
  EXPECT_FALSE(second.Result());
  EXPECT_FALSE(third.Result());
  EXPECT_FALSE(settled.IsDone()) << "whoever shows parties now would miss the last change";
  // The third call belongs to party 2. It had to wait behind party 1, and the failure there did
  // not stop it.
  api.Calls[2].Complete(true);
  EXPECT_TRUE(other.Result());
  EXPECT_TRUE(settled.IsDone());
}

TEST_F(PartyWriterTest, ABattleBeginsOnlyWhenTheServerKnowsTheParty) {
  EXPECT_TRUE(writer->Settled(1).Result());
  auto memories = writer->Memories(1, {10});
  auto characters = writer->Characters(1, slots);
  // Waits for both changes above, so one failure among them is enough to make it false.
  auto settled = writer->Settled(1);
  api.Calls[0].Complete(true);
  EXPECT_FALSE(settled.IsDone());
  api.Calls[1].Complete(false);
  EXPECT_FALSE(settled.Result());
  EXPECT_TRUE(writer->Settled(1).Result()) << "what failed is over, and the player sees the old party";
}

TEST_F(PartyWriterTest, APartyOfWhoHasLeftIsNotWrittenAndKeepsNobodyFromWriting) {
  auto sent = writer->Memories(1, {10}), waiting = writer->Memories(1, {11});
  SamePlayer::End();
  auto next = writer->Memories(1, {12});
  // The first call is still unanswered, yet the new player's change has gone out without waiting
  // for it.
  ASSERT_EQ(api.Asked.size(), 2u);
  EXPECT_THAT(api.Asked[1], HasSubstr("12"));
  api.Calls[0].Complete(true);
  EXPECT_THROW(waiting.Result(), Cancelled);
  api.Calls[1].Complete(true);
  EXPECT_TRUE(next.Result());
}

TEST_F(PartyWriterTest, ACopyEndsWhereItFails) {
  auto copy = writer->Copy(1, slots, {10});
  // Characters are written before memories, so a refusal here means that the memories are not sent
  // at all. The next try uses calls 1 and 2.
  api.Calls[0].Complete(false);
  EXPECT_FALSE(copy.Result());
  EXPECT_THAT(api.Asked, ElementsAre(StartsWith("PostApiPartyCharacters")));

  copy = writer->Copy(1, slots, {10});
  api.Calls[1].Complete(true);
  api.Calls[2].Complete(true);
  EXPECT_TRUE(copy.Result());
  EXPECT_THAT(api.Asked.back(), StartsWith("PostApiPartyMemories"));
}
