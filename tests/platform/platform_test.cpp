/*
 * Plays sign-in, purchases and their crediting through against fake stores and a queue of prepared
 * HTTP answers. A test queues the server's answers in the order in which the code under test will
 * ask, runs a task with Finish, and compares its result with what the fake store noted. The
 * fixture's store, launcher and database serve each platform a test makes, so loops clear the
 * store's notes before reusing it. The later tests treat the desktop store, the phone handlers,
 * the choice of edition and the browser page in a similar way.
 */
#include "api/records/all.h"
#include "base/log.h"
#include "base/turns.h"
#include "platform/desktop_store.h"
#include "platform/editions.h"
#include "tests/api/connection/connection_test.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

/// A store that sells at once, unless it is told to answer otherwise.
template <class Store>
struct FakeStore : Store {
  std::vector<std::string> products, bought, confirmed;
  // With answers set to false, Buy only notes the request, and the outcome stays open until the
  // test calls Sell itself. hasStarted turns true only at the end of a successful Start, so a
  // store that is still starting has no viewer to name.
  bool starts = true, hasStarted = false, answers = true;
  double secondsToStart = 0;
  std::optional<PurchaseFailureReason> failure;
  std::string receipt = "receipt";

  Task<std::expected<void, std::string>> Start(std::vector<std::string> ids) override {
    products = std::move(ids);
    if (secondsToStart > 0) co_await Delay(secondsToStart);
    if (!starts) co_return std::unexpected("closed");
    hasStarted = true;
    co_return {};
  }
  bool IsForSale(const std::string& id) const override { return std::ranges::count(products, id) > 0; }
  void Buy(std::string id, std::string) override {
    bought.push_back(id);
    if (answers) Sell(id);
  }
  // Tests also call this to play a sale that nobody asked for. A set failure holds for each
  // further call until it is reset. The transaction id follows from the product, gems giving
  // t-gems, so selling a product twice tells of the same transaction again.
  void Sell(const std::string& id) {
    if (failure) return this->OnAnswered(std::unexpected(*failure));
    this->OnAnswered(StorePurchase{id, "t-" + id, receipt, "signature"});
  }
  void Confirm(const StorePurchase& purchase) override { confirmed.push_back(purchase.ProductId); }
};
struct FakeVantorStore : FakeStore<IVantorStore> {
  void SignIn(Credentials player) override { credentials = std::move(player); }
  std::string ViewerId() const override { return hasStarted ? "viewer" : ""; }
  void SetProductIcon(std::string, std::string) override {}
  Credentials credentials;
};
struct FakeAppStore : FakeStore<IAppStore> {
  bool canPay = true;
  bool CanMakePayments() const override { return canPay; }
  Task<std::expected<void, std::string>> RestoreTransactions() override {
    Sell("gems.old");
    co_return {};
  }
};

// Keeps the order of a server answer: faults, result, then three lists. The byte 0x90 is an empty
// array in MessagePack, so nothing is reported as present, deleted or notified.
std::string Envelope(auto result, list<one<Fault>> faults = {}) {
  return WriteMessagePack(faults) + WriteMessagePack(result) + "\x90\x90\x90";
}

struct PlatformTest : ConnectionTest {
  ApplicationConfiguration configuration;
  FakeVantorStore store;
  CommandLineArguments launcher =
      CommandLineArguments::Read({"-open_id=me", "-access_token=other", "-pf_access_token=mine", "-onetime_token=a",
                                  "-onetime_token=once", "-viewer_id", "something else"});

  PlatformTest() {
    db.Update({PlatformProductMaster{.Id = 1, .VantorProductId = "gems", .AppStoreProductId = "a.gems", .Price = 120}});
  }
  void Answers(std::vector<std::string> bodies) {
    http.Answers.clear();
    for (auto& body : bodies) {
      http.Answers.push_back(
          {.StatusCode = 200, .Headers = {{"Content-Type", "application/vnd.msgpack"}}, .Body = body});
    }
  }
  std::shared_ptr<VantorClientPlatform> Desktop() {
    return MakeKept<VantorClientPlatform>(configuration, api, db, http, store, launcher);
  }
  // Sign-in asks for the list of products first and for the player second, so the two answers must
  // stand in this order.
  std::shared_ptr<VantorClientPlatform> SignedIn() {
    auto platform = Desktop();
    Answers({R"(["gems", "coins"])", Envelope(one(AuthResult{.Token = "t"}))});
    EXPECT_TRUE(Finish(platform->SignInAsync()).IsSuccess());
    return platform;
  }
};

