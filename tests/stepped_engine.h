#pragma once

#include "engine/engine.h"

/// What `main` would be given.
struct ProgramArguments {
  int count = 1;
  char program[5] = "test";
  char* words[2] = {program, nullptr};
};

/// An engine without a display, whose time stands still until the test moves it.
struct SteppedEngine : private ProgramArguments, Engine {
  SteppedEngine() : Engine(count, words, {.Stepped = true}) {}
};
