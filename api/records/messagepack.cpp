/*
 * Decodes and encodes MessagePack over raw bytes. The reader moves one pointer towards the end of
 * its input: each method peeks at the first byte, picks the form from its range, and takes the
 * rest through bounds-checked calls, while a misfit ends in an exception raised by `Fail`. Texts,
 * binaries and extensions come back as views into the input, which therefore has to outlive them.
 * For a list or map the reader returns only the count, and the caller must then read or skip that
 * many items or pairs. The writer works the other way round, appending a first byte and then the
 * payload to its string.
 */
#include "api/records/messagepack.h"

#include <bit>
#include <cstring>
#include <limits>

#include <fmt/format.h>

#include "base/error.h"

namespace {

// On the wire this is the byte FF; `Extended` reads the type as signed so that the two compare
// equal.
constexpr int TimeType = -1;
constexpr std::int64_t TicksInSecond = Instant::Duration(std::chrono::seconds(1)).count();
// Has to agree with `Instant::Duration`: at 100 nanoseconds a tick, `TicksInSecond` must come to
// 10,000,000. Only that one follows the type by itself.
constexpr std::int64_t NanosecondsInTick = 100;
constexpr std::int64_t FirstSecond = -62'135'596'800, LastSecond = 253'402'300'799;  // years 1 to 9999

[[noreturn]] void Fail(const std::string& what) { throw Error(Error::Kinds::Format, what); }

// The bytes 01 02 give 1 << 8 | 2 = 258. Without the cast to unsigned, a `char` of 80 or above
// could be sign-extended and overwrite the higher bits. At most eight bytes fit.
std::uint64_t BigEndian(std::string_view bytes) {
  std::uint64_t number{};
  for (char byte : bytes) number = number << 8 | static_cast<std::uint8_t>(byte);
  return number;
}

// The order matches `Names`, which `Unexpected` indexes by the value of the kind.
enum class Kind { Whole, Map, List, Text, Nil, Nothing, Flag, Binary, Extension, Real };
constexpr std::string_view Names[] = {"a whole number", "a map",  "a list",      "a text",       "nil",
                                      "no value",       "a flag", "binary data", "an extension", "a real number"};

// Each test relies on the ones before it having failed, so their order matters. D9, for instance,
// falls through to the test against DC and is a text there, because D4 to D8 were split off as
// extensions.
Kind KindOf(std::uint8_t first) {
  if (first < 0x80 || first >= 0xE0) return Kind::Whole;
  if (first < 0x90) return Kind::Map;
  if (first < 0xA0) return Kind::List;
  if (first < 0xC0) return Kind::Text;
  if (first < 0xC4) return first == 0xC0 ? Kind::Nil : first == 0xC1 ? Kind::Nothing : Kind::Flag;
  if (first < 0xCA) return first < 0xC7 ? Kind::Binary : Kind::Extension;
  if (first < 0xD4) return first < 0xCC ? Kind::Real : Kind::Whole;
  if (first < 0xDC) return first < 0xD9 ? Kind::Extension : Kind::Text;
  return first < 0xDE ? Kind::List : Kind::Map;
}

}  // namespace

void MessagePackReader::Truncated() { Fail("the data ends too early"); }

// Must be called while the offending first byte is still unread, since it peeks at that byte to
// name what was found. At the end of the input the peek reports truncation instead.
void MessagePackReader::Unexpected(std::string_view wanted) {
  Fail(fmt::format("{} was expected, not {}", wanted, Names[int(KindOf(Peek()))]));
}

void MessagePackReader::TooLarge(std::int64_t number) { Fail(fmt::format("{} is too large", number)); }

std::uint64_t MessagePackReader::Number(int bytes) { return BigEndian(Bytes(bytes)); }

bool MessagePackReader::IsList() { return KindOf(Peek()) == Kind::List; }

