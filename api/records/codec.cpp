/*
 * Turns records into MessagePack bytes and back, led by the Shape and Type tables rather than by
 * code for each record. Write runs an Encoder over the value and, from 64 bytes on, cuts the
 * result into LZ4 blocks. Read takes its targets in turn: TakeBlocks finds out whether the next
 * value is compressed, Decompress unpacks it if so, and a fresh Decoder fills the target. One Room
 * is shared by all targets of a call, so that unpacked bytes, lists and records count against a
 * single limit. An Error thrown on the way becomes the text that Read returns.
 */
#include "api/records/codec.h"

#include <algorithm>
#include <vector>

#include <fmt/format.h>
#include <lz4.h>

#include "api/records/arena.h"
#include "api/records/failure.h"
#include "api/records/messagepack.h"
#include "base/text_format.h"

namespace records {
namespace {

// Value calls itself for what lies within, so this limit keeps the stack from running out. Lists,
// records and union members each take a level: a list of records spends two.
constexpr int DeepestNesting = 500;
constexpr std::size_t WorthCompressing = 64;
constexpr std::size_t LargestBlock = 1 << 20;
// Extension types: 99 marks a value compressed as one block, 98 the list of sizes that opens an
// array of blocks. Both are read, but only 98 is written.
constexpr int BlocksType = 98, BlockType = 99;
constexpr std::size_t BestCompression = 255;  // no block grows by more than this

/// Of the game's definitions, all together take 7 times as much memory as they have bytes on their way, and the densest
/// table 19 times. An answer that takes far more was made to fill the memory.
constexpr std::size_t MostGrowth = 128, AlwaysFits = 64 << 20, NeverFits = 1 << 30;

std::string_view NameOf(Union of) {
  switch (of) {
    case Union::event: return "IBattleEngineEvent";
    case Union::command: return "IMazeCommand";
    case Union::phase: return "IMazePhaseData";
    case Union::notification: return "INotificationContent";
    case Union::tuneup: return "ITuneUpOption";
    default: return "IDataObject";
  }
}

/// The memory that one answer may take.
class Room {
 public:
  // 1,000 bytes received would give 128,000, which is raised to 64 MiB; 1 MiB gives 128 MiB; 10
  // MiB would give 1,280 MiB, which is cut to 1 GiB.
  explicit Room(std::size_t received) : left(std::clamp(received * MostGrowth, AlwaysFits, NeverFits)) {}

  void Take(std::size_t bytes) {
    // Once full, it stays full, even for a smaller request later. RecordOrNone relies on this to
    // tell an exhausted limit from a record that merely does not fit. The test comes before the
    // subtraction, as `left` is unsigned and would wrap round to a huge number.
    isFull = isFull || bytes > left;
    if (isFull) Fail("the data unpacks to far more than it should");
    left -= bytes;
  }
  bool IsFull() const { return isFull; }

 private:
  std::size_t left;
  bool isFull = false;
};

class Decoder {
 public:
  Decoder(MessagePackReader from, Room& room) : from(from), room(room) {}

  /// Fills a value that has its defaults, and returns what follows it.
  MessagePackReader Read(const Shape& shape, void* at) {
    Value(shape, at);
    return from;
  }

 private:
  /// Nearly all that master data consists of, so it is inlined where it is used; the rest stands apart.
  [[gnu::always_inline]] void Value(const Shape& shape, void* at) {
    if (from.IsNil() && LeaveMissing(shape, at)) return;
    if (shape.missingAt) static_cast<bool*>(at)[shape.missingAt] = false;
    if (shape.form == Form::Whole64) {
      *static_cast<i64*>(at) = from.Whole();
    } else if (shape.form == Form::Whole32) {
      *static_cast<i32*>(at) = from.Whole32();
    } else if (shape.form == Form::Text) {
      Replace(*static_cast<text*>(at), from.Text());
    } else {
      Larger(shape, at);
    }
  }

  /// Without the copy that an assignment makes.
  static void Replace(text& at, std::string_view value) {
    if (!IsUtf8(value)) return void(at = AsUtf8(value));
    at.~text();
    new (&at) text(value);
  }

  /// False where a value of this shape is never missing, so that the nil is an error.
  bool LeaveMissing(const Shape& shape, void* at) {
    if (shape.missingAt) {
      static_cast<bool*>(at)[shape.missingAt] = true;
    } else if (shape.form == Form::Text) {
      *static_cast<text*>(at) = std::nullopt;
    } else if (shape.form != Form::One && shape.form != Form::Member) {
      return false;
    }
    return from.TakeNil();
  }

  [[gnu::noinline]] void Larger(const Shape& shape, void* at) {
    switch (shape.form) {
      case Form::Flag: *static_cast<bool*>(at) = from.Flag(); break;
      case Form::Real: *static_cast<f32*>(at) = from.Real(); break;
      case Form::Written: *static_cast<PlayerText*>(at) = PlayerText(AsUtf8(from.Text())); break;
      case Form::Time: *static_cast<Instant*>(at) = from.Time(); break;
      case Form::List: List(shape, at); break;
      case Form::Rates: Rates(*static_cast<rarity_rates*>(at)); break;
      case Form::Record: Record(*shape.record, at); break;
      case Form::One: *static_cast<Any*>(at) = Made(*shape.record); break;
      case Form::Member: *static_cast<Any*>(at) = Member(shape.member); break;
      default: break;
    }
  }

