#include "tests/support/client/ClientTest.h"

#include <unistd.h>

#include "config/Lookup.h"
#include "core/AccountModel.h"
#include "core/AppConfig.h"
#include "engine/script/tree.h"
#include "features/home/BuildingController.h"
#include "features/home/HomePopMenu.h"
#include "framework/GameSetting.h"
#include "tests/support/client/PastTheOpening.h"
#include "tests/support/client/Reach.h"
#include "tests/support/client/RoomLines.h"

using namespace engine;

namespace {

std::string nameOfRequest(int protocol) {
  return protocol < 0 ? format("p={0}", protocol) : format("p={0:D5}", protocol);
}

/// Keys are the only texts with an underscore inside a word. What players type is shown plain.
bool looksRaw(const std::string& text) {
  for (size_t at = 1; at + 1 < text.size(); ++at)
    if (text[at] == '_' && isalnum(uint8_t(text[at - 1])) && isalnum(uint8_t(text[at + 1]))) return true;
  return false;
}

std::vector<Text*> shownTexts() {
  std::vector<Text*> texts;
  for (Component* component : allComponents())
    if (component && component->running())
      if (auto* text = dynamic_cast<Text*>(component)) texts.push_back(text);
  return texts;
}

void forgetWhatTheLaunchSet() {
  Kiv::Game::AppConfig::SetInstance({});
  Kiv::Game::GameSetting::SetInstance({});
  Kiv::Config::LoadedTables::use({});
  UIComponentExtensions::gray = {};
  TreeFiles::install({});
  setTheme({});
}

/// Made at their first use and kept to the end of the program: defaults, empty records, the letters' texture.
const std::map<std::string, int> keptForGood = {
    {"engine.AlphaTexture", 1},
    {"engine.Catalogue", 1},
    {"engine.Font", 3},
    {"engine.Material", 1},
    {"engine.Texture", 1},
    {"engine.Theme", 1},
    {"Kiv.Config.GameConfigNew", 1},
    {"Kiv.Config.LoadedTables", 1},
    {"Kiv.Game.GameSetting", 1},
    {"Kiv.Model.Dao.DAOGameAccount", 1},
    {"Kiv.Model.Dao.GameAccountDayFlags", 1},
    {"Kiv.Model.Dao.GameAccountFlags", 1},
};

}  // namespace

ClientTest::ClientTest() {
  static int count = 0;
  saved_ = std::filesystem::temp_directory_path() / format("client-{0}-{1}", getpid(), count++);
  world_ = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "demo/world";
  world.clock = [this] { return app ? utcNow() : utc_; };
  GameLaunch::LaunchOptions::Current() = {.server = "http://demo/config"};
  answerRequests([this](const WebRequest& request) { return answer(request); });
  serveRoomsBy(&protocol_);
  seedRandom(1);
  forget();

  setLogEcho(getenv("LOG") != nullptr);
  listening_ = listenToLog([this](LogLevel level, const std::string& text, const std::string&) {
    if (level >= LogLevel::Warning) complain(text);
  });
  Object::trackObjects(true);
}

ClientTest::~ClientTest() {
  quit();
  answerRequests({});
  serveRoomsBy(nullptr);
  catalogue().initialise({});
  setDevice(nullptr);
  std::filesystem::remove_all(saved_);
  if (!HasFailure()) lookForLeftovers();
  Object::trackObjects(false);
  for (const std::string& complaint : complaints_) ADD_FAILURE() << complaint;
}

// Strictness

void ClientTest::complain(const std::string& text) {
  if (!expected_.any([&](const std::string& part) { return text.find(part) != text.npos; }))
    complaints_.insert(text);
}

void ClientTest::lookForRawKeys() {
  for (Text* label : shownTexts())
    if (!label->plain() && looksRaw(label->Text::text()))
      complain("the key \"" + label->Text::text() + "\" shows at " + label->node().path());
}

void ClientTest::lookForLeftovers() {
  for (auto& [name, count] : Object::living())
    if (auto kept = keptForGood.find(name); kept == keptForGood.end() || count > kept->second)
      complaints_.insert(format("{0} of {1} outlive the client", count, name));
}

// Starting and ending

