/*
 * Shows one style of a student and lets the player try her voices, faces and touch reactions. The
 * controller builds its lists from the master tables and marks what is chosen, then fires Says,
 * Face or Tapped; the component listens and drives figures and audio. For a touch, the component
 * finds the place under the pointer and asks the controller for the lines that belong to it. Show
 * has to run before the other calls, as it fills the lists, the scenes and the pointer to the
 * page's args.
 */
#include "game_ui/character/character_illust_viewer.h"

#include <algorithm>
#include <cmath>
#include <map>

#include <fmt/format.h>

#include "api/records/character.h"
#include "api/records/home.h"
#include "api/store/memory_db.h"
#include "assets/figures/figure_view.h"
#include "assets/textures.h"
#include "base/loop.h"
#include "base/random.h"
#include "base/text_format.h"
#include "engine/engine.h"
#include "game_ui/kit/notices.h"
#include "game_ui/page/page.h"
#include "game_ui/services/asset_id_service.h"
#include "game_ui/services/home_speech_service.h"

namespace {

using Categories = CharacterIllustViewerCategoryTypes;

/// A line that she can say, or a face that she can make.
struct ViewerCell {
  i64 Id{};
  std::string Name, LockText, VoiceKey;
  bool IsLocked = false, IsSelected = false;
  i32 UnlockAffectionLevel{};
  CharacterEmotionTypes Emotion{};
  FIELDS(Name, LockText, IsLocked, IsSelected)
};

struct ViewerModel {
  std::string StandingKey, StyleKey, StandingIcon, StyleIcon;
  bool ExistsStyle = false;
  FIELDS(StandingKey, StyleKey, StandingIcon, StyleIcon, ExistsStyle)
};

/// A movement of the student, and what she says to it.
struct StyleLine {
  MecanimTriggers Trigger{};
  std::string VoiceKey;
};

class IllustViewerController : public PageController {
  IHomeSpeechService& speeches = Given();

 public:
  void Show(CharacterIllustViewerArgs& args) {
    kept = &args;
    auto style = db.CharactersMaster[args.CharacterMasterId];
    // Null when the player doesn't own this style; every cell is then locked, whatever level it
    // asks for.
    auto student = db.Characters.Naming(ref<CharacterMaster>(style->Id)).First();
    bool isRare = style->DefaultRarity >= CharacterRarities::Ssr;
    auto stand = StandAssetIdOf(*style);
    Model = ViewerModel{.StandingKey = AcquireCharacterStandSpineKey(stand),
                        .StyleKey = isRare ? AcquireBackgoundCharacterSpineKey(style->AssetId) : "",
                        .StandingIcon = LoadCharacterSquareIllustTexture(stand),
                        .StyleIcon = LoadCharacterSquareIllustTexture(style->AssetId),
                        .ExistsStyle = isRare};
    // An empty asset id gives an empty key, which Speak takes as nothing to say.
    auto voice = [&](CharacterVoiceCategories category, const std::string& line) {
      if (line.empty()) return std::string();
      auto who = std::to_string(style->Id);
      return category == CharacterVoiceCategories::BattleVoice ? AcquireCharacterBattleVoiceKey(who, line)
                                                               : AcquireCharacterSystemVoiceKey(who, line);
    };
    auto cellOf = [&](auto& row) {
      i32 least = *row.UnlockAffectionLevel;
      bool isLocked = !student || student->AffectionLevel < least;
      return ViewerCell{.Id = row.Id,
                        .Name = row.Name,
                        .LockText = isLocked ? fmt::format("親愛度{}で解放", least) : "",
                        .IsLocked = isLocked,
                        .UnlockAffectionLevel = least};
    };
    auto inOrder = [](std::vector<ViewerCell> cells) {
      // Sorts by level first and by id among equals: (1, 7), (5, 2), (5, 4). PlayVoice and
      // SelectEmotion take indexes into this order.
      std::ranges::stable_sort(cells, {}, [](auto& cell) { return std::pair(cell.UnlockAffectionLevel, cell.Id); });
      return cells;
    };
    std::vector<ViewerCell> lines, faces;
    for (auto row : db.CharacterVoicesMaster) {
      // The table isn't filtered by student: the same rows serve for each style, and the style's
      // id in the key tells the recordings apart. The EX skill line is left out for a style below
      // Ssr.
      if (row->Type == CharacterVoiceTypes::EXSkill && !isRare) continue;
      lines.push_back(cellOf(*row));
      lines.back().VoiceKey = voice(row->Category, row->AssetId);
    }
    for (auto row : db.CharacterEmotionsMaster) {
      faces.push_back(cellOf(*row));
      faces.back().Emotion = row->Type;
    }
    Voices = inOrder(std::move(lines));
    Emotions = inOrder(std::move(faces));

    scenes.clear();
    for (auto speech : db.HomeSpeechesMaster) {
      if (!speeches.IsValidSpeech(*speech, style->Id, HomeBackgroundTypes::CharacterAnimation)) continue;
      auto trigger = speeches.GenerateTriggerFromHomeSpeechTypes(speech->Type);
      // The first valid speech of a type wins, as try_emplace leaves an existing entry alone. Its
      // two voices become two lines: the first with the type's own movement, or idling where it
      // has none, the second idling.
      scenes.try_emplace(speech->Type,
                         std::vector<StyleLine>{{trigger.value_or(MecanimTriggers::IdlingLoop),
                                                 voice(CharacterVoiceCategories::SyctemVoice, speech->VoiceAssetId1)},
                                                {MecanimTriggers::IdlingLoop,
                                                 voice(CharacterVoiceCategories::SyctemVoice, speech->VoiceAssetId2)}});
    }
    Category = args.Category;
    List = args.List;
    Face(CharacterEmotionTypes::Normal);
    SwitchToFullScreen(IsFullScreen.Value());
  }

