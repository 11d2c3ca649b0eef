/*
 * Passes pointer events on to one or two other nodes, in order, and skips the second if it lies
 * below the one that took the event.
 */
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
  Ref<Node> taker;
  for (const Ref<Node>& receiver : {TransObj, TransObj2}) {
    if (!receiver || (taker && receiver->isBelow(*taker))) continue;  // what stands above both hears it once
    // A click goes out twice, first as a Submit and then as itself; wantsPointer declines a Submit
    // from outside.
    if (event.kind == Pointer::Click) deliver(submit, receiver);
    taker = deliver(event, receiver);
  }
}
