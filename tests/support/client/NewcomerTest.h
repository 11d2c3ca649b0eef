#pragma once
#include "features/guide/NewbieGuideController.h"
#include "tests/support/client/DrawnClientTest.h"

/// The whole client with a player who has never been there. He does what the guide shows him and no more;
/// where it shows nothing, he takes what he is offered and strikes with his first skill.
class NewcomerTest : public DrawnClientTest {
 protected:
  /// A step of a lesson. Both are 0 while none runs.
  struct Place {
    int lesson = 0, step = 0;
    auto operator<=>(const Place&) const = default;
  };
  int lastLesson = 128;  ///< behind which the guide has let go

  NewcomerTest();
  void prepareScreen() override;

  /// Plays until the condition holds; false when it does not within these seconds of the game.
  bool followUntil(const std::function<bool()>& condition, double seconds = 400);
  bool followTo(Place wanted) {
    return followUntil([&] { return place() == wanted; });
  }
  /// Until he stands at home, and the guide has let go.
  bool followToTheEnd();
  /// Called before each thing that he does, with a word for it.
  virtual void beforeActing(const std::string& what) {}

  engine::Ref<Kiv::Controllers::NewbieGuideController> runner();
  Place place();
  bool hasHad(int lesson);
  bool hasEnded() { return isIn<GameLaunch::HomeScene>() && hasHad(lastLesson) && place() == Place{}; }
  /// Nothing is masked, lifted, raised or blurred.
  void expectFreeScreen();

  bool isDrawn = false;  ///< for the next launch

 private:
  bool act();
  bool logIn();
  bool agree();
  bool hearNews();
  bool makeHero();
  bool listen();
  bool followPanel();
  bool followHand();
  bool strike();
  bool touch(const engine::Ref<engine::Node>& node, const std::string& what);
};
