/*
 * Checks behaviour trees from their text to their effect on a Fighter. The fixture serves tree
 * files from memory, and its run() stores a text as "main", sets it on the fighter and runs it
 * once. The tests go from the answer of single steps, through changes to the agent and failures
 * that must be thrown, to damaged and randomly altered texts. The fighter lives through a whole
 * test, so what one run changes is still there in the next.
 */
#include <gtest/gtest.h>
#include <random>
#include "engine/core/random.h"
#include "engine/script.h"
#include "weave/samples/Fighter.h"

using namespace engine;
using Game::Fighter;
using Game::Stance;

namespace {

// Stands in for files on disk: a name that was never set does not exist and opens as an empty
// optional.
struct MemoryFiles : TreeFiles {
  Map<std::string, std::string> texts;
  bool exists(const std::string& name) override { return texts.has(name); }
  Opt<std::string> open(const std::string& name) override {
    auto text = texts.find(name);
    return text ? Opt<std::string>(*text) : Opt<std::string>();
  }
};

struct Tree : testing::Test {
  // Members are built before this body runs, so files is ready to be installed. The destructor
  // takes it out again, so that no later test reads from it.
  Tree() { TreeFiles::install(files); }
  ~Tree() override { TreeFiles::install(nullptr); }
  // Expects the text to be accepted, so a broken one belongs in a direct setTree call instead.
  TreeResult run(const std::string& text) {
    files->texts.set("main", text);
    EXPECT_TRUE(fighter->setTree("main")) << text;
    return fighter->run();
  }

