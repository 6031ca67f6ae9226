#pragma once

#include "api/records/enumerations.h"

// What students say, by occasion. A voice's file is named after the member.

ENUMERATION(CharacterBattleVoiceTypes, Victory, Defeat, ActiveSkill1, ActiveSkill2, PassiveSkill1, PassiveSkill2,
            EXSkill, Hit1, Hit2, Hit3, Support, Jamming, Annihilated, Defeated, ActionSkip, Worry, Praise, Appreciate,
            Advantage, Struggle, Disadvantage, StartNormal, StartBoss, StartReply, StartFrightened,
            StartFrightenedReply, StartConfident, StartConfidentReply, StartNegative, StartNegativeReply, PracticeEnd)

ENUMERATION(CharacterMiscellaneousVoiceTypes, CallOut, Farewell, ResponseGood, ResponseBad, Question, Agreement,
            Disagreement, Rejection, Scream, Thank, Apology, Stop, Happiness, Pleasure, Shy, Displeasure, Anger,
            Sadness, Crying, Smile, Laugh, Confused, Surprised, Amazed, Panic, Fear, Hesitation, Suggesting, Objection,
            Serious1, Serious2, Moan)

ENUMERATION(CharacterSystemVoiceTypes, ReceiveCall, LeaveAlone, NewYear, Valentine, WhiteDay, AprilFool, JuneBride,
            Tanabata, Halloween, Christmas, UserBirthday, HomeMotion1, HomeMotion2, HomeMotion3, HomeMotion4,
            HomeMotion5, HomeMotion6, HomeNormal1, HomeNormal2, HomeNormal3, CharacterBirthday, Introduction,
            EnhanceLevel, LimitBreak1, LimitBreak2, EnhanceSkill, EnhanceModule, Present, FavoritePresent,
            EnhanceLikability, QuestStart, Title, TitleX, TitleShort, MazeStart, MazeSuccess, MazeFailure, MazeAdvance,
            MazeSelect1, MazeSelect2)
