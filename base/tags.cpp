/*
 * Reads tagged UTF-16 text in one pass into plain text, style runs, notes and inserts. The reader
 * cuts its source at each angle; a tag changes the stacks, switches or open notes, and text
 * appended afterwards takes its style from what is then on top. Notes and inserts are placed by
 * the length of the text gathered so far, so a tag has to act before what follows it is appended.
 * What cannot be read as a tag goes into the text as it stands.
 */
#include "base/tags.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdint>
#include <cstdlib>
#include <functional>
#include <utility>

#include "base/player_text.h"
#include "base/text_format.h"

namespace {

constexpr char16_t HiddenAngle = u'\uFDD0';  // how `ShownAngle` looks here

struct NamedColor {
  std::string_view name;
  std::uint32_t rgb;
};
constexpr NamedColor Colors[]{
    {"black", 0x000000}, {"white", 0xffffff},  {"red", 0xff0000},       {"green", 0x008000},  {"blue", 0x0000ff},
    {"grey", 0x808080},  {"yellow", 0xffff00}, {"lightblue", 0xadd8e6}, {"orange", 0xff8000}, {"purple", 0xa020f0},
};

/// Tag names and their plain values, in lower case. Anything else becomes a character that none of them has.
std::string Plain(std::u16string_view text) {
  std::string plain;
  // Cutting to eight bits alone would turn U+0162 into 'b' and make a tag of it, hence the '?'.
  for (char16_t c : text)
    plain += c >= u'A' && c <= u'Z' ? static_cast<char>(c + 32) : c < 128 ? static_cast<char>(c) : '?';
  return plain;
}

std::u16string_view Trimmed(std::u16string_view text) {
  while (!text.empty() && text.front() == u' ') text.remove_prefix(1);
  while (!text.empty() && text.back() == u' ') text.remove_suffix(1);
  return text;
}

std::u16string_view Unquoted(std::u16string_view text) {
  text = Trimmed(text);
  // A single quotation mark is no pair and stays, and so do blanks inside a pair.
  bool quoted = text.size() >= 2 && text.front() == u'"' && text.back() == u'"';
  return quoted ? text.substr(1, text.size() - 2) : text;
}

/// What reaches far beyond the screen would take all memory, so it ends before.
std::optional<TagMeasure> ReadMeasure(std::u16string_view value, double least = -4000, double most = 4000) {
  constexpr double Letter = 40;  // about as many units as it is high
  auto text = Plain(value);
  char* end{};
  double amount = std::strtod(text.c_str(), &end);
  std::string_view unit = end;
  // `strtod` also accepts "inf" and "nan", which are no measures.
  if (end == text.c_str() || !std::isfinite(amount)) return {};
  // The limits are in units, so they are divided by what one em or percent is worth: at most 4000
  // / 40 = 100 em, or 4000 / 0.4 = 10000 %.
  auto within = [&](double one) { return std::clamp(amount, least / one, most / one); };
  if (unit.empty() || unit == "px") return TagMeasure{within(1), TagMeasure::Units};
  if (unit == "em") return TagMeasure{within(Letter), TagMeasure::Em};
  if (unit == "%") return TagMeasure{within(Letter / 100), TagMeasure::Percent};
  return {};
}
// A size out of range is cut, not refused: "-5" becomes 0 and "20em" becomes 400 / 40 = 10 em.
std::optional<TagMeasure> ReadSize(std::u16string_view value) { return ReadMeasure(value, 0, 400); }

/// "#rgb", "#rgba", "#rrggbb", "#rrggbbaa" or a name.
std::optional<Color> ReadColor(std::u16string_view value) {
  auto text = Plain(value);
  if (!text.starts_with('#')) {
    auto named = std::ranges::find(Colors, text, &NamedColor::name);
    if (named == std::end(Colors)) return {};
    return Color{(named->rgb >> 16) / 255.0, (named->rgb >> 8 & 255) / 255.0, (named->rgb & 255) / 255.0, 1};
  }
  auto digits = text.substr(1);
  if (digits.find_first_not_of("0123456789abcdef") != std::string::npos) return {};
  std::size_t width = digits.size() <= 4 ? 1 : 2;
  // Leaves 3, 4, 6 or 8 digits; "#" alone or with five digits is no color.
  if (digits.size() != 3 * width && digits.size() != 4 * width) return {};
  // The fourth part stays 1, fully opaque, when no digits are given for it.
  std::array<double, 4> parts{1, 1, 1, 1};
  for (std::size_t i = 0; i * width < digits.size(); ++i) {
    auto part = digits.substr(i * width, width);
    // A single digit is doubled: "8" is read as "88", which is 136 of 255.
    parts[i] = std::strtol((width == 1 ? part + part : part).c_str(), nullptr, 16) / 255.0;
  }
  return Color{parts[0], parts[1], parts[2], parts[3]};
}

std::optional<TagAlign> ReadAlign(std::u16string_view value) {
  auto text = Plain(value);
  if (text == "left") return TagAlign::Left;
  if (text == "center") return TagAlign::Center;
  if (text == "right") return TagAlign::Right;
  return {};
}

/// One tag as written: "sprite", with its value and its further attributes.
struct Tag {
  std::string name;
  // This and the attributes' values are views into the text being read, so a tag must not outlive
  // it.
  std::u16string_view value;
  std::vector<std::pair<std::string, std::u16string_view>> attributes;
  bool closes = false;

