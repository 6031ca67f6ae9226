/*
 * Holds the choice of students for one job while the player makes it. Edit() moves to a place,
 * Candidates() lists who suits it, Choose() puts one there and moves on, and Fill() takes a whole
 * proposal at once. They share Slots and Editing, and Choose() keeps a student from holding two
 * places.
 */
#include "game_ui/volunteer/staffing.h"

#include "api/records/character.h"

bool Staffing::IsWorking(i64 character) const { return std::ranges::find(Working, character) != Working.end(); }

bool Staffing::IsElsewhere(i64 character) const {
  return Slots[Editing].CharacterId != opt<i64>(character) &&
         std::ranges::any_of(Slots, [=](auto& slot) { return slot.CharacterId == opt<i64>(character); });
}

void Staffing::Edit(std::size_t place) {
  if (place < Slots.size() && Slots[place].IsUsed()) Editing = place;
}

void Staffing::Choose(i64 character) {
  if (IsWorking(character) || Slots[Editing].CharacterId == opt<i64>(character)) return;
  // The next place is found before anybody moves, so the one that the student leaves is not a
  // target. With A, nobody, B and place 1 edited, choosing A finds no other empty place: A moves
  // from 0 to 1, and Editing stays 1.
  auto next = Editing;
  for (std::size_t place = 0; place < Slots.size() && next == Editing; ++place) {
    if (Slots[place].IsWaiting()) next = place;
  }
  for (auto& slot : Slots) {
    if (slot.CharacterId == opt<i64>(character)) slot.CharacterId = std::nullopt;
  }
  Slots[Editing].CharacterId = character;
  Editing = next;
}

bool Staffing::IsComplete(const VolunteerSlots& slots, const std::array<opt<i64>, 3>& proposal) {
  for (std::size_t place = 0; place < slots.size(); ++place) {
    if (slots[place].IsUsed() && !proposal[place]) return false;
  }
  return true;
}

void Staffing::Fill(const std::array<opt<i64>, 3>& proposal) {
  for (std::size_t place = 0; place < Slots.size(); ++place) {
    // An empty entry clears the place, so IsComplete() has to be asked first if a partial proposal
    // must not undo earlier choices.
    if (Slots[place].IsUsed()) Slots[place].CharacterId = proposal[place];
  }
}

std::vector<IconArgs> Staffing::Candidates(const IMemoryDB& db) const {
  auto& slot = Slots[Editing];
  std::vector<one<Character>> suitable;
  for (auto character : db.Characters) {
    if (slot.Suits(*character)) suitable.push_back(character);
  }
  std::ranges::stable_sort(suitable, std::greater(), [](auto& character) { return character->CharacterRarity; });

  std::vector<IconArgs> icons;
  for (auto& character : suitable) {
    IconOverlayArgs overlay;
    if (slot.CharacterId == opt<i64>(character->Id)) overlay.Flags = IconOverlayFlags::Select;
    if (IsElsewhere(character->Id)) overlay.Text = "選択中";
    // Set last, so it wins over the other text. Both are grayed out, yet Choose() refuses only
    // students who work and moves the others here.
    if (IsWorking(character->Id)) overlay.Text = "活動中";
    if (!overlay.Text.empty()) overlay.Flags = overlay.Flags | IconOverlayFlags::GrayOut;
    icons.push_back(IconOf(*character, std::move(overlay)));
  }
  return icons;
}
