#pragma once
#include "battle/logic/Neighbours.h"
#include "features/guide/NewbieGuideBaseModel.h"

namespace Kiv::Models {

/// The guide that takes over the screen: which lesson (a "main line") begins when, and which ones the player
/// has had. One runs at a time. It counts as had from its save point on; one that ends before comes again.
class NewbieGuideModel
    : public NewbieGuideBaseModel,
      public ISyncModel,
      public ILoginReset,
      public INewbieGuideModel {
 public:
  using MainLine = ConfigNewbieGuideMainLine;
  static constexpr const char* key = "newbietemp";

  List<Ref<MainLine>> allMainLine;  ///< those still to come, in the order in which they are tried
  List<int> ids{106, 111, 113};     ///< saved on the device; the server hears of them with the next save
  int saveId = 0;                   ///< the lesson that was saved last
  /// The server refused the save point of this lesson.
  Signal<int> SavePointFailed;

  bool NewbieGuideEnable() const override;
  bool IsNewbieGuiding() const { return currentNewbieGuideId != 0; }

  // Beginning
  using NewbieGuideBaseModel::CheckTriggerCondition;
  using NewbieGuideBaseModel::CheckTriggerTime;
  /// Begins the first lesson that waits for this moment, and tells whether there was one.
  bool CheckTriggerTime(int type, const List<int>& param);
  void CheckTriggerTime(NotifyArg& arg);
  void InPanelCheckTriggerTime(NotifyArg& arg);
  void AccountLevelUp();
  List<Ref<MainLine>> GetMainLineConfListByTriggerTimeType(int type, const List<int>& param) const;
  bool IsContainsTriggerTimeType(const MainLine& row, int type, const List<int>& param) const;
  bool CheckTrigger(int type, const MainLine& row, bool trigger);
  bool CheckTriggerTimeEx(const MainLine& row) const { return true; }  ///< a place for scripts
  bool CheckTriggerCondition(const List<Ref<Condition>>& conditions) const { return allHold(conditions); }
  int GetStartIndexByTriggerTime(int type, const MainLine& row) const;
  void TriggerNewbieGuide(const MainLine& row, int startIndex);

  // Saving and ending
  void RequestSavePoint(NotifyArg& arg);
  Task<> WaitOnePost(KivForm form, NotifyCallback callback);
  void NewbieGuideComplete(NotifyArg& arg);
  /// The running lesson was given up.
  void ClearNewbieGuideInfo() { currentNewbieGuideId = 0; }

  // What the player has had
  void RefreshAllMainLine();
  void SaveNewbie();
  /// Empty when another account played here last.
  List<int> LoadNewbie() const;
  void RemoveNewbie();

  bool Syncable(ChunkType type) override { return type == ChunkType::CHUNK_TYPE_NEWBIE_GUIDE; }
  void Sync(const ChunkNode& chunk) override;
  void LoginReset(const Ref<DAOGameAccount>& loginPack) override;

  // For scripts
  void HeroLevelUp(NotifyArg& arg);
  void RequestSyncState(NotifyArg& arg);

 protected:
  void OnRegistered() override;

 private:
  List<int>& completed() const { return accountModel->GameAccount->newbieGuideMainLine; }
  void keepDeviceOnly(const List<int>& known);
  KivForm saveForm(int id, int choice) const;
  void goOnWithout(int id, int choice, const NotifyCallback& callback);
  void tellUnheard(int id, int choice);
  void loadUnheard();
  bool isOwner() const;

  int choice_ = 0;         // of the lesson that was saved last
  int awaited_ = 0;        // the lesson whose save point has not been answered
  Map<int, int> unheard_;  // lessons that count although no server has answered, with what was chosen
};

}  // namespace Kiv::Models
