/*
 * Lays out the cards of a draw, turns them one by one and ends with the overview of the result.
 * Play keeps the result in "drawn", and Lay makes one card in View for each student, so one index
 * serves both lists throughout. TurnAll then takes each card through Promote, ShowFront and, where
 * it is due, Introduce. Afterwards Play opens what is still closed and sets HasResult, which
 * OpenBio waits for.
 */
#include "game_ui/gacha_draw/roster.h"

#include <algorithm>

#include <fmt/format.h>

#include "assets/enum_to_asset_id.h"
#include "assets/textures.h"
#include "base/at_end.h"
#include "base/log.h"
#include "base/loop.h"
#include "base/text_format.h"
#include "engine/sound.h"
#include "game_ui/gacha_draw/gacha_background.h"
#include "game_ui/gacha_draw/introduction.h"
#include "game_ui/kit/asset_ids.h"
#include "game_ui/kit/sound_effects.h"

using enum CharacterRarities;
namespace Sounds = AudioSoundEffectTypes;

namespace {

// For ten cards that makes 0.7 + 0.45 = 1.15 seconds before the first one turns.
constexpr double SlideEach = 0.07, SlideLast = 0.45;          // the cards come in
constexpr double WithIntroduction = 0.65, WithoutOne = 0.08;  // from one card to the next, at least
// Together they keep a promoted card closed for 1.6 seconds longer than another.
constexpr double UntilRarer = 1.1, UntilFlip = 0.5;

/// How a card of each rarity turns.
struct Look {
  CharacterRarities Rarity;
  const char *Sound, *Flip, *Flash;
  BuiltInBackgroundTypes Background;
};
constexpr Look Looks[] = {
    {R, Sounds::GachaRorSrCardOpen, VisualEffectAssetId::GachaCardR, "", BuiltInBackgroundTypes::CharacterProfileR},
    {Sr, Sounds::GachaRorSrCardOpen, VisualEffectAssetId::GachaCardSr, VisualEffectAssetId::GachaFlash1,
     BuiltInBackgroundTypes::CharacterProfileSr},
    {Ssr, Sounds::GachaSsrCardOpen, VisualEffectAssetId::GachaCardSsr, VisualEffectAssetId::GachaFlash2,
     BuiltInBackgroundTypes::CharacterProfileSsr}};

/// Others than these three aren't drawn.
const Look& LookOf(CharacterRarities rarity) {
  auto found = std::ranges::find(Looks, rarity, &Look::Rarity);
  return found == std::end(Looks) ? Looks[0] : *found;
}

void Colour(RosterCardView& card, CharacterRarities rarity) {
  auto id = EnumToAssetId::From(LookOf(rarity).Rarity);
  // Keeps the rarity as given, while the pictures come from LookOf and are those of R for a rarity
  // it doesn't know.
  card.Rarity = static_cast<int>(rarity);
  card.Frame = LoadGachaFrameTexture(id);
  card.Light = LoadGachaLightTexture(id);
  card.RarityPicture = LoadRarityHorizontalTexture(id);
}

// R has no flash; its empty id stays empty instead of becoming the key of an asset.
std::string EffectKey(const char* id) { return *id ? AcquireAnimationAssetKey(id) : ""; }

/// Shows it as long as it lives, on every way out.
class While {
 public:
  While(Property<RosterView>& view, bool RosterView::* flag) : view(view), flag(flag) { Set(true); }
  // A copy would clear the flag when it dies, while the first one still needs it.
  While(const While&) = delete;
  ~While() { Set(false); }

 private:
  void Set(bool on) {
    view.Update([&](auto& now) { now.*flag = on; });
  }
  Property<RosterView>& view;
  bool RosterView::* flag;
};

}  // namespace

Task<> RosterStage::Play(DrawResult result) {
  drawn = std::move(result);
  // A skip during an earlier draw has left this set.
  students.HidesKnown = false;
  Lay();
  try {
    co_await turning.Run([this] { return TurnAll(); });
  } catch (const Cancelled&) {
    // A cancelled draw must not go on to its result. After another failure the player still gets
    // to see what was drawn.
    throw;
  } catch (...) {
    Log::Exception(std::current_exception(), "the cards of a draw could not be turned");
  }
  // Finishes whatever TurnAll has left undone; cards that are open already are passed over.
  for (std::size_t i = 0; i < drawn.Characters.size(); ++i) ShowFront(i);
  if (drawn.ReactiveBackground) drawn.ReactiveBackground->SetAndNotify(drawn.Background);
  View.Update([](auto& view) {
    view.HasSkip = false;
    view.HasResult = true;
  });
}

void RosterStage::Clear() {
  reading.Stop();
  turning.Skip();
  View = RosterView();
}

void RosterStage::Lay() {
  RosterView view{
      .IsShown = true, .HasSkip = drawn.Characters.size() > 1, .BackText = drawn.BackText, .RollText = drawn.RollText};
  // Where the points haven't changed, the texts stay empty.
  if (drawn.BeforePoint != drawn.AfterPoint) {
    view.PointPicture = drawn.PointPicture;
    view.BeforePoint = ToUiString(drawn.BeforePoint, true);
    view.AfterPoint = ToUiString(drawn.AfterPoint, true);
  }
  for (auto& student : drawn.Characters) {
    RosterCardView card;
    // The closed card wears the lower rarity, which Promote takes away later.
    Colour(card, student.Promotion ? student.Promotion->From : student.Rarity);
    view.Cards.push_back(std::move(card));
    if (student.StyleCardCount && *student.StyleCardCount > 0) view.HasStyleCards = true;
  }
  View = std::move(view);
}

