#pragma once

/// How many items have something to draw now. The renderer joins them into fewer calls.
int DrawnItems();
