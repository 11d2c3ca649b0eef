/*
 * Takes a game from an open window to its exit code. `run` installs the device, the graphics
 * backend and the sound output, applies the settings, boots the game and then repeats window
 * events, one frame and the text area. A hidden window hands the loop to `rest`, which blocks
 * until it is shown again. `finish` runs while device and backend are still installed; they are
 * taken back after it.
 */
#include "engine/app/run.h"
#include "engine/anim/tween.h"
#include "engine/app/frame_timer.h"
#include "engine/app/sdl_device.h"
#include "engine/app/window_events.h"
#include "engine/assets.h"
#include "engine/core/log.h"
#include "engine/data/preferences.h"
#include "engine/loop.h"
#include "engine/media/sound.h"
#include "engine/net/http.h"
#include "engine/scene.h"
#include "engine/ui/font.h"
#include "engine/ui/input_field.h"

namespace engine {
namespace {

void prepare(const Settings& settings) {
  setFolders(settings.saved, settings.packaged);
  setLayerNames(settings.layers);
  allowPlainConnections(settings.plainConnections);
  setStandardFonts(settings.fonts);
  clipboard() = {
      [] { return device().clipboard(); }, [](const std::string& text) { device().setClipboard(text); }};
  if (packaged().hasFile("catalogue.json")) catalogue().initialise({.packaged = {packaged()}});
}

void boot(const Settings& settings, Game& game) {
  auto start = [&game] { guard(&game, "boot", [&] { game.boot(); }); };
  if (settings.firstScene.empty()) return start();
  loadScene(settings.firstScene).whenDone({&game, start});
}

void rest(Window& window, FrameTimer& timer) {
  // The order matters: what components write to the preferences while pausing, even through posted
  // work, is there before the file is saved.
  pauseComponents();
  runFrame(0);  // delivers what the pause posted
  preferences().save();
  while (!device().quitting()) {
    WindowNews news = takeWindowEvents(window, true);
    if (news.closed) device().quit();
    if (news.shown) break;
  }
  // Without this the first frame after the rest would count as `FrameTimer::longest`.
  timer.skip();
  if (!device().quitting()) resumeComponents();
}

void finish() {
  InputField::endTyping();  // while those it tells still stand
  quitComponents();
  preferences().save();
  catalogue().spares().drop();
  clearWorld();
  endTweens();
  resetLoop();
}

}  // namespace

int run(const Settings& settings, Game& game, Pace pace) {
  SdlDevice desktop(settings);
  setDevice(&desktop);
  auto window = std::make_shared<Window>(settings.window);
  // The lambda shares ownership of the window, so the backend can ask it for as long as it lives.
  gpu::use(gpu::sparingBackend(gpu::glBackend(window), [window] { return window->hasLostPicture(); }));
  if (settings.window.visible) setSoundOutput(speakers());
  prepare(settings);
  boot(settings, game);

  // Made after the boot, so that the time booting took isn't part of the first frame.
  FrameTimer timer(settings.frameRate, pace);
  while (!device().quitting()) {
    WindowNews news = takeWindowEvents(*window);
    if (news.closed) break;
    if (news.hidden && settings.window.visible) rest(*window, timer);
    runFrame(timer.next());
    followTextArea(*window);
  }
  finish();
  setSoundOutput(nullptr);
  gpu::use(gpu::nullBackend());
  setDevice(nullptr);
  return game.exitCode;
}

}  // namespace engine
