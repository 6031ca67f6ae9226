/*
 * Turns a memory's master rows into the content of its preview. Show and SelectTab only remember
 * what is wanted; Refresh then builds a whole new Content and publishes it in View.
 */
#include "game_ui/party_memory/memory_preview.h"

#include "api/records/maze.h"
#include "api/records/party.h"
#include "api/records/skill.h"
#include "api/store/memory_db.h"
#include "game_ui/services/skill_description.h"

namespace {

std::vector<MemoryPreview::Skill> SkillsOf(const IMemoryDB& db, ref<MemoryMaster> memory) {
  std::vector<MemoryPreview::Skill> skills;
  for (auto& row : db.MemorySkillsMaster.Naming(memory)) {
    auto skill = row->SkillMasterId.Find();
    skills.push_back({.Name = skill->Name,
                      .SkillKind = SkillDescriptionBuilder::KindLine(SkillDescriptionBuilder::GetStatus(*skill, 1)),
                      .Description = SkillDescriptionBuilder::GetDescription(*skill, 1)});
  }
  return skills;
}

std::vector<MemoryPreview::Skill> RelicsOf(const IMemoryDB& db, ref<MemoryMaster> memory) {
  std::vector<MemoryPreview::Skill> relics;
  for (auto& row : db.MemoryRelicsMaster.Naming(memory)) {
    auto relic = row->MazeRelicMasterId.Find();
    // Relics have no kind, so SkillKind stays empty.
    relics.push_back({.Name = relic->Name, .Description = relic->Description});
  }
  return relics;
}

}  // namespace

void MemoryPreview::Show(opt<i64> memoryMasterId, bool keepTab) {
  shown = memoryMasterId;
  // Unless told to keep it, a call goes back to the first tab, even for the same memory.
  if (!keepTab) tab = MemoryPreviewTabs::Normal;
  Refresh();
}

void MemoryPreview::SelectTab(ByName<MemoryPreviewTabs> next) {
  tab = next;
  Refresh();
}

void MemoryPreview::Refresh() {
  auto memory = shown ? ref<MemoryMaster>(*shown).Find() : one<MemoryMaster>();
  Content content{.IsEmpty = !memory, .Name = memory->Name, .Tab = tab};
  // Only the rows of the open tab are read, which is why a change of tab has to pass through
  // Refresh.
  if (memory) content.Skills = tab == MemoryPreviewTabs::Maze ? RelicsOf(db, memory->Id) : SkillsOf(db, memory->Id);
  View = std::move(content);
}
