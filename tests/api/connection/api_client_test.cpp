#include "api/endpoints/account.h"
#include "api/endpoints/character.h"
#include "api/endpoints/circle.h"
#include "api/endpoints/goods.h"
#include "api/endpoints/home.h"
#include "api/endpoints/story.h"
#include "api/records/all.h"
#include "tests/api/connection/connection_test.h"

using testing::AllOf;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

namespace {

struct ApiTest : ConnectionTest {
  template <class R>
  static std::string Body(const ApiResponse<R>& response) {
    return WriteMessagePack(response.Errors) + WriteMessagePack(response.Result) + WriteMessagePack(response.Present) +
           WriteMessagePack(response.Deleted) + WriteMessagePack(response.Notifications);
  }
  template <class R>
  void Answer(const ApiResponse<R>& response, int status = 200) {
    AnswerWith(Body(response), "application/vnd.msgpack", status);
  }
  void AnswerWith(std::string body, std::string type, int status = 200) {
    http.Answers = {
        {.StatusCode = status, .Headers = {{"Content-Type", type}, {"x-assets-version", "9"}}, .Body = body}};
  }
};

}  // namespace

TEST_F(ApiTest, EveryKindOfCallReachesItsAddress) {
  Answer(ApiResponse<one<BooleanResult>>{.Result = BooleanResult{.IsSuccess = true}});
  auto levelled = Finish(api(PostApiCharacterLevelup, 501, 10, std::nullopt));
  ASSERT_TRUE(levelled);
  EXPECT_TRUE(levelled->IsSuccess);
  EXPECT_EQ(levelled.StatusCode, 200);

  auto sends = [&](auto task, std::string url, std::string body) {
    EXPECT_TRUE(Finish(std::move(task)));
    EXPECT_EQ(http.Sent.back().Url, url);
    EXPECT_EQ(http.Sent.back().Body.value_or("none"), body);
  };
  sends(api(PostApiCharacterLevelup, 501, 10, {}, StopToken()), "/api/character/501/levelup?fromLevel=10", "none");
  sends(api(PostApiSnsTimeLinesReadsPost, 7), "/api/sns/timeLines/7/reads", "none");
  sends(api(PostApiSnsTimeLinesReadsPost, {.SnsTimelineMasterIds = list<i64>{3}}), "/api/sns/timeLines/reads",
        "\x91\x91\x03");
  sends(api(PostApiSnsPostsReads, {4, 5}), "/api/sns/posts/reads", "\x92\x04\x05");
}

TEST_F(ApiTest, TheStoreChangesThenNotificationsAreToldThenTheCallerGoesOn) {
  std::vector<std::string> order;
  db.OnUpdated.Subscribe(owner, [&] { order.push_back("store"); });
  api.OnNotificated.Subscribe(owner, [&](auto& all) {
    order.push_back(all[0].template As<PlayerRankUp>() ? "rank up in level " + std::to_string(db.Characters[1]->Level)
                                                       : "");
  });
  db.Update({Character{.Id = 2}});
  order.clear();
  Answer(ApiResponse<one<BooleanResult>>{
      .Present = {Character{.Id = 1, .Level = 5}, nullptr},
      .Deleted = {DeletedDataObject{.TypeName = "Character", .Id = 2}},
      .Notifications = {PlayerRankUp{.IsRankUp = true}},
  });
  auto call = [](this auto, IApiClient& api, auto& order) -> Task<> {
    (void)co_await api(PostApiAccountLogin);
    order.push_back("caller");
  }(api, order);
  Pass(1);
  EXPECT_THAT(order, ElementsAre("store", "rank up in level 5", "caller"));
  EXPECT_FALSE(db.Characters.Contains(2));
}

