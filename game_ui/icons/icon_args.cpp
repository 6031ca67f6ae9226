/*
 * Defines how the icon variant is built, copied, moved and destroyed. Each converting constructor
 * selects the alternative of its argument's type, and the index of that alternative is what
 * IconArgs::Type casts to IconTypes: IconItemArgs sits at index 2, which is Item. A default one
 * holds monostate at index 0, which is None.
 */
#include "game_ui/icons/icon_args.h"

IconMainArgs::IconMainArgs() = default;
IconMainArgs::IconMainArgs(IconCharacterArgs args) : variant(std::move(args)) {}
IconMainArgs::IconMainArgs(IconItemArgs args) : variant(std::move(args)) {}
IconMainArgs::IconMainArgs(IconMemoryArgs args) : variant(std::move(args)) {}
IconMainArgs::IconMainArgs(IconAvatarArgs args) : variant(std::move(args)) {}
IconMainArgs::IconMainArgs(IconExtraItemArgs args) : variant(std::move(args)) {}
IconMainArgs::IconMainArgs(IconAttributeArgs args) : variant(args) {}
IconMainArgs::IconMainArgs(IconSkillArgs args) : variant(args) {}
IconMainArgs::IconMainArgs(IconEpisodeArgs args) : variant(std::move(args)) {}
IconMainArgs::IconMainArgs(IconEmptyArgs args) : variant(args) {}
IconMainArgs::IconMainArgs(IconExtraSkillArgs args) : variant(std::move(args)) {}
IconMainArgs::IconMainArgs(IconModuleArgs args) : variant(std::move(args)) {}
IconMainArgs::IconMainArgs(IconSoundTrackArgs args) : variant(std::move(args)) {}

IconMainArgs::IconMainArgs(const IconMainArgs& other) = default;
// Being noexcept lets a growing std::vector move such values instead of copying their strings.
IconMainArgs::IconMainArgs(IconMainArgs&& other) noexcept = default;
IconMainArgs& IconMainArgs::operator=(const IconMainArgs& other) = default;
IconMainArgs& IconMainArgs::operator=(IconMainArgs&& other) noexcept = default;
IconMainArgs::~IconMainArgs() = default;
