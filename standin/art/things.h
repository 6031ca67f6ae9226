/*
 * Declares painters for single objects, which share one signature so that each fits the function
 * pointer type Thing. A caller chooses a painter, fills a Look with colours and perhaps a sign,
 * and either calls the painter directly, with the origin moved to where the thing belongs, or
 * hands both to ShowThing, which adds the shadow and the place in a square picture.
 */
#pragma once

#include <QPainter>

#include "standin/art/palette.h"

/// Things one can hold, drawn around (0, 0) and about 130 wide.
namespace art {

struct Look {
  // The default belongs to accent alone. A Look made without a color holds a default QColor, which
  // Qt counts as invalid, so give the colour first: with only that one set, the accent is white
  // and the sign empty.
  QColor color, accent = palette::White;
  // A plain pointer that owns nothing: the text has to live as long as the Look is in use, as a
  // string literal does.
  const char* sign = "";  // a glyph on the thing, where it has room for one
};
using Thing = void (*)(QPainter&, const Look&);

void Notebook(QPainter& p, const Look& look);
void Textbook(QPainter& p, const Look& look);
void Ticket(QPainter& p, const Look& look);
void Chip(QPainter& p, const Look& look);
void Part(QPainter& p, const Look& look);
void Medal(QPainter& p, const Look& look);
void StarChart(QPainter& p, const Look& look);
void Coin(QPainter& p, const Look& look);
void Gem(QPainter& p, const Look& look);
void Crystal(QPainter& p, const Look& look);
void Box(QPainter& p, const Look& look);
void Key(QPainter& p, const Look& look);
void Film(QPainter& p, const Look& look);
void Drink(QPainter& p, const Look& look);
void Bread(QPainter& p, const Look& look);
void Lunchbox(QPainter& p, const Look& look);
void Parfait(QPainter& p, const Look& look);
void Headphones(QPainter& p, const Look& look);
void Ball(QPainter& p, const Look& look);
void Bouquet(QPainter& p, const Look& look);
void Pen(QPainter& p, const Look& look);
void Camera(QPainter& p, const Look& look);
void Plush(QPainter& p, const Look& look);
void Scarf(QPainter& p, const Look& look);
void Puzzle(QPainter& p, const Look& look);
void Badge(QPainter& p, const Look& look);
void Cluster(QPainter& p, const Look& look);
void Lantern(QPainter& p, const Look& look);
void Compass(QPainter& p, const Look& look);
void Chime(QPainter& p, const Look& look);
void MusicBox(QPainter& p, const Look& look);
void Mirror(QPainter& p, const Look& look);
void Teacup(QPainter& p, const Look& look);
void Umbrella(QPainter& p, const Look& look);
void Dice(QPainter& p, const Look& look);
void Candle(QPainter& p, const Look& look);
void SnowGlobe(QPainter& p, const Look& look);
void Feather(QPainter& p, const Look& look);
void Shell(QPainter& p, const Look& look);
void Pack(QPainter& p, const Look& look);
void Gauntlet(QPainter& p, const Look& look);
void Boots(QPainter& p, const Look& look);
void Engine(QPainter& p, const Look& look);
void Mask(QPainter& p, const Look& look);

/// A thing on its own shadow, in the middle of a square picture.
void ShowThing(QPainter& p, Thing thing, const Look& look, double size);

}  // namespace art
