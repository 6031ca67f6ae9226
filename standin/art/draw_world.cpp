/*
 * Turns the command words into one of three jobs: paint a strip of a figure's movement, list the
 * catalog, or write it to a folder. The words are read first, and one that fits nowhere ends the
 * run with the usage text and code 2. Qt is started before any of the jobs.
 */
#include <QGuiApplication>
#include <algorithm>
#include <clocale>
#include <cstdio>
#include <cstring>
#include <string>
#include <thread>

#include "standin/art/catalog.h"
#include "standin/art/families.h"
#include "standin/art/strip.h"

namespace {

constexpr const char* Usage =
    "draw_world FOLDER [--only KEY] [--threads N]   draws the sample world's pictures, figures and sounds\n"
    "draw_world --list [--only KEY]                 names them, and what each one shows\n"
    "draw_world FOLDER --strip KEY FILE CLIP…       paints how a figure that is there moves, ten pictures a second\n"
    "KEY is the beginning of an asset key: TII, ASBM/10001, Local/Ui Textures/icon_frm_\n";

}  // namespace

int main(int count, char** words) {
  std::string folder, only;
  bool list = false;
  std::vector<std::string> strip;
  int threads = static_cast<int>(std::thread::hardware_concurrency());
  // --strip takes all the words after it, even those that begin with dashes, so other options have
  // to stand before it.
  for (int i = 1; i < count; ++i) {
    const std::string word = words[i];
    if (word == "--list") list = true;
    else if (word == "--only" && i + 1 < count) only = words[++i];
    else if (word == "--threads" && i + 1 < count) threads = std::max(1, std::atoi(words[++i]));
    else if (word == "--strip")
      while (++i < count) strip.push_back(words[i]);
    else if (folder.empty() && !word.starts_with("-")) folder = word;
    else return std::fputs(Usage, stderr), 2;
  }
  if (folder.empty() && !list) return std::fputs(Usage, stderr), 2;

  // Qt picks its platform while the application is being built, so this has to come first.
  qputenv("QT_QPA_PLATFORM", "offscreen");
  QGuiApplication application(count, words);
  std::setlocale(LC_NUMERIC, "C");  // scores write numbers with a point
  if (strip.size() > 2) return art::WriteStrip(folder, strip[0], {strip.begin() + 2, strip.end()}, strip[1]) ? 0 : 1;
  const auto catalog = art::WholeWorld();
  if (list) return catalog.List(only), 0;
  return catalog.Write(folder, only, threads) ? 0 : 1;
}
