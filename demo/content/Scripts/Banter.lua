-- What fighters say when their turn begins and when a blow hits them. It is one at a time, with a silence behind
-- each word. Nobody talks while the player learns to fight, and a story has the field for itself.

local PAUSE, LONG_PAUSE = 5, 8  -- turns between two words, and before somebody complains of a blow
local HURT, DEATH = 8, 16       -- of a hit

local words, silence = 0, 0  -- of this battle, and the turns since the last one

local function find(name) return class("LumoSDK.Core.Framework").Instance().mvc:Find(name) end
local function bubbles() return find("Kiv.Controllers.BattleBubbleTalkController") end

local function maySpeak(pause)
  local said = #bubbles().history
  if said ~= words then words, silence = said, 0 end
  return silence >= pause and find("Kiv.Models.QuestModel"):CheckStageComplete(0, 1, 2)
end

local ask
ask = patch("Kiv.Battle3.BattleModel", "SyncRequireInput", function(battle, message)
  ask(battle, message)
  local fighter = battle.caster
  if not fighter then return end
  fighter.roundCount, silence = fighter.roundCount + 1, silence + 1
  if maySpeak(PAUSE) then battle.notifier:SendNotify("ROUND_BEGIN", fighter) end
end)

local show
show = patch("Kiv.Battle3.BattleUIController", "OnDamgaeDisplay", function(hud, arg)
  show(hud, arg)
  local hit = arg.Params
  if hit.act & (HURT | DEATH) ~= HURT or not maySpeak(LONG_PAUSE) then return end
  local victim = hud.battleModel:FindAvatarInfo(hit.actor)
  bubbles():OnAvatarUnderAttack(class("LumoSDK.Notification.NotifyArg") { Params = victim })
end)

class("Kiv.Notify.NotifyHelper").ReceiveByName("ENTER_BATTLE_SCENE", function() words, silence = 0, 0 end)

class("Kiv.Notify.NotifyHelper").ReceiveByName("PLAY_DRAMA", function()
  local talk = bubbles()
  if talk then talk:OnBattleOver() end
end)
