/*
 * Turns chat records into the cells that the chat's window shows. A message becomes a ChatCell
 * through CellOf, and a friend's profile becomes a ChatRoomCell through RoomOf. Both functions
 * only build a new value from their arguments and keep no state, so a change in a record needs a
 * new cell.
 */
#pragma once

#include <string>

#include "api/records/by_name.h"
#include "api/records/chat.h"
#include "api/records/player.h"
#include "assets/textures.h"
#include "game_ui/icons/avatar_icon.h"
#include "game_ui/services/chat_args.h"
#include "game_ui/sorting/social_sort_filter.h"

// What the chat's window shows.

ENUMERATION(ChatCellTypes, Info, Player, OtherUser)

struct ChatCell {
  std::string MessageId{};
  ByName<ChatCellTypes> Type{};
  PlayerText Name{}, Content{};
  std::string Stamp{};
  IconArgs Icon{};
  FIELDS(MessageId, Type, Name, Content, Stamp, Icon)
};

/// A friend's room.
struct ChatRoomCell {
  std::string UserCode{}, ChannelId{}, UserName{};  // the name is what is searched for
  PlayerText Name{};
  bool HasBadge = false;
  IconArgs Icon{};
  Instant LastMessageAt{};
  ChatRoomTypes RoomType{};
  FIELDS(UserCode, Name, HasBadge, Icon)
};

// Badge is text, so an empty string is the state without one.
struct ChatCategory {
  std::string Text, Badge;
  bool IsLocked = false;
  FIELDS(Text, Badge, IsLocked)
};

/// Where the player reads and writes. In the list of friends there is no channel.
struct ChatChannel {
  ByName<ChatCategoryTypes> Type{};
  std::string ChannelId{};
  PlayerText UserName{};
  FIELDS(Type, ChannelId, UserName)
};

// A message without a sender is Info whatever isOwn says, because that test comes first. A message
// without a stamp gets an empty Stamp.
inline ChatCell CellOf(const ChatMessage& message, bool isOwn) {
  return {.MessageId = std::string(message.MessageId),
          .Type = message.SenderCode.empty() ? ChatCellTypes::Info
                  : isOwn                    ? ChatCellTypes::Player
                                             : ChatCellTypes::OtherUser,
          .Name = message.SenderName,
          .Content = message.Content,
          .Stamp = message.StampId ? AcquireStampKey(std::to_string(*message.StampId)) : "",
          .Icon = AvatarIconArgsFactory::CreateFrom(message).Args};
}
// LastMessageAt is not set here and keeps its default, so a caller who orders rooms by time has to
// fill it in.
inline ChatRoomCell RoomOf(const UserProfile& profile, bool hasMessage, bool hasBadge) {
  return {.UserCode = std::string(profile.UserCode),
          .ChannelId = std::string(profile.ChatChannelId),
          .UserName = profile.UserName.Raw(),
          .Name = profile.UserName,
          .HasBadge = hasBadge,
          .Icon = AvatarIconArgsFactory::CreateFrom(profile).Args,
          .RoomType = hasMessage ? ChatRoomTypes::Participated : ChatRoomTypes::None};
}
