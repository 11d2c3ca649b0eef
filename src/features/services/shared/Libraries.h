// What the wrappers need of the outside services' own libraries. Each class, as it stands here, is the
// library that is not installed; a port to a phone derives from it and puts its own into `Libraries`, as
// tests do.
//
// Libraries may answer on any thread: they get plain functions and hand over plain data.
#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <variant>
#include <vector>

namespace NSThirdSDK {

/// Sign-in at a social network, and the graph of its people.
class SocialLibrary {
 public:
  struct AccessToken {
    std::string userId, text;
    int64_t expires = 0;  ///< UTC milliseconds
  };
  struct Result {
    bool cancelled = false;
    std::string error{}, body{};
  };
  using Handler = std::function<void(Result)>;

  virtual ~SocialLibrary() = default;
  virtual bool IsInstalled() const { return false; }
  virtual bool IsInitialized() const { return false; }
  virtual void Initialize(std::function<void()> done) { done(); }
  virtual void ActivateApp() {}
  /// None while nobody is signed in.
  virtual std::optional<AccessToken> CurrentToken() const { return {}; }
  virtual void SignIn(const std::vector<std::string>& /*readPermissions*/, Handler done) { done({true}); }
  virtual void SignOut() {}
  virtual void Get(const std::string& /*graphPath*/, Handler done) { done({true}); }
};

/// Push messages, links that survive an installation, and analytics.
class MessagingLibrary {
 public:
  static constexpr int available = 0;
  struct Listener {
    std::function<void(std::string)> link, token, messageFrom;
  };
  struct Parameter {
    std::string name;
    std::variant<std::string, int64_t, double> value;
    bool operator==(const Parameter&) const = default;
  };
  struct LinkParts {
    std::string target, domainPrefix, appId, appStoreId;
  };

  virtual ~MessagingLibrary() = default;
  virtual bool IsInstalled() const { return false; }
  /// Answers `available`, or a status that says what the device lacks.
  virtual void CheckDependencies(std::function<void(int status)> done) { done(-1); }
  virtual void Listen(Listener) {}
  virtual void LogEvent(const std::string& /*name*/, const std::vector<Parameter>&) {}
  virtual void SetUserProperty(const std::string& /*name*/, const std::string& /*value*/) {}
  virtual std::string LongLink(const LinkParts& parts) { return parts.target; }
};

/// Tells which advertisement brought a player, and what came of him.
class AttributionLibrary {
 public:
  using Values = std::vector<std::pair<std::string, std::string>>;

  virtual ~AttributionLibrary() = default;
  virtual bool IsInstalled() const { return false; }
  virtual void SetKey(const std::string&) {}
  virtual void SetAppId(const std::string&) {}
  virtual void RequestConversionData(const std::string& /*receiver*/) {}
  virtual void Start(const std::string& /*key*/, const std::string& /*receiver*/) {}
  virtual void trackRichEvent(const std::string& /*name*/, const Values&) {}
};

/// The libraries of this run. Others are put in before the launch.
struct Libraries {
  std::shared_ptr<SocialLibrary> social = std::make_shared<SocialLibrary>();
  std::shared_ptr<MessagingLibrary> messaging = std::make_shared<MessagingLibrary>();
  std::shared_ptr<AttributionLibrary> attribution = std::make_shared<AttributionLibrary>();

  static Libraries& Current() {
    static Libraries libraries;
    return libraries;
  }
};

}  // namespace NSThirdSDK
