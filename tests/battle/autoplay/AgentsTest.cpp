/*
 * Lets behaviour trees choose a skill and a target for actor 1 and compares the choice as text.
 * Trees stands in for the files, so a test can write a tree as JSON and have it opened under the
 * name "test", while other names lead to the demo world. choose() sets the tree, asks for a turn
 * by message and reads the result from the model. The last tests call the helpers for weights and
 * groups directly.
 */
#include "battle/autoplay/CastBtController.h"
#include "tests/battle/actors/ActorsTest.h"

namespace Kiv::Battle3 {
namespace {

/// The demo world's trees, and one that the test writes.
struct Trees : TreeFiles {
  std::string written;
  bool exists(const std::string& name) override { return bool(open(name)); }
  Opt<std::string> open(const std::string& name) override {
    if (name == "test") return written;
    // The slashes of a tree's name become underscores in the file name. An empty text counts as a
    // missing file.
    std::string text = textOfFile("demo/content/Export/Ai/" + replaced(name, "/", "_") + ".bson.json");
    return text.empty() ? Opt<std::string>() : Opt<std::string>(text);
  }
};

/// Actor 1 has a blow for enemies (3001), a heavy one that is not ready (3002) and help for friends (3004).
/// His friend 2 is nearly dead; of his enemies 3 is well and 4 is not.
struct AgentsTest : ActorsTest {
  Ref<Trees> trees = make<Trees>();

  AgentsTest() {
    // The trees are installed for the whole process, before the actors exist, and the destructor
    // takes them out again.
    TreeFiles::install(trees);
    begin(create(1, 1, 1) + "," + create(2, 1, 4, 100) + "," + create(3, 2, 1) + "," + create(4, 2, 5, 400));
    mvc().Register<CastBtController>();
    clock.frames(2);
    auto at = [](int camp, int slot) { return make<ActorPosition>(camp, slot); };
    learn(3001, 1, 0, {at(2, 1), at(2, 5)});
    learn(3002, 2, 1, {at(2, 1), at(2, 5)});
    learn(3004, 3, 0, {at(1, 1), at(1, 4)});
    model()->caster = actor(1);
  }
  ~AgentsTest() override { TreeFiles::install(nullptr); }

