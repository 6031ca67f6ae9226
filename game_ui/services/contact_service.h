#pragma once

#include <string>

#include "base/container.h"

class IApiClient;
class IApplicationConfiguration;
class IMemoryDB;

class IContactService {
 public:
  virtual ~IContactService() = default;
  /// The form by which players write to the game's makers; it is told who and what they play with.
  virtual std::string GetUrl() const = 0;
};

class ContactService : public IContactService {
 public:
  using Exposes = Interfaces<IContactService>;
  ContactService(IMemoryDB& db, IApiClient& api, IApplicationConfiguration& configuration)
      : db(db), api(api), configuration(configuration) {}
  std::string GetUrl() const override;

 private:
  IMemoryDB& db;
  IApiClient& api;
  IApplicationConfiguration& configuration;
};
