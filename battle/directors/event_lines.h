/*
 * Declares the texts that the directors log in debug mode for damage, healing and targeting;
 * effect may be null, and the text then says so.
 */
#pragma once

#include <string>

#include "api/records/battle.h"
#include "assets/effects/vfx_file.h"

// What developers read of a battle in the log.

std::string Describe(const PawnReceivedDamageEvent& event, const MasterDataView& data);
std::string Describe(const PawnReceivedHealingEvent& event, const MasterDataView& data);
std::string Describe(const PawnsAreTargetedEvent& event, const MasterDataView& data, const SkillMasterView& skill,
                     const SkillTargetGroupView& group, const VfxSettings* effect);
