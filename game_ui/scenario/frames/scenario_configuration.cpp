/*
 * Reads the stored JSON of a frame into its configuration, and a dummy branch by hand, because its
 * masters are records with a conversion of their own.
 */
#include "game_ui/scenario/frames/scenario_configuration.h"

#include "api/records/json.h"
#include "base/convert.h"
#include "base/json.h"
#include "base/log.h"

void DummySceneBranch::FromValue(const Value& from) {
  (void)RecordFromJson(from["BranchMaster"], BranchMaster);
  // An answer takes its place in the list before it is read, so one that cannot be read stays
  // there too.
  for (auto& answer : from["BranchMasterSelections"].Items()) {
    (void)RecordFromJson(answer, BranchMasterSelections.emplace_back());
  }
  ::FromValue(from["SelectedBranchMasterSelectionId"], SelectedBranchMasterSelectionId);
}

Value DummySceneBranch::ToValue() const {
  Value::List answers;
  for (auto& answer : BranchMasterSelections) answers.push_back(RecordToJson(answer));
  return Value::Object{{"BranchMaster", RecordToJson(BranchMaster)},
                       {"BranchMasterSelections", std::move(answers)},
                       {"SelectedBranchMasterSelectionId", ::ToValue(SelectedBranchMasterSelectionId)}};
}

ScenarioConfiguration ScenarioConfiguration::Read(std::string_view json) {
  ScenarioConfiguration configuration;
  // An empty text is a frame without content and no error, so nothing is logged.
  if (json.empty()) return configuration;
  auto read = ReadJson(json, JsonNames::Plain);
  if (read && read->IsObject()) {
    FromValue(*read, configuration);
  } else {
    Log::Error("A frame of a story cannot be read: " + (read ? "it is no object" : read.error()));
  }
  return configuration;
}
