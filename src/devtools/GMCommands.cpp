// What the GM console offers. Its texts are for developers and are not translated.
#include "battle/logic/Neighbours.h"
#include "core/GameCondition.h"
#include "core/GameContext.h"
#include "devtools/GMController.h"
#include "devtools/NewGMPanel.h"
#include "engine/app/device.h"
#include "features/guide/NewbieGuideController.h"
#include "features/guide/NewbieGuideWeakModel.h"
#include "features/services/shared/ThirdSDK.h"
#include "framework/GameSetting.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/StoredIds.h"

namespace Kiv::UI {
namespace {

// allHeroes fills the hero's place when the text names no hero. A plain "5" in the hero level row
// thus sends 5 and -1.
constexpr int million = 1'000'000, allHeroes = -1;

Ref<Controllers::GMController> console() {
  return Framework::Instance()->mvc->Find<Controllers::GMController>();
}

std::string guestId() { return preferences().text(StoredIds::account); }
std::string deviceId() { return preferences().text(StoredIds::device); }

// Empty while there is no account or it has no GameAccount yet, since the copy row asks for this
// as soon as it is built.
std::string accountId() {
  auto account = GameContext::Instance()->Account();
  return account && account->GameAccount ? account->GameAccount->accountId : "";
}

std::string clanId() {
  auto clan = Framework::Instance()->mvc->Find<IClanModel>()->GetMyClanData();
  return clan ? clan->id : "";
}

// Without an SDK for push messages this is empty, so the copy row still appears, only with nothing
// in its field.
std::string pushToken() {
  auto messaging = NSThirdSDK::ThirdSDK::Instance()->GetSDK<NSThirdSDK::IPushMessage>();
  return messaging ? messaging->pushToken() : "";
}

}  // namespace

// Fills cmds once. The cells keep references to its entries, so a later push_back could move
// entries that cells still use. The order here is the order on screen, and buttons and switches
// share rows of three: the 14 buttons fill four rows and two cells, and the first switch takes the
// third cell of the fifth row.
void NewGMPanel::Init() {
  if (!cmds.empty()) return;
  listButtons();
  listToggles();
  listCopies();
  listInputs();
}

void NewGMPanel::listButtons() {
  // `run` is generic so that a lambda and a member function such as GiveAllEquipment can both be
  // bound to the panel.
  auto button = [this](const char* title, auto run, int picture = 0) {
    cmds.push_back({ControllerData::BUTTON_TYPE, title, {this, run}, picture});
  };
  // The inner lambda copies currency and amount, because it runs at a tap, long after this
  // function has returned.
  auto resource = [&](const char* title, Currency currency, int amount) {
    button(title, [=, this] { SendGMCmd(CMD_ADD_RESOURCE, int(currency), amount); });
  };
  // An index for the cell's picture. Other buttons keep 0 and switches use 0 and 1, so the reset
  // button looks like none of them.
  constexpr int red = 2;
  resource("金币 + 1M", Currency::COIN, million);
  resource("钻石 + 1M", Currency::GEM, million);
  resource("体力 + 1K", Currency::ENERGY, 1000);
  resource("木 + 1M", Currency::WOOD, million);
  resource("石 + 1M", Currency::STONE, million);
  resource("铁 + 1M", Currency::IRON, million);
  resource("竞技体力 + 1K", Currency::PVP_ENERGY, 1000);
  // The fixed text takes the same way as typed text: "999" becomes p1 = 999, and the "999,-1"
  // below becomes p1 = 999 and p2 = allHeroes.
  button("账号满级", [this] { AddAccountLevel("999"); });
  button("英雄满级", [this] { AddHeroLevel("999,-1"); });
  button("发全部装备", &NewGMPanel::GiveAllEquipment);
  button("解锁全部关卡", [this] { SendGMCmd(CMD_UNLOCK_ALL_STAGE); });
  button("FaceBook解绑", [this] { SendGMCmd(CMD_FACEBOOK_UNBIND); });
  button("工会钱 + 1M", [this] { SendGMCmd(CMD_CLAN_WEALTH, million); });
  // The three zeros only fill the way to p4, which carries the id as text. guestId() is read at
  // the tap, not when the list is made.
  button(
      "重置账号", [this] { SendGMCmd(CMD_RESET_ACCOUNT, 0, 0, 0, guestId()); }, red);
}

void NewGMPanel::listToggles() {
  using Switches = GameSettingInstance;
  // Plain function pointers, so the lambdas given here cannot capture. The two pointer types also
  // choose the overload: Switches::DebugBattle is passed twice, first as the getter and then as
  // the setter.
  auto toggle = [this](const char* title, bool (*get)(), void (*set)(bool)) {
    cmds.push_back(
        {.type = ControllerData::TOGGLE_TYPE, .btnTittle = title, .toggleGet = get, .toggleSet = set});
  };
  // clang-format off
  toggle("新手引导", [] { return !Switches::SkipNewbieGuide(); }, [](bool on) { Switches::SkipNewbieGuide(!on); });
  // The setting stores the skipping but the switch shows the guide, so both directions are
  // negated: [ON] means that the stored value is false.
  toggle("弱引导", [] { return !Switches::SkipNewbieGuideWeak(); }, [](bool on) { Switches::SkipNewbieGuideWeak(!on); });
  toggle("调试战斗", Switches::DebugBattle, Switches::DebugBattle);
  // The getter reads the engine's clock, so the label tells the real speed when the cell is drawn,
  // even if something other than this switch has changed it.
  toggle("4倍速", [] { return console()->IsFast(); }, [](bool on) { console()->IsFast(on); });
  toggle("打印网络日志", Switches::PrintNetworkLog, Switches::PrintNetworkLog);
  // clang-format on
}

void NewGMPanel::listCopies() {
  // `value` is called when the row is built, for the field, and again at the tap, for the
  // clipboard. The clipboard therefore gets the current value even if the field shows an older
  // one.
  auto copy =
      [this](const char* title, std::string (*value)(), const char* done, Case letters = Case::Ignore) {
        auto toClipboard = [=, this] {
          // Ids are copied in lower case, "AB12" as "ab12", unless the row asks for Case::Match.
          device().setClipboard(letters == Case::Match ? value() : lowerCase(value()));
          showMsg(done);
        };
        cmds.push_back(
            {.type = ControllerData::TEXT_TYPE,
             .btnTittle = title,
             .getTips = value,
             .textCmd = {this, toClipboard}});
      };
  // A push token is case-sensitive, so lower case would make it useless.
  copy("拷贝推送KEY", pushToken, "Firebase推送Token已经拷贝到剪切板", Case::Match);
  copy("拷贝UUID", guestId, "UUID已拷贝到剪切板");
  copy("拷贝设备ID", deviceId, "设备ID已拷贝到剪切板");
  copy("拷贝账号ID", accountId, "账号ID已拷贝到剪切板");
  copy("拷贝工会ID", clanId, "工会ID已拷贝到剪切板");
}

void NewGMPanel::listInputs() {
  using Typed = const std::string&;
  auto input = [this](const char* title, const char* hint, auto run) {
    cmds.push_back(
        {.type = ControllerData::INPUT_TYPE,
         .btnTittle = title,
         .pleaceHolder = hint,
         .inputCmdAct = {this, run}});
  };
  // The length of `defaults` decides how many numbers are read, and its values stand in for those
  // left out. Each tap passes a copy on, so what was typed before does not become the next
  // default.
  auto numbers = [this](Command cmd, List<int> defaults = {0}) {
    return [=, this](Typed text) { sendNumbers(cmd, text, defaults); };
  };
  auto closing = [this](Command cmd) { return [=, this](Typed text) { closeAndSend(cmd, text); }; };
  auto whole = [this](Command cmd) { return [=, this](Typed text) { sendWhole(cmd, text); }; };

  input("完成新手引导", "新手引导ID", &NewGMPanel::CompleteGuide);
  input("加账号等级", "等级", &NewGMPanel::AddAccountLevel);
  input("加英雄等级", "等级 [,第几个英雄(不填加全部)]", &NewGMPanel::AddHeroLevel);
  input("加熟练度等级", "等级 [,第几个英雄(不填加全部)]", &NewGMPanel::AddProficiencyLevel);
  input("加资源", "资源ID, 数量", numbers(CMD_ADD_RESOURCE, {0, 0}));
  input("发物品", "物品ID [,数量(1)] [,等级(1)]", numbers(CMD_ADD_GOODS, {0, 1, 0}));
  input("发装备", "装备ID", numbers(CMD_ADD_EQUIPMENT));
  input("发任务", "任务ID", numbers(CMD_DISPATCH_MISSION));
  input("完成任务", "任务ID", numbers(CMD_FINISH_MISSION));
  // "12" sends 12 and 99, while "12,5" sends 12 and 5.
  input("修改任务计数", "任务ID, 计数", numbers(CMD_COUNT_MISSION, {0, 99}));
  input("测试任务条件", "条件ID, P1, P2, P3, P4, 计数", &NewGMPanel::TestCondition);
  input("解锁关卡", "关卡ID", numbers(CMD_UNLOCK_STAGE));
  input("模拟服务器异常", "错误码", closing(CMD_SIMULATE_ERROR));
  input("测试跳转点", "跳转点ID", &NewGMPanel::TestJumpPoint);
  input("发邮件", "邮件ID", numbers(CMD_SEND_MAIL));
  input("改注册时间", "天数", closing(CMD_REGISTER_TIME));
  input("匹配指定对手", "对手UUID（只能在匹配界面用）", &NewGMPanel::MatchOpponent);
  input("签到", "签到了多少天", &NewGMPanel::SetCheckInDays);
  input("NPC获取", "需要获取的NPCid,不填发全部", whole(CMD_SET_GETNPC));
  input("设置爬塔层数", "填已完成的层数,不填发送的是0层", whole(CMD_SET_PAGPDA_LEVEL));
}

// For the server

void NewGMPanel::sendNumbers(Command cmd, const std::string& text, List<int> values) {
  // FormatParamters has already shown the reason when it fails, so nothing more is said here.
  if (!FormatParamters(text, values)) return;
  while (values.size() < 3) values.add(0);
  // The list has been padded to at least three, so these indexes exist even for a command with one
  // default: "5" over {0} sends 5, 0, 0.
  SendGMCmd(cmd, values[0], values[1], values[2]);
}

// The text is read before the panel closes, so a typing mistake leaves the console open with its
// message. Only a good number closes it and is sent.
void NewGMPanel::closeAndSend(Command cmd, const std::string& text) {
  List<int> values{0};
  if (!FormatParamters(text, values)) return;
  onClose();
  SendGMCmd(cmd, values[0]);
}

void NewGMPanel::sendWhole(Command cmd, const std::string& text) {
  // The condition asks whether there is a number, not whether it differs from 0, so an empty text
  // does send 0. Text that is no number sends nothing.
  if (Opt<int> number = text.empty() ? 0 : parseNumber(text)) SendGMCmd(cmd, *number);
}

// Takes the older way: the wish goes out as a C2S_GM notification, which GMModel turns into a
// form. The other server commands here go through SendGMCmd.
void NewGMPanel::GiveAllEquipment() {
  auto wish = make<GMDataArg>();
  wish->Type = GMDataType::ALL_EQUIPMENTS;
  wish->accountId = accountId();
  oldInterface(GameNotifyIds::C2S_GM, wish);
}

void NewGMPanel::AddAccountLevel(const std::string& text) { sendNumbers(CMD_ADD_ACCOUNT_LEVEL, text, {0}); }

void NewGMPanel::AddHeroLevel(const std::string& text) {
  // "10" sends 10 and -1 for all heroes, and "10,3" sends 10 for hero 3.
  sendNumbers(CMD_ADD_HERO_LEVEL, text, {0, allHeroes});
}

/// Here the server wants the hero first.
void NewGMPanel::AddProficiencyLevel(const std::string& text) {
  List<int> values{0, allHeroes};
  // The typed order stays level, then hero, as for AddHeroLevel, and is only swapped here: "5,2"
  // sends p1 = 2 and p2 = 5, and "5" sends -1 and 5.
  if (FormatParamters(text, values)) SendGMCmd(CMD_OCC_LEVEL, values[1], values[0]);
}

void NewGMPanel::SetCheckInDays(const std::string& text) {
  Opt<int> days = parseNumber(text);
  if (!days) return;
  // Zero days is a valid number but no useful count, so it gets a hint instead of a request.
  if (*days == 0) return showMsg("请填写整数（签到了多少天）！");
  SendGMCmd(CMD_SET_CHECK_DAY, *days);
}

void NewGMPanel::MatchOpponent(const std::string& text) {
  if (text.empty()) return showMsg("别乱点，玩儿坏了要赔的~");
  // This raises a notification within the client instead of calling SendGMCmd. The id is trimmed
  // and put in lower case, which is also how the UUID row copies it.
  notifiyer->SendNotify(GameNotifyIds::GM_PVP_MATCH_UUID, CMD_PVP_MATCH_UUID, lowerCase(trimmed(text)));
  onClose();
}

// For this client alone

void NewGMPanel::CompleteGuide(const std::string& text) {
  List<int> values{0};
  if (FormatParamters(text, values)) mvc->Find<NewbieGuideController>()->GMComplete(values[0]);
}

void NewGMPanel::TestCondition(const std::string& text) {
  // In order: the condition, its four parameters and the count. "7,3" tests condition 7 with 3, 0,
  // 0, 0 and a count of 0.
  List<int> values{0, 0, 0, 0, 0, 0};
  if (!FormatParamters(text, values)) return;
  int count = values[5];
  bool isMet = mvc->Find<GameCondition>()->IsConditonMeet(
      MissionTarget(values[0]), values[1], values[2], values[3], values[4], count);
  // The count is shown as it stands after the check.
  showMsg(format(isMet ? "校验通过 ： {0}" : "校验失败 ： {0}", count));
}

void NewGMPanel::TestJumpPoint(const std::string& text) {
  List<int> values{0};
  if (!FormatParamters(text, values)) return;
  // Checked before closing, so an unknown id leaves the console open. A known one closes it first,
  // and then the jump is announced.
  if (!GameConfigMgr::Instance()->jumpPoint().has(values[0])) return showMsg("跳转点不存在");
  onClose();
  notifiyer->SendNotify(GameNotifyIds::JUMP_2_UI, values[0]);
}

void NewGMPanel::CopyGuide(InputField& field) {
  field.setText(mvc->Find<NewbieGuideController>()->GetNewbieInfo());
  // Taken back from the field, so the clipboard holds just what the field shows.
  device().setClipboard(field.text());
}

std::string NewGMPanel::GetNewbieGuideWeakParam() {
  return mvc->Find<NewbieGuideWeakModel>()->GetDebugInfo();
}

}  // namespace Kiv::UI
