#pragma once

#include <string>
#include <vector>

/// In a stepped run nothing is drawn by itself. This draws what the last step has changed, as a device does between two
/// frames, and tells whether there was anything: while nothing moves that can be seen, a device has nothing to do.
bool DrawChanges();

/// Whether this is one of the 30 frames a second in which all moves that moves slowly (`engine/qt/drift.h`).
bool DriftsNow();

/// The items that the next drawing is for, each with the names around it: they tell what keeps a device busy.
std::vector<std::string> ChangedItems();
