#pragma once

#include <stdexcept>
#include <string>

/// A mistake of the program, with a message for its developers. What can fail in play is a result, not an exception.
class Error : public std::runtime_error {
 public:
  enum class Kinds { InvalidOperation, Argument, Missing, NotImplemented, Format };

  Error(Kinds kind, const std::string& message) : std::runtime_error(message), Kind(kind) {}

  const Kinds Kind;
};
