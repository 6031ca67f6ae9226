/*
 * Lays out chat traffic in both directions, from the parameters of a call to the messages that
 * arrive. No record here is numbered as a member of a union, so the bytes do not tell which record
 * they hold, and the caller must ask for the right type. SECRET sets a mark in the field's
 * description but leaves the encoded bytes the same.
 */
#ifndef READ_AGAIN
#pragma once
#endif

#include "api/records/begin.h"

// clang-format off

// What the realtime hub's operations take, answer and push.

struct BlockedUser; struct ChannelInfo;

// Fields travel by position. Both of these are texts, so a swap would be read without any error.
RECORD(SubscribeParameters) F(text, ChannelId) F(text, LastMessageId) END
RECORD(UnsubscribeParameters) F(text, ChannelId) END
RECORD(SendChatMessageParameters) F(text, ChannelId) SECRET(player_text, Message) F(opt<i32>, StampId) END
RECORD(ReadChatMessageParameters) F(text, ChannelId) F(text, MessageId) END
RECORD(BlockUserParameters) F(text, UserCode) END
RECORD(UnblockUserParameters) F(text, UserCode) END
RECORD(ReportUserParameters) F(text, UserCode) F(text, MessageId) F(text, ChannelId) F(ReportReasons, Reason) END

RECORD(HubResult) F(bool, Success) F(text, Error) END
/// `HasUnreadMessagesChannelIds` has been superseded by `Channels`.
RECORD(HubInitializeResult)
  F(bool, Success) F(text, Error) F(list<one<BlockedUser>>, BlockedUsers) F(list<text>, HasUnreadMessagesChannelIds)
  F(list<one<ChannelInfo>>, Channels) END
RECORD(BlockedUser)
  F(text, UserCode) F(player_text, Username) F(i64, ThumbnailFrameMasterId) F(opt<i64>, CharacterMasterId)
  F(opt<i64>, MemoryMasterId) END
RECORD(ChannelInfo) F(text, ChannelId) F(text, LastMessageId) F(bool, HasUnreadMessages) END

RECORD(ChatMessage)
  F(text, ChannelId) F(text, MessageId) F(Instant, DateTime) F(text, SenderCode) F(player_text, SenderName)
  F(i64, SenderThumbnailFrameMasterId) F(opt<i64>, SenderCharacterMasterId) F(opt<i64>, SenderMemoryMasterId)
  SECRET(player_text, Content) F(opt<i32>, StampId) END
RECORD(Notification) F(INotificationContent, Content) END

#include "api/records/end.h"