void ClientTest::launch() {
  quit();
  app = std::make_unique<TestApp>(1334, 750, utc_);
  phone = std::make_unique<NullDevice>();
  setDevice(phone.get());
  phone->chosenLanguage = deviceLanguage;
  prepareScreen();
  setFolders(saved_.string(), (world_ / "content").string());
  setLayerNames(
      {{"UI", 5},
       {"Avatar", 8},
       {"Field", 9},
       {"Model", 10},
       {"Build", 11},
       {"Effect", 12},
       {"Drama", 24},
       {"Grave", 27}});
  catalogue().initialise(GameLaunch::ContentOf(""));
  loadScene("Scene/Launch");
  if (!world.makesNewcomers) keepTheOpeningAway();
}

void ClientTest::quit() {
  if (!app) return;
  if (auto typing = InputField::focused()) {
    typing->endEdit();
    app->frame(2);  // it may have asked the server
  }
  waitForWorkers();
  quitComponents();
  preferences().save();
  utc_ = utcNow();
  app.reset();
  resetLoop();
  LumoSDK::Utils::ForgetSingletons();
  forgetWhatTheLaunchSet();
}

void ClientTest::forget() {
  quit();
  preferences().removeAll();
  std::filesystem::remove_all(saved_);
}

Ref<Button> ClientTest::loginButton() {
  auto login = view<Kiv::UI::LoginPanel>();
  if (!login || view<Kiv::UI::AnnouncementPanel>()) return {};
  if (login->BtnGuestLogin->running()) return login->BtnGuestLogin;
  return login->BtnContinue->running() ? Ref<Button>(login->BtnContinue) : nullptr;
}

bool ClientTest::playToHome() {
  auto tapIfItCan = [this](const Ref<Button>& button) {
    if (auto at = button ? placeToTouch(button->node()) : Opt<Vec2>()) app->tap(*at);
  };
  return until([&] {
    if (auto news = view<Kiv::UI::AnnouncementPanel>()) tapIfItCan(news->BtnClose);
    tapIfItCan(loginButton());
    auto scenes = Scenes::Instance();
    return scenes && scenes->IsLoadingComplete && scenes->CurrentScene.is<Kiv::Scenes::HomeScene>();
  });
}

void ClientTest::playAsVeteran() {
  world.makesVeterans = true;
  launch();
  if (!playToHome()) throw Failure("the veteran did not come home");
  wait(1.5);
}

// Time

bool ClientTest::until(const std::function<bool()>& condition, double seconds) {
  bool happened = app->until(condition, seconds);
  lookForRawKeys();
  return happened;
}

void ClientTest::wait(double seconds) {
  until([] { return false; }, seconds);
}

void ClientTest::sleepFor(double seconds) {
  if (!app) {
    utc_ += int64_t(seconds * 1000);
    return;
  }
  pauseComponents();
  app->time.sleep(seconds);
  resumeComponents();
  wait();
}

// Looking

Ref<LumoSDK::Mvc::MVCContext> ClientTest::mvc() { return LumoSDK::Core::Framework::Instance()->mvc; }

bool ClientTest::sees(std::string_view part, double seconds) {
  auto hasIt = [&](Text* label) { return label->Text::text().find(part) != std::string::npos; };
  return until([&] { return std::ranges::any_of(shownTexts(), hasIt); }, seconds);
}

// A finger

Vec2 ClientTest::reach(const Node& wanted) {
  Ref<Node> node(const_cast<Node*>(&wanted));
  std::string path = node->path();
  Opt<Vec2> at;
  auto canTouch = [&] {
    if (!node) throw Failure(path + " went before it could be touched");
    at = placeToTouch(*node);
    if (!at) scrollTo(*node);
    if (!at && isIn<Kiv::Scenes::HomeScene>()) panTo(*node);
    return bool(at);
  };
  if (!until(canTouch, 8)) throw Failure("no finger reaches " + path + ": " + whatHinders(*node));
  return *at;
}

/// Drags the island, where it shows, so that what stands on it comes towards the middle.
void ClientTest::panTo(const Node& node) {
  Vec2 screen = gpu::backend().screenSize();
  auto at = middleOf(node);
  if (!at || gate().closed() || !node.activeInTree()) return;
  Vec2 way = glm::clamp(screen * 0.5f - *at, -screen * 0.25f, screen * 0.25f);
  for (float x : {0.5f, 0.4f, 0.6f}) {
    Vec2 grip = screen * Vec2(x, 0.5f);
    if (auto hits = hitsAt(grip); hits.empty() || !hits[0].widget) return drag(grip, grip + way);
  }
}

