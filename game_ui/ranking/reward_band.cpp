/*
 * Finds the reward band that holds a player's place, and writes a band's title. BandOf asks
 * NeedsMark about the bands in turn and settles on one.
 */
#include "game_ui/ranking/reward_band.h"

#include "base/text_format.h"

bool NeedsMark(const RankingRewardBand& band, opt<i32> rank, opt<f32> percent) {
  if (band.MinRanking && band.MaxRanking) return rank && *band.MinRanking <= *rank && *rank <= *band.MaxRanking;
  if (!percent || !band.MaxRankingPercent) return false;
  // Whole percents only, as a share of 1: 10.7 counts as 0.1 and still lies in a band that ends
  // there.
  auto share = static_cast<float>(static_cast<int>(*percent)) / 100;
  if (share > *band.MaxRankingPercent) return false;
  return band.MinRankingPercent ? *band.MinRankingPercent <= share : bool(band.MinRanking);
}

int BandOf(const std::vector<RankingRewardBand>& bands, opt<i32> rank, opt<f32> percent) {
  int found = -1;
  for (int i = 0; i < std::ssize(bands); ++i) {
    if (!NeedsMark(bands[i], rank, percent)) continue;
    if (bands[i].MaxRanking) return i;
    // On a shared bound the higher minimum wins: 0.1 fits both 0.05-0.1 and 0.1-0.3, and the
    // second is taken.
    if (found < 0 || *bands[i].MinRankingPercent > *bands[found].MinRankingPercent) found = i;
  }
  return found;
}

std::string TitleOf(const RankingRewardBand& band) {
  auto limit = [](opt<i32> rank, opt<f32> share) {
    if (rank) return ToUiString(*rank) + "位";
    return share ? fmt::format("TOP{:.7g}%", *share * 100) : std::string("TOP%");
  };
  return limit(band.MinRanking, band.MinRankingPercent) + "-" + limit(band.MaxRanking, band.MaxRankingPercent);
}
