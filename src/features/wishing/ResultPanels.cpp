/*
 * Reveals what a draw has won, card by card, and can also show equipment one piece at a time. For
 * a draw, RefreshWidow takes the awards, CreateReward picks the layout for their number, and a
 * task creates the cards, waiting for each before the next; then the confirm button appears. A
 * card finds its equipment from its data. The quality, held in bgColor, selects sound, effects and
 * pace. Awards that aren't equipment count as quality 0 and come the plain way.
 */
#include "features/wishing/ResultPanels.h"

#include "assets/CommonEffectMgr.h"
#include "config/GameConfigMgr.h"
#include "core/ClassExtentions.h"
#include "features/shop/shared/ShopSounds.h"
#include "features/wishing/SceneWishing.h"

namespace Kiv::UI {

namespace {

constexpr int rare = 3, legendary = 5;  // qualities

/// How a card of some quality comes.
struct Splendour {
  const char* sound;
  // Null for plain cards, which get no effect of their own.
  const char* onCard;
  // Used only when the draw has a single card.
  const char* behindSingle;
  const char* burst;
};

// clang-format off
constexpr Splendour plain =
    {"Audio/Kiv_SE127", nullptr,               "Effect/ui_summon_11",      "Effect/ui_summon_20"};
// One row per quality from rare to legendary, in that order: quality 4 is row 4 - 3 = 1, with the
// sound Kiv_SE129. If the bounds change, the rows must change with them, or the index runs past
// the end.
constexpr Splendour fromRare[] = {
    {"Audio/Kiv_SE128", "Effect/ui_summon_02", "Effect/ui_summon_11_loop", "Effect/ui_summon_22"},
    {"Audio/Kiv_SE129", "Effect/ui_summon_03", "Effect/ui_summon_12_loop", "Effect/ui_summon_21"},
    {"Audio/Kiv_SE130", "Effect/ui_summon_04", "Effect/ui_summon_13_loop", "Effect/ui_summon_20"}};
// clang-format on

const Splendour& splendourOf(int quality) {
  // Anything outside 3 to 5 is plain, so the 0 that qualityOf gives for other rewards can be
  // passed in.
  return quality >= rare && quality <= legendary ? fromRare[quality - rare] : plain;
}

/// None for other rewards, and for what the tables don't know.
Ref<ConfigEquipment> equipmentOf(RewardCategory type, int id) {
  return type == RewardCategory::EQUIPMENT ? GameConfigMgr::Instance()->FindEquipment(id) : nullptr;
}

int qualityOf(const AwardInfo& award) {
  auto equipment = equipmentOf(award.Type, award.Id);
  return equipment ? equipment->bgColor : 0;
}

}  // namespace

void LightStars(Node& stars, const std::string& name, int count) {
  // All five are set each time: a count of 3 shows 1 to 3 and hides 4 and 5, so stars left from an
  // earlier piece go out. All five children have to exist.
  for (int star = 1; star <= 5; ++star) stars.child(name + std::to_string(star))->setActive(star <= count);
}

void WishingLotterySkipPanel::OnInitialize() {
  OnTap(ButtonSkip, {this, [this] { OnSkip(); }});
}

// A card

void WishingLotteryRewardItem::OnInitialize() {
  OnTap(ImageIcon, {this, &WishingLotteryRewardItem::ImageIconOnClick});
  OnTap(root(), {this, &WishingLotteryRewardItem::ImageIconOnClick});
}

void WishingLotteryRewardItem::ImageIconOnClick() {
  // Other cards ignore the tap, so OnSelect matters only where IsSelectType is set.
  if (IsSelectType) OnSelect(*this);
}

void WishingLotteryRewardItem::RefreshUI() {
  // The data is of one type or the other, and the conversion that doesn't fit gives null. With any
  // other data the card stays as it is.
  if (auto award = Data().to<Ref<AwardInfo>>()) InitAwardInfoItem(award);
  if (auto entry = Data().to<Ref<ConfigBundleItem>>()) InitCondfigBundleItem(entry);
}

void WishingLotteryRewardItem::InitAwardInfoItem(const Ref<AwardInfo>& award) {
  auto equipment = equipmentOf(award->Type, award->Id);
  show(equipment);
  // Only awards make a sound; the same equipment shown from a bundle is silent. In a draw the
  // sound starts when createCell fills the card.
  if (equipment) ShopSounds::Play(splendourOf(equipment->bgColor).sound);
}

void WishingLotteryRewardItem::InitCondfigBundleItem(const Ref<ConfigBundleItem>& entry) {
  show(equipmentOf(entry->itemType, entry->itemId));
}

void WishingLotteryRewardItem::show(const Ref<ConfigEquipment>& equipment) {
  // Comes before the test for equipment, so that an empty card follows its selection too.
  SetSelectActive(isSelect);
  if (!equipment) return;
  // The quality is the clip index as it stands, without the shift by one that function icons use.
  for (UIImageClip* clip : {ImageBg.get(), ImageTitle.get(), BgBlack.get()})
    clip->ChangeClipByIndex(equipment->bgColor);
  TextName->setText(ToLang(equipment->name));
  ShowPicture(ImageIcon, IconAddress(equipment->icon));
  LightStars(*Stars, "Image", equipment->star);
  if (auto* effect = splendourOf(equipment->bgColor).onCard)
    QualityEffect->componentOrAdd<EffectLoader>()->Load(effect);
}

// The cards of a draw

void WishingLotteryResultPanel::OnInitialize() {
  OnTap(ButtonConfirm, {this, &WishingLotteryResultPanel::ComfirmButtonOnClick});
}

void WishingLotteryResultPanel::RefreshWidow() {
  awardItems = shown();
  CreateReward();
}

void WishingLotteryResultPanel::CreateReward() {
  // One and five cards have layouts of their own; any other number, such as 10, uses chouka03.
  Ref<Node> content = awardItems.size() == 1 ? chouka01 : awardItems.size() == 5 ? chouka02 : chouka03;
  content->setActive(true);
  StartTask(CreateRewardItem(content));
}

/// Whatever goes wrong with a card, the way out comes.
Task<> WishingLotteryResultPanel::CreateRewardItem(Ref<Node> content) {
  try {
    co_await reveal(content);
  } catch (const std::exception& failure) {
    logFailure(className(*this), "CreateRewardItem", failure);
  }
  ButtonConfirm->node().setActive(true);
}

Task<> WishingLotteryResultPanel::reveal(Ref<Node> content) {
  // A single card appears in its slot without turning, so there is nothing to wait for.
  if (awardItems.size() == 1) co_return revealAlone(awardItems.first(), content->child("01"));
  // Slots have two digits: index 0 goes to "01" and index 9 to "10". A card without a slot is
  // skipped. Waiting inside the loop keeps two cards from turning at once.
  for (int i = 0; i < awardItems.size(); ++i)
    if (auto slot = content->child(format("{0:D2}", i + 1))) co_await turnCard(awardItems[i], slot);
}

void WishingLotteryResultPanel::revealAlone(const Ref<AwardInfo>& award, const Ref<Node>& slot) {
  constexpr float scaleInSlot = 0.0135f;  // the slot is as large as a unit of the world
  int quality = qualityOf(*award);
  OneLottery->componentOrAdd<EffectLoader>()->Load(splendourOf(quality).behindSingle);
  createCell(award, slot)->node().setLocalScale(Vec3(scaleInSlot));
  if (quality >= rare && quality < legendary) playEffect(splendourOf(quality).burst);
}

/// The card turns in the middle by its own animation; then its face flies to its place.
Task<> WishingLotteryResultPanel::turnCard(Ref<AwardInfo> award, Ref<Node> slot) {
  // A common card takes 0.25 + 0.07 = 0.32 seconds, so ten take about 3.2. The flight of 0.03
  // falls within the rest; if it became longer, the next card would start while this face is still
  // moving.
  constexpr float commonTurn = 0.25f, flight = 0.03f, rest = 0.07f;
  int quality = qualityOf(*award);
  // The copy hangs below the panel and not below the slot, since only the face travels there.
  Ref<Node> card = copyNode(quality >= rare ? *RareCardTemplate : *CommonCardTemplate, &node());
  card->setLocalScale(Vec3(1));
  card->setLocalEuler(Vec3(0));
  card->setActive(true);
  // The face is filled before the animation is switched on, so that it turns with the card it
  // hangs on.
  Ref<Node> face = createCell(award, card)->root();
  card->component<Animator>()->setEnabled(true);
  if (quality >= rare)
    co_await celebrate(quality);
  else
    co_await seconds(commonTurn);
  // Must come before the flight is set up, because the scale below is read from the card as its
  // animation leaves it.
  hold(*card);
  // The face remains a child of the card, so its scale has to cancel the card's: on a card at
  // scale 2 it goes to 1 / 2, which makes 1 in the panel. Moving and scaling run together.
  Sequence()
      .append(moveTo(face, slot->position(), flight))
      .join(scaleTo(face, ratio(1, card->localScale().x), flight));
  co_await seconds(rest);
}

/// The face flies from where the card is now. Its own animation has not come to this frame yet, and would go
/// on below the face.
void WishingLotteryResultPanel::hold(const Node& card) {
  auto turn = card.component<Animator>();
  turn->step(clock().delta);
  turn->setEnabled(false);
}

Task<> WishingLotteryResultPanel::celebrate(int quality) {
  // The steps add up to 0.3 + 0.2 + 0.8 = 1.3 seconds, with the burst at 0.3 and the camera at
  // 0.5. The card's own animation runs meanwhile, so a change here shifts the moment at which the
  // face leaves it.
  co_await seconds(0.3f);
  playEffect(splendourOf(quality).burst);
  co_await seconds(0.2f);
  // Without a stage only the camera move is left out; the timing stays the same.
  if (auto stage = SceneWishing::Stage()) stage->component<Animator>()->play("choukaCameraAnim_1", 0, 0);
  co_await seconds(0.8f);
}

Ref<WishingLotteryRewardItem> WishingLotteryResultPanel::createCell(
    const Ref<AwardInfo>& award, const Ref<Node>& parent) {
  auto cell = InstantiateViewComponent<WishingLotteryRewardItem>(
      GetDependency(WishingLotteryRewardItem::layout), parent);
  cell->node().setLocalPosition(Vec3(0));
  // RefreshUI reads the data, so it has to be set first.
  cell->SetData(award);
  cell->RefreshUI();
  return cell;
}

void WishingLotteryResultPanel::playEffect(const char* address) {
  CommonEffectMgr::Instance()->Play(address, root(), Vec3(0));
}

void WishingLotteryResultPanel::ComfirmButtonOnClick() {
  // The show plays its sound as background music, so the usual music has to be asked for again on
  // the way out.
  ShopSounds::PlayOwnMusic();
  OnCloseViewClick();
}

// One piece after the other

void WishingLotteryGetItemPanel::RefreshWindow() {
  awardItems = shown();
  StartTask(ChangeEquip());
}

Task<> WishingLotteryGetItemPanel::ChangeEquip() {
  for (int i = 0; i < awardItems.size(); ++i) {
    auto equipment = equipmentOf(awardItems[i]->Type, awardItems[i]->Id);
    // Other rewards are passed over without a pause.
    if (!equipment) continue;
    TextQuality->setText(format("TEXT_QUALITY_NAME_{0}", equipment->bgColor));
    ShowPicture(ImageIcon, IconAddress(equipment->icon));
    LightStars(*Stars, "star", equipment->star);
    // The last award needs no wait, as its picture stays. Three pieces of equipment take 4 seconds
    // in all.
    if (i + 1 < awardItems.size()) co_await seconds(2);
  }
}

}  // namespace Kiv::UI
