#pragma once

#include <string_view>

#include "api/records/type.h"

namespace standin {

/// The type of the rows that an id names, by the id's own name: "BeforeShopProductMasterId" a `ShopProductMaster`,
/// "uCharacterId1" a `Character`, "mQuestId" a `QuestMaster`. None where it is no such name.
const records::Type* TargetOf(std::string_view name);
/// The kind of row that a field names, by its name or its type. Most fields name none.
const records::Type* TargetOf(const records::Field& field);

}  // namespace standin
