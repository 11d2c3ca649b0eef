// A player who taps at random and knows no screen, on a good, a failing and a spoiling line. He must never
// crash the client or get stuck, and on a good line nothing may complain. A run repeats exactly:
//
//   SEED=7 FAULTS=1 STEPS=1500 TRACE=1 build/check/test_client --gtest_filter='RandomPlay*'
//
// SEED may be a range, "100-199". FAULTS is 0, 1 or 2 for the three lines. Even seeds play the veteran; 3,
// 7, 11... begin with the opening.
#include "tests/support/client/BadLine.h"
#include "tests/support/client/ClientTest.h"
#include "tests/support/client/Reach.h"

namespace Kiv {
namespace {

using Kind = InputEvent::Kind;

// One parameter of the suite. seed feeds the dice and the line and picks the kind of player;
// faults becomes the BadLine kind. Together they also name the test, so no pair may occur twice.
struct Run {
  int seed, faults;
};

// An unset variable gives the usual value, but one that is set to something other than a number
// counts as 0, since atoi reports no error.
int setting(const char* name, int usual) { return getenv(name) ? atoi(getenv(name)) : usual; }

std::vector<Run> runs() {
  // SEED replaces these bounds. "100-199" fills both, "7" fills only first, which is then copied
  // to last, and text without a number leaves both as they are.
  int first = 1, last = __has_feature(address_sanitizer) ? 4 : 3;
  if (const char* seeds = getenv("SEED"); seeds && sscanf(seeds, "%d-%d", &first, &last) == 1) last = first;
  std::vector<Run> all;
  // Without FAULTS the setting falls back to the very value it is compared with, so all three
  // lines are kept. SEED=7 FAULTS=1 leaves the single run {7, 1}.
  for (int seed = first; seed <= last; ++seed)
    for (int faults : {0, 1, 2})
      if (setting("FAULTS", faults) == faults) all.push_back({seed, faults});
  return all;
}

class RandomPlay : public ClientTest, public testing::WithParamInterface<Run> {
 protected:
  // This is time of the game, not of the clock: awaitTarget() adds 0.2 for each 6 frames of 1/30
  // second.
  static constexpr double patience = 60;   // seconds with nothing to tap
  // stay_ is 0 after the first step in a place, so the 401st step in a row there is the one that
  // fails.
  static constexpr int longestStay = 400;  // steps in one place
  static constexpr int mostRepeats = 25;   // of a complaint in one step

  struct Target {
    Ref<Node> node;
    Vec2 at;
  };

  RandomPlay() {
    seedRandom(GetParam().seed);
    world.makesVeterans = GetParam().seed % 2 == 0;
    world.makesNewcomers = GetParam().seed % 4 == 3;
    if (GetParam().faults) expectComplaint("");
    expectComplaint("CompleteAllScriptByException");  // the guide lets go of one who closes its screen
  }
  // The hook is cut before the members and the base class are taken down, so that it can't run in
  // the middle of that.
  ~RandomPlay() override { inStep_.cut(); }

  /// False when he is stuck.
  bool step() {
    ++step_;
    // Complaints are counted within one step, so one that comes up now and then in a long run does
    // not add up to a failure.
    repeats_.clear();
    auto target = awaitTarget();
    if (!target)
      return stuck(gate().closed() ? "input stays closed by " + gate().holders() : "nothing to tap");
    act(*target);
    // Often only one frame passes, so that the next step falls into animations and loading;
    // otherwise the client gets some time to settle.
    frames(chance(40) ? 1 : dice_.between(2, 20));
    // Escape, for one, can make the app quit. He then starts it again and the same run goes on.
    if (phone->quitting()) launch();

    // At home the open views belong to the place, since he may spend many steps there while moving
    // between screens. Elsewhere the scene alone counts.
    std::string place = isIn<HomeScene>() ? where() : sceneName();
    // exchange() stores the new place and hands back the former one, so stay_ grows only while
    // both are equal and otherwise starts again at 0.
    stay_ = std::exchange(place_, place) == place ? stay_ + 1 : 0;
    return stay_ < longestStay || stuck("no way on");
  }

 private:
  // What he does

