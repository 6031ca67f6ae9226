#pragma once

#include <span>
#include <string>
#include <variant>
#include <vector>

#include "api/records/home.h"
#include "game_ui/home/home_background.h"

// What the player puts together for home, while it is being put together.

struct RoomStudent {
  i64 CharacterMasterId{};
  CharacterSpineSetting Setting;
  bool operator==(const RoomStudent&) const = default;
};
/// Up to two students before a background.
struct StudentRoom {
  i64 HomeBackgroundMasterId{};
  std::vector<RoomStudent> Students;
  bool operator==(const StudentRoom&) const = default;
};
/// One thing that fills the screen: a memory, a scene, or a student in motion.
struct PictureRoom {
  HomeBackgroundTypes Type{};
  i64 MasterId{};
  bool operator==(const PictureRoom&) const = default;
};
using Room = std::variant<std::monostate, StudentRoom, PictureRoom>;

/// From what the server keeps, and back.
Room RoomOf(const HomeBackgroundConfigurationSlot& slot);
HomeBackgroundConfigurationSlot SlotOf(i32 number, const Room& room);
one<HomeBackgroundConfigurationSlotParametersPayload> ParametersOf(const HomeBackgroundConfigurationSlot& slot);

/// The student comes, or leaves if she is there. A room of another kind becomes hers, before the background that is
/// given for that.
void Invite(Room& room, i64 character, i64 costume, i64 background);
void ChangeBackground(Room& room, i64 background);
/// The same picture again takes it away.
void HangUp(Room& room, PictureRoom picture);

/// Why these rooms cannot be home yet; empty when they can.
std::string ProblemOf(std::span<const Room> rooms);
