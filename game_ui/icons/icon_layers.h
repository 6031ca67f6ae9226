#pragma once

#include <map>
#include <string>

#include "base/fields.h"
#include "game_ui/icons/icon_args.h"

/// What an icon is drawn with. `ThingIcon` puts these things in their places and decides nothing.
struct IconGeneratedArgs {
  std::string Shape;  // width and height: "188x188"
  double Radius = 20;

  std::string Background;     // a picture's key, as all of these
  bool IsScene = false;       // the background: cut to the icon, not stretched
  std::string Picture;        // what it is all about
  std::string SecondPicture;  // beside it
  std::string PictureShape;   // the frame for which the pictures are made; as large as their pixels without one
  bool IsRound = false;       // what they are cut to
  double Tilt = 0;            // of picture and decoration, in degrees
  bool HasHologram = false;
  std::string Frame, FrameDecoration;

  struct PartText {
    std::string Text, Outline;
    FIELDS(Text, Outline)
  };
  /// By their places, which are called by their `IconPartTypes`. A sign has a colour, or one of its own. Some texts
  /// stand on one.
  std::map<std::string, std::string> Signs, Pictures;
  std::map<std::string, PartText> Texts;

  struct OverlayFrame {
    bool Select{}, Edit{}, GrayOut{}, CheckMark{}, Event{}, IsCount{};
    std::string Text;
    Once Stamp;
    FIELDS(Select, Edit, GrayOut, CheckMark, Event, IsCount, Text, Stamp)
  };
  opt<OverlayFrame> Overlay;

  FIELDS(Shape, Radius, Background, IsScene, Picture, SecondPicture, PictureShape, IsRound, Tilt, HasHologram, Frame,
         FrameDecoration, Signs, Pictures, Texts, Overlay)
};

IconGeneratedArgs Generate(const IconArgs& args);

// Its steps that are the same for every thing.

/// The marks and texts that lie on it. The first part of each type counts.
void PlaceParts(IconGeneratedArgs& icon, const std::vector<IconPartArgs>& parts);
/// What the player is doing with it.
opt<IconGeneratedArgs::OverlayFrame> OverlayOf(const IconOverlayArgs& args);
