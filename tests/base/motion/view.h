/*
 * Gives tweens something to move without a real screen. A View is only a handle: its copies share
 * one Body, so a test sees what a tween wrote through its own copy.
 */
#pragma once

#include <memory>

#include "base/geometry.h"
#include "base/value.h"

/// What elements and figures offer to movements.
struct View {
  struct Body {
    double opacity = 1;
    Vec2 offset, scale{1, 1};
    Vec3 rotation;
    bool isActive = true, isDestroyed = false;
    Value title;
  };
  std::shared_ptr<Body> body = std::make_shared<Body>();

  // False once a test sets isDestroyed, though the Body itself lives on and can still be read.
  explicit operator bool() const { return !body->isDestroyed; }
  const void* Id() const { return body.get(); }
  double Opacity() const { return body->opacity; }
  void SetOpacity(double opacity) const { body->opacity = opacity; }
  Vec2 Offset() const { return body->offset; }
  void SetOffset(Vec2 offset) const { body->offset = offset; }
  Vec2 Scale() const { return body->scale; }
  void SetScale(Vec2 scale) const { body->scale = scale; }
  Vec3 Rotation() const { return body->rotation; }
  void SetRotation(Vec3 rotation) const { body->rotation = rotation; }
  void SetActive(bool active) const { body->isActive = active; }
  void Set(std::string_view property, const Value& value) const {
    // Other properties are ignored without an error.
    if (property == "title") body->title = value;
  }
};
