#pragma once

#include <mutex>
#include <vector>

#include "standin/art/cast.h"

namespace art {

/// Something large that is made once for each student, by whichever thread asks first.
template <class T>
class KeptForStudents {
 public:
  template <class Make>
  const T& Get(const Student& who, Make make) {
    auto& place = places[&who - Students().data()];
    std::call_once(place.once, [&] { place.made = make(); });
    return place.made;
  }

 private:
  struct Place {
    std::once_flag once;
    T made;
  };
  std::vector<Place> places = std::vector<Place>(Students().size());
};

}  // namespace art
