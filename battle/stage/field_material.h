#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/mesh.h"

/// The colour of all parts of a field that have one name.
struct FieldMaterial {
  std::string Name;
  std::vector<MeshView> Parts;
  Color Main;

  void SetColor(Color color) {
    Main = color;
    for (auto& part : Parts) part.SetLook({.Tint = color});
  }
};
using FieldMaterialPtr = std::shared_ptr<FieldMaterial>;
