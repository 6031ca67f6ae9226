/*
 * Pins the MessagePack form of records byte by byte and checks what the reader accepts, repairs,
 * leaves out or refuses. Expected and damaged input is spelled in hex, which Bytes and Hex turn
 * into raw bytes and back. Generated samples are also passed through the msgpack library, so that
 * writer and reader are not only checked against each other.
 */
#include "api/records/codec.h"

#include <msgpack.hpp>

#include <gmock/gmock.h>

#include "api/records/all.h"
#include "base/log.h"
#include "tests/api/records/samples.h"

using testing::HasSubstr;

namespace {

// Collects two digits at a time and ignores spaces, so "91 A1" gives two bytes. A single digit
// left at the end is dropped.
std::string Bytes(std::string_view hex) {
  std::string bytes;
  std::string digits;
  for (char c : hex) {
    if (c == ' ') continue;
    digits += c;
    if (digits.size() < 2) continue;
    bytes += static_cast<char>(std::stoi(digits, nullptr, 16));
    digits.clear();
  }
  return bytes;
}

std::string Hex(std::string_view bytes) {
  std::string hex;
  // The bytes must be unsigned: as a negative char, anything from 80 on would give a negative
  // index after the shift.
  for (unsigned char byte : bytes) {
    constexpr auto* Digits = "0123456789ABCDEF";
    hex += {Digits[byte >> 4], Digits[byte & 15], ' '};
  }
  // Cuts the last space. For empty input the length wraps round to the largest size, and substr
  // still returns an empty string.
  return hex.substr(0, hex.size() - 1);
}

}  // namespace

TEST(Codec, WritesRecordsInTheirExactLayout) {
  auto hex = [](const auto& record) { return Hex(WriteMessagePack(record)); };
  // A record is a list of its fields by position, and missing ones hold their place as C0. Here 95
  // opens five fields, CD 01 2C is 300, and the 1 comes third.
  EXPECT_EQ(hex(EditSlotParametersPayload{.CharacterId = 300, .Position = 1}), "95 CD 01 2C C0 01 C0 C0");
  EXPECT_EQ(hex(UserProfileParameterPayload{.IsReceiveCircleInvitation = true}), "93 C0 C0 C3");
  // A list that is empty and one that is missing differ on the wire: 90 against C0.
  EXPECT_EQ(hex(FriendPayload{}), "91 90");
  EXPECT_EQ(hex(FriendPayload{.UserCodes = std::nullopt}), "91 C0");
  EXPECT_EQ(hex(SpotMeetingParameterPayload{.CharacterMasterIds = {5, std::nullopt, 7}}), "91 93 05 C0 07");
  // A member of a union is a pair of key and record. The key is written as a full 32-bit number
  // even when it is small; the reader also takes short keys, as the rows further down show.
  EXPECT_EQ(hex(SendCommandPayload{.Command = GoNextCommand{}}), "91 92 D2 00 00 00 01 90");
  EXPECT_EQ(hex(SendCommandPayload{.Command = Party{}}), "91 C0") << "no maze command";
  // -33 is the first negative number that no longer fits into a single byte, hence D0 in front.
  EXPECT_EQ(hex(TagValue{.Level = -33, .Value = 1}), "92 D0 DF CA 3F 80 00 00");
  EXPECT_EQ(hex(list<one<UsingItemParametersPayload>>{UsingItemParametersPayload{1, 2}, nullptr}), "92 92 01 02 C0");
  EXPECT_EQ(hex(ItemCharacterWeightMaster{.RarityProbabilities = rarity_rates{{GachaRarities::Sr, 0.5F}}}),
            "94 00 00 81 02 CA 3F 00 00 00 90");
}