Task<> RosterStage::TurnAll() {
  for (std::size_t i = 0; i < drawn.Characters.size(); ++i) {
    Sound::Cues()(Sounds::GachaCardSlide);
    co_await Delay(SlideEach);
  }
  co_await Delay(SlideLast);
  for (std::size_t i = 0; i < drawn.Characters.size(); ++i) {
    auto& student = drawn.Characters[i];
    // Read anew for each card, since a skip can come in between. After one on the third card, new
    // students are still introduced, while known ones without a promotion follow each other after
    // 0.08 seconds.
    bool isIntroduced = student.IsNew() || !students.HidesKnown;
    co_await Turn(i, isIntroduced || student.Promotion ? WithIntroduction : WithoutOne);
    if (isIntroduced) co_await Introduce(i);
  }
}

Task<> RosterStage::Turn(std::size_t place, double leastSeconds) {
  bool isPromoted = drawn.Characters[place].Promotion.has_value();
  if (isPromoted) co_await Promote(place);
  // Comes after Promote and uses the true rarity, so the sound doesn't give a promotion away
  // early.
  Sound::Cues()(LookOf(drawn.Characters[place].Rarity).Sound);
  ShowFront(place);
  co_await Delay(leastSeconds);
}

/// It trembles, and is more than it seemed.
Task<> RosterStage::Promote(std::size_t place) {
  auto& student = drawn.Characters[place];
  View.Update([&](auto& view) {
    view.Cards[place].PromotedFrom = static_cast<int>(student.Promotion->From);
    view.Cards[place].LumoBalloon = student.Promotion->LumoBalloon;
  });
  Sound::Cues()(Sounds::GachaPromotion);
  co_await Delay(UntilRarer);
  // The card takes its true colours while it is still closed, and flashes; Turn opens it after the
  // second delay.
  View.Update([&](auto& view) {
    Colour(view.Cards[place], student.Rarity);
    view.Cards[place].Flash = EffectKey(LookOf(student.Rarity).Flash);
  });
  co_await Delay(UntilFlip);
  View.Update([&](auto& view) { view.Cards[place].PromotedFrom = 0; });
}

void RosterStage::ShowFront(std::size_t place) {
  auto& student = drawn.Characters[place];
  // Play calls this again for each card at the end; without the check, the flip would be set anew
  // on open ones.
  if (View->Cards[place].IsOpen) return;
  View.Update([&](auto& view) {
    auto& card = view.Cards[place];
    // Needed again for a card whose promotion was cut short or never began.
    Colour(card, student.Rarity);
    card.PromotedFrom = 0;
    card.IsOpen = true;
    card.Illustration = AcquireCharacterVerticalIllustAssetKey(student.CharacterAssetId);
    card.Attribute = LoadAttributeTexture(student.Attribute);
    card.Flip = EffectKey(LookOf(student.Rarity).Flip);
    card.Flash = EffectKey(LookOf(student.Rarity).Flash);
    // A count of 0 is marked as new, just like no count, so the style card parts below need at
    // least 1.
    card.IsNew = !student.StyleCardCount || *student.StyleCardCount < 1;
    if (card.IsNew) return;
    card.StyleCardFrame = LoadStyleCardFrameTexture(EnumToAssetId::From(student.Attribute));
    card.StyleCardIllustration = AcquireCharacterSquareIllustAssetKey(student.CharacterAssetId);
    card.StyleCardText = fmt::format("<size=40>x</size>{}", *student.StyleCardCount);
  });
}

Task<> RosterStage::Introduce(std::size_t place) {
  auto& student = drawn.Characters[place];
  // Declared before "aside" and so run after it: the cards are back in view first, then the
  // background of the draw returns, even if an introduction throws.
  AtEnd comeBack([this] {
    if (drawn.ReactiveBackground) drawn.ReactiveBackground->SetAndNotify(drawn.Background);
  });
  While aside(View, &RosterView::IsAside);
  if (drawn.ReactiveBackground) {
    drawn.ReactiveBackground->SetAndNotify({.BuildInBackgroundType = LookOf(student.Rarity).Background});
  }
  if (student.BioIntro) co_await students.Enter(*student.BioIntro);
  co_await students.ShowCard(student.Bio, {.HasSkip = true});
}

void RosterStage::OpenBio(std::size_t card) {
  // Refuses while cards are still turning, for a place outside the draw, and while another card is
  // being read.
  if (!View->HasResult || card >= drawn.Characters.size() || reading.IsRunning()) return;
  reading.Run([&] { return OpenAgain(drawn.Characters[card].Bio); }).Forget();
}

Task<> RosterStage::OpenAgain(GachaAnimationBioArgs student) {
  While aside(View, &RosterView::IsAside);
  // HasSkip stays off, and neither sound nor effect is repeated, but she speaks again.
  co_await students.ShowCard(std::move(student), {.HasEffect = false});
}
