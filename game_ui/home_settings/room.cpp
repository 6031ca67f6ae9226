/*
 * Turns the slots that the server keeps into rooms that can be edited, and back. RoomOf reads a
 * slot; Invite, ChangeBackground and HangUp alter a room in place; ProblemOf names what a set of
 * rooms still lacks; SlotOf and then ParametersOf make the payload. A room holds students or a
 * picture but not both, so an edit of one kind replaces the other.
 */
#include "game_ui/home_settings/room.h"

#include <algorithm>

#include "api/records/all.h"
#include "base/convert.h"
#include "base/json.h"
#include "game_ui/kit/game_const.h"

using enum HomeBackgroundTypes;
using GameConst::HomeSettingSpine1DefaultPosition, GameConst::HomeSettingSpine1MultiDefaultPosition,
    GameConst::HomeSettingSpine2MultiDefaultPosition;

// ---- What the server keeps

Room RoomOf(const HomeBackgroundConfigurationSlot& slot) {
  // A slot without a type is an empty room, and SlotOf leaves the type unset for an empty room, so
  // emptiness survives the trip both ways.
  if (!slot.Type) return {};
  switch (*slot.Type) {
    case CharacterStand: {
      StudentRoom room{.HomeBackgroundMasterId = *slot.HomeBackgroundMasterId};
      // The usual place of the first student depends on whether there is a second: alone she gets
      // the single position, in company the first of the two shared ones.
      int usual = slot.CharacterMasterId2 ? HomeSettingSpine1MultiDefaultPosition : HomeSettingSpine1DefaultPosition;
      auto add = [&room](i64 character, std::string_view place, int usualPlace) {
        if (character) room.Students.push_back({character, ParseCharacterSpineSettingJson(place, usualPlace)});
      };
      add(*slot.CharacterMasterId1, slot.CharacterMasterJson1, usual);
      add(*slot.CharacterMasterId2, slot.CharacterMasterJson2, HomeSettingSpine2MultiDefaultPosition);
      return room;
    }
    case MemoryIllustration: return PictureRoom{*slot.Type, *slot.MemoryMasterId};
    case CharacterAnimation:
    case ExSkillAnimation: return PictureRoom{*slot.Type, *slot.CharacterMasterId1};
    case ScenarioIllustration:
    case ScenarioAnimation: return PictureRoom{*slot.Type, *slot.HomeScenarioMasterId};
  }
  return {};
}

HomeBackgroundConfigurationSlot SlotOf(i32 number, const Room& room) {
  // Both settings are written out below even where no student fills them, so an empty place
  // carries the JSON of a default setting.
  CharacterSpineSetting settings[2];
  HomeBackgroundConfigurationSlot slot{.Slot = number};
  if (auto* stand = std::get_if<StudentRoom>(&room)) {
    slot.Type = CharacterStand;
    if (stand->HomeBackgroundMasterId) slot.HomeBackgroundMasterId = stand->HomeBackgroundMasterId;
    opt<ref<CharacterMaster>>* places[] = {&slot.CharacterMasterId1, &slot.CharacterMasterId2};
    // A slot has two places, so a third student in the room would not be written.
    for (std::size_t i = 0; i < std::min(stand->Students.size(), std::size(places)); ++i) {
      *places[i] = stand->Students[i].CharacterMasterId;
      settings[i] = stand->Students[i].Setting;
    }
  } else if (auto* picture = std::get_if<PictureRoom>(&room)) {
    slot.Type = picture->Type;
    switch (picture->Type) {
      case MemoryIllustration: slot.MemoryMasterId = picture->MasterId; break;
      case ScenarioIllustration:
      case ScenarioAnimation: slot.HomeScenarioMasterId = picture->MasterId; break;
      default: slot.CharacterMasterId1 = picture->MasterId;
    }
  }
  slot.CharacterMasterJson1 = WriteJson(ToValue(settings[0]));
  slot.CharacterMasterJson2 = WriteJson(ToValue(settings[1]));
  return slot;
}

