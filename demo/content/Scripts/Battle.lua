-- The rules of battle. The client sends the set-up once and then a command for every turn; each answer says what
-- happens next, up to the next turn that somebody has to choose. The same set-up and the same commands always
-- give the same battle.
--
-- The server computes the matches of the arena with this same file.
--
-- In every round all who live act once, the fastest first. A turn for which no move comes is played here.
-- No fighter misses with a skill that he uses for the first time: so beginners see what it does.

local Json = require "Json"

local Host, Rival = 1, 2
local Result = { Lose = 0, Win = 1, Run = 2 }
local Hero, Companion = 1, 4  -- as an actorType
local State = {
  GameOver = 2, GameStart = 3, BattleStart = 4, BattleOver = 5, BattleNext = 6, RoundStart = 10,
  RoundInput = 13, RoundCast = 15, RoundOver = 16,
}
local Msg = {
  Cast = 1, Buff = 2, Attribute = 3, Skill = 4, Hit = 5, Create = 6, Finish = 7, Exception = 9, Snapshot = 10,
  Input = 11, Common = 12, Rating = 13, Log = 14, Info = 15,
}
local Hit = { ShowHp = 1, Critical = 2, Miss = 4, Hurt = 8, Death = 16, Revival = 32, Remove = 64 }
local BuffAct = { Add = 1, Execute = 2, Remove = 4, Age = 0 }
local Hp, Attack, Armour, Accuracy, Speed, Evasion, Critical, CriticalBy, Reduce, Queue =
  "11", "12", "13", "14", "15", "16", "17", "18", "19", "100"

-- Of the tables
local Target = { Enemy = 2, Ally = 4, Self = 8, Fallen = 32 }
local SkillType = { Passive = 2, Chant = 3 }
local Healing, Summoning = 5, 4
local BuffType = { Provoked = 3, Hidden = 4, Wound = 5, Helpless = 6 }
local ForEver = 999
local Places = 6  -- of each side

-- Healers could keep a match between players going for hours. From this round on the field itself takes part:
-- every blow hurts more, and more with each round.
local SuddenDeath = { round = 25, growth = 0.5, caster = 9999, skill = 1, buff = 511 }

local battle  -- the one that is fought now

local function tables() return class("Kiv.Config.GameConfigMgr").Instance() end

-- Chance, in ten-thousandths. Lua's own would differ from battle to battle.
local function happens(chance)
  battle.seed = (battle.seed * 1103515245 + 12345) % 2147483648
  return battle.seed // 65536 % 10000 < chance
end

local function seedOf(text)
  local seed = 7
  for i = 1, #text do seed = (seed * 31 + text:byte(i)) % 2147483648 end
  return seed
end

-- Messages

