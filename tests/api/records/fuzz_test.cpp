#include "tests/api/records/fuzz.h"

#include <random>

#include <gtest/gtest.h>

#include "api/records/codec.h"
#include "base/log.h"
#include "tests/api/records/samples.h"

// A short run with damaged samples; ./fuzz_records goes on from there for as long as it is let.
TEST(Codec, SurvivesDamagedInput) {
  Log::SetFilter(LogLevel::Exception);  // it would tell of all that is left out
  std::mt19937 random(7);
  Samples samples(7);
  auto types = records::AllTypes();
  for (int round = 0; round < 20'000; ++round) {
    list<IDataObject> rows;
    while (rows.size() < 3) rows.push_back(samples.Make(*types[random() % types.size()]));
    auto bytes = WriteMessagePack(rows);
    if (round % 8) bytes = Plain(bytes);
    for (auto damage = random() % 4; damage > 0; --damage) {
      auto at = random() % bytes.size();
      if (random() % 8 == 0) bytes.resize(at + 1);
      bytes[std::min(at, bytes.size() - 1)] = static_cast<char>(random());
    }
    Fuzz(bytes);
  }
  Log::SetFilter(LogLevel::Log);
}