  /// One more level, for as long as it lives.
  struct Level {
    explicit Level(int& depth) : depth(depth) {
      if (++depth > DeepestNesting) Fail("the data is nested too deeply");
    }
    // Also runs while an error unwinds, so that RecordOrNone can go on at the right depth after a
    // failed record.
    ~Level() { --depth; }
    int& depth;
  };

  void List(const Shape& shape, void* list) {
    auto count = from.Array();
    if (count == 0) return;
    Level level(depth);
    // Counted before the list grows: an array header of five bytes can announce over four billion
    // items, whether or not they follow.
    room.Take(count * shape.itemSize);
    auto* item = static_cast<char*>(shape.resize(list, count));
    bool holdsRecords = HoldsRecords(shape);
    for (; count > 0; --count, item += shape.itemSize) {
      if (holdsRecords) {
        RecordOrNone(*shape.item, item);
      } else {
        Value(*shape.item, item);
      }
    }
  }

  /// Where something else than a record stands, this is no list of records, but the answer to another question.
  void RecordOrNone(const Shape& shape, void* at) {
    auto start = from;
    try {
      Value(shape, at);
    } catch (const Error& error) {
      // A full Room, or an item that is no array, ends the whole read. Otherwise the reader goes
      // back to the start of the item, as the error may have struck anywhere within it, and steps
      // over it whole. A `one` stays empty then, since Made threw before the assignment.
      if (room.IsFull() || !start.IsList()) throw;
      from = start;
      from.Skip();  // throws where the data itself is damaged
      leftOut.Add(error);
    }
  }

  void Rates(rarity_rates& rates) {
    for (auto pairs = from.Map(); pairs > 0; --pairs) {
      auto rarity = static_cast<GachaRarities>(from.Whole32());
      rates[rarity] = from.Real();
    }
  }

  void Record(const Type& type, void* at) {
    Level level(depth);
    if (type.fields.empty()) {
      from.Skip();
      return;
    }
    std::size_t count = from.Array();
    // Position decides which field a value belongs to. For a type with 3 fields, 2 values leave
    // the third at its default, and of 5 values the last two are skipped, so shorter and longer
    // records can both be read.
    for (auto& field : type.fields.first(std::min(count, type.fields.size()))) {
      if (field.shape) {
        InField(type, field, [&] { Value(*field.shape, static_cast<char*>(at) + field.offset); });
      } else {
        from.Skip();
      }
    }
    for (auto key = type.fields.size(); key < count; ++key) from.Skip();
  }

  Any Made(const Type& type) {
    room.Take(type.size);
    auto record = arena.Make(type);
    Record(type, record.EditForAll());
    return record;
  }

  Any Member(Union of) {
    Level level(depth);
    if (from.Array() != 2) {
      throw PlacedError(Error::Kinds::Format,
                        fmt::format("Invalid Union data was detected. Type:global::Assets.Api.Client.{}", NameOf(of)));
    }
    if (auto* type = FindType(of, from.Whole32())) {
      if (!from.TakeNil()) return Made(*type);
    } else {
      // An unknown key gives an empty result, but the record behind it must still be stepped over
      // so that the next value is read from the right place.
      from.Skip();
    }
    return {};
  }

  MessagePackReader from;
  Room& room;
  Arena arena;
  int depth{};
  LeftOut leftOut;
};

class Encoder {
 public:
  MessagePackWriter to;

  void Value(const Shape& shape, const void* at) {
    if (IsMissing(shape, at)) return to.Nil();
    switch (shape.form) {
      case Form::Whole32: to.Whole(*static_cast<const i32*>(at)); break;
      case Form::Whole64: to.Whole(*static_cast<const i64*>(at)); break;
      case Form::Flag: to.Flag(*static_cast<const bool*>(at)); break;
      case Form::Real: to.Real(*static_cast<const f32*>(at)); break;
      case Form::Text: to.Text(*static_cast<const text*>(at)); break;
      case Form::Written: to.Text(static_cast<const PlayerText*>(at)->Raw()); break;
      case Form::Time: to.Time(*static_cast<const Instant*>(at)); break;
      case Form::List: List(shape, at); break;
      case Form::Rates: Rates(*static_cast<const rarity_rates*>(at)); break;
      case Form::Record: Record(*shape.record, at); break;
      case Form::One: One(*static_cast<const Any*>(at)); break;
      case Form::Member: Member(shape.member, *static_cast<const Any*>(at)); break;
    }
  }

 private:
  void One(const Any& record) {
    if (!record) return to.Nil();
    Record(record.RecordType(), record.Address());
  }

