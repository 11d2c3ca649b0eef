#include "ui/widgets/TransEvent.h"

#include "engine/core/class_tables.h"

ENGINE_CLASS(TransEvent, (engine::Component), (TransObj, TransObj2))

using namespace engine;

bool TransEvent::wantsPointer(const PointerEvent& event) const {
  return event.kind != Pointer::Enter && event.kind != Pointer::Exit && event.kind != Pointer::Drop &&
         event.kind != Pointer::Submit;
}

void TransEvent::onPointer(const PointerEvent& event) {
  if (!TransObj) return;
  PointerEvent submit = event;
  submit.kind = Pointer::Submit;
  for (const Ref<Node>& receiver : {TransObj, TransObj2}) {
    if (!receiver) continue;
    if (event.kind == Pointer::Click) deliver(submit, receiver);
    deliver(event, receiver);
  }
}