TEST(Codec, WritesTimesInTheShortestForm) {
  auto hex = [](Instant time) { return Hex(WriteMessagePack(time)); };
  EXPECT_EQ(hex(Instant::FromUnixSeconds(1)), "D6 FF 00 00 00 01");
  // One tick of Duration is 100 nanoseconds. The 64-bit form keeps nanoseconds in its upper 30
  // bits, above 34 bits of seconds, so 100 shows up as 100 * 4 = 0x190 in the first half.
  EXPECT_EQ(hex(Instant::FromUnixSeconds(1) + Instant::Duration(1)), "D7 FF 00 00 01 90 00 00 00 01");
  EXPECT_EQ(hex(Instant::FromUnixSeconds(1LL << 32)), "D7 FF 00 00 00 01 00 00 00 00");
  // Only the 96-bit form has signed seconds, so every time before 1970 needs it. That includes the
  // default Instant below, the start of year 1.
  EXPECT_EQ(hex(Instant::FromUnixSeconds(-1)), "C7 0C FF 00 00 00 00 FF FF FF FF FF FF FF FF");
  EXPECT_EQ(hex({}), "C7 0C FF 00 00 00 00 FF FF FF F1 88 6E 09 00");
}

// The packaged library takes apart and rebuilds what we write, and we read that as the same record.
TEST(Codec, AgreesWithThePackagedLibraryOnEveryRecord) {
  Samples samples(1);
  for (auto* type : records::AllTypes()) {
    for (int round = 0; round < 5; ++round) {
      auto record = samples.Make(*type);
      records::Shape shape{.form = records::Form::One, .record = type};
      auto bytes = records::Write(shape, &record);
      auto plain = Plain(bytes);
      auto tree = msgpack::unpack(plain.data(), plain.size());
      ASSERT_EQ(tree->type, msgpack::type::ARRAY) << type->name;
      // Even missing fields must be written, or the later ones would shift to the wrong positions.
      ASSERT_EQ(tree->via.array.size, type->fields.size()) << type->name;
      msgpack::sbuffer rebuilt;
      // The library packs numbers in their shortest form, so a wide union key comes back narrow
      // and the reader has to take both.
      msgpack::pack(rebuilt, *tree);

      for (auto& source : {bytes, plain, std::string(rebuilt.data(), rebuilt.size())}) {
        records::Any copy;
        records::Target target{shape, &copy};
        auto read = records::Read(source, {&target, 1});
        ASSERT_TRUE(read) << read.error();
        // Copies are compared by writing them once more, which works for any type without knowing
        // its fields.
        EXPECT_EQ(Hex(records::Write(shape, &copy)), Hex(bytes)) << type->name;
      }
    }
  }
}

TEST(Codec, ReadsShorterLongerAndUnknownThings) {
  // The list ends after the channel, and the fields behind it keep their defaults.
  auto shorter = ReadMessagePack<SendChatMessageParameters>(Bytes("91 A1 78"));
  ASSERT_TRUE(shorter);
  EXPECT_EQ(shorter->ChannelId, "x");
  EXPECT_FALSE(shorter->StampId);

  auto longer =
      ReadMessagePack<DeletedDataObject>(Bytes("94 A1 78 CF 00 00 00 00 00 00 00 07 82 01 C0 02 91 C4 01 00 C1"));
  EXPECT_FALSE(longer) << "the surplus is stepped over, but C1 begins no value";
  // The same bytes, but the list now announces three values instead of four. The C1 lies behind
  // its end and is not looked at.
  longer = ReadMessagePack<DeletedDataObject>(Bytes("93 A1 78 CF 00 00 00 00 00 00 00 07 82 01 C0 02 91 C4 01 00 C1"));
  ASSERT_TRUE(longer) << longer.error();
  EXPECT_EQ(longer->Id, 7);

  // Keys 18, 35, nil and 18 again, the first one in the wide form. Rows that cannot be made stay
  // as empty places, so the others keep their index.
  auto rows = ReadMessagePack<list<IDataObject>>(Bytes("94 92 D2 00 00 00 12 92 05 06 92 23 91 01 C0 92 12 91 07"));
  ASSERT_TRUE(rows) << rows.error();
  ASSERT_EQ(rows->size(), 4);
  EXPECT_EQ((*rows)[0].As<Item>()->ItemMasterId, 6);
  EXPECT_FALSE((*rows)[1]) << "nobody has the key 35";
  EXPECT_FALSE((*rows)[2]);
  EXPECT_EQ((*rows)[3].Id(), 7);

  // This record has no fields, and even a map will do for it; Party refuses the same bytes below.
  EXPECT_TRUE(ReadMessagePack<GoNextCommand>(Bytes("81 01 02")));
  EXPECT_EQ(ReadMessagePack<f32>(Bytes("CB 3F E0 00 00 00 00 00 00")), 0.5F);
  EXPECT_EQ(ReadMessagePack<f32>(Bytes("FF")), -1.F);
  EXPECT_TRUE(ReadMessagePack<text>(Bytes("C0"))->IsMissing());
}

