/*
 * Checks how things advance step by step: a battle state working through its jobs, a battle in
 * which the player gives up at various moments, and a state machine driven by a table. The jobs
 * and machine states write their calls into a shared string, so one comparison covers the whole
 * order. The tests about giving up compare the commands that the logic has heard.
 */
#include "battle/for_scripts/Fsm.h"
#include "tests/battle/BattleTest.h"

namespace Kiv::Battle3 {
namespace {

/// Writes down what is done to it, and is complete with its last call.
struct Noted : Object, IJob {
  Noted(std::string& notes, char name, int calls) : notes(notes), name(name), calls(calls) {}
  void Enter() override { note('+'); }
  void Update() override { note('.'); }
  void Leave() override { notes += {name, '-'}; }
  void Dispose() override {}
  // The note is written before the throw, so a job made with 0 calls still leaves its "+" behind.
  void note(char what) {
    notes += {name, what};
    if (calls == 0) throw Failure("a broken job");
    IsComplete = --calls == 0;
  }
  std::string& notes;
  char name;
  int calls;
};

TEST_F(BattleTest, AStateMakesOneCallInEachStep) {
  std::string notes;
  auto state = make<BattleState>(BattleStateId::RoundStart);
  auto invalid = make<Noted>(notes, 'b', 1);
  invalid->IsValid = false;
  state->AddJobs(
      {make<Noted>(notes, 'a', 2), invalid, make<Noted>(notes, 'c', 0), make<Noted>(notes, 'd', 1)});
  // A bar ends each step. Job a takes two calls, and the step after them makes none; b is invalid
  // and is never entered; c throws on entering, which costs one complaint, and d still gets its
  // turn. Leave reaches c as well.
  for (state->Enter(); !state->IsComplete; notes += '|') state->Update();
  state->Leave();
  EXPECT_EQ(notes, "a+|a.||c+|d+||a-c-d-");
  EXPECT_EQ(complaints("a broken job"), 1);
}

struct GiveUpTest : FieldTest {
  int asked = 0;

  GiveUpTest() {
    hideHud([this](std::string_view hook) {
      if (hook != "OnRoundInput") return;
      ++asked;
      // Input is marked as unfinished, so the turn waits for the player.
      mvc().Find<BattleUIController>()->IsInputComplete = false;
    });
    begin();
    say(create(1, 1, 1) + "," + create(2, 2, 1));
    clock.advance(0.5);
  }
  void turnOf(int actor) { say(filled(R"({"type": 11, "state": 13, "caster": $0})", actor)); }
  void giveUp() {
    model()->InputGiveUp();
    battle->GiveUp();
  }
  /// The first number of each command.
  List<std::string> commands() {
    clock.advance(1);
    // A command list begins with its type, so the three characters after the first colon are the
    // number, such as "104".
    return logic->heard.map([](const std::string& text) { return text.substr(text.find(':') + 1, 3); });
  }
};

// At once, and again with the turn: the first command may be lost.
const List<std::string> twice{"104", "104"};

TEST_F(GiveUpTest, DuringThePlayersTurn) {
  turnOf(1);
  clock.advance(1);
  giveUp();
  EXPECT_EQ(commands(), twice);
}

TEST_F(GiveUpTest, WhileATreeIsAsked) {
  turnOf(2);
  clock.advance(1);
  giveUp();
  EXPECT_EQ(commands(), twice);
}

TEST_F(GiveUpTest, BeforeATurnThatWaits) {
  turnOf(1);
  // The clock has not moved since the turn was announced, so the player gives up before being
  // asked, and asked stays 0.
  giveUp();
  EXPECT_EQ(commands(), twice);
  logic->say(R"({"serial": "2", "msgs": [{"type": 10, "intputActor": 1}]})");
  EXPECT_EQ(commands().size(), 3) << "a room that repeats its question has heard neither";
  EXPECT_EQ(commands().last(), "104");
  EXPECT_EQ(asked, 0);
}

struct Lamp : Fsm::FSMState {
  Lamp(std::string& notes, char name, bool isBrief) : notes(notes), isBrief(isBrief) { State = int(name); }
  void Enter() override {
    notes += char(State.as<int>());
    IsComplete = isBrief;
  }
  void Update() override {
    // The first Update finds another status, stays incomplete and leaves "hurry"; the second finds
    // "hurry" and completes with "done", the status that the table is asked about.
    IsComplete = std::exchange(Status, "done") == Value("hurry");
    if (!IsComplete) Status = "hurry";
  }
  std::string& notes;
  bool isBrief;
};

TEST(Fsm, FollowsItsTable) {
  std::string notes;
  auto machine = make<Fsm::FSM>();
  for (char name : {'r', 'y', 'g'}) {
    machine->AddState(make<Lamp>(notes, name, name == 'y'));
    auto transition = make<Fsm::FSMTransition>();
    transition->State = int(name);
    machine->AddTransition(transition);
  }
  // "done" leads from r to y. The default back to r would apply to any other status and would show
  // as a second r in the notes.
  machine->GetTransition(int('r'))->Transform("done", int('y'))->DefaultTransform(int('r'));
  machine->GetTransition(int('y'))->DefaultTransform(int('g'));
  machine->SetState(int('r'));
  for (int i = 0; i < 20; ++i) machine->Update();
  // g has no way out in the table, so the remaining updates add nothing.
  EXPECT_EQ(notes, "ryg");
}

}  // namespace
}  // namespace Kiv::Battle3