void ClientTest::tapBuilding(Kiv::BUILD_CATEGORY kind) {
  auto building = [&] {
    return mvc()->Find<Kiv::Controllers::BuildingController>()->FindBuildScript(int(kind));
  };
  until([&] { return building() && building()->IsReady(); });
  tap(building());
}

void ClientTest::choose(Kiv::UI::HomePopMenuId entry) {
  auto buttons = waitFor<Kiv::UI::HomePopMenu>()->Buttons();
  auto button = buttons.find([&](const auto& each) { return each->ID() == entry; });
  if (!button || !button->node().active()) throw Failure("the menu does not offer " + nameOf(entry));
  tap(button->Bg);
}

void ClientTest::tap(Vec2 pixels) {
  until([] { return !gate().closed(); });  // views may still be on their way
  app->tap(pixels);
  wait(0.1);
}

void ClientTest::tapText(std::string_view text) {
  Opt<Vec2> at;
  auto canTouch = [&](Text* label) {
    return label->Text::text() == text && (at = placeToTouch(label->node()));
  };
  if (!until([&] { return std::ranges::any_of(shownTexts(), canTouch); }, 8))
    throw Failure("no finger reaches the text \"" + std::string(text) + "\"");
  tap(*at);
}

void ClientTest::drag(Vec2 from, Vec2 to) {
  constexpr int steps = 6;
  app->press(from);
  for (int step = 1; step <= steps; ++step) app->move(from + (to - from) * (float(step) / steps));
  app->release(to);
  wait(0.1);
}

void ClientTest::type(InputField& field, const std::string& text) {
  field.setText({});
  tap(field);
  app->type(text);
}

// The server

void ClientTest::breakAt(const std::string& place, WebAnswer answer) { broken_ = {place, std::move(answer)}; }

void ClientTest::refuse(int protocol, int code) {
  breakAt(nameOfRequest(protocol),
          {.status = 200, .body = "{\"code\":" + std::to_string(code) + R"(,"data":null})"});
}

void ClientTest::leaveUnanswered(int protocol) {
  expectComplaint("no answer");
  breakAt(nameOfRequest(protocol), {.error = "no answer"});
}

int ClientTest::timesAsked(int protocol) const {
  return int(std::ranges::count(asked, nameOfRequest(protocol)));
}

demo::Account& ClientTest::onServer() {
  return world.accounts().at(mvc()->Find<Kiv::Models::AccountModel>()->GameAccount->uuid);
}

std::string ClientTest::header(const WebRequest& request, std::string_view name) {
  for (const auto& [key, value] : request.headers)
    if (key == name) return value;
  return {};
}

WebAnswer ClientTest::answer(const WebRequest& request) {
  std::string path = request.url.substr(std::string("http://demo/").size());
  std::string name = request.method == "GET" ? path : "p=" + header(request, "p");
  asked.add(name);
  if (broken_ && name.find(broken_->place) != name.npos) return broken_->answer;
  if (request.method == "GET") return page(path.substr(0, path.find('?')));
  auto headers = [&](std::string_view wanted) { return header(request, wanted); };
  auto reply = protocol_.answer({path, request.contentType, request.body, headers});
  return {.status = reply.status, .headers = {{"kiv_token", reply.token}}, .body = reply.body};
}

WebAnswer ClientTest::page(std::string path) {
  if (path == "encrypt") return {.status = 200, .body = "0"};
  if (path.starts_with("content/")) {
    auto bytes = Folder((world_ / "news").string()).read(path.substr(8));
    return bytes ? WebAnswer{.status = 200, .body = *bytes} : WebAnswer{.status = 404};
  }
  auto page = demo::registry().pages.find(path);
  if (page == demo::registry().pages.end()) return {.status = 404};
  return {.status = 200, .body = local(page->second(world, 80))};
}

/// The game server stands at the same address; so does newer content, for tests that want it.
std::string ClientTest::local(std::string config) const {
  auto replace = [&](const std::string& from, const std::string& to) {
    for (size_t at = config.find(from); at != config.npos; at = config.find(from, at + to.size()))
      config.replace(at, from.size(), to);
  };
  replace(R"("host":"127.0.0.1","port":80)", R"("host":"demo","port":0)");
  if (offersContent) replace(R"("contentUrl":"")", R"("contentUrl":"http://demo/content")");
  if (!resources.empty()) replace(R"("verRes":"1.0.0")", R"("verRes":")" + resources + '"');
  if (!version.empty()) replace(R"("verApp":"1.0.0")", R"("verApp":")" + version + '"');
  return config;
}
