#include "game_ui/gacha/gacha_rate.h"

#include <algorithm>

#include <fmt/format.h>

#include "api/connection/api_client.h"
#include "api/endpoints/goods.h"
#include "api/records/by_name.h"
#include "api/records/character.h"
#include "api/store/memory_db.h"
#include "assets/textures.h"
#include "game_ui/character/character.h"
#include "game_ui/gacha/gacha.h"
#include "game_ui/gacha/offers.h"
#include "game_ui/icons/student_icon.h"
#include "game_ui/kit/modal_controller.h"
#include "game_ui/kit/text_definition.h"
#include "game_ui/services/missing_data.h"
#include "ui_framework/views.h"

std::vector<PrizeRateText> TextsOf(std::vector<PrizeRate> rates, const std::string& none) {
  std::ranges::stable_sort(rates, std::greater(), &PrizeRate::PrizeCount);
  std::vector<PrizeRateText> texts;
  i32 first = 1;
  for (auto& [count, percentage] : rates) {
    auto caption = count == 1 ? fmt::format("{}枠目", first) : fmt::format("{}～{}枠目", first, first + count - 1);
    first += count;
    texts.push_back(
        {rates.size() > 1 ? caption : "", percentage > 0 || none.empty() ? fmt::format("{:.2f}%", percentage) : none});
  }
  return texts;
}

std::vector<CharacterRate> CharacterRatesOf(list<one<GachaLineupBox>> boxes) {
  std::ranges::stable_sort(boxes, {}, [](auto& box) { return box->PrizeCount; });
  std::vector<CharacterRate> rates;
  for (auto& box : boxes) {
    for (auto* things : {&box->PickupThingProbabilities, &box->ThingProbabilities}) {
      for (auto& thing : *things) {
        auto known = std::ranges::find(rates, thing->ThingId, &CharacterRate::CharacterMasterId);
        if (known == rates.end()) known = rates.insert(known, {thing->ThingId, {}});
        known->PrizeRates.push_back({box->PrizeCount, thing->Probability * 100});
      }
    }
  }
  return rates;
}

std::vector<PrizeRate> RarityRatesOf(const list<one<GachaLineupBox>>& boxes, GachaRarities rarity) {
  std::vector<PrizeRate> rates;
  for (auto& box : boxes) {
    auto& chances = box->RarityProbabilities;
    auto chance = chances ? chances->find(rarity) : rarity_rates::const_iterator();
    rates.push_back({box->PrizeCount, chances && chance != chances->end() ? chance->second * 100 : 0});
  }
  return rates;
}

namespace {

struct RarityRow {
  std::string Picture;
  std::vector<PrizeRateText> Rates;
  FIELDS(Picture, Rates)
};
struct StudentRow {
  IconArgs Icon;
  std::string Name, SecondName;
  std::vector<PrizeRateText> Rates;
  ByName<GachaRatePickupTypes> PickupType{};
  bool HasCharacter = false, IsAbsent = false;  // of the player; of this gacha
  std::pair<int, i64> Order;
  FIELDS(Icon, Name, SecondName, Rates, PickupType, HasCharacter, IsAbsent)
};
struct GachaRateModel {
  std::vector<RarityRow> Rarities;
  std::vector<StudentRow> Students;
  FIELDS(Rarities, Students)
};

class GachaRateWindowController : public ModalController<> {
  IMemoryDB& db = Given();
  IApiClient& api = Given();
  IGameNavigator& navigator = Given();

 public:
  Task<> Show(GachaRateWindowArgs& args) {
    Frame = ClosingFrame("ガチャ確率");
    Cautions = TextDefinition::GachaRateCautions();
    auto gacha = db.GachasMaster[args.GachaMasterId];
    auto wish = db.GachaWishes.Naming(ref<GachaMaster>(gacha->Id)).First();
    wishes = wish ? WishesOf(*wish) : std::vector<i64>();
    if (std::ranges::count(wishes, 0)) wishes.clear();  // they count when there are all of them

    // Once all wishes are made, the server knows how likely each student is.
    list<one<GachaLineup>> wished;
    if (!wishes.empty()) wished = (co_await api(GetApiGachasWishListPickup, gacha->Id)).Data;

    auto rows = db.GachaDetailsMaster.GetByGachaMasterId[gacha->Id];
    std::vector<one<GachaDetailMaster>> details(rows.begin(), rows.end());
    bool hasSteps = gacha->Type == GachaTypes::Stepup;
    if (hasSteps) std::ranges::stable_sort(details, {}, [](auto& detail) { return *detail->Step; });
    else if (details.size() > 1) details.resize(1);
    steps.clear();
    std::vector<std::string> tabs;
    for (auto& detail : details) {
      steps.push_back(RatesOf(*gacha, BoxesOf(*detail, wished)));
      if (hasSteps) tabs.push_back(fmt::format("STEP{}", steps.size()));
    }
    Tabs = std::move(tabs);
    SelectRateIndex(0);
  }

