#pragma once

#include <string_view>

#include "engine/controls.h"

/// The first item below another that has this name and can be seen: neither hidden ones can, nor the rows that a list
/// keeps for later. "window/close" looks for the name below another, "card#2" takes the third of that name.
Element FindInSight(Element below, std::string_view path);

/// Whether it is this item, or stands somewhere in it.
bool IsWithin(Element item, const Element& around);

/// What a touch on a part of a view would press: the part itself, what it stands in or lies over, or something in it.
/// What lies over the whole view does not count. None where nothing would answer.
Button PressableOn(const Element& part, const Element& view);

/// How much of a part of a view is taken up by the buttons in it that answer.
double PressableShareOf(const Element& part);

/// Where across the canvas an item can lie, at its height, and cover nothing of a view that is to be read or touched: as
/// near to the middle as can be. Narrower than the item where there is no room for all of it. A picture that is to be
/// read has a property `isWords`.
Rect FreePlaceFor(const Element& item, const Element& view);
