/*
 * Builds one log entry from an event's name and the members that its class tables list.
 */
#include "features/tracking/shared/EventDump.h"

#include "engine/core/class_tables.h"
#include "framework/GameSetting.h"

namespace NSThirdSDK {

void DumpEvent(std::string_view service, const TrackEvent& evt) {
  // Checked first, so other runs spend no time on building the text.
  if (!GameSettingInstance::DevEnvironment) return;
  std::string dump = format("[Analytics {0}] evtName : {1}\n", service, evt.evtName) + "{";
  for (const Member& member : classOf(evt)->allMembers())
    dump += format("\n\t{0} : {1}", member.name, *getMember(evt, member.name));
  logInfo(dump + "\n}");
}

}  // namespace NSThirdSDK
