/*
 * Films the speaker of a line for a portrait, and prepares and types the line's text. Show builds
 * the speaker and points a camera at texture_, and ShowPortrait gives that texture to a RawImage.
 * The two share speaker_: while it is empty, no portrait is shown. Open comes first, as it sets
 * the context and the texture that the rest relies on.
 */
#include "features/guide/drama/DramaStage.h"

#include "assets/HeroConstructer.h"
#include "assets/NpcConstructer.h"
#include "config/GameConfigMgr.h"
#include "core/GameConstants.h"
#include "features/heroes/HeroModel.h"
#include "framework/assets/ResourceManager.h"

namespace Kiv::UI {
namespace {

// Speaker 0 or less is the player's hero; from 1 it is the id of a monster shape.
bool isHeroLine(const ConfigDrama& line) { return line.speaker < 1; }

/// None while the player is still making him.
Ref<DAOHero> firstHero(const MVCContext& mvc) { return mvc.Find<HeroModel>()->FindHeroByIndex(0); }

std::string heroName(const MVCContext& mvc) {
  auto hero = firstHero(mvc);
  return hero ? escapeTags(hero->name) : "";
}

}  // namespace

Ref<DramaStage> DramaStage::Open(MVCContext& mvc, float height, Vec2 portrait) {
  auto stage = Node::create("drama_space")->add<DramaStage>();
  stage->node().setPosition({0, height, 0});
  // Only a weak hold, so the context has to outlive the stage: NameOf and makeSpeaker go through
  // it.
  stage->mvc_ = &mvc;
  stage->texture_ = temporaryTexture(truncate(portrait.x), truncate(portrait.y));
  return stage;
}

bool DramaStage::Knows(const ConfigDrama& line) {
  return isHeroLine(line) || GameConfigMgr::Instance()->FindMonsterShapeById(line.speaker);
}

std::string DramaStage::NameOf(const ConfigDrama& line) const {
  return isHeroLine(line) ? heroName(*mvc_.lock()) : line.speakerName;
}

Ref<GameCharacter> DramaStage::makeSpeaker(const ConfigDrama& line) {
  if (!isHeroLine(line)) {
    auto shape = GameConfigMgr::Instance()->FindMonsterShapeById(line.speaker);
    return shape ? MonsterConstructer::NewMonsterConstructer(shape, &node()) : nullptr;
  }
  auto hero = firstHero(*mvc_.lock());
  return hero ? HeroConstructer::NewHeroConstructer(hero, &node()) : nullptr;
}

Task<> DramaStage::Show(Ref<ConfigDrama> line) {
  Clear();
  Ref<GameCharacter> speaker = speaker_ = makeSpeaker(*line);
  if (!speaker) co_return;
  // Speaker 12 gives Hero/Character/camera_12, and speaker 0 gives Hero/Character/camera_hero.
  std::string lens = "Hero/Character/camera_" + (isHeroLine(*line) ? "hero" : std::to_string(line->speaker));
  co_await speaker->ConstructAsync();
  co_await ResourceManager::LoadAssets({lens}, ActorAssetProvider::cache());
  // During the two waits, Clear or another Show may have destroyed this speaker. The local is
  // tested, since speaker_ may by then hold the next line's.
  if (!speaker) co_return;

  speaker->SetLayer(GameConstants::LAYER_DRAMA());
  speaker->PlayAnimation(isHeroLine(*line) ? "dialog_standby" : monsterAnimation);
  auto camera = ActorAssetProvider::BorrowSceneObject(lens, &speaker->node());
  if (!camera) co_return Clear();  // nothing would film him
  camera->componentBelow<Camera>()->target = texture_;
}

void DramaStage::Clear() {
  if (auto speaker = std::exchange(speaker_, nullptr)) destroyNow(Ref<Node>(&speaker->node()));
}

void DramaStage::ShowPortrait(Node& shown, Node& hidden) const {
  hidden.setActive(false);
  shown.setActive(bool(speaker_));
  shown.component<RawImage>()->setPicture(texture_);
}

std::string DramaText(const MVCContext& mvc, const ConfigDrama& line) {
  return replaced(line.content(), "(PLAYER_NAME)", heroName(mvc));
}

Task<> TypeWords(Ref<Text> label, List<std::string> words, float secondsPerWord) {
  std::string shown;
  double due = clock().time;  // slow frames bring several words
  for (const std::string& word : words) {
    // At 0.06 s a word from time 10.00, words are due at 10.06, 10.12 and 10.18. If the first wait
    // ends only at 10.15, the second word follows without waiting and the third waits 0.03 s, so
    // late frames do not add up.
    due += secondsPerWord;
    if (due > clock().time) co_await seconds(float(due - clock().time));
    shown += word + " ";
    label->setText(shown);
  }
}

}  // namespace Kiv::UI
