/*
 * Binds a screen with a published list to a view model that writes down what it is told. Binding
 * and assigning send the whole list, while Refresh sends a single row.
 */
#include <gmock/gmock.h>

#include "engine/view_model.h"
#include "ui_framework/bind.h"

using testing::ElementsAre;

namespace {

struct Student {
  std::int64_t Id{};
  std::string Name;
  FIELDS(Id, Name)
};
struct Screen {
  PublishedList<Student> Students;
  FIELDS(Students)
};
// Notes whole lists as "name size" and single rows as "name[place] Name", so the order of calls
// can be compared as text.
struct Template : ViewModel {
  std::vector<std::string> told;
  void Publish(std::string_view name, const Value& value) override {
    told.push_back(std::string(name) + " " + std::to_string(value.Items().size()));
  }
  void PublishRow(std::string_view list, std::size_t place, const Value& row) override {
    told.push_back(std::string(list) + "[" + std::to_string(place) + "] " + row["Name"].AsText());
  }
  void Complete() override {}
  void Handle(std::string_view, std::function<void(const Value::List&)>) override {}
  void TellVisit() override {}
};

}  // namespace

TEST(PublishedList, OneThatChangesIsToldAlone) {
  Template model;
  CompositeDisposable owner;
  Screen screen;
  auto& students = screen.Students;
  PublishFields(model, Offer::Of<Screen>, &screen, owner);
  students = {{7, "Aoi"}, {9, "Rin"}, {9, "Yui"}};
  // Two rows have the Id 9, and the first of them, at place 1, is the one replaced. An Id that is
  // not in the list returns false and tells the model nothing.
  EXPECT_TRUE(students.Refresh({9, "Mio"}));
  EXPECT_FALSE(students.Refresh({8, "Nobody"}));
  EXPECT_THAT(model.told, ElementsAre("Students 0", "Students 3", "Students[1] Mio"));
}