// Works on a copy, so the position of this reader stays put. The copy reads the whole extension,
// which means that a truncated one throws here already, as does an empty rest.
std::optional<int> MessagePackReader::ExtensionType() const {
  auto ahead = *this;
  if (KindOf(ahead.Peek()) != Kind::Extension) return {};
  return ahead.Extended().type;
}

// `Array` handles up to 15 items itself and passes anything else on, so a value that is no list at
// all is refused here.
std::uint32_t MessagePackReader::LongArray() {
  auto first = Peek();
  if (first != 0xDC && first != 0xDD) Unexpected("a list");
  ++at;
  return Fitting(static_cast<std::uint32_t>(Number(first == 0xDC ? 2 : 4)));
}

std::uint32_t MessagePackReader::Map() {
  auto first = Peek();
  std::uint32_t pairs{};
  if (first >= 0x80 && first < 0x90) {
    ++at, pairs = first & 0x0F;
  } else if (first == 0xDE || first == 0xDF) {
    ++at, pairs = static_cast<std::uint32_t>(Number(first == 0xDE ? 2 : 4));
  } else {
    Unexpected("a map");
  }
  // A pair takes at least two bytes, so five remaining bytes allow two pairs. Checking now keeps a
  // caller from reserving room for a count that the input cannot hold.
  if (pairs > static_cast<std::uint64_t>(end - at) / 2) Truncated();
  return pairs;
}

// Copies instead of casting the pointer, since the input need not be aligned. The swap presumes a
// little-endian host.
template <class T>
T MessagePackReader::Next() {
  T number;
  std::memcpy(&number, Bytes(sizeof number).data(), sizeof number);
  return std::byteswap(number);
}

std::int64_t MessagePackReader::LongWhole() {
  auto first = Peek();
  // These bytes are the number itself: FF is -1 and E0 is -32.
  if (first >= 0xE0) return ++at, static_cast<std::int8_t>(first);
  if (first < 0xCC || first > 0xD3) Unexpected("a whole number");
  ++at;
  // The type given to `Next` decides the sign: after CC the byte FF is 255, after D0 it is -1.
  switch (first) {
    case 0xCC: return Next<std::uint8_t>();
    case 0xCD: return Next<std::uint16_t>();
    case 0xCE: return Next<std::uint32_t>();
    case 0xD0: return Next<std::int8_t>();
    case 0xD1: return Next<std::int16_t>();
    case 0xD2: return Next<std::int32_t>();
    case 0xD3: return Next<std::int64_t>();
    default: break;
  }
  auto number = Next<std::uint64_t>();
  // Only CF gets this far. The test precedes the cast, which would turn 2^63 into a negative
  // number.
  if (number > std::numeric_limits<std::int64_t>::max()) Fail(fmt::format("{} is too large", number));
  return static_cast<std::int64_t>(number);
}

bool MessagePackReader::Flag() {
  auto first = Peek();
  if (first != 0xC2 && first != 0xC3) Unexpected("a flag");
  ++at;
  return first == 0xC3;
}

// Accepts whole numbers too, as a sender may shorten 2.0 to 2. Doubles and large whole numbers are
// rounded to what a float holds: 16,777,217 becomes 16,777,216.
float MessagePackReader::Real() {
  auto first = Peek();
  if (first == 0xCA) return ++at, std::bit_cast<float>(static_cast<std::uint32_t>(Number(4)));
  if (first == 0xCB) return ++at, static_cast<float>(std::bit_cast<double>(Number(8)));
  if (KindOf(first) != Kind::Whole) Unexpected("a number");
  return static_cast<float>(Whole());
}

std::string_view MessagePackReader::LongText() {
  auto first = Peek();
  if (first < 0xD9 || first > 0xDB) Unexpected("a text");
  ++at;
  // D9, DA and DB give a length field of 1, 2 or 4 bytes. `Number` steps past it before `Bytes`
  // takes the text.
  return Bytes(Number(1 << (first - 0xD9)));
}

