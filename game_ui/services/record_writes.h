#pragma once

#include "base/turns.h"

/// Records that go to the server as a whole: parties, the rooms at home, lent students, wishes.
///
///   auto saved = co_await writes.Run([this, party] { return api(PostApiPartyCharacters, party.Id, party.Slots); });
///
/// Whoever shows such a record to be changed waits first until all are `Over`. So no change is built on a record that
/// lacks the last one, however fast the player is.
class RecordWrites : public Turns {};
