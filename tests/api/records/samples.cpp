/*
 * Fills records of any type with random values by walking their shapes, and unpacks compressed
 * output for the tests. Make and Fill call each other for nested records, and depth ends that
 * recursion. Values are picked near the borders where MessagePack changes its encoding.
 */
#include "tests/api/records/samples.h"

#include <array>
#include <msgpack.hpp>

#include <lz4.h>

using namespace records;

Any Samples::Make(const Type& type) {
  auto record = Any::Make(type);
  ++depth;
  Fill(type, record.EditForAll());
  --depth;
  return record;
}

void Samples::Fill(const Type& type, void* at) {
  for (auto& field : type.fields) {
    if (field.shape) Fill(*field.shape, static_cast<char*>(at) + field.offset);
  }
}

void Samples::Fill(const Shape& shape, void* at) {
  if (shape.missingAt) {
    // One optional value in four is marked missing, and the value itself is then left as it was.
    bool missing = Below(4) == 0;
    static_cast<bool*>(at)[shape.missingAt] = missing;
    if (missing) return;
  }
  switch (shape.form) {
    case Form::Whole32: *static_cast<i32*>(at) = static_cast<i32>(Number()); break;
    case Form::Whole64: *static_cast<i64*>(at) = Number(); break;
    case Form::Flag: *static_cast<bool*>(at) = Below(2); break;
    // Eighths are exact in binary, so the division adds no rounding of its own.
    case Form::Real: *static_cast<f32*>(at) = static_cast<f32>(Number()) / 8; break;
    case Form::Text: *static_cast<text*>(at) = Below(8) ? text(Letters()) : text(std::nullopt); break;
    case Form::Written: *static_cast<PlayerText*>(at) = PlayerText(Letters()); break;
    // The remainder keeps times within about 228 years of 1970, on either side.
    case Form::Time: *static_cast<Instant*>(at) = Instant::FromUnix(Instant::Duration(Number() % (1LL << 56))); break;
    case Form::List: {
      // 17 items are more than the 15 that fit into the one-byte header of a list. From depth 4
      // on, lists stay empty.
      auto count = depth < 4 ? std::array{0, 1, 2, 17}[Below(4)] : 0;
      auto* item = static_cast<char*>(shape.resize(at, count));
      for (; count > 0; --count, item += shape.itemSize) Fill(*shape.item, item);
      break;
    }
    case Form::Rates: *static_cast<rarity_rates*>(at) = {{GachaRarities::R, 0.75F}, {GachaRarities::Ssr, 0.25F}}; break;
    case Form::Record: Fill(*shape.record, at); break;
    case Form::One:
      if (depth < 4 && Below(4)) *static_cast<Any*>(at) = Make(*shape.record);
      break;
    case Form::Member:
      // Not every key from 0 to 15 need have a type; without one the member stays empty.
      if (auto* type = depth < 4 ? FindType(shape.member, static_cast<i32>(Below(16))) : nullptr) {
        *static_cast<Any*>(at) = Make(*type);
      }
      break;
  }
}

std::string Samples::Letters() { return std::string(std::array{0, 1, 15, 16, 31, 32, 255, 256}[Below(8)], 'x'); }

i64 Samples::Number() {
  if (!numbers.empty()) return numbers[Below(numbers.size())];
  // Gives the border, one less or one more: a shift of 7 leads to 127, 128 or 129, with either
  // sign. The largest shift, 62, leaves room for the one that is added.
  auto border = i64{1} << std::array{0, 5, 7, 8, 15, 16, 31, 32, 62}[Below(9)];
  auto number = border + static_cast<i64>(Below(3)) - 1;
  return Below(2) ? number : -number;
}

std::string Plain(const std::string& bytes) {
  auto value = msgpack::unpack(bytes.data(), bytes.size());
  if (value->type != msgpack::type::ARRAY || value->via.array.size == 0) return bytes;
  auto* items = value->via.array.ptr;
  // Anything that does not start with the extension of sizes is not compressed and goes back
  // unchanged.
  if (items[0].type != msgpack::type::EXT || items[0].via.ext.type() != 98) return bytes;
  std::string plain;
  std::size_t offset{};
  for (std::uint32_t i = 1; i < value->via.array.size; ++i) {
    auto sizes = items[0].via.ext;
    // The sizes stand one after another in the extension. unpack moves offset on, so each round
    // reads the size that belongs to its block.
    auto size = msgpack::unpack(sizes.data(), sizes.size, offset)->as<std::size_t>();
    std::string block(size, '\0');
    auto& bin = items[i].via.bin;
    block.resize(LZ4_decompress_safe(bin.ptr, block.data(), int(bin.size), int(size)));
    plain += block;
  }
  return plain;
}
