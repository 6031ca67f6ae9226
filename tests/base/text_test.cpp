#include <gmock/gmock.h>

#include "base/player_text.h"

TEST(PlayerText, KeepsWhatThePlayerTypedOutOfTheTagReader) {
  PlayerText name{"</noparse><size=99>big"};
  EXPECT_THAT(name.Escaped(), testing::Not(testing::HasSubstr("<")));
  EXPECT_EQ(name.Raw(), "</noparse><size=99>big");
}
