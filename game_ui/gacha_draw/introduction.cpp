/*
 * Leads one student through her entrance and her card. Enter and ShowCard first wait in Await for
 * her figure, then set View and sleep until the one-shot "over" is completed, by Touch, by Skip
 * or, for an entrance, by its own end. Each stage renews "over" before it begins, and Leave
 * empties View after it. The task "greeting" holds what runs beside a stage: the time limit of an
 * entrance, or the effect and voice of a card.
 */
#include "game_ui/gacha_draw/introduction.h"

#include <algorithm>

#include "assets/enum_to_asset_id.h"
#include "assets/textures.h"
#include "base/at_end.h"
#include "base/loop.h"
#include "base/text_format.h"
#include "engine/sound.h"
#include "game_ui/gacha_draw/gacha_background.h"
#include "game_ui/kit/sound_effects.h"

namespace {

constexpr double FadeIn = 0.5, LongestEntrance = 6;

struct Look {
  CharacterRarities Rarity;
  const char *Sound, *Effect;
};
constexpr Look Looks[] = {{CharacterRarities::R, AudioSoundEffectTypes::GachaRBioOpen, ""},
                          {CharacterRarities::Sr, AudioSoundEffectTypes::GachaSrBioOpen, "PowerUpBase5"},
                          {CharacterRarities::Ssr, AudioSoundEffectTypes::GachaSsrBioOpen, "PowerUpBase6"}};

IntroductionView::Row RowOf(const GachaAnimationBioArgs::ProfileRow& row) {
  switch (row.Type) {
    case ProfileRowTypes::School: return {"学校", "", row.Text};
    case ProfileRowTypes::Attribute: return {"属性", AcquireAttributeTextureKey(row.AssetId), row.Text};
    case ProfileRowTypes::CharacterType: return {"タイプ", LoadCharacterTypeTexture(row.AssetId), row.Text};
    case ProfileRowTypes::Role: return {"ロール", AcquireRoleTextureKey(row.AssetId), row.Text};
    default: return {"ポジション", "", row.Text};
  }
}

IntroductionView CardOf(const GachaAnimationBioArgs& student) {
  bool isSsr = student.Rarity == CharacterRarities::Ssr;
  IntroductionView card{
      .Step = IntroductionSteps::Card,
      .Name = student.Name,
      .SecondName = student.SecondName,
      .Rarity = static_cast<int>(student.Rarity),
      .RarityPicture = LoadRarityHorizontalTexture(EnumToAssetId::From(student.Rarity)),
      .TeamLogo = LoadTeamLogoTexture(student.TeamLogoAssetId),
      .Figure = (isSsr ? AcquireBackgoundCharacterSpineKey : AcquireCharacterStandSpineKey)(student.SpineAssetId),
      .IsNew = student.IsNew};
  for (auto& row : student.Rows) card.Rows.push_back(RowOf(row));
  if (auto& cards = student.StyleCardAcquirement) {
    card.StyleCardText = "<size=36>×</size>" + ToUiString(cards->Count);
    card.StyleCard = {cards->IconArgs};
  }
  return card;
}

// Has to choose by the same rule as CardOf, or the card would ask for another kind of figure than
// the one loaded.
Task<> PreloadCard(ISpineAssetProvider& figures, const GachaAnimationBioArgs& student) {
  bool isSsr = student.Rarity == CharacterRarities::Ssr;
  return figures.Preload(isSsr ? FigureKinds::Background : FigureKinds::Adventure, student.SpineAssetId);
}

/// Waits for the end of her entrance. Some students lack a last movement.
Task<> EndLater(OneShot<> entrance) {
  // Completes the copy it was given, not the member, so it can only end the entrance it was
  // started for.
  co_await Delay(LongestEntrance);
  entrance.Complete();
}

}  // namespace

Task<> PreloadFigures(ISpineAssetProvider& figures, GachaAnimationBioArgs student, std::optional<BioIntroArgs> intro) {
  if (intro) co_await figures.PreloadBattleExtraSkillMecanim(intro->AssetId);
  co_await PreloadCard(figures, student);
}

