#pragma once
#include "engine/script/tree.h"
#include "framework/Prelude.h"

// What behaviour trees call things, by number or by name.

namespace Kiv::Ai {

enum class Camp : int { Invalid = 0, Hero = 1, Monster = 2, Ally = 3, Enemy = 4 };

/// Weapon lines and jobs of heroes, and kinds of monsters.
enum class Character : int {
  None = 0,
  Monster = 1,
  SummonGod = 2,
  Elite = 3,
  Boss = 4,
  WorldBoss = 5,
  DramaNPC = 6,
  Samurai = 7,
  Assasin = 8,
  Witch = 9,
  Knight = 10,
  Ranger = 12,
  Priest = 14,
  Warrior = 15,
  Berserker = 16,
  Gladiator = 17,
  Assassin = 18,
  Pirate = 19,
  Ninja = 20,
  Pyromancer = 21,
  Elementalist = 22,
  Necromancer = 23,
  Lancer = 24,
  Paladin = 25,
  Gragoon = 26,
  Hunter = 27,
  Rogue = 28,
  Trapper = 29,
  PriestPriest = 30,
  Punisher = 31,
  Archon = 32,
};

enum class State : int {
  Normal = 0,
  Confusion = 1,
  Freeze = 2,
  Scoff = 3,
  Dizziness = 4,
  Deadly = 5,
  Clear = 6,
  Invisible = 7,
  Stone = 8,
  Cursed = 9,
  Silenced = 10,
  Poisoned = 11,
};

enum class TargetQueueSortFunctions : int {
  HpAscending = 1,
  HpDescending = 2,
  HpPersentAscending = 5,
  HpPersentDescending = 6,
};
enum class SkillQueueSortFunctions : int { IDAscen = 1 };
enum class SortDirection : int { Ascending = 1, Descending = 2 };

enum class ActorGender : int { None = 0, Male = 1, Female = 2 };
enum class ActorType : int { Hero = 1, Monster = 2, Boss = 3, Npc = 4 };
enum class ActorTeam : int { Player = 1, Opponent = 2, Ally = 3, Enemy = 4 };
enum class WeaponType : int { Samurai = 1, Assasin = 2, Witch = 3, Knight = 4, Ranger = 6, Priest = 8 };
enum class SkillType : int { None = 0, Active = 1, Passive = 2, Chant = 3, Normal = 4, Summon = 4 };

/// The keys of the battle logic's attributes.
enum class ActorAttribute : int {
  HP = 11,
  ATK = 12,
  Defence = 13,
  Accuracy = 14,
  Speed = 15,
  Evasion = 16,
  Crit = 17,
  CritMult = 18,
  DamageReduce = 19,
  CureWeakness = 21,
  NormalizedActionBar = 100,
  Resurrection = 200,
  Invisible = 201,
  Taunt = 202,
  Silent = 203,
  Frozen = 204,
  Petrifaction = 205,
  Vertigo = 206,
  Metamorphosis = 207,
  Confusion = 208,
  Shield = 209,
  Summoner = 210,
  Charm = 211,
};
enum class ActorAttributeValueType : int { PanelValue = 1, CurrentValue = 2, Persent = 3 };

/// Lists that a tree has put aside during its run. Available and All are there from the start.
enum class QueueCacheLevel : int { Available = 0, L1 = 1, L2 = 2, L3 = 3, L4 = 4, L5 = 5, All = 1000 };

}  // namespace Kiv::Ai