  void SelectRateIndex(std::size_t step) {
    if (step >= steps.size()) return;
    Current = static_cast<int>(step);
    Model = steps[step];
  }
  Task<> OpenCharacterDetailWindow(std::size_t row) {
    if (row >= Model->Students.size()) co_return;
    CharacterDetailWindowArgs detail;
    detail.Entities.push_back({.CharacterMasterId = Model->Students[row].Icon.Id});
    co_await Open(navigator, std::move(detail));
  }

  Property<GachaRateModel> Model;
  Property<std::vector<std::string>> Tabs;
  Property<int> Current;
  Property<std::string> Cautions;
  FIELDS_OF(ModalController, Model, Tabs, Current, Cautions)
  ACTIONS_OF(ModalController, SelectRateIndex, OpenCharacterDetailWindow)

 private:
  list<one<GachaLineupBox>> BoxesOf(const GachaDetailMaster& detail, const list<one<GachaLineup>>& wished) const {
    auto lineup = std::ranges::find_if(wished, [&](auto& row) { return row->GachaDetailMasterId == detail.Id; });
    return lineup != wished.end() ? (*lineup)->Boxes : db.GachaLineups.GetByGachaDetailMasterId[detail.Id]->Boxes;
  }
  GachaRateModel RatesOf(const GachaMaster& gacha, const list<one<GachaLineupBox>>& boxes) const {
    GachaRateModel model;
    for (auto [rarity, id] :
         {std::pair(GachaRarities::Ssr, "ssr"), {GachaRarities::Sr, "sr"}, {GachaRarities::R, "r"}}) {
      model.Rarities.push_back({LoadRarityHorizontalTexture(id), TextsOf(RarityRatesOf(boxes, rarity))});
    }
    auto& featured = db.GachaPickups.GetByGachaMasterId[gacha.Id]->Things;
    for (auto& rate : CharacterRatesOf(boxes)) {
      auto student = db.CharactersMaster[rate.CharacterMasterId];
      if (!student) {
        TellMissing(fmt::format("student {} of the gacha {}", rate.CharacterMasterId, gacha.Id));
        continue;
      }
      bool isFeatured =
          std::ranges::any_of(featured, [&](auto& thing) { return *thing->CharacterMasterId == student->Id; });
      auto type = std::ranges::count(wishes, student->Id) ? GachaRatePickupTypes::Wishlist
                  : isFeatured                            ? GachaRatePickupTypes::Pickup
                                                          : GachaRatePickupTypes::None;
      model.Students.push_back(RowOf(*student, rate, type));
    }
    std::ranges::stable_sort(model.Students, {}, &StudentRow::Order);
    return model;
  }
  /// Those who are featured come first, then those whom the player wishes for; the rarest of each before the others.
  StudentRow RowOf(const CharacterMaster& student, const CharacterRate& rate, GachaRatePickupTypes type) const {
    constexpr int Places[] = {2, 0, 1};
    return {.Icon = IconWithoutRole(student),
            .Name = student.CharacterBaseMasterId->Name,
            .SecondName = student.Name,
            .Rates = TextsOf(rate.PrizeRates, "--%"),
            .PickupType = type,
            .HasCharacter = !db.Characters.Naming(ref<CharacterMaster>(student.Id)).empty(),
            .IsAbsent = std::ranges::none_of(rate.PrizeRates, [](auto& one) { return one.RatePercentage > 0; }),
            .Order = {Places[static_cast<int>(type)] * 100 - static_cast<int>(student.DefaultRarity), student.Id}};
  }

  std::vector<i64> wishes;  // none unless all places are filled
  std::vector<GachaRateModel> steps;
};

}  // namespace

void RegisterGachaRates(Scope& root) {
  AddWindow<GachaRateWindowController, GachaRateWindowArgs>(root, "game_ui/gacha/GachaRateWindow.qml", {1});
}
