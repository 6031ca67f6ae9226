/*
 * Checks how the player arranges a room and how it is saved. Invite changes a room in place,
 * putting a tapped student in or taking out one who is already there. SlotOf turns a room into the
 * record for the server and RoomOf reads it back, while ProblemOf looks through a set of rooms for
 * what is still missing.
 */
#include "game_ui/home_settings/room.h"

#include <gmock/gmock.h>

#include "api/records/all.h"

namespace {

constexpr i64 Hinata = 1, Yori = 2, Riku = 3, Club = 10;

/// "1@30 2@70"
std::string Told(const Room& room) {
  std::string told;
  // Rooms without students, such as a picture, are told as an empty text.
  if (auto* stand = std::get_if<StudentRoom>(&room)) {
    for (auto& student : stand->Students) {
      told += (told.empty() ? "" : " ") + std::to_string(student.CharacterMasterId) + "@" +
              std::to_string(student.Setting.Position);
    }
  }
  return told;
}

}  // namespace

TEST(Room, StudentsComeAndLeaveWhenTheyAreTapped) {
  // One student stands at 50 and two at 30 and 70. A third replaces the second, and whoever
  // remains alone moves back to 50.
  struct {
    std::vector<i64> Taps;
    const char* Stand;
  } cases[] = {{{Hinata}, "1@50"},
               {{Hinata, Yori}, "1@30 2@70"},
               {{Hinata, Yori, Riku}, "1@30 3@70"},
               {{Hinata, Yori, Hinata}, "2@50"},
               {{Hinata, Yori, Yori}, "1@50"},
               {{Hinata, Hinata}, ""}};
  for (auto& [taps, stand] : cases) {
    // Starting from a picture shows that the first tap turns it into a room for students.
    Room room = PictureRoom{HomeBackgroundTypes::MemoryIllustration, 5};
    for (auto student : taps) Invite(room, student, 0, Club);
    EXPECT_EQ(Told(room), stand);
  }
}

TEST(Room, APlaceThatThePlayerHasChosenStays) {
  Room room;
  Invite(room, Hinata, 0, Club);
  // 12 is none of the automatic places, so neither an arrival nor a departure may move it.
  std::get<StudentRoom>(room).Students[0].Setting.Position = 12;
  Invite(room, Yori, 0, Club);
  EXPECT_EQ(Told(room), "1@12 2@70");
  Invite(room, Yori, 0, Club);
  EXPECT_EQ(Told(room), "1@12");

  // Stays valid because the calls below change the students inside the room and never replace the
  // room's alternative.
  auto& students = std::get<StudentRoom>(room).Students;
  students[0].Setting.IsFrontPosition = true;
  Invite(room, Yori, 0, Club);
  Invite(room, Hinata, 0, Club);
  // Yori has moved up to the first place by now and takes over its setting.
  EXPECT_TRUE(students[0].Setting.IsFrontPosition) << "whoever stands there";
}

TEST(Room, OtherClothesMakeNoOtherStudent) {
  Room room;
  Invite(room, Hinata, 0, Club);
  std::get<StudentRoom>(room).Students[0].Setting.CostumeCharacterMasterId = 102;
  Invite(room, Hinata, 0, Club);
  EXPECT_EQ(Told(room), "");
}

TEST(Room, TheServerGivesBackWhatItGot) {
  Room rooms[] = {
      {},
      StudentRoom{Club, {{Hinata, {12, true, 102}}, {Yori, {70, false, 0}}}},
      PictureRoom{HomeBackgroundTypes::MemoryIllustration, 5},
      PictureRoom{HomeBackgroundTypes::ScenarioIllustration, 6},
      PictureRoom{HomeBackgroundTypes::CharacterAnimation, 7},
      PictureRoom{HomeBackgroundTypes::ExSkillAnimation, 8},
      PictureRoom{HomeBackgroundTypes::ScenarioAnimation, 9},
  };
  for (auto& room : rooms) EXPECT_EQ(RoomOf(SlotOf(6, room)), room) << room.index();
  // Compared as text, so the order of the keys and the lack of spaces matter too.
  EXPECT_EQ(SlotOf(6, rooms[1]).CharacterMasterJson1,
            R"({"Position":12,"IsFrontPosition":true,"CostumeCharacterMasterId":102})");
}

TEST(Room, WhatIsMissingIsSaidBeforeSaving) {
  Room empty, whole = StudentRoom{Club, {{Hinata}}}, noPlace = StudentRoom{0, {{Hinata}}}, nobody = StudentRoom{Club};
  struct {
    std::vector<Room> Rooms;
    // Some empty rooms are fine, but not all. A missing background is told before a missing
    // student, even when the room without students comes first.
    const char* Problem;
  } cases[] = {{{empty, empty}, "全てのスロットが設定されていません"},
               {{empty, whole}, ""},
               {{whole, nobody, noPlace}, "背景が未設定のスロットがあります"},
               {{whole, nobody}, "キャラが未設定のスロットがあります"}};
  for (auto& [rooms, problem] : cases) EXPECT_EQ(ProblemOf(rooms), problem);
}