  void SwitchToFullScreen(bool on) {
    using enum HeaderFlags;
    IsFullScreen = on;
    Stand({.Background = BuiltIn(BuiltInBackgroundTypes::Lobby),
           .Header = on ? HeaderArgs()
                        : HeaderArgs{.EnableFlags = Title | Money | Gem | Menu, .TitleText = "キャラクタービュー"}});
  }
  // Written back into the args as well, so that a later Show with the same args opens on the
  // category picked last.
  void PickCategory(ByName<Categories> category) { Category = kept->Category = category; }
  void PickList(ByName<StandingViewCategoryTypes> list) { List = kept->List = list; }

  void PlayVoice(std::size_t index) {
    if (index >= Voices->size()) return;
    auto& cell = Voices->at(index);
    if (cell.IsLocked) {
      return toast.ThrowWarning(
          fmt::format("生徒の親愛度を{}にすることでボイスが解放されます", cell.UnlockAffectionLevel));
    }
    Mark(Voices, index);
    Says(Voices->at(index).VoiceKey);
  }
  void SelectEmotion(std::size_t index) {
    if (index >= Emotions->size()) return;
    auto& cell = Emotions->at(index);
    if (cell.IsLocked) {
      return toast.ThrowWarning(
          fmt::format("生徒の親愛度を{}にすることで表情が解放されます", cell.UnlockAffectionLevel));
    }
    Mark(Emotions, index);
    Face(Emotions->at(index).Emotion);
  }
  void TapStyle() { Tapped(); }

  /// What she does when one of her three places is touched, or none of them: 0.
  std::vector<StyleLine> LinesAt(int place) const {
    using enum HomeSpeechTypes;
    // The index is the place minus one, so place 2 reads AnimationSpeech2. Place 0, or a place
    // without lines, falls back to a randomly picked entry, then to the first scene of the map,
    // and to an empty list when there are no scenes.
    constexpr HomeSpeechTypes Places[] = {AnimationSpeech1, AnimationSpeech2, AnimationSpeech3};
    auto found = place ? scenes.find(Places[place - 1]) : scenes.end();
    if (found == scenes.end()) found = scenes.find(Places[Random::Index(2)]);
    if (found == scenes.end()) found = scenes.begin();
    return found == scenes.end() ? std::vector<StyleLine>() : found->second;
  }

  Signal<std::string> Says;
  Signal<CharacterEmotionTypes> Face;
  Signal<> Tapped;

  Property<ViewerModel> Model;
  Property<ByName<Categories>> Category;
  Property<ByName<StandingViewCategoryTypes>> List;
  Property<bool> IsFullScreen;
  Property<std::vector<ViewerCell>> Voices, Emotions;
  FIELDS(Model, Category, List, IsFullScreen, Voices, Emotions)
  CHANGES(SwitchToFullScreen, PickCategory, PickList, PlayVoice, SelectEmotion, TapStyle)

 private:
  static void Mark(Property<std::vector<ViewerCell>>& cells, std::size_t chosen) {
    cells.Update([chosen](auto& rows) {
      for (std::size_t i = 0; i < rows.size(); ++i) rows[i].IsSelected = i == chosen;
    });
  }
  // Not owned: the args must outlive the picks that write through it. Null until Show has run.
  CharacterIllustViewerArgs* kept{};
  std::map<HomeSpeechTypes, std::vector<StyleLine>> scenes;
};

struct IllustViewerComponent : PageComponent<IllustViewerController, CharacterIllustViewerArgs> {
  FigureView *standing, *style;
  FIELDS(standing, style)

