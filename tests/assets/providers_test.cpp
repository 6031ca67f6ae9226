/*
 * Loads bundles and static files from a local `GameServer` and checks what is asked for, kept on
 * the disk, fetched anew and thrown away. The fixture writes the served files, starts the server
 * and works out its address. A test then initializes a provider with that address and steps the
 * engine by hand until its tasks are done. Where a host has to be slow, busy or wrong, a small
 * `IHttp` inside the test answers instead. The log sink, the folders and the clock are set for the
 * whole process, so each test gets a fresh folder, and sink and clock are reset at the end.
 */
#include <QImage>
#include <QTemporaryDir>

#include <gmock/gmock.h>

#include "assets/asset_bundles.h"
#include "assets/downloader.h"
#include "assets/owned_cache.h"
#include "assets/patient_request.h"
#include "assets/static_content.h"
#include "base/log.h"
#include "engine/device.h"
#include "engine/files.h"
#include "standin/game_server.h"
#include "standin/switches.h"
#include "tests/stepped_engine.h"

using testing::HasSubstr;

namespace {

struct ProvidersTest : testing::Test {
  // Members are destroyed from the last to the first, so `http` and the server go before the
  // folder is deleted, and the engine goes last. `content` is built from `folder` and has to stay
  // below it.
  SteppedEngine engine;
  QTemporaryDir folder;
  std::string content = folder.path().toStdString() + "/content";
  std::vector<std::string> logged;
  std::unique_ptr<GameServer> server;
  Http http;
  std::string host;

  ProvidersTest() {
    Log::SetSink([this](LogLevel, std::string_view line) { logged.emplace_back(line); });
    Files::SetFolders(folder.path().toStdString() + "/data", folder.path().toStdString() + "/cache");
    Files::Write(content + "/bundles/TII/7.png", "an icon");
    Files::Write(content + "/bundles/Local/Ui Textures/circle.png", "a circle");
    Files::Write(content + "/static/TextFiles/Licenses/License.txt", "licence");
    Start();
  }
  ~ProvidersTest() override {
    Log::SetSink({});
    Device::SetNow({});
  }
  void Start() {
    // The new server is made before the old one is let go, so both exist for a moment. The address
    // is read again each time, and a provider has to be initialized again to learn it.
    server = std::make_unique<GameServer>(GameServerOptions{.world = WORLD, .content = content});
    host = server->EnvironmentUrl();
    // Cuts off the last part of the path: a/b/c becomes a/b, to which the tests append their own
    // paths.
    host.resize(host.rfind('/'));
  }
  template <class T>
  T Await(Task<T> task) {
    // At most 500 frames of 0.01, five seconds of engine time, so a task that never ends can't
    // keep this loop going.
    for (int i = 0; i < 500 && !task.IsDone(); ++i) engine.Step(0.01);
    return task.Result();
  }
};

}  // namespace

TEST_F(ProvidersTest, AnyKeyIsFetchedOnceAndStaysOnTheDisk) {
  AddressablesAssetProvider assets(http);
  Await(assets.Initialize(host + "/assets/N/StandaloneWindows64"));
  // Counted after `Initialize`, so that requests for the catalog aren't mistaken for one for the
  // icon.
  auto before = server->Requests().size();
  // Not awaited yet, so that the `Load` below finds this fetch under way and has to join it.
  auto ahead = assets.Fetch({"TII/7"}, {}, {});
  EXPECT_EQ(Await(assets.Load("TII/7")), "an icon");
  EXPECT_TRUE(Await(ahead));
  EXPECT_EQ(server->Requests().size(), before + 1) << "who needs it now waits for what is on its way";
  EXPECT_EQ(Await(assets.Load("Local/Ui Textures/circle.png")), "a circle");
  auto requests = server->Requests().size();
  EXPECT_EQ(Await(assets.Load("TII/7")), "an icon");
  EXPECT_EQ(server->Requests().size(), requests);
  EXPECT_THAT(Await(assets.Load("TII/8")).error(), HasSubstr("failed on TII/8"));

  // First each kept file is cut to two bytes, then one byte is changed at full length, so a check
  // of the length alone wouldn't do. The load in the first round puts a whole icon back for the
  // second.
  for (bool isCutShort : {true, false}) {
    for (auto& file : Files::List(Files::CacheFolder() + "/bundles")) {
      auto bytes = *Files::Read(file.Path);
      bytes[1] = '?';
      Files::Write(file.Path, isCutShort ? "an" : bytes);
    }
    EXPECT_EQ(Await(assets.Load("TII/7")), "an icon") << "a damaged file is fetched anew";
  }
}

