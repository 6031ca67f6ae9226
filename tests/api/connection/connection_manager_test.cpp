#include "api/connection/game_zone.h"
#include "base/same.h"
#include "tests/api/connection/connection_test.h"

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

HttpResponse Answered(HttpHeaders headers = {}, int status = 200, std::string body = "x") {
  return {.StatusCode = status, .Headers = std::move(headers), .Body = std::move(body)};
}
HttpResponse Lost() { return {.State = HttpState::TimedOut, .Error = "timed out"}; }

Instant At(const char* iso) { return *FromIso(iso); }

}  // namespace

TEST_F(ConnectionTest, RequestsBearTheHeadersOfTheClient) {
  struct Case {
    HttpRequest request;
    RequestParameters parameters;
    HttpHeaders headers;
  };
  const std::pair<std::string, std::string> accept{"Accept", "application/vnd.msgpack"},
      token{"Authorization", "Bearer secret-token"}, platform{"X-Platform", "vantor"}, device{"X-Device", "client"},
      rating{"X-Rating", "normal"}, version{"x-client-version", "57"}, master{"x-masterdata-version", "123"},
      content{"Content-Type", "application/vnd.msgpack"}, json{"Accept", "application/json"};
  http.Answers = {Answered()};
  connection->SetMasterDataVersion("123");
  for (auto& [request, parameters, headers] : std::vector<Case>{
           {{.Body = "ignored"}, {}, {accept, token, platform, device, rating, version, master}},
           {{.Method = HttpMethod::Post, .Body = ""},
            {},
            {accept, token, platform, device, rating, version, master, content}},
           {{}, {.IsAnonymous = true}, {accept, platform, device, rating, version, master}},
           {{.Headers = {json}}, {}, {json, token, platform, device, rating, version, master}},
           {{.Method = HttpMethod::Post, .Body = "b"}, {.IsExternal = true}, {content}},
           {{}, {.IsExternal = true}, {}},
       }) {
    EXPECT_TRUE(Finish(connection->MakeRequest(request, parameters)));
    EXPECT_EQ(http.Sent.back().Headers, headers);
    EXPECT_EQ(http.Sent.back().Body.has_value(), request.Method == HttpMethod::Post);
  }
}

TEST_F(ConnectionTest, TheServersSignalsReachTheirListeners) {
  int versions = 0, assets = 0, signIns = 0, maintenances = 0;
  std::vector<std::string> packages;
  connection->OnNewVersionAvailable.Subscribe(owner, [&](auto&) { ++versions; });
  connection->OnNewAssetsAvailable.Subscribe(owner, [&](auto&) { ++assets; });
  connection->OnAuthorizationFailed.Subscribe(owner, [&](auto&) { ++signIns; });
  connection->OnMaintenance.Subscribe(owner, [&](auto& until) { maintenances += until.Until ? 10 : 1; });
  connection->OnNewMasterDataAvailable.Subscribe(owner,
                                                 [&](auto& info) { packages.push_back(info.Version + info.Source); });
  Device::SetNow(At("2030-01-01T00:00:00Z"));

  auto get = [&](HttpHeaders headers, int status = 200, bool isExternal = false) {
    http.Answers = {Answered(std::move(headers), status)};
    return Finish(connection->MakeRequest({}, {.IsExternal = isExternal}));
  };
  using enum IFunctionBlocker::FeatureMaintenanceScopes;

  EXPECT_TRUE(get(
      {{"Date", "Tue, 22 Dec 2026 23:05:00 GMT"}, {"X-FM", "9"}, {"x-assets-version", "1"}, {"x-client-version", "57"}},
      500));
  EXPECT_EQ(clock.Now(), At("2026-12-22T23:05:00Z"));
  EXPECT_TRUE(blocker.IsUnderMaintenance(Gacha) && blocker.IsUnderMaintenance(Maze) &&
              !blocker.IsUnderMaintenance(Shop));
  EXPECT_TRUE(get({{"x-assets-version", "2"}, {"x-client-version", "58"}, {"x-masterdata-version", "7"}}));
  EXPECT_TRUE(get({{"x-assets-version", "2"},
                   {"x-client-version", "58"},
                   {"x-masterdata-version", "7"},
                   {"x-masterdata-source", "/a"}}));
  EXPECT_EQ(std::pair(versions, assets), std::pair(2, 1));
  EXPECT_THAT(packages, ElementsAre("7/a"));

  EXPECT_EQ(get({{"x-client-version", "99"}}, 401).error().Reason, FailureReasons::SessionExpired);
  EXPECT_EQ(get({}, 403).error().Reason, FailureReasons::LoggedInElsewhere);
  EXPECT_EQ(get({{"x-maintenance", "True"}, {"x-fm", "0"}}, 401).error().Reason, FailureReasons::Ended);
  EXPECT_FALSE(get({{"x-maintenance", "true"}, {"x-maintenance-until", "Tue, 22 Dec 2026 23:05:00 GMT"}}));
  EXPECT_TRUE(get({{"x-maintenance", "no"}}));
  EXPECT_EQ(std::tuple(versions, signIns, maintenances), std::tuple(2, 2, 11));
  EXPECT_TRUE(blocker.IsUnderMaintenance(Gacha));

  // A file host speaks for itself alone.
  EXPECT_EQ(get({{"date", "Tue, 22 Dec 2020 23:05:00 GMT"}, {"x-maintenance", "true"}}, 403, true)->StatusCode, 403);
  EXPECT_EQ(std::pair(signIns, maintenances), std::pair(2, 11));
  EXPECT_EQ(clock.Now(), At("2026-12-22T23:05:00Z"));

  SetGameZone("Asia/Tokyo");
  EXPECT_TRUE(get({{"x-timewarp-date", "2027-01-01 09:00:00"}}));
  SetGameZone("");
  EXPECT_EQ(clock.Now(), At("2027-01-01T00:00:00Z"));
  Device::SetNow({});
}

