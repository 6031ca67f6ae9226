#pragma once

#include <string>
#include <vector>

#include "api/records/record.h"
#include "base/fields.h"
#include "base/kept.h"
#include "base/task.h"

class IEpisodeService;
class IGameNavigator;
class IGameNotificationsMessageBroker;
class IMemoryDB;
class IToastComponent;
struct Character;
struct CharacterBaseMaster;

/// Who a student is when she isn't fighting, as `PersonSheet.qml` shows it.
struct PersonView {
  struct Row {
    std::string Name, Value;
    FIELDS(Name, Value)
  };
  std::string Name, NameRuby, Description;
  std::vector<Row> Rows;
  FIELDS(Name, NameRuby, Description, Rows)
};
PersonView PersonOf(const CharacterBaseMaster& student, std::string withoutSchool = "--");

/// "5/20": how well the player knows her, of what is possible.
std::string AffectionText(i32 level, i32 most);
/// As far as a student can get with her present rarity.
i32 MaxAffectionLevel(const IMemoryDB& db, const Character& student);

/// Says that the story of a student's own has opened, and answers whether the player goes there.
Task<bool> TellOfOwnEpisode(IGameNavigator& navigator, const Character& student, bool canDecline);

/// The story of a student's own, which she tells to those who know her well.
class OwnEpisode : public Kept {
 public:
  /// The level that it takes; none where there is no story.
  opt<i32> UnlockLevel(const Character& student) const;
  bool IsLocked(const Character& student) const;
  /// Says what is missing, if anything is.
  Task<> MoveTo(i64 characterId);

 private:
  IEpisodeService& episodes = Given();
  IGameNotificationsMessageBroker& notifications = Given();
  IMemoryDB& db = Given();
  IToastComponent& toast = Given();
};
