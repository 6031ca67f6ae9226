/*
 * Splits the platform layer into editions over the shared sign-in and purchase flow of
 * PlatformBase. An edition feeds that flow through hooks: Handler for its store, ProductId for the
 * column with its product names, PostPurchase for the endpoint that judges receipts and StartStore
 * for opening the store. The store normally follows the sign-in, but on the desktop the sign-in
 * starts it. Services are kept as references and have to outlive the edition, while the purchase
 * handler is a member and ends with it.
 */
#pragma once

#include <expected>
#include <optional>
#include <string>
#include <vector>

#include "platform/platform_base.h"

// Only references to it pass through this header, so a declaration is enough.
class IHttp;

/// What the platform's launcher hands to the game.
struct CommandLineArguments {
  // Empty means that the launcher did not give the value. The desktop sign-in relies on this to
  // decide how long it waits for the store.
  std::string ViewerId, OnetimeToken, AccessToken, OpenId, PfAccessToken;
  /// The program's arguments without its own name.
  static CommandLineArguments Read(const std::vector<std::string>& arguments);
};

/// Started by the platform's launcher on a desktop.
class VantorClientPlatform : public PlatformBase {
 public:
  using Exposes = Interfaces<IPlatform, IPlatformOnEntry>;
  VantorClientPlatform(IApplicationConfiguration& configuration, IApiClient& api, IMemoryDB& db, IHttp& http,
                       IVantorStore& store, CommandLineArguments& launcher)
      : PlatformBase(configuration, api, db), launcher(launcher), handler(store, api, db, http) {}
  Task<SignInResult> SignInAsync() override;
  Task<> InitializeInAppPurchaseHandler() override { co_return; }  // the sign-in did that
  void NavigateNewVersion() override;

 protected:
  IInAppPurchaseHandler& Handler() override { return handler; }
  // A pointer to a member, so the shared code can read this edition's column from whichever
  // product row it holds, and find a row by the store's name for it. An empty column means that
  // the product is not sold here.
  text PlatformProductMaster::* ProductId() const override { return &PlatformProductMaster::VantorProductId; }
  Task<VantorProcessReceiptResults> PostPurchase(StorePurchase purchase) override;
  Task<bool> StartStore() override;

 private:
  // Read during the sign-in and again whenever StartStore runs, so the arguments have to live as
  // long as the edition.
  CommandLineArguments& launcher;
  VantorInAppPurchaseHandler handler;
};

/// What Android lets its users decide.
class IAndroidNotifications {
 public:
  // The strings are not owned. Prepare passes literals, which live as long as the program; other
  // text has to last until Register is done with it.
  struct Channel {
    const char *Id, *Name, *Description;
    bool IsUrgent = false;
  };
  virtual ~IAndroidNotifications() = default;
  virtual bool AreAllowed() const = 0;
  /// Nobody waits for the answer.
  virtual void Ask() = 0;
  /// With a badge, and without light or vibration. What it tells is private while the screen is locked.
  virtual void Register(const Channel& channel) = 0;

  // Asks for permission only where it is missing, and registers the channels without regard to the
  // answer.
  void Prepare();
};

/// The platform's own library on phones.
class IVantorGamesSdk {
 public:
  struct LoginSettings {
    std::string ApplicationId, ConsumerKey, ConsumerSecret;
    bool IsSandbox = false;
  };
  struct Login {
    std::string OpenId, AccessToken;
  };
  // VantorAndroidPlatform has one method for each of these, and all of them go through Open.
  enum class Page { StoreTop, PointCharge, Terms, Inquiry, SubscriptionContractPage, ApplicationUpdate };

  virtual ~IVantorGamesSdk() = default;
  // The error is a text for the log. The sign-in turns any such failure into NotAuthenticated.
  virtual Task<std::expected<Login, std::string>> LogIn(LoginSettings settings) = 0;
  /// Asks an address in the player's name, and gives the body of the answer.
  virtual Task<std::expected<std::string, std::string>> MakeRequest(std::string url) = 0;
  virtual Task<std::expected<void, std::string>> OpenPage(Page page) = 0;
};

