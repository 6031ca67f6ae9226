#include "game_ui/episode/episode.h"

#include <algorithm>
#include <unordered_set>

#include "api/connection/api_client.h"
#include "api/endpoints/story.h"
#include "api/records/by_name.h"
#include "api/records/character.h"
#include "api/records/story.h"
#include "api/store/lost_answers.h"
#include "api/store/memory_db.h"
#include "assets/keys.h"
#include "game_ui/episode/shelves.h"
#include "game_ui/kit/failure.h"
#include "game_ui/kit/notices.h"
#include "game_ui/kit/text_modal.h"
#include "game_ui/page/page.h"
#include "game_ui/services/episode_service.h"
#include "game_ui/services/location_service.h"
#include "game_ui/students/character_top.h"
#include "ui_framework/published_list.h"

using enum EpisodeTypes;

namespace {

struct Shelf {
  EpisodeTypes Type{};
  std::string Text, Icon, Badge;
  FIELDS(Text, Icon, Badge)
};
const std::vector<Shelf> Shelves{
    {Main, "メイン", "book"}, {Event, "イベント", "flag"}, {Character, "生徒", "user"}, {Memory, "メモリー", "image"}};

std::string LockedStory(const std::string& condition) {
  return "<size=36><align=center>シナリオが開放されていません。\n<size=50>" + condition +
         "\n<size=36><line-height=20>することで、シナリオが解放されます。";
}

/// All stories that the player has met, to be read again.
class EpisodeController : public PageController {
  IApiClient& api = Given();
  IEpisodeService& episodes = Given();
  LostAnswers lost;
  EpisodeShelves shelves;

 public:
  EpisodeController() {
    StudentFilter.Changed.Subscribe(disposables, [this] { ShowStudents(); });
    MemoryFilter.Changed.Subscribe(disposables, [this] { ShowMemories(); });
  }

  void Show(EpisodeLibraryArgs& args) {
    using enum HeaderFlags;
    Stand({.Music = music.GetHomeBgmArgs(),
           .Background = BuiltIn(BuiltInBackgroundTypes::Lobby),
           .Header = HeaderArgs{.EnableFlags = Title | Money | Gem | Menu | Footer,
                                .TitleText = "エピソード",
                                .AtPresent = FooterButtonFlags::Episode,
                                .GameGuideType = GameGuideTypes::MainEpisode}});
    StudentFilter.Restore(args.StudentTools);
    MemoryFilter.Restore(args.MemoryTools);
    // What somebody came for. From then on the player's own search counts.
    auto name = std::exchange(args.CharacterName, "");
    auto memory = std::exchange(args.MemoryName, "");
    if (name.empty()) name = memory;
    if (!name.empty()) StudentFilter.ApplyInputFilter(name);
    if (args.Type == EpisodeTypes::None) args.Type = name.empty() ? Main : Character;
    kept = &args.Type;

    auto ids = episodes.GroupEpisodeOrChapterMasterIdByEpisodeType();
    studentIds = std::move(ids[Character]);
    memoryIds = std::move(ids[Memory]);
    students = shelves.CharacterEpisodes(studentIds);
    memories = shelves.MemoryEpisodes(memoryIds);
    Chapters = shelves.MainChapters();
    Events = shelves.EventChapters(ids[EpisodeTypes::Event]);
    ShowStudents();
    ShowMemories();
    auto* part = Find(*Chapters, Part->Id);  // the player comes back to where they were
    if ((!part || !part->Viewable) && !Chapters->empty()) part = &Chapters->front();
    Part = part ? shelves.PanelOf(part->Id) : MainChapterPanel();
    ShowBadges();
    Open(*kept);
  }

  void Pick(std::size_t shelf) { Open(*kept = Shelves.at(shelf).Type); }

  // ---- What the player reads

