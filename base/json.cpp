/*
 * Reads JSON text into a tree of Value by recursive descent, and writes such a tree back as text.
 * Reader keeps one position, which its methods move past what they have taken. After a failure
 * they still return ordinary values, but the position is at the end, so the callers run out of
 * input and Read gives back the message in place of the tree. Writer appends to a single string
 * and indents by its current depth.
 */
#include "base/json.h"

#include <algorithm>
#include <cctype>
#include <charconv>
#include <cmath>
#include <cstdint>
#include <iterator>

#include <fmt/format.h>

#include "base/text_format.h"

namespace {

// Each list or object inside another costs further calls on the stack, so this limit keeps deep
// input from exhausting it.
constexpr int DeepestNesting = 500;

// The first byte tells the length and holds the highest bits; each further byte holds six more.
// 0xE9 takes two: 0xC0 | 3 gives C3, and 0x80 | 0x29 gives A9.
void AppendUtf8(std::string& out, std::uint32_t code) {
  auto tail = [&](int shift) { out += static_cast<char>(0x80 | (code >> shift & 0x3F)); };
  if (code < 0x80) {
    out += static_cast<char>(code);
  } else if (code < 0x800) {
    out += static_cast<char>(0xC0 | code >> 6), tail(0);
  } else if (code < 0x10000) {
    out += static_cast<char>(0xE0 | code >> 12), tail(6), tail(0);
  } else {
    out += static_cast<char>(0xF0 | code >> 18), tail(12), tail(6), tail(0);
  }
}

bool IsHighSurrogate(std::uint32_t code) { return code >= 0xD800 && code < 0xDC00; }
bool IsLowSurrogate(std::uint32_t code) { return code >= 0xDC00 && code < 0xE000; }

class Reader {
 public:
  Reader(std::string_view text, JsonNames names) : text(text), names(names) {}

  std::expected<Value, std::string> Read() {
    Value value = ReadValue();
    SkipSpace();
    if (place < text.size()) Fail("text after the end");
    if (!failure.empty()) return std::unexpected(failure);
    return value;
  }

 private:
  Value ReadValue() {
    SkipSpace();
    switch (Peek()) {
      case '{': return Nested(&Reader::ReadObject);
      case '[': return Nested(&Reader::ReadList);
      case '"': return ReadText();
      case 't': return Word("true", true);
      case 'f': return Word("false", false);
      case 'n': return Word("null", nullptr);
      // The end of the text and stray characters come here too; ReadNumber then reports that a
      // value is missing.
      default: return ReadNumber();
    }
  }

  Value Nested(Value (Reader::*read)()) {
    // 500 levels are read and the 501st fails. The test comes before the position moves, so the
    // message points at the opening bracket.
    if (depth == DeepestNesting) return Fail("nested too deeply");
    ++depth, ++place;
    Value value = (this->*read)();
    --depth;
    return value;
  }

  Value ReadObject() {
    Value::Object members;
    // An empty object must be caught here, as the loop insists on a name. For the same reason a
    // comma before the closing brace fails.
    if (Take('}')) return members;
    do {
      SkipSpace();
      bool isPlain = Peek() != '"';
      auto name = isPlain ? ReadPlainName() : ReadText();
      // Only an unquoted name must have characters; `""` is a valid name. Unless names are Plain,
      // ReadPlainName takes nothing, so a name without quotes ends up here.
      if (isPlain && name.empty()) return Fail("a member's name is missing");
      if (!Take(':')) return Fail("\":\" is missing");
      members.emplace_back(std::move(name), ReadValue());
    } while (Take(','));
    return Take('}') ? Value(std::move(members)) : Fail("\",\" or \"}\" is missing");
  }

  std::string ReadPlainName() {
    auto from = place;
    auto isOfName = [](char c) { return std::isalnum(static_cast<unsigned char>(c)) || c == '_'; };
    while (names == JsonNames::Plain && isOfName(Peek())) ++place;
    return std::string(text.substr(std::min(from, text.size()), place - from));
  }

