/*
 * Shows another player's card with his guard team and, for the chosen hero, the model, gear,
 * skills and guard place. RefreshView takes the data and picks the buttons by UIType; OnShown
 * relies on that data to dress the team, fill the heads and start building the models in the
 * background. SelectArenaPlayer sets CurrentHeroIndex, from which the details are redrawn. Models
 * join showHeros one by one, at the same index as their heroes, so a chosen hero may not have his
 * model yet.
 */
#include "features/arena/shared/CheckRankInfoPanel.h"

#include "config/GameConfigMgr.h"
#include "core/ClassExtentions.h"
#include "core/GameConstants.h"
#include "core/UtilTools.h"
#include "engine/core/class_tables.h"
#include "features/arena/TeamFigures.h"
#include "features/heroes/HeroModel.h"
#include "features/heroes/shared/HeroLook.h"
#include "ui/widgets/ChosenName.h"

ENGINE_ENUM(UIPlayerInfoType, (Arena, AddFriend, LookFriend, InvitedFriend, Pagoda, Clan))

namespace Kiv::UI {

void CheckRankInfoPanel::OnInitialize() {
  OnTap(CloseBtn, {this, &CheckRankInfoPanel::Close});
  // The handlers read checkRankingData at the tap, so they can be bound before RefreshView has set
  // it.
  OnTap(SparBtn, {this, [this] { OnSpar(checkRankingData); }});
  OnTap(AddBtn, {this, [this] { OnAddFriend(checkRankingData->accountId); }});
  OnTap(DeleteBtn, {this, [this] { OnDeleteFriend(checkRankingData->accountId); }});
  OnTap(ConfirmBtn, {this, [this] { OnConfirmInvited(checkRankingData); }});
  OnTap(CancelBtn, {this, [this] { OnCancelInvited(checkRankingData); }});
  friendModel = mvc->Find<FriendModel>();
  // Kept in slot order, because RefreshGuardPos derives the slot number from the index.
  guardPos = {GuardPos1, GuardPos2, GuardPos3, GuardPos4, GuardPos5, GuardPos6};
  EquipItems = MakeSlots(*this, GetDependency(HeroEquipSlot::LayoutPath));
}

void CheckRankInfoPanel::RefreshView() {
  using enum UIPlayerInfoType;
  checkRankingData = shown();
  LookState->setActive(UIType != InvitedFriend);
  InviteState->setActive(UIType == InvitedFriend);
  // An invitation needs none of the look buttons, as their whole branch has just been switched
  // off.
  if (UIType == InvitedFriend) return askAboutInvitation();

  bool isFriend = friendModel->IsFriend(checkRankingData->accountId);
  // For a clan member, friendship decides between delete and add, and sparring is offered either
  // way. Arena offers only the spar, AddFriend only the add, and Pagoda none of the three.
  ButtonExtentions::SetActive(DeleteBtn, UIType == LookFriend || (UIType == Clan && isFriend));
  ButtonExtentions::SetActive(SparBtn, UIType == Arena || UIType == LookFriend || UIType == Clan);
  ButtonExtentions::SetActive(AddBtn, UIType == AddFriend || (UIType == Clan && !isFriend));
}

void CheckRankInfoPanel::askAboutInvitation() {
  // The question node is optional. The name is put on one line and its tags are escaped, so that
  // markup in it is not read as formatting.
  if (auto question = node().child("InviteState/Question"))
    question->component<Text>()->setText(
        format(ToLang("Accept the invitation of {0}?"), escapeTags(OneLine(checkRankingData->name))));
}

void CheckRankInfoPanel::OnShown() {
  currentDAOHeroes = checkRankingData->GuardTeam();
  // The gear must be on before the first selection, which fills the equipment slots from the
  // heroes, and before their models are built.
  for (const Ref<DAOHero>& member : currentDAOHeroes) SetEquips(*member);
  InitHeroIcon();
  InitHeroInfo();
  bool hasTeam = !currentDAOHeroes.empty();
  for (const Ref<Node>& part : {Ref<Node>(CommHeroInfoHud), Ref<Node>(SelectEffect), Ref<Node>(EquipSlots)})
    part->setActive(hasTeam);
  AvatarShowcase->node().setActive(hasTeam);
  if (auto hint = node().child("Stage/Nobody")) hint->setActive(!hasTeam);
  // There is no team to spar with, so the button goes even where RefreshView has shown it.
  if (!hasTeam) return ButtonExtentions::Hide(SparBtn);
  // The selection comes before the models, so that CreateShowcaseHero knows which one to show when
  // it is ready.
  SelectArenaPlayer(0);
  StartTask(InitModel());
}

void CheckRankInfoPanel::Close() {
  for (const Ref<GameCharacter>& model : showHeros) model->Destroy();
  // Closing the card without an answer counts as declining the invitation, just like the cancel
  // button.
  if (UIType == UIPlayerInfoType::InvitedFriend) OnCancelInvited(checkRankingData);
  viewManager()->CloseView(*this);
}

// The player

void CheckRankInfoPanel::InitHeroIcon() {
  arenaPlayers.Fill(*this, GetDependency(ArenaPlayer::LayoutPath), HeroContent, currentDAOHeroes);
  // Each head reports its own index, which is also the hero's index in currentDAOHeroes.
  for (int i = 0; i < arenaPlayers.size(); ++i) {
    arenaPlayers[i]->Index = i;
    arenaPlayers[i]->OnIconClick = {this, &CheckRankInfoPanel::SelectArenaPlayer};
  }
}

void CheckRankInfoPanel::InitHeroInfo() {
  std::string code = checkRankingData->idCode;
  // The cast matters: tolower is undefined for negative values, which a plain char can hold.
  for (char& letter : code) letter = char(std::tolower(static_cast<unsigned char>(letter)));
  ShowChosenName(TextName, format(ToLang("{0}({1})"), checkRankingData->name, code));
  Textlevel->setText(format(ToLang("LV.{0}"), checkRankingData->level));
  TextPoint->setText(format(ToLang("TEXT_ARENA_INFO_POINTS"), checkRankingData->point));
}

// Puts the player's equipment on the hero, then pads his fashions with empty entries up to the
// number of slots. A longer list is left as it is.
void CheckRankInfoPanel::SetEquips(DAOHero& member) const {
  Dress(member, checkRankingData->equipmentList);
  while (member.fashions.size() < EquipItems.size()) member.fashions.add({});
}

// The models

Task<> CheckRankInfoPanel::InitModel() {
  AvatarShowcase->setEnabled(false);  // a white square until somebody is filmed
  auto film = ModelShowcase::On(AvatarShowcase);
  // The stage has to be open before its place is taken, since the models are built into that
  // place.
  co_await film->OpenStage();
  showcaseSpace = film->stage();
  showcase = film->place();
  heroRotate = AvatarShowcase->node().componentOrAdd<HeroRotate>();
  co_await CreateShowcaseHero();
}

/// One after the other. The player may select anybody meanwhile: he appears when his turn has come.
Task<> CheckRankInfoPanel::CreateShowcaseHero() {
  for (int i = 0; i < currentDAOHeroes.size(); ++i) {
    Ref<GameCharacter> model = NewFigure(currentDAOHeroes[i], *showcase);
    co_await model->ConstructAsync();
    model->SetLayer(GameConstants::LAYER_MODEL());
    // Each model starts hidden, so that one finished later does not appear beside the chosen one.
    model->node().setActive(false);
    showHeros.add(model);
    AvatarShowcase->setEnabled(true);
    // The model has to be in the list by now, as UpdateHero looks it up by index. For the others
    // nothing is shown until they are selected.
    if (i == CurrentHeroIndex) UpdateHero(i);
  }
}

void CheckRankInfoPanel::UpdateHero(int index) {
  for (int i = 0; i < showHeros.size(); ++i) showHeros[i]->node().setActive(i == index);
  // The chosen model may still be under construction. If hero 2 is picked while only model 0 is
  // built, model 0 is hidden and the stage stays empty until CreateShowcaseHero reaches 2.
  if (!showHeros.hasIndex(index)) return;
  showHeros[index]->PlayAnimation("dressroom_standby");
  heroRotate->SetControlHero(&showHeros[index]->node());
}

// The selected hero

void CheckRankInfoPanel::SelectArenaPlayer(int index) {
  // A second tap on the chosen head changes nothing, and an index outside the team is ignored.
  if (index == CurrentHeroIndex || !currentDAOHeroes.hasIndex(index)) return;
  // Has to be set first: the steps below read the chosen hero through it.
  CurrentHeroIndex = index;
  markSelected();
  UpdateHero(index);
  InitHeroSkill();
  RefreshEquip();
  UpdateHeroSimpleInfo();
  RefreshGuardPos();
}

void CheckRankInfoPanel::markSelected() {
  // The marker is moved rather than copied, then set to the origin of its new parent so that it
  // sits on the head.
  SelectEffect->setParent(arenaPlayers[CurrentHeroIndex]->SelectObj.get(), Place::Local);
  SelectEffect->setLocalPosition(Vec3(0));
  auto ofHero = SelectEffect->child("image");
  ofHero->component<UIImageClip>()->ChangeClipByIndex(int(selected()->jobCategory) - 1);
  ofHero->setActive(selected()->bIsHero);
  SelectEffect->child("Image1")->setActive(!selected()->bIsHero);
}

void CheckRankInfoPanel::InitHeroSkill() {
  // Runs again for each chosen hero, so the touch handlers are set anew on all cells.
  heroSkills.Fill(*this, GetDependency(CommSkillItem::LayoutPath), SKills, selected()->pvpGuardSkills);
  for (const Ref<CommSkillItem>& cell : heroSkills.all()) {
    cell->IsOpenLongPress = true;
    cell->OnTouchPressBegin = {this, &CheckRankInfoPanel::OnLongPressBegin};
    cell->OnTouchPressEnd = {this, &CheckRankInfoPanel::OnLongPressOver};
  }
}

void CheckRankInfoPanel::RefreshEquip() {
  auto worn = selected()->equipments;
  for (const Ref<HeroEquipSlot>& slot : EquipItems) {
    // A slot beyond the hero's equipment gets null, which keeps the previous hero's item from
    // staying there.
    slot->Equipment(worn.hasIndex(slot->Position) ? worn[slot->Position] : nullptr);
    slot->Up->setActive(false);
  }
}

void CheckRankInfoPanel::UpdateHeroSimpleInfo() {
  auto member = selected();
  ShowWeaponSign(ImageJob, member->jobCategory);
  SetLevel(*LabelHeroLevel, member->level);
  ShowHeroName(LabelHeroName, *member);
  ImgExp->setFillAmount(UtilTools::CaculateHeroExpFillAmount(*member));
  JobDesc->setText(member->GetTag());
}

// Marks each guard place as empty, taken, or held by the chosen hero. The slot index in the data
// counts from 1, so guardPos[0] looks for slot 1.
void CheckRankInfoPanel::RefreshGuardPos() {
  enum Frame { Empty, Taken, Selected };
  for (int i = 0; i < guardPos.size(); ++i) {
    auto place = checkRankingData->pvpGuardPos.find([&](auto& each) {
      return each && each->slotIndex == i + 1;
    });
    guardPos[i]->ChangeClipByIndex(!place ? Empty : place->heroId == selected()->id ? Selected : Taken);
  }
}

// What a skill does

void CheckRankInfoPanel::OnLongPressBegin(CommSkillItem& cell) {
  constexpr Vec3 atFirstCell{-105, -156, 0}, toNextCell{93, 0, 0};
  auto skill = cell.Data().to<Ref<DAOSkill>>();
  auto row = skill ? skill->config() : nullptr;
  // A cell without a skill, or a skill without a config row, opens no box.
  if (!row) return;
  ZoneTips->setActive(true);
  SkillDesc->setText(mvc->Find<HeroModel>()->GenerateSkillDescribsion(1, skill->id));
  SkillName->setText(ToLang(row->name));
  SkillType->setText(ToLang(row->IsPassive() ? "UI_SKILLTYPE_PASSIVE" : "UI_SKILLTYPE_ACTIVE"));
  int place = heroSkills.all().indexOf(Ref<CommSkillItem>(&cell));
  // The box moves 93 to the right per cell: for the third cell, place 2, x is -105 + 186 = 81.
  ZoneTips->setLocalPosition(atFirstCell + toNextCell * float(place));
}

void CheckRankInfoPanel::OnLongPressOver(CommSkillItem&) { ZoneTips->setActive(false); }

}  // namespace Kiv::UI
