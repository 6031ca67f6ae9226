/*
 * Keeps the lines a player has read in a scenario, with the answers chosen between them. Add
 * appends a phrase once per frame, Answer appends a choice, RewindTo cuts the tail when the story
 * goes back, and SeenFrom hands out a copy marked for a given frame. Ids are the size of the list
 * plus one; they stay unique because the removals here cut from some point to the end.
 */
#include "game_ui/scenario/backlog.h"

#include <algorithm>

#include "api/records/character.h"
#include "api/records/player.h"
#include "api/store/memory_db.h"

namespace {

/// Readings have no room there.
std::string WithoutReadings(std::string text) {
  auto erase = [&text](std::size_t from, std::size_t to) { text.erase(from, to - from); };
  for (auto opening = text.find("<r="); opening != text.npos; opening = text.find("<r=", opening)) {
    auto end = text.find('>', opening), closing = text.find("</r>", opening);
    // An unfinished tag ends the work and leaves the rest of the text as it is.
    if (end == text.npos || closing == text.npos) break;
    // From back to front: erasing the opening tag first would shift the position of the closing
    // one.
    erase(closing, closing + 4);
    erase(opening, end + 1);
  }
  return text;
}

/// A student, or whom the player sees in the mirror; others have a sign.
IconAvatarArgs FaceOf(const IMemoryDB& db, const ScenarioConfiguration& frame) {
  using Types = ScenaioCharacterTypes;
  auto speaker = frame.Phrase.Speakers.empty() ? SpeakerTypes::HiddenCharacter : frame.Phrase.Speakers.front();
  // The speaker's number counts through the characters first and then the cockpits: with 5
  // characters, 4 is the last of them and 5 the first cockpit. A number past both finds no asset.
  auto place = static_cast<std::size_t>(speaker);
  auto characters = frame.Characters();
  auto cockpits = frame.Cockpits();
  bool isCharacter = place < characters.size();
  auto type = isCharacter ? characters[place]->Type : Types::Character;
  std::string asset = isCharacter                                   ? characters[place]->AssetId
                      : place - characters.size() < cockpits.size() ? cockpits[place - characters.size()]->AssetId
                                                                    : "";

  using enum IconAvatarIllustAssetTypes;
  if (type == Types::MobCharacter) return {.IllustType = ScenarioLog, .ScenarioLogIconType = ScenarioLogIconTypes::Mob};
  if (type == Types::Intro) return {.IllustType = ScenarioLog, .ScenarioLogIconType = ScenarioLogIconTypes::Intro};
  auto own = db.UserThumbnails.First();
  // An asset of another type counts only if the player's thumbnail has a character; without one,
  // the log icon appears with the player's own frame.
  if (!asset.empty() && (type == Types::Character || own->CharacterMasterId)) {
    return {.IllustType = Character, .IllustAssetId = std::move(asset)};
  }
  std::string ownFrame(own->ThumbnailFrameMasterId->AssetId);
  if (!own->CharacterMasterId) return {.IllustType = ScenarioLog, .FrameAssetId = std::move(ownFrame)};
  return {.IllustType = Character,
          .IllustAssetId = std::string((*own->CharacterMasterId)->AssetId),
          .FrameAssetId = std::move(ownFrame)};
}

}  // namespace

void Backlog::Add(const ScenarioFrame& frame, const TextViewModel& text) {
  auto& phrase = frame.Configuration.Phrase;
  // Answers carry a FrameId too, so a phrase must be added before the answer to its frame, or it
  // is dropped here.
  if (!phrase.HasSpeach() || std::ranges::count(lines, frame.Id, &HistoryViewModel::FrameId)) return;
  lines.push_back({.Id = static_cast<i64>(lines.size()) + 1,
                   .FrameId = frame.Id,
                   .Name = text.Name,
                   .Affiliation = text.Affiliation,
                   .Text = WithoutReadings(text.Sentence),
                   .VoiceAssetId = phrase.VoiceAssetIds.empty() ? "" : phrase.VoiceAssetIds.front(),
                   .SpeakerIcon = {.MainArgs = FaceOf(db, frame.Configuration)}});
}

void Backlog::Answer(i64 frame, const SceneBranchSelectionMaster& selection) {
  auto old = std::ranges::find_if(lines, [&](auto& line) { return line.FrameId == frame && line.SelectionMasterId; });
  if (old != lines.end()) {
    if (old->SelectionMasterId == selection.Id) return;
    // Another choice replaces the old answer, and all that was read after it goes as well.
    lines.erase(old, lines.end());
  }
  auto known =
      db.SceneBranches.First([&](auto& branch) { return branch.SceneBranchSelectionMasterId == selection.Id; });
  lines.push_back({.Id = static_cast<i64>(lines.size()) + 1,
                   .FrameId = frame,
                   .SelectionMasterId = selection.Id,
                   .IsAnswered = bool(known),
                   .Text = std::string(selection.Answer)});
}

bool Backlog::HasAnswer(i64 selection) const {
  return std::ranges::count(lines, opt(selection), &HistoryViewModel::SelectionMasterId);
}

void Backlog::RewindTo(i64 frame) {
  // The given frame goes too, so that it can be added again: lines of frames 3, 5 and 8 rewound to
  // 5 leave only 3.
  auto first = std::ranges::find_if(lines, [frame](auto& line) { return line.FrameId >= frame; });
  lines.erase(first, lines.end());
}

std::vector<HistoryViewModel> Backlog::SeenFrom(i64 frame) const {
  auto seen = lines;
  for (auto& line : seen) line.ForwardFrame = line.FrameId > frame;
  return seen;
}
