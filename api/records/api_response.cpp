/*
 * Reads an answer into an `ApiResponse<T>` without knowing `T`: the caller hands over the address
 * of the response and a table with the name, offset and shape of each part. JSON is matched by the
 * names, while MessagePack gets only shapes and places in the order of the table. Failures come
 * back as a text.
 */
#include "api/records/api_response.h"

#include <algorithm>
#include <vector>

#include <fmt/format.h>

#include "api/records/codec.h"
#include "api/records/json.h"
#include "base/json.h"

namespace records {

// The tables of all `ApiResponse<T>` point to these. `constinit` makes the compiler refuse any
// set-up at run time, so they are ready before other statics are.
constinit const Shape Faults = ShapeOf<list<one<Fault>>>, Present = ShapeOf<list<IDataObject>>,
                      Deleted = ShapeOf<list<one<DeletedDataObject>>>,
                      Notifications = ShapeOf<list<INotificationContent>>;

namespace {

// The offsets fit only the `ApiResponse<T>` whose table is used; behind `void*` the compiler
// cannot check this.
void* PartOf(void* response, const Field& part) { return static_cast<char*>(response) + part.offset; }

std::expected<void, std::string> ReadJsonResponse(std::string_view body, std::span<const Field> parts, void* response) {
  auto json = ReadJson(body);
  if (!json) return std::unexpected(json.error());
  if (json->IsNothing()) return std::unexpected(fmt::format("failed deserialize api response\n{}", body));
  auto isThere = [&](auto& part) { return json->Has(part.name) || !(*json)[part.name].IsNothing(); };
  // Unknown keys are ignored below, so an unrelated object has to be refused here.
  if (std::ranges::none_of(parts, isThere)) return std::unexpected("the response has none of its parts");
  // Describes the response as a record for this one call, so that `FromJson` fills it like any
  // other.
  Type envelope{.name = "ApiResponse", .fields = parts};
  return FromJson({.form = Form::Record, .record = &envelope}, response, *json, Unknown::Ignored);
}

}  // namespace

std::expected<void, std::string> ReadResponse(std::string_view body, std::span<const Field> parts, void* response) {
  std::vector<Target> targets;
  for (auto& part : parts) targets.push_back({*part.shape, PartOf(response, part)});
  return Read(body, targets);
}

std::expected<void, std::string> ReadResponse(std::string_view contentType, std::string_view body,
                                              std::span<const Field> parts, void* response) {
  // "application/json; charset=utf-8" is cut to "application/json"; without a semicolon `find`
  // gives `npos` and the whole text stays.
  auto form = contentType.substr(0, contentType.find(';'));
  bool isJson = form == "application/json";
  if (!isJson && form != "application/vnd.msgpack") {
    return std::unexpected(fmt::format("{} of api response is unsupported content type", form));
  }
  auto read = isJson ? ReadJsonResponse(body, parts, response) : ReadResponse(body, parts, response);
  if (!read) return read;
  for (auto& part : parts) {
    // `Result` is exempt because some calls may answer without one. The other parts must be there,
    // though the reader itself accepts their absence.
    bool isMissing = std::string_view(part.name) != "Result" && IsMissing(*part.shape, PartOf(response, part));
    if (isMissing) return std::unexpected(fmt::format("the response has no list of {}", part.name));
  }
  return {};
}

}  // namespace records
