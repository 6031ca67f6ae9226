/*
 * Reads and writes JSON as `Value` trees, checking exact numbers, escapes, layout and the place
 * named in an error.
 */
#include "base/json.h"

#include <gtest/gtest.h>

TEST(Json, ReadsEveryKindOfValue) {
  // The id is 2^53 + 1, which a double can't hold, so whole numbers must stay whole. The huge one
  // exceeds 64 bits and becomes a double. The last half of a surrogate pair stands alone and is
  // read as U+FFFD.
  auto read = ReadJson(
      " {\"Name\": \"a\\n\\\"\\u00e9\\ud83d\\ude00\\ud83d\", \"Id\": 9007199254740993, \"Rate\": -1.5e2,"
      " \"Huge\": 99999999999999999999, \"List\": [true, false, null, [], {}]} ");
  ASSERT_TRUE(read) << read.error();
  EXPECT_EQ(*read, Value(Value::Object{{"Name", "a\n\"é😀\uFFFD"},
                                       {"Id", 9007199254740993},
                                       {"Rate", -150.0},
                                       {"Huge", 1e20},
                                       {"List", Value::List{true, false, nullptr, Value::List{}, Value::Object{}}}}));
}

TEST(Json, WhatIsWrittenReadsBackTheSame) {
  Value tree = Value::Object{{"a\x01\\", Value::List{1, 0.1, "x\ty\u2028", nullptr, true}}, {"b", Value::Object{}}};
  EXPECT_EQ(ReadJson(WriteJson(tree)), tree);
  EXPECT_EQ(ReadJson(WriteJson(tree, 2)), tree);
  EXPECT_EQ(WriteJson(Value::List{1, Value::Object{{"n", "\n"}}}), R"([1,{"n":"\n"}])");
  EXPECT_EQ(WriteJson(Value::Object{{"n", Value::List{1}}}, 2), "{\n  \"n\": [\n    1\n  ]\n}");
}

TEST(Json, NamesMayStandWithoutQuotesWhereThatIsWanted) {
  EXPECT_EQ(ReadJson("{Text_1: \"a\", \"b\": {c:1}}", JsonNames::Plain),
            Value(Value::Object{{"Text_1", "a"}, {"b", Value::Object{{"c", 1}}}}));
  EXPECT_FALSE(ReadJson("{: 1}", JsonNames::Plain));
}

TEST(Json, RefusesWhatIsNoJson) {
  for (std::string text : {"", "{", "[1,", "[1,]", "{\"a\"}", "{\"a\":1,}", "{a:1}", "\"x", "\"\\u12\"", "\"\\x\"",
                           "01", "1.", "+1", "-", "1e", "tru", "1 2", "\"a\nb\"", "[1}"}) {
    EXPECT_FALSE(ReadJson(text)) << text;
  }
  // A million open brackets must give an error and not use up the stack.
  EXPECT_FALSE(ReadJson(std::string(1'000'000, '[')));
  // Columns count from 1: a space, three characters for the name, the colon and a space put the x
  // at 7.
  EXPECT_EQ(ReadJson("{\n \"a\": x}").error(), "JSON, line 2, column 7: a value is missing");
}
