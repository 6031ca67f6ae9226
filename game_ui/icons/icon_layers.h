#pragma once

#include <string>
#include <vector>

#include "base/fields.h"
#include "game_ui/icons/icon_args.h"

/// What an icon is drawn with. `ThingIcon` puts these things in their places and decides nothing.
struct IconGeneratedArgs {
  std::string Shape;  // width and height: "188x188"
  double Radius = 20;

  std::string Background;            // a picture's key, as all of these
  bool IsScene = false;              // the background: cut to the icon, not stretched
  std::vector<std::string> Illusts;  // one or two illustrations
  std::string IllustShape;           // the frame for which each is made
  bool IsRound = false;              // what they are cut to
  double Tilt = 0;                   // of illustration and decoration, in degrees
  std::string Picture;               // instead of illustrations
  double PictureSide = 188;          // 0: as large as its pixels
  bool PictureFills = false;         // the whole icon, whatever its shape
  bool HasHologram = false;
  std::string Frame, FrameDecoration;

  /// A picture, a text or a sign at a place that is called by its `IconPartTypes`.
  struct Part {
    std::string Place, Key, Text, Outline, Color;
    FIELDS(Place, Key, Text, Outline, Color)
  };
  std::vector<Part> Signs, Pictures, Texts;

  struct OverlayFrame {
    bool Select{}, Edit{}, GrayOut{}, CheckMark{}, Event{}, IsCount{};
    std::string Text;
    Once Stamp;
    FIELDS(Select, Edit, GrayOut, CheckMark, Event, IsCount, Text, Stamp)
  };
  opt<OverlayFrame> Overlay;

  FIELDS(Shape, Radius, Background, IsScene, Illusts, IllustShape, IsRound, Tilt, Picture, PictureSide, PictureFills,
         HasHologram, Frame, FrameDecoration, Signs, Pictures, Texts, Overlay)
};

IconGeneratedArgs Generate(const IconArgs& args);
