#pragma once

#include "api/records/record.h"

struct CharacterMaster;
struct MemoryHighlight;

/// Whether the memory favours this student at this place.
bool IsHighlight(const MemoryHighlight& highlight, const CharacterMaster& character, int slot);
/// How often the memory does so: 0 without a memory, nothing where it has no effect on this student.
opt<i32> MemoryBuffCount(opt<i64> memoryMasterId, const CharacterMaster& character, int slot);
