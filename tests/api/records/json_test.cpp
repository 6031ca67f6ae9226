/*
 * Checks the JSON form of records and the reading of whole API answers, in MessagePack and in
 * JSON. Records pass through the same shapes as in the binary codec, so a JSON copy can be
 * compared by its MessagePack bytes. Rows written by hand are held to strict rules with exact
 * errors, while answers are read more leniently and their values stay out of errors.
 */
#include "api/records/json.h"

#include <gmock/gmock.h>

#include "api/records/all.h"
#include "api/records/api_response.h"
#include "api/records/codec.h"
#include "base/json.h"
#include "tests/api/records/samples.h"

using testing::HasSubstr;

TEST(RecordJson, EveryRecordComesBackTheSame) {
  Samples samples(2);
  for (auto* type : records::AllTypes()) {
    auto record = samples.Make(*type);
    records::Shape shape{.form = records::Form::One, .record = type};
    // Secrets have to be shown here, or the copy would get asterisks in their place.
    auto text = WriteJson(records::ToJson(shape, &record, records::Secrets::Shown));
    records::Any copy;
    // Refusing unknown names makes the test fail if a field is written under a name that the
    // reader does not know.
    auto read = records::FromJson(shape, &copy, *ReadJson(text), records::Unknown::Refused);
    ASSERT_TRUE(read) << read.error();
    EXPECT_EQ(records::Write(shape, &copy), records::Write(shape, &record)) << type->name;
  }
}

TEST(RecordJson, SampleRowsAreWrittenByHand) {
  auto row = [](const char* json) { return records::RowFromJson(LocationMaster::record, *ReadJson(json)); };
  // Enumerations are taken by name or by number: 65 is 64 + 1, and Sunday is one of these two
  // bits. Null is fine for the optional count, but not for Order below.
  auto location = row(R"({"Id": 3, "Type": "Hard", "DayOfWeekFlags": 65, "Name": "Old town", "DailyTryCount": null})");
  ASSERT_TRUE(location) << location.error();
  auto* master = location->As<LocationMaster>();
  EXPECT_EQ(master->Type, LocationTypes::Hard);
  EXPECT_TRUE(Has(master->DayOfWeekFlags, DayOfWeekFlags::Sunday));
  EXPECT_EQ(master->Name, "Old town");
  EXPECT_FALSE(master->DailyTryCount);

  EXPECT_EQ(row(R"({"Nmae": "Old town"})").error(), "LocationMaster has no field Nmae");
  EXPECT_THAT(row(R"({"Type": "Harder"})").error(), HasSubstr("LocationMaster.Type: one of Unknown = 0, Normal = 1"));
  // A row written by hand has its bad value quoted, which helps to find it.
  EXPECT_EQ(row(R"({"Id": "x"})").error(), "LocationMaster.Id: a whole number was expected, not \"x\"");
  EXPECT_EQ(row(R"({"Order": null})").error(), "LocationMaster.Order: a whole number was expected, not null");
}

TEST(RecordJson, AnAnswerIsNotQuoted) {
  SignInPayload payload;
  auto read = RecordFromJson(*ReadJson(R"({"Parameter2": ["password"]})"), payload);
  // The comparison is exact, so the password in the list would make it fail if the error repeated
  // it.
  EXPECT_EQ(read.error(), "SignInPayload.Parameter2: a text was expected");
}

TEST(RecordJson, OneBadRowIsLeftOut) {
  MasterDataPackage package;
  auto read = RecordFromJson(
      *ReadJson(R"({"MasterData": [{"QuestMaster": {"Id": 1}}, {"QuestMaster": {"Id": "x"}}, {"Nobody": {}}]})"),
      package);
  ASSERT_TRUE(read) << read.error();
  // The bad row and the one of an unknown type keep their places, so the list still has three.
  ASSERT_EQ(package.MasterData.size(), 3);
  EXPECT_EQ(package.MasterData[0].Id(), 1);
  EXPECT_FALSE(package.MasterData[1]);
}