  void SelectChapter(i64 group) {
    auto cell = Find(*Chapters, group);
    if (!cell) return;
    if (!cell->Viewable) return toast.ThrowWarning(cell->UnlockCondition);
    Part = shelves.PanelOf(group);
  }
  Task<> MoveToChapter(std::size_t index) {
    if (index >= Part->Chapters.size()) co_return;
    auto chapter = Part->Chapters[index];
    if (chapter.IsLock) co_return toast.ThrowWarning(chapter.UnlockDescription);
    co_await MoveTo(navigator, MainChapterArgs{.ChapterId = chapter.ChapterMasterId});
  }
  Task<> SelectEvent(i64 chapter) {
    auto cell = Find(Events.Value(), chapter);
    if (!cell) co_return;
    if (!cell->Viewable) co_return toast.ThrowWarning(cell->LockMessage);
    co_await MoveTo(navigator, EventChapterArgs{.ChapterId = chapter, .EventGroupMasterId = cell->EventGroupMasterId});
  }
  Task<> SelectStudent(i64 episode) {
    auto cell = Find(students, episode);
    if (!cell) co_return;
    if (*IsFavoriteMode) co_return co_await SwitchFavorite(*cell);
    if (cell->Viewable) co_await episodes.MoveToFirstScene(episode);
    else if (!cell->HasCharacter) toast.ThrowWarning(cell->LockMessage);
    else if (co_await Ask(navigator, LockedStory(cell->LockMessage), {.Ok = "親愛度へ"}))
      co_await MoveToAffection(episode);
  }
  Task<> SelectMemory(i64 episode) {
    auto cell = Find(memories, episode);
    if (!cell) co_return;
    if (!cell->Viewable) co_return toast.ThrowWarning(cell->LockMessage);
    co_await episodes.MoveToFirstScene(episode);
  }
  /// As long as it is on, a touch marks a story instead of opening it.
  void ChangeFavoriteMode() { IsFavoriteMode = !*IsFavoriteMode; }

  Property<std::vector<Shelf>> Tabs;
  Property<int> Current;
  Property<ByName<EpisodeTypes>> Shown;
  Property<std::string> StockCount;  // how many of the shelf's stories can be read
  Property<std::vector<EpisodeCell>> Chapters;
  Property<MainChapterPanel> Part;  // of the main story
  PublishedList<EpisodeCell> Events, Students, Memories;
  Property<bool> IsFavoriteMode;
  SortFilterBarOf<CharacterEpisodeFilterModel> StudentFilter{CharacterEpisodeSortFilter, CharacterEpisodeBar(), Given(),
                                                             Given()};
  SortFilterBarOf<MemoryEpisodeFilterViewModel> MemoryFilter{MemoryEpisodeSortFilter, MemoryEpisodeBar(), Given(),
                                                             Given()};
  FIELDS(Tabs, Current, Shown, StockCount, Chapters, Part, Events, Students, Memories, IsFavoriteMode, StudentFilter,
         MemoryFilter)
  ACTIONS(MoveToChapter, SelectEvent, SelectStudent, SelectMemory)
  CHANGES(Pick, SelectChapter, ChangeFavoriteMode)

 private:
  static const EpisodeCell* Find(const std::vector<EpisodeCell>& cells, i64 id) {
    auto found = std::ranges::find(cells, id, &EpisodeCell::Id);
    return found == cells.end() ? nullptr : &*found;
  }

  void Open(EpisodeTypes type) {
    auto count = [](auto& cells) {
      return std::to_string(std::ranges::count_if(cells, &EpisodeCell::Viewable)) + "/" + std::to_string(cells.size());
    };
    StockCount = type == Character ? count(students) : type == Memory ? count(memories) : "";
    Current = int(std::ranges::find(Shelves, type, &Shelf::Type) - Shelves.begin());
    Shown = type;
  }
  void ShowBadges() {
    auto rows = Shelves;
    auto row = rows.begin();
    for (const auto* cells : {&*Chapters, &Events.Value(), &std::as_const(students), &std::as_const(memories)}) {
      if (std::ranges::any_of(*cells, &EpisodeCell::HasUnreadBadge)) row->Badge = "•";
      ++row;
    }
    Tabs = std::move(rows);
  }