  std::u16string_view operator[](std::string_view attribute) const {
    auto found = std::ranges::find(attributes, attribute, &std::pair<std::string, std::u16string_view>::first);
    // A missing attribute looks the same as an empty one, and of two with the same name the first
    // counts.
    return found == attributes.end() ? std::u16string_view() : found->second;
  }
};

/// Where a tag's word ends: at a blank, an equals sign or the end, but not within quotation marks.
std::size_t WordEnd(std::u16string_view text, bool stopsAtEquals) {
  // A quotation mark that is never closed makes the word run to the end of the text.
  bool quoted = false;
  for (std::size_t i = 0; i < text.size(); ++i) {
    if (text[i] == u'"') quoted = !quoted;
    if (!quoted && (text[i] == u' ' || (stopsAtEquals && text[i] == u'='))) return i;
  }
  return text.size();
}

/// Only sprites have attributes; the value of any other tag goes on to its end, blanks included.
Tag Parse(std::u16string_view inside) {
  Tag tag;
  if (inside.starts_with(u'/')) {
    tag.closes = true;
    // The name is all that follows the slash, so "</size >" has a blank in its name, matches
    // nothing and stays text.
    tag.name = Plain(inside.substr(1));
    return tag;
  }
  // The '#' stays in the value, because `ReadColor` tells digits from names by it.
  if (inside.starts_with(u'#')) return {.name = "color", .value = inside};
  auto end = WordEnd(inside, true);
  tag.name = Plain(inside.substr(0, end));
  auto rest = inside.substr(end);
  if (tag.name != "sprite") {
    // Without an equals sign the rest is kept with its blank, so `Open` refuses "<b >" for having
    // a value.
    tag.value = rest.starts_with(u'=') ? Unquoted(rest.substr(1)) : rest;
    return tag;
  }
  if (rest.starts_with(u'=')) {
    auto length = WordEnd(rest, false);
    tag.value = Unquoted(rest.substr(1, length - 1));
    rest.remove_prefix(length);
  }
  // After trimming, the rest does not begin with a blank, so each word takes at least one
  // character and the loop ends.
  while (!(rest = Trimmed(rest)).empty()) {
    auto equals = WordEnd(rest, true);
    auto length = WordEnd(rest, false);
    // In "name=wing color=red" the equals sign is at 4 and the word ends at 9, which leaves the 4
    // characters of "wing". A word without an equals sign has both at the same place and gets no
    // value.
    auto value = equals < length ? Unquoted(rest.substr(equals + 1, length - equals - 1)) : std::u16string_view();
    tag.attributes.emplace_back(Plain(rest.substr(0, equals)), value);
    rest.remove_prefix(length);
  }
  return tag;
}

class Reader {
 public:
  explicit Reader(std::u16string_view source) : rest(source) {}