TEST(RecordJson, TheLogSeesNoSecrets) {
  // PrintRecord keeps the names of secret fields and masks their values; a missing value stays
  // null.
  EXPECT_EQ(PrintRecord(SignInPayload{SignInProviders::SignInWithApple, "me@example.com", "password"}),
            R"({"Provider":"SignInWithApple","Parameter1":"***","Parameter2":"***"})");
  EXPECT_EQ(PrintRecord(SendChatMessageParameters{.ChannelId = "c", .Message = PlayerText("hello")}),
            R"({"ChannelId":"c","Message":"***","StampId":null})");
  EXPECT_EQ(PrintRecord(SendCommandPayload{.Command = SelectOptionCommand{3}}),
            R"({"Command":{"SelectOptionCommand":{"OptionId":3}}})");
}

TEST(ApiResponse, IsFiveValuesInARow) {
  // The values follow each other without a list around them: errors, result, present rows, deleted
  // rows, notifications. Each is packed on its own. The name of 99 letters takes the third past 64
  // bytes, so a compressed value stands between plain ones.
  std::string five = WriteMessagePack(list<one<Fault>>()) + WriteMessagePack(BooleanResult{true}) +
                     WriteMessagePack(list<IDataObject>{Party{.Id = 4, .Name = PlayerText(std::string(99, 'x'))}}) +
                     WriteMessagePack(list<one<DeletedDataObject>>{DeletedDataObject{"Party", 5}}) +
                     WriteMessagePack(list<INotificationContent>{TalkCreate{6}});
  // Reading stops after the fifth value, so the C1 behind it does no harm.
  auto response = ReadApiResponse<one<BooleanResult>>("application/vnd.msgpack; charset=x", five + "\xC1 more");
  ASSERT_TRUE(response) << response.error();
  EXPECT_TRUE(response->Result->IsSuccess);
  EXPECT_EQ(response->Present[0].Id(), 4);
  EXPECT_EQ(response->Deleted[0]->TypeName, "Party");
  EXPECT_EQ(response->Notifications[0].As<TalkCreate>()->TalkId, 6);

  EXPECT_FALSE(ReadApiResponse<one<BooleanResult>>(five.substr(0, five.size() - 1)));
  // A bare flag cannot be nil, whereas a record as the result can, as the next lines show.
  EXPECT_FALSE(ReadApiResponse<bool>("\xC0\xC0\xC0\xC0\xC0"));
  auto nothing = ReadApiResponse<one<BooleanResult>>("\xC0\xC0\xC0\xC0\xC0");
  ASSERT_TRUE(nothing);
  EXPECT_FALSE(nothing->Result);
  EXPECT_TRUE(nothing->Errors.IsMissing());
  // With a content type given, the same five nils are refused, because the lists must be there.
  EXPECT_THAT(ReadApiResponse<one<BooleanResult>>("application/vnd.msgpack", "\xC0\xC0\xC0\xC0\xC0").error(),
              HasSubstr("no list of Errors"));
}

TEST(ApiResponse, MayBeAJsonObject) {
  auto read = [](std::string_view type, std::string_view body) {
    return ReadApiResponse<one<OndravaEnvironmentConfiguration>>(type, body);
  };
  // Unknown names such as More are skipped, and fields that are not sent keep their defaults.
  // Present may be left out altogether, but not be null, as below.
  auto response = read("application/json;charset=utf-8",
                       R"({"errors": [], "Result": {"BackendUrl": "http://localhost", "AppId": 7, "More": 1}})");
  ASSERT_TRUE(response) << response.error();
  EXPECT_EQ(response->Result->BackendUrl, "http://localhost");
  EXPECT_EQ(response->Result->AppId, 7);
  EXPECT_EQ(response->Result->AssetsUrl, "");

  EXPECT_EQ(read("application/json", "null").error(), "failed deserialize api response\nnull");
  EXPECT_THAT(read("application/json", R"({"Present": null})").error(), HasSubstr("no list of Present"));
  EXPECT_FALSE(read("application/json", "<html>"));
  EXPECT_FALSE(read("application/json", R"({"message": "Bad gateway"})"));
  // The type is compared exactly up to the semicolon, so a capital letter or a space before it is
  // enough to be refused. The error repeats just that part, space included.
  for (auto type : {"Application/json", "application/json ;charset=utf-8", "text/html", ""}) {
    EXPECT_EQ(read(type, "{}").error(), std::string(type).substr(0, std::string(type).find(';')) +
                                            " of api response is unsupported content type");
  }
}
