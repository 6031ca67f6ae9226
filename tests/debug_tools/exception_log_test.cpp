#include "app/application_configuration.h"
#include "debug_tools/debug_tools.h"
#include "engine/http.h"
#include "tests/game_ui/fixture/screen_test.h"

using testing::ElementsAre;
using testing::HasSubstr;

struct TestHttp : IHttp {
  using Exposes = Interfaces<IHttp>;
  int Status = 403;
  std::vector<HttpRequest> Sent;
  Task<HttpResponse> Send(HttpRequest request) override {
    Sent.push_back(std::move(request));
    co_return {.State = HttpState::Finished, .StatusCode = Status};
  }
};

TEST_F(ScreenTest, AnErrorIsSentWithAPictureAndWithoutSecrets) {
  TestHttp http;
  ApplicationConfiguration configuration;
  configuration.ExceptionReportUrl = "https://chat.example/rooms/7/files";
  configuration.ExceptionReportToken = "0123abcd";
  root.Existing(http);
  root.Existing(configuration);
  RegisterExceptionLog(root);

  auto closed = Open(Navigator(), ExceptionLogArgs{.LogMessage = "lost <b> with 0123abcd"});
  Pass();
  Tap("OkButton");
  EXPECT_FALSE(closed.IsDone()) << "it was refused";
  http.Status = 200;
  Tap("OkButton");
  EXPECT_TRUE(closed.IsDone());
  EXPECT_THAT(toasts.Texts, ElementsAre("送信できませんでした", "送信しました"));
  ASSERT_EQ(http.Sent.size(), 2u);
  EXPECT_EQ(http.Sent[0].Headers.Find("X-ChatWorkToken"), "0123abcd");
  EXPECT_THAT(*http.Sent[0].Body, HasSubstr("\x89PNG"));
  EXPECT_THAT(*http.Sent[0].Body, HasSubstr("[code]lost <b> with ***[/code]"));
}
