#include "engine/qt/text_layout.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace {

// A reading is half as large as its text, but never too small to be read. It stands above it.
constexpr double ReadingSize = 0.5, LeastReading = 20, ReadingBaseline = 0.95, ReadingHeight = 0.9;

constexpr int ShrinkSteps = 32, MostShrunk = 23;
constexpr double Tolerance = 0.01;

/// Em and percent count from what the text has without the tag.
double InUnits(const TagMeasure& measure, double own) {
  switch (measure.Kind) {
    case TagMeasure::Em: return measure.Amount * own;
    case TagMeasure::Percent: return measure.Amount / 100 * own;
    default: return measure.Amount;
  }
}

QSizeF Within(const TextRoom& room, double scale) {
  return {room.width / scale + Tolerance, room.height / scale + Tolerance};
}

}  // namespace

void TextLayout::Read(const QString& text, const TextLook& given, Proportion proportion) {
  look = given;
  shaper.Clear();
  std::u16string_view all(reinterpret_cast<const char16_t*>(text.utf16()), static_cast<std::size_t>(text.size()));
  tags = HasTags(all) ? ReadTags(all) : TaggedText{.Text = std::u16string(all), .Runs = {{0, all.size(), {}}}};
  characters = shaper.Shape(QString::fromStdU16String(tags.Text), look.weight, tags.Runs);
  Measure(proportion);
  ReadReadings();
}

void TextLayout::Measure(Proportion proportion) {
  std::size_t run = 0, insert = 0;
  for (auto& character : characters) {
    auto start = static_cast<std::size_t>(character.start);
    while (run + 1 < tags.Runs.size() && start >= tags.Runs[run + 1].Start) ++run;
    character.run = static_cast<int>(run);
    auto& style = tags.Runs[run].Style;
    character.size = style.Size ? InUnits(*style.Size, look.size) : look.size;
    if (insert < tags.Inserts.size() && tags.Inserts[insert].At == start) {
      auto& inserted = tags.Inserts[insert];
      character.insert = static_cast<int>(insert++);
      character.advance = inserted.Sprite.empty()
                              ? InUnits(inserted.Space, character.size)
                              : proportion(QString::fromStdU16String(inserted.Sprite)) * character.size;
    } else if (!character.isBreak) {
      character.advance = (character.advance + look.letterSpacing) * character.size;
    }
  }
  CloseGaps();
  ellipsis = shaper.Shape(QStringLiteral("…"), look.weight).front();
}

/// Brackets and commas in a row would leave holes of half a square between them.
void TextLayout::CloseGaps() {
  for (std::size_t i = 0; i + 1 < characters.size(); ++i) {
    auto &one = characters[i], &next = characters[i + 1];
    bool isGap = one.isClosing ? next.isClosing || next.isOpening : one.isOpening && next.isOpening;
    if (isGap && one.size == next.size) one.advance -= one.size / 2;
  }
}

void TextLayout::ReadReadings() {
  readings.clear();
  for (auto& note : tags.Readings) {
    auto start = [](const TextCharacter& character) { return static_cast<std::size_t>(character.start); };
    auto first = std::ranges::lower_bound(characters, note.Start, {}, start);
    auto last = std::ranges::lower_bound(characters, note.Start + note.Length, {}, start);
    if (first == last || note.Note.empty()) continue;
    Reading reading{.characters = shaper.Shape(QString::fromStdU16String(note.Note), look.weight)};
    reading.first = static_cast<int>(first - characters.begin());
    reading.last = static_cast<int>(last - characters.begin());
    for (auto& letter : reading.characters) {
      letter.start = first->start;
      letter.length = static_cast<int>(note.Length);
      letter.run = first->run;
      letter.size = std::max(first->size * ReadingSize, LeastReading);
      letter.advance *= letter.size;
      reading.width += letter.advance;
    }
    // A reading stays together with its text, which makes room for it. Half a letter may stand above the neighbours.
    double over = readings.empty() || readings.back().last < reading.first ? first->size * ReadingSize : 0;
    double wanting = (reading.width - over - WidthOf(reading.first, reading.last)) / static_cast<double>(last - first);
    for (auto character = first; character != last; ++character) {
      if (character != first) character->breaksBefore = false;
      if (wanting <= 0) continue;
      character->advance += wanting;
      character->shift += wanting / 2;
    }
    readings.push_back(std::move(reading));
  }
}

double TextLayout::WidthOf(int first, int last) const {
  while (last > first && characters[last - 1].isBlank) --last;
  double width = 0;
  for (int i = first; i < last; ++i) width += characters[i].advance;
  return std::max(0.0, width - (last > first ? look.letterSpacing * characters[last - 1].size : 0));
}

