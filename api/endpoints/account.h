#pragma once

#include "api/endpoints/op.h"

// Accounts, worlds and the data of the game.
// clang-format off

struct AuthResult; struct AuthenticateVantorClientPayload; struct BooleanResult; struct GetAccessTokenPayload;
struct MasterDataManifest; struct OndravaEnvironmentConfiguration; struct SignInPayload; struct StringResult;
struct UpgradeGuestAccountPayload; struct UserProfile; struct UserProfileParameterPayload; struct WorldResult;

OP(GetApiAccountUsers, Reads, "/api/account/users/{userCode}", one<UserProfile>(text))
OP(PostApiAccountLogin, Repeatable, "/api/account/login", one<BooleanResult>())
OP(PostApiAccountUserProfile, Repeatable, "/api/account/user/profile", one<BooleanResult>(UserProfileParameterPayload))
OP(PostApiAccountUserTrophy, Repeatable, "/api/account/user/trophy?mTrophyId", one<BooleanResult>(opt<i64>))
OP(PostApiAccountUserFriendMemory, Repeatable, "/api/account/user/friendMemory?mMemoryId", one<BooleanResult>(opt<i64>))
OP(PostApiAccountUserCharacterThumbnail, Repeatable, "/api/account/user/character-thumbnail?thumbnailMasterId&characterMasterId",
   one<BooleanResult>(opt<i64>, opt<i64>))
OP(PostApiAccountUserMemoryThumbnail, Repeatable, "/api/account/user/memory-thumbnail?thumbnailMasterId&memoryMasterId",
   one<BooleanResult>(opt<i64>, opt<i64>))
OP(PostApiAccountUserTrophiesViewed, Repeatable, "/api/account/user/trophies/{mTrophyId}/viewed",
   one<BooleanResult>(i64))
OP(PostApiAccountBirthday, Repeatable, "/api/account/birthday?birthdayDay&birthdayMonth",
   one<BooleanResult>(opt<i32>, opt<i32>))
OP(PostApiAccountDelete, Repeatable, "/api/account/delete", one<BooleanResult>())
OP(PostApiAccountVantorAuthClient, Repeatable, "/api/Account/Vantor/authClient",
   one<AuthResult>(AuthenticateVantorClientPayload))
OP(PostApiAccountSignIn, Repeatable, "/api/Account/signIn", one<AuthResult>(SignInPayload))
OP(PostApiAccountUpgradeGuestAccount, Repeatable, "/api/Account/upgradeGuestAccount",
   one<BooleanResult>(UpgradeGuestAccountPayload))
OP(PostApiAccountGetHelloToken, Repeatable, "/api/Account/getHelloToken", one<AuthResult>())
OP(PostApiAccountGetAccessToken, Repeatable, "/api/Account/getAccessToken", one<AuthResult>(GetAccessTokenPayload))

OP(GetApiWorlds, Reads, "/api/worlds", one<WorldResult>())
OP(PostApiWorldsLogin, LookedAfter, "/api/worlds/{worldMasterId}/login", one<StringResult>(i64))

OP(GetApiDataMaster, Reads, "/api/data/master", one<MasterDataManifest>())
OP(GetApiDataUser, Reads, "/api/data/user", list<IDataObject>())

OP(GetApiEnvironmentEnvConfiguration, Reads, "/api/Environment/EnvConfiguration",
   one<OndravaEnvironmentConfiguration>())