  Value ReadList() {
    Value::List items;
    if (Take(']')) return items;
    // A value must follow each comma, so `[1,]` fails in ReadNumber.
    do items.push_back(ReadValue());
    while (Take(','));
    return Take(']') ? Value(std::move(items)) : Fail("\",\" or \"]\" is missing");
  }

  std::string ReadText() {
    std::string out;
    ++place;
    while (place < text.size() && text[place] != '"') {
      // Refuses every raw control character, a tab as well as a line break; they have to be
      // escaped.
      if (static_cast<unsigned char>(text[place]) < 0x20) return Fail("a text goes on over the end of its line"), out;
      if (text[place] != '\\') {
        out += text[place++];
      } else {
        ++place;
        ReadEscape(out);
      }
    }
    if (place >= text.size()) Fail("a text has no end");
    ++place;
    return out;
  }

  void ReadEscape(std::string& out) {
    // The two strings go together by position: `n` is the sixth letter and the line feed the sixth
    // meaning. A new escape needs its character at the same place in both.
    constexpr std::string_view Letters = "\"\\/bfnrt", Meanings = "\"\\/\b\f\n\r\t";
    char letter = Peek();
    ++place;
    if (auto at = Letters.find(letter); at != Letters.npos) {
      out += Meanings[at];
    } else if (letter == 'u') {
      AppendUtf8(out, ReadCodePoint());
    } else {
      Fail("an unknown escape");
    }
  }

  /// Half of a pair that stands alone has no meaning and is read as the replacement character.
  std::uint32_t ReadCodePoint() {
    auto code = ReadFourDigits();
    if (IsHighSurrogate(code) && text.substr(std::min(place, text.size())).starts_with("\\u")) {
      auto before = place;
      place += 2;
      auto low = ReadFourDigits();
      // Each half carries ten bits: D83D and DE00 give 0x10000 + 0xF400 + 0x200 = 0x1F600.
      if (IsLowSurrogate(low)) return 0x10000 + ((code - 0xD800) << 10) + (low - 0xDC00);
      // The second escape isn't the other half, so it is given back, to be read as a character of
      // its own.
      place = before;
    }
    return IsHighSurrogate(code) || IsLowSurrogate(code) ? 0xFFFD : code;
  }

  std::uint32_t ReadFourDigits() {
    std::uint32_t code{};
    auto digits = text.substr(std::min(place, text.size()), 4);
    auto end = digits.data() + digits.size();
    // Comparing the end pointer matters, since from_chars is content with fewer digits: of "12G4"
    // it would take 12.
    if (digits.size() < 4 || std::from_chars(digits.data(), end, code, 16).ptr != end) Fail("four digits are missing");
    place += 4;
    return code;
  }

  Value ReadNumber() {
    auto rest = text.substr(place);
    auto length = std::min(rest.find_first_not_of("+-.0123456789eE"), rest.size());
    auto number = rest.substr(0, length);
    auto digits = number.substr(number.starts_with('-'));
    // from_chars is more lenient than JSON, so this refuses "01", ".5", "+1" and "1." beforehand,
    // while "0" and "-0.5" pass.
    bool wellFormed = !digits.empty() && digits[0] >= '0' && digits[0] <= '9' && digits.back() != '.' &&
                      !(digits.size() > 1 && digits[0] == '0' && digits[1] >= '0' && digits[1] <= '9');
    if (!wellFormed) return Fail("a value is missing");

    auto end = number.data() + number.size();
    std::int64_t whole{};
    // Whole numbers are tried first to keep all 64 bits. "1e5" stops at the "e" and
    // 9223372036854775808 is out of range, so both are read as floating point below.
    if (auto read = std::from_chars(number.data(), end, whole); read.ptr == end && read.ec == std::errc()) {
      place += length;
      return whole;
    }
    double real{};
    auto read = std::from_chars(number.data(), end, real);
    if (read.ptr != end || read.ec != std::errc()) return Fail("not a number");
    place += length;
    return real;
  }