TEST(Codec, CompressesFrom64BytesOn) {
  // Texts of 32 to 255 bytes have a header of two bytes, so the result is exactly as long as asked
  // for before compression.
  auto sized = [](std::size_t bytes) { return WriteMessagePack(text(std::string(bytes - 2, 'x'))); };
  EXPECT_EQ(sized(63).size(), 63);
  // A pair: an extension of type 0x62 that holds the unpacked size, 0x40 = 64, and then the
  // compressed block as binary.
  EXPECT_EQ(Hex(sized(64)).substr(0, 14), "92 D4 62 40 C4");

  std::string large(3'000'000, 'y');
  // One different letter far into the text shows whether the blocks are joined in the right order.
  large[2'500'000] = 'z';
  auto blocks = WriteMessagePack(text(large));
  // 94 is a list of four: the sizes and three blocks. Unpacked, the text has a header of five
  // bytes, which the next line skips.
  EXPECT_EQ(blocks[0], '\x94') << "several blocks";
  EXPECT_EQ(Plain(blocks).substr(5), large);
  EXPECT_EQ(ReadMessagePack<text>(blocks), large);

  // The older form: one block in an extension of its own, its size in front.
  EXPECT_EQ(ReadMessagePack<text>(Bytes("C7 06 63 04 40 A3 61 62 63")), "abc");
}

TEST(Codec, NestsUpTo500Records) {
  auto chain = [](int depth) {
    one<RouteSelectionOption> option;
    std::string bytes;
    // Each round opens a record of seven fields whose last one is a list of one item, the next
    // record. The final C0 closes the chain with nil.
    for (int i = 0; i < depth; ++i) bytes += Bytes("97 00 00 C0 C0 C0 C0 91");
    return ReadMessagePack<one<RouteSelectionOption>>(bytes + '\xC0');
  };
  auto deepest = [&](int depth) {
    int records = 0;
    for (auto option = *chain(depth); option; ++records) {
      option = option->NextRoutes.empty() ? nullptr : one(option->NextRoutes[0]);
    }
    return records;
  };
  // Records and lists both count as levels, so 250 of each reach the limit of 500. One more record
  // is left empty, and the read still succeeds.
  EXPECT_EQ(deepest(250), 250) << "and as many lists";
  EXPECT_EQ(deepest(251), 250);
}

TEST(Codec, OneBadRowIsLeftOutAndTold) {
  std::vector<std::string> logged;
  Log::SetSink([&](LogLevel, std::string_view line) { logged.emplace_back(line); });
  // Three parties; the second has a type that is too large, the third a broken name. The last row is no record.
  auto rows = ReadMessagePack<list<IDataObject>>(
      Bytes("94 92 44 92 01 01 92 44 92 02 CE 80 00 00 00 92 44 94 03 01 01 A2 E3 3C 91 05"));
  // The sink refers to a local vector, and a failing ASSERT leaves the test at once, so it has to
  // be taken off first.
  Log::SetSink({});
  ASSERT_TRUE(rows) << rows.error();
  ASSERT_EQ(rows->size(), 4);
  EXPECT_EQ((*rows)[0].Id(), 1);
  EXPECT_FALSE((*rows)[1]);
  // E3 opens a character of three bytes, but "<" follows. The broken part is replaced and the rest
  // of the name is kept.
  EXPECT_EQ((*rows)[2].As<Party>()->Name.Raw(), "\uFFFD<");
  EXPECT_FALSE((*rows)[3]);
  // Two rows are empty, yet a single line is logged, with the cause of the first.
  EXPECT_THAT(logged, testing::ElementsAre(
                          testing::AllOf(HasSubstr("left out: 2"), HasSubstr("Party.Type: 2147483648 is too large"))));
}

