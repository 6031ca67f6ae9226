/*
 * Gives chat rooms and friends their tables as templates over the row type, so a screen can pass
 * its own models if they have the fields that the columns read. Each sort table knows kind 0
 * alone; asking for another is an error.
 */
#pragma once

#include "game_ui/sorting/sort_filter_bar.h"

enum class ChatFilterTypes { Keyword, Participated };
enum class ChatRoomTypes { None, Participated };

/// Rows of the chat's private rooms have a `UserName`, a `LastMessageAt` and a `RoomType`.
template <class Room>
struct ChatUserColumns {
  // Static, because the filter below keeps mere spans over these arrays.
  static constexpr typename SortFilter<Room>::Filter Filters[] = {
      {i32(ChatFilterTypes::Keyword), [](auto& room) -> FieldValue { return SearchText{std::string(room.UserName)}; }},
      {i32(ChatFilterTypes::Participated), [](auto& room) { return Number(room.RoomType); }},
  };
  static constexpr typename SortFilter<Room>::Sort Sorts[] = {
      {0, [](auto& room) -> FieldValue { return room.LastMessageAt; }},
  };
};
template <class Room>
inline constexpr SortFilter<Room> ChatUserSortFilter{ChatUserColumns<Room>::Filters, ChatUserColumns<Room>::Sorts};

// The row starts with all rooms and filters nothing until a button is pressed.
inline SortFilterBar::Kind ChatUserBar() {
  return {
      .Rows = {{.FilterType = i32(ChatFilterTypes::Participated), .Buttons = ButtonsOf(FilterCellTypes::Participated)}},
      .Inputs = {{.FilterType = i32(ChatFilterTypes::Keyword), .Placeholder = "名前で検索"}}};
}

/// Rows of the friends' list have a `LastLoggedInAt`.
template <class Friend>
struct FriendColumns {
  static constexpr typename SortFilter<Friend>::Sort Sorts[] = {
      {0, [](auto& row) -> FieldValue { return row.LastLoggedInAt; }},
  };
};
// Without filter columns, any filter condition on friends throws.
template <class Friend>
inline constexpr SortFilter<Friend> FriendSortFilter{{}, FriendColumns<Friend>::Sorts};

// Leaves just the order button, which starts descending: the latest login first.
inline SortFilterBar::Kind FriendBar() { return {}; }
