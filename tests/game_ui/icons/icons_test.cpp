/*
 * Checks what is drawn for an icon and where its arguments come from. Generate turns IconArgs into
 * pictures, texts, frame and overlay, without needing a store. IconArgsFromThing and
 * AvatarIconArgsFactory sit one step before it and make such arguments from records, so several
 * tests run a record through both and look at the finished icon.
 */
#include <gmock/gmock.h>

#include "api/records/all.h"
#include "api/store/memory_db.h"
#include "game_ui/icons/avatar_icon.h"
#include "game_ui/icons/icon_args_from_thing.h"
#include "game_ui/icons/icon_layers.h"
#include "game_ui/services/item_service.h"

using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;
using enum IconOverlayFlags;

namespace {

// Matches one entry of the generated texts by its place and its text.
auto Says(std::string place, std::string text) {
  return Pair(place, testing::Field(&IconGeneratedArgs::PartText::Text, text));
}

// Lets a test give the main arguments alone. Passing on an IconArgs picks the other overload, so
// this doesn't call itself.
IconGeneratedArgs Generate(IconMainArgs thing) { return Generate(IconArgs{.MainArgs = std::move(thing)}); }

}  // namespace

TEST(Icon, ShowsTheFirstPartAtEachPlace) {
  // Level and combat power are both known, but they don't both appear: the level takes the lower
  // right.
  IconCharacterArgs student{.CharacterRarity = CharacterRarities::Sr, .Level = 12, .CombatPower = 9000};
  auto icon = Generate(student);
  EXPECT_THAT(icon.Pictures, ElementsAre(Pair("Rarity", "Local/Ui Textures/rarity_sr.png")));
  EXPECT_THAT(icon.Texts, ElementsAre(Says("LowerRightTextBeside", "<size=26>Lv.</size>\n12")));
  student.Level = 1;
  EXPECT_THAT(Generate(student).Texts, ElementsAre(Says("LowerRightTextBeside", "<size=26>Lv.</size>\n1")));

  // The same student with generated parts turned off loses the rarity picture as well as the
  // level.
  auto plain = Generate(IconArgs{.MainArgs = student, .DisableAutoGenerateParts = true});
  EXPECT_THAT(plain.Pictures, IsEmpty());
  EXPECT_THAT(plain.Texts, IsEmpty());
}

TEST(Icon, FitsTheStudentToItsShape) {
  // The tall shape takes its picture from ICV and the others from ICS. Two characters take ICV
  // even in a square.
  auto key = [](IllustShapeTypes shape, bool areTwo = false) {
    return Generate(
               IconArgs{.MainArgs = IconCharacterArgs{.MultipleCharacters = areTwo, .AssetId = "1"}, .Shape = shape})
        .Picture;
  };
  EXPECT_EQ(key(IllustShapeTypes::Size_188x188), "ICS/1");
  EXPECT_EQ(key(IllustShapeTypes::Size_300x144), "ICS/1");
  EXPECT_EQ(key(IllustShapeTypes::Size_180x512), "ICV/1");
  EXPECT_EQ(key(IllustShapeTypes::Size_188x188, true), "ICV/1");
}

TEST(Icon, OnlyTheRarestShimmer) {
  EXPECT_FALSE(Generate(IconCharacterArgs{.CharacterRarity = CharacterRarities::UrPlus}).HasHologram);
  EXPECT_TRUE(Generate(IconCharacterArgs{.CharacterRarity = CharacterRarities::Lr}).HasHologram);
}

TEST(Icon, ASkillTellsWhatElseItDoes) {
  using enum AdditionalSkillKindFlags;
  // Support is the skill's own kind and isn't repeated among the additional ones. The two that
  // remain fill the left and then the right place.
  auto icon = Generate(IconSkillArgs{.SkillType = SkillTypes::Active,
                                     .SkillKind = SkillKinds::Support,
                                     .AdditionalSkillKindFlag = Attack | Support | Recovery});
  EXPECT_THAT(icon.Pictures, ElementsAre(Pair("LeftKind", "Local/Ui Textures/skill_attack.png"),
                                         Pair("RightKind", "Local/Ui Textures/skill_recovery.png")));
}

TEST(Icon, AnUnknownThingIsDrawnPlainly) {
  // A value outside the known types still gets a background and its quantity.
  auto icon = Generate(IconExtraItemArgs{.ExtraItemType = ExtraItemTypes(99), .Quantity = 3});
  EXPECT_EQ(icon.Background, "Local/Ui Textures/icon_bg_r.png");
  EXPECT_THAT(icon.Texts, ElementsAre(Says("LowerRightText", "3")));
}

