/*
 * Searches the occupation table in both directions, from job to category and from category to
 * jobs. Both go through firstRow, so the first matching row wins if several fit.
 */
#include "core/HeroJobExtention.h"

#include "config/GameConfigMgr.h"

namespace Kiv::Game::Enum {
namespace {

template <class Test>
Ref<ConfigOccupationTree> firstRow(Test&& test) {
  auto tables = GameConfigMgr::Instance()->config();
  // Without loaded tables the result is null, which callers turn into NONE or an empty list.
  return tables ? tables->OccupationTree.find(test) : nullptr;
}

}  // namespace

HeroJobCategory HeroJobExtention::ToCategory(HeroJob job) {
  auto row = firstRow([&](const Ref<ConfigOccupationTree>& row) {
    return row->jobs.any([&](const Ref<ConfigOccupationTreeJob>& each) { return each->occupation == job; });
  });
  return row ? row->id : HeroJobCategory::NONE;
}

List<Ref<ConfigOccupationTreeJob>> HeroJobExtention::GetJobs(HeroJobCategory category) {
  auto row = firstRow([&](const Ref<ConfigOccupationTree>& row) { return row->id == category; });
  return row ? row->jobs : List<Ref<ConfigOccupationTreeJob>>();
}

}  // namespace Kiv::Game::Enum