std::string_view MessagePackReader::Binary() {
  auto first = Peek();
  if (first < 0xC4 || first > 0xC6) Unexpected("binary data");
  ++at;
  return Bytes(Number(1 << (first - 0xC4)));
}

MessagePackReader::Extension MessagePackReader::Extended() {
  auto first = Peek();
  std::uint64_t size{};
  if (first >= 0xD4 && first <= 0xD8) {
    // The fixed forms hold 1, 2, 4, 8 or 16 bytes: D6 gives 1 << 2 = 4. The type byte that follows
    // is not part of the size.
    ++at, size = 1u << (first - 0xD4);
  } else if (first >= 0xC7 && first <= 0xC9) {
    ++at, size = Number(1 << (first - 0xC7));
  } else {
    Unexpected("an extension");
  }
  auto type = static_cast<std::int8_t>(Number(1));
  return {type, Bytes(size)};
}

Instant MessagePackReader::Time() {
  if (KindOf(Peek()) != Kind::Extension) Unexpected("a time");
  auto [type, bytes] = Extended();
  if (type != TimeType) Fail("a time was expected, not another extension");
  std::int64_t seconds{}, nanoseconds{};
  if (bytes.size() == 4) {
    seconds = static_cast<std::int64_t>(BigEndian(bytes));
  } else if (bytes.size() == 8) {
    auto both = BigEndian(bytes);
    // The lower 34 bits are the seconds, the upper 30 the nanoseconds.
    seconds = static_cast<std::int64_t>(both & 0x3'FFFF'FFFF);
    nanoseconds = static_cast<std::int64_t>(both >> 34);
  } else if (bytes.size() == 12) {
    // Here the nanoseconds come first, and the seconds are signed, which allows times before 1970.
    nanoseconds = static_cast<std::int64_t>(BigEndian(bytes.substr(0, 4)));
    seconds = static_cast<std::int64_t>(BigEndian(bytes.substr(4)));
  } else {
    Fail("a time of an unknown length");
  }
  // Has to come before the multiplication below, which could overflow with unbounded seconds. Both
  // longer forms have room for more than 999,999,999 nanoseconds. Fractions of a tick are dropped:
  // 199 nanoseconds make one tick.
  if (seconds < FirstSecond || seconds > LastSecond || nanoseconds > 999'999'999) Fail("a time beyond the calendar");
  return Instant::FromUnix(Instant::Duration(seconds * TicksInSecond + nanoseconds / NanosecondsInTick));
}

std::string_view MessagePackReader::Skip() {
  auto* start = at;
  // Counts the values still due instead of recursing, so deep nesting uses no stack. A list of two
  // raises the count from 1 to 3, and the end of the round leaves 2, one for each item.
  for (std::uint64_t values = 1; values > 0; --values) {
    auto first = Peek();
    switch (KindOf(first)) {
      case Kind::List: values += Array(); break;
      case Kind::Map: values += 2 * std::uint64_t{Map()}; break;
      case Kind::Text: Text(); break;
      case Kind::Binary: Binary(); break;
      case Kind::Extension: Extended(); break;
      case Kind::Real: Bytes(first == 0xCA ? 5 : 9); break;
      // The low two bits give the size for both signs: CD and D1 each take 1 + 2 = 3 bytes, the
      // first byte included.
      case Kind::Whole: Bytes(first >= 0xCC && first <= 0xD3 ? 1 + (1 << (first & 3)) : 1); break;
      case Kind::Nil:
      case Kind::Flag: ++at; break;
      case Kind::Nothing: Unexpected("a value");
    }
  }
  return {start, at};
}

// Writes the highest of the `size` bytes first and drops what lies above them: 258 in two bytes
// becomes 01 02.
void MessagePackWriter::Number(std::uint64_t value, int size) {
  while (size > 0) Byte(static_cast<int>(value >> 8 * --size & 0xFF));
}