  Ref<MemoryFiles> files = make<MemoryFiles>();
  Ref<Fighter> fighter = make<Fighter>();
};

constexpr auto Success = TreeResult::Success;
constexpr auto Fails = TreeResult::Failure;
constexpr auto Running = TreeResult::Running;

TEST_F(Tree, EveryStepAnswersWhatItSays) {
  // Must be there before the case that refers to it by { 'tree': 'other' }.
  files->texts.set("other", "{ 'result': 'running' }");
  // Some rows rest on the fighter's defaults: chosen is 0, so moves[chosen] is 1, and Guarded
  // equals 1, its position in the enum. The weights 0 and 2.5 leave the random step one possible
  // choice, which keeps its answer fixed. Best adds 1 + 10 + 2 to get 13. The rows for Share
  // demand that 0.3f counts as equal to 0.3, which a plain comparison as doubles would deny.
  static const std::pair<const char*, TreeResult> cases[] = {
      {"{ 'sequence': [] }", Success},
      {"{ 'selector': [] }", Fails},
      {"{ 'sequence': [{ 'result': 'success' }, { 'result': 'running' }, { 'result': 'failure' }] }",
       Running},
      {"{ 'or': [{ 'result': 'failure' }, { 'result': 'success' }, { 'result': 'running' }] }", Success},
      {"{ 'not': { 'result': 'failure' } }", Success},
      {"{ 'not': { 'result': 'running' } }", Running},
      {"{ 'result': 'success', 'after': { 'call': 'Strike', 'with': [-1] } }", Success},
      {"{ 'if': { 'result': 'failure' }, 'then': { 'result': 'running' } }", Success},
      {"{ 'if': { 'result': 'failure' }, 'else': { 'result': 'running' } }", Running},
      {"{ 'if': { 'result': 'success' }, 'then': { 'result': 'failure' } }", Fails},
      {"{ 'random': [{ 'result': 'failure' }, { 'result': 'success' }], 'weights': [0, 2.5] }", Success},
      {"{ 'random': [{ 'result': 'success' }], 'weights': [-1] }", Fails},
      {"{ 'tree': 'other' }", Running},
      {"{ 'compare': [{ 'member': 'health' }, '>=', 10] }", Success},
      {"{ 'compare': [{ 'member': 'health' }, '<', 9.5] }", Fails},
      {"{ 'compare': [{ 'member': 'stance' }, '==', 'Guarded'] }", Success},
      {"{ 'compare': [{ 'member': 'stance' }, '!=', 1] }", Fails},
      {"{ 'compare': [{ 'member': 'rival' }, '==', null] }", Success},
      {"{ 'compare': ['abc', '<', 'abd'] }", Success},
      {"{ 'compare': [{ 'member': 'moves[1]' }, '==', 2] }", Success},
      {"{ 'compare': [{ 'member': 'moves[chosen]' }, '==', 1] }", Success},
      {"{ 'contains': 2, 'in': 'moves' }", Success},
      {"{ 'contains': 4, 'in': 'moves' }", Fails},
      {"{ 'remove': 4, 'from': 'moves' }", Fails},
      {"{ 'call': 'Strike', 'with': [1] }", Success},
      {"{ 'call': 'Strike', 'with': [-1] }", Fails},
      {"{ 'call': 'Rest' }", Success},
      {"{ 'compare': [{ 'call': 'Best', 'with': [[1], [{ 'member': 'health' }, 2]] }, '==', 13] }", Success},
      {"{ 'compare': [{ 'call': 'Strike', 'with': [-1] }, '==', false] }", Success},
      {"{ 'compare': [{ 'call': 'Rest' }, '==', null] }", Success},
      {"{ 'compare': [{ 'call': 'Share' }, '<=', 0.3] }", Success},
      {"{ 'compare': [{ 'call': 'Share' }, '==', 0.3] }", Success},
  };
  for (auto [text, expected] : cases) EXPECT_EQ(run(text), expected) << text;
}

TEST_F(Tree, StepsChangeTheAgent) {
  // Several steps below work on the rival, which is null by default.
  fighter->rival = make<Fighter>();
  // The order matters: moves[chosen] is written while chosen is still 0, and Best stores 172 there
  // later. The moves go from 1, 2, 3 to 1, 2, 3, 80, then lose the 1, and are cleared last, after
  // their length and sum have been used.
  EXPECT_EQ(run(R"({ 'sequence': [
    { 'loop': { 'compute': [{ 'member': 'health' }, '*', 2], 'into': 'health' }, 'times': 3 },
    { 'add': { 'member': 'health' }, 'to': 'moves' },
    { 'assign': 1, 'to': 'moves[chosen]' },
    { 'remove': 1, 'from': 'moves' },
    { 'length': 'moves', 'into': 'rival.health' },
    { 'assign': 'Wild', 'to': 'stance' },
    { 'call': 'Take', 'with': ['Guarded'], 'of': 'rival' },
    { 'call': 'Best', 'with': [{ 'member': 'moves' }, [7, { 'member': 'health' }]], 'into': 'chosen' },
    { 'compute': [{ 'call': 'Best', 'with': [[1], [2]], 'of': 'rival' }, '+', { 'member': 'big' }], 'into': 'big' },
    { 'clear': 'moves' }
  ] })"),
            Success);
  // Doubled three times: 10, 20, 40, 80.
  EXPECT_EQ(fighter->health, 80);
  // The moves 2, 3 and 80 were left when their length was taken.
  EXPECT_EQ(fighter->rival->health, 3);
  EXPECT_EQ(fighter->stance, Stance::Wild);
  EXPECT_EQ(fighter->rival->stance, Stance::Guarded);
  // The list [7, 80] gives 87 and the moves 2, 3 and 80 give 85.
  EXPECT_EQ(fighter->chosen, 87 + 85);
  // The rival's Best of [1] and [2] is 3, and big started at 1.
  EXPECT_EQ(fighter->big, 3 + 1);
  EXPECT_TRUE(fighter->moves.empty());
}