  TaggedText Read() {
    while (!rest.empty()) {
      auto angle = std::min(rest.find(u'<'), rest.size());
      Append(rest.substr(0, angle));
      rest.remove_prefix(angle);
      // An angle that starts no tag is appended alone, and the search goes on right behind it: in
      // "a < b <i>" the second angle still opens its tag.
      if (!rest.empty() && !TakeTag()) {
        Append(rest.substr(0, 1));
        rest.remove_prefix(1);
      }
    }
    while (!readings.empty()) EndNote(readings, out.Readings);
    while (!links.empty()) EndNote(links, out.Links);
    // A member is not moved out by itself. The reader is used up after this.
    return std::move(out);
  }

 private:
  /// Takes the tag at the start of the rest. False when there is none: then the angle is text.
  bool TakeTag() {
    // The first '>' ends the tag, even one within quotation marks.
    auto end = rest.find(u'>');
    if (end == std::u16string_view::npos) return false;
    auto tag = Parse(rest.substr(1, end - 1));
    if (tag.name == "noparse") {
      rest.remove_prefix(end + 1);
      // The opening tag must be gone by now, as the literal text is taken from the start of the
      // rest. A closing tag with nothing open just vanishes.
      if (!tag.closes) TakeLiteral();
      return true;
    }
    if (!(tag.closes ? Close(tag.name) : Open(tag))) return false;
    rest.remove_prefix(end + 1);
    return true;
  }

  void TakeLiteral() {
    // Only this exact spelling ends the literal text. Without it everything up to the end is
    // literal, and the second `min` keeps the cut within the rest.
    constexpr std::u16string_view End = u"</noparse>";
    auto end = std::min(rest.find(End), rest.size());
    Append(rest.substr(0, end));
    rest.remove_prefix(std::min(end + End.size(), rest.size()));
  }

  // False means that the tag stays text, and then nothing has been changed: no stack, note or
  // insert is touched before the value proves readable.
  bool Open(const Tag& tag) {
    if (tag.name == "size") return Push(sizes, ReadSize(tag.value));
    if (tag.name == "color") return Push(colors, ReadColor(tag.value));
    if (tag.name == "align") return Push(aligns, ReadAlign(tag.value));
    if (tag.name == "line-height") return Push(lineHeights, ReadMeasure(tag.value));
    if (tag.name == "voffset") return Push(raises, ReadMeasure(tag.value));
    if (tag.name == "sprite") return Insert(tag);
    if (tag.name == "space") return Insert(ReadMeasure(tag.value));
    if (tag.name == "r") return readings.push_back({out.Text.size(), 0, std::u16string(tag.value)}), true;
    if (tag.name == "link") return links.push_back({out.Text.size(), 0, std::u16string(tag.value)}), true;
    if (!tag.value.empty()) return false;
    if (tag.name == "br") return Append(u"\n"), true;
    auto* depth = Switch(tag.name);
    // Counts instead of a flag, so that "<b><b></b>" leaves the text still bold.
    return depth && ++*depth;
  }

  // A known name is taken out of the text even when nothing of its kind is open. "sprite", "space"
  // and "br" have no closing form, so "</br>" stays text.
  bool Close(std::string_view name) {
    if (name == "size") return Pop(sizes);
    if (name == "color") return Pop(colors);
    if (name == "align") return Pop(aligns);
    if (name == "line-height") return Pop(lineHeights);
    if (name == "voffset") return Pop(raises);
    if (name == "r") return EndNote(readings, out.Readings);
    if (name == "link") return EndNote(links, out.Links);
    auto* depth = Switch(name);
    // Below 0, the next opening tag would only bring the count back to 0 and show nothing.
    if (depth && *depth > 0) --*depth;
    return depth;
  }