TEST(Codec, WhatHoldsNoRecordsIsNoListOfThem) {
  EXPECT_TRUE(ReadMessagePack<list<one<ReceivedThing>>>("\x92\xC0\x90"));
  // The only element is a flag, and a text in the next line. Neither is a list or nil, so the
  // whole read fails instead of leaving out a row.
  EXPECT_FALSE(ReadMessagePack<list<one<ReceivedThing>>>(WriteMessagePack(BooleanResult{true})));
  EXPECT_FALSE(ReadMessagePack<list<IDataObject>>(WriteMessagePack(list<text>{"a"})));
}

TEST(Codec, NothingUnpacksToFarMoreThanItShould) {
  // Each default text takes one byte, and a long run of equal bytes shrinks to less than a
  // hundredth.
  auto packed = WriteMessagePack(list<text>(5'000'000));
  EXPECT_LT(packed.size(), 50'000);
  EXPECT_THAT(ReadMessagePack<list<text>>(packed).error(), HasSubstr("far more than it should"));
}

TEST(Codec, RefusesBadInputWithOneClearError) {
  struct Case {
    const char* hex;
    const char* error;
  };
  // Huge counts with hardly a byte behind them must end as a plain error, not as an attempt to
  // make room for them. That also holds for surplus fields, as in the map of 7F FF FF FF entries.
  // Announced sizes are checked against the block: -1, or 2 GB out of two bytes, is refused before
  // unpacking.
  for (auto [hex, error] : {
           Case{"", "ends too early"},
           Case{"92 01", "ends too early"},
           Case{"92 D2 00", "ends too early"},
           Case{"DD FF FF FF FF 01", "ends too early"},
           Case{"94 01 01 01 DB FF FF FF FF 61", "ends too early"},
           Case{"95 01 01 01 C0 DF 7F FF FF FF 01", "ends too early"},
           Case{"81 01 02", "a list was expected, not a map"},
           Case{"92 C0 01", "Party.Id: a whole number was expected, not nil"},
           Case{"92 01 A1 78", "Party.Type: a whole number was expected, not a text"},
           Case{"92 01 CE 80 00 00 00", "Party.Type: 2147483648 is too large"},
           Case{"91 CF FF FF FF FF FF FF FF FF", "Party.Id: 18446744073709551615 is too large"},
           Case{"94 01 01 01 C3", "Party.Name: a text was expected, not a flag"},
           Case{"92 C7 05 62 D2 FF FF FF FF C4 01 00", "announces a false size"},
           Case{"92 C7 05 62 CE 7F FF FF FF C4 02 00 00", "announces a false size"},
           Case{"92 C7 01 62 05 C4 02 FF FF", "is damaged"},
       }) {
    auto read = ReadMessagePack<Party>(Bytes(hex));
    ASSERT_FALSE(read) << hex;
    EXPECT_THAT(read.error(), HasSubstr(error)) << hex;
  }
  // The third field is a union but holds three values instead of a pair. Outside a list of rows,
  // that fails the whole record.
  EXPECT_EQ(ReadMessagePack<MazeState>(Bytes("93 C0 01 93 01 02 03")).error(),
            "Invalid Union data was detected. Type:global::Assets.Api.Client.IMazePhaseData");
  EXPECT_THAT(ReadMessagePack<Instant>(Bytes("D4 05 00")).error(), HasSubstr("another extension"));
  // So many seconds cannot be counted in ticks of 100 nanoseconds within 64 bits.
  EXPECT_FALSE(ReadMessagePack<Instant>(Bytes("C7 0C FF 00 00 00 00 7F FF FF FF FF FF FF FF")));
}
