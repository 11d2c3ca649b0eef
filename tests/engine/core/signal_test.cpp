/*
 * Checks Action, a call tied weakly to an object, and Signal, which runs such actions by rank. The
 * handlers write into a Panel, so its text shows which of them ran and in what order. A signal
 * must bear being changed or destroyed by its own handlers, and a handler that throws must not
 * stop the others.
 */
#include <gtest/gtest.h>
#include "engine/core.h"

using namespace engine;

namespace {

struct Panel : Object {
  std::string heard;
  int sum = 0;
  void close() { heard += "close "; }
  void count(int n) { sum += n; }
  void count(const std::string&) {}
};

struct Log {
  std::vector<std::string> lines;
  // The listener captures this, so a Log must stay where it was made.
  std::shared_ptr<void> token = listenToLog([this](LogLevel, const std::string& text, const std::string&) {
    lines.push_back(text);
  });
};

}  // namespace

TEST(ActionTest, HoldsItsObjectWeakly) {
  auto panel = make<Panel>();
  // count is overloaded, so the cast has to pick the one taking an int.
  Action<int> count{panel.raw(), static_cast<void (Panel::*)(int)>(&Panel::count)};
  Action<int> close{panel.raw(), &Panel::close};  // takes less than it is given
  count(2);
  close(2);
  EXPECT_EQ(panel->sum, 2);
  EXPECT_EQ(panel->heard, "close ");
  panel = nullptr;
  EXPECT_FALSE(count);
  // With its object gone the call does nothing; it does not throw.
  count(2);
}

TEST(ActionTest, EqualityIsOfObjectAndMethod) {
  auto panel = make<Panel>(), other = make<Panel>();
  EXPECT_EQ(Action<>(panel.raw(), &Panel::close), Action<>(panel.raw(), &Panel::close));
  EXPECT_FALSE(Action<>(panel.raw(), &Panel::close) == Action<>(other.raw(), &Panel::close));
  auto closure = [p = panel.raw()] { p->close(); };
  // Closures cannot be compared, so a copy of an action equals it, while a second action made from
  // the same closure does not.
  Action<> first{panel, closure};
  EXPECT_EQ(first, Action<>(first));
  EXPECT_FALSE(first == Action<>(panel, closure));
}

TEST(SignalTest, RanksRunInOrderAndOwnersTouchOnlyTheirOwn) {
  auto panel = make<Panel>();
  auto say = [&](const char* word) { return Action<>(panel, [p = panel.raw(), word] { p->heard += word; }); };
  Signal<> clicked;
  // The handlers are added out of order on purpose: first hooks, content, the owner's and last
  // hooks run in that order regardless.
  clicked.hook(say("last "));
  clicked.add(say("owner "));
  clicked.hook(say("first "), HookPlace::First);
  clicked.content(say("content "));
  clicked();
  EXPECT_EQ(panel->heard, "first content owner last ");

  panel->heard.clear();
  // set replaces the owner's handler and clear removes it; content and both hooks stay, as the
  // second half of the text shows.
  clicked.set(say("new "));
  clicked();
  clicked.clear();
  clicked();
  EXPECT_EQ(panel->heard, "first content new last first content last ");
}

TEST(SignalTest, ChangesDuringARunWaitForTheNext) {
  auto panel = make<Panel>();
  Panel* p = panel.raw();
  Signal<> signal;
  Link second;
  signal.add({panel, [&, p] {
                p->heard += "1";
                // A cut counts at once, so 2 never runs, while an added handler waits. The second
                // run gives 1 and the 3 added in the first; the 3 added meanwhile waits again,
                // which makes "113".
                second.cut();
                signal.add({p, [p] { p->heard += "3"; }});
              }});
  second = signal.add({panel, [p] { p->heard += "2"; }});
  signal();
  EXPECT_EQ(panel->heard, "1");
  signal();
  EXPECT_EQ(panel->heard, "113");
}

TEST(SignalTest, AFailingHandlerIsLoggedAndTheNextOnesRun) {
  Log log;
  // The listener still hears the line while the echo is off.
  setLogEcho(false);
  auto panel = make<Panel>();
  Signal<int> signal;
  // Using an empty Ref throws; the signal catches it and logs a line that names the owner's class.
  signal.add({panel, [p = panel.raw()] { Ref<Panel>()->close(); }});
  signal.add({panel.raw(), static_cast<void (Panel::*)(int)>(&Panel::count)});
  signal(5);
  setLogEcho(true);
  EXPECT_EQ(panel->sum, 5);
  ASSERT_EQ(log.lines.size(), 1u);
  EXPECT_NE(log.lines[0].find("Panel"), std::string::npos);
  EXPECT_NE(log.lines[0].find("using none"), std::string::npos);
}

TEST(SignalTest, ASignalMayEndInItsOwnRun) {
  auto panel = make<Panel>();
  auto signal = std::make_unique<Signal<>>();
  // This destroys the list being run, so the run has to notice and stop before it reaches close.
  signal->add({panel, [&] { signal.reset(); }});
  signal->add({panel.raw(), &Panel::close});
  (*signal)();
  EXPECT_EQ(panel->heard, "");
}
