#pragma once

#include "api/endpoints/op.h"

// Accounts, worlds and the data of the game.
// clang-format off

struct AuthResult; struct AuthenticateVantorClientPayload; struct BooleanResult; struct GetAccessTokenPayload;
struct MasterDataManifest; struct OndravaEnvironmentConfiguration; struct SignInPayload; struct StringResult;
struct UpgradeGuestAccountPayload; struct UserProfile; struct UserProfileParameterPayload; struct WorldResult;

OP(GetApiAccountUsers, "/api/account/users/{userCode}", one<UserProfile>(text))
OP(PostApiAccountLogin, "/api/account/login", one<BooleanResult>())
OP(PostApiAccountUserProfile, "/api/account/user/profile", one<BooleanResult>(UserProfileParameterPayload))
OP(PostApiAccountUserTrophy, "/api/account/user/trophy?mTrophyId", one<BooleanResult>(opt<i64>))
OP(PostApiAccountUserFriendMemory, "/api/account/user/friendMemory?mMemoryId", one<BooleanResult>(opt<i64>))
OP(PostApiAccountUserCharacterThumbnail, "/api/account/user/character-thumbnail?thumbnailMasterId&characterMasterId",
   one<BooleanResult>(opt<i64>, opt<i64>))
OP(PostApiAccountUserMemoryThumbnail, "/api/account/user/memory-thumbnail?thumbnailMasterId&memoryMasterId",
   one<BooleanResult>(opt<i64>, opt<i64>))
OP(PostApiAccountUserTrophiesViewed, "/api/account/user/trophies/{mTrophyId}/viewed", one<BooleanResult>(i64))
OP(PostApiAccountBirthday, "/api/account/birthday?birthdayDay&birthdayMonth", one<BooleanResult>(opt<i32>, opt<i32>))
OP(PostApiAccountDelete, "/api/account/delete", one<BooleanResult>())
OP(PostApiAccountVantorAuthClient, "/api/Account/Vantor/authClient", one<AuthResult>(AuthenticateVantorClientPayload))
OP(PostApiAccountSignIn, "/api/Account/signIn", one<AuthResult>(SignInPayload))
OP(PostApiAccountUpgradeGuestAccount, "/api/Account/upgradeGuestAccount",
   one<BooleanResult>(UpgradeGuestAccountPayload))
OP(PostApiAccountGetHelloToken, "/api/Account/getHelloToken", one<AuthResult>())
OP(PostApiAccountGetAccessToken, "/api/Account/getAccessToken", one<AuthResult>(GetAccessTokenPayload))

OP(GetApiWorlds, "/api/worlds", one<WorldResult>())
OP(PostApiWorldsLogin, "/api/worlds/{worldMasterId}/login", one<StringResult>(i64))

OP(GetApiDataMaster, "/api/data/master", one<MasterDataManifest>())
OP(GetApiDataUser, "/api/data/user", list<IDataObject>())

OP(GetApiEnvironmentEnvConfiguration, "/api/Environment/EnvConfiguration", one<OndravaEnvironmentConfiguration>())