TEST_F(ProvidersTest, AFalseSizeInTheCatalogSpoilsOneBundle) {
  struct : IHttp {
    Task<HttpResponse> Send(HttpRequest) override {
      // Two of the sizes are the largest 64-bit number, so adding them up would overflow. They
      // count for nothing, and only the 5 of the third bundle is left.
      co_return {.StatusCode = 200, .Body = R"({"a": {"file": "a", "size": 9223372036854775807},
                                                "b": {"file": "b", "size": 9223372036854775807},
                                                "c": {"file": "c", "size": 5}})"};
    }
  } catalogs;
  AddressablesAssetProvider assets(catalogs);
  Await(assets.Initialize("http://files"));
  EXPECT_EQ(assets.MissingBytes({"a", "b", "c"}), 5);
}

TEST_F(ProvidersTest, WhatIsLongestUnusedLeavesTheDiskWhenItIsFull) {
  AddressablesAssetProvider assets(http);
  assets.SetCacheLimit(60);  // room for one file with its `Files::Seal`
  Await(assets.Initialize(host + "/assets/N/StandaloneWindows64"));
  Await(assets.Load("TII/7"));
  // The icon is used once more at a time long past. That makes it the one longest unused when the
  // circle arrives, although it was first loaded only a moment ago.
  Device::SetNow(Instant::FromUnixSeconds(1'000'000'000));
  Await(assets.Load("TII/7"));
  Device::SetNow({});
  Await(assets.Load("Local/Ui Textures/circle.png"));
  auto kept = [] { return Files::List(Files::CacheFolder() + "/bundles"); };
  // Making room may go on after the load is done, so frames are stepped until one file is left.
  for (int i = 0; i < 500 && kept().size() > 1; ++i) engine.Step(0.01);
  ASSERT_EQ(kept().size(), 1u);
  EXPECT_EQ(Files::Unseal(*Files::Read(kept().front().Path)), "a circle");
}

TEST_F(ProvidersTest, DownloadsTellWhatIsMissingAndHowFarTheyAre) {
  AddressablesAssetProvider assets(http);
  Await(assets.Initialize(host + "/assets/N/StandaloneWindows64"));
  AddressablesDownloader downloader(assets);
  auto model = Await(downloader.CalculateAllDownloadSize());
  // "an icon" has 7 bytes and "a circle" 8.
  EXPECT_EQ(model.Size, 15);
  std::vector<RemoteAssetLoadProgress> progress;
  (void)downloader.OnDownloadProgress.Subscribe([&](auto& now) { progress.push_back(now); });
  auto inTheWay = Files::CacheFolder() + "/bundles";
  // A file where the folder should be makes every write below it fail. Once it is removed, the
  // same model can be downloaded after all.
  Files::Write(inTheWay, "of the folder, like a full disk");
  EXPECT_FALSE(Await(downloader.Download(model)));
  Files::Remove(inTheWay);
  EXPECT_TRUE(Await(downloader.Download(model)));
  EXPECT_EQ(progress.back().Current, 15);
  EXPECT_EQ(Await(downloader.CalculateAllDownloadSize()).Size, 0);

  // The new server and the second `Initialize` bring this file into the catalog, while the disk
  // still lacks it.
  Files::Write(content + "/bundles/TII/9.png", "later");
  Start();
  Await(assets.Initialize(host + "/assets/N/StandaloneWindows64"));
  model = Await(downloader.CalculateAllDownloadSize());
  server->Set().callsUntilDrop = 0;
  // The catalog in memory still names the file, so the download asks for something the server no
  // longer has and must end with an error.
  Files::Remove(content + "/bundles/TII/9.png");
  server->Set().callsUntilDrop = -1;
  EXPECT_FALSE(Await(downloader.Download(model)));
  EXPECT_TRUE(progress.back().HasError);
}

TEST_F(ProvidersTest, AShortGapInTheConnectionLeavesNothingMissing) {
  AddressablesAssetProvider assets(http);
  Await(assets.Initialize(host + "/assets/N/StandaloneWindows64"));
  DirectAssetProvider store(http);
  store.Initialize(host + "/static/N/");
  server->Set().dropConnections = true;
  auto icon = assets.Load("TII/7");
  auto text = store.AcquireTextData("TextFiles/Licenses/License");
  // Both loads are under way. Two more requests have to arrive while connections are dropped, so
  // that the gap is really met before it ends.
  for (auto asked = server->Requests().size(); server->Requests().size() < asked + 2;) engine.Step(0.01);
  server->Set().dropConnections = false;
  EXPECT_EQ(Await(icon), "an icon");
  EXPECT_EQ(Await(text), "licence");
}

TEST_F(ProvidersTest, AHostThatIsBusyIsAskedAgain) {
  struct BusyHost : IHttp {
    Http http;
    bool isBusy = true;
    Task<HttpResponse> Send(HttpRequest request) override {
      // `std::exchange` gives the old value, so just the first request is turned away and later
      // ones go to the real server.
      if (std::exchange(isBusy, false)) co_return {.StatusCode = 503};
      co_return co_await http.Send(std::move(request));
    }
  } busy;
  DirectAssetProvider store(busy);
  store.Initialize(host + "/static/N/");
  EXPECT_EQ(Await(store.AcquireTextData("TextFiles/Licenses/License")), "licence");
}

/// A portal answers so until somebody has signed in there, and some hosts while they are being renewed.
TEST_F(ProvidersTest, AWebPageIsNoFile) {
  struct Portal : IHttp {
    bool isOpen = false;
    Task<HttpResponse> Send(HttpRequest) override {
      if (isOpen) co_return {.StatusCode = 200, .Body = "a banner"};
      // The status is that of a success, so only the content type tells this page from a picture.
      // The answer above has no such header and is accepted.
      co_return {.StatusCode = 200, .Headers = {{"Content-Type", "text/html; charset=utf-8"}}, .Body = "<html>"};
    }
  } portal;
  DirectAssetProvider store(portal);
  store.Initialize(host + "/static/N/");
  EXPECT_FALSE(Await(store.AcquireTexture("ImageFiles/Banners/Event/1")));
  // The same key is asked for again, so a refused page must not be remembered as the picture.
  portal.isOpen = true;
  EXPECT_EQ(Await(store.AcquireTexture("ImageFiles/Banners/Event/1")), "a banner");
}

/// Also where that never comes.
TEST_F(ProvidersTest, WhatIsNeededLaterGivesWayForAMoment) {
  struct SlowHost : IHttp {
    // `coming` holds the addresses under way and `come` those that may finish. Sets are sorted,
    // which is why the expectations below list the names alphabetically and not in the order of
    // the calls.
    std::set<std::string> coming, come;
    Task<HttpResponse> Send(HttpRequest request) override {
      coming.insert(request.Url);
      co_await Until([&] { return request.Abort.stop_requested() || come.contains(request.Url); });
      // Taken out before the abort is looked at, so that a request that was broken off doesn't
      // count as under way either.
      coming.erase(request.Url);
      if (request.Abort.stop_requested()) co_return {.State = HttpState::Aborted};
      co_return {.StatusCode = 200};
    }
  } slow;
  auto need = AssetFiles::Need::Soon;
  // The need is read through a function, so the test can change it while the request runs. The
  // picture gets no such function and isn't made to give way.
  auto music = SendPatiently(slow, {.Url = "music"}, [&] { return need; });
  auto picture = SendPatiently(slow, {.Url = "picture"});
  auto pass = [&](double seconds) {
    for (; seconds > 0; seconds -= 0.05) engine.Step(0.05);
  };
  EXPECT_THAT(slow.coming, testing::ElementsAre("music", "picture"));
  pass(0.5);
  EXPECT_THAT(slow.coming, testing::ElementsAre("picture"));
  // The picture has still brought nothing. After this long the music is sent again all the same,
  // or a picture that never comes would hold it up forever.
  pass(3);
  EXPECT_THAT(slow.coming, testing::ElementsAre("music", "picture"));

  auto next = SendPatiently(slow, {.Url = "next"});
  need = AssetFiles::Need::Now;  // it is to play
  // Half a second was enough above to push the music aside. Now that it is needed at once, the new
  // request leaves it alone.
  pass(0.5);
  EXPECT_THAT(slow.coming, testing::ElementsAre("music", "next", "picture"));
  slow.come = {"music", "next", "picture"};
  pass(0.1);
  EXPECT_TRUE(music.IsDone() && next.IsDone() && picture.IsDone());
}

/// A page full of small pictures waits for its connections, not for what is fetched ahead.
TEST_F(ProvidersTest, WhatWaitsForAConnectionIsStillAwaited) {
  struct CrowdedHost : IHttp {
    bool isBusy = false;
    int films = 0;
    Task<HttpResponse> Send(HttpRequest request) override {
      if (request.Url == "film") {
        ++films;
        co_await Until([&] { return request.Abort.stop_requested(); });
        co_return {.State = HttpState::Aborted};
      }
      // Waits for the connection and takes it in the same step, so two requests can't both find it
      // free. The pictures are thus served one at a time, a second each.
      co_await Until([&] { return !std::exchange(isBusy, true); });
      co_await Delay(1);
      isBusy = false;
      request.OnProgress(1, 1);  // it comes whole
      co_return {.StatusCode = 200};
    }
  } host;
  auto film = SendPatiently(host, {.Url = "film"}, [] { return AssetFiles::Need::Soon; });
  std::vector<Task<HttpResponse>> pictures;
  for (int i = 0; i < 12; ++i) pictures.push_back(SendPatiently(host, {.Url = "picture"}));
  // 200 frames of 0.05 are ten seconds, too few for twelve pictures. The last has been waiting all
  // that time without progress, and the film must still hold back for it.
  for (int frame = 0; frame < 200; ++frame) engine.Step(0.05);
  EXPECT_FALSE(pictures.back().IsDone());
  EXPECT_EQ(host.films, 1) << "it gave way, and has not begun again";
  // These tasks still refer to the local `host`, so they are stopped while it exists.
  film.Stop();
  for (auto& picture : pictures) picture.Stop();
}

/// Somebody leafs through pages, and the host begins each file anew that broke off.
TEST_F(ProvidersTest, WhatHasToGiveWayIsThereInTheEnd) {
  struct ForgetfulHost : IHttp {
    Task<HttpResponse> Send(HttpRequest request) override {
      // The film needs 160 frames without a break, but a new picture comes every 60. It can only
      // finish if it is at some point allowed to run on through at least two new pictures.
      const int frames = request.Url == "film" ? 160 : 10;
      for (int frame = 1; frame <= frames; ++frame) {
        co_await NextFrame();
        if (request.Abort.stop_requested()) co_return {.State = HttpState::Aborted};
        request.OnProgress(frame, frames);
      }
      co_return {.StatusCode = 200};
    }
  } host;
  auto film = SendPatiently(host, {.Url = "film"}, [] { return AssetFiles::Need::Soon; });
  for (int page = 0; page < 10; ++page) {
    auto picture = SendPatiently(host, {.Url = "picture"});
    for (int frame = 0; frame < 60; ++frame) engine.Step(0.05);
    EXPECT_TRUE(picture.IsDone());
  }
  EXPECT_TRUE(film.IsDone());
}

TEST_F(ProvidersTest, StaticFilesAreAskedForAnewAndKeptWhileTheyAreTheNewest) {
  DirectAssetProvider store(http);
  store.Initialize(host + "/static/N/");
  EXPECT_EQ(*Await(store.AcquireTextData("TextFiles/Licenses/License")), "licence");
  EXPECT_EQ(*Await(store.AcquireTextData("TextFiles/Licenses/License")), "licence");
  // Only the contents are changed, to a text of the same length, and the tag beside them stays. A
  // tag that the server still agrees with must not vouch for them.
  for (auto& file : Files::List(Files::DataFolder() + "/DirectCache")) {
    if (!file.Path.ends_with(".tag.txt")) Files::Write(file.Path, "?icence");
  }
  EXPECT_EQ(*Await(store.AcquireTextData("TextFiles/Licenses/License")), "licence") << "damaged, with its tag intact";
  for (auto& file : Files::List(Files::DataFolder() + "/DirectCache")) {
    constexpr std::string_view Tag = ".tag.txt";
    if (!file.Path.ends_with(Tag)) continue;
    auto path = file.Path.substr(0, file.Path.size() - Tag.size()), tag = *Files::Read(file.Path);
    Files::Write(path + ".txt", "lice");
    // The first line of the tag is kept and followed by the fingerprint of the half text, so that
    // this pair of files agrees with itself. It must be passed over nevertheless.
    Files::Write(path + ".etag.txt", tag.substr(0, tag.find('\n') + 1) + Files::Fingerprint("lice"));
    Files::Remove(file.Path);
  }
  EXPECT_EQ(*Await(store.AcquireTextData("TextFiles/Licenses/License")), "licence") << "a half that was kept long ago";
  Files::Write(content + "/static/TextFiles/Licenses/License.txt", "newer licence");
  EXPECT_EQ(*Await(store.AcquireTextData("TextFiles/Licenses/License")), "newer licence");
  // A file the server doesn't have is an empty text and no error, and nothing is logged. A server
  // that can't be reached is an error, as the last line shows, even though a copy is on the disk.
  EXPECT_EQ(*Await(store.AcquireTextData("TextFiles/Licenses/None")), "");
  EXPECT_THAT(logged, testing::IsEmpty());
  server.reset();
  EXPECT_FALSE(Await(store.AcquireTextData("TextFiles/Licenses/License")));
}

TEST_F(ProvidersTest, FilesUnusedForSevenDaysGoAtTheNextStart) {
  DirectAssetProvider store(http);
  store.Initialize(host + "/static/N/");
  auto start = Instant::FromUnixSeconds(1'800'000'000);
  Device::SetNow(start);
  Await(store.AcquireTextData("TextFiles/Licenses/License"));
  Await(store.AcquireTextData("TextFiles/Licenses/License"));
  auto count = [&] { return Files::List(Files::DataFolder() + "/DirectCache").size(); };
  // An hour short of seven days both files stay, the contents and their tag; at seven days exactly
  // they go. The `Initialize` in between doesn't count as a use, or they would stay longer.
  Device::SetNow(start + std::chrono::hours(24 * 7 - 1));
  store.Initialize(host + "/static/N/");
  EXPECT_EQ(count(), 2u);
  Device::SetNow(start + std::chrono::hours(24 * 7));
  store.Initialize(host + "/static/N/");
  EXPECT_EQ(count(), 0u);
}

TEST_F(ProvidersTest, OwnedAssetsStayAndOthersAge) {
  OwnedCache<int> cache;
  int loads = 0;
  // `this auto` copies the lambda into the coroutine, so its captures stay valid however long the
  // task outlives the call.
  auto load = [&](this auto, std::string) -> Task<OwnedCache<int>::Held> {
    ++loads;
    co_return std::make_shared<const int>(1);
  };
  auto owned = Await(cache.Get("owned", load));
  // The result is dropped, so only the cache holds this one. It outlasts two calls of `Age` and
  // goes with the third, while `owned` keeps the other.
  Await(cache.Get("unowned", load));
  for (int scene = 0; scene < 3; ++scene) {
    EXPECT_EQ(cache.Count(), 2u);
    cache.Age();
  }
  EXPECT_EQ(cache.Count(), 1u);
  EXPECT_EQ(loads, 2);
}