TEST_F(Tree, WhatFailsReachesTheCaller) {
  files->texts.set("self", "{ 'tree': 'self' }");
  // These texts are all accepted by setTree and fail when they run. In the first, the selector
  // must not take the exception for an ordinary failure and go on to its second child. With three
  // moves, index 3 is just past the end. The tree that names itself and the loop of a billion
  // turns must end in a Failure too, not in a hang or a stack overflow.
  for (const char* text : {
           "{ 'selector': [{ 'call': 'Break' }, { 'result': 'success' }] }",
           "{ 'call': 'Missing' }",
           "{ 'call': 'Rest', 'of': 'rival' }",
           "{ 'call': 'Strike', 'with': ['x'] }",
           "{ 'assign': 'x', 'to': 'health' }",
           "{ 'assign': 1, 'to': 'missing' }",
           "{ 'assign': 1, 'to': 'moves[3]' }",
           "{ 'assign': 1, 'to': 'moves[-1]' }",
           "{ 'compute': [1, '/', 0], 'into': 'health' }",
           "{ 'compute': [1, '%', 0], 'into': 'health' }",
           "{ 'compare': [1, '<', 'x'] }",
           "{ 'compare': [{ 'call': 'Break' }, '==', null] }",
           "{ 'compare': [{ 'call': 'Rest' }, '<', 1] }",
           "{ 'compare': [{ 'call': 'Missing' }, '==', null] }",
           "{ 'tree': 'missing' }",
           "{ 'tree': 'self' }",
           "{ 'loop': { 'result': 'success' }, 'times': 1000000000 }",
       })
    EXPECT_THROW(run(text), Failure) << text;
  // The one quotient of two 64-bit integers that does not fit, since the largest value is
  // 9223372036854775807. Plain C++ division is undefined here, but the step has to succeed.
  EXPECT_EQ(run("{ 'compute': [-9223372036854775808, '/', -1], 'into': 'big' }"), Success);
}

TEST_F(Tree, AMissingOrDamagedTreeLeavesTheOldOne) {
  // A fighter without a tree answers with a failure and does not throw.
  EXPECT_EQ(fighter->run(), Fails);
  EXPECT_EQ(run("{ 'result': 'running' }"), Running);
  EXPECT_FALSE(fighter->setTree("missing"));
  // Unlike the texts that fail while running, these must be turned down on loading, whether the
  // JSON is broken or a step has the wrong shape.
  for (const char* text :
       {"", "[]", "{}", "{ 'sequence'", "{ 'sequence': 1 }", "{ 'dance': [] }", "{ 'call': '' }",
        "{ 'compare': [1, '<'] }", "{ 'compare': [1, '~', 2] }", "{ 'loop': {}, 'times': 1 }",
        "{ 'random': [], 'weights': [1] }", "{ 'result': 3 }", "{ 'assign': 1 }",
        "{ 'compare': [{ 'call': 3 }, '==', 3] }"}) {
    files->texts.set("damaged", text);
    EXPECT_FALSE(fighter->setTree("damaged")) << text;
  }
  EXPECT_EQ(fighter->treeName(), "main");
  EXPECT_EQ(fighter->run(), Running);
  // One tree was accepted, so the refused ones sent no notice.
  EXPECT_EQ(fighter->changes, 1);
}

TEST_F(Tree, AMutatedFileNeverCrashes) {
  const std::string sound = R"({ 'sequence': [
    { 'if': { 'compare': [{ 'member': 'health' }, '<', 20] }, 'then': { 'call': 'Rest' }, 'else': { 'tree': 'main' } },
    { 'loop': { 'compute': [{ 'member': 'big' }, '*', -3], 'into': 'big' }, 'times': { 'member': 'health' } },
    { 'random': [{ 'add': 3, 'to': 'moves' }, { 'clear': 'moves' }], 'weights': [1, 2] },
    { 'call': 'Best', 'with': [{ 'member': 'moves' }, [1, 2]], 'into': 'chosen' } ] })";
  // The fixed seed gives the same edits in each run of the test, so a failure can be repeated.
  std::mt19937 random(7);
  setLogEcho(false);
  int ran = 0;
  for (int round = 0; round < 3000; ++round) {
    std::string text = sound;
    // One to four edits. An erasure takes at most 19 characters, so four of them cannot empty the
    // text, and the modulo by its size stays valid.
    for (int i = 0; i < 1 + round % 4; ++i) {
      size_t at = random() % text.size();
      // New characters come from the sound text itself, which keeps many results close to valid
      // JSON.
      if (random() % 2)
        text[at] = sound[random() % sound.size()];
      else
        text.erase(at, random() % 20);
    }
    files->texts.set("main", text);
    // Counts before running, so a run that throws is counted too. A refused text is not run,
    // although the fighter still has its former tree.
    if (fighter->setTree("main")) guard("", "", [&] { ++ran, fighter->run(); });
  }
  setLogEcho(true);
  // Shows that enough altered texts still loaded for the test to mean something.
  EXPECT_GT(ran, 100);
}

}  // namespace
