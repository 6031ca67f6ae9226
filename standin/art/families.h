#pragma once

#include "standin/art/catalog.h"

namespace art {

/// All that the sample world needs.
Catalog WholeWorld();

void AddMarks(Catalog& world);     // small signs that lie on icons: rarities, attributes, badges
void AddFrames(Catalog& world);    // frames, backgrounds, empty slots and masks of icons
void AddItems(Catalog& world);     // things one can own: items, currencies, modules, machines, relics
void AddEmblems(Catalog& world);   // schools, teams, circles, trophies and stamps
void AddStudents(Catalog& world);  // portraits in all their cuts
void AddFigures(Catalog& world);   // students that move
void AddFighters(Catalog& world);  // those who stand on the field of a battle
void AddBattleEffects(Catalog& world);
void AddBattleFields(Catalog& world);
void AddBattleCameras(Catalog& world);
void AddBattleTitles(Catalog& world);
void AddScenes(Catalog& world);  // backgrounds and their thumbnails
void AddTitle(Catalog& world);
void AddMemories(Catalog& world);  // pictures of moments
void AddBanners(Catalog& world);   // banners, logos and panels of events, gacha and shop
void AddGoods(Catalog& world);     // what the school store sells
void AddPhotos(Catalog& world);    // of posts
void AddLessons(Catalog& world);   // pictures of the guide
void AddMaps(Catalog& world);      // backgrounds with places for pins
void AddSparks(Catalog& world);    // effects that play
void AddEmotions(Catalog& world);  // signs that pop up beside a head
void AddMusic(Catalog& world);
void AddSoundEffects(Catalog& world);
void AddVoices(Catalog& world);

}  // namespace art
