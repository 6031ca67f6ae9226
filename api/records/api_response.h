#pragma once

#include <cstddef>
#include <expected>
#include <span>
#include <string>
#include <string_view>

#include "api/records/response.h"
#include "api/records/type.h"

/// The server's answer to a call. A result that may be missing is a `one<CircleResult>`, a list or a text.
template <class T>
struct ApiResponse {
  list<one<Fault>> Errors;
  T Result{};
  list<IDataObject> Present;
  list<one<DeletedDataObject>> Deleted;
  list<INotificationContent> Notifications;
};

namespace records {

std::expected<void, std::string> ReadResponse(std::string_view body, std::span<const Field> parts, void* response);
std::expected<void, std::string> ReadResponse(std::string_view contentType, std::string_view body,
                                              std::span<const Field> parts, void* response);

/// What every answer has.
extern const Shape Faults, Present, Deleted, Notifications;

template <class T>
inline constexpr Field PartsOf[] = {{"Errors", offsetof(ApiResponse<T>, Errors), false, &Faults},
                                    {"Result", offsetof(ApiResponse<T>, Result), false, &ShapeOf<T>},
                                    {"Present", offsetof(ApiResponse<T>, Present), false, &Present},
                                    {"Deleted", offsetof(ApiResponse<T>, Deleted), false, &Deleted},
                                    {"Notifications", offsetof(ApiResponse<T>, Notifications), false, &Notifications}};

}  // namespace records

/// The body of a MessagePack answer as it stands: its lists may be missing.
template <class T>
std::expected<ApiResponse<T>, std::string> ReadApiResponse(std::string_view body) {
  ApiResponse<T> response;
  auto read = records::ReadResponse(body, records::PartsOf<T>, &response);
  if (!read) return std::unexpected(read.error());
  return response;
}

/// An answer in the form that its content type names, with all its lists.
template <class T>
std::expected<ApiResponse<T>, std::string> ReadApiResponse(std::string_view contentType, std::string_view body) {
  ApiResponse<T> response;
  auto read = records::ReadResponse(contentType, body, records::PartsOf<T>, &response);
  if (!read) return std::unexpected(read.error());
  return response;
}
