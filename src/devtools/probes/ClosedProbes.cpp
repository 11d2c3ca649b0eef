// no patch points
// Probes that scripts cannot replace, and two data assets. One of these is called as the engine's nodes are,
// so no header shows it.
#include "engine/assets.h"
#include "engine/core/class_tables.h"
#include "engine/ui.h"

namespace Test {

class LuaScriptTest2 : public engine::Component {
 protected:
  void onStart() override {
    auto place = engine::findNode("newScriptTest");
    auto button = place ? place->component<engine::Button>() : nullptr;
    if (button) button->clicked.set([] { engine::logInfo("未能正常替换!"); });
  }
};

class LuaScriptTest : public engine::Component {
 public:
  engine::Ref<engine::Button> btnTest, btnNewScript;

 protected:
  void onStart() override {
    if (btnTest) btnTest->clicked.set([] { engine::logInfo("1"); });
    if (btnNewScript)
      btnNewScript->clicked.set([] { engine::Node::create("LuaScriptTest2")->add<LuaScriptTest2>(); });
  }
};

struct NodeAction : engine::Asset {
  void print() const { engine::logInfo("11111"); }
};

struct Node : engine::Asset {
  engine::Ref<NodeAction> logic;
};

}  // namespace Test

ENGINE_CLASS(Test::LuaScriptTest, (engine::Component), (btnTest, btnNewScript))
ENGINE_CLASS(Test::LuaScriptTest2, (engine::Component), ())
ENGINE_CLASS(Test::NodeAction, (engine::Asset), ())
ENGINE_CLASS(Test::Node, (engine::Asset), (logic))