  void learn(int id, int slot, int cd, const List<Ref<ActorPosition>>& targets) {
    auto skill = actor(1)->GetSkill(id);
    // A skill the actor already has is changed in place, so that no id is there twice.
    if (!skill) skill = actor(1)->skills.add(make<AvatarSkill>());
    skill->id = id;
    skill->slot = slot;
    skill->cd = cd;
    skill->targetRange = targets;
  }
  /// "skill -> camp.slot", or what became of the turn.
  std::string choose(const std::string& tree) {
    actor(1)->castBT()->setTree(tree);
    // Without this reset, a "skip" of an earlier turn would be reported again.
    model()->inputOption = BattleInputType::None;
    messages().Send(BattleMsgID::RUN_CAST_BT, true);
    if (model()->inputOption == BattleInputType::Skip) return "skip";
    auto place = model()->targetSlot;
    return format("{0} -> {1}.{2}", model()->castSkill->id, place->camp, place->slot);
  }
};

TEST_F(AgentsTest, TreesChooseWithListsAndQueues) {
  struct Case {
    const char* steps;
    const char* move;
  };
  // The lists hold weights by position. In the first case [0, 1] rules out the first ready skill,
  // 3001, and leaves 3004; sorting its targets by health puts friend 2 in front, hence 1.4. A
  // chosen skill without a target gives "skip", whereas a failing tree, an unknown call or the
  // skill 3002, which is still cooling down, falls back to 3001 on the first enemy.
  const Case cases[] = {
      {"{'call': 'RandomSkill', 'with': [[0, 1]]}, {'call': 'FilterTargetByOutputSkill'},"
       "{'call': 'SortTargetByAttr', 'with': ['HP', 'Persent', 'Ascending']}, {'call': 'RandomTarget', "
       "'with': [[1]]}",
       "3004 -> 1.4"},
      {"{'call': 'FilterTargetByTeam', 'with': ['Enemy']},"
       "{'call': 'FilterTargetByAttrs', 'with': ['HP', 'Persent', true, 0.5]}, {'call': 'RandomTarget', "
       "'with': [[1]]},"
       "{'call': 'FilterSkillByOutputTarget'}, {'call': 'RandomSkill', 'with': [[1]]}",
       "3001 -> 2.5"},
      {"{'call': 'FilterSkillByGroup', 'with': [['heal']]}, {'call': 'StoreQueue', 'with': [true, false, "
       "'L2']},"
       "{'call': 'ResetQueue', 'with': [true, true, 'All']}, {'call': 'ResetQueue', 'with': [true, false, "
       "'L2']},"
       "{'call': 'RandomSkill', 'with': [[1]]}, {'call': 'SortTargetsBySlot', 'with': ['Ascending']},"
       "{'call': 'FilterTargetByOutputSkill'}, {'call': 'RandomTarget', 'with': [[1]]}",
       "3004 -> 1.1"},
      {"{'call': 'SelectSkillByIndex', 'with': [1]}, {'call': 'FilterTargetQueueByCamp', 'with': ['Enemy']},"
       "{'call': 'FilterTargetQueueBySkill', 'with': [{'member': 'selectedSkill'}]},"
       "{'call': 'RandomSelectTargetFromQueue', 'with': [[0, 1]]}, {'call': 'IsSelectedSkillAndTargetMatch'},"
       "{'add': {'member': 'selectedSkill'}, 'to': 'historySkill'}",
       "3001 -> 2.5"},
      // Those whose own tree has never run are known by their health too.
      {"{'call': 'SelectSkillByID', 'with': [3001]}, {'call': 'FilterTargetQueueByCamp', 'with': ['Enemy']},"
       "{'call': 'SortTargetQueue', 'with': ['HpAscending']}, {'call': 'RandomSelectTargetFromQueue', "
       "'with': [[1]]}",
       "3001 -> 2.5"},
      {"{'call': 'SelectSkillByID', 'with': [3004]}, {'call': 'FilterTargetQueueByHP', 'with': [0.2, true, "
       "true]},"
       "{'call': 'RandomSelectTargetFromQueue', 'with': [[1]]}",
       "3004 -> 1.4"},
      {"{'call': 'GetAttributeValue', 'with': ['HP', 'Persent']}, {'call': 'PassCast'}", "skip"},
      {"{'call': 'HasCastSkill', 'with': [[3001]]}, {'call': 'PassCast'}", "skip"},
      {"{'call': 'SelectSkillByID', 'with': [3001]}", "skip"},
      // What fails or does not fit ends in the first thing that can be done.
      {"{'result': 'failure'}", "3001 -> 2.1"},
      {"{'call': 'NoSuchThing'}", "3001 -> 2.1"},
      {"{'call': 'SelectSkillByID', 'with': [3002]}, {'call': 'RandomSelectTargetFromQueue', 'with': [[1]]}",
       "3001 -> 2.1"},
  };
  for (const Case& one : cases) {
    // All cases run one after another with the same actor in the same battle.
    trees->written = std::string("{'sequence': [") + one.steps + "]}";
    EXPECT_EQ(choose("test"), one.move) << one.steps;
  }
}

TEST_F(AgentsTest, TreesGoByWhatIsAnswered) {
  // All three conditions must hold for him to pass. At full health the first one fails, so the
  // other branch picks 3001 and its first target.
  trees->written = R"({'if': {'and': [
      {'compare': [{'call': 'GetAttributeValue', 'with': ['HP', 'Persent']}, '<=', 0.3]},
      {'compare': [{'call': 'GetPropertyValue', 'with': [11]}, '>', 0]},
      {'compare': [{'call': 'RandomNumber'}, '<=', 1]}]},
    'then': {'call': 'PassCast'},
    'else': {'sequence': [
      {'call': 'SelectSkillByID', 'with': [3001]}, {'call': 'RandomSelectTargetFromQueue', 'with': [[1]]}]}})";
  EXPECT_EQ(choose("test"), "3001 -> 2.1");
  // 300 of 1000 is exactly the limit of 0.3, which "<=" still includes.
  actor(1)->curAttr.set(ActorAttributeKey::HP, 300);
  EXPECT_EQ(choose("test"), "skip") << "he waits for help";
  EXPECT_EQ(complaints("Behavior Tree"), 0);
}