one<HomeBackgroundConfigurationSlotParametersPayload> ParametersOf(const HomeBackgroundConfigurationSlot& slot) {
  auto id = [](const auto& link) { return link ? opt<i64>(*link) : opt<i64>(); };
  return HomeBackgroundConfigurationSlotParametersPayload{.Slot = slot.Slot,
                                                          .Type = slot.Type,
                                                          .HomeBackgroundMasterId = id(slot.HomeBackgroundMasterId),
                                                          .CharacterMasterId1 = id(slot.CharacterMasterId1),
                                                          .CharacterJson1 = slot.CharacterMasterJson1,
                                                          .CharacterMasterId2 = id(slot.CharacterMasterId2),
                                                          .CharacterJson2 = slot.CharacterMasterJson2,
                                                          .MemoryMasterId = id(slot.MemoryMasterId),
                                                          .HomeScenarioMasterId = id(slot.HomeScenarioMasterId),
                                                          .IsAdult = slot.IsAdult};
}

// ---- Furnishing

void Invite(Room& room, i64 character, i64 costume, i64 background) {
  auto* stand = std::get_if<StudentRoom>(&room);
  if (!stand) {
    // Without a background, a room of another kind cannot become a student room, so it stays as it
    // was.
    if (!background) return;
    stand = &room.emplace<StudentRoom>(background);
  }
  auto& students = stand->Students;
  auto known = std::ranges::find(students, character, &RoomStudent::CharacterMasterId);
  if (known != students.end()) {
    // Both are read before the erase, which moves the second student to the front and makes the
    // iterator invalid.
    bool wasFirst = known == students.begin(), isFront = students.front().Setting.IsFrontPosition;
    students.erase(known);
    // Who remains goes to the middle, unless the player has found a better place.
    if (students.empty()) return;
    auto& position = students.front().Setting.Position;
    students.front().Setting.IsFrontPosition = isFront;
    // When A leaves A and B, B goes to the single position wherever she stood. When B leaves, A
    // goes there only if she still stands at the shared default.
    if (wasFirst || position == HomeSettingSpine1MultiDefaultPosition) position = HomeSettingSpine1DefaultPosition;
    return;
  }
  RoomStudent comes{character, {.Position = HomeSettingSpine1DefaultPosition, .CostumeCharacterMasterId = costume}};
  if (!students.empty()) {
    auto& position = students.front().Setting.Position;
    if (position == HomeSettingSpine1DefaultPosition) position = HomeSettingSpine1MultiDefaultPosition;
    comes.Setting.Position = HomeSettingSpine2MultiDefaultPosition;
    // With A and B in the room, inviting C keeps A and puts C in B's place.
    students.resize(1);
  }
  students.push_back(comes);
}

void ChangeBackground(Room& room, i64 background) {
  auto* stand = std::get_if<StudentRoom>(&room);
  if (!stand) stand = &room.emplace<StudentRoom>();
  stand->HomeBackgroundMasterId = background;
}

void HangUp(Room& room, PictureRoom picture) {
  // Equality covers both type and id, so the same id under another type replaces the picture
  // instead of removing it.
  if (room == Room(picture)) room = {};
  else room = picture;
}

std::string ProblemOf(std::span<const Room> rooms) {
  auto any = [&](auto lacks) {
    return std::ranges::any_of(rooms, [&](auto& room) {
      auto* stand = std::get_if<StudentRoom>(&room);
      return stand && lacks(*stand);
    });
  };
  // Empty rooms are allowed beside filled ones; this fails only when all are empty, or when the
  // span has no rooms. The checks below pass over pictures and empty rooms, and name a missing
  // background before a missing student.
  if (std::ranges::all_of(rooms, [](auto& room) { return room.index() == 0; })) {
    return "全てのスロットが設定されていません";
  }
  if (any([](auto& stand) { return stand.HomeBackgroundMasterId == 0; })) return "背景が未設定のスロットがあります";
  if (any([](auto& stand) { return stand.Students.empty(); })) return "キャラが未設定のスロットがあります";
  return "";
}
