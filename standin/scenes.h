#pragma once

#include <string>

#include "api/records/record.h"
#include "standin/rows.h"

struct SceneFrameMaster;

namespace standin {

/// A scene of a story, read from a script that a person writes:
///
///   @place 30122                     where it plays; after a short blackout, or `white`, `curtain`, `diagonal`, `cut`
///   @music 10001                     until the next one; `@ambience` likewise, `@sound bell` with the next line
///   @stage ひなた シオン*             who is there, from left to right; with a star they are seen from behind
///   ひなた happy: 指揮官、こっちです！    who speaks, in which mood, and what they say
///   あなた: はい、いま行きます。            the player
///   : 春の風が、入部届を一枚さらっていった。   nobody. {name} is the player's name, <r=はる>春</r> a reading
///   ? important                      the player chooses, once and for all; without the word anew each time
///   > 走る | ひなた 10                  an answer, and whom it pleases by how much
///   ひなた laugh: はやいです！            only after this answer
///   =                                for all again
///   # a remark
///
/// Saved games name questions and answers by their places, so new ones come after those that are there.
///
/// Moods are calm, happy, laugh, shy, angry, sad, surprised, confused, scared, proud, quiet and idea. Whoever else
/// speaks needs no place on the stage. Meetings in town ask "? spot", where an answer worth 20 delights.
///
///   @near ひなた                      comes up to the player; `@far` goes back
///   @walk ひなた -300                 so far to the right, in units of the screen
///   @shake ひなた                     trembles with the next line; `place` and `screen` can, too
///   @face ひなた                      seen from so near that nothing but her fits; alone it ends
///   @call シオン レン                  whose faces are on the phone; alone it ends
///   @item 1021                       what is held up; alone it ends
///   @memory 1001, @film opening, @figure 100101 SecondCameraIn, @plain black      in place of a place
///   @look 200 0 1.2 3                the view moves: how far right and up, how near, in how many seconds
///   @from 0 -270 1                   where it begins
///   @effect petals                   plays with the next line
///   @title school                    shows the scene's title
///   @flash                           twice white, before the next line
///   @loud, @louder, @slow            how the next line is written
///   -                                a moment without words
struct Scene {
  list<one<SceneFrameMaster>> frames;
  /// The choices, which are master rows.
  list<IDataObject> choices;
};

/// Throws with the number of the line that is wrong.
Scene ReadScene(const GameWorld& world, const std::string& script, i64 sceneId);

}  // namespace standin
