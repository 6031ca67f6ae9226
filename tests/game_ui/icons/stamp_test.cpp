/*
 * Checks that the check mark's stamp animation and its sound play once for an icon. The test loads
 * a small QML view with the icon as its model, lets time pass and reads the mark's scale and the
 * recorded sounds.
 */
#include "base/convert.h"
#include "engine/templates.h"
#include "engine/view_model.h"
#include "game_ui/icons/icon_args.h"
#include "tests/game_ui/fixture/screen_test.h"

using StampTest = ScreenTest;

TEST_F(StampTest, ACheckMarkIsStampedOnceHoweverOftenItsIconIsDrawn) {
  IconArgs icon{.MainArgs = IconExtraItemArgs{.ExtraItemType = ExtraItemTypes::Money},
                .OverlayArgs = {.Flags = IconOverlayFlags::GrayOut | IconOverlayFlags::CheckMark,
                                .PlayCheckMarkAnimation = true}};
  auto view = Templates::MakeFile("tests/game_ui/icons/Reward.qml", engine.Canvas(), true,
                                  Value::Object{{"Icon", ToValue(icon)}});
  auto mark = view.Find("checkMark");
  Pass(0.1);
  // The mark starts large and shrinks to its normal size of 1.
  EXPECT_GT(mark.Get("scale").AsNumber(), 2);
  Pass();
  EXPECT_EQ(mark.Get("scale").AsNumber(), 1);
  EXPECT_THAT(Sounds, testing::ElementsAre("stamp"));

  // Publishes an equal icon again, as a redraw would. The list must still hold one sound.
  view.Get<ViewModel>()->Publish("Icon", ToValue(icon));
  Pass();
  EXPECT_THAT(Sounds, testing::ElementsAre("stamp"));
}
