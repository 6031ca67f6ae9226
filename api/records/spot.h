/*
 * Places characters in the areas of a map: a `SpotCharacterMaster` links to its point, and the
 * point to its area. The `user` rows note which areas are open, who is in the meeting and what has
 * been read. Lists hold plain ids, which have no `->`.
 */
#ifndef READ_AGAIN
#pragma once
#endif

#include "api/records/begin.h"

// clang-format off

struct CharacterMaster; struct CharacterSchoolMaster;

// Position is the slot: with 12 in the first and 15 in the third, the list is 12, missing, 15.
// Dropping the missing one would move 15 to the second slot.
RECORD(SpotMeetingParameterPayload) F(list<opt<i64>>, CharacterMasterIds) END
RECORD(SpotOpenAreaPayload) F(list<i64>, SpotAreaOpenIds) END
RECORD(SpotAreaMaster, master, 199)
  F(i64, Id) F(text, Name) F(text, Description) F(ref<CharacterSchoolMaster>, CharacterSchoolMasterId) F(text, AssetId)
  END
RECORD(SpotAreaPointMaster, master, 200)
  F(i64, Id) F(ref<SpotAreaMaster>, SpotAreaMasterId) F(text, Name) F(text, ImagePath) END
RECORD(SpotCharacterMaster, master, 201)
  F(i64, Id) F(ref<SpotAreaPointMaster>, SpotAreaPointMasterId) F(ref<CharacterMaster>, CharacterMasterId) END
RECORD(SpotAreaOpen, user, 202) F(i64, Id) F(ref<SpotAreaMaster>, SpotAreaMasterId) F(bool, IsFirstView) END
/// An empty slot keeps its place.
RECORD(SpotMeeting, user, 203) F(i64, Id) F(list<opt<i64>>, CharacterMasterIds) END
RECORD(SpotDaily, user, 204) F(i64, Id) F(i32, Count) F(list<i64>, DailyUSpotCharacterIds) END
RECORD(SpotCharacter, user, 206)
  F(i64, Id) F(ref<SpotCharacterMaster>, SpotCharacterMasterId) F(opt<Instant>, FirstReadAt) END

#include "api/records/end.h"
