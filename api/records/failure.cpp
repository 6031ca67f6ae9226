#include "api/records/failure.h"

#include <fmt/format.h>

void records::Fail(const std::string& what) { throw Error(Error::Kinds::Format, what); }

void records::FailIn(const Type& type, const Field& field, const Error& error) {
  throw PlacedError(error.Kind, fmt::format("{}.{}: {}", type.name, field.name, error.what()));
}
