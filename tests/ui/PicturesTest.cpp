// Pages for people to look at, in build/pictures: what a player meets everywhere.
#include "core/IFunctionLocks.h"
#include "core/UtilTools.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyArgs.h"
#include "framework/messages/NotifyHelper.h"
#include "tests/support/ui/DrawnUiTest.h"
#include "ui/cells/CommonSelectBox.h"
#include "ui/cells/CommonSimpleBox.h"
#include "ui/dialogs/Ask.h"
#include "ui/dialogs/CommonConfirmDialogController.h"
#include "ui/dialogs/CommRewardShowcase.h"
#include "ui/dialogs/CommTips.h"
#include "ui/dialogs/PopupMsgController.h"
#include "ui/dialogs/Popups.h"
#include "ui/dialogs/ScreenLockerController.h"

namespace Kiv::UI {
namespace {

using Device = std::pair<const char*, Vec2>;

// Runs each test once per device: the second half of the parameter sizes the screen before the
// body of the constructor runs, the first half ends up in the name of the picture. A test calls
// take() for each state it wants to show and save() at the end, because save() reads the size of
// the page from shots[0] and so needs at least one shot.
struct PicturesTest : DrawnUiTest, public testing::WithParamInterface<Device> {
  PicturesTest() : DrawnUiTest(GetParam().second) {
    auto place = filling(*manager->sceneLayer, "Background");
    if (auto meadow = load<Sprite>("Background/meadow")) place->add<Image>()->setSprite(meadow);
    settle();
  }

  // Settles until the loading is done, so that callers get the result itself and can build from it
  // in the same step.
  template <class T>
  Ref<T> load(const std::string& address) {
    auto loading = catalogue().load<T>(address);
    settle([&] { return loading.done(); });
    return loading.result();
  }
  void take() {
    settle();
    clock.frames(10);
    shots.push_back(draw());
  }
  /// All that were taken, side by side.
  void save(const std::string& name) {
    int width = shots[0].width, height = shots[0].height;
    // Wide shots stand two in a row, others four, and the division rounds up: eight phone shots
    // give (8 + 3) / 4 = 2 rows, five give 2 with a single shot in the second.
    int columns = width > height ? 2 : 4, rows = (int(shots.size()) + columns - 1) / columns;
    // Narrows the page when there are fewer shots than columns, as with the single one of the
    // cells. The rows are counted before, but come to 1 either way.
    columns = std::min(columns, int(shots.size()));
    Bitmap page(width * columns, height * rows);
    // The row is counted backwards, so that the first shots get the largest y: of five phone shots
    // the last one lands in block 0 and the others in block 1. Each shot has to be as large as
    // shots[0], since the copy takes width * 4 bytes a line.
    for (size_t i = 0; i < shots.size(); ++i)
      for (int y = 0; y < height; ++y)
        memcpy(page.at(int(i) % columns * width, (rows - 1 - int(i) / columns) * height + y),
               shots[i].at(0, y), size_t(width) * 4);
    savePicture(name + " " + GetParam().first, page);
  }
  // Takes whatever view is found first, since the condition accepts all of them, and settles
  // before it looks again, so that a view on its way out is not found twice. It ends only when
  // none is left.
  void closeAll() {
    while (auto view = manager->FindView([](const MVCViewBase&) { return true; })) {
      manager->CloseView(view);
      settle();
    }
  }

