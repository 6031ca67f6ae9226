#include <cstdio>
#include <cstdlib>
#include <fstream>
#include <iterator>
#include <string>
#include <vector>

#include "base/json.h"
#include "base/log.h"
#include "engine/engine.h"
#include "engine/hand.h"
#include "engine/templates.h"
#include "game_ui/kit/kit.h"
#include "tests/chance.h"
#include "tools/sample_data.h"

namespace {

constexpr const char* Usage = R"(tools/picture TEMPLATE.qml [options] PICTURE.png
  --state NAME       which sample data beside the template it shows: TEMPLATE.NAME.sample.json
  --set NAME=VALUE   one published field, as JSON
  --size WxH         of the window, 1920x1080 by default
  --tap ITEM         touches an item by its name first; --press ITEM keeps the finger on it; several in order
  --after SECONDS    before the picture is taken, 1 by default
)";

struct Act {
  std::string kind, item;
};

struct Wish {
  std::string view, picture, state;
  int width = 1920, height = 1080;
  double after = 1;
  std::vector<Act> acts;
  Value::Object fields;
};

bool Read(int count, char** words, Wish& wish) {
  for (int i = 1; i < count; ++i) {
    std::string word = words[i];
    if (!word.starts_with("--")) {
      (wish.view.empty() ? wish.view : wish.picture) = word;
      continue;
    }
    if (++i == count) return false;
    std::string value = words[i];
    if (word == "--state") wish.state = value;
    else if (word == "--size") std::sscanf(value.c_str(), "%dx%d", &wish.width, &wish.height);
    else if (word == "--after") wish.after = std::atof(value.c_str());
    else if (word == "--tap" || word == "--press") wish.acts.push_back({word, value});
    else if (word == "--set") {
      auto equal = value.find('=');
      auto field = ReadJson(value.substr(equal + 1));
      if (!field) return false;
      wish.fields.emplace_back(value.substr(0, equal), *field);
    } else return false;
  }
  return !wish.picture.empty() && wish.width > 0 && wish.height > 0;
}

int Fail(const std::string& why) {
  std::fprintf(stderr, "%s\n", why.c_str());
  return 1;
}

}  // namespace

int main(int count, char** words) {
  Wish wish;
  if (!Read(count, words, wish)) return std::fputs(Usage, stderr), 2;
  auto samples = SamplesOf(wish.view);
  if (!samples) return Fail(samples.error());
  if (!wish.state.empty() && !samples->contains(wish.state)) return Fail("there is no sample state " + wish.state);
  auto data = Changed((*samples)[wish.state], wish.fields);

  FixChance();  // what has not changed looks the same each time
  Engine engine(count, words, {.Width = wish.width, .Height = wish.height, .Stepped = true});
  RegisterAssetViews();
  Templates::MakeFile("game_ui/kit/Sky.qml", engine.Canvas(), true).SetName("sky");
  auto view = Templates::MakeFile(wish.view, engine.Canvas(), true, data);
  if (!view) return 1;
  engine.Pass(1);
  for (auto& [kind, item] : wish.acts) {
    if (auto wrong = kind == "--tap" ? Hand::Tap(item) : Hand::Press(item); !wrong.empty()) return Fail(wrong);
    engine.Pass(0.5);
  }
  engine.Pass(wish.after);
  return engine.SavePicture(wish.picture) ? 0 : Fail("cannot write " + wish.picture);
}
