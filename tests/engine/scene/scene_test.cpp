#include "engine/scene.h"
#include <gtest/gtest.h>
#include "engine/core/class_tables.h"
#include "engine/data/json.h"
#include "engine/loop/test_clock.h"

using namespace engine;

namespace scene_test {

std::string heard;

struct Probe : Component {
  std::string label;
  Ref<Node> target;
  List<Ref<Probe>> friends;
  int frames = 0;

  void onCreate() override { heard += label + "create "; }
  void onEnable() override { heard += label + "enable "; }
  void onStart() override { heard += label + "start "; }
  void onFrame() override { ++frames; }
  void onDisable() override { heard += label + "disable "; }
  void onDestroy() override { heard += label + "destroy "; }
};

class SceneTest : public testing::Test {
 protected:
  void SetUp() override { heard.clear(); }
  void TearDown() override { clearWorld(); }
  TestClock time;
};

}  // namespace scene_test

namespace scene_test {

struct Keeper : Component {
  void onCreate() override { node().keep(); }
};

}  // namespace scene_test

ENGINE_CLASS(scene_test::Keeper, (engine::Component), ())
ENGINE_CLASS(scene_test::Probe, (engine::Component), (label, target, friends))

namespace scene_test {

TEST_F(SceneTest, HooksFollowTheLifeOfAComponent) {
  auto node = Node::create("A");
  auto probe = node->add<Probe>();
  EXPECT_EQ(heard, "create enable ");
  time.frame();
  node->setActive(false);
  time.frame();
  node->setActive(true);
  time.frame();
  EXPECT_EQ(heard, "create enable start disable enable ");
  EXPECT_EQ(probe->frames, 2);
  destroy(node);
  EXPECT_TRUE(node);
  EXPECT_FALSE(findNode("A"));
  time.frame();
  EXPECT_FALSE(node);
  EXPECT_FALSE(probe);
  EXPECT_EQ(probe.raw()->frames, 2) << "the frame passed over it";
  EXPECT_EQ(heard, "create enable start disable enable disable destroy ");
  EXPECT_THROW(probe->node(), Failure);
}

TEST_F(SceneTest, HiddenNodesAreCreatedButNotStarted) {
  auto parent = Node::create("Parent");
  parent->setActive(false);
  auto child = Node::create("Child", parent.raw());
  child->add<Probe>();
  time.frame();
  EXPECT_EQ(heard, "create ");
  EXPECT_FALSE(findNode("Child"));
  EXPECT_TRUE(parent->child("Child"));
  parent->setActive(true);
  time.frame();
  EXPECT_EQ(heard, "create enable start ");
}

TEST_F(SceneTest, AComponentMayDestroyItselfAndOthersInItsFrame) {
  struct Killer : Component {
    Ref<Node> victim;
    void onFrame() override { destroyNow(victim), destroyNow(&node()); }
  };
  auto node = Node::create("Killer");
  node->add<Killer>()->victim = Node::create("Victim");
  auto probe = node->component<Killer>()->victim->add<Probe>();
  time.frame();
  EXPECT_FALSE(node);
  EXPECT_FALSE(probe);
  time.frame();
}

TEST_F(SceneTest, TransformsPassThroughParents) {
  auto parent = Node::create("Parent");
  auto child = Node::create("Child", parent.raw());
  child->setLocalPosition({0, 0, 2});
  parent->setLocalPosition({1, 0, 0});
  parent->setLocalEuler({0, 90, 0});
  parent->setLocalScale({2, 2, 2});
  auto near = [](Vec3 a, Vec3 b) { return glm::length(a - b) < 1e-4f; };
  EXPECT_TRUE(near(child->position(), {5, 0, 0}));
  EXPECT_TRUE(near(child->forward(), {1, 0, 0}));
  child->setParent(nullptr);
  EXPECT_TRUE(near(child->position(), {5, 0, 0}));
  EXPECT_TRUE(near(child->localScale(), {2, 2, 2}));
  child->setParent(parent.raw(), Place::Local);
  EXPECT_TRUE(near(child->localPosition(), {5, 0, 0}));
  parent->setParent(child.raw());  // refused
  EXPECT_FALSE(parent->parent());
  child->turnAround({0, 0, 0}, {0, 1, 0}, 180);
  EXPECT_TRUE(near(child->position(), {-1, 0, 10}));
}

TEST_F(SceneTest, TemplatesReferToTheirOwnNodes) {
  setLogEcho(false);
  auto plan = make<Template>();
  plan->plan = readNodePlan(
      parseJson(R"({
    "name": "Panel", "position": [1, 2, 3],
    "components": [{"is": "Probe", "label": "p", "target": "Row/Icon", "friends": ["Row"], "nothing": 1}],
    "children": [{"name": "Row", "active": false, "components": [{"is": "Probe", "label": "r", "target": ""}],
                  "children": [{"name": "Icon"}]}]})")
          .value);
  auto first = plan->instantiate(), second = plan->instantiate();
  setLogEcho(true);
  EXPECT_EQ(first->name, "Panel(Clone)");
  EXPECT_EQ(heard, "pcreate rcreate penable pcreate rcreate penable ");
  auto probe = first->component<Probe>();
  EXPECT_EQ(probe->target, first->child("Row/Icon"));
  EXPECT_EQ(probe->friends.first()->target, first);
  EXPECT_NE(probe->target, second->component<Probe>()->target);

