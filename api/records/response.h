#ifndef READ_AGAIN
#pragma once
#endif

#include "api/records/begin.h"

// clang-format off

// What the server's answers consist of besides their results, and where the client finds everything else.

RECORD(Fault) F(text, ErrorCode) F(text, Message) F(text, StackTrace) END
/// `TypeName` is the name of the deleted row's record: "Character", "CharacterMaster".
RECORD(DeletedDataObject) F(text, TypeName) F(i64, Id) END
RECORD(BooleanResult) F(bool, IsSuccess) END
/// Sometimes an access token.
RECORD(StringResult) SECRET(text, String) END

RECORD(OndravaEnvironmentConfiguration)
  F(text, BackendUrl) F(text, MaintenanceUrl) F(text, AssetsUrl) F(bool, IsDebugMode) F(bool, IsAdult)
  F(text, StaticContentUrl) F(text, MasterDataUrl) F(text, PaymentHandlerUrl) F(bool, IsMaintenance)
  F(text, ContactFormUrl) F(i32, AppId) F(bool, IsSandbox) END
RECORD(MasterDataManifest) F(text, Uri) SECRET(text, SasToken) F(text, Version) F(i64, PublishTimestamp) END
RECORD(MasterDataPackage) F(list<IDataObject>, MasterData) F(text, Version) END

#include "api/records/end.h"
