#pragma once

#include <QQuickItem>

class TouchItem;

/// The item that would catch a touch at this place of the scene.
QQuickItem* TopmostAt(QQuickItem* canvas, QPointF scene);
/// Whether it is an input field that can be seen, and that nothing covers.
bool IsFreeField(QQuickItem* item, QQuickItem* canvas);
/// Whether there is one.
bool HasFieldOn(QQuickItem* canvas);
/// What a touch on this part of a view would press, whatever lies over the whole view.
TouchItem* PressableOn(QQuickItem* part, QQuickItem* view);
/// The button that the device's way back presses: the one in front, and only if nothing covers it.
TouchItem* WayBackOn(QQuickItem* canvas);
