/*
 * Walks an argument's type description down to its plain values and judges each one by its name
 * and type. EachPart does the walking for both public functions: ExpectKnownIds gives it types
 * alone, and CheckArgument gives it a value as well. Both ask TableOf which table an id belongs
 * to, so a name that passes the first is looked up the same way in the second. The first failure
 * throws and ends the walk.
 */
#include "standin/arguments.h"

#include <QString>
#include <algorithm>
#include <array>
#include <cctype>
#include <charconv>
#include <map>

#include <fmt/core.h>

#include "api/records/all.h"
#include "base/error.h"
#include "standin/links.h"
#include "standin/routes.h"

namespace standin {

namespace {

using records::Form;

/// Ids whose names say something else. A body that is a mere list has the name of its operation.
const std::map<std::string_view, const records::Type*> OtherNames{
    {"thumbnailMasterId", &ThumbnailFrameMaster::record},  {"soundtrackMasterId", &HomeSoundtrackMaster::record},
    {"mGachaDetailsId", &GachaDetailMaster::record},       {"ModuleItemMasterId", &ModuleGearItemMaster::record},
    {"AddRelicMasterId", &MazeRelicMaster::record},        {"SmartCharacterIdMaster1", &CharacterMaster::record},
    {"SmartCharacterIdMaster2", &CharacterMaster::record}, {"SmartCharacterIdMaster3", &CharacterMaster::record},
    {"SmartCharacterIdMaster4", &CharacterMaster::record}, {"PostApiSnsPostsReads", &SnsPostMaster::record},
};

/// These name no row of a table, and their operations look for themselves.
constexpr std::array<std::string_view, 11> Free{
    "accountId",          "userId",          "uUserId", "ApplicationId", "thingId",
    "ItemBundleMasterId",                     // what was chosen out of a bundle
    "rankingMasterId",    "RouteMasterId",    // these are reckoned
    "uCircleMemberId",    "CircleMemberIds",  // of other players
    "uVolunteerId",                           // yesterday's can be begun for a while
};

/// How many letters players have for what they write.
const std::map<std::string_view, qsizetype> Letters{
    {"Name", 12}, {"name", 12}, {"Comment", 80}, {"Introduction", 60}, {"Message", 60}};

bool IsFree(std::string_view name) { return std::ranges::find(Free, name) != Free.end(); }

const records::Type* TableOf(std::string_view name, const records::Shape& shape) {
  // Free names come first, so they stay unchecked even where the shape itself names a record.
  if (shape.form != Form::Whole64 || IsFree(name)) return nullptr;
  auto other = OtherNames.find(name);
  return shape.record ? shape.record : other != OtherNames.end() ? other->second : TargetOf(name);
}

/// Does something with each part that is neither a list nor a record. Without a value only the types matter.
template <class Work>
void EachPart(std::string_view name, const records::Shape& shape, const void* value, Work work) {
  // A missing value ends the walk here, so work isn't called for it and nothing is refused.
  if (value && records::IsMissing(shape, value)) return;
  auto fieldsOf = [&](const records::Type& type, const void* record) {
    for (auto& field : type.fields) {
      if (!field.shape) continue;
      EachPart(field.name, *field.shape, record ? static_cast<const char*>(record) + field.offset : nullptr, work);
    }
  };
  if (shape.form == Form::List) {
    // Items keep the name of their list, so a list of ids is judged by the list's own name.
    // Without a value one visit to the item type is enough.
    if (!value) return EachPart(name, *shape.item, nullptr, work);
    auto [items, count] = shape.items(value);
    for (std::size_t i = 0; i < count; ++i) {
      EachPart(name, *shape.item, static_cast<const char*>(items) + i * shape.itemSize, work);
    }
  } else if (shape.form == Form::Record) {
    fieldsOf(*shape.record, value);
  } else if (shape.form == Form::One || shape.form == Form::Member) {
    // A value tells its own record type, which may be one of several. Without one, every type that
    // could stand here is walked, and so a record type must not lead back to itself.
    if (value) {
      auto& record = *static_cast<const records::Any*>(value);
      if (record) fieldsOf(record.RecordType(), record.Address());
      return;
    }
    for (auto* type : records::AllTypes()) {
      if (shape.form == Form::One ? type == shape.record : type->member == shape.member) fieldsOf(*type, nullptr);
    }
  } else {
    work(name, shape, value);
  }
}

/// One of an enumeration's members. Those that are bits can be combined.
bool IsMember(std::string_view members, i32 value) {
  // For a value without a name, NameOf gives back the number as text.
  if (records::NameOf(members, value) != std::to_string(value)) return true;
  i32 bits = 0;
  // The loop ends when the shifted bit turns negative. With bits named 1 and 4 the mask is 5: the
  // value 5 passes, while 6 leaves 2 over and fails.
  for (i32 bit = 1; bit > 0; bit <<= 1) {
    if (records::NameOf(members, bit) != std::to_string(bit)) bits |= bit;
  }
  return members.starts_with("None = 0") && (value & ~bits) == 0;
}

// Counts UTF-16 units, not bytes: a kana is three bytes but counts as one, and most emoji count as
// two.
qsizetype LengthOf(std::string_view text) {
  return QString::fromUtf8(text.data(), static_cast<qsizetype>(text.size())).size();
}

}  // namespace

void ExpectKnownIds(std::string_view name, const records::Shape& shape) {
  EachPart(name, shape, nullptr, [&](std::string_view part, const records::Shape& of, const void*) {
    // The search heeds case, so a number named just "id" isn't held to this rule.
    bool isId = of.form == Form::Whole64 && (part.contains("Id") || part.starts_with("PostApi"));
    if (!isId || TableOf(part, of) || IsFree(part)) return;
    throw Error(Error::Kinds::InvalidOperation, fmt::format("nobody can tell which row the {} of a call is", part));
  });
}

void CheckArgument(const Call& call, std::string_view name, const records::Shape& shape, const void* value) {
  EachPart(name, shape, value, [&](std::string_view part, const records::Shape& of, const void* at) {
    auto refuse = [&](const auto& what) {
      throw Refusal{"argument", "データが正しくありません。", fmt::format("{} {}", part, what)};
    };
    if (auto* table = TableOf(part, of)) {
      auto id = *static_cast<const i64*>(at);
      // Master rows belong to the world and are the same for all; any other table is looked up
      // among the player's own rows.
      const Rows& rows = table->member == records::Union::master ? static_cast<const Rows&>(call.world) : call.player;
      // Numbered places may be left empty: 0 passes for SmartCharacterIdMaster3, but under a name
      // without a closing digit it must be a row like any other id.
      bool isEmptyPlace = id == 0 && std::isdigit(part.back());
      if (!isEmptyPlace && !rows.Has(*table, id)) refuse(id);
    } else if (!of.members.empty()) {
      auto choice = *static_cast<const i32*>(at);
      if (!IsMember(of.members, choice)) refuse(choice);
    } else if (of.form == Form::Text || of.form == Form::Written) {
      auto length = LengthOf(of.form == Form::Text ? std::string_view(*static_cast<const text*>(at))
                                                   : static_cast<const PlayerText*>(at)->Raw());
      // The limit itself is still allowed: a Name of 12 passes and one of 13 is refused. Texts
      // whose names aren't listed may have any length.
      auto most = Letters.find(part);
      if (most != Letters.end() && length > most->second) refuse(length);
    }
  });
}

}  // namespace standin