const auto CanStart = Envelope(one(CanStartVantorPaymentResult{true}));
std::string Checked(VantorProcessReceiptResults result) {
  return Envelope(one(ProcessGamePlayerReceiptResult{result}));
}
const auto Accepted = Checked(VantorProcessReceiptResults::Success);
// The result holds only default values; the fault beside it makes this a refusal. It serves for
// both questions, whether a payment may start and whether a receipt is accepted.
const auto Refused = Envelope(one(ProcessGamePlayerReceiptResult{}), {Fault{"receipt", "no"}});

}  // namespace

TEST_F(PlatformTest, TheLaunchersPlayerIsSignedIn) {
  auto platform = Desktop();
  Answers({R"(["gems","coins"])",
           Envelope(one(AuthResult{.Token = "t", .IsPrologueClear = true, .WorldId = 3, .UserCode = "U"}))});
  EXPECT_TRUE(Finish(platform->SignInAsync()).IsSuccess());
  EXPECT_EQ(store.credentials.OpenId + store.credentials.AccessToken, "memine");
  EXPECT_THAT(store.products, ElementsAre("gems", "coins"));
  EXPECT_EQ(platform->Token() + platform->UserCode(), "tU");
  EXPECT_EQ(platform->WorldMasterId(), 3);

  Answers({Envelope(one(StringResult{""}))});
  EXPECT_FALSE(Finish(platform->LoginWorld(9)));
  EXPECT_EQ(platform->WorldMasterId(), 3) << "a world without a token was not entered";

  // A refused sign-in drops the token but keeps the user code, so the joined text shrinks from tU
  // to U.
  Answers({"[]", Envelope(one<AuthResult>(), {Fault{"auth", "who?"}})});
  EXPECT_EQ(Finish(platform->SignInAsync()).FailedReason, SignInFailedReasonTypes::NotAuthenticated);
  EXPECT_EQ(platform->Token() + platform->UserCode(), "U");

  Answers({"[]", Envelope(one(AuthResult{.IsMaintenance = true}))});
  EXPECT_EQ(Finish(platform->SignInAsync()).FailedReason, SignInFailedReasonTypes::Maintenance);
}

TEST_F(PlatformTest, WhoeverCannotBeSoldAnythingPlaysAndTheStoreIsAskedAgain) {
  // Without a viewer from the launcher, sign-in has to wait until the store names one. The fake
  // does so only after its twelve seconds, which fit into the 15 given to Finish.
  launcher.ViewerId.clear();
  store.secondsToStart = 12;
  Answers({"[]", Envelope(one(AuthResult{.Token = "t"}))});
  EXPECT_TRUE(Finish(Desktop()->SignInAsync(), 15).IsSuccess());
  EXPECT_THAT(*http.Sent.back().Body, HasSubstr("viewer")) << "only the store knows who plays, however slow it is";

  launcher.ViewerId = "known to the launcher";
  // The store is the same object as above, so hasStarted has to be taken back too, or it would
  // still name a viewer. It now refuses to start, yet sign-in succeeds with the launcher's id.
  store.starts = store.hasStarted = false;
  store.secondsToStart = 0;
  auto platform = SignedIn();
  EXPECT_THAT(*http.Sent.back().Body, HasSubstr(launcher.ViewerId));
  EXPECT_EQ(Finish(platform->Purchase(1, 1, "")).FailedReason, Platform::PurchaseFailedReason::NotInitialized);
  store.starts = true;
  Answers({"[]", CanStart, Accepted});
  EXPECT_TRUE(Finish(platform->Purchase(1, 1, "")).IsSuccess());
}

