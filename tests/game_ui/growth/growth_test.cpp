#include "game_ui/growth/growth.h"

#include "api/records/character.h"
#include "game_ui/growth/growth_parts.h"
#include "tests/game_ui/services/rules_test.h"

struct GrowthTest : RulesTest {};

/// Who compares what they have with what they need sees both numbers to their last digit.
TEST_F(GrowthTest, CostsAreToldToTheirLastDigit) {
  db.Update({ItemMaster{.Id = 7}, Item{.Id = 1, .ItemMasterId = 7, .Stock = 1'234'567}});
  auto text = CostIconsOf(db, {.Items = {{7, 1'000}}}).at(0).PartsArgs.at(0).Name;
  EXPECT_TRUE(text.ends_with(">1000</color>/1234567")) << text;
}
