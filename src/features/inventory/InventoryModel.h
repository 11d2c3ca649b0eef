#pragma once
#include "core/AccountModel.h"
#include "net/NetworkModel.h"

namespace Kiv::Models {

/// The player's items. The records are those of the account; this model keeps them in step with the server,
/// remembers which ones the player has not seen yet, brings bags in order and sends what is to become of
/// them. Nothing changes here by itself: every change comes from the server.
class InventoryModel : public NetworkModel, public ISyncModel, public ILoginReset {
 public:
  const List<Ref<DAOItem>>& inventory() const;

  int FindItemAmountByConfig(int configId) const;

  // The order of bags: below 0 the first one stands in front. New things come first.
  static int SortItemBase(const Ref<DAOItemBase>& a, const Ref<DAOItemBase>& b);
  static int SortEquipment(const Ref<DAOEquipment>& a, const Ref<DAOEquipment>& b);
  static int SortItem(const Ref<DAOItem>& a, const Ref<DAOItem>& b);

  // What the player has not seen yet outlives the program.
  void SetItemNewTag();
  void SaveItemNewTag();

  /// The reply lists what was in a piece of equipment.
  void SellItem(const std::string& id, int amount, Action<const JsonValue&> callback = {});
  void UseItem(const std::string& id, int amount, Action<const JsonValue&> callback);
  void UseHeroItem(
      const std::string& id, int amount, const std::string& heroId, Action<const JsonValue&> callback);
  /// Opens a chest of which the player has chosen some entries.
  void UserBundleItem(
      const std::string& id, int amount, const List<std::string>& chosen, Action<const JsonValue&> callback);
  void UseExpItems(const std::string& heroId, const List<int>& configIds, const List<int>& counts,
                   Action<const JsonValue&> callback, Action<RequestEnd> onFinish = {});
  /// Takes a piece of equipment apart.
  void EquipResolve(const Ref<DAOEquipment>& equip, Action<const JsonValue&> callback);

  bool Syncable(ChunkType type) override { return type == ChunkType::CHUNK_TYPE_ITEM; }
  void Sync(const ChunkNode& chunk) override;
  void LoginReset(const Ref<DAOGameAccount>& loginPack) override;

  // For scripts
  /// Of all items of a kind. What is below 1 lets every item pass.
  int GetItemGroupAmount(int type, int subType, int attr, int level) const;
  /// The highest level of the same rune.
  Ref<DAOItem> FindBestRuneInBag(const ConfigItem& rune) const;

 private:
  void change(const Ref<DAOItem>& item, ChunkOp op);

  Ref<DAOGameAccount> GameAccount;
};

}  // namespace Kiv::Models