void MessagePackWriter::Array(std::size_t items) {
  if (items < 16) return Byte(0x90 | static_cast<int>(items));
  Byte(items < 0x10000 ? 0xDC : 0xDD);
  Number(items, items < 0x10000 ? 2 : 4);
}

void MessagePackWriter::Map(std::size_t pairs) {
  if (pairs < 16) return Byte(0x80 | static_cast<int>(pairs));
  Byte(pairs < 0x10000 ? 0xDE : 0xDF);
  Number(pairs, pairs < 0x10000 ? 2 : 4);
}

void MessagePackWriter::Whole(std::int64_t value) {
  if (value >= -32 && value < 128) return Byte(static_cast<int>(value & 0xFF));
  // The first byte names the size: 1, 2, 4 or 8 bytes, from CC on for positive and from D0 on for negative numbers.
  bool negative = value < 0;
  // Signed forms need one more bit for the sign. -128 has ~value = 127, so 7 + 1 = 8 bits and one
  // byte; -129 needs 9 bits and takes two. 200 has 8 bits and stays in one byte.
  auto bits = std::bit_width(static_cast<std::uint64_t>(negative ? ~value : value)) + negative;
  int step = bits <= 8 ? 0 : bits <= 16 ? 1 : bits <= 32 ? 2 : 3;
  Byte((negative ? 0xD0 : 0xCC) + step);
  Number(static_cast<std::uint64_t>(value), 1 << step);
}

void MessagePackWriter::FixedWhole32(std::int32_t value) {
  Byte(0xD2);
  Number(static_cast<std::uint32_t>(value), 4);
}

void MessagePackWriter::Real(float value) {
  Byte(0xCA);
  Number(std::bit_cast<std::uint32_t>(value), 4);
}

// Relies on the three forms having consecutive first bytes: a text of 300 bytes gets DA 01 2C.
void MessagePackWriter::SizedBy(int first, std::size_t size) {
  int step = size < 0x100 ? 0 : size < 0x10000 ? 1 : 2;
  Byte(first + step);
  Number(size, 1 << step);
}

void MessagePackWriter::Text(std::string_view value) {
  if (value.size() < 32) {
    Byte(0xA0 | static_cast<int>(value.size()));
  } else {
    SizedBy(0xD9, value.size());
  }
  bytes += value;
}

void MessagePackWriter::Binary(std::string_view value) {
  SizedBy(0xC4, value.size());
  bytes += value;
}

void MessagePackWriter::Extended(int type, std::string_view value) {
  // Zero has no single bit, so an empty extension takes the sized form with length 0. Eight bytes
  // give D4 + 3 = D7.
  if (std::has_single_bit(value.size()) && value.size() <= 16) {
    Byte(0xD4 + std::countr_zero(value.size()));
  } else {
    SizedBy(0xC7, value.size());
  }
  Byte(type & 0xFF);
  bytes += value;
}

void MessagePackWriter::Time(Instant value) {
  auto seconds = value.UnixSeconds();
  auto nanoseconds = (value - Instant::FromUnixSeconds(seconds)).count() * NanosecondsInTick;
  // The payload goes to a writer of its own because its length must be known before the header is
  // written.
  MessagePackWriter time;
  // Picks the shortest form that `Time` of the reader understands: twelve bytes for negative
  // seconds or those from 2^34 on, eight for a fraction or seconds from 2^32 on, four otherwise.
  if (seconds < 0 || seconds >> 34) {
    time.Number(static_cast<std::uint64_t>(nanoseconds), 4);
    time.Number(static_cast<std::uint64_t>(seconds), 8);
  } else if (nanoseconds || seconds >> 32) {
    time.Number(static_cast<std::uint64_t>(nanoseconds) << 34 | static_cast<std::uint64_t>(seconds), 8);
  } else {
    time.Number(static_cast<std::uint64_t>(seconds), 4);
  }
  Extended(TimeType, time.bytes);
}
