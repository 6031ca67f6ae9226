#pragma once

#include <string>

#include "api/records/record.h"
#include "standin/rows.h"

struct SceneFrameMaster;

namespace standin {

/// A scene of a story, read from a script that a person writes:
///
///   @place 30122                     where it plays, with a short blackout between two places
///   @music 10001                     until the next one
///   @stage ひなた シオン               who is there, from left to right
///   @sound bell                      heard with the next line
///   ひなた happy: 指揮官、こっちです！    who speaks, in which mood, and what they say
///   あなた: はい、いま行きます。            the player
///   : 春の風が、入部届を一枚さらっていった。   nobody
///   ? important                      the player chooses, once and for all; without the word anew each time
///   > 走る | ひなた 10                  an answer, and whom it pleases by how much
///   ひなた laugh: はやいです！            only after this answer
///   =                                for all again
///   # a remark
///
/// Moods are calm, happy, laugh, shy, angry, sad, surprised, confused, scared, proud, quiet and idea. Whoever else
/// speaks needs no place on the stage. Meetings in town ask "? spot", where an answer worth 20 delights.
struct Scene {
  list<one<SceneFrameMaster>> frames;
  /// The choices, which are master rows.
  list<IDataObject> choices;
};

/// Throws with the number of the line that is wrong.
Scene ReadScene(const GameWorld& world, const std::string& script, i64 sceneId);

}  // namespace standin
