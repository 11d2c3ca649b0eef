// What the hero model asks the server for.
#include "features/heroes/HeroModel.h"
#include "features/tracking/shared/TrackEvents.h"
#include "framework/messages/GameNotifyIds.h"
#include "net/ProtocolIds.h"

namespace Kiv::Models {

void HeroModel::OnRegistered() {
  NetworkModel::OnRegistered();
  accountModel = mvc->Find<AccountModel>();

  notifier->AddNotify(GameNotifyIds::C2S_HERO_CREATE, {this, &HeroModel::RequestHeroCreate});
  notifier->AddNotify(GameNotifyIds::C2S_HERO_MODIFY, {this, &HeroModel::RequestHeroModify});
  notifier->AddNotify(GameNotifyIds::C2S_CHANGE_HERO_NAME, {this, &HeroModel::RequestChangeName});
  notifier->AddNotify(GameNotifyIds::C2S_SKILL_CHANGE, {this, &HeroModel::RequestSkillChange});
}

void HeroModel::RequestChangeName(NotifyArg& arg) {
  Relay(arg, ProtocolIds::HERO_CHANGE_NAME, {"id", "name"});
}

void HeroModel::RequestSkillChange(NotifyArg& arg) {
  Relay(arg, ProtocolIds::HERO_SKILL_CHANGE,
        {"heroId", whole("skillId"), whole("position"), whole("type"), whole("jobId"), whole("posType")});
}

void HeroModel::RequestHeroCreate(NotifyArg& arg) {
  auto hero = arg.As<Ref<DAOHero>>();
  Post(
      ProtocolIds::HERO_CREATE,
      {"name",          hero->name,
       "gender",        int(hero->gender),
       "faceShapeId",   hero->face,
       "hairId",        hero->hair,
       "hairColorId",   hero->hairColor,
       "eyeId",         hero->eye,
       "eyeColorId",    hero->eyeColor,
       "skinColorId",   hero->skin,
       "facialId",      "0",
       "facialColorId", "0",
       "jobCategory",   int(hero->jobCategory),
       "job",           int(GetDefaultJob(hero->jobCategory))},
      {this, &HeroModel::ResponseHeroCreate});
}

void HeroModel::ResponseHeroCreate(const JsonValue&) {
  notifier->SendNotify(GameNotifyIds::S2C_HERO_CREATE, true);
}

void HeroModel::ResponseHeroModify(const JsonValue&) {
  notifier->SendNotify(GameNotifyIds::S2C_HERO_MODIFY, true);
}

void HeroModel::RequestSkillSyncPVP(const DAOHero& hero) {
  constexpr int putOn = 1;
  for (auto& skill : hero.skills)
    for (DeployType team : {DeployType::PVP_POS_TYPE_ATTACK, DeployType::PVP_POS_TYPE_GUARD})
      Post(ProtocolIds::HERO_SKILL_CHANGE,
           {"heroId", hero.id, "skillId", skill->id, "position", skill->equipPos, "type", putOn, "jobId",
            int(hero.job), "posType", int(team)});
}

void HeroModel::RequestChangeJob(
    const std::string& heroId, HeroJobCategory category, HeroJob job, Action<const JsonValue&> callback) {
  changeJob(heroId, category, job, false, std::move(callback));
}

void HeroModel::RequestChangeJobCategory(
    const std::string& heroId, HeroJobCategory category, HeroJob job, Action<const JsonValue&> callback) {
  changeJob(heroId, category, job, true, std::move(callback));
}

// The reply's changes reach the hero before the callback: what he was is remembered here.
void HeroModel::changeJob(
    const std::string& heroId, HeroJobCategory category, HeroJob job, bool newWeapon,
    Action<const JsonValue&> callback) {
  auto hero = FindHero(heroId);
  int level = hero->level;
  HeroJob oldJob = hero->job;
  HeroJobCategory oldCategory = hero->jobCategory;
  auto changed = [=, this](const JsonValue& data) {
    if (newWeapon)
      notifier->SendNotify(
          GameNotifyIds::TRACK_EVENT_HERO_CHANGE_JOB, level, oldCategory, oldJob, category, job);
    notifier->SendNotify(
        GameNotifyIds::TRACK_EVENT,
        NSThirdSDK::TrackEventHeroChangeJob::New(level, oldJob, job, oldCategory, category));
    callback(data);
  };
  Post(ProtocolIds::HERO_JOB_TRANSFER, {"heroId", heroId, "jobCategory", int(category), "jobId", int(job)},
       {this, changed});
}

void HeroModel::RequestSkillTalentEnhance(
    const DAOHero& hero, HeroJob selectJob, int skillId, int enhanceLevel,
    Action<const JsonValue&> callback) {
  Post(ProtocolIds::HERO_SKILL_ENHANCE,
       {"heroId", hero.id, "jobId", int(selectJob), "skillId", skillId, "enhanceLevel", enhanceLevel},
       std::move(callback));
}

}  // namespace Kiv::Models
