#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <tuple>
#include <vector>

#include "api/endpoints/op.h"
#include "api/records/codec.h"
#include "standin/arguments.h"
#include "standin/everyone.h"

namespace standin {

/// One call of one player, and what it may read and change.
struct Call {
  const GameWorld& world;
  Player& player;
  Instant now;
  Everyone& everyone;
};

/// The operations that the server knows, from the same rows as the client's calls.
class Routes {
 public:
  /// `routes.On(PostApiPartyName, [](Call& call, i64 party, text name) -> one<BooleanResult> { … });`
  /// The handler gets only arguments that have passed `CheckArgument`.
  template <class R, class... A, class Handler>
  void On(const Op<R(A...)>& op, Handler handler) {
    auto names = NamesOf(op.Name, op.Path);
    [[maybe_unused]] std::size_t place = 0;
    (ExpectKnownIds(names[place++], records::ShapeOf<A>), ...);
    Add(op.Name, op.Path, [=](Call& call, const std::vector<op::Texts>& texts, const std::string& body) {
      return [&]<std::size_t... I>(std::index_sequence<I...>) {
        std::tuple<A...> arguments{Argument<A>(op, I, texts, body)...};
        (CheckArgument(call, names[I], records::ShapeOf<A>, &std::get<I>(arguments)), ...);
        return WriteMessagePack<R>(handler(call, std::get<I>(arguments)...));
      }(std::index_sequence_for<A...>{});
    });
  }
  template <class F, class G, class First, class Second>
  void On(const Op2<F, G>& op, First first, Second second) {
    On(op.First, first);
    On(op.Second, second);
  }

  /// An answer that fits and changes nothing: success, no things, an empty record.
  template <class R, class... A>
  void Plain(const Op<R(A...)>& op) {
    On(op, [](Call&, const std::decay_t<A>&...) {
      R answer{};
      if constexpr (std::is_same_v<R, one<BooleanResult>>) answer = BooleanResult{true};
      if constexpr (requires { answer.Edit(); }) {
        if (!answer) answer = std::remove_cvref_t<decltype(answer.Edit())>{};
      }
      return answer;
    });
  }
  template <class F, class G>
  void Plain(const Op2<F, G>& op) {
    Plain(op.First);
    Plain(op.Second);
  }

  using Handler = std::function<std::string(Call&, const std::vector<op::Texts>&, const std::string& body)>;
  struct Match {
    const Handler* handler;
    std::vector<op::Texts> arguments;
  };
  std::optional<Match> Find(std::string_view verb, std::string_view path,
                            const std::vector<std::pair<std::string, std::string>>& query) const;

  struct Route {
    std::string_view name, path;
    Handler handler;
  };
  const std::vector<Route>& All() const { return routes; }

 private:
  void Add(std::string_view name, std::string_view path, Handler handler);
  /// Those of the arguments in an address, in their order. A body has the operation's own.
  static std::vector<std::string_view> NamesOf(std::string_view operation, std::string_view path);

  template <class T, class F>
  static T Argument(const Op<F>& op, std::size_t place, const std::vector<op::Texts>& texts, const std::string& body) {
    if (op.HasBody() && place + 1 == op.Arguments) {
      if constexpr (std::is_aggregate_v<T>) {
        auto read = ReadMessagePack<one<T>>(body);
        if (!read || !*read) throw Refusal{"body", read ? "the body is missing" : read.error()};
        return **read;
      } else {
        auto read = ReadMessagePack<T>(body);
        if (!read) throw Refusal{"body", read.error()};
        return *read;
      }
    }
    return FromTexts<T>(texts[place]);
  }
  template <class T>
  static T FromTexts(const op::Texts& texts) {
    if constexpr (std::is_same_v<T, list<i64>>) {
      T values;
      for (auto& item : texts) values.push_back(FromTexts<typename T::value_type>({item}));
      return values;
    } else {
      if (texts.empty()) return T{};
      if constexpr (std::is_same_v<T, text>) return texts.front();
      else if constexpr (requires(T value) { *value; }) return T(FromTexts<std::decay_t<decltype(*T{})>>(texts));
      else if constexpr (std::is_same_v<T, bool>) return texts.front() == "true";
      else if constexpr (std::is_same_v<T, Instant>) return FromIso(texts.front()).value_or(T{});
      else if constexpr (std::is_enum_v<T>) return static_cast<T>(EnumerationOf(MembersOf(T{}), texts.front()));
      else if constexpr (std::is_integral_v<T>) return static_cast<T>(std::strtoll(texts.front().c_str(), nullptr, 10));
      else return T{};  // only bodies are of other types
    }
  }

  /// A number, or names of flags: "RankIn, EnemyLevelUpFirst".
  static i32 EnumerationOf(std::string_view members, const std::string& written);

  std::vector<Route> routes;
};

}  // namespace standin
