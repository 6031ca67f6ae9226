#pragma once

#include <optional>
#include <string>
#include <type_traits>
#include <vector>

struct ApiError {
  /// "0" where no answer came, and then nobody has told the player yet. For all others the player knows: those of the
  /// server have codes of their own, and the code is empty where the call itself failed or was ended.
  std::string ErrorCode;
  std::string Message;
  std::string StackTrace;

  bool IsTold() const { return ErrorCode != "0"; }
};

/// How a call ended. It reads like a pointer to what the server answered:
///
///   auto bought = co_await api(PostApiShopPurchase, product.Id);
///   if (HasFailed(toast, bought)) co_return;
///   for (auto& thing : *bought) …
template <class T>
struct [[nodiscard]] Result {
  std::vector<ApiError> Errors;  // none exactly when the call succeeded
  T Data{};
  std::optional<int> StatusCode;

  explicit operator bool() const { return Errors.empty(); }
  const ApiError& Error() const { return Errors.front(); }
  const T& operator*() const { return Data; }
  /// `levelled->IsSuccess`, also where the data is a counted record.
  decltype(auto) operator->() const {
    if constexpr (requires { Data.operator->(); }) {
      return (Data);
    } else {
      return &Data;
    }
  }
};