TEST_F(PlatformTest, APurchaseIsConfirmedOnceTheServerHasGrantedIt) {
  using enum Platform::PurchaseFailedReason;
  // isPaid says that the store was asked to buy, not that money went: a purchase cancelled there
  // counts too. isConfirmed is true only in the row where the server accepts the receipt.
  struct Case {
    std::vector<std::string> answers;
    std::optional<PurchaseFailureReason> store;
    Platform::PurchaseFailedReason expected;
    bool isPaid, isConfirmed;
  };
  for (auto& [answers, failure, expected, isPaid, isConfirmed] : std::vector<Case>{
           {{CanStart, Accepted}, {}, None, true, true},
           {{Envelope(one(CanStartVantorPaymentResult{false}))}, {}, CanNotPurchase, false, false},
           {{Refused}, {}, ApiError, false, false},
           {{CanStart}, PurchaseFailureReason::UserCancelled, UserCanceled, true, false},
           {{CanStart}, PurchaseFailureReason::PaymentDeclined, PaymentError, true, false},
           {{CanStart, Refused}, {}, Unconfirmed, true, false},
           {{CanStart, Checked(VantorProcessReceiptResults::TemporaryIssuesTryAgain)}, {}, Unconfirmed, true, false},
           {{CanStart, Checked(VantorProcessReceiptResults::Failed)}, {}, NeverCredited, true, false},
       }) {
    // Each row gets a new platform, since a payment left unconfirmed by one row would change what
    // the next purchase does.
    auto platform = SignedIn();
    store.bought.clear();
    store.confirmed.clear();
    store.failure = failure;
    Answers(answers);
    EXPECT_EQ(Finish(platform->Purchase(1, 1, "")).FailedReason, expected);
    EXPECT_EQ(!store.bought.empty(), isPaid);
    EXPECT_EQ(!store.confirmed.empty(), isConfirmed);
  }
  EXPECT_THAT(logged, Not(testing::Contains(HasSubstr("receipt\""))));
}

/// Whatever the server says to the receipt, the store has the money. Other products are for sale all the same.
TEST_F(PlatformTest, NobodyPaysAgainForWhatIsNotCreditedYet) {
  using enum Platform::PurchaseFailedReason;
  db.Update({PlatformProductMaster{.Id = 2, .VantorProductId = "coins"}});
  for (bool isForGood : {false, true}) {
    auto platform = SignedIn();
    store.bought.clear();
    auto refusal = isForGood ? Checked(VantorProcessReceiptResults::Failed) : Refused;
    Answers({CanStart, refusal});
    // The second press must end like the first without a new sale. The list of bought products
    // below proves it, as gems stands there once.
    for (int press = 0; press < 2; ++press) {
      EXPECT_EQ(Finish(platform->Purchase(1, 1, "")).FailedReason, isForGood ? NeverCredited : Unconfirmed);
    }
    EXPECT_EQ(platform->IsPaymentUnsure(), !isForGood);
    Answers({CanStart, Accepted});
    EXPECT_TRUE(Finish(platform->Purchase(2, 1, "")).IsSuccess());
    EXPECT_THAT(store.bought, ElementsAre("gems", "coins"));
    // Refused gems are still open and get credited now. A receipt that failed for good is not
    // tried again, so there is nothing to do and the result is false.
    EXPECT_EQ(Finish(platform->ProcessPendingTransactions()), !isForGood);
    EXPECT_FALSE(platform->IsPaymentUnsure());
  }
}

TEST_F(PlatformTest, WhatWasPaidWithoutAnybodyWaitingIsCreditedLater) {
  auto platform = SignedIn();
  // Three outcomes come without a purchase waiting: a sale, a failure and a sale. The failure
  // leaves nothing to credit, so the two answers belong to one and two, and the refusal of the
  // first does not hold up the second.
  store.Sell("one");
  store.failure = PurchaseFailureReason::Unknown;
  store.Sell("broken");
  store.failure.reset();
  store.Sell("two");
  Answers({Refused, Accepted});
  EXPECT_TRUE(Finish(platform->ProcessPendingTransactions()));
  EXPECT_THAT(store.confirmed, ElementsAre("two"));
  EXPECT_TRUE(Finish(platform->ProcessPendingTransactions())) << "the first is tried again";
  EXPECT_FALSE(Finish(platform->ProcessPendingTransactions()));
}

