#pragma once
#include "devtools/GMModel.h"
#include "ui/common.h"

namespace UI::View {

struct UINewGMPanel : GameView {
  Child<Button> BtnClose{this, "BtnClose"};
  Child<Node> Content{this, "Scroller/Viewport/Content"};
  Child<Node> InputCmd{this, "Scroller/Viewport/Content/InputCmd"};
  Child<Node> BtnsCmd{this, "Scroller/Viewport/Content/BtnsCmd"};
};

/// For a panel that scripts may make.
struct UIDebugPanel : GameView {
  Child<Node> PrintConfig{this, "PrintConfig"};
  Child<Node> ServerSelect{this, "ServerSelect"};
  Child<Button> BtnClear{this, "BtnClear"};
  Child<InputField> AccountInput{this, "AccountInput"};
  Child<Button> BtnAccountConn{this, "BtnAccountConn"};
};

}  // namespace UI::View

namespace Kiv::UI {

/// The GM console: buttons, switches and commands that change the account or the running client. Its entries
/// stand in GMCommands.cpp.
class NewGMPanel : public UI::View::UINewGMPanel {
 public:
  enum Command : int {
    CMD_DISPATCH_MISSION = 1,
    CMD_FINISH_MISSION = 2,
    CMD_ADD_RESOURCE = 3,
    CMD_ADD_GOODS = 4,
    CMD_ADD_EQUIPMENT = 5,
    CMD_ADD_ACCOUNT_LEVEL = 6,
    CMD_ADD_HERO_LEVEL = 7,
    CMD_UNLOCK_STAGE = 8,
    CMD_UNLOCK_ALL_STAGE = 9,
    CMD_SIMULATE_ERROR = 10,
    CMD_SEND_MAIL = 11,
    CMD_COUNT_MISSION = 12,
    CMD_FACEBOOK_UNBIND = 13,
    CMD_REGISTER_TIME = 14,
    CMD_OCC_LEVEL = 15,
    CMD_PVP_MATCH_UUID = 16,
    CMD_RESET_ACCOUNT = 17,
    CMD_SET_CHECK_DAY = 19,
    CMD_SET_GETNPC = 20,
    CMD_SET_PAGPDA_LEVEL = 21,
    CMD_CLAN_WEALTH = 22,
  };

  /// One entry of the console.
  struct ControllerData {
    enum Type : int { BUTTON_TYPE = 1, INPUT_TYPE = 2, TOGGLE_TYPE = 3, TEXT_TYPE = 4 };
    Type type;
    std::string btnTittle;

    Action<> btnCmdAct{};
    int imgIndex = 0;
    std::string pleaceHolder{};
    Action<const std::string&> inputCmdAct{};
    std::function<bool()> toggleGet{};
    std::function<void(bool)> toggleSet{};
    std::function<std::string()> getTips{};
    Action<InputField&> textCmd{};
  };

  Action<> onClose;
  Action<const std::string&> showMsg;
  Action<int, int, int, int, const std::string&> sendGMCmd;
  Action<NotifyId, const Ref<GMDataArg>&> oldInterface;
  Ref<MVCNotifier> notifiyer;

  void OnInitialize() override;
  void SendGMCmd(int cmd, int p1 = 0, int p2 = 0, int p3 = 0, const std::string& p4 = {});
  /// Reads "5,,3" over the defaults in `values`. False, and says why, when the text is blank or no such list.
  bool FormatParamters(const std::string& text, List<int>& values);

  // For scripts
  void CopyGuide(InputField& field);
  std::string GetNewbieGuideWeakParam();

 private:
  void Init();
  void listButtons();
  void listToggles();
  void listCopies();
  void listInputs();

  Ref<Node> nextCell();
  void addButton(const ControllerData& entry);
  void addToggle(const ControllerData& entry);
  void addRow(const ControllerData& entry);

  void GiveAllEquipment();
  void CompleteGuide(const std::string& text);
  void AddAccountLevel(const std::string& text);
  void AddHeroLevel(const std::string& text);
  void AddProficiencyLevel(const std::string& text);
  void TestCondition(const std::string& text);
  void TestJumpPoint(const std::string& text);
  void MatchOpponent(const std::string& text);
  void SetCheckInDays(const std::string& text);
  /// The numbers of the text become p1, p2 and p3.
  void sendNumbers(Command cmd, const std::string& text, List<int> values);
  void closeAndSend(Command cmd, const std::string& text);
  /// The whole text is p1; an empty one is 0.
  void sendWhole(Command cmd, const std::string& text);

  std::vector<ControllerData> cmds;
  Ref<Node> row_;  // of cells, that is being filled
  int cells_ = 0;
};

}  // namespace Kiv::UI
