/*
 * Plays clips of a figure frame by frame and lays the pictures side by side in one image file.
 * WriteStrip takes the keys one after another, gets each figure from its JSON and texture through
 * Read, has Film paint the clips, and pastes the results row by row. Film steps through time at
 * sixty frames a second even when a single moment is wanted, because the loose bones are moved on
 * from frame to frame and must be played up to that moment.
 */
#include "standin/art/strip.h"

#include <cmath>
#include <cstdio>
#include <fstream>
#include <optional>
#include <sstream>

#include "base/json.h"
#include "base/motion/animator.h"
#include "base/motion/loose_bones.h"
#include "standin/art/mesh_painter.h"

namespace art {

namespace {

constexpr int FramesPerSecond = 60, PicturesPerSecond = 10;

/// How large a moment is shown: "Clip" gives a strip, "Clip@1.2" one moment from nearby.
struct Size {
  double scale;
  int width, height;
};
constexpr Size InStrip{0.22, 190, 330}, Nearby{0.6, 420, 850};

/// Plays a clip of any of the figure's animators; those that loop by themselves go on beside it.
struct Player {
  // Points into the model's animators, so the model has to outlive the player.
  const Timeline* clip;
  double time = 0;

  void Write(Pose& pose) const {
    for (auto& [path, track] : clip->Tracks) pose.Write(path, Timeline::At(track, time));
  }
  void Advance(double seconds) {
    time += seconds;
    // The remainder keeps what went past the end: with a length of 1, a time of 1.25 goes on at
    // 0.25. A length of zero is left out because fmod would give no number. A clip that doesn't
    // loop just runs on past its length.
    if (clip->Loops && clip->Length > 0) time = std::fmod(time, clip->Length);
  }
};

/// A figure as its file describes it.
struct Model {
  std::shared_ptr<const FigurePlan> plan;
  Sheets sheets;
  std::vector<AnimatorPlan> animators;
  std::vector<LooseBone> loose;
};

// A file that can't be opened leaves the text empty, so the refusal is up to ReadJson. The plan is
// made first because the texture's name and the loose bones depend on it.
std::optional<Model> Read(const std::string& folder, const std::string& key) {
  std::ifstream stream(folder + "/bundles/" + key + ".json");
  std::stringstream text;
  text << stream.rdbuf();
  const auto file = ReadJson(text.str());
  if (!file) return std::nullopt;
  Model model{.plan = std::make_shared<const FigurePlan>(FigurePlan::From(*file).value())};
  model.sheets = SheetsOf(QImage(QString::fromStdString(folder + "/bundles/" + model.plan->Texture))
                              .convertToFormat(QImage::Format_ARGB32_Premultiplied));
  for (auto& [name, animator] : (*file)["animators"].Members()) model.animators.push_back(AnimatorPlan::From(animator));
  model.loose = LooseBone::From((*file)["loose"], *model.plan);
  return model;
}

/// Pictures of a clip, or the one at a moment.
std::vector<QImage> Film(const Model& model, const std::string& clip, std::optional<double> moment, const Size& size) {
  std::vector<Player> players;
  for (auto& animator : model.animators) {
    const bool hasIt = animator.Clips.contains(clip);
    // The first animator is left out when it lacks the clip, while the others fall back on their
    // entry clip, which has to be among their clips.
    if (hasIt || &animator != &model.animators.front())
      players.push_back({&animator.Clips.find(hasIt ? clip : animator.Entry)->second});
  }
  Pose pose(model.plan);
  LooseBones loose(model.loose);
  std::vector<QImage> pictures;
  constexpr double Longest = 12;
  // A whole clip is followed for 0.4 seconds past its end, but for no more than 12 in all. That
  // longest run has frames 0 to 720 and gives 121 pictures.
  const double length = moment.value_or(players.empty() ? 0 : std::min(players.front().clip->Length + 0.4, Longest));
  const int last = static_cast<int>(length * FramesPerSecond);
  for (int frame = 0; frame <= last; ++frame) {
    loose.TakeBack(pose);
    pose.Rest();
    for (auto& player : players) player.Write(pose);
    // Comes after the players have written, so that the loose bones follow this frame's pose.
    // Frame 0 passes no time.
    loose.Step(pose, frame ? 1.0 / FramesPerSecond : 0);
    for (auto& player : players) player.Advance(1.0 / FramesPerSecond);
    if (moment ? frame != last : frame % (FramesPerSecond / PicturesPerSecond) != 0) continue;
    QImage picture(size.width, size.height, QImage::Format_ARGB32_Premultiplied);
    picture.fill(pictures.size() % 2 ? QColor(0xe8, 0xf0, 0xfa) : QColor(0xf6, 0xf9, 0xfe));
    QPainter p(&picture);
    p.translate(size.width / 2.0, size.height - 12);
    p.scale(size.scale, size.scale);
    Mesh mesh;
    pose.Draw(mesh);
    PaintMesh(p, mesh, model.sheets);
    pictures.push_back(picture);
  }
  return pictures;
}

}  // namespace

bool WriteStrip(const std::string& folder, const std::string& keys, const std::vector<std::string>& clips,
                const std::string& file) {
  constexpr int Columns = 13;
  std::vector<QImage> pictures;
  std::stringstream list(keys);
  auto size = InStrip;
  for (std::string key; std::getline(list, key, ',');) {
    const auto model = Read(folder, key);
    if (!model) return std::fprintf(stderr, "%s/bundles/%s.json cannot be read\n", folder.c_str(), key.c_str()), false;
    for (auto& clip : clips) {
      const auto mark = clip.find('@');
      const auto moment = mark == clip.npos ? std::nullopt : std::optional(std::stod(clip.substr(mark + 1)));
      if (moment) size = Nearby;
      // A strip is filled up with empty images to whole rows of 13, so the next clip starts at the
      // left: 121 pictures become 130.
      auto film = Film(*model, clip.substr(0, mark), moment, size);
      while (!moment && film.size() % Columns) film.emplace_back();
      pictures.insert(pictures.end(), film.begin(), film.end());
    }
  }
  // Rows are rounded up: 15 pictures need (15 + 13 - 1) / 13 = 2.
  const int count = static_cast<int>(pictures.size()), columns = std::min(count, Columns);
  QImage sheet(columns * size.width, (count + columns - 1) / columns * size.height, QImage::Format_RGB32);
  sheet.fill(Qt::white);
  QPainter p(&sheet);
  for (int i = 0; i < count; ++i) p.drawImage(i % columns * size.width, i / columns * size.height, pictures[i]);
  p.end();
  return sheet.save(QString::fromStdString(file));
}

}  // namespace art
