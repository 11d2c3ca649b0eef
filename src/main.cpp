/*
 * Turns the command line into options, sets up the shared launch options and runs the engine with
 * a client built from them. Options are read first, then the build's environment is set, because
 * the log level depends on it; only then is the client made and run. The client opens the content
 * when it boots and, if a goal was given, starts a walkthrough that ends the program with 0 or 1.
 * Whatever is thrown on the way to main is printed and ends it with 2.
 */
#include <cstdio>
#include <fstream>

#include "engine/app.h"
#include "framework/GameSetting.h"
#include "startup/launch/Content.h"
#include "startup/Walkthrough.h"

namespace {

using Kiv::Startup::Walkthrough;

// Also the text of the exception for a command line that cannot be understood, so main prints it
// to stderr.
const char* help = R"(Usage: client [OPTION...]
  --project FILE      the project file with the content beside it (game.json)
  --saved FOLDER      keep saved files there
  --server URL        the base address of the web config, in place of the one in the content
  --tracking URL      where tracking events go, in place of the address in the content
  --developer         choose server and account at the start (developer builds only)
  --keys FILE         keys and salt for servers that want enciphered requests
  --size WxH          of the window
  --headless          without a window; with --until as fast as it goes
  --until login|home  go there alone, then quit; the exit status tells whether it went well
  --until battle      go into the first battle instead, up to its first turn
  --screenshot FILE   save a picture at the end
  --verbose           print the whole log, not only what has gone wrong
)";

struct Options {
  std::string project = "game.json", saved, server, tracking, keys, size, screenshot;
  // Empty in ordinary play; a goal also affects logging, server choice and pace.
  std::optional<Walkthrough::Goal> until;
  bool headless = false, developer = false, verbose = false;
};

// Reads in binary and through a stream buffer iterator, so line ends and blanks arrive unchanged.
// A file that cannot be opened throws, but an empty one gives an empty string.
std::string textOf(const std::string& file) {
  std::ifstream stream(file, std::ios::binary);
  if (!stream) throw std::invalid_argument("cannot read " + file);
  return {std::istreambuf_iterator<char>(stream), {}};
}

Options readOptions(int count, char** words) {
  Options options;
  // Both tables point into the local options, so a match writes straight to its field. A new
  // option of either sort needs only a field and a row here.
  const std::pair<std::string_view, std::string*> texts[] = {
      {"--project", &options.project},      {"--saved", &options.saved}, {"--server", &options.server},
      {"--tracking", &options.tracking},    {"--keys", &options.keys},   {"--size", &options.size},
      {"--screenshot", &options.screenshot}};
  const std::pair<std::string_view, bool*> flags[] = {
      {"--headless", &options.headless},
      {"--developer", &options.developer},
      {"--verbose", &options.verbose}};
  auto nameIn = [](const auto& option) { return option.first; };
  for (int i = 1; i < count; ++i) {
    std::string_view name = words[i];
    // Flags are looked up first because they take no value: one may stand last, where any other
    // word fails the check below.
    if (auto flag = std::ranges::find(flags, name, nameIn); flag != std::end(flags)) {
      *flag->second = true;
      continue;
    }
    if (i + 1 == count) throw std::invalid_argument(help);
    // Takes the next word whatever it looks like: after "--saved --verbose" the folder is
    // "--verbose" and the flag stays off. When an option is repeated, the last one wins.
    std::string value = words[++i];
    auto text = std::ranges::find(texts, name, nameIn);
    if (text != std::end(texts))
      *text->second = value;
    else if (name == "--until" && value == "login")
      options.until = Walkthrough::Goal::Login;
    else if (name == "--until" && value == "home")
      options.until = Walkthrough::Goal::Home;
    else if (name == "--until" && value == "battle")
      options.until = Walkthrough::Goal::Battle;
    else
      throw std::invalid_argument(help);
  }
  return options;
}

engine::Settings settingsFor(const Options& options) {
  engine::Settings settings = engine::readSettings(options.project);
  // Without --saved the folder from the project file stays.
  if (!options.saved.empty()) settings.saved = options.saved;
  settings.window.visible = !options.headless;
  // Both numbers must be read: "1280x720" gives 2 and passes, "1280" gives 1 and ends in the help
  // text. Without --size the window keeps the size of the project file.
  if (!options.size.empty() &&
      std::sscanf(options.size.c_str(), "%dx%d", &settings.window.width, &settings.window.height) != 2)
    throw std::invalid_argument(help);
  return settings;
}

/// A good session prints nothing. Players hear of errors only, developers and checks of warnings too.
engine::LogLevel lowestLogged(const Options& options) {
  if (options.verbose) return engine::LogLevel::Debug;
  // Reads DevEnvironment, so setUpEnvironment must have run before; otherwise a developer build
  // would be taken for a player's and log errors only.
  bool isWatched = Kiv::Game::GameSettingInstance::DevEnvironment || options.until;
  return isWatched ? engine::LogLevel::Warning : engine::LogLevel::Error;
}

/// A client that plays alone has nobody to choose its server.
void setUpEnvironment(const Options& options) {
#ifdef DEVELOPER_BUILD
  Kiv::Game::GameSettingInstance::DevEnvironment = true;
  // A goal outweighs --developer: with both given, nobody is asked for a server.
  Kiv::Game::GameSettingInstance::SelectServerManually = options.developer && !options.until;
#else
  if (options.developer) throw std::invalid_argument("this client was built without the developer tools");
#endif
}

/// Everything begins with the components of the first scene.
class Client : public engine::Game {
 public:
  explicit Client(const Options& options) : options_(options) {}

  void boot() override {
    // The catalogue is filled before the walkthrough below is made.
    engine::catalogue().initialise(GameLaunch::ContentOf(""));
    engine::catalogue().spares().setRoom(16 << 20);
    if (options_.headless)
      engine::stage(engine::Stage::Draw).clear();  // nobody looks until the picture is taken
    // Without a goal, booting ends here and the session goes on until something else ends it.
    if (!options_.until) return;
    engine::make<Walkthrough>(
        *options_.until, options_.screenshot,
        engine::Action<bool>{
            this, [this](bool arrived) {
              // 1 means the goal was missed, which keeps it apart from the 2 that main returns for
              // an exception.
              exitCode = arrived ? 0 : 1;
              engine::device().quit();
            }});
  }

 private:
  Options options_;
};

}  // namespace

int main(int count, char** words) {
  try {
    Options options = readOptions(count, words);
    auto& launch = GameLaunch::LaunchOptions::Current();
    setUpEnvironment(options);
    launch.lowestLogged = lowestLogged(options);
    engine::setLogThreshold(launch.lowestLogged);
    // Cuts slashes off the end: for "host//" the last other character is at 3, so 4 characters
    // stay. When there is none, npos + 1 wraps to 0 and the result is empty.
    launch.server = options.server.substr(0, options.server.find_last_not_of('/') + 1);
    launch.tracking = options.tracking;
    if (!options.keys.empty()) launch.keys = textOf(options.keys);
    // An empty goal compares unequal, so this is true for --until login alone.
    launch.asksWhoPlays = options.until == Walkthrough::Goal::Login;
    auto client = engine::make<Client>(options);
    // Hurried needs both: a headless client without a goal still keeps the steady pace.
    return engine::run(
        settingsFor(options), *client,
        options.headless && options.until ? engine::Pace::Hurried : engine::Pace::Steady);
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 2;
  }
}
