#pragma once
#include "core/AccountModel.h"
#include "net/NetworkModel.h"

namespace Kiv::Models {

/// The player's equipment, worn or not. The records are those of the account; this model keeps them in step
/// with the server, tells of every change and answers questions about them.
class EquipmentModel : public NetworkModel, public ISyncModel, public ILoginReset {
 public:
  const List<Ref<DAOEquipment>>& bagEquipments() const;

  Ref<DAOEquipment> FindEquipment(const std::string& id) const;
  // Worn ones too. NONE stands for every slot.
  List<Ref<DAOEquipment>> FindEquipment(EquipSlotEnum slot, DressType dress) const;
  List<Ref<DAOEquipment>> FindEquipment(EquipSlotEnum slot, EquipWeaponType weapon, DressType dress) const;
  /// In the order of the account, or as the comparison wants it; below 0 the first one stands in front.
  List<Ref<DAOEquipment>> FindEquipment(
      EquipSlotEnum slot,
      const std::function<int(const Ref<DAOEquipment>&, const Ref<DAOEquipment>&)>& compare) const;
  // Only those that nobody wears.
  List<Ref<DAOEquipment>> FindInventoryEquipments(EquipSlotEnum slot, DressType dress) const;
  List<Ref<DAOEquipment>> FindInventoryEquipments(EquipSlotEnum slot, EquipWeaponType weapon) const;

  bool CheckHaveEquipment(int configId) const { return FindEquipmentAmount(configId) > 0; }
  int FindEquipmentAmount(int configId) const;
  int FindEquipmentAmountWithoutHero(int configId) const;
  /// 1 when a worn piece can be upgraded, else 2 when one can be enhanced, else 0.
  int RedDotCount() const;
  void RemoveEquipment(const Ref<DAOEquipment>& equip);

  // Jewels, for scripts
  /// The highest level of each kind.
  const List<Ref<ConfigItem>>& strongestJewels();

  bool Syncable(ChunkType type) override { return type == ChunkType::CHUNK_TYPE_EQUIP; }
  void Sync(const ChunkNode& chunk) override;
  void LoginReset(const Ref<DAOGameAccount>& loginPack) override;

  // For scripts
  static int SortForJewel(const Ref<DAOEquipment>& a, const Ref<DAOEquipment>& b);
  void AddJewelOnEquipement(int jewelId, const std::string& equipId, int position);
  void RemoveJewelFromEquipment(int /*equipId*/, int /*position*/) {}
  /// A weapon for heroes of a category that nobody wears; none when there is none.
  Ref<DAOEquipment> GetIdleWeapon(HeroJobCategory job, int level) const;
  List<Ref<ConfigItem>> GetEquipmentJewelTypes(const Ref<ConfigEquipment>& equip);

 private:
  void modify(const Ref<DAOEquipment>& held, const DAOEquipment& update);
  void add(const Ref<DAOEquipment>& equip, bool isNew);

  Ref<DAOGameAccount> GameAccount;
  List<Ref<ConfigItem>> strongestJewels_;
};

}  // namespace Kiv::Models
