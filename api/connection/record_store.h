#pragma once

#include <vector>

#include "api/records/response.h"
#include "base/task.h"

/// Takes in the rows that an answer brings, changes and deletes.
class IRecordStore {
 public:
  virtual ~IRecordStore() = default;
  /// Takes the values out of `present`.
  virtual void Update(std::vector<IDataObject> present, const std::vector<one<DeletedDataObject>>& deleted) = 0;
  /// Waits for rows of which only a lost answer has told, for as long as the server can be reached.
  virtual Task<> CaughtUp() { co_return; }
};
