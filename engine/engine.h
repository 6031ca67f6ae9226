#pragma once

#include <memory>
#include <string>

#include "base/loop.h"
#include "engine/element.h"

struct EngineOptions {
  std::string Title = "Game";
  /// What the desktop calls the program where it doesn't show the title, and a picture that stands for it.
  std::string Name = "Game", Icon;
  int Width = 1920, Height = 1080;
  /// Time passes only through `Step`, and nothing needs a display: for tests and pictures.
  bool Stepped = false;
};

/// Window, heartbeat and canvas. There is one for the whole run.
class Engine {
 public:
  Engine(int& argc, char** argv, EngineOptions options = {});
  ~Engine();
  static Engine& Main();

  /// Runs until the window is closed or the game quits.
  int Run();
  bool IsStepped() const;
  /// One frame. Outstanding requests, files and decodes finish before time moves.
  void Step(double seconds);
  /// Many frames of a sixtieth second.
  void Pass(double seconds);

  /// What the player sees, 1080 units high at least and 1920 wide; everything stands below it.
  const Element& Canvas() const;
  void Resize(int width, int height);
  /// Draws everything with fewer pixels, for slower machines: 1 is all of them.
  void SetRenderScale(double scale);
  void Quit();
  bool SavePicture(const std::string& path);

  /// The pointer in canvas units, and what it did in this frame.
  struct PointerState {
    Vec2 Position;
    bool IsDown = false, WentDown = false, WentUp = false;
  };
  const PointerState& Pointer() const;
  /// The item that would catch a touch at this place of the canvas.
  Element TopmostAt(Vec2 point) const;

 private:
  friend struct EngineParts;
  struct Parts;
  std::unique_ptr<Parts> parts;
};
