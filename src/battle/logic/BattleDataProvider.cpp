/*
 * Stands between the logic of a battle and its playback. Moves go out as JSON through the
 * transporter; the answers come in through FormatAndStoreSyncMsg, become messages and wait in
 * luaCalcMsgs until NextState takes the next run of them. The serial links both ways: it is kept
 * from the latest batch, sent along with the next command, and shows whether a batch is a
 * repetition. The player's team comes from his account or, for the tower, from its model.
 */
#include "battle/logic/BattleDataProvider.h"

#include "battle/logic/Neighbours.h"
#include "core/AccountModel.h"
#include "core/GameContext.h"
#include "engine/core/class_tables.h"
#include "engine/data/records.h"
#include "framework/Framework.h"
#include "framework/GameSetting.h"

ENGINE_CLASS(Kiv::Battle3::BattleDisplayInfo, (),
             (battleType, sceneName, bgm, heroInfo, npcInfo, battleInitMsgs, cfgCutscene))
ENGINE_CLASS(Kiv::Battle3::DataProvider::BattleDataProvider, (),
             (displayInfo, battleId, roomId, hostCampId, rivalCampId, isRecoveryBattle, currentStateId,
              currentStateCalcSyncMsgs, battleLog))

namespace Kiv::Battle3::DataProvider {
namespace {

constexpr size_t mostMessages = 10'000;   // of a batch, far beyond what a turn brings
constexpr size_t mostUnplayed = 8 << 20;  // bytes

SyncMsgType typeOf(const JsonValue& element) { return SyncMsgType(read<int>(member(element, "type"))); }

void logTraffic(const char* what, const std::string& json) {
  if (GameSettingInstance::DevEnvironment) logInfo(what + json);
}

// After either of these the logic waits for a command, so storeRepeated need not ask for one
// again.
bool asksForMove(const Ref<L2cBaseMsg>& msg) {
  return msg->type == SyncMsgType::L2C_RequireInput || msg->type == SyncMsgType::L2C_Snapshot;
}

Ref<DAOGameAccount> playersAccount() {
  auto account = GameContext::Instance()->Account();
  return account ? account->GameAccount : nullptr;
}

}  // namespace

BattleDataProvider::BattleDataProvider(const Ref<IBattleDataTransporter>& transporter)
    : gameAccount(playersAccount()), dataTransporter(transporter) {
  dataTransporter->OnDataRecived = {this, &BattleDataProvider::FormatAndStoreSyncMsg};
}

void BattleDataProvider::CleanUp() {
  // The constructor of another provider on the same transporter takes the callback over. Closing
  // it after that would cut off the new owner.
  if (dataTransporter->OnDataRecived.owner() != this) return;
  dataTransporter->OnDataRecived = {};
  dataTransporter->Close();
}

// To the logic

void BattleDataProvider::SendPerformanceComplete(const PerformanceResult& result, Action<> onComplete) {
  std::string command = FormatPerformanceResult(result);
  logTraffic("[Battle Data Send 2 Lua]\n", command);
  dataTransporter->SendData(command, std::move(onComplete));
}

void BattleDataProvider::SendMessage(const std::string& msg, Action<> onComplete) {
  logTraffic("[Battle Data Send 2Lua]\n", msg);
  dataTransporter->SendData(msg, std::move(onComplete));
}

// The text is an array that ends with C2L_ProformanceFinish. A cast puts C2L_InputFinish before
// it, so two elements go out; None sends the finish alone. An unknown type is logged and gives an
// empty text.
std::string BattleDataProvider::FormatPerformanceResult(const PerformanceResult& result) const {
  using enum SyncMsgType;
  using Numbers = std::initializer_list<std::pair<const char*, int>>;
  auto element = [this](SyncMsgType type, Numbers numbers) {
    // The serial is text that came from outside and needs quotes and escapes; the other values are
    // plain numbers.
    std::string text =
        "{\"type\":" + std::to_string(int(type)) +
        ", \"serial\":" + writeJson(JsonValue(boost::json::string(calcSyncSerial)));
    for (auto [name, value] : numbers) text += format(", \"{0}\":{1}", name, value);
    return text + "}";
  };

  std::string input;
  switch (result.type) {
    case BattleInputType::None:
      break;
    case BattleInputType::Cast:
      input = element(
          C2L_InputFinish,
          {{"caster", result.caster},
           {"skill", result.skill},
           {"targetCamp", result.targetCamp},
           {"targetSlot", result.targetPos}});
      break;
    case BattleInputType::Skip:
    case BattleInputType::Error:
      input = element(C2L_InputSkip, {{"caster", result.caster}});
      break;
    case BattleInputType::GiveUp:
      input = element(C2L_InputSurrender, {{"camp", hostCampId}});
      break;
    default:
      logError(format("[PVE Battle Data Provider]未知的表演结束状态！{0}", nameOf(result.type)));
      return {};
  }
  return "[" + input + (input.empty() ? "" : ",") + element(C2L_ProformanceFinish, {}) + "]";
}

// From the logic

void BattleDataProvider::FormatAndStoreSyncMsg(const std::string& jsonString) {
  logTraffic("[Battle Data Recive]", jsonString);
  // Counts all that came since the queue was last found empty, even what has been played
  // meanwhile. After 5 MB another 4 MB exceed the limit of 8 and are dropped before parsing, so
  // the serial stays as it was.
  if (luaCalcMsgs.empty()) unplayed_ = 0;
  unplayed_ += jsonString.size();
  if (unplayed_ > mostUnplayed) return logError("the logic says more than anybody can watch");
  auto reply = parseJson(jsonString);
  if (reply && has(reply.value, "serial"))
    guard(this, "a batch of the battle", [&] { storeBatch(reply.value); });
  else if (reply && has(reply.value, "code"))
    guard(this, "an error of the battle", [&] { storeError(reply.value); });
  else
    logError("战斗消息未处理!");
}

void BattleDataProvider::storeError(const JsonValue& reply) {
  // An error of this kind bears no serial and leaves the current one alone. Its text is optional,
  // and its source keeps it apart from the errors of the scripts, which storeNew marks as Lua.
  auto error = NewMessage<SyncMsgException>(SyncMsgType::L2C_Exception, BattleStateId::Error);
  error->camp = hostCampId;
  error->code = read<int>(member(reply, "code"));
  if (auto text = find(reply, "data")) error->msg = textOf(*text);
  error->source = BattleErrorMsgSource::RoomServer;
  luaCalcMsgs.add(error);
}

/// A batch that cannot be read leaves the serial alone, so that it is new when it is sent again.
void BattleDataProvider::storeBatch(const JsonValue& batch) {
  std::string serial = textOf(member(batch, "serial"));
  const auto& elements = member(batch, "msgs").as_array();
  if (elements.size() > mostMessages)
    throw Failure(format("a batch of {0} messages is too large", elements.size()));
  // An empty or blank serial proves nothing, so such a batch counts as new each time.
  bool isRepeated = serial == calcSyncSerial && !trimmed(serial).empty();
  calcSyncSerial = serial;
  if (!isRepeated) OnNewBatch();
  auto store = isRepeated ? &BattleDataProvider::storeRepeated : &BattleDataProvider::storeNew;
  // Each message has its own guard: one that cannot be read does not cost the rest of the batch.
  for (const JsonValue& element : elements) guard(this, "a battle message", [&] { (this->*store)(element); });
}

void BattleDataProvider::storeNew(const JsonValue& element) {
  SyncMsgType type = typeOf(element);
  auto msg = FormatSyncMessage(type, element);
  if (!msg) msg = ReadMessage(type, element);
  if (!msg) return logDebug(format("a battle message of the unknown type {0} is passed over", int(type)));
  // The log belongs to no state and is kept out of the queue; a later one replaces it.
  if (auto log = msg.to<SyncMsgBattleLog>()) {
    battleLog = log;
    return;
  }
  if (auto error = msg.to<SyncMsgException>()) {
    error->state = BattleStateId::Error;
    error->source = BattleErrorMsgSource::Lua;
  }
  if (msg.is<SyncMsgSnapshot>()) {  // holds whatever the messages before it would have led to
    luaCalcMsgs.clear();
    msg->state = BattleStateId::RoundInput;
  }
  luaCalcMsgs.add(msg);
}

/// The logic heard nothing new, so only errors count, and a turn that still waits for its command.
void BattleDataProvider::storeRepeated(const JsonValue& element) {
  SyncMsgType type = typeOf(element);
  if (type == SyncMsgType::L2C_Exception) return storeNew(element);
  if (type != SyncMsgType::L2C_Snapshot) return;
  // The request may be in the state being played or still in the queue, so both are searched.
  if (currentStateCalcSyncMsgs.any(asksForMove) || luaCalcMsgs.any(asksForMove)) return;
  auto input = NewMessage<SyncMsgInput>(SyncMsgType::L2C_RequireInput, BattleStateId::RoundInput);
  // Only the actor is taken from the snapshot. Storing it whole would clear the messages that are
  // still to be played.
  input->caster = read<Ref<SyncMsgSnapshot>>(element)->intputActor;
  luaCalcMsgs.add(input);
}

bool BattleDataProvider::NextState() {
  currentStateCalcSyncMsgs.clear();
  if (luaCalcMsgs.empty()) {
    currentStateId = BattleStateId::None;
    return false;
  }
  currentStateId = luaCalcMsgs.first()->state;
  // Takes the leading messages of one state. With states A, A, B, A the index is 2: both A are
  // played now, then B, and the last A is a state of its own. A negative index means that all
  // share one state.
  int length = luaCalcMsgs.indexWhere([this](auto& msg) { return msg->state != currentStateId; });
  if (length < 0) length = luaCalcMsgs.size();
  currentStateCalcSyncMsgs = luaCalcMsgs.slice(0, length);
  luaCalcMsgs = luaCalcMsgs.slice(length);
  return true;
}

// The player's team

List<Ref<DAOBattlePos>> BattleDataProvider::GetBattleFormation(DeployType deployType) const {
  // Types other than these two and the tower get the pvePos team.
  if (deployType == DeployType::PVP_POS_TYPE_ATTACK) return gameAccount->pvpAttackPos;
  if (deployType == DeployType::PVP_POS_TYPE_GUARD) return gameAccount->pvpGuardPos;
  if (deployType != DeployType::PVE_CLIMB_TOWER) return gameAccount->pvePos;

  auto tower = Framework::Instance()->mvc->Find<IClimbingTowerModel>();
  if (!tower) return {};
  auto data = tower->ClimbingTowerData();
  return data->heroList.map([](const Ref<DAOPagodaHero>& hero) {
    auto position = make<DAOBattlePos>();
    position->slotIndex = hero->slotIndex;
    position->heroId = hero->id;
    position->roleType = hero->roleType;
    return position;
  });
}

List<Ref<DAOHero>> BattleDataProvider::GetBattleHero(DeployType deployType) const {
  List<Ref<DAOHero>> heroes;
  for (const Ref<DAOBattlePos>& position : GetBattleFormation(deployType)) {
    auto hero = FindFighter(position->roleType, position->heroId, gameAccount->heros, gameAccount->npcs);
    // A fighter who is not found is left out, so the list can be shorter than the formation and
    // its indexes are no slots.
    if (hero) heroes.add(hero);
  }
  return heroes;
}

}  // namespace Kiv::Battle3::DataProvider