class VantorAndroidPlatform : public PlatformBase, public IPlatformPages {
 public:
  using Exposes = Interfaces<IPlatform, IPlatformOnEntry>;
  VantorAndroidPlatform(IApplicationConfiguration& configuration, IApiClient& api, IMemoryDB& db, IHttp& http,
                        IVantorStore& store, IVantorGamesSdk& sdk, IAndroidNotifications& notifications)
      : PlatformBase(configuration, api, db), sdk(sdk), notifications(notifications), handler(store, api, db, http) {}
  void PrepareNotifications() override { notifications.Prepare(); }
  Task<SignInResult> SignInAsync() override;
  Task<> InitializeInAppPurchaseHandler() override;
  void NavigateNewVersion() override { Open(IVantorGamesSdk::Page::ApplicationUpdate); }
  // The edition implements the pages itself, so the pointer is valid as long as the edition and
  // the caller must not delete it.
  IPlatformPages* Pages() override { return this; }
  void OpenVantorStore() override { Open(IVantorGamesSdk::Page::StoreTop); }
  void OpenVantorTerm() override { Open(IVantorGamesSdk::Page::Terms); }
  void OpenVantorContact() override { Open(IVantorGamesSdk::Page::Inquiry); }
  void OpenVantorSubscription() override { Open(IVantorGamesSdk::Page::SubscriptionContractPage); }
  void OpenVantorPointCharge() override { Open(IVantorGamesSdk::Page::PointCharge); }

 protected:
  IInAppPurchaseHandler& Handler() override { return handler; }
  text PlatformProductMaster::* ProductId() const override { return &PlatformProductMaster::VantorProductId; }
  Task<VantorProcessReceiptResults> PostPurchase(StorePurchase purchase) override;
  // Answers false until a sign-in has filled login. OpenStore may call it again afterwards.
  Task<bool> StartStore() override;

 private:
  void Open(IVantorGamesSdk::Page page);

  IVantorGamesSdk& sdk;
  IAndroidNotifications& notifications;
  VantorInAppPurchaseHandler handler;
  // Empty until the library's login succeeds. The store needs it, which is why the sign-in has to
  // come before InitializeInAppPurchaseHandler.
  std::optional<IVantorGamesSdk::Login> login;
};

/// Inside the platform's web page. There is nothing to buy yet: its store has no way to start here.
class WebGLPlatform : public PlatformBase {
 public:
  using Exposes = Interfaces<IPlatform, IPlatformOnEntry>;
  WebGLPlatform(IApplicationConfiguration& configuration, IApiClient& api, IMemoryDB& db, IJSInterop& page)
      : PlatformBase(configuration, api, db), page(page) {
    // Set in the body because they are members of IPlatform, where they start as true, and a
    // constructor's initializer list cannot reach a base's members.
    IsBulkAssetDownloadSupported = IsCashClearSupported = false;
  }
  Task<> Initialize() override;
  Task<bool> TakesAstc() override { return page.IsAstcFormatIsSupported(); }
  Task<SignInResult> SignInAsync() override { return SignInThroughFrame(page); }
  Task<> InitializeInAppPurchaseHandler() override { co_return; }
  void CopyToClipboard(const std::string& text) override { page.TryCopyToClipboard(text); }
  void NavigateNewVersion() override { page.Reload(); }

 protected:
  IInAppPurchaseHandler& Handler() override { return handler; }
  text PlatformProductMaster::* ProductId() const override { return &PlatformProductMaster::VantorProductId; }
  Task<VantorProcessReceiptResults> PostPurchase(StorePurchase purchase) override;

  // Protected, because WebGLOrStandalonePlatform asks the page whether it is inside a frame.
  IJSInterop& page;

 private:
  // Made without a store. Handler still has to return something, as the shared purchase code asks
  // it even when nothing is sold.
  EditorInAppPurchaseHandler handler;
};