  int* Switch(std::string_view name) {
    constexpr std::string_view Names = "bius";
    // `find` would also accept an empty name, at 0, and a longer piece such as "iu", so only
    // single letters are looked up.
    auto index = name.size() == 1 ? Names.find(name) : std::string_view::npos;
    return index == std::string_view::npos ? nullptr : &switches[index];
  }

  template <class T>
  static bool Push(std::vector<T>& stack, const std::optional<T>& value) {
    if (value) stack.push_back(*value);
    return value.has_value();
  }
  template <class T>
  static bool Pop(std::vector<T>& stack) {
    if (!stack.empty()) stack.pop_back();
    return true;
  }

  // The note opened last ends first, so an inner note comes before the outer one in the result.
  // One that spans no text is dropped.
  bool EndNote(std::vector<TextNote>& open, std::vector<TextNote>& done) {
    if (open.empty()) return true;
    auto note = std::move(open.back());
    open.pop_back();
    note.Length = out.Text.size() - note.Start;
    if (note.Length > 0) done.push_back(std::move(note));
    return true;
  }

  bool Insert(const Tag& tag) {
    auto name = tag["name"].empty() ? tag.value : tag["name"];
    if (name.empty()) return false;
    // The place is taken before the mark is appended, so it is that of the mark itself. An
    // unreadable color leaves the sprite without one but does not refuse the tag.
    out.Inserts.push_back({.At = out.Text.size(), .Sprite = std::u16string(name), .Color = ReadColor(tag["color"])});
    Append({&InsertMark, 1});
    return true;
  }
  bool Insert(const std::optional<TagMeasure>& space) {
    if (!space) return false;
    out.Inserts.push_back({.At = out.Text.size(), .Space = *space});
    Append({&InsertMark, 1});
    return true;
  }

  void Append(std::u16string_view text) {
    if (text.empty()) return;
    auto start = out.Text.size();
    for (char16_t c : text) {
      // The hidden angle turns into a real one only here, after the search for tags, so it can
      // never open one.
      if (c != u'\r') out.Text += c == HiddenAngle ? u'<' : c;
    }
    auto style = Style();
    // Text in an unchanged style prolongs the last run: "a<b></b>c" gives a single run of length
    // 2.
    if (out.Runs.empty() || out.Runs.back().Style != style) out.Runs.push_back({start, 0, style});
    out.Runs.back().Length = out.Text.size() - out.Runs.back().Start;
  }

  TextStyle Style() const {
    auto top = []<class T>(const std::vector<T>& stack) { return stack.empty() ? std::optional<T>() : stack.back(); };
    // The order must be that of `Names` in `Switch`.
    auto [bold, italic, underline, strike] = switches;
    return {.Size = top(sizes),
            .LineHeight = top(lineHeights),
            .Raised = top(raises),
            .Color = top(colors),
            .Align = top(aligns),
            .Bold = bold > 0,
            .Italic = italic > 0,
            .Underline = underline > 0,
            .Strike = strike > 0};
  }

  std::u16string_view rest;
  TaggedText out;
  std::vector<TagMeasure> sizes, lineHeights, raises;
  std::vector<Color> colors;
  std::vector<TagAlign> aligns;
  std::vector<TextNote> readings, links;
  std::array<int, 4> switches{};  // b, i, u, s
};

}  // namespace

bool HasTags(std::u16string_view text) {
  // The hidden angle and '\r' are no tags, but the reader replaces or drops them, so a text with
  // either has to go through it too.
  constexpr char16_t Special[]{u'<', HiddenAngle, u'\r'};
  return text.find_first_of(Special, 0, std::size(Special)) != std::u16string_view::npos;
}

TaggedText ReadTags(std::u16string_view text) { return Reader(text).Read(); }

std::size_t ShownLength(std::string_view text) {
  auto letters = ToUtf16(text);
  // "<b>ab</b>" counts 2, and an insert counts 1 for its mark.
  return HasTags(letters) ? ReadTags(letters).Text.size() : letters.size();
}
