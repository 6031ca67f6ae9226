#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

/// What the device keeps between runs: one text for each key. Changes reach the disk by themselves after each frame,
/// whole or not at all.
namespace Preferences {

/// The file that holds them. With an empty path, as in tests, they are kept in memory alone.
void Open(std::string_view path);

/// Empty when there is none.
std::string Get(std::string_view key);
void Set(std::string_view key, std::string_view text);
void Remove(std::string_view key);
/// What follows in the keys that begin so: "Order/" has an entry for each order.
std::vector<std::string> Below(std::string_view beginning);

/// Returns when all changes are on the disk, or the disk has refused them.
void Flush();
/// Leaves the writing to another thread: a disk takes longer than a frame.
void FlushInBackground();
/// What is done when the disk refuses changes: once, until it takes them again.
void WhenRefused(std::function<void()> tell);

}  // namespace Preferences
