/*
 * Puts scripted sign-in, messaging and attribution libraries into the slot that
 * Libraries::Current() returns, and empties that slot again when the object ends. They call back
 * inside the call that asked, except for a sign-in that hesitates. What they answer stands in
 * public fields that a test can set beforehand, and what they were told is kept in others for it
 * to read afterwards.
 */
#pragma once
#include "features/services/shared/Libraries.h"

/// Plays the libraries of all outside services for as long as it lives. It must be there before the launch.
class OutsideServices {
 public:
  /// Signs `person` in as soon as it is asked, unless he `hesitates`; then the test answers.
  struct Social : NSThirdSDK::SocialLibrary {
    AccessToken person{"ann", "ann:her-secret", INT64_MAX};
    std::string friends = R"({"data": []})";
    bool hesitates = false;
    bool initialized = false;
    std::optional<AccessToken> signedIn;
    std::vector<Handler> waiting;
    int friendRequests = 0;

    bool IsInstalled() const override { return true; }
    bool IsInitialized() const override { return initialized; }
    void Initialize(std::function<void()> done) override {
      // Set before done(), so that a callback which asks IsInitialized() hears true.
      initialized = true;
      done();
    }
    std::optional<AccessToken> CurrentToken() const override { return signedIn; }
    void SignIn(const std::vector<std::string>&, Handler done) override {
      // The handler is only kept here and signedIn stays as it was. A test that wants the sign-in
      // to succeed sets the token as well as calling the handler.
      if (hesitates) return waiting.push_back(done);
      // The token is there before the handler runs, since a handler may ask CurrentToken() at
      // once.
      signedIn = person;
      done({});
    }
    // `person` stays, so the next SignIn brings the same one back.
    void SignOut() override { signedIn.reset(); }
    void Get(const std::string&, Handler done) override {
      ++friendRequests;
      done({.body = friends});
    }
  };

  struct Messaging : NSThirdSDK::MessagingLibrary {
    std::string pushToken = "Push-Token-1", openedBy;
    Listener listener;
    std::vector<std::pair<std::string, std::vector<Parameter>>> events;

    bool IsInstalled() const override { return true; }
    void CheckDependencies(std::function<void(int)> done) override { done(available); }
    void Listen(Listener given) override {
      // Stored first, so a test can send further tokens or links later.
      listener = std::move(given);
      listener.token(pushToken);
      listener.link(openedBy);
    }
    void LogEvent(const std::string& name, const std::vector<Parameter>& parameters) override {
      events.emplace_back(name, parameters);
    }
    std::string LongLink(const LinkParts& parts) override {
      return "https://links.example/?link=" + parts.target;
    }
  };

  struct Attribution : NSThirdSDK::AttributionLibrary {
    std::string startedWith;
    std::vector<std::pair<std::string, Values>> events;

    bool IsInstalled() const override { return true; }
    void Start(const std::string& key, const std::string&) override { startedWith = key; }
    void trackRichEvent(const std::string& name, const Values& values) override {
      events.emplace_back(name, values);
    }
  };

  std::shared_ptr<Social> social = std::make_shared<Social>();
  std::shared_ptr<Messaging> messaging = std::make_shared<Messaging>();
  std::shared_ptr<Attribution> attribution = std::make_shared<Attribution>();

  // The slot is shared by the whole process: a second object would replace these three, and
  // whichever ends first empties it for both.
  OutsideServices() { NSThirdSDK::Libraries::Current() = {social, messaging, attribution}; }
  ~OutsideServices() { NSThirdSDK::Libraries::Current() = {}; }
};
