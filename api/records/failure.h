#pragma once

#include <string>

#include "api/records/type.h"
#include "base/error.h"

// How the readers of records fail: by an exception that names the field, which never leaves the reader.

namespace records {

[[noreturn]] void Fail(const std::string& what);

/// An error that names its place already, or needs none: no record and field are put before its text.
struct PlacedError : Error {
  using Error::Error;
};
[[noreturn]] void FailIn(const Type& type, const Field& field, const Error& error);

template <class Work>
void InField(const Type& type, const Field& field, Work work) {
  try {
    work();
  } catch (const PlacedError&) {
    throw;
  } catch (const Error& error) {
    FailIn(type, field, error);
  }
}

/// One bad record spoils no other: in its place stands none. The log tells of all that one reader has left out.
class LeftOut {
 public:
  LeftOut() = default;
  LeftOut(const LeftOut&) = delete;
  ~LeftOut();
  void Add(const Error& fault);

 private:
  int count{};
  std::string first;
};

/// Whether the items of a list are records, which may be left out.
inline bool HoldsRecords(const Shape& list) { return list.item->form == Form::One || list.item->form == Form::Member; }

}  // namespace records