TEST_F(ApiTest, TheAnswerIsTakenInThoughItsCallerIsGone) {
  Answer(ApiResponse<one<BooleanResult>>{.Present = {Character{.Id = 1}}});
  {
    TaskOwner screen;
    screen.Start([](this auto, IApiClient& api) -> Task<> { (void)co_await api(PostApiAccountLogin); }(api));
  }
  Latest latest;
  latest.Run([&] { return api(PostApiAccountLogin); }).Forget();
  latest.Stop();
  Pass(1);
  EXPECT_TRUE(db.Characters.Contains(1));
  EXPECT_EQ(http.Sent.size(), 2u);
}

TEST_F(ApiTest, FaultsAreShownAndChangeNothing) {
  int told = 0;
  api.OnNotificated.Subscribe(owner, [&](auto&) { ++told; });
  Answer(ApiResponse<one<BooleanResult>>{.Errors = {Fault{"E1", "first", "trace"}, Fault{"E2"}},
                                         .Present = {Character{.Id = 1}},
                                         .Notifications = {PlayerRankUp{}}},
         500);
  auto result = Finish(api(PostApiAccountLogin));
  EXPECT_FALSE(result);
  EXPECT_EQ(result.Error().Reason, FailureReasons::Refused);
  EXPECT_EQ(result.Error().ErrorCode, "E1");
  EXPECT_EQ(result.StatusCode, 500);
  EXPECT_THAT(errors.Texts, ElementsAre("first", HasSubstr("もう一度お試しください")));
  EXPECT_THAT(logged, Contains("E1: first\ntrace"));
  EXPECT_TRUE(db.Characters.empty());
  EXPECT_EQ(told, 0);
}

TEST_F(ApiTest, AFailureSaysWhoHasToldThePlayer) {
  struct Case {
    HttpResponse answer;
    FailureReasons reason;
    std::vector<std::string> shown;
    int returnsToTitle;
    std::string forTheLog = "";
  };
  const std::vector<std::string> lookAgain{
      "サーバーの応答を読み取れませんでした。\nすでに完了していることがあります。画面をご確認ください。"};
  auto answered = [](int status, HttpHeaders headers, std::string body = "") {
    return HttpResponse{.StatusCode = status, .Headers = headers, .Body = body};
  };
  auto good = Body(ApiResponse<one<BooleanResult>>{});
  using enum FailureReasons;
  for (auto& [answer, reason, shown, returnsToTitle, forTheLog] : std::vector<Case>{
           {{.State = HttpState::Aborted}, Aborted, {}, 0},
           {answered(200, {{"x-maintenance", "true"}}), Ended, {}, 0},
           {answered(401, {}), SessionExpired, {"日跨ぎしたため、\n再ログインが必要です。"}, 1},
           {answered(200, {{"Content-Type", "text/html"}}), Failed, lookAgain, 0,
            "text/html of api response is unsupported content type"},
           {answered(200, {{"Content-Type", "Application/json"}}, "{}"), Failed, lookAgain, 0,
            "Application/json of api response is unsupported content type"},
           {answered(200, {}), Failed, lookAgain, 0, " of api response is unsupported content type"},
           {answered(200, {{"Content-Type", "application/json"}}, "null"), Failed, lookAgain, 0,
            "failed deserialize api response\nnull"},
       }) {
    errors = {};
    http.Answers = {answer};
    auto result = Finish(api(PostApiAccountLogin));
    ASSERT_FALSE(result);
    EXPECT_EQ(result.Error().Reason, reason);
    EXPECT_EQ(errors.Texts, shown);
    EXPECT_EQ(errors.ReturnsToTitle, returnsToTitle);
    EXPECT_THAT(logged, Contains(HasSubstr(forTheLog)));
  }
  // A body that ends too early, or lacks a list, is no answer.
  for (auto& body : {good.substr(0, good.size() - 1), std::string("\xC0\xC0\x90\x90\x90")}) {
    AnswerWith(body, "application/vnd.msgpack");
    EXPECT_FALSE(Finish(api(PostApiAccountLogin)));
  }
}

