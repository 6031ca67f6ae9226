/*
 * Keeps unsent words by name in the main engine's store and converts between standard and Qt
 * strings on the way.
 */
#include "engine/drafts.h"

#include "engine/engine.h"
#include "engine/qt/draft_store.h"
#include "engine/qt/engine_parts.h"

void DraftStore::keep(const QString& name, const QString& words) {
  // Emptied drafts are removed, so the store holds only names with words.
  if (words.isEmpty()) drafts.remove(name);
  else drafts[name] = words;
}

std::string Drafts::Of(const std::string& name) {
  return EngineParts::Drafts(Engine::Main()).of(QString::fromStdString(name)).toStdString();
}
void Drafts::Keep(const std::string& name, const std::string& words) {
  EngineParts::Drafts(Engine::Main()).keep(QString::fromStdString(name), QString::fromStdString(words));
}
