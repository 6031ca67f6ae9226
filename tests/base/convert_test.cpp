/*
 * Turns structs into a `Value` tree and back through their one list of fields, including a derived
 * struct, nested containers, an enum and player text.
 */
#include "base/convert.h"

#include <gtest/gtest.h>

namespace {

enum class Mood { Calm, Glad };
struct Card {
  std::string Name;
  std::int64_t Quantity{};
  FIELDS(Name, Quantity)
};
struct Model {
  std::string Title = "none";
  std::vector<Card> Cards;
  std::optional<int> Rank;
  std::map<int, std::vector<int>> Filter;
  Mood Feeling{};
  FIELDS(Title, Cards, Rank, Filter, Feeling)
};
struct LongModel : Model {
  PlayerText Author;
  FIELDS_OF(Model, Author)
};

}  // namespace

TEST(Convert, OneListOfFieldsLeadsToTheTreeAndBack) {
  LongModel model;
  // Five billion doesn't fit into 32 bits, so a narrower step on the way would show.
  model.Cards = {{"gem", 3}, {"coin", 5'000'000'000}};
  model.Rank = 4;
  model.Filter[3] = {1, 2};
  model.Feeling = Mood::Glad;
  model.Author = PlayerText("<b>");
  auto tree = ToValue(model);
  EXPECT_EQ(tree["Cards"][1]["Quantity"].AsWhole(), 5'000'000'000);
  // The opening angle that a player typed is replaced, so it can't begin a tag.
  EXPECT_EQ(tree["Author"].AsText(), std::string(ShownAngle) + "b>");

  LongModel back;
  FromValue(tree, back);
  EXPECT_EQ(back.Cards[0].Name, "gem");
  EXPECT_EQ(back.Rank, 4);
  EXPECT_EQ(back.Filter[3], (std::vector{1, 2}));
  EXPECT_EQ(back.Feeling, Mood::Glad);
}

TEST(Convert, WhatATreeLacksKeepsItsDefault) {
  Model model;
  model.Rank = 1;
  // A null empties the optional, a missing name leaves its field alone, and an unknown name is
  // ignored.
  FromValue(Value::Object{{"Rank", nullptr}, {"Unknown", 1}}, model);
  EXPECT_EQ(model.Title, "none");
  EXPECT_EQ(model.Rank, std::nullopt);
}