/// Where a line ends that begins with this character. A comma or bracket may reach out of it by its empty half.
int TextLayout::EndOfLine(int first, const LineRule& rule) const {
  constexpr double Earliest = 0.5;  // a shorter line would look torn
  int count = static_cast<int>(characters.size()), last = first, letter = first, phrase = first;
  for (double x = 0; last < count && !characters[last].isBreak; ++last) {
    auto& next = characters[last];
    if (next.breaksBefore) letter = last;
    if (next.beginsPhrase && x >= rule.width * Earliest) phrase = last;
    bool isFull = !next.isBlank && x + next.advance * (next.isClosing ? 0.5 : 1) > rule.width;
    if (isFull && last > first) {
      if (rule.keepsPhrases && phrase > first) return phrase;
      return letter > first ? letter : last;
    }
    x += next.advance;
  }
  return last;
}

/// The best way to set a short paragraph without adding a line: phrases stay whole, the lines of a centred text are of
/// similar length, and none ends with one or two letters alone.
TextLayout::LineRule TextLayout::RuleFor(int first, double width) const {
  constexpr int LongText = 8, ShortLine = 3, Steps = 6;
  struct Outcome {
    int lines{}, lastLength{};
  };
  int count = static_cast<int>(characters.size());
  auto with = [&](const LineRule& rule) {
    Outcome outcome;
    for (int from = first; from < count && !characters[from].isBreak && outcome.lines <= LongText;) {
      int last = EndOfLine(from, rule);
      outcome = {outcome.lines + 1, last - from};
      from = last;
    }
    return outcome;
  };
  LineRule rule{.width = width};
  int lines = with(rule).lines;
  if (lines < 2 || lines > LongText) return rule;
  rule.keepsPhrases = with({width, true}).lines == lines;
  if (AlignOf(first) == TagAlign::Center) {
    double tooNarrow = width / 2;
    for (int i = 0; i < Steps; ++i) {
      double middle = (tooNarrow + rule.width) / 2;
      (with({middle, rule.keepsPhrases}).lines == lines ? rule.width : tooNarrow) = middle;
    }
    return rule;
  }
  for (int letters = 0; letters <= ShortLine; ++letters) {
    LineRule narrower{width - letters * characters[first].size, rule.keepsPhrases};
    auto outcome = with(narrower);
    if (outcome.lines == lines && outcome.lastLength >= ShortLine) return narrower;
  }
  return rule;
}

void TextLayout::Break(const TextRoom& room) {
  lines.clear();
  int count = static_cast<int>(characters.size());
  double most = room.wraps ? room.width : TextRoom::Unlimited;
  for (int first = 0; first < count; ++first) {  // paragraphs
    auto rule = room.wraps ? RuleFor(first, most) : LineRule{.width = most};
    do {
      int last = EndOfLine(first, rule);
      double own = WidthOf(first, last);
      lines.push_back({.first = first, .last = last, .width = last - first > 1 ? std::min(own, most) : own});
      first = last;
    } while (first < count && !characters[first].isBreak);
  }
  if (count == 0 || characters.back().isBreak) lines.push_back({.first = count, .last = count});
}

void TextLayout::Stack() {
  size = {};
  const TextLine* before{};
  for (auto& line : lines) {
    line.above = line.below = 0;
    auto reach = [&](double letters) {
      line.above = std::max(line.above, letters * (look.lineHeight / 2 + Middle));
      line.below = std::max(line.below, letters * (look.lineHeight / 2 - Middle));
    };
    for (int i = line.first; i < line.last; ++i) reach(characters[i].size);
    if (line.first == line.last) {
      bool isEnd = line.first == static_cast<int>(characters.size());
      reach(!isEnd ? characters[line.first].size : characters.empty() ? look.size : characters.back().size);
    }
    double readingTop = 0;
    for (auto& reading : readings) {
      bool isHere = reading.first >= line.first && reading.first < line.last;
      if (!isHere) continue;
      double text = characters[reading.first].size, letter = reading.characters.front().size;
      readingTop = std::max(readingTop, text * ReadingBaseline + letter * ReadingHeight);
    }
    if (!before) {
      line.baseline = std::max(line.above, readingTop);
    } else {
      // The distance is the one that holds where the line before ends.
      auto& end = characters[std::min<std::size_t>(before->last, characters.size() - 1)];
      auto& given = StyleOf(end).LineHeight;
      double distance = before->below + line.above;
      if (given) distance = InUnits(*given, given->Kind == TagMeasure::Em ? end.size : distance);
      if (readingTop > 0) distance = std::max(distance, characters[before->first].size * SquareBottom + readingTop);
      if (end.isBreak) distance += look.paragraphSpacing;
      line.baseline = before->baseline + distance;
    }
    size = {std::max(size.width(), line.width), line.baseline + line.below};
    before = &line;
  }
}

bool TextLayout::Fits(const TextRoom& room, double by) {
  auto inside = Within(room, by);
  Break({.width = inside.width(), .wraps = room.wraps});
  Stack();
  return size.width() <= inside.width() && size.height() <= inside.height() &&
         lines.size() <= static_cast<std::size_t>(room.lines);
}