  /// The search decides what is shown, not in which order.
  static std::vector<EpisodeCell> Among(const std::vector<EpisodeCell>& cells, const auto& models) {
    std::unordered_set<i64> wanted;
    for (auto& model : models) wanted.insert(model.EpisodeMaster->Id);
    std::vector<EpisodeCell> found;
    std::ranges::copy_if(cells, std::back_inserter(found), [&](auto& cell) { return wanted.contains(cell.Id); });
    return found;
  }
  void ShowStudents() { Students = Among(students, StudentFilter.Acquire(shelves.CharacterModels(studentIds))); }
  void ShowMemories() { Memories = Among(memories, MemoryFilter.Acquire(shelves.MemoryModels(memoryIds))); }

  bool IsFavorite(i64 episode) const {
    auto mark = db.FavoriteEpisodes.Naming(ref<EpisodeMaster>(episode)).First();
    return mark && mark->IsFavorite;
  }
  Task<> SwitchFavorite(EpisodeCell cell) {
    if (!cell.Viewable) co_return;
    auto answer = co_await lost.Send([&] { return api(PostApiEpisodesSwitchFavorite, cell.Id); },
                                     [&] { return IsFavorite(cell.Id) != cell.IsFavorite; });
    if (!IsLost(answer) && HasFailed(toast, answer)) co_return;
    cell.IsFavorite = IsFavorite(cell.Id);
    std::ranges::replace_if(students, [&](auto& other) { return other.Id == cell.Id; }, cell);
    Students.Refresh(cell);
  }
  Task<> MoveToAffection(i64 episode) {
    auto student = ClosestStyle(db, *db.EpisodesMaster[episode]->CharacterMasterId);
    co_await MoveTo(navigator, AffectionArgs{.CharacterId = student->Id,
                                             .OrderedCharacterIds = shelves.CharactersWithLockedEpisodes(studentIds)});
  }

  EpisodeTypes* kept{};  // the shelf, in the arguments of the screen
  std::vector<i64> studentIds, memoryIds;
  std::vector<EpisodeCell> students, memories;  // all of them
};

// ---- The episodes of one chapter

struct ChapterModel {
  std::string Title, SubTitle;
  FIELDS(Title, SubTitle)
};

class ChapterController : public PageController {
  IEpisodeService& episodes = Given();
  EpisodeShelves shelves;

 public:
  void Show(const MainChapterArgs& args) { Show(args.ChapterId, {}, GameGuideTypes::MainEpisode); }
  void Show(const EventChapterArgs& args) {
    Show(args.ChapterId, args.EventGroupMasterId, GameGuideTypes::EventEpisode);
  }
  /// A closed one says on itself what opens it.
  Task<> Select(std::size_t index) {
    if (index < Episodes->size() && Episodes->at(index).Viewable) {
      co_await episodes.MoveToFirstScene(Episodes->at(index).Id);
    }
  }

  Property<ChapterModel> Model;
  Property<std::vector<EpisodeCell>> Episodes;
  FIELDS(Model, Episodes)
  ACTIONS(Select)

 private:
  void Show(i64 id, opt<i64> eventGroup, GameGuideTypes help) {
    using enum HeaderFlags;
    auto chapter = db.ChaptersMaster[id];
    Stand({.Music = music.GetHomeBgmArgs(),
           .Background = Scenery(AcquireMainChapterBackgroundAssetKey(chapter->AssetId)),
           .Header = HeaderArgs{
               .EnableFlags = Title | Money | Gem | Menu, .TitleText = "エピソード", .GameGuideType = help}});
    Model = ChapterModel{.Title = chapter->Title, .SubTitle = chapter->SubTitle};
    Episodes = shelves.EpisodesOf(id, eventGroup);
  }
};

}  // namespace

void RegisterEpisode(Scope& root) {
  AddPage<EpisodeController, EpisodeLibraryArgs>(root, "game_ui/episode/Episode.qml");
  AddPage<ChapterController, MainChapterArgs>(root, "game_ui/episode/Chapter.qml", {.ChapterId = 1});
  AddPage<ChapterController, EventChapterArgs>(root, "game_ui/episode/Chapter.qml",
                                               {.ChapterId = 221, .EventGroupMasterId = 2});
  RegisterVoiceSetting(root);
}