  void act(const Target& target) {
    struct Habit {
      int permille;
      const char* name;
      void (RandomPlay::*act)(const Target&);
    };
    // The shares are tried in order. Those before the last add up to 290, which leaves 710 of 1000
    // for a plain tap; its own 1000 makes sure that the search finds something.
    static constexpr Habit habits[] = {
        {60, "two fingers", &RandomPlay::useTwoFingers},
        {50, "double tap", &RandomPlay::tapTwice},
        {30, "long press", &RandomPlay::pressLong},
        {70, "drag", &RandomPlay::dragSomething},
        {25, "escape", &RandomPlay::pressEscape},
        {25, "blind tap", &RandomPlay::tapBlindly},
        {8, "wheel", &RandomPlay::turnWheel},
        {15, "wait", &RandomPlay::linger},
        {6, "sleep", &RandomPlay::putAway},
        {1, "restart", &RandomPlay::restart},
        {1000, "tap", &RandomPlay::tapAndType}};
    // Each habit takes its share off the roll, and the one that brings it below 0 is chosen. A
    // roll of 115 goes to 55, then 5, then -25: long press.
    int roll = dice_.between(0, 1000);
    const Habit& habit = *std::ranges::find_if(habits, [&](const Habit& each) {
      return (roll -= each.permille) < 0;
    });
    // Traced and counted before the act, so that a crash still shows what he did last, and because
    // the act may move the node to another path.
    trace(habit.name + (" " + target.node->path()));
    ++tapped_[target.node->path()];
    (this->*habit.act)(target);
  }

