// What a student costs in each frame: her clip, her bones and her mesh. The budget is 0.3 ms for one and 3 ms for ten.

#include <benchmark/benchmark.h>

#include "base/motion/animator.h"
#include "base/motion/pose.h"
#include "bench/measure.h"

namespace {

// A cloth also names the bone after its own, so Meshes must stay below Bones: the last cloth, 39,
// uses bone 40.
constexpr int Bones = 60, Meshes = 40, Columns = 6, Rows = 8;  // of corners in a mesh
constexpr double Frame = 1.0 / 60;

/// A piece of cloth between two bones.
Value Cloth(int bone) {
  Value::List corners, triangles;
  for (int row = 0; row < Rows; ++row) {
    for (int column = 0; column < Columns; ++column) {
      // Runs from 0 in the first row to 1 in the last. The two shares, 1 - part and part, add up
      // to 1 in each corner, so the cloth passes gradually from one bone to the next.
      double part = static_cast<double>(row) / (Rows - 1);
      corners.push_back(Value::List{column * 9, row * 9, bone, column * 5, row * 5, 1 - part, bone + 1, column * 5,
                                    row * 5 - 40, part});
      // The first row and column have no square before them. The other corners close one each, 35
      // squares or 70 triangles in a mesh.
      if (row == 0 || column == 0) continue;
      // Corner (1, 1) has last = 7 and above = 1, which gives the triangles 0, 1, 6 and 6, 1, 7.
      // They share the edge from 1 to 6.
      int last = row * Columns + column, above = last - Columns;
      for (int corner : {above - 1, above, last - 1, last - 1, above, last}) triangles.push_back(corner);
    }
  }
  return Value::Object{{"corners", corners}, {"triangles", triangles}};
}

Value Student() {
  Value::List bones{Value::Object{{"name", "0"}}}, slots;
  Value::Object meshes;
  for (int i = 1; i < Bones; ++i) {
    // Half the number is the parent: bone 5 hangs on 2, and 2 on 1. So a parent stands in the list
    // before its children, and the bones form a branching tree instead of one long chain.
    bones.push_back(Value::Object{{"name", std::to_string(i)}, {"parent", std::to_string(i / 2)}, {"y", 40}});
  }
  for (int i = 0; i < Meshes; ++i) {
    auto name = std::to_string(i);
    meshes.emplace_back(name, Cloth(i));
    slots.push_back(Value::Object{{"name", name}, {"bone", name}, {"pictures", Value::List{name}}});
  }
  return Value::Object{{"bones", bones}, {"slots", slots}, {"meshes", meshes}};
}

/// Moves and turns every bone.
AnimatorPlan Dance() {
  Timeline clip{.Length = 4, .Loops = true};
  for (int i = 0; i < Bones; ++i) {
    for (auto* field : {".turn", ".y"}) {
      // Both ends are 0, so the clip loops without a jump.
      clip.Tracks[std::to_string(i) + field] = {{0, 0}, {1, 5, Ease::InOutSine}, {3, -5, Ease::InOutSine}, {4, 0}};
    }
  }
  AnimatorPlan plan{.Entry = "dance"};
  plan.States["dance"].Clip = "dance";
  plan.Clips["dance"] = clip;
  return plan;
}

// The animator gets the figure as its target, and what it writes goes through Write into the pose.
// The figure must therefore stay at its address, which the unique_ptr ensures while the vector
// grows.
struct Figure : ITimelineTarget {
  Pose pose;
  Animator animator;
  Mesh mesh;

  Figure(std::shared_ptr<const FigurePlan> plan, std::shared_ptr<const AnimatorPlan> dance)
      : pose(std::move(plan)), animator(std::move(dance), *this) {
    animator.Activate();
  }
  void Write(const std::string& path, const Value& value) override { pose.Write(path, value); }
  void Cue(const std::string&, const Value&) override {}

  void Step() {
    // The order matters: the pose is put to rest before the clip writes to it, and the mesh is
    // emptied before the finished pose is drawn into it.
    pose.Rest();
    animator.Step(Frame);
    mesh.Clear();
    pose.Draw(mesh);
  }
};

void FrameOfFigures(benchmark::State& state) {
  // Both plans are built once, outside the timing, and shared by all figures. Each figure has a
  // pose, an animator and a mesh of its own.
  auto plan = std::make_shared<const FigurePlan>(FigurePlan::From(Student()).value());
  auto dance = std::make_shared<const AnimatorPlan>(Dance());
  std::vector<std::unique_ptr<Figure>> figures;
  for (int i = 0; i < state.range(0); ++i) figures.push_back(std::make_unique<Figure>(plan, dance));
  for (auto _ : state) {
    for (auto& figure : figures) figure->Step();
    benchmark::DoNotOptimize(figures.back()->mesh.Corners.data());
  }
}
BENCHMARK(FrameOfFigures)->Arg(1)->Arg(10)->Unit(benchmark::kMillisecond);

}  // namespace

int main(int count, char** words) {
  return Measure(count, words, {{"FrameOfFigures/1", 0.3}, {"FrameOfFigures/10", 3.0}});
}