/// Home can be left before the server has answered, and the shop entered.
TEST_F(PlatformTest, WhatIsBeingCreditedIsNeitherForgottenNorPaidAgain) {
  auto platform = SignedIn();
  store.Sell("gems");
  Answers({Accepted});
  {
    // Leaving the block destroys the owner before anybody has waited for the result. The crediting
    // must carry on without it, so that the purchase below ends with this sale and asks for no
    // other.
    TaskOwner home;
    home.Start(platform->ProcessPendingTransactions());
  }
  EXPECT_TRUE(Finish(platform->Purchase(1, 1, "")).IsSuccess());
  EXPECT_THAT(store.bought, IsEmpty());
  EXPECT_THAT(store.confirmed, ElementsAre("gems"));

  Answers({CanStart, Accepted});
  {
    TaskOwner shop;
    shop.Start(platform->Purchase(1, 1, ""));
    // A step without time passing is enough for the purchase to get its permission and reach the
    // store, before the block ends and nobody waits for it.
    Pass(0);
    EXPECT_THAT(store.bought, ElementsAre("gems"));
  }
  EXPECT_TRUE(Finish(platform->Purchase(1, 1, "")).IsSuccess()) << "the first has been left, and this is its end";
  EXPECT_THAT(store.bought, ElementsAre("gems"));
  EXPECT_THAT(store.confirmed, ElementsAre("gems", "gems"));
}

/// Whoever plays in another world meanwhile is somebody else to the server.
TEST_F(PlatformTest, WhatWasPaidInOneWorldIsCreditedThere) {
  db.Update({PlatformProductMaster{.Id = 2, .VantorProductId = "coins"}});
  auto in = [&](auto& platform, i64 world, std::vector<std::string> answers) {
    Answers({Envelope(one(StringResult{"token"}))});
    EXPECT_TRUE(Finish(platform->LoginWorld(world)));
    Answers(answers);
  };
  auto platform = SignedIn();
  // The store has sold, but the reply to the receipt cannot be read, so the payment stays open and
  // belongs to world 1.
  in(platform, 1, {CanStart, "the answer is lost"});
  EXPECT_FALSE(Finish(platform->Purchase(1, 1, "")).IsSuccess());
  // The open payment is presented first, and its reply is lost again. CanStart stands behind it,
  // so a second payment would be permitted if the platform asked for one.
  Answers({"it is lost again", CanStart});
  EXPECT_EQ(Finish(platform->Purchase(1, 1, "")).FailedReason, Platform::PurchaseFailedReason::Unconfirmed);
  in(platform, 2, {CanStart, Accepted});
  EXPECT_FALSE(Finish(platform->ProcessPendingTransactions()));
  EXPECT_EQ(Finish(platform->Purchase(1, 1, "")).FailedReason, Platform::PurchaseFailedReason::PaidElsewhere);
  auto stranded = platform->StrandedPayments();
  ASSERT_EQ(stranded.size(), 1u);
  EXPECT_EQ(std::pair(stranded[0].PlatformProductMasterId, stranded[0].WorldMasterId), std::pair(i64(1), i64(1)));
  platform->HasTold(stranded[0]);
  EXPECT_THAT(platform->StrandedPayments(), IsEmpty());
  EXPECT_TRUE(Finish(platform->Purchase(2, 1, "")).IsSuccess());
  EXPECT_THAT(store.confirmed, ElementsAre("coins"));

  auto next = SignedIn();  // the store tells again what is open
  // The repeated sale carries the same transaction id, t-gems, and no world. The new platform must
  // still know that it belongs to world 1, and credits it only after entering there.
  store.Sell("gems");
  in(next, 2, {Accepted});
  EXPECT_FALSE(Finish(next->ProcessPendingTransactions()));
  in(next, 1, {Accepted});
  EXPECT_TRUE(Finish(next->ProcessPendingTransactions()));
  EXPECT_THAT(store.confirmed, ElementsAre("coins", "gems"));
}

TEST_F(PlatformTest, ChangesThatWaitDoNotFollowIntoAnotherWorld) {
  auto platform = Desktop();
  for (i64 world : {1, 1, 2}) {
    Turns turns;
    OneShot<> answer;
    bool isWritten = false;
    auto enter = [&](i64 next) {
      Answers({Envelope(one(StringResult{"token"}))});
      EXPECT_TRUE(Finish(platform->LoginWorld(next)));
    };
    enter(1);
    // The first turn holds the queue until answer completes, so the second is still waiting when
    // the world changes. Taking the lambda by value with this auto copies its captures into the
    // coroutine; otherwise they would be read from a temporary that is gone by then.
    turns.Run([answer](this auto) -> Task<> { co_await answer; }).Forget();
    turns.Run([&](this auto) -> Task<> { co_return void(isWritten = true); }).Forget();
    enter(world);
    answer.Complete();
    EXPECT_EQ(isWritten, world == 1);
  }
}

