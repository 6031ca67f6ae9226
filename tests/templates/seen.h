#pragma once

#include <QQuickItem>
#include <string>

// What a player sees of a view, item by item.

QQuickItem* Canvas();
/// The part of an item that nothing around it cuts off, on the canvas.
QRectF SeenPartOf(QQuickItem* item);
QRectF SeenPartOf(QQuickItem* item, const QRectF& part);
bool IsSeen(QQuickItem* item);
/// What lies behind an open window or covers the whole screen itself.
bool FillsScreen(QQuickItem* item);
bool IsPressable(QQuickItem* item);
/// As a developer knows it: by its object name, or by what it says.
std::string NameOf(QQuickItem* item);
