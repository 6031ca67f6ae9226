#pragma once

#include <string>

#include "api/records/type.h"
#include "base/error.h"

// How the readers of records fail: by an exception that names the field, which never leaves the reader.

namespace records {

[[noreturn]] void Fail(const std::string& what);

/// Says already where it happened, or has a text that stands by itself.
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

}  // namespace records