local function say(kind, message)
  message = message or {}
  message.type, message.state = kind, battle.state
  battle.said[#battle.said + 1] = message
end

local function answer()
  battle.serial = battle.serial + 1
  battle.last = Json.write { serial = tostring(battle.serial), msgs = battle.said }
  battle.said = {}
  return battle.last
end

-- Actors

local function alive(camp)
  local found = {}
  for _, actor in ipairs(battle.actors) do
    if actor.here and actor.hp > 0 and (not camp or actor.camp == camp) then found[#found + 1] = actor end
  end
  return found
end

-- Attributes with all that buffs add to them.
local function value(actor, key)
  local sum = actor.attrs[key] or 0
  for _, buff in ipairs(actor.buffs) do
    if buff.row.influence_type == key and buff.row.buff_type < BuffType.Provoked then
      sum = sum + (actor.attrs[key] or 0) * buff.row.compute_para
    end
  end
  return sum
end

local function underBuff(actor, kind)
  for _, buff in ipairs(actor.buffs) do
    if buff.row.buff_type == kind then return buff end
  end
end

local function sayBuff(actor, buff, act, cast)
  say(Msg.Buff, {
    actor = actor.id, caster = cast and cast.caster or 0, skill = cast and cast.skill or 0, buffId = buff.id,
    buffCfgId = buff.row.buff_id, lifeTime = buff.rounds, act = act,
  })
end

local function addBuff(actor, id, source, cast, rounds)
  local row = tables():FindNewBuffData(id)
  if not row or actor.hp <= 0 then return end
  battle.lastId = battle.lastId + 1
  local buff = {
    id = battle.lastId, row = row, rounds = rounds or row.run_round, source = source,
    fresh = cast and cast.caster == actor.id,  -- the turn in which he casts it does not count
  }
  actor.buffs[#actor.buffs + 1] = buff
  sayBuff(actor, buff, BuffAct.Add, cast)
end

-- Changes health and shows it; `act` says how.
local function hurt(actor, change, act, cast)
  local before = actor.hp
  actor.hp = math.max(0, math.min(actor.maxHp, before + change))
  if before == 0 then actor.died = nil end
  if actor.hp == 0 then
    act = act | Hit.Death
    actor.died = { round = battle.round, wave = battle.wave }
    if actor.camp == Rival or actor.entry.isCalled then  -- makes place for whoever comes next
      act, actor.here = act | Hit.Remove, false
    end
  end
  local caster, skill = cast and cast.caster or 0, cast and cast.skill or 0
  say(Msg.Hit, { actor = actor.id, caster = caster, skill = skill, act = act, val = actor.hp - before })
  say(Msg.Attribute, { actor = actor.id, caster = caster, skill = skill, curAttrs = { [Hp] = actor.hp } })
end

-- The buffs of a boss or of the tower last the whole battle. Their skills say which side gets them.
local function enchant(actor)
  for _, id in ipairs(battle.spells or {}) do
    local skill = tables():FindNewSkillData(tables():FindConfigMonsterHidden(id).skillId)
    if skill and actor.camp == (skill.cast_target & Target.Enemy ~= 0 and Rival or Host) then
      for _, buff in ipairs(skill.moreover_buff) do addBuff(actor, buff, actor, nil, ForEver) end
    end
  end
end

-- All that there is to know of an actor now.
local function describe(actor)
  local entry, current, fixed, skills, buffs = actor.entry, {}, {}, {}, {}
  for key, number in pairs(actor.attrs) do current[key], fixed[key] = number, number end
  current[Hp], fixed[Hp] = actor.hp, actor.maxHp
  for i, skill in ipairs(actor.skills) do
    skills[i] = { id = skill.id, cd = skill.cd, slot = skill.slot, level = skill.level }
  end
  for i, buff in ipairs(actor.buffs) do buffs[i] = { id = buff.id, cfgId = buff.row.buff_id, lifeTime = buff.rounds } end
  return {
    actorId = actor.id, configId = entry.configId, ai = entry.ai, camp = actor.camp, slot = actor.slot,
    actorType = entry.actorType, inputType = entry.inputType, skills = skills, buffs = buffs,
    curAttrs = current, fixAttrs = fixed,
  }
end

local function enter(entry)
  battle.lastId = battle.lastId + 1
  local full = entry.initAttrs or entry.attrs
  if entry.camp == 2 and full[Hp] < entry.attrs[Hp] then  -- a clan's boss comes with his wounds in initAttrs
    entry.attrs, full = full, entry.attrs
  end
  local actor = {
    id = battle.lastId, camp = entry.camp, slot = entry.slot, entry = entry, attrs = entry.attrs, buffs = {},
    skills = {}, here = true, hp = entry.attrs[Hp], maxHp = math.max(full[Hp], entry.attrs[Hp]),
    came = { round = battle.round, wave = battle.wave }, turns = 0,
  }
  for _, skill in ipairs(entry.skills or {}) do
    local row = tables():FindNewSkillData(skill.id)
    if row then
      actor.skills[#actor.skills + 1] =
        { id = skill.id, cd = skill.cd, slot = skill.slot, level = skill.level, row = row, casts = 0 }
    end
  end
  battle.actors[#battle.actors + 1] = actor
  say(Msg.Create, { actor = actor.id, actorInfo = describe(actor) })
  for _, skill in ipairs(actor.skills) do
    if skill.row.skill_type == SkillType.Passive then
      for _, buff in ipairs(skill.row.moreover_buff) do addBuff(actor, buff, actor, nil, ForEver) end
    end
  end
  enchant(actor)
end

-- Whom a skill may be cast at now

local function fallen(camp)
  local found = {}
  for _, actor in ipairs(battle.actors) do
    if actor.here and actor.hp <= 0 and actor.camp == camp then found[#found + 1] = actor end
  end
  return found
end

local function freePlaces(camp)
  local taken, free = {}, {}
  for _, actor in ipairs(battle.actors) do
    if actor.here and actor.camp == camp then taken[actor.slot] = true end
  end
  for slot = 1, Places do
    if not taken[slot] then free[#free + 1] = { camp = camp, slot = slot, id = slot, hp = 0 } end
  end
  return free
end

local function targetsOf(actor, skill)
  local row = skill.row
  if row.skill_type == SkillType.Passive then return {} end
  if actor.chant and actor.chant ~= skill then return {} end
  if row.compute_standard == Summoning then return freePlaces(actor.camp) end
  if row.cast_target & Target.Self ~= 0 then return { actor } end
  if row.cast_target & Target.Fallen ~= 0 then return fallen(actor.camp) end
  if row.cast_target & Target.Ally ~= 0 then return alive(actor.camp) end

  local provoked = underBuff(actor, BuffType.Provoked)
  if provoked and provoked.source.hp > 0 then return { provoked.source } end
  local seen = {}
  for _, enemy in ipairs(alive(3 - actor.camp)) do
    if not underBuff(enemy, BuffType.Hidden) then seen[#seen + 1] = enemy end
  end
  return #seen > 0 and seen or alive(3 - actor.camp)
end

local function places(actors)
  local found = {}
  for i, actor in ipairs(actors) do found[i] = { camp = actor.camp, slot = actor.slot } end
  return found
end

-- Casting

-- The part of his attack that the skill's description names.
local function strength(skill, row) return row.compute_para + (skill.level - 1) * row.skill_upgrade_para end

local function strike(actor, target, row, skill, cast)
  if not happens(value(actor, Accuracy) - value(target, Evasion)) and skill.casts > 0 then
    return say(Msg.Hit, { actor = target.id, caster = cast.caster, skill = cast.skill, act = Hit.Miss, val = 0 })
  end
  local act = Hit.ShowHp | Hit.Hurt
  local damage = value(actor, Attack) * strength(skill, row)
  if battle.isDeadly then damage = damage * (1 + (battle.round - SuddenDeath.round + 1) * SuddenDeath.growth) end
  damage = damage * 100 / (100 + math.max(0, value(target, Armour))) * (1 - value(target, Reduce) / 10000)
  if happens(value(actor, Critical)) then
    damage, act = damage * value(actor, CriticalBy) / 10000, act | Hit.Critical
  end
  hurt(target, -math.max(1, math.floor(damage)), act, cast)
end

-- Whoever is called has half of his caller's strength, and moves by himself.
local function call(actor, monster, place)
  local shape, attrs, skills = tables():FindMonsterShapeById(monster), {}, {}
  for key, number in pairs(actor.attrs) do attrs[key] = number end
  attrs[Hp], attrs[Attack] = math.ceil(actor.maxHp / 2), math.ceil(actor.attrs[Attack] / 2)
  for i, id in ipairs(shape.skillIds) do skills[i] = { id = id, cd = 0, slot = i, level = 1 } end
  enter {
    configId = tostring(monster), ai = shape.ai, camp = place.camp, slot = place.slot, actorType = 2, inputType = 2,
    attrs = attrs, skills = skills, isCalled = true,
  }
  say(Msg.Attribute, { actor = battle.actors[#battle.actors].id, curAttrs = { [Hp] = attrs[Hp] } })
end

-- The first turn of a chant only gathers strength; the next one casts what it is for.
local function chant(actor, skill, aim)
  local follows = skill.row.nextturn_skill
  if actor.chant then
    actor.chant = nil
    return tables():FindNewSkillData(follows)
  end
  actor.chant = skill
  say(Msg.Cast, { actor = actor.id, caster = actor.id, skill = skill.id, times = 1, targets = places { aim } })
  say(Msg.Skill, { actor = actor.id, skill = follows, cd = 0, targets = {} })
end

local function cast(actor, skill, aim)
  battle.state = State.RoundCast
  local row, hits = skill.row, { aim }
  if row.skill_type == SkillType.Chant then
    row = chant(actor, skill, aim)
    if not row then return end
  end
  if row.effective_target == "all" then
    for _, each in ipairs(alive(aim.camp)) do
      if each ~= aim then hits[#hits + 1] = each end
    end
  end
  local of = { caster = actor.id, skill = row.id }
  say(Msg.Cast, { actor = actor.id, caster = actor.id, skill = row.id, times = 1, targets = places(hits) })
  for _, target in ipairs(hits) do
    if row.compute_standard == Summoning then
      call(actor, math.floor(row.compute_para + 0.5), target)
    elseif row.compute_standard == Healing then
      local healed = math.floor(value(actor, Attack) * strength(skill, row))
      if healed > 0 then hurt(target, healed, target.hp > 0 and Hit.ShowHp or Hit.ShowHp | Hit.Revival, of) end
    elseif row.compute_para > 0 then
      strike(actor, target, row, skill, of)
    end
    for _, buff in ipairs(row.moreover_buff) do addBuff(target, buff, actor, of) end
  end
  skill.cd, skill.casts = skill.row.skill_cd, skill.casts + 1
  if skill.cd > 0 then skill.fresh = true end
  say(Msg.Skill, { actor = actor.id, skill = skill.id, cd = skill.cd, targets = {} })
end

-- A simple player: the strongest skill that is ready, at the weakest enemy; healing where somebody needs it.
local function play(actor)
  local best, aim
  for _, skill in ipairs(actor.skills) do
    local targets = skill.cd == 0 and targetsOf(actor, skill) or {}
    table.sort(targets, function(a, b)
      if a.hp == b.hp then return a.id < b.id end
      return a.hp < b.hp
    end)
    local idle = skill.row.compute_standard == Healing and skill.row.compute_para > 0 and targets[1]
      and targets[1].hp > targets[1].maxHp * 0.7
    if targets[1] and not idle and (not best or skill.slot > best.slot) then best, aim = skill, targets[1] end
  end
  if best then cast(actor, best, aim) end
end

-- The course of a battle

-- Companions don't count: many come by themselves.
local function deadHeroes()
  local count = 0
  for _, actor in ipairs(battle.actors) do
    if actor.camp == Host and actor.hp <= 0 and actor.entry.actorType == Hero then count = count + 1 end
  end
  return count
end

local star = {
  [1] = function(cond) return battle.round <= cond.cond1 end,
  [2] = function() return true end,
  [3] = function() return deadHeroes() == 0 end,
  [4] = function(cond) return battle.round <= cond.cond1 end,
}

local function rating(result)
  local row, reached = battle.stars and tables():FindQuestStarCond(battle.stars), {}
  for i, cond in ipairs(row and row.conds or {}) do
    local rule = star[math.tointeger(cond.type)]
    reached[i] = result == Result.Win and rule and rule(cond) and 1 or 0
  end
  return reached
end

-- How far the battle is, and which stars a victory would bring now.
local function sayInfo()
  say(Msg.Info, {
    info = {
      { camp = Host, waveIndex = 1, roundIndex = battle.round }, { camp = Rival, waveIndex = battle.wave, roundIndex = 0 },
    },
  })
  local stars = rating(Result.Win)
  local text = table.concat(stars)
  if text ~= battle.rated then say(Msg.Rating, { gameRating = stars }) end
  battle.rated = text
end

local function startWave()
  battle.state = State.BattleStart
  battle.wave, battle.queue = battle.wave + 1, {}
  sayInfo()
  for _, entry in ipairs(battle.entries) do
    if entry.wave == battle.wave then enter(entry) end
  end
end

local function logOf(actor)
  local skills = {}
  for i, skill in ipairs(actor.skills) do skills[i] = { id = i, skillId = skill.id, castCount = skill.casts } end
  local died = actor.died or { round = 0, wave = 0 }
  return {
    id = actor.id, type = actor.entry.actorType, configId = actor.entry.configId, camp = actor.camp,
    spownRound = actor.came.round, spownWave = actor.came.wave, isDead = actor.hp <= 0, dieRound = died.round,
    dieWave = died.wave, currentHp = actor.hp, maxHp = actor.maxHp, hpPersent = actor.hp / actor.maxHp,
    hasRound = actor.turns, revialCount = 0, skills = skills,
  }
end

local function finish(result)
  battle.state, battle.turn, battle.over = State.GameOver, nil, true
  local stars, actors = rating(result), {}
  for i, actor in ipairs(battle.actors) do actors[i] = logOf(actor) end
  say(Msg.Rating, { gameRating = stars })
  say(Msg.Log, {
    totalRound = battle.round, wave = battle.wave, battleResult = result, gameRating = stars, duration = 0,
    actors = actors,
  })
  say(Msg.Finish, { winer = result == Result.Win and Host or Rival })
end

-- True when the wave, and perhaps the battle, is over.
local function settle()
  if #alive(Host) == 0 then
    finish(Result.Lose)
  elseif #alive(Rival) == 0 then
    battle.state = State.BattleOver
    say(Msg.Common)
    if battle.wave == battle.waves then
      finish(Result.Win)
    else
      startWave()
    end
  else
    return false
  end
  return true
end

local function nextActor()
  while true do
    local actor = table.remove(battle.queue, 1)
    if actor and actor.here and actor.hp > 0 then return actor end
    if not actor then
      battle.round, battle.queue = battle.round + 1, alive()
      table.sort(battle.queue, function(a, b)
        local first, second = value(a, Speed), value(b, Speed)
        if first == second then return a.id < b.id end
        return first > second
      end)
    end
  end
end

local function becomeDeadly()
  battle.isDeadly = true
  local of = { caster = SuddenDeath.caster, skill = SuddenDeath.skill }
  say(Msg.Cast, { actor = of.caster, caster = of.caster, skill = of.skill, times = 1, targets = {} })
  for _, actor in ipairs(alive()) do addBuff(actor, SuddenDeath.buff, actor, of, ForEver) end
end

local function beginTurn(actor)
  battle.state, actor.turns = State.RoundStart, actor.turns + 1
  sayInfo()
  if battle.round == SuddenDeath.round and battle.isMatch and not battle.isDeadly then becomeDeadly() end
  say(Msg.Attribute, { actor = actor.id, curAttrs = { [Queue] = 1 } })
  for i, other in ipairs(battle.queue) do
    if other.here then say(Msg.Attribute, { actor = other.id, curAttrs = { [Queue] = 1 - i / (#battle.queue + 1) } }) end
  end
  for _, buff in ipairs(actor.buffs) do
    if buff.row.buff_type == BuffType.Wound and actor.hp > 0 then
      sayBuff(actor, buff, BuffAct.Execute)
      hurt(actor, math.floor(value(buff.source, Attack) * buff.row.compute_para), Hit.ShowHp | Hit.Hurt)
    end
  end
end

local function endTurn(actor)
  battle.state = State.RoundOver
  local left = {}
  for _, buff in ipairs(actor.buffs) do
    if buff.rounds < ForEver and not buff.fresh then
      buff.rounds = buff.rounds - 1
      sayBuff(actor, buff, buff.rounds > 0 and BuffAct.Age or BuffAct.Remove)
    end
    buff.fresh = false
    if buff.rounds > 0 then left[#left + 1] = buff end
  end
  actor.buffs = left
  for _, skill in ipairs(actor.skills) do
    if skill.cd > 0 and not skill.fresh then skill.cd = skill.cd - 1 end
    skill.fresh = false
  end
  say(Msg.Attribute, { actor = actor.id, curAttrs = { [Queue] = 0 } })
end

local function askFor(actor)
  battle.state, battle.turn = State.RoundInput, actor
  for _, skill in ipairs(actor.skills) do
    say(Msg.Skill, { actor = actor.id, skill = skill.id, cd = skill.cd, targets = places(targetsOf(actor, skill)) })
  end
  say(Msg.Input, { caster = actor.id })
end

-- Goes on until somebody has to choose a move.
local function goOn()
  while not battle.over do
    local actor = nextActor()
    beginTurn(actor)
    if not settle() then
      if actor.hp > 0 and not underBuff(actor, BuffType.Helpless) then return askFor(actor) end
      endTurn(actor)
    end
  end
end

-- Commands

local function begin(setup, text)
  battle = {
    seed = seedOf(text), serial = 0, said = {}, lastId = 0, actors = {}, queue = {}, round = 0, wave = 0,
    waves = 1, state = State.GameStart, rated = "", isMatch = true,
  }
  for _, message in ipairs(setup) do
    if message.type == 201 then battle.entries = message.actors end
    if message.type == 202 then battle.stars = message.gameRating end
    if message.xmId then battle.spells = message.xmId end
    if message.type == 207 then battle.anyMove = message.ignoreInputCheck end
  end
  for _, entry in ipairs(battle.entries) do
    if entry.camp == Rival then battle.waves = math.max(battle.waves, entry.wave) end
    if entry.actorType ~= Hero and entry.actorType ~= Companion then battle.isMatch = false end
  end
  say(Msg.Common)
  startWave()
  if not settle() then goOn() end
  return answer()
end

local function choose(actor, command)
  for _, skill in ipairs(actor.skills) do
    if skill.id == command.skill and skill.cd == 0 and actor.id == command.caster then
      for _, target in ipairs(targetsOf(actor, skill)) do
        if target.camp == command.targetCamp and target.slot == command.targetSlot then return skill, target end
      end
    end
  end
end

-- For developers: whoever is there casts any of his skills at anybody, in or out of turn.
local function chooseFreely(command)
  local caster, target
  for _, actor in ipairs(battle.actors) do
    if actor.here and actor.id == command.caster then caster = actor end
    if actor.here and actor.camp == command.targetCamp and actor.slot == command.targetSlot then target = actor end
  end
  for _, skill in ipairs(caster and target and caster.skills or {}) do
    if skill.id == command.skill then return skill, target, caster end
  end
end

local function refuse(actor)
  say(Msg.Exception, { camp = actor.camp, code = 1, msg = "this move is not possible" })
  askFor(actor)
end

local function take(commands)
  local command, actor = commands[1], battle.turn
  if battle.over or command.serial ~= tostring(battle.serial) then return battle.last end
  if command.type == 104 then
    finish(Result.Run)
    return answer()
  end
  if command.type == 103 then
    local skill, target, caster = choose(actor, command)
    if battle.anyMove then skill, target, caster = chooseFreely(command) end
    if not skill then
      refuse(actor)
      return answer()
    end
    cast(caster or actor, skill, target)
  elseif command.type == 102 then
    play(actor)
  end
  endTurn(actor)
  if not settle() or not battle.over then goOn() end
  return answer()
end

-- The field at the turn that waits, for a client who has lost track. It is nothing new, so it keeps the serial.
local function snapshot()
  if battle.over then return battle.last end
  local actors, choices = {}, {}
  for _, actor in ipairs(battle.actors) do
    if actor.here then actors[#actors + 1] = describe(actor) end
  end
  for i, skill in ipairs(battle.turn.skills) do
    choices[i] = { skill = skill.id, targets = places(targetsOf(battle.turn, skill)) }
  end
  local field = {
    type = Msg.Snapshot, state = State.RoundInput, intputActor = battle.turn.id, inputSkills = choices, actors = actors,
  }
  return Json.write { serial = tostring(battle.serial), msgs = { field } }
end

function PublicMsgInterface(text)
  local messages = Json.read(text)
  if messages[1].type == 205 then return snapshot() end
  if messages[1].type > 200 then return begin(messages, text) end
  return take(messages)
end