  std::vector<Bitmap> shots;
};
INSTANTIATE_TEST_SUITE_P(
    Devices, PicturesTest, testing::Values(Device("wide", {1280, 720}), Device("phone", {720, 1280})),
    [](const auto& info) { return std::string(info.param.first); });

constexpr const char* longText =
    "The storm has taken the bridge to the second island. Your heroes can wait here until the carpenters are "
    "done, or walk around the lake, which takes the whole night and most of their food.";

TEST_P(PicturesTest, Dialogs) {
  add<CommonConfirmDialogController>();
  add<PopupMsgController>();
  auto locker = add<ScreenLockerController>();
  // Startup has to be through before the lock at the end of this test, or there would be no layout
  // for its mask and text.
  start(locker->Startup(), Keep{locker});
  settle();

  Ask::Confirm("Leave the battle?", {}, {});
  take();
  closeAll();
  auto message = make<ConfirmMessage>();
  message->type = ShowDialogType::CONFIRM;
  message->msg = longText;
  message->tips = "It costs nothing to wait.";
  message->yes = "TEXT_CONFIRM";
  NotifyHelper::Send(GameNotifyIds::SHOW_CONFIRM_DIALOG, message);
  take();
  closeAll();
  Ask::Pay(ShowDialogMoudle::BuildingSpeed, "Finish the tower at once?", Currency::GEM, 1250, {});
  take();
  closeAll();
  NotifyHelper::Send(GameNotifyIds::SHOW_NET_ERROR_QUIT, "The server does not answer.");
  take();
  closeAll();
  Ask::Tell("Your bag is full.");
  take();
  closeAll();
  Ask::Tell(longText);
  take();
  closeAll();
  auto question = make<PopupOkCancelNotifyArg>();
  question->sTips = "Sell three swords for 1,200 gold?";
  messages().Send(GameNotifyIds::SHOW_POPUP_OKCANCEL_MSG, question);
  take();
  closeAll();
  messages().Send(GameNotifyIds::SCENE_LOCK, true);
  // The locker explains itself only about a second after the lock, so 1.7 seconds bring its text
  // into the picture as well.
  clock.advance(1.7);
  take();
  save("dialogs");
}

// Gives the same answer for whatever function is asked about, locked and not new, and takes no
// note of an unlocking, so the look of the cells does not depend on an account.
struct AllLocked : MVCModel, IFunctionLocks {
  bool IsFunctionLocked(FunctionID) const override { return true; }
  bool IsFunctionNew(FunctionID) const override { return false; }
  void MarkFunctionUnLocked(const List<FunctionID>&) override {}
};

/// Every cell in every state, with a caption below.
TEST_P(PicturesTest, Cells) {
  openTables();
  add<AllLocked>();  // there is no account to pay with
  auto host = make<MVCViewBase>();
  host->SetRoot(filling(*manager->panelLayer, "Host"));
  filling(host->node(), "Ground")->add<Image>()->setColor(theme().screen);
  auto page = filling(host->node(), "Page", Vec4(6));
  auto grid = page->add<GridGroup>();
  bool tall = GetParam().second.y > GetParam().second.x;
  grid->cellSize = {176, 184};
  grid->align = Align::Center;

  // Adds one slot to the grid and returns the node for the cell. Of the 184 units of height the
  // caption keeps 184 - 162 = 22 at the lower edge and the stand 184 - 68 - 4 = 112 above it.
  auto place = [&](const std::string& caption) {
    auto slot = Node::create("Slot", page.get());
    Rect::of(*slot);
    auto& label = addText(*filling(*slot, "Caption", {0, 0, 0, 162}), caption);
    label.setAlign(Align::Center);
    label.setShrinks(true);
    label.setFontSize(18);
    label.setColor(theme().softText);
    auto stand = filling(*slot, "Stand", {0, 68, 0, 4});
    return stand;
  };
  auto layoutOf = [&](const std::string& address) { return load<Template>(address); };
  auto box = layoutOf("UI/Common/CommonItemBox"), reward = layoutOf("UI/Common/CommonRewardItemBox"),
       simple = layoutOf(CommonSimpleBox::LayoutPath), judge = layoutOf(CommonJudgeNumItem::LayoutPath),
       select = layoutOf("UI/Combine/CommonSelectBox"), config = layoutOf("UI/Common/CommonConfigItem");
  auto tables = GameConfigMgr::Instance();
  auto shown = [&]<class Cell>(const Ref<Cell>& cell, const Value& value) {
    // Through the base class SetData and Refresh can be called with a plain Value, even where a
    // cell has functions of the same name that hide them.
    MVCViewBase& view = *cell;
    view.SetData(value);
    view.Refresh();
    return cell;
  };
  auto item = [&](const char* caption, const Value& value) {
    return shown(host->InstantiateViewComponent<CommonItemBox>(box, place(caption)), value);
  };
  auto prize = [&](const char* caption, const Value& value) {
    return shown(host->InstantiateViewComponent<CommonRewardItemBox>(reward, place(caption)), value);
  };
  auto stack = make<DAOItem>();
  stack->configId = 11112;
  stack->amount = 12340;
  stack->IsNew = true;
  const auto& pieces = tables->GetEquipments();
  auto piece = [&](int row, int enhanced) {
    auto equip = make<DAOEquipment>();
    // The row wraps around, so any number from 0 up finds a piece as long as the table is not
    // empty: in a table of 12 rows, row 30 is row 6.
    equip->configId = pieces.at(row % pieces.size()).value->id;
    equip->enhanceLevel = enhanced;
    return equip;
  };
  auto worn = piece(5, 12);
  worn->forEquip = true;

  item("item, new", stack);
  item("equipment, worn", worn);
  item("improvable", piece(9, 0))->Up->setActive(true);
  item("currency", ItemFace::Money(Currency::GEM, 250));
  auto chosen = item("selected", tables->FindItem(11111));
  chosen->SetSelectActive(true);
  item("lacking", tables->FindItem(11113))->SetNeedAmount(3, 5);
  item("enough", tables->FindItem(11113))->SetNeedAmount(7, 5);
  item("none left", tables->FindItem(11113))->SetAmount(0);
  item("unknown item", 987654);
  item("empty", Value());
  prize("reward", ItemFace::Money(Currency::COIN, 500));
  prize("long name", piece(20, 0))->TxtItemName->setText("The Very Long Sword of the Northern Hills");
  prize("markup in a name", tables->FindItem(11112))
      ->TxtItemName->setText("<b>Bold</b> <color=#E8B45C>gold</color>");

  auto small = [&](const char* caption) {
    return host->InstantiateViewComponent<CommonSimpleBox>(simple, place(caption));
  };
  auto material = small("material");
  material->RefreshFirstCell(tables->FindItem(11112));
  material->SetAmount(3, 10);
  auto gray = small("not now");
  gray->RefreshFirstCell(tables->FindItem(11113));
  gray->SetGray(true);
  auto picked = small("picked");
  picked->RefreshFirstCell(Currency::IRON);
  picked->SetAmount(15000);
  picked->SetSelect(true);
  picked->ShowBtnSub(true);
  auto judged = [&](const char* caption, int have) {
    shown(host->InstantiateViewComponent<CommonJudgeNumItem>(judge, place(caption)), tables->FindItem(11111))
        ->SetAmount(have, 20);
  };
  judged("to be found", 4);
  judged("enough", 40);
  // Goes without the Refresh that shown() does: setting the data and the active state has to be
  // enough for this box.
  auto pick = [&](const char* caption, const Value& value, bool active) {
    auto cell = host->InstantiateViewComponent<CommonSelectBox>(select, place(caption));
    cell->SetData(value);
    cell->SetActive(active);
  };
  pick("slot", Value(), false);
  pick("ticked", piece(14, 3), true);
  pick("stars", piece(30, 0), false);
  auto recipe = make<ConfigSubCombine>();
  recipe->itemId = 11111;
  pick("recipe", recipe, true);
  auto entry = make<ConfigBundleItem>();
  entry->itemType = RewardCategory::CURRENCY;
  entry->itemId = 9;
  entry->itemNum = 2500;
  shown(host->InstantiateViewComponent<CommonConfigItem>(config, place("chest entry")), entry)
      ->IsActive(true);
  if (tall) page->add<TallScreen>();
  take();
  save("cells");
}

TEST_P(PicturesTest, RewardsAndTips) {
  openTables();
  add<TipsController>();
  for (int count : {2, 5, 17}) {
    List<Value> rewards;
    // The values run from 1 to 10 and begin again, so 17 rewards are 1 to 10 followed by 1 to 7.
    for (int i = 0; i < count; ++i) rewards.add(1 + i % 10);
    CommRewardShowcase::Show(rewards);
    take();
    closeAll();
  }
  auto ask = [&](Value what) {
    // The tip is asked for at the middle of the screen, which is 640, 360 on the wide device and
    // 360, 640 on the phone.
    NotifyHelper::Send(
        GameNotifyIds::SCENE_SHOWTIPS, make<ShowTipsData>(ShowTipType::Item, what, GetParam().second / 2.0f));
    take();
    closeAll();
  };
  ask(GameConfigMgr::Instance()->FindItem(11112));
  ask(ItemFace::Money(Currency::ENERGY));
  save("rewards and tips");
}

}  // namespace
}  // namespace Kiv::UI
