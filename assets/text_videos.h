/*
 * Gives the texts and films of the static-content store a named loader each. A loader builds its
 * key with a function from `direct` and passes it to a virtual method, which the two providers
 * forward to the store they were given. Errors and empty results come back as the store reports
 * them.
 */
#pragma once

#include "assets/keys.h"
#include "assets/static_content.h"

/// Texts of the static-content store. A missing one is empty.
class ITextAssetProvider {
 public:
  virtual ~ITextAssetProvider() = default;
  // The choice between the two decides the file's extension, .json or .txt, so a loader must match
  // how its file is stored. Plain text also passes through AsUtf8 in the store, JSON doesn't.
  virtual Task<IDirectAssetProvider::Content> LoadJsonAsset(std::string key) = 0;
  virtual Task<IDirectAssetProvider::Content> LoadTextAsset(std::string key) = 0;

  auto LoadUserAgreementsJsonData() { return LoadJsonAsset(direct::AcquirePolicyTextKey()); }
  auto LoadLicenseData() { return LoadTextAsset(direct::AcquireLicenseTextKey()); }
  auto LoadStampSettingData() { return LoadJsonAsset(direct::AcquireStampSettingsTextKey()); }
  // The key is a string of its own before the task starts, so `id` need only last for the call.
  auto LoadSubscriptionData(std::string_view id) { return LoadTextAsset(direct::AcquireSubscriptionTextKey(id)); }
};

class TextAssetProvider : public ITextAssetProvider {
 public:
  using Exposes = Interfaces<ITextAssetProvider>;
  explicit TextAssetProvider(IDirectAssetProvider& store) : store(store) {}
  Task<IDirectAssetProvider::Content> LoadJsonAsset(std::string key) override {
    return store.AcquireJsonData(std::move(key));
  }
  Task<IDirectAssetProvider::Content> LoadTextAsset(std::string key) override {
    return store.AcquireTextData(std::move(key));
  }

 private:
  // Not owned: the store must outlive this provider and the loads it has begun.
  IDirectAssetProvider& store;
};

/// Where a video player finds the films of the static-content store. A missing one is empty.
class IVideoAssetProvider {
 public:
  virtual ~IVideoAssetProvider() = default;
  // Yields the path of a file on the disk, not its bytes, and only once the whole film has been
  // fetched or its kept copy confirmed.
  virtual Task<IDirectAssetProvider::Content> LoadVideoAsset(std::string key) = 0;

  auto LoadAdventureVideo(std::string_view id) { return LoadVideoAsset(direct::AcquireAdventureVideoKey(id)); }
  auto LoadGachaVideo(std::string_view id) { return LoadVideoAsset(direct::AcquireGachaVideoKey(id)); }
  auto LoadHomeVideo(std::string_view id) { return LoadVideoAsset(direct::AcquireHomeVideoKey(id)); }
  auto LoadTitleVideo() { return LoadVideoAsset(direct::AcquireTitleVideoKey()); }
  auto LoadIntroTitleVideo() { return LoadVideoAsset(direct::AcquireIntroTitleVideoKey()); }
  auto LoadChapterBranchVideo(std::string_view id) { return LoadVideoAsset(direct::AcquireChapterBranchVideoKey(id)); }
  auto LoadEventVideo(std::string_view id) { return LoadVideoAsset(direct::AcquireEventVideoKey(id)); }
};

class VideoAssetProvider : public IVideoAssetProvider {
 public:
  using Exposes = Interfaces<IVideoAssetProvider>;
  explicit VideoAssetProvider(IDirectAssetProvider& store) : store(store) {}
  Task<IDirectAssetProvider::Content> LoadVideoAsset(std::string key) override {
    return store.AcquireVideoUrl(std::move(key));
  }

 private:
  IDirectAssetProvider& store;
};
