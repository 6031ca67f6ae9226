#pragma once

#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "api/records/enumerations.h"
#include "api/records/record.h"

/// One operation of the server: its name, which follows from verb and path, whether it may be sent again, its address
/// with the keys of its query, and what it takes and answers. The arguments come in the order of the address; a body
/// comes last.
///
///   OP(PostApiPartyName, Repeatable, "/api/party/{partyId}/name?name", one<BooleanResult>(i64, text))
template <class F>
struct Op;

namespace op {

/// What a second call would do, and so what follows when an answer is lost: the server may have carried out the first.
enum class Sending {
  Reads,        // nothing, since it changes nothing: it is sent again
  Repeatable,   // nothing more: it is sent again, and the player's rows are read anew
  Once,         // takes, gives or draws another time: it is never sent again, and the title reads everything anew
  LookedAfter,  // the same, but whoever calls looks at what the server holds (`LostAnswers`)
};

/// An argument as it stands in an address: nothing when it is absent, several texts for a list.
using Texts = std::vector<std::string>;

/// Fills the placeholders, then adds a pair for each query text that is there. All texts are escaped.
std::string Url(std::string_view path, std::span<const Texts> arguments);
std::string Escape(std::string_view text);
/// "2026-12-22T23:05:00", without a zone.
std::string SortableDate(Instant date);

inline Texts TextsOf(const text& value) { return value.IsMissing() ? Texts{} : Texts{value}; }
inline Texts TextsOf(bool value) { return {value ? "true" : "false"}; }
inline Texts TextsOf(Instant value) { return {SortableDate(value)}; }
template <class T>
  requires std::is_integral_v<T> || std::is_enum_v<T>
Texts TextsOf(T value) {
  return {std::to_string(static_cast<i64>(value))};
}
/// One flag goes out as its number, several by their names.
Texts TextsOf(TacticDrawFlags flags);
template <class T>
Texts TextsOf(const opt<T>& value) {
  return value ? TextsOf(*value) : Texts{};
}
template <class T>
  requires requires(const T& value) { TextsOf(value); }  // a list of records is a body
Texts TextsOf(const list<T>& values) {
  Texts all;
  for (auto& value : values) all.push_back(TextsOf(value).front());
  return all;
}

constexpr bool IsSentOnce(Sending sending) { return sending == Sending::Once || sending == Sending::LookedAfter; }

constexpr bool IsPost(std::string_view name) { return name.starts_with("Post"); }

/// How many placeholders and query keys an address has.
constexpr std::size_t Places(std::string_view path) {
  std::size_t count = 0;
  for (char c : path) count += c == '{' || c == '?' || c == '&';
  return count;
}

/// Whether "PostApiPartyName" is what "/api/party/{partyId}/name?name" must be called.
consteval bool Follows(std::string_view name, std::string_view path) {
  name.remove_prefix(IsPost(name) ? 4 : 3);
  bool begins = true;
  for (std::size_t i = 0; i < path.size() && path[i] != '?'; ++i) {
    if (path[i] == '{') i = path.find('}', i);
    if (path[i] == '/' || path[i] == '-' || path[i] == '}') {
      begins = true;
      continue;
    }
    char letter = begins && path[i] >= 'a' && path[i] <= 'z' ? static_cast<char>(path[i] - 'a' + 'A') : path[i];
    begins = false;
    if (name.empty() || name[0] != letter) return false;
    name.remove_prefix(1);
  }
  return name.empty() || name == "Post";  // a second operation of the same path is told apart by this ending
}

}  // namespace op

template <class R, class... A>
struct Op<R(A...)> {
  using Result = R;
  static constexpr std::size_t Arguments = sizeof...(A);

  std::string_view Name, Path;
  op::Sending Sending;

  consteval Op(std::string_view name, op::Sending sending, std::string_view path)
      : Name(name), Path(path), Sending(sending) {
    if (!op::Follows(name, path)) throw "the name does not follow from the path";
    auto body = Arguments - op::Places(path);
    if (body != 0 && !(body == 1 && op::IsPost(name))) throw "the arguments are not those of the path";
  }

  constexpr bool IsPost() const { return op::IsPost(Name); }
  constexpr bool HasBody() const { return Arguments > op::Places(Path); }
};

/// Two operations that share a name; the number of arguments chooses.
template <class F, class G>
struct Op2 {
  Op<F> First;
  Op<G> Second;
};

#define OP(name, sending, path, ...) inline constexpr Op<__VA_ARGS__> name{#name, op::Sending::sending, path};
#define OP2(name, sending, path1, f1, path2, f2) \
  inline constexpr Op2<f1, f2> name{{#name, op::Sending::sending, path1}, {#name, op::Sending::sending, path2}};
