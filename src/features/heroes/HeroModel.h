#pragma once
#include "battle/logic/Neighbours.h"
#include "config/Equipment.h"
#include "config/Heroes.h"
#include "config/Skills.h"
#include "core/AccountModel.h"
#include "core/DeployType.h"

namespace Kiv::Models {

/// The player's heroes. Their records are those of the account; this model keeps them in step with the
/// server, sends what the hero screens ask for, and answers questions about heroes, jobs and skills.
class HeroModel : public NetworkModel, public ISyncModel, public ILoginReset, public IHeroModel {
 public:
  /// A new hero, for teams with a free place.
  Signal<const Ref<DAOHero>&> HeroJoined;
  /// Heroes as they were before a battle, by id, for the screens after it.
  Map<std::string, Ref<DAOHero>> heroRecycle;

  // Heroes
  const List<Ref<DAOHero>>& FindAllHero() const;
  Ref<DAOHero> FindHero(const std::string& id) const;
  Ref<DAOHero> FindHero(const std::string& id, int& index) const;  ///< -1 when there is no such hero
  Ref<DAOHero> FindHeroByIndex(int index) const;
  int FindHeroIndex(const std::string& id) const;  ///< 0 for an unknown hero: screens open on the first
  Ref<DAOHero> FindHeroOrNpc(const std::string& id) const;
  Ref<DAOHero> FindHeroFromRecycle(const std::string& id, bool remove) override;
  Ref<DAOSkill> FindHeroUnlockSkill(const Ref<DAOHero>& hero, int skillId) const;

  /// Finds the pieces that a hero wears by their ids. Empty slots stay as they are.
  void FillEquipment(DAOHero& hero) const;
  void FillFashions(DAOHero& hero) const;
  void FillSlots(List<Ref<DAOEquipment>>& worn, const List<std::string>& ids) const;

  // A choice about the helmet that this device keeps for scripts. Models go by HeroAssetAddress's own.
  void InitHideHelment(const DAOHero& hero);
  bool IsShowHelment(const DAOHero& hero);
  void SetShowHelment(const std::string& heroId, bool hide);

  // Requests
  void RequestChangeName(NotifyArg& arg);
  void RequestSkillChange(NotifyArg& arg);
  void RequestHeroModify(NotifyArg& arg) {}  // for scripts to replace
  void RequestHeroCreate(NotifyArg& arg);
  /// Takes a hero's skills over into his arena teams.
  void RequestSkillSyncPVP(const DAOHero& hero);
  void RequestChangeJob(
      const std::string& heroId, HeroJobCategory category, HeroJob job, Action<const JsonValue&> callback);
  void RequestSkillTalentEnhance(
      const DAOHero& hero, HeroJob selectJob, int skillId, int enhanceLevel,
      Action<const JsonValue&> callback);
  void ResponseHeroCreate(const JsonValue& data);

  // Jobs. A category has three, numbered after those of the categories before it.
  static HeroJobCategory HeroJobToCategory(HeroJob job) { return HeroJobCategory((int(job) - 1) / 3 + 1); }
  static HeroJob GetDefaultJob(HeroJobCategory category) { return HeroJob(int(category) * 3 - 2); }
  /// The job of a category that has this skill; NONE when none has it.
  HeroJob GetHeroJobBySkillID(HeroJobCategory category, int skillId) const;
  bool CheckJobUnlock(HeroJob job, const DAOHero& hero) const;
  /// Whether the hero has the proficiency for a skill.
  bool CheckJobSkillUnlock(const DAOHero& hero, HeroJob subJob, const ConfigAbilityItem& item) const;
  /// Gives a hero who is only shown a category and its starting outfit.
  void UpdateHeroJob(DAOHero& hero, HeroJobCategory category) const;
  Ref<ConfigOccLevel> GetNextTalentLevel(int job, int level) const;

  // Texts and pictures
  std::string GenerateSkillDescribsion(int level, int skillId) const override;
  /// Appends all that a buff brings with it, depth first.
  void GetSkillAllBuffData(List<Ref<ConfigNewBuffData>>& buffs, const ConfigNewBuffData& buff) const;
  /// The skill of a weapon, or what the set of a piece of armour does; may be empty.
  std::string GetEquipSkillDesc(const ConfigEquipment& row) const;
  /// Of the enlarged skills a hero carries only one.
  static bool SkillFacadeEnlarge(const ConfigNewSkillData& skill);
  static bool SkillFacadeSquare(const ConfigNewSkillData& skill);
  static std::string GetNum(int number);  ///< II to X; I for everything else

  bool Syncable(ChunkType type) override { return type == ChunkType::CHUNK_TYPE_HERO; }
  void Sync(const ChunkNode& chunk) override;
  void UpdateGameAccount(const Ref<DAOHero>& hero, ChunkOp op);
  void LoginReset(const Ref<DAOGameAccount>& loginPack) override;

  // For scripts
  /// Also tells that the hero changed his weapon.
  void RequestChangeJobCategory(
      const std::string& heroId, HeroJobCategory category, HeroJob job, Action<const JsonValue&> callback);
  void ResponseHeroModify(const JsonValue& data);
  int FindHeroMaxLevel() const;
  Ref<DAOHero> FindHeroByEquipment(const std::string& equipmentId) const;
  bool IsEquiptEquipment(int configId) const;
  /// The row of a proficiency level, with the progress towards the next; none outside of the table.
  Ref<ConfigOccLevel> GetTalentLevel(int job, int exp, int level, float& progress) const;
  /// The pictures of eyes, face and hair, below "Face/".
  static List<std::string> GenerateHeroFace(const DAOHero& hero);

 protected:
  void OnRegistered() override;

 private:
  void add(const Ref<DAOHero>& hero);
  void modify(const DAOHero& hero);
  std::string helmetKey(const std::string& heroId) const;
  void changeJob(const std::string& heroId, HeroJobCategory category, HeroJob job, bool newWeapon,
                 Action<const JsonValue&> callback);

  Ref<AccountModel> accountModel;
};

}  // namespace Kiv::Models
