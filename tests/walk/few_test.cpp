#include "api/endpoints/debug.h"
#include "tests/walk/walk.h"

struct FewWalk : Walk {
  double WidthOf(std::string_view card) { return Hand::Find(card).OnCanvas().Width; }
};

/// The lists of a new player are short, and those of an old one are as large as ever.
TEST_F(FewWalk, AFewCardsAreLargerAndSomebodyKeepsThePlayerCompany) {
  GoHome();
  FoundCircle();
  constexpr std::pair<const char*, const char*> Lists[] = {
      {"CharacterList", "student"}, {"ItemList", "thing"}, {"Friend", "friend"}, {"CircleMemberList", "member"}};
  std::map<std::string, double> few;
  for (bool isNew : {true, false}) {
    for (auto& [page, card] : Lists) {
      SCOPED_TRACE(page);
      Navigator().MoveToComponent(std::string("GameUi/") + page).Forget();
      if (page == std::string("Friend")) Tap("Friend/category#2");                // they have been asked by two
      if (page == std::string("ItemList") && !isNew) Tap("ItemList/category#1");  // what students grow by
      auto first = std::string(page) + "/" + card;
      Await(first);
      engine.Pass(2);
      Picture(std::string(isNew ? "few_" : "many_") + page);
      bool canBeMany = page == std::string("CharacterList") || page == std::string("ItemList");
      bool needsItsWidth = page == std::string("Friend");  // a request has two buttons
      EXPECT_EQ(IsSeen(std::string(page) + "/company"), !needsItsWidth && (isNew || !canBeMany));
      if (isNew) few[page] = WidthOf(first);
      else if (canBeMany) EXPECT_LT(WidthOf(first), few[page]);
      if (!isNew || page != std::string("CharacterList")) continue;
      EXPECT_EQ(Hand::Type("SearchInput", "ひなた"), "");
      engine.Pass(1);
      EXPECT_FALSE(IsSeen("student#1"));
      EXPECT_EQ(WidthOf(first), few[page]) << "who is looked for keeps her size";
    }
    if (isNew) Ask(PostApiDebugYokubari);
    engine.Pass(1);
    for (int i = 0; i < 8; ++i) CloseWhatIsTold();
  }
}