/// A web page of its own, also outside the platform's frame.
class WebGLOrStandalonePlatform : public WebGLPlatform {
 public:
  WebGLOrStandalonePlatform(IApplicationConfiguration& configuration, IApiClient& api, IMemoryDB& db, IJSInterop& page)
      : WebGLPlatform(configuration, api, db, page) {
    // The constructor of WebGLPlatform has already run and switched both off, so they are switched
    // on again here. In an initializer it could not be done.
    IsBulkAssetDownloadSupported = IsCashClearSupported = true;
  }
  Task<SignInResult> SignInAsync() override;
};

/// From the store of a phone's maker, which also brings new versions. The game's server cannot check its receipts yet,
/// so nothing is sold there.
class PhonePlatform : public PlatformBase {
 public:
  Task<SignInResult> SignInAsync() override { return SignInByDeviceUniqueIdentifier(); }
  // Answers before the shared flow starts, so the phone's store is never asked for money by this
  // call. Whoever removes this has to override PostPurchase too: the one in PlatformBase answers
  // Failed, which Credit takes as a refusal for good.
  Task<Platform::PurchaseResult> Purchase(std::int64_t, int, std::string) override {
    co_return {Platform::PurchaseFailedReason::CanNotPurchase};
  }
  void NavigateNewVersion() override;

 protected:
  using PlatformBase::PlatformBase;
};

class AppStorePlatform : public PhonePlatform {
 public:
  using Exposes = Interfaces<IPlatform, IPlatformOnEntry>;
  AppStorePlatform(IApplicationConfiguration& configuration, IApiClient& api, IMemoryDB& db, IAppStore& store)
      : PhonePlatform(configuration, api, db), handler(store, db) {}
  Task<> InitializeInAppPurchaseHandler() override;

 protected:
  IInAppPurchaseHandler& Handler() override { return handler; }
  // The two phone stores name the same product in different columns, so each edition gives its
  // own.
  text PlatformProductMaster::* ProductId() const override { return &PlatformProductMaster::AppStoreProductId; }

 private:
  AppleAppStoreInAppPurchaseHandler handler;
};

class GooglePlayStorePlatform : public PhonePlatform {
 public:
  using Exposes = Interfaces<IPlatform, IPlatformOnEntry>;
  GooglePlayStorePlatform(IApplicationConfiguration& configuration, IApiClient& api, IMemoryDB& db,
                          IGooglePlayStore& store, IAndroidNotifications& notifications)
      : PhonePlatform(configuration, api, db), notifications(notifications), handler(store, db) {}
  void PrepareNotifications() override { notifications.Prepare(); }
  Task<> InitializeInAppPurchaseHandler() override;

 protected:
  IInAppPurchaseHandler& Handler() override { return handler; }
  text PlatformProductMaster::* ProductId() const override { return &PlatformProductMaster::GooglePlayProductId; }

 private:
  IAndroidNotifications& notifications;
  GooglePlayInAppPurchaseHandler handler;
};

/// For developers: signs in as anybody, by a file of settings.
class EditorPlatform : public PlatformBase {
 public:
  using Exposes = Interfaces<IPlatform, IPlatformOnEntry>;
  // An id of 0 counts as not set, which is also what remains when there is no settings file.
  // FIELDS names the members that FromValue fills from the JSON, so a new setting has to be added
  // there as well.
  struct EnvironmentSettings {
    int VantorUserId = 0;
    std::int64_t AccountId = 0;
    FIELDS(VantorUserId, AccountId)
  };
  EditorPlatform(IApplicationConfiguration& configuration, IApiClient& api, IMemoryDB& db)
      : PlatformBase(configuration, api, db) {}
  Task<SignInResult> SignInAsync() override;
  Task<> InitializeInAppPurchaseHandler() override { co_return; }
  void NavigateNewVersion() override;

 protected:
  IInAppPurchaseHandler& Handler() override { return handler; }
  text PlatformProductMaster::* ProductId() const override { return &PlatformProductMaster::VantorProductId; }

 private:
  EditorInAppPurchaseHandler handler;
};

/// Makes the edition for this platform known to the game. Fails where there is none.
void RegisterPlatform(Scope& root, RunningPlatform running, GamePlatforms configured);