void TextLayout::Place(const TextRoom& room) {
  scale = 1;
  isCut = false;
  if (!Fits(room, 1)) {
    if (room.shrinks) {
      int tooLarge = ShrinkSteps, steps = MostShrunk;
      for (int middle; (middle = (steps + tooLarge) / 2) > steps;) {
        (Fits(room, static_cast<double>(middle) / ShrinkSteps) ? steps : tooLarge) = middle;
      }
      scale = static_cast<double>(steps) / ShrinkSteps;
      Fits(room, scale);
    }
    auto inside = Within(room, scale);
    auto isTooMuch = [&](const TextLine& last) {
      return lines.size() > static_cast<std::size_t>(room.lines) ||
             (room.cuts && last.baseline + last.below > inside.height());
    };
    while (lines.size() > 1 && isTooMuch(lines.back())) {
      lines.pop_back();
      lines.back().isCut = true;
    }
    for (auto& line : lines) {
      if (line.isCut || (room.cuts && line.width > inside.width())) Cut(line, inside.width());
    }
    Stack();
  }
  double width = room.width < TextRoom::Unlimited ? room.width / scale : size.width();
  shown.clear();
  for (auto& line : lines) PlaceLine(line, width);
}

/// Ends a line with three dots.
void TextLayout::Cut(TextLine& line, double width) {
  isCut = line.isCut = true;
  double beyond = 0;  // far more may stand in the line than there is room for
  for (int i = line.first; i < line.last; ++i) {
    beyond += characters[i].advance;
    if (beyond > width) line.last = i + 1;
  }
  auto dots = [&] { return ellipsis.advance * (line.last > line.first ? characters[line.last - 1].size : look.size); };
  auto isPoorEnd = [&] {
    auto& end = characters[line.last - 1];
    return end.isBlank || end.isClosing;
  };
  while (line.last > line.first && (WidthOf(line.first, line.last) + dots() > width || isPoorEnd())) --line.last;
  line.width = WidthOf(line.first, line.last) + dots();
}

void TextLayout::PlaceLine(TextLine& line, double width) {
  auto align = line.last > line.first ? AlignOf(line.last - 1) : look.align;
  double spare = width - line.width;
  line.x = align == TagAlign::Left ? 0 : align == TagAlign::Center ? spare / 2 : spare;

  std::vector<int> order;
  int deepest = 0;
  for (int i = line.first; i < line.last; ++i) {
    order.push_back(i);
    deepest = std::max(deepest, characters[i].level);
  }
  for (int level = deepest; level > 0; --level) {
    auto isDeep = [&](int i) { return characters[i].level >= level; };
    for (auto from = order.begin(); (from = std::find_if(from, order.end(), isDeep)) != order.end();) {
      auto to = std::find_if_not(from, order.end(), isDeep);
      std::reverse(from, to);
      from = to;
    }
  }

  double x = line.x;
  for (int i : order) {
    auto& character = characters[i];
    auto& raised = StyleOf(character).Raised;
    character.at = {x + character.shift, line.baseline - (raised ? InUnits(*raised, character.size) : 0)};
    x += character.advance;
    shown.push_back(character);
  }
  if (line.isCut && !characters.empty()) {  // an empty text is cut where there is no room at all
    auto dots = ellipsis;
    auto& end = characters[std::max(0, line.last - 1)];
    dots.start = end.start + end.length;
    dots.run = end.run;
    dots.size = end.size;
    dots.at = {x, line.baseline};
    shown.push_back(dots);
  }
  for (auto& reading : readings) {
    if (reading.first >= line.first && reading.first < line.last) PlaceReading(reading, line);
  }
}

/// Above the middle of its text, spread over it when it is shorter.
void TextLayout::PlaceReading(const Reading& reading, const TextLine& line) {
  auto &first = characters[reading.first], &last = characters[std::min(reading.last, line.last) - 1];
  double left = first.at.x() - first.shift, width = last.at.x() - last.shift + last.advance - left;
  double spread = std::max(0.0, width - reading.width) / static_cast<double>(reading.characters.size());
  double x = left + (width - reading.width - spread * static_cast<double>(reading.characters.size())) / 2;
  for (auto letter : reading.characters) {
    letter.at = {x + spread / 2, first.at.y() - first.size * ReadingBaseline};
    x += letter.advance + spread;
    shown.push_back(letter);
  }
}

int TextLayout::LinkAt(QPointF point) const {
  auto at = point / scale;
  for (auto& character : shown) {
    double half = character.size * look.lineHeight / 2, middle = character.at.y() - character.size * Middle;
    double left = character.at.x() - character.shift;
    if (std::abs(at.y() - middle) > half || at.x() < left || at.x() >= left + character.advance) continue;
    for (std::size_t i = 0; i < tags.Links.size(); ++i) {
      auto& link = tags.Links[i];
      auto start = static_cast<std::size_t>(character.start);
      if (start >= link.Start && start < link.Start + link.Length) return static_cast<int>(i);
    }
  }
  return -1;
}
