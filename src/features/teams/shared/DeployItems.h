#pragma once
#include "features/teams/DeployBindings.h"
#include "net/records/Heroes.h"

// The cards and labels of the deploy screens.

namespace Kiv::UI {

/// Companions have no job to show.
void ShowNameAndJob(const DAOHero& hero, const Ref<Text>& name, const Ref<UIImageClip>& job);
/// On a card of the bench, where it makes room for the job.
void ShowBenchLevel(const DAOHero& hero, const Ref<Text>& level);

/// The name of a hero, the data, above his head.
class DeployHeadItem : public Shows<Ref<DAOHero>, UI::View::UIDeployHeadItem> {
 public:
  void RefreshView() override;
};

/// A card on the bench.
class IDeployStorageItem {
 public:
  virtual ~IDeployStorageItem() = default;
  virtual Ref<DAOHero> hero() const = 0;
  virtual void hero(const Ref<DAOHero>& value) = 0;
  /// He is in the team.
  virtual bool IsJoin() const = 0;
  virtual void IsJoin(bool value) = 0;
  virtual bool IsSelect() const = 0;
  virtual void IsSelect(bool value) = 0;
};

/// A hero on the bench, the data.
class DeployStorageItem : public Shows<Ref<DAOHero>, UI::View::UIDeployHeroItem>, public IDeployStorageItem {
 public:
  Action<IDeployStorageItem&> OnClick;

  Ref<DAOHero> hero() const override { return shown(); }
  void hero(const Ref<DAOHero>& value) override { SetData(value); }
  bool IsJoin() const override { return JoinImg->active(); }
  void IsJoin(bool value) override { JoinImg->setActive(value); }
  bool IsSelect() const override { return SelectImg->active(); }
  void IsSelect(bool value) override { SelectImg->setActive(value); }

  void OnInitialize() override;
  void RefreshView() override;
};

}  // namespace Kiv::UI
