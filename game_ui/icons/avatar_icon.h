#pragma once

#include "game_ui/icons/icon_args.h"

class IMemoryDB;

/// What a player shows of themselves: a student or a memory in a frame. Every record that names these is one.
struct Thumbnail {
  opt<i64> CharacterMasterId, MemoryMasterId;
  i64 FrameMasterId{};

  Thumbnail(opt<i64> character, opt<i64> memory, i64 frame)
      : CharacterMasterId(character), MemoryMasterId(memory), FrameMasterId(frame) {}
  template <class R>
    requires requires(const R& record) { record.ThumbnailFrameMasterId; }
  Thumbnail(const R& record) : FrameMasterId(record.ThumbnailFrameMasterId) {
    if constexpr (requires { record.ThumbnailCharacterMasterId; }) {
      CharacterMasterId = record.ThumbnailCharacterMasterId;
      MemoryMasterId = record.ThumbnailMemoryMasterId;
    } else {
      CharacterMasterId = IdOf(record.CharacterMasterId);
      MemoryMasterId = IdOf(record.MemoryMasterId);
    }
  }
  template <class R>
    requires requires(const R& record) { record.SenderThumbnailFrameMasterId; }
  Thumbnail(const R& record)
      : Thumbnail(record.SenderCharacterMasterId, record.SenderMemoryMasterId, record.SenderThumbnailFrameMasterId) {}

 private:
  static opt<i64> IdOf(const auto& link) { return link ? opt<i64>(*link) : opt<i64>(); }
};

struct AvatarIconArgsFactoryResult {
  IconAvatarIllustAssetTypes Type{};
  i64 IllustMasterId{};  // 0 for neither
  i64 FrameMasterId{};
  IconArgs Args;
};

namespace AvatarIconArgsFactory {

/// The player's own.
AvatarIconArgsFactoryResult Create(const IMemoryDB& db);
/// Anyone's: of a profile, a ranking, a chat message, a member of a circle…
AvatarIconArgsFactoryResult CreateFrom(const Thumbnail& thumbnail);

}  // namespace AvatarIconArgsFactory