  void tapAndType(const Target& target) {
    static const char* texts[] = {
        "Runa", "Tilo", " ", "<color=red>{0}", "名字😀", "WWWWWWWWWWWWWWWWWWWWWWWW", "-1"};
    // Asked before the press, which may change or remove the node. The text follows the press, so
    // that the field has had its chance to take the focus.
    bool isField = bool(target.node->component<InputField>());
    press(target.at, 1);
    if (isField) input().feed({.kind = Kind::Text, .text = texts[dice_.between(0, int(std::size(texts)))]});
  }
  void useTwoFingers(const Target& target) {
    Vec2 other = chance(50) ? target.at : tappable().value_or(target).at;
    // Both fingers go down in one frame and come up in a later one, half the time on the same
    // spot.
    for (Kind kind : {Kind::Down, Kind::Up}) {
      feed(kind, target.at, 1);
      feed(kind, other, 2);
      frames(1);
    }
  }
  void tapTwice(const Target& target) {
    // No frame runs between the four events, so the second tap comes before the client has had a
    // frame to react to the first.
    for (Kind kind : {Kind::Down, Kind::Up, Kind::Down, Kind::Up}) feed(kind, target.at);
    frames(4);
  }
  void dragSomething(const Target& target) {
    Vec2 from = choose({Pointer::Drag}).value_or(target).at;
    auto goal = chance(70) ? choose({Pointer::Drop, Pointer::Drag, Pointer::Click}) : std::nullopt;
    Vec2 to = goal ? goal->at : anywhere();
    feed(Kind::Down, from);
    // A hold of 20 frames, about 0.67 seconds, makes some drags begin as a long press.
    frames(chance(30) ? 20 : 1);
    // One frame for each part of the way. From x = 100 to 600 the finger passes 200, 300, 400 and
    // 500.
    for (float share : {0.2f, 0.4f, 0.6f, 0.8f, 1.f}) {
      feed(Kind::Move, from + (to - from) * share);
      frames(1);
    }
    feed(chance(10) ? Kind::Cancel : Kind::Up, to);
  }
  void pressLong(const Target& target) { press(target.at, 35); }
  void tapBlindly(const Target&) { press(anywhere(), 1); }
  void pressEscape(const Target&) { input().feed({.kind = Kind::Key, .key = Key::Back}); }
  void turnWheel(const Target& target) {
    input().feed({.kind = Kind::Wheel, .position = target.at, .wheel = {0, dice_.between(-5.f, 5.f)}});
  }
  void linger(const Target&) { frames(dice_.between(10, 100), 0.1f); }
  void putAway(const Target&) { sleepFor(chance(20) ? 90'000 : dice_.between(60, 4000)); }
  void restart(const Target&) { launch(); }

  void press(Vec2 at, int held) {
    feed(Kind::Down, at);
    frames(held);
    feed(Kind::Up, at);
    frames(1);
  }
  static void feed(Kind kind, Vec2 at, int finger = 0) {
    input().feed({.kind = kind, .finger = finger, .position = at});
  }
  void frames(int count, float seconds = 1.f / 30) {
    // Waiting for the workers before each frame makes their results arrive in the same frame in
    // each run, without which a seed would not repeat. count must not be negative.
    while (count--) {
      waitForWorkers();
      app->time.frame(seconds);
    }
  }
  bool chance(int percent) { return dice_.between(0, 100) < percent; }
  Vec2 anywhere() { return {dice_.between(0.f, 1334.f), dice_.between(0.f, 750.f)}; }

  // What he sees

  static bool takes(const Component& component, std::initializer_list<Pointer> kinds) {
    auto* handler = component.running() ? dynamic_cast<const PointerHandler*>(&component) : nullptr;
    if (auto* clicks = dynamic_cast<const Clicks*>(handler); clicks && !clicks->interactable()) return false;
    return handler &&
           std::ranges::any_of(kinds, [&](Pointer kind) { return handler->wantsPointer({.kind = kind}); });
  }
  /// Something that a finger reaches now. What was seldom tapped comes first.
  std::optional<Target> choose(std::initializer_list<Pointer> kinds) {
    if (gate().closed()) return {};
    std::multimap<float, Ref<Node>> order;
    for (Component* component : allComponents())
      if (component && takes(*component, kinds)) {
        Node& node = component->node();
        // A draw between 0 and the root of 1 + taps, lowest first. After 15 taps a node draws from
        // 0 to 4 against 0 to 1 for a new one, so it mostly waits but is never shut out.
        order.emplace(dice_.between(0.f, 1.f) * std::sqrt(1.f + float(tapped_[node.path()])), &node);
      }
    // The first pass looks thoroughly at only one node in ten; the second does so for each, so
    // nothing is given up before that.
    for (bool thoroughly : {false, true})
      for (auto& [_, node] : order)
        if (auto at = placeToTouch(*node, thoroughly || chance(10))) return Target{node, *at};
    return {};
  }
  std::optional<Target> tappable() { return choose({Pointer::Click, Pointer::Down}); }
  std::optional<Target> awaitTarget() {
    until([] { return true; });  // looks for raw keys
    for (double waited = 0; waited < patience; waited += 0.2) {
      if (auto target = tappable()) return target;
      frames(6);
    }
    return {};
  }

  std::string sceneName() {
    auto scenes = Scenes::Instance();
    std::string name = scenes && scenes->CurrentScene ? className(*scenes->CurrentScene) : "no scene";
    return scenes && !scenes->IsLoadingComplete ? name + " (loading)" : name;
  }
  std::string where() {
    std::set<std::string> views;
    if (auto manager = mvc() ? mvc()->Find<Utils::MVCViewManager>() : nullptr)
      manager->FindView([&](const MVCViewBase& view) {
        views.insert(view.root()->name);
        return false;
      });
    std::string text = sceneName() + ":";
    // The set sorts the names and drops doubles, so the order in which views were opened does not
    // make a new place.
    for (const std::string& view : views)
      if (!isdigit(uint8_t(view.back()))) text += " " + view;  // numbered ones are many of a kind
    return text;
  }

  // What goes wrong

  WebAnswer answer(const WebRequest& request) override {
    std::string what = request.method == "GET" ? request.url : "p=" + header(request, "p");
    auto server = [&] { return ClientTest::answer(request); };
    // The server is handed over as a function, so that the line decides whether and when it is
    // asked.
    WebAnswer carried = line_.carry(server, request.method == "GET" || what == "p=00001");
    if (line_.fault.empty()) return carried;
    lastFault_ = format("{0} in step {1}: {2}", what, step_, line_.fault);
    trace(lastFault_);
    return carried;
  }
  void hear(LogLevel level, const std::string& text) {
    if (level < LogLevel::Warning) return;
    trace("complaint: " + text);
    // Equality, not "at least", so that a flood of the same exception adds one failure per step
    // and not hundreds.
    if (level == LogLevel::Exception && ++repeats_[text] == mostRepeats)
      ADD_FAILURE() << "again and again in step " << step_ << ": " << text << "\nlast fault: " << lastFault_;
  }
  bool stuck(const std::string& how) {
    ADD_FAILURE() << how << " in step " << step_ << " at " << where() << "\nlast fault: " << lastFault_;
    return false;
  }
  void trace(const std::string& text) {
    if (tracing_) fprintf(stderr, "%4d %s  [%s]\n", step_, text.c_str(), where().c_str());
  }

  // Widened before the product, which could overflow an int for large seeds. Seed 7 gives 55433.
  engine::Random dice_{uint64_t(GetParam().seed) * 7919};
  BadLine line_{BadLine::Kind(GetParam().faults), GetParam().seed};
  Link inStep_ = stage(Stage::Events).hook([] {
    waitForWorkers();
  });  // nothing arrives a frame late by chance
  bool tracing_ = setting("TRACE", 0);
  int step_ = 0, stay_ = 0;
  std::string place_, lastFault_;
  std::map<std::string, int> tapped_, repeats_;
  // Declared last and so destroyed first: the listener uses lastFault_ and repeats_, which must
  // outlive it.
  std::shared_ptr<void> hearing_ =
      listenToLog([this](LogLevel level, const std::string& text, const std::string&) { hear(level, text); });
};

// Names of tests may hold only letters, digits and underscores, so a negative seed would not do.
INSTANTIATE_TEST_SUITE_P(, RandomPlay, testing::ValuesIn(runs()), [](const auto& run) {
  return format("seed{0}_faults{1}", run.param.seed, run.param.faults);
});

TEST_P(RandomPlay, NobodyGetsStuck) {
  launch();
  // Ends at the first step that reports him stuck. STEPS=0 only launches the client.
  for (int steps = setting("STEPS", 400); steps > 0 && step();) --steps;
}

}  // namespace
}  // namespace Kiv