  Value Word(std::string_view word, Value meaning) {
    // What follows the word isn't looked at: in "truex" the "x" is left over and fails in the
    // caller, which expects a comma, a bracket or the end.
    if (!text.substr(place).starts_with(word)) return Fail("an unknown word");
    place += word.size();
    return meaning;
  }

  // Also pulls the position back to the end when ReadText or an escape has stepped beyond it.
  // ReadNumber and Word rely on this, as substr throws for a start past the end.
  void SkipSpace() { place = std::min(text.find_first_not_of(" \t\r\n", place), text.size()); }
  char Peek() const { return place < text.size() ? text[place] : '\0'; }
  bool Take(char expected) {
    SkipSpace();
    bool found = Peek() == expected;
    place += found;
    return found;
  }

  /// Keeps the first failure and jumps to the end, where every loop stops.
  Value Fail(std::string_view what) {
    if (failure.empty()) {
      auto before = text.substr(0, place);
      auto line = std::ranges::count(before, '\n') + 1;
      auto column = before.size() - (before.rfind('\n') + 1) + 1;
      failure = fmt::format("JSON, line {}, column {}: {}", line, column, what);
    }
    place = text.size();
    return {};
  }

  std::string_view text;
  JsonNames names;
  std::size_t place{};
  int depth{};
  std::string failure;
};

class Writer {
 public:
  explicit Writer(int indent) : indent(indent) {}

  std::string Take() { return std::move(out); }

  void Write(const Value& value) {
    if (value.IsObject()) {
      Enclose('{', '}', value.Members(), [&](auto& member) {
        WriteText(member.first);
        out += indent ? ": " : ":";
        Write(member.second);
      });
    } else if (value.IsList()) {
      Enclose('[', ']', value.Items(), [&](auto& item) { Write(item); });
    } else if (value.IsText()) {
      WriteText(value.AsText());
    } else if (value.IsBool()) {
      out += value.AsBool() ? "true" : "false";
    } else if (value.IsWhole()) {
      // Written as an integer, since a double can't hold every 64-bit value exactly.
      fmt::format_to(std::back_inserter(out), "{}", value.AsWhole());
    } else if (value.IsNumber() && std::isfinite(value.AsNumber())) {
      fmt::format_to(std::back_inserter(out), "{}", value.AsNumber());
    } else {
      // Takes null as well as infinities and NaN, for which JSON has no notation.
      out += "null";
    }
  }

 private:
  template <class Parts, class Each>
  void Enclose(char open, char close, const Parts& parts, Each each) {
    out += open;
    ++depth;
    bool first = true;
    for (auto& part : parts) {
      if (!std::exchange(first, false)) out += ',';
      BreakLine();
      each(part);
    }
    --depth;
    // The depth is already lowered, so the closing bracket lines up with the line that opened it.
    // With an indent of 2, a list of 1 and 2 has its items two spaces in and "]" at the margin; an
    // empty one stays "[]".
    if (!parts.empty()) BreakLine();
    out += close;
  }

  void BreakLine() {
    // An indent of 0 puts everything on one line. It must not be negative, as the product becomes
    // an unsigned count of spaces.
    if (indent) out.append(1, '\n').append(static_cast<std::size_t>(indent * depth), ' ');
  }

  void WriteText(std::string_view text) {
    out += '"';
    for (char c : text) {
      if (c == '"' || c == '\\') {
        out += '\\', out += c;
      } else if (c == '\n') {
        out += "\\n";
      } else if (static_cast<unsigned char>(c) < 0x20) {
        fmt::format_to(std::back_inserter(out), "\\u{:04x}", static_cast<int>(c));
      } else {
        out += c;
      }
    }
    out += '"';
  }

  std::string out;
  int indent;
  int depth{};
};

}  // namespace

std::expected<Value, std::string> ReadJson(std::string_view text, JsonNames names) {
  // Reader only views its text. A temporary from AsUtf8 lives until the end of this statement, and
  // so until Read is done.
  return IsUtf8(text) ? Reader(text, names).Read() : Reader(AsUtf8(text), names).Read();
}

std::string WriteJson(const Value& value, int indent) {
  Writer writer(indent);
  writer.Write(value);
  return writer.Take();
}