/// The server may have done it when it was sent first.
TEST_F(ApiTest, ARefusalOfWhatWasSentAgainDoesNotTellOfAFailure) {
  connection->OnRetry.Subscribe(owner, [](RetryViewModel prompt) {
    prompt.AckSource.Complete();
    prompt.RetrySource.Complete(true);
  });
  auto isRefused = [&](auto response, auto call) {
    Answer(response);
    http.Answers.push_front({.State = HttpState::TimedOut});
    auto answer = Finish(call(), 8);
    return !answer && answer.Error().IsTold() && errors.Texts.size() == 1 &&
           std::exchange(errors.Texts, {}).front().find("すでに完了していることがあります") != std::string::npos;
  };
  auto save = [&] { return api(PostApiAccountUserProfile, {}); };
  auto approve = [&] { return api(PostApiCircleApprove, "a"); };
  using Statuses = CircleApproveRequestResultStatuses;
  EXPECT_TRUE(isRefused(ApiResponse<one<BooleanResult>>{.Errors = {Fault{"E1", "already a friend"}}}, save));
  EXPECT_TRUE(isRefused(ApiResponse<one<BooleanResult>>{.Result = BooleanResult{false}}, save));
  EXPECT_TRUE(isRefused(
      ApiResponse<one<CircleApproveRequestResult>>{.Result = CircleApproveRequestResult{Statuses::NotFound}}, approve));
  EXPECT_FALSE(isRefused(ApiResponse<one<BooleanResult>>{.Result = BooleanResult{true}}, save));
}

/// Nor does one that answers something else: the server may have given it all the same.
TEST_F(ApiTest, ARewardWithoutAReadableAnswerIsCheckedAtTheTitle) {
  int missed = 0;
  connection->OnAnswerMissed.Subscribe(owner, [&] { ++missed; });
  auto receive = [&] {
    EXPECT_FALSE(Finish(api(PostApiVipRankReceive)));
    EXPECT_THAT(std::exchange(errors.Texts, {}), ElementsAre(HasSubstr("タイトルに戻って確認します")));
  };
  AnswerWith("<html>Bad gateway</html>", "text/html", 502);
  receive();
  AnswerWith(R"({"message": "Bad gateway"})", "application/json", 502);
  receive();
  Answer(ApiResponse<one<BooleanResult>>{.Result = BooleanResult{true}});
  receive();
  EXPECT_EQ(std::pair(errors.ReturnsToTitle, missed), std::pair(3, 3));
}

TEST_F(ApiTest, TheEnvironmentComesInJsonOrTheStartFails) {
  AnswerWith(R"({"result": {"BackendUrl": "http://game", "AppId": 5}, "unknown": 1})",
             "application/json; charset=utf-8");
  Finish(api.LoadEnvironment());
  EXPECT_EQ(api.Environment()->BackendUrl, "http://game");
  EXPECT_EQ(api.AssetsVersion(), "9");
  EXPECT_EQ(http.Sent.back().Url, "http://game/env");
  EXPECT_EQ(http.Sent.back().Headers.Find("accept"), "application/json");

  AnswerWith(R"({"Errors": [{"ErrorCode": "1"}], "Result": {}})", "application/json");
  EXPECT_THROW(Finish(api.LoadEnvironment()), Error);
  EXPECT_EQ(api.Environment()->AppId, 5);
}

TEST_F(ApiTest, SecretsOfABodyStayOutOfTheLog) {
  Answer(ApiResponse<one<AuthResult>>{.Result = AuthResult{.Token = "hidden"}});
  EXPECT_EQ(Finish(api(PostApiAccountVantorAuthClient, {.ViewerId = "7", .OnetimeToken = "hidden"}))->Token, "hidden");
  Answer(ApiResponse<one<SerialCodeResult>>{});
  EXPECT_TRUE(Finish(api(PostApiSerialCodeUse, "hidden")));
  EXPECT_THAT(logged, AllOf(Contains(HasSubstr("\"ViewerId\":\"7\"")), Not(Contains(HasSubstr("hidden")))));
}
