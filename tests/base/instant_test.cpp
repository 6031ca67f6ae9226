/*
 * Checks that ISO texts and instants lead to each other, and which spellings are read or refused.
 */
#include "base/instant.h"

#include <gtest/gtest.h>

TEST(Instant, IsWrittenAndReadAsIsoText) {
  for (std::string text :
       {"2024-02-29T23:59:59Z", "1969-12-31T23:59:59.5Z", "0001-01-01T00:00:00Z", "2024-05-01T12:30:00.0000001Z"}) {
    ASSERT_TRUE(FromIso(text)) << text;
    // Up to seven decimals survive, and none are written for whole seconds.
    EXPECT_EQ(ToIso(*FromIso(text)), text);
  }
  EXPECT_EQ(ToIso({}), "0001-01-01T00:00:00Z");

  auto noon = FromIso("2024-05-01T12:00:00Z");
  // Offsets are taken off: 21:00+09:00 and 09:30-02:30 are both 12:00 in UTC.
  for (auto text : {"2024-05-01T12:00", "2024-05-01 12:00:00", "2024-05-01T21:00+09:00", "2024-05-01T09:30:00-02:30",
                    "2024-05-01T12:00:00.000Z"}) {
    EXPECT_EQ(FromIso(text), noon) << text;
  }
  EXPECT_EQ(FromIso("2024-05-01"), FromIso("2024-05-01T00:00:00Z"));
  for (auto text :
       {"", "soon", "2024-02-30", "2024-05", "2024-05-01T25:00", "2024-05-01T-5:00", "2024-05-01T12:00:00Zulu"}) {
    EXPECT_FALSE(FromIso(text)) << text;
  }
}