TEST(Icon, TellsWhyItCannotBeChosen) {
  struct Case {
    IconOverlayFlags flags;
    std::string text;
    bool isEdited;
    std::string shown;
  };
  // The first row names its type so that the list can be deduced from it. Edit and Select bring a
  // text of their own when grayed out, a given text goes before it, and Edit without graying shows
  // the mark instead.
  for (auto& [flags, text, isEdited, shown] : {Case{Edit | GrayOut, "", false, "編成中"},
                                               {Select | GrayOut, "", false, "選択中"},
                                               {Edit, "", true, ""},
                                               {Select | GrayOut, "設定中", false, "設定中"}}) {
    auto overlay = Generate(IconArgs{.OverlayArgs = {.Flags = flags, .Text = text}}).Overlay;
    EXPECT_EQ(overlay->Edit, isEdited) << shown;
    EXPECT_EQ(overlay->Text, shown);
  }
  // Without flags there is no overlay at all, so whoever draws the icon has to check before
  // reading it.
  EXPECT_FALSE(Generate(IconArgs{}).Overlay);
}

struct ThingIconTest : testing::Test {
  // The order matters: items refers to db and icons to both, and members are made from top to
  // bottom.
  IMemoryDB db;
  ItemService items{db};
  IconArgsFromThing icons{db, items};
};

TEST_F(ThingIconTest, ComesFromAnyRecordThatNamesAThing) {
  db.Update({ItemMaster{.Id = 5, .Rarity = ItemRarities::Sr, .Name = "ノート", .AssetId = "n"}});
  // Records name their fields differently, ThingType and ThingQuantity here but Type and Quantity
  // below, and From takes either.
  auto item = icons.From(RewardMaster{.ThingType = ThingTypes::Item, .ThingId = 5, .ThingQuantity = 3});
  EXPECT_EQ(item.Name, "ノート");
  EXPECT_EQ(item.Quantity, 3);
  EXPECT_EQ(std::get<IconItemArgs>(item.Args.MainArgs).AssetId, "n");

  auto paid = icons.From(ReceivedThing{.Type = ThingTypes::PaidGem, .Quantity = 300});
  EXPECT_EQ(paid.Name, "ジェム");
  // Paid gems look like free ones but for the word above their quantity.
  EXPECT_THAT(Generate(paid.Args).Texts, ElementsAre(Says("LowerRightText", "<line-height=108%>有償\n300")));

  // The order is type, quantity, id: one frame with the id 7.
  auto frame = icons.From({ThingTypes::ThumbnailFrame, 1, 7});
  EXPECT_EQ(*std::get<IconExtraItemArgs>(frame.Args.MainArgs).ThingId, 7);
  EXPECT_THAT(Generate(frame.Args).Texts, IsEmpty());
}

TEST_F(ThingIconTest, ACirclesIconIsItsOwnPicture) {
  db.Update({CircleThumbnailIconMaster{.Id = 3, .AssetId = "club"}});
  auto icon = icons.From({ThingTypes::CircleThumbnailIcon, 1, 3});
  EXPECT_EQ(icon.Name, "サークルアイコン");
  // Uses the arguments of an avatar, unlike the thumbnail frame above, which is an extra item.
  EXPECT_EQ(std::get<IconAvatarArgs>(icon.Args.MainArgs).IllustAssetId, "club");
}

TEST_F(ThingIconTest, MissionPointsLookLikeExperience) {
  auto points = icons.From({ThingTypes::MissionPoint, 20});
  auto icon = Generate(points.Args);
  EXPECT_EQ(points.Name, "ミッションポイント");
  EXPECT_EQ(icon.Picture, "TEII/exp");
  EXPECT_EQ(icon.Frame, "Local/Ui Textures/icon_frm_r.png");
}

TEST_F(ThingIconTest, AStudentGoesBeforeAMemoryInAnAvatar) {
  db.Update({CharacterMaster{.Id = 1, .AssetId = "100101"}, MemoryMaster{.Id = 2, .AssetId = "10001"},
             ThumbnailFrameMaster{.Id = 3, .AssetId = "f"}});
  auto both = AvatarIconArgsFactory::CreateFrom(
      UserProfile{.ThumbnailFrameMasterId = 3, .ThumbnailCharacterMasterId = 1, .ThumbnailMemoryMasterId = 2});
  // Student and memory are both set, and the student's picture is the one used.
  EXPECT_EQ(Generate(both.Args).Picture, "ICS/100101");
  auto neither = AvatarIconArgsFactory::CreateFrom(ChatMessage{.SenderThumbnailFrameMasterId = 3});
  // With neither, the id is 0 and a stock picture steps in, while the frame is still the sender's.
  EXPECT_EQ(neither.IllustMasterId, 0);
  EXPECT_EQ(Generate(neither.Args).Picture, "Local/Ui Textures/log_icon_player.png");
  EXPECT_EQ(Generate(neither.Args).Frame, "TPIF/f");
}