TEST_F(ConnectionTest, ALostConnectionIsTriedAgainAsOftenAsThePlayerWants) {
  std::vector<ConnectionState> states;
  int givenUp = 0;
  connection->OnConnectionStateChanged.Changed().Subscribe(owner, [&](auto state) { states.push_back(state); });
  connection->OnServerException.Subscribe(owner, [&](auto&) { ++givenUp; });
  bool again = true;
  connection->OnRetry.Subscribe(owner, [&](RetryViewModel prompt) {
    prompt.AckSource.Complete();
    prompt.RetrySource.Complete(again);
  });

  http.Answers = {Lost(), Lost(), Answered()};
  EXPECT_TRUE(Finish(connection->MakeRequest({}), 12));
  EXPECT_THAT(states, ElementsAre(ConnectionState::NotConnected, ConnectionState::Connected));

  http.Sent.clear();
  http.Answers = {Lost()};
  EXPECT_FALSE(Finish(connection->MakeRequest({}), 40));
  EXPECT_EQ(http.Sent.size(), 6u);
  EXPECT_EQ(givenUp, 1);

  again = false;
  EXPECT_FALSE(Finish(connection->MakeRequest({})));
  EXPECT_EQ(givenUp, 2);

  // A prompt that was answered is not asked anew.
  int asked = 0;
  connection->OnRetry.Subscribe(owner, [&](auto&) { ++asked; });
  EXPECT_EQ(asked, 0);
}

/// What has never left the device cannot have been done.
TEST_F(ConnectionTest, WhatMustNotBeSentTwiceIsSentAgainOnlyIfItNeverLeft) {
  using enum op::Sending;
  int missed = 0;
  connection->OnAnswerMissed.Subscribe(owner, [&] { ++missed; });
  connection->OnRetry.Subscribe(owner, [](RetryViewModel prompt) {
    prompt.AckSource.Complete();
    prompt.RetrySource.Complete(true);
  });
  HttpResponse unreachable{.State = HttpState::NotConnected};
  struct Case {
    op::Sending sending;
    std::deque<HttpResponse> answers;
    bool isAnswered, isMissed;
  };
  for (auto& [sending, answers, isAnswered, isMissed] : std::vector<Case>{
           {Once, {unreachable, Answered()}, true, false},
           {Once, {unreachable, Lost(), Answered()}, false, false},
           {LookedAfter, {Lost(), Answered()}, false, false},
           {Repeatable, {unreachable, Answered()}, true, false},
           {Repeatable, {Lost(), unreachable, Answered()}, true, true},
           {Reads, {Lost(), Answered()}, true, true},
       }) {
    http.Answers = answers;
    auto answer = Finish(connection->MakeRequest({}, {.Sending = sending}), 12);
    EXPECT_EQ(answer.has_value(), isAnswered);
    EXPECT_EQ(answer && answer->IsRepeated, isMissed && sending != Reads);
    EXPECT_EQ(std::exchange(missed, 0), isMissed);
  }
}

