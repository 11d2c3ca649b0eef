/*
 * Switches toggles on taps and keeps at most one member of a group on. A toggle outside a group
 * flips itself, while a grouped one hands the tap to its group. Every change of state goes through
 * `Toggle::set`, which reports to the group, even when it is silent; the group answers by
 * switching the former member off through the same method.
 */
#include "engine/ui/toggle.h"
#include "engine/core/class_tables.h"
#include "engine/ui/input_field.h"

ENGINE_CLASS(engine::Toggle, (engine::Clicks), ())
ENGINE_PROPERTIES(engine::Toggle, ((on, setOn), (mark, setMark)))
ENGINE_CLASS(engine::ToggleGroup, (engine::Component), ())
ENGINE_PROPERTIES(engine::ToggleGroup, ((members, setMembers)))

namespace engine {

void Toggle::set(bool on, Notify notify) {
  on_ = on;
  showMark();
  if (Ref<ToggleGroup> group = group_) group->follow(*this);
  if (notify == Notify::Tell) changed(on);
}

void Toggle::setMark(Ref<Graphic> mark) {
  mark_ = std::move(mark);
  showMark();
}

void Toggle::showMark() {
  if (mark_) mark_->setEnabled(on_);
}

void Toggle::onPointer(const PointerEvent& event) {
  // A handler of `changed` may drop the last reference to this toggle, and the base class still
  // needs it afterwards.
  Ref<Toggle> self = this;
  if (event.kind == Pointer::Click && interactable()) {
    InputField::endTyping();
    if (Ref<ToggleGroup> group = group_) {
      // A tap on the active member changes nothing, so tapping cannot switch a whole group off.
      if (group->active() != self) group->activate(self, Notify::Tell);
    } else {
      set(!on_, Notify::Tell);
    }
  }
  Clicks::onPointer(event);
}

void ToggleGroup::onStart() {
  if (members_.empty()) setMembers(node().componentsBelow<Toggle>());
}

void ToggleGroup::setMembers(List<Ref<Toggle>> members) {
  // A toggle that has joined another group meanwhile keeps that one.
  for (const Ref<Toggle>& old : members_)
    if (old && old->group_ == Weak<ToggleGroup>(this)) old->group_ = {};
  members_ = std::move(members);
  active_ = nullptr;
  // If several members are already on, the last of them wins: each call of `follow` silently
  // switches off the one before.
  for (const Ref<Toggle>& member : members_) {
    if (!member) continue;
    member->group_ = this;
    follow(*member);
  }
}

/// Keeps at most one member on.
void ToggleGroup::follow(Toggle& changed) {
  if (changed.on() == (active_ == &changed)) return;
  // The new member is entered before the old one goes off. The nested call for the old one then
  // finds it neither on nor active and returns, which ends the recursion.
  Ref<Toggle> before = std::exchange(active_, changed.on() ? &changed : nullptr);
  if (before && changed.on()) before->set(false, Notify::Silent);
}

void ToggleGroup::activate(const Ref<Toggle>& member, Notify notify) {
  int index = member ? members_.indexOf(member) : -1;
  if (index < 0) return;
  Ref<Toggle> before = active_;
  // Silent, so that listeners hear of the change only when both toggles have their new state:
  // first the old one's false, then the new one's true.
  member->set(true, Notify::Silent);
  if (notify == Notify::Silent) return;
  if (before != member) {
    if (before) before->changed(false);
    member->changed(true);
  }
  activated(member, index);
}

void ToggleGroup::activate(int index, Notify notify) {
  if (members_.hasIndex(index)) activate(members_[index], notify);
}

}  // namespace engine
