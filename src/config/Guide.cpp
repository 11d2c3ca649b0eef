/*
 * Registers the row types for the newbie guide, dialogues and battle speech, and implements their
 * lookups. A main line leads to its script, and a weak main line to its points, through
 * mainLineId; a drama leads to the next one through the ids in its options. Dialogue text is kept
 * as a language key and translated when content() is called.
 */
#include "config/Guide.h"
#include "config/GameConfigMgr.h"
#include "config/Lookup.h"
#include "engine/core/class_tables.h"
#include "framework/Languages.h"

// Fields are registered under their own names, except where a pair gives another: contentKey goes
// by "content" in the data. The method content() can therefore return the translated text while
// the row keeps the key.
ENGINE_CLASS(Kiv::Config::ConfigNewbieGuideTriggerTimeItem, (),
             (triggerTimeType, triggerTimeParam1, triggerTimeParam2, triggerTimeParam3, triggerTimeParam4,
              triggerTimeParam5, triggerTimeParam6, step))
ENGINE_CLASS(Kiv::Config::ConfigNewbieGuideTriggerCondItem, (),
             (triggerCondType, triggerCondParam1, triggerCondParam2, triggerCondParam3, triggerCondParam4))
ENGINE_CLASS(Kiv::Config::ConfigNewbieGuideMainLine, (),
             (id, version, priority, triggerLevelLimit, savePoint, triggerTimes, triggerConds, compCondType,
              compCondParam1, compCondParam2))
ENGINE_CLASS(Kiv::Config::ConfigNewbieGuideScriptStep, (),
             (step, stopGame, type, param1, param2, param3, param4, reward, rewardType, button, showTip,
              arrowDir, offsetX, offsetY, showBlack))
ENGINE_CLASS(Kiv::Config::ConfigNewbieGuideScript, (), (id, mainLineId, steps))
ENGINE_CLASS(Kiv::Config::ConfigNewbieGuideWeakMainLine, (),
             (id, priority, compCondType, compCondParam1, compCondParam2, triggerConds))
ENGINE_CLASS(Kiv::Config::ConfigNewbieGuideWeakPoint, (),
             (id, mainLineId, type, effectType, buttonPath, param1, param2, param3, param4, offsetX, offsetY,
              rotateZ, redPath, triggerTimes))
ENGINE_CLASS(Kiv::Config::ConfigDramaNextOption, (), (next, option))
ENGINE_CLASS(Kiv::Config::ConfigDrama, (),
             (id, type, speaker, speakerPos, speakerName, (contentKey, "content"), options))
ENGINE_CLASS(Kiv::Config::ConfigBtTalkList, (), (matchType, matchP1, matchP2, method, talk))
ENGINE_CLASS(Kiv::Config::ConfigBtTalk, (), (monsterId, talkList))

// Scripts read these texts in the language of the player, as the game does, and write their keys.
ENGINE_PROPERTIES(Kiv::Config::ConfigDrama, ((content, contentKey)))

namespace Kiv::Config {

// Translates on each call and leaves contentKey untouched, so the stored row stays free of any one
// language.
std::string ConfigDrama::content() const { return ToLang(contentKey); }

// Returns a reference into the tables, not a copy; don't hold it beyond the life of the tables.
const List<Ref<ConfigNewbieGuideMainLine>>& GameConfigMgr::GetNewbieGuideMainLine() const {
  return tables().NewbieGuideMainLine;
}

Ref<ConfigNewbieGuideMainLine> GameConfigMgr::FindNewbieGuideMainLine(int id) const {
  return first<&GameConfigNew::NewbieGuideMainLine, &ConfigNewbieGuideMainLine::id>(id);
}

// Takes the id of the main line, not of the script. Pass the id of a row from
// FindNewbieGuideMainLine.
Ref<ConfigNewbieGuideScript> GameConfigMgr::FindNewbieGuideScript(int mainLineId) const {
  return first<&GameConfigNew::NewbieGuideScript, &ConfigNewbieGuideScript::mainLineId>(mainLineId);
}

const Map<int, Ref<ConfigNewbieGuideWeakMainLine>>& GameConfigMgr::newbieGuideWeakMainLineDic() const {
  return tables().NewbieGuideWeakMainLine;
}

// Builds a new map on each call, so keep the result instead of calling this in a loop. Points
// whose mainLineId runs 3, 5, 3 give two entries under 3, in table order, and one under 5. A main
// line without points has no key at all, so check before indexing.
Map<int, List<Ref<ConfigNewbieGuideWeakPoint>>> GameConfigMgr::GetNewbieGuideWeakPointDic() const {
  Map<int, List<Ref<ConfigNewbieGuideWeakPoint>>> points;
  for (const Ref<ConfigNewbieGuideWeakPoint>& point : tables().NewbieGuideWeakPoint)
    points.ensure(point->mainLineId).add(point);
  return points;
}

Ref<ConfigNewbieGuideWeakPoint> GameConfigMgr::GetNewbieGuideWeakPoint(int id) const {
  return first<&GameConfigNew::NewbieGuideWeakPoint, &ConfigNewbieGuideWeakPoint::id>(id);
}

Ref<ConfigDrama> GameConfigMgr::FindDrama(int id) const { return tables().Dramas.find(id); }

const Map<int, Ref<ConfigDrama>>& GameConfigMgr::FindAllDrama() const { return tables().Dramas; }

// Tells an unknown talker from a silent one: without a row the result is unset, while a row with
// no lines gives a list that is set but empty.
Opt<List<Ref<ConfigBtTalkList>>> GameConfigMgr::FindBtTalkList(const std::string& talker) const {
  Ref<ConfigBtTalk> row = tables().BtTalk.find(talker);
  if (!row) return {};
  return row->talkList;
}

}  // namespace Kiv::Config