TEST_F(ConnectionTest, NobodyToAskEndsTheRequestAndSoDoesAStopBeforeItIsSentAgain) {
  http.Answers = {Lost()};
  auto unasked = connection->MakeRequest({});
  Pass(9);
  EXPECT_FALSE(unasked.IsDone());
  EXPECT_FALSE(Finish(unasked, 2));
  EXPECT_THAT(logged, Contains("Can not retry"));

  connection->OnRetry.Subscribe(owner, [&](RetryViewModel prompt) {
    prompt.AckSource.Complete();
    prompt.RetrySource.Complete(true);
  });
  StopSource stop;
  auto stopped = connection->MakeRequest({}, {}, stop.get_token());
  Pass(2);
  stop.request_stop();
  EXPECT_EQ(Finish(stopped, 6).error().Reason, FailureReasons::Ended);
}

/// They may have told of a new day, or of what has been read already.
TEST_F(ConnectionTest, WhatElseALostAnswerCarriedIsMissed) {
  int missed = 0;
  connection->OnAnswerMissed.Subscribe(owner, [&] { ++missed; });
  auto enterAnew = [] { SameGame::End(), SameEntry::End(); };
  auto stay = [] {};
  constexpr RequestParameters Read, Change{.Sending = op::Sending::Once}, Quiet{.IsQuiet = true};
  auto misses = [&](HttpResponse answer, const RequestParameters& parameters, std::function<void()> meanwhile) {
    http.Answers = {std::move(answer)};
    auto request = connection->MakeRequest({}, parameters);
    meanwhile();
    Finish(request);
    return std::exchange(missed, 0);
  };
  EXPECT_EQ(misses({.State = HttpState::Aborted}, Quiet, stay), 1);
  EXPECT_EQ(misses({.State = HttpState::Aborted}, {.IsExternal = true, .IsQuiet = true}, stay), 0);
  EXPECT_EQ(misses(Lost(), Change, enterAnew), 1);
  EXPECT_EQ(misses(Answered(), Change, enterAnew), 1);
  EXPECT_EQ(misses(Answered(), Read, enterAnew), 0);
  EXPECT_EQ(misses(Lost(), Change, SamePlayer::End), 0);
}

TEST_F(ConnectionTest, ARequestOfWhoHasLeftEndsWithoutAWord) {
  std::string token;
  connection->Initialize([&] { return token; });
  int told = 0, asked = 0;
  connection->OnAuthorizationFailed.Subscribe(owner, [&](auto&) { ++told; });
  connection->OnRetry.Subscribe(owner, [&](RetryViewModel prompt) {
    ++asked;
    prompt.AckSource.Complete();
    prompt.RetrySource.Complete(true);
  });
  auto end = [&](HttpResponse answer, auto leave, op::Sending sending = op::Sending::Reads) {
    token = "a";
    http.Answers = {std::move(answer)};
    auto request = connection->MakeRequest({.Method = HttpMethod::Post}, {.Sending = sending});
    token.clear();
    leave();
    auto answered = Finish(request);
    return answered ? opt<FailureReasons>() : answered.error().Reason;
  };
  constexpr auto Ended = FailureReasons::Ended;
  EXPECT_EQ(end(Answered(), SamePlayer::End), Ended);
  EXPECT_FALSE(end(Answered(), SameGame::End)) << "the same player still wants to know";
  EXPECT_EQ(end(Answered(), SameEntry::End), Ended) << "but not in the next game, which reads all anew";
  EXPECT_EQ(end(Answered({}, 401), SameGame::End), Ended);
  EXPECT_EQ(end(Lost(), SameGame::End, op::Sending::Once), Ended);
  EXPECT_EQ(end(Lost(), SameGame::End), Ended);
  EXPECT_EQ(std::pair(told, asked), std::pair(0, 0));

  // Nor is it sent again in the name of the next player.
  http.Answers = {Lost()};
  http.Sent.clear();
  auto request = connection->MakeRequest({});
  Pass(2);
  SameGame::End();
  EXPECT_EQ(Finish(request, 6).error().Reason, Ended);
  EXPECT_EQ(http.Sent.size(), 1u);
}

