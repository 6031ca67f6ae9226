/*
 * Simulates the particles of one source and adds each to a mesh as a rectangle. `Play` sets the
 * clock, `Step` moves what flies and then works out how many are born in the frame, and `Emit`
 * moves each newborn by the age it already has. `Draw` changes nothing in the emitter. The plan is
 * held by reference and must outlive it.
 */
#include "base/motion/particles.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "base/random.h"

namespace {

constexpr int MostParticles = 4000;

Vec2 Along(double degrees, double length) {
  double angle = degrees * std::numbers::pi / 180;
  return {std::cos(angle) * length, std::sin(angle) * length};
}

/// Where a list stands at a part of the way through it.
template <class T>
T Through(const std::vector<T>& list, double part) {
  if (list.empty()) return T{1};
  // In the list 1, 3, 0, a part of 0.75 stands at 1.5, halfway from 3 to 0, which gives 1.5.
  double at = part * static_cast<double>(list.size() - 1);
  auto i = std::min(static_cast<std::size_t>(at), list.size() - 1);
  return i + 1 < list.size() ? Between(list[i], list[i + 1], at - static_cast<double>(i)) : list[i];
}

}  // namespace

void Range::FromValue(const Value& authored) {
  bool isRange = authored.IsList();
  Least = isRange ? authored[0].AsNumber() : authored.AsNumber();
  Most = isRange ? authored[1].AsNumber() : Least;
}
double Range::Draw() const {
  // The ends may be authored in either order.
  return Least == Most ? Least : Random::Real(std::min(Least, Most), std::max(Least, Most));
}

void Emitter::Play() {
  isEmitting = true;
  // Below 0 while the delay runs. Particles from an earlier play fly on.
  time = -plan.Delay;
  owed = 0;
}

void Emitter::Emit(double age) {
  if (std::ssize(particles) >= MostParticles) return;
  double direction = plan.Direction.Draw();
  auto place = plan.Place + Vec2{plan.Area.X * Random::Real(-0.5, 0.5), plan.Area.Y * Random::Real(-0.5, 0.5)};
  if (plan.Radius.Most > 0) {
    double around = Random::Real(0, 360);
    place = place + Along(around, plan.Radius.Draw());
    direction += around;
  }
  // The least life keeps `Draw` from dividing by 0.
  Particle next{place,
                Along(direction, plan.Speed.Draw()),
                plan.Turn.Draw(),
                plan.Spin.Draw(),
                plan.Size.Draw(),
                std::max(plan.Life.Draw(), 1e-3)};
  // One that would already have outlived its life in this frame is not added.
  if (Move(next, age)) particles.push_back(next);
}

bool Emitter::Move(Particle& particle, double seconds) const {
  particle.age += seconds;
  // The power makes the loss independent of the frame rate: with a drag of 0.5, half a second
  // leaves 0.71 of the speed, and two such halves leave 0.5.
  particle.speed = particle.speed * std::pow(1 - std::clamp(plan.Drag, 0.0, 1.0), seconds) + plan.Gravity * seconds;
  particle.place = particle.place + particle.speed * seconds;
  particle.turn += particle.spin * seconds;
  return particle.age < particle.life;
}

void Emitter::Step(double seconds) {
  // Comes before the births, as `Emit` has already moved the new ones.
  std::erase_if(particles, [&](auto& particle) { return !Move(particle, seconds); });
  if (!isEmitting) return;
  double before = std::max(time, 0.0);
  // True in the one step that crosses 0, so `Count` is emitted once per play.
  bool isFirst = time <= 0 && time + seconds > 0;
  time += seconds;
  if (time <= 0) return;
  if (isFirst) {
    for (int i = 0; i < std::min(plan.Count, MostParticles); ++i) Emit(time);
  }
  double end = plan.Endless ? time : std::min(time, plan.Seconds);
  // The fraction is carried over: 50 a second at 0.016 s adds 0.8, so the first frame emits none
  // and the second one, with 0.6 left. The limit bounds the loop after a long frame.
  owed = std::min(owed + std::max(0.0, end - before) * plan.Rate, double{MostParticles});
  // Random ages spread the births over the frame, so they don't come in clumps.
  for (; owed >= 1; --owed) Emit(Random::Real(0, time - before));
  isEmitting = plan.Endless || time < plan.Seconds;
}

void Emitter::Draw(Mesh& mesh, Vec2 picture) const {
  auto region = plan.Region.Width > 0 ? plan.Region : Rect{0, 0, picture.X, picture.Y};
  auto left = static_cast<float>(region.X), top = static_cast<float>(region.Y);
  auto width = static_cast<float>(region.Width), height = static_cast<float>(region.Height);
  for (auto& particle : particles) {
    if (mesh.Corners.size() + 4 > Mesh::MostCorners) return;
    double part = particle.age / particle.life;
    double size = particle.size * Through(plan.Growth, part) / 2;
    auto color = Through(plan.Colors, part);
    auto shade = [&](double value) {
      return static_cast<std::uint8_t>(std::lround(std::clamp(value * color.A, 0.0, 1.0) * 255));
    };
    // A glow of 1 makes the alpha 0 and leaves the colours, which then only add light.
    Mesh::Shade tint{shade(color.R), shade(color.G), shade(color.B), shade(1 - plan.Glow)};
    double turn = particle.turn, stretch = 1;
    if (plan.Stretch > 0) {
      // Stretched particles point along their flight, and their own turn is not used.
      turn = std::atan2(particle.speed.Y, particle.speed.X) * 180 / std::numbers::pi;
      stretch += plan.Stretch * particle.speed.Length() / 1000;
    }
    auto across = Along(turn, size * stretch), up = Along(turn + 90, size * height / width);
    auto first = static_cast<std::uint16_t>(mesh.Corners.size());
    for (auto [right, down] : {std::pair(0.f, 0.f), {1.f, 0.f}, {0.f, 1.f}, {1.f, 1.f}}) {
      // The picture counts downwards and the canvas upwards, hence the opposite signs.
      auto place = particle.place + across * (right * 2 - 1) + up * (1 - down * 2);
      mesh.Corners.push_back(
          {static_cast<float>(place.X), static_cast<float>(place.Y), left + right * width, top + down * height, tint});
    }
    for (int corner : {0, 1, 2, 2, 1, 3}) mesh.Triangles.push_back(static_cast<std::uint16_t>(first + corner));
  }
}