  Task<bool> ProcessOnCreate(std::shared_ptr<CharacterIllustViewerArgs> args) override {
    auto& controller = GetController();
    // Listeners are in place before the base gets the args, so that a signal fired while it
    // creates the page isn't lost.
    controller.Says.Subscribe(
        bindings, [this](const std::string& key) { speaking.Run([this, key] { return Speak(key); }).Forget(); });
    controller.Face.Subscribe(bindings, [this](CharacterEmotionTypes emotion) { Show(emotion).Forget(); });
    controller.Tapped.Subscribe(bindings, [this] { performing.Run([this] { return Perform(); }).Forget(); });
    return PageComponent::ProcessOnCreate(std::move(args));
  }
  Task<> ProcessOnSuspend() override {
    speaking.Stop();
    performing.Stop();
    around.audio->StopVoice();
    co_return;
  }

 private:
  Task<> Show(CharacterEmotionTypes emotion) {
    // The clamp below shifts the emotion down by one and holds it within 0 to 8: emotion 4 gives
    // face 3, while 0 and 1 both give face 0.
    auto* body = co_await standing->Body();
    // The first emotion is no face of its own.
    if (body) body->SetTriggerWithAdditionalActions(static_cast<FaceStates>(std::clamp(int(emotion) - 1, 0, 8)));
  }

  /// The mouth follows the voice. Nobody waits for one that isn't there.
  Task<> Speak(std::string key) {
    // An empty key leaves before StopVoice, so it doesn't itself silence what is playing.
    if (key.empty()) co_return;
    around.audio->StopVoice();
    auto* body = co_await standing->Body();
    auto voice = co_await around.audio->StartSyncVoice(key);
    if (!voice.Loudness) co_return;
    auto* mouth = body ? body->Owner().Get<LipSyncAnimator>() : nullptr;
    if (mouth) mouth->Apply(voice.Loudness);
    // Keeps the task running until the voice ends; Perform relies on that when it waits for
    // speaking to finish.
    co_await around.audio->WaitWhilePlaying(voice.Source);
  }

  /// A second touch of the same place goes on with what comes next there.
  Task<> Perform() {
    auto* body = co_await style->Body();
    if (!body) co_return;
    auto place = PlaceUnder(*body, Engine::Main().Pointer().Position);
    auto lines = GetController().LinesAt(place);
    if (place != std::exchange(lastPlace, place) || next >= lines.size()) next = 0;
    while (next < lines.size()) {
      auto line = lines[next++];
      body->SetTrigger(line.Trigger);
      speaking.Run([this, line] { return Speak(line.VoiceKey); }).Forget();
      // Gives the trigger a frame to change the state; otherwise a loop from before could pass the
      // next check at once.
      co_await NextFrame();
      co_await Until([body] { return body->CurrentStateLoops(); });
      co_await Until([this] { return !speaking.IsRunning(); });
    }
    next = 0;
  }
  /// 1 to 3, or none of them: 0.
  static int PlaceUnder(MecanimController& body, Vec2 pointer) {
    for (int place = 1; place <= 3; ++place) {
      auto suffix = "_" + std::to_string(place);
      auto center =
          body.GetBoneFollowersPosition(MecanimController::TapPointCenterBoneFollowerKey, "tap_point_c" + suffix);
      auto edge =
          body.GetBoneFollowersPosition(MecanimController::TapPointRadiusBoneFollowerKey, "tap_point_r" + suffix);
      if (!center || !edge) continue;
      auto far = [&](Vec2 point) { return std::hypot(point.X - center->X, point.Y - center->Y); };
      // The distance from the centre to the edge bone is the radius. With the centre at (100, 100)
      // and the edge at (130, 140) it is 50, so a touch at (130, 130), some 42 away, counts. Where
      // areas overlap, the lower number wins.
      if (far(pointer) <= far(*edge)) return place;
    }
    return 0;
  }

  // speaking serves both the voice list and Perform, so a voice picked from the list during a
  // scene also holds up the scene's next line.
  Latest speaking, performing;
  int lastPlace = -1;
  std::size_t next = 0;
};

}  // namespace

void RegisterIllustViewer(Scope& root) {
  AddView<IllustViewerComponent>(root, "game_ui/character/CharacterIllustViewer.qml");
}
