/*
 * Turns what goes wrong while records are read into exceptions that name their field, or into a
 * single warning for the records that are given up. A fault starts in Fail without a place;
 * InField catches it and calls FailIn, which adds the record and the field. The result is a
 * PlacedError, which the enclosing InField calls pass on untouched, so the innermost field is the
 * one named. Where a reader goes on without the bad record, it hands the error to LeftOut, which
 * counts and reports when it is destroyed.
 */
#include "api/records/failure.h"

#include <fmt/format.h>

#include "base/log.h"

// Throws a plain Error and not a PlacedError: InField lets the latter through as it is, so the
// text would reach the log without record and field.
void records::Fail(const std::string& what) { throw Error(Error::Kinds::Format, what); }

// Called from the handler in InField, while the caught error is still alive; its text is copied
// into the new one. The new type is what keeps an outer InField from putting a second place before
// the first.
void records::FailIn(const Type& type, const Field& field, const Error& error) {
  // The kind is carried over, so that callers who tell errors apart by it see no difference; only
  // the text grows. With the type name EventMaster, the field name Order and the text "bad number"
  // it becomes "EventMaster.Order: bad number".
  throw PlacedError(error.Kind, fmt::format("{}.{}: {}", type.name, field.name, error.what()));
}

// Reports at the end of the object's life, so the count is complete, and also when an exception
// ends the reading early. This is why copying is deleted: a copy would report the same records a
// second time.
records::LeftOut::~LeftOut() {
  // Nothing is logged when no record was left out. After three calls of Add there is still one
  // line, with the count 3 and the reason of the first, so a list full of bad records does not
  // flood the log.
  if (count > 0) Log::Warning(fmt::format("unreadable records are left out: {}, the first because {}", count, first));
}

// Keeps a copy of the text and not the error itself, which may be gone once the caller's handler
// ends.
void records::LeftOut::Add(const Error& fault) {
  // The comparison sees the count before it is raised: the first call compares 0, stores its
  // reason and leaves 1; the second compares 1 and only counts. With ++count the first reason
  // would never be stored.
  if (count++ == 0) first = fault.what();
}
