#pragma once

#include <string>
#include <vector>

#include "api/records/record.h"

/// The places of a ranking that share a reward: a band of ranks, or of shares of 1, or from a rank to a share. Every
/// row that names such places is one.
struct RankingRewardBand {
  opt<i32> MinRanking{}, MaxRanking{};
  opt<f32> MinRankingPercent{}, MaxRankingPercent{};

  template <class Row>
    requires requires(const Row& row) { row.MinRanking, row.MaxRankingPercent; }
  RankingRewardBand(const Row& row)
      : MinRanking(row.MinRanking),
        MaxRanking(row.MaxRanking),
        MinRankingPercent(row.MinRankingPercent),
        MaxRankingPercent(row.MaxRankingPercent) {}
};

/// Whether a place lies in it: a rank, or else a share in percent.
bool NeedsMark(const RankingRewardBand& band, opt<i32> rank, opt<f32> percent);
/// The one band in which a place lies; -1 for none. Bands share their bounds, and a place may have a rank and a share:
/// the rank decides, and then the band that begins at the share.
int BandOf(const std::vector<RankingRewardBand>& bands, opt<i32> rank, opt<f32> percent);
/// "2位-10位", "TOP10%-TOP30%"
std::string TitleOf(const RankingRewardBand& band);