  heard.clear();
  probe->label = "c";
  auto outside = Node::create("Outside");
  probe->friends.first()->target = outside;
  auto copy = copyNode(*first);
  EXPECT_EQ(heard, "ccreate rcreate cenable ");
  EXPECT_EQ(copy->component<Probe>()->target, copy->child("Row/Icon"));
  EXPECT_EQ(copy->component<Probe>()->friends.first()->target, outside);
  EXPECT_FALSE(copy->child("Row")->active());
}

TEST_F(SceneTest, ACopyMayStandBelowItsOriginal) {
  auto node = Node::create("A");
  Node::create("B", node.raw());
  auto copy = copyNode(*node, node->child("B").raw());
  EXPECT_EQ(copy->path(), "A/B/A");
  EXPECT_EQ(copy->child("B")->childCount(), 0);
}

struct Ender : Component {
  int ends = 0;
  void onDestroy() override {
    ++ends;
    destroyNow(&node());
  }
};

TEST_F(SceneTest, AComponentMayDestroyItsNodeAsItGoes) {
  auto node = Node::create("A");
  auto ender = node->add<Ender>();
  node->add<Probe>();
  destroyNow(ender);
  EXPECT_FALSE(node);
  EXPECT_EQ(ender.raw()->ends, 1);
  EXPECT_EQ(heard, "create enable disable destroy ");
}

struct Leaver : Component {
  Ref<Component> heir;
  void onDestroy() override { heir = node().add<Probe>(); }
};

TEST_F(SceneTest, WhatIsAddedWhileANodeIsDestroyedGoesWithIt) {
  auto node = Node::create("A");
  auto leaver = node->add<Leaver>();
  destroyNow(node);
  EXPECT_FALSE(leaver.raw()->heir);
  EXPECT_TRUE(all<Probe>(true).empty());
}

TEST_F(SceneTest, ANodeThatIsKeptWhileItIsBuiltIsWholeAfterwards) {
  auto json = parseJson(R"({"name": "Frame", "components": [{"is": "scene_test.Keeper"}],
    "children": [{"name": "Layer", "children": [{"name": "View", "components": [{"is": "scene_test.Probe"}]}]}]})");
  buildNode(readNodePlan(json.value));
  EXPECT_EQ(heard, "create enable ");
  EXPECT_TRUE(findNode("View"));
}

TEST_F(SceneTest, RaysFindTheNearestColliderFirst) {
  for (int z : {8, 2, 5}) {
    auto node = Node::create("Box" + std::to_string(z));
    node->setPosition({0, 0, float(z)});
    node->layer = z;
    node->add<BoxCollider>();
  }
  auto hits = castRay({{0, 0, 0}, {0, 0, 1}});
  ASSERT_EQ(hits.size(), 3);
  EXPECT_EQ(hits[0].collider->node().name, "Box2");
  EXPECT_FLOAT_EQ(hits[0].distance, 1.5f);
  EXPECT_EQ(castRay({{0, 0, 0}, {0, 0, 1}}, 100, layerMask(8)).size(), 1);
  EXPECT_EQ(castRay({{0, 2, 0}, {0, 0, 1}}).size(), 0);
  EXPECT_EQ(castRay({{0, 0, 0}, {0, 0, 1}}, 3).size(), 1);
}

TEST_F(SceneTest, OrderAmongSiblings) {
  auto parent = Node::create("P");
  for (const char* name : {"a", "b", "c"}) Node::create(name, parent.raw());
  auto names = [&] {
    std::string all;
    for (auto& child : parent->children()) all += child->name;
    return all;
  };
  parent->child("a")->setIndex(1);
  EXPECT_EQ(names(), "bac");
  parent->child("c")->setIndex(-5);
  EXPECT_EQ(names(), "cba");
  parent->child("c")->moveToFront();
  EXPECT_EQ(names(), "bac");
}

TEST_F(SceneTest, DescendantsAreFoundDepthFirst) {
  auto root = Node::create("Root");
  auto left = Node::create("Left", root.raw()), deep = Node::create("Bone", left.raw());
  auto near = Node::create("Bone", root.raw()), tip = Node::create("Tip", near.raw());
  EXPECT_EQ(root->descendant("Bone"), deep);
  EXPECT_EQ(root->descendant("Bone/Tip"), tip);
  EXPECT_FALSE(root->descendant("Root"));
}

TEST_F(SceneTest, HiddenBranchesKeepTheirLayer) {
  auto root = Node::create("Root");
  auto shown = Node::create("Shown", root.raw()), hidden = Node::create("Hidden", root.raw());
  auto below = Node::create("Below", hidden.raw());
  root->setActive(false);
  hidden->setActive(false);
  root->setLayer(7, true);
  EXPECT_EQ(root->layer, 7) << "it is the one that was named";
  EXPECT_EQ(shown->layer, 7);
  EXPECT_EQ(hidden->layer, 0);
  EXPECT_EQ(below->layer, 0);
}

}  // namespace scene_test
