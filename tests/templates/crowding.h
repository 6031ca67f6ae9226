#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/element.h"

/// How far things of a view leave their places and cover each other, in canvas units, by the lines of the templates
/// that make them. Much of it is meant so: ribbons stick out, and marks lie on pictures.
struct Crowding {
  struct Case {
    double Depth{};
    std::string Words;
  };
  std::map<std::string, Case> Cases;

  /// What somebody who looked at the usual states has seen.
  void Add(const Crowding& other);
};
Crowding CrowdingOf(const Element& view);

/// What only happens because there is so much to show.
std::vector<std::string> WhatGrewBeyond(const Crowding& usual, const Crowding& full);
