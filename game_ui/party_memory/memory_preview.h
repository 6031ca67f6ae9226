#pragma once

#include <string>
#include <vector>

#include "api/records/by_name.h"
#include "api/records/record.h"
#include "base/container.h"
#include "base/fields.h"
#include "base/signal.h"

class IMemoryDB;

ENUMERATION(MemoryPreviewTabs, Normal, Maze)
/// What a memory does, on two tabs: its skills, and what it brings in the maze. A part of the controllers of pages that
/// show one: `MemoryPreview Preview;` in their `FIELDS`, and `MemoryPreview {}` in their templates.
class MemoryPreview {
 public:
  struct Skill {
    std::string Name, SkillKind, Description;
    FIELDS(Name, SkillKind, Description)
  };
  struct Content {
    bool IsEmpty = true;
    std::string Name;
    ByName<MemoryPreviewTabs> Tab;
    std::vector<Skill> Skills;
    FIELDS(IsEmpty, Name, Tab, Skills)
  };

  Property<Content> View;
  void Show(opt<i64> memoryMasterId, bool keepTab = false);
  void SelectTab(ByName<MemoryPreviewTabs> tab);
  ACTIONS(SelectTab)

 private:
  void Refresh();
  IMemoryDB& db = Given();
  opt<i64> shown;
  MemoryPreviewTabs tab{};
};