TEST_F(AgentsTest, EmptyPlacesAreSortedLast) {
  // Nobody stands in slot 6, and it is put first in the range. Sorted by falling health, the empty
  // place must not win over enemy 3 in slot 1.
  actor(1)->GetSkill(3001)->targetRange->insert(0, make<ActorPosition>(2, 6));
  trees->written =
      "{'sequence': [{'call': 'RandomSkill', 'with': [[1]]}, {'call': 'FilterTargetByOutputSkill'},"
      "{'call': 'SortTargetByAttr', 'with': ['HP', 'CurrentValue', 'Descending']}, {'call': 'RandomTarget', "
      "'with': [[1]]}]}";
  EXPECT_EQ(choose("test"), "3001 -> 2.1");
}

TEST_F(AgentsTest, APassiveSkillIsAWayOutToo) {
  // The way out after a failure goes by readiness and targets and does not look at the type of the
  // skill.
  actor(1)->GetSkill(3001)->config()->skill_type = int(Ai::SkillType::Passive);
  trees->written = "{'result': 'failure'}";
  EXPECT_EQ(choose("test"), "3001 -> 2.1") << "the logic has said whom it can reach";
}

TEST_F(AgentsTest, TheDemoWorldFightsSensibly) {
  EXPECT_EQ(choose("healer"), "3004 -> 1.4") << "somebody needs help";
  actor(2)->curAttr.set(ActorAttributeKey::HP, 1000);
  // The tree may choose differently each time, so it is asked twenty times. Only when every skill
  // is cooling down may it pass.
  for (int i = 0; i < 20; ++i) EXPECT_NE(choose("fighter"), "skip");
  EXPECT_EQ(complaints("Behavior Tree"), 0);
  for (const Ref<AvatarSkill>& skill : actor(1)->skills) skill->cd = 2;
  EXPECT_EQ(choose("fighter"), "skip");
}

TEST_F(AgentsTest, ChanceFollowsTheWeights) {
  using Ai::ActorAgent;
  // -1 means that nothing can be chosen: no weights, or none above zero. Missing weights count as
  // zero, so {5} for three places gives 0, and weights beyond the count are ignored, so {0, 3} for
  // one place gives -1.
  EXPECT_EQ(ActorAgent::RandomIndex({}, 3), -1);
  EXPECT_EQ(ActorAgent::RandomIndex({0, -2}, 2), -1);
  EXPECT_EQ(ActorAgent::RandomIndex({5}, 3), 0);
  EXPECT_EQ(ActorAgent::RandomIndex({0, 3}, 1), -1);
  int second = 0;
  // The negative weight counts as zero, which leaves 1 against 3: a quarter of 4000 draws is 1000.
  // The standard deviation is about 27, so a tolerance of 150 hardly ever fails by chance.
  for (int i = 0; i < 4000; ++i) second += ActorAgent::RandomIndex({-5, 1, 3}, 3) == 1;
  EXPECT_NEAR(second, 1000, 150);
}

TEST_F(AgentsTest, AGroupMayEndALongerName) {
  // The names are separated by "|", and one matches if it ends with the wanted group: "cab" does,
  // "abc" does not. Blank or empty text matches nothing.
  for (const char* groups : {"ab", "x|ab", "cab|x"}) EXPECT_TRUE(Ai::matchesGroup(groups, {"ab"})) << groups;
  for (const char* groups : {"abc", "ab-x", " ", ""})
    EXPECT_FALSE(Ai::matchesGroup(groups, {"ab"})) << groups;
}

}  // namespace
}  // namespace Kiv::Battle3