TEST_F(PlatformTest, AStoreWhoseAnswerWasLostSaysWhatItHasSold) {
  http.Answers = {{.StatusCode = 200,
                   .Headers = {{"Content-Type", "application/json"}},
                   .Body = R"({"Errors": [], "Result": {"PaymentHandlerUrl": "http://store/"}})"}};
  Finish(api.LoadEnvironment());
  std::vector<std::string> outcomes;
  HttpResponse lost{.State = HttpState::Error};
  auto says = [](std::string body) { return HttpResponse{.StatusCode = 200, .Body = std::move(body)}; };
  auto start = [&](std::string open = "") {  // which may come without the list of products
    auto desktop = MakeKept<VantorDesktopStore>(http, api);
    desktop->OnAnswered.Subscribe(
        owner, [&](const StoreOutcome& outcome) { outcomes.push_back(outcome ? outcome->TransactionId : "failed"); });
    http.Answers = {says(R"({"viewerId": "me", "open": [)" + open + "]}")};
    EXPECT_TRUE(Finish(desktop->Start({})));
    return desktop;
  };
  // Failure 1 leaves the sale open, while 0 settles that it was not made. The rows below differ in
  // whether gems stays unsure.
  auto sold = says(R"({"productId": "gems", "transactionId": "sold"})"), isSelling = says(R"({"failure": 1})"),
       neverSold = says(R"({"failure": 0})"), unreadable = says("<html>");
  for (auto& [answers, told, isUnsure] :
       std::vector<std::tuple<std::deque<HttpResponse>, std::vector<std::string>, bool>>{
           {{lost, sold}, {"sold"}, false},
           {{lost, neverSold}, {"failed"}, false},
           {{unreadable, lost, sold}, {"failed", "sold"}, false},
           {{lost, isSelling, isSelling}, {"failed"}, true},
           {{lost, isSelling, neverSold}, {"failed"}, false},
       }) {
    outcomes.clear();
    auto desktop = start();
    // The queue gets a copy, so the row keeps its last answer, which the restarted store hears
    // below when it asks about the lost sale. With {lost, isSelling, neverSold} the failure is
    // told once, and neverSold at the end merely settles the doubt.
    http.Answers = answers;
    desktop->Buy("gems", "");
    EXPECT_TRUE(desktop->Unsure().contains("gems")) << "from the first moment";
    Pass(1);
    desktop = start();  // the program may have ended meanwhile
    http.Answers = {answers.back()};
    Finish(desktop->TellLost("gems"));
    EXPECT_EQ(outcomes, told);
    EXPECT_EQ(desktop->Unsure().contains("gems"), isUnsure);
  }

  // What has been granted is closed there. By now somebody else may play, to whom the game's server would refuse it.
  outcomes.clear();
  auto desktop = start();
  http.Answers = {lost};
  desktop->Confirm({.ProductId = "gems", .TransactionId = "sold"});
  Pass(1);
  // The store lists the sale as open because the confirmation got no answer. It must not be told
  // as a new sale; the confirmation is sent again instead. Once that has come through, a further
  // start tells the sale as usual.
  start(sold.Body);
  EXPECT_THAT(outcomes, IsEmpty());
  EXPECT_THAT(http.Sent.back().Url, HasSubstr("confirm"));
  Pass(1);
  start(sold.Body);
  EXPECT_THAT(outcomes, ElementsAre("sold")) << "nothing is noted any more";

  http.Answers = {says("{}")};
  EXPECT_FALSE(Finish(desktop->Start({}))) << "a server without a store may say yes to everything";
}

TEST_F(PlatformTest, APhonesStoreRefusesWhatCannotBePaid) {
  FakeAppStore appStore;
  auto handler = MakeKept<AppleAppStoreInAppPurchaseHandler>(appStore, db);
  Finish(handler->Initialize());
  EXPECT_THAT(appStore.products, ElementsAre("a.gems"));
  // Initializing has restored gems.old, and this open purchase blocks a new one until it is taken
  // out by the call below.
  EXPECT_EQ(Finish(handler->Purchase("a.gems")).error(), PurchaseFailureReason::ExistingPurchasePending);
  EXPECT_EQ(handler->GetPendingPurchaseOrDefault()->value().ProductId, "gems.old");
  EXPECT_EQ(Finish(handler->Purchase("unknown")).error(), PurchaseFailureReason::ProductUnavailable);
  appStore.answers = false;
  auto first = handler->Purchase("a.gems");
  EXPECT_EQ(Finish(handler->Purchase("a.gems")).error(), PurchaseFailureReason::ExistingPurchasePending);
  appStore.Sell("a.gems");
  EXPECT_EQ(Finish(first)->ProductId, "a.gems");
  appStore.canPay = false;
  EXPECT_EQ(Finish(handler->Purchase("a.gems")).error(), PurchaseFailureReason::PurchasingUnavailable);
}

TEST_F(PlatformTest, AReceiptWithinAReceiptIsUnpacked) {
  FakeStore<IGooglePlayStore> google;
  auto handler = MakeKept<GooglePlayInAppPurchaseHandler>(google, db);
  Finish(handler->Initialize());
  // The payload is JSON held as a string within JSON. Unpacked twice, it gives {} as the receipt
  // and s as the signature, hence {}s.
  google.receipt = R"({"Store":"g","Payload":"{\"json\":\"{}\",\"signature\":\"s\"}"})";
  google.Sell("gems");
  auto purchase = handler->GetPendingPurchaseOrDefault();
  EXPECT_EQ((*purchase)->Receipt + *(*purchase)->Signature, "{}s");
  google.receipt = "damaged";
  google.Sell("gems");
  EXPECT_FALSE(*handler->GetPendingPurchaseOrDefault());
}

TEST_F(PlatformTest, EachPlatformHasItsEdition) {
  // Gives back what was logged last or, if registering threw, the text of the error. The sink
  // refers to the local line, so it has to be taken out before the function returns.
  auto chosen = [](RunningPlatform running, GamePlatforms configured = {}) {
    Scope root;
    std::string line;
    Log::SetSink([&](LogLevel, std::string_view text) { line = text; });
    try {
      RegisterPlatform(root, running, configured);
    } catch (const Error& error) {
      line = error.what();
    }
    Log::SetSink({});
    return line;
  };
  EXPECT_EQ(chosen(RunningPlatform::DesktopPlayer), "VantorClientPlatform is selected");
  EXPECT_EQ(chosen(RunningPlatform::Browser), "WebGLPlatform is selected");
  EXPECT_EQ(chosen(RunningPlatform::Android, GamePlatforms::GooglePlay), "GooglePlayStorePlatform is selected");
  EXPECT_EQ(chosen(RunningPlatform::Android, GamePlatforms::AppStore), "unsupported gamePlatform 3 on android");
  EXPECT_EQ(chosen(RunningPlatform::MacEditor), "unsupported platform MacEditor");
}

TEST(BrowserPage, EachQuestionIsAnsweredOnce) {
  static std::vector<int> numbers;
  static PageFunctions::Entry answer;
  JSInterop::Page.IsInsideIframe = [](int number, PageFunctions::Entry entry) {
    numbers.push_back(number);
    answer = entry;
  };
  JSInterop page;
  auto first = page.IsInsideIframeAsync(), second = page.IsInsideIframeAsync(), third = page.IsInsideIframeAsync();
  EXPECT_THAT(numbers, ElementsAre(2, 3, 4));
  answer(3, R"({"insideIframe": true})");
  EXPECT_TRUE(second.IsDone() && second.Result());
  // Question 3 has its answer already, so another one with that number must be dropped and must
  // not reach a question that is still open.
  answer(3, "{}");
  EXPECT_FALSE(first.IsDone());
  answer(2, "{}");
  EXPECT_TRUE(first.IsDone() && !first.Result());
  answer(4, "<html>");
  EXPECT_THROW(third.Result(), Error) << "nobody waits for ever";
  // Page is static and would carry the fake, with its stored entry, into whatever runs later.
  JSInterop::Page = {};
}