TEST_F(ConnectionTest, OnlyTheFirstAndTheLastSlowRequestAreTold) {
  struct Slow : IHttp {
    OneShot<HttpResponse> first, second;
    int sent = 0;
    Task<HttpResponse> Send(HttpRequest) override { co_return co_await (sent++ ? second : first); }
  } slow;
  auto manager = MakeKept<OndravaNetworkUtilizationManager>(build, slow, tracker, clock, blocker);
  std::vector<SlowRequestState> states;
  manager->OnSlowRequestStateChanged.Changed().Subscribe(owner, [&](auto state) { states.push_back(state); });
  auto first = manager->MakeRequest({}, {}, {}), second = manager->MakeRequest({}, {}, {});
  Pass(2);
  slow.first.Complete(Answered());
  Pass(1);
  EXPECT_THAT(states, ElementsAre(SlowRequestState::Slow));
  slow.second.Complete(Answered());
  EXPECT_THAT(states, ElementsAre(SlowRequestState::Slow, SlowRequestState::Fast));

  slow.second = {};
  auto third = manager->MakeRequest({}, {}, {});
  Pass(2);
  SameGame::End();
  EXPECT_EQ(states.back(), SlowRequestState::Fast) << "the title waits for nothing of the game";
  slow.second.Complete(Answered());
}

TEST_F(ConnectionTest, AFileHoldsOneValueOrTheDownloadFails) {
  auto download = [&](HttpResponse answer) {
    http.Answers = {std::move(answer)};
    return Finish(connection->DownloadAsync<list<text>>("http://files/scene?sig=secret"));
  };
  EXPECT_THAT(*download(Answered({}, 200, WriteMessagePack(list<text>{"a", "b"}) + "more")), ElementsAre("a", "b"));
  EXPECT_FALSE(download(Answered({}, 200, "")));
  EXPECT_FALSE(download(Answered({}, 404, WriteMessagePack(list<text>{}))));
  EXPECT_FALSE(download({.State = HttpState::Aborted}));
  EXPECT_THAT(logged, testing::Not(Contains(HasSubstr("secret"))));
}

TEST_F(ConnectionTest, TheRequestLogKeepsSecrets) {
  auto id = tracker.TrackRequestStarted(HttpMethod::Post, "http://a/use?code=GIFT&x=1&vantorUserId=me", "Use", "{}");
  tracker.TrackRequestSent(id);
  tracker.TrackRequestFailedNoConnection(id);
  tracker.TrackRequestStarted(HttpMethod::Get, "http://a/b", "Get", {});
  for (int i = 0; i < 99; ++i) tracker.TrackRequestStarted(HttpMethod::Post, "u", "n", {});
  logged.resize(4);
  tracker.TrackRequestFailedNoConnection(id);  // forgotten by now
  EXPECT_THAT(
      logged,
      ElementsAre(
          "[ReqTrack] [Request Started]: Use:1 @ POST http://a/use?code=***&x=1&vantorUserId=***\nPayload: {}",
          "[ReqTrack] [Request Processing]: Use:1 @ POST http://a/use?code=***&x=1&vantorUserId=*** is "
          "now Processing with response status code N/A",
          "[ReqTrack] [Request Finished]: Use:1 @ POST http://a/use?code=***&x=1&vantorUserId=*** No server connection",
          "[ReqTrack] [Request Started]: Get:2 @ GET http://a/b"));
}
