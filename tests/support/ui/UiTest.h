#pragma once
#include "config/GameConfigMgr.h"
#include "engine/assets.h"
#include "engine/data.h"
#include "engine/input.h"
#include "engine/ui.h"
#include "framework/Languages.h"
#include "framework/mvc/MVCComponents.h"
#include "framework/mvc/MVCViewManager.h"
#include "tests/support/framework/FrameworkTest.h"
#include "tests/support/framework/UiFrame.h"
#include "ui/widgets/Look.h"

#include "engine/loop/workers.h"

#include <filesystem>

namespace Kiv {

/// The layers of the game's UI with the layouts, texts and pictures of the demo world, and a finger.
class UiTest : public FrameworkTest {
 protected:
  enum class Renderer { Null, Chosen };

  explicit UiTest(Renderer renderer = Renderer::Null) {
    if (renderer == Renderer::Null) gpu::use(gpu::nullBackend(1334, 750));
    input().reset();
    openContent();
    openFrame();
  }
  ~UiTest() override {
    settle();  // what is still loading would fail, also for the next test
    clearWorld();
    input().reset();
    pointers().forget();
    setTheme(nullptr);
    catalogue().initialise({});
    gpu::use(gpu::nullBackend());
  }

  /// What the build made of the demo world.
  static Folder made(const char* name) {
    return Folder((std::filesystem::read_symlink("/proc/self/exe").parent_path() / name).string());
  }
  void openContent() {
    catalogue().initialise({.packaged = {made("demo/world/content")}});
    auto theme = start(Look::LoadTheme(), Keep{owner});  // layouts name its colours
    settle([&] { return theme.done(); });
    auto texts = catalogue().load<Language>("Export/Language/language_English");
    settle([&] { return texts.done(); });
    if (texts.result())
      LanguageMgr::Instance()->SetupLanguage(SystemLanguage::English, texts.result()->ToMap());
  }
  static void openTables() { GameConfigMgr::Instance()->Load(*made("demo/tables").read("gameconfig.json")); }
  void openFrame() {
    manager = openUiFrame(mvc());
    frame = &manager->node();
    canvas = frame->component<Canvas>();
    clock.frames(2);
  }

  /// Frames, with loading done between them, until the condition holds.
  bool settle(const std::function<bool()>& condition, int frames = 60) {
    for (int i = 0; i < frames; ++i) {
      if (condition()) return true;
      waitForWorkers();
      clock.frame();
    }
    return condition();
  }
  /// Everything loaded, opened and closed.
  void settle() {
    for (int i = 0; i < 20; ++i) {
      waitForWorkers();
      clock.frame();
    }
  }
  template <class T>
  Ref<T> add() {
    mvc().Register<T>();
    clock.frames(2);
    return mvc().Find<T>();
  }
  template <class T>
  Ref<T> open() const {
    return manager->FindView<T>();
  }
  template <class T>
  int count() const {
    int number = 0;
    manager->FindView([&](const MVCViewBase& view) {
      return number += dynamic_cast<const T*>(&view) != nullptr, false;
    });
    return number;
  }

  void send(InputEvent::Kind kind, Vec2 at) {
    input().feed({.kind = kind, .position = at});
    clock.frame();
  }
  void tap(Vec2 at) {
    send(InputEvent::Kind::Down, at);
    send(InputEvent::Kind::Up, at);
  }
  static Vec2 middle(const Node& node) {
    auto& rect = *static_cast<Rect*>(node.rect);
    return Canvas::toScreen(node.toWorld(Vec3(rect.center(), 0)), rect);
  }
  template <class T>
  void tap(const Child<T>& widget) {
    if constexpr (std::is_same_v<T, Node>)
      tap(middle(*widget));
    else
      tap(middle(widget->node()));
  }

  Ref<Node> frame;
  Ref<Canvas> canvas;
  Ref<MVCViewManager> manager;
  Ref<Object> owner = make<Object>();
};

}  // namespace Kiv