Task<bool> Introduction::Await(Task<> figure) {
  // A figure that is there already leaves View alone, so the waiting step doesn't flash up.
  if (figure.IsDone()) co_return true;
  over.Renew();
  AtEnd leave([this] { Leave(); });
  View = IntroductionView{.Step = IntroductionSteps::OnHerWay};
  co_await Until([&, touched = over] { return figure.IsDone() || touched.IsCompleted(); });
  co_return figure.IsDone();
}

Task<> Introduction::Enter(BioIntroArgs student) {
  // A touch while she is still loading leaves out the entrance; her card can still follow.
  if (!co_await Await(figures.PreloadBattleExtraSkillMecanim(student.AssetId))) co_return;
  over.Renew();
  // Copies share their completion. This one stays with this entrance when "over" is renewed, so a
  // late end of the animation can't close the card that follows.
  auto ends = over;
  View = IntroductionView{
      .Step = IntroductionSteps::Entrance, .Name = student.Name, .SecondName = student.SecondName, .Rarity = 5};
  // The transition below replaces the background, so whoever listens to ReactiveBackground is told
  // again once the entrance is over, whichever way it ends.
  AtEnd leave([&] {
    Leave();
    if (student.ReactiveBackground) student.ReactiveBackground->Notify();
  });

  background
      .TransitionTo({.Type = BackgroundTypes::ExtraSkillSpine,
                     .Key = student.AssetId,
                     .OnEndAction = [ends]() mutable { ends.Complete(); }})
      .Forget();
  audio.PlayCharacterVoice(student.AssetId, CharacterBattleVoiceTypes::EXSkill).Forget();
  greeting.Run([&] { return EndLater(ends); }).Forget();
  co_await ends;
}

Task<> Introduction::ShowCard(GachaAnimationBioArgs student, CardOptions options) {
  // The answer isn't needed: after a touch the card is shown even if her figure is still loading.
  co_await Await(PreloadCard(figures, student));
  // The touch that ended the waiting has completed "over"; without a new one the card would close
  // at once.
  over.Renew();
  auto ends = over;
  auto card = CardOf(student);
  card.HasSkip = options.HasSkip;
  View = std::move(card);
  appearedAt = Loop::Main().Time() + FadeIn;
  AtEnd leave([this] {
    audio.StopVoice();
    Leave();
  });
  greeting.Run([&] { return Greet(student, options.HasEffect); }).Forget();
  co_await ends;
}

/// First what is seen, then what she says.
Task<> Introduction::Greet(GachaAnimationBioArgs student, bool hasEffect) {
  constexpr double UntilEffect = 0.1, UntilVoice = 0.3;
  co_await Delay(UntilEffect);
  auto look = std::ranges::find(Looks, student.Rarity, &Look::Rarity);
  if (hasEffect && look != std::end(Looks)) {
    // An R card has no effect, only its sound. Without hasEffect both are left out, and the voice
    // still comes, 0.4 seconds after the start.
    if (*look->Effect) View.Update([&](auto& card) { card.Effect = AcquireAnimationAssetKey(look->Effect); });
    Sound::Cues()(look->Sound);
  }
  co_await Delay(UntilVoice);
  co_await audio.PlayCharacterVoice(student.SpineAssetId, CharacterSystemVoiceTypes::Introduction);
}

void Introduction::Leave() {
  // Comes first, so that a greeting still waiting can't write its effect into the emptied View.
  greeting.Stop();
  View = IntroductionView();
}

void Introduction::Touch() {
  if (View->Step == IntroductionSteps::Entrance) {
    audio.StopVoice();
  } else if (View->Step == IntroductionSteps::Card && Loop::Main().Time() < appearedAt) {
    // For a card shown at 10.0 seconds, appearedAt is 10.5: a touch at 10.2 ends up here, and the
    // next one closes the card, even at 10.3.
    appearedAt = 0;
    return View.Update([](auto& card) { card.IsAtOnce = true; });
  }
  over.Complete();
}

void Introduction::Skip() {
  // Stays set after this card. Whoever shows several students reads it and sets it back.
  HidesKnown = true;
  appearedAt = 0;
  over.Complete();
}