  void List(const Shape& shape, const void* list) {
    auto [items, count] = shape.items(list);
    to.Array(count);
    for (auto* item = static_cast<const char*>(items); count > 0; --count, item += shape.itemSize) {
      Value(*shape.item, item);
    }
  }

  void Rates(const rarity_rates& rates) {
    to.Map(rates.size());
    for (auto [rarity, rate] : rates) {
      to.Whole(static_cast<i32>(rarity));
      to.Real(rate);
    }
  }

  void Record(const Type& type, const void* at) {
    to.Array(type.fields.size());
    for (auto& field : type.fields) {
      if (field.shape) {
        Value(*field.shape, static_cast<const char*>(at) + field.offset);
      } else {
        // The nil holds the place, so that the fields after a gap keep their positions.
        to.Nil();
      }
    }
  }

  /// A record that is no member of the union has no place in it.
  void Member(Union of, const Any& record) {
    if (!record || FindType(of, record.RecordType().key) != &record.RecordType()) return to.Nil();
    to.Array(2);
    to.FixedWhole32(record.RecordType().key);
    Record(record.RecordType(), record.Address());
  }
};

/// The parts of a value that was compressed as a whole: how long each is in plain form, and its bytes.
struct Block {
  std::int64_t size;
  std::string_view bytes;
};

/// The blocks of the next value; none where it stands in plain form.
std::vector<Block> TakeBlocks(MessagePackReader& from) {
  if (from.ExtensionType() == BlockType) {
    MessagePackReader block(from.Extended().bytes);
    auto size = block.Whole();
    return {{size, block.Rest()}};
  }
  if (!from.IsList()) return {};
  // Looks ahead on a copy, since an ordinary list also starts with an array; `from` must still
  // stand before it when no blocks follow.
  auto ahead = from;
  auto count = ahead.Array();
  if (count == 0 || ahead.ExtensionType() != BlocksType) return {};
  MessagePackReader sizes(ahead.Extended().bytes);
  std::vector<Block> blocks;
  // The first item of the array was the sizes: a count of 3 means two blocks.
  while (--count > 0) {
    auto size = sizes.Whole();
    blocks.push_back({size, ahead.Binary()});
  }
  from = ahead;
  return blocks;
}

std::string Decompress(const std::vector<Block>& blocks, Room& room) {
  std::size_t size{};
  for (auto& block : blocks) {
    // 100 compressed bytes may announce 25,500 plain ones at most. The second bound keeps each
    // size within the `int` that LZ4 takes.
    auto most = std::min<std::size_t>(block.bytes.size() * BestCompression, LZ4_MAX_INPUT_SIZE);
    if (block.size < 0 || std::size_t(block.size) > most) Fail("a compressed block announces a false size");
    size += block.size;
  }
  room.Take(size);
  std::string plain(size, '\0');
  auto* at = plain.data();
  for (auto& block : blocks) {
    auto read = LZ4_decompress_safe(block.bytes.data(), at, int(block.bytes.size()), int(block.size));
    if (read != block.size) Fail("a compressed block is damaged");
    at += read;
  }
  return plain;
}

std::string Compress(std::string_view plain) {
  // Kept apart, as all sizes stand before the first block and the array needs its count up front.
  // 2.5 MiB make blocks of 1, 1 and 0.5 MiB, so an array of 4.
  MessagePackWriter sizes, blocks;
  std::size_t count{};
  for (; !plain.empty(); ++count) {
    auto part = plain.substr(0, LargestBlock);
    std::string block(LZ4_compressBound(int(part.size())), '\0');
    block.resize(LZ4_compress_default(part.data(), block.data(), int(part.size()), int(block.size())));
    sizes.Whole(std::int64_t(part.size()));
    blocks.Binary(block);
    plain.remove_prefix(part.size());
  }
  MessagePackWriter all;
  all.Array(count + 1);
  all.Extended(BlocksType, sizes.Bytes());
  all.Raw(blocks.Bytes());
  return all.Take();
}

}  // namespace

std::string Write(const Shape& shape, const void* value) {
  Encoder encoder;
  encoder.Value(shape, value);
  auto plain = encoder.to.Take();
  return plain.size() < WorthCompressing ? plain : Compress(plain);
}

std::expected<void, std::string> Read(std::string_view bytes, std::span<const Target> to) {
  try {
    MessagePackReader from(bytes);
    Room room(bytes.size());
    for (auto& [shape, at] : to) {
      auto blocks = TakeBlocks(from);
      if (blocks.empty()) {
        // The decoder works on its own copy of the reader, so the position it reached has to be
        // taken back for the next target.
        from = Decoder(from, room).Read(shape, at);
      } else {
        // `from` already stands behind the blocks. `plain` is gone after this turn of the loop, so
        // nothing that is read may keep a view into it.
        auto plain = Decompress(blocks, room);
        Decoder(MessagePackReader(plain), room).Read(shape, at);
      }
    }
    return {};
  } catch (const Error& error) {
    // Targets read before the error keep their new values, and the failing one may be half filled.
    return std::unexpected(error.what());
  }
}

}  // namespace records
