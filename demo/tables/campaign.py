"""The campaign behind the first island, its harder difficulties, the dungeons and the tower.

What is written here by hand is short: who stands where. Strength, costs and rewards follow from one number, the
rank: 0 on the easy first island, and one more with each island.
"""

PLUM, MOSS, COAL, DEW, GRUMBLE, IMP, EMBER, RIPPLE, BRAMBLE = 5001, 5002, 5003, 5004, 5010, 5101, 5201, 5202, 5203
SOOTBEARD, FOGMOTHER, OLDROOT, RATTLE, FROSTWHISKER, CINDER = range(5011, 5017)

# Bosses are as strong as Old Grumble and look like one of their people.
BOSSES = {
    SOOTBEARD: (COAL, 'Sootbeard', 'Foreman of the mine', 'Has not washed since the mine was opened.'),
    FOGMOTHER: (RIPPLE, 'Fogmother', 'Keeper of the coast', 'Makes the fog herself, every morning.'),
    OLDROOT: (BRAMBLE, 'Oldroot', 'Eldest of the wood', 'Slow to anger, and slower to stop.'),
    RATTLE: (IMP, 'King Rattle', 'Lord of the dunes', 'All bones, and proud of each.'),
    FROSTWHISKER: (DEW, 'Frostwhisker', 'Warden of the pass', 'Lets nobody by without a scarf.'),
    CINDER: (EMBER, 'Cinder', 'Heart of the mountain', 'The reason why the islands drifted apart.'),
}

# What a boss says to whoever meets him for the first time, and when he has lost.
WORDS = {
    SOOTBEARD: ('No visitors in the shaft! And why are you so clean?',
                'Fine, have your signposts back. They were too salty anyway.'),
    FOGMOTHER: ('Hush! I have only just put the coast to bed.',
                'Take the loud one with you. He has scared away my best fog.'),
    OLDROOT: ('Three hundred years I have stood here, and nobody has ever said hello.',
              'Hello, then. That was all I was waiting for.'),
    RATTLE: ('Kneel! I would show you how, but my knees are over there somewhere.',
             'I shall rattle more quietly from now on. Except on birthdays.'),
    FROSTWHISKER: ('Halt! No scarf, no pass. I have knitted that rule myself.',
                   'Warm enough, I see. Mind the mountain: it has not had guests for a long time.'),
    CINDER: ('This was one island once, and so loud. I only wanted a little quiet.',
             'It was far too quiet. Will you come again? Then I let go, and the islands drift back together.'),
}

# Which companion stands by the player when he first meets the boss of an island, once they have joined him.
LANCE, GIFRE, DOOKI, TIKKI = range(1, 5)
COMPANIONS = {2: LANCE, 3: GIFRE, 4: LANCE, 5: DOOKI, 6: DOOKI, 7: TIKKI}

# Islands 2 to 7: name, stars that open it, and its stages with their waves. The last stage is the boss's.
ISLANDS = [
    ('Copper Hills', 3, [
        ('The cart track', 'Somebody has eaten the signposts.', [[COAL, 0, PLUM]]),
        ("Miners' camp", 'The fire is warm. The cooks are not friendly.', [[COAL, MOSS], [COAL, 0, DEW]]),
        ('The slag heap', 'It moves when nobody looks.', [[PLUM, COAL, PLUM], [MOSS, DEW]]),
        ('The deep shaft', 'The foreman wants a word.', [[COAL, 0, COAL], [0, SOOTBEARD, 0, PLUM]])]),
    ('Fog Coast', 10, [
        ('Wreck beach', 'A piece of a map lies in the sand.', [[DEW, RIPPLE, PLUM]]),
        ('Tide pools', 'Every puddle has an opinion.', [[RIPPLE, MOSS], [MOSS, DEW, MOSS]]),
        ('The lighthouse', 'Its light is on, but who lit it?', [[IMP, 0, IMP], [COAL, RIPPLE, PLUM]]),
        ('Heart of the fog', 'You hear her long before you see her.', [[MOSS, DEW, MOSS], [IMP, FOGMOTHER, IMP]])]),
    ('Amber Wood', 18, [
        ('Leaf fall', 'Not every heap of leaves is one.', [[MOSS, BRAMBLE, MOSS]]),
        ('Mushroom ring', 'Do not step inside. Too late.', [[PLUM, PLUM, PLUM], [BRAMBLE, DEW]]),
        ('Thorn alley', 'The path is narrower than it was.', [[BRAMBLE, 0, BRAMBLE], [MOSS, COAL, MOSS]]),
        ('The old oak', 'It has been waiting for three hundred years.', [[MOSS, BRAMBLE], [MOSS, OLDROOT, MOSS]])]),
    ('Bone Dunes', 26, [
        ('The last well', 'It is taken.', [[IMP, COAL, IMP]]),
        ('Rib valley', 'Whatever it was, it was large.', [[IMP, IMP], [COAL, EMBER, COAL]]),
        ('Mirage market', 'Nothing is for sale, and it is expensive.', [[PLUM, IMP, PLUM], [IMP, DEW, IMP]]),
        ('The sand throne', 'His Majesty is rattling already.', [[IMP, IMP, IMP], [IMP, RATTLE, IMP]])]),
    ('Frost Peaks', 35, [
        ('Snow line', 'The furballs are fluffier up here.', [[DEW, PLUM, DEW, MOSS]]),
        ('Frozen lake', 'Something looks up through the ice.', [[RIPPLE, MOSS, PLUM], [IMP, RIPPLE, IMP]]),
        ('Icicle stairs', 'Four hundred steps, all slippery.', [[MOSS, BRAMBLE, MOSS], [COAL, DEW, COAL]]),
        ('The pass', 'Have you brought a scarf?', [[IMP, RIPPLE, IMP], [MOSS, FROSTWHISKER, MOSS]])]),
    ('Mount Cinder', 44, [
        ('Ash fields', 'Your boots begin to smoke.', [[COAL, EMBER, COAL]]),
        ('Lava ford', 'There are stepping stones. Some bite.', [[EMBER, IMP], [COAL, DEW, COAL]]),
        # On the easy level the battle puts the player's own companions in the place of the second wave.
        ('The chimney', 'Something in there coughs back.', [[IMP, EMBER], [EMBER, BRAMBLE, COAL]]),
        ('The crater', 'Here it all began.', [[COAL, EMBER], [IMP, CINDER, IMP]])]),
]
RANKS_HARDER = [0, 4, 11]  # by difficulty
GROWTH = {'maxHp': (1.7, 0.6), 'attack': (4, 0.6), 'armor': (0.2, 1)}  # of monsters with each rank

GEMS, COINS, MEDALS = (3, 1), (3, 2), (3, 15)
WHETSTONE, FITTINGS, SILVER, LESSON, GOOD_LESSON, CHOICE = ((2, id) for id in (11101, 11103, 11104, 11501, 11502, 11602))
RUSTY_KEY, DUNGEON_KEY, MAP_PIECES = (2, 11801), (2, 121), [(2, 11811), (2, 11812), (2, 11813)]

# The skills behind buffs: the buff that they give for a whole battle, and whether the monsters get it.
MIGHT, SHIELD, BRITTLE, SLUGGISH, ARMOURED, ANGRY = range(3901, 3907)
SPELLS = {MIGHT: (501, False), SHIELD: (502, False), BRITTLE: (503, True), SLUGGISH: (506, True),
          ARMOURED: (502, True), ANGRY: (501, True)}


def extend(tables):
    world = World(tables)
    for number, island in enumerate(ISLANDS, 2):
        world.add_island(number, *island)
    for level in (1, 2):
        world.add_difficulty(level)
    world.turn_companions()
    world.add_star_chests()
    world.add_hidden_stages()
    world.add_dungeons()
    world.add_tower()
    world.add_spells()


def stage_id(level, island, stage):
    return (level + 1) * 10000 + island * 100 + stage


class World:
    def __init__(self, tables):
        self.tables = tables

    def put(self, table, row):
        rows = self.tables[table]
        if isinstance(rows, list):
            rows.append(row)
        elif rows.setdefault(str(row['id']), row) is not row:
            raise ValueError(f'{table}: row {row["id"]} is there already')
        return row['id']

    # What follows from a rank

    def monster(self, kind, rank):
        """The id of this kind of monster at a rank."""
        shapes, kind = self.tables['ConfigMonsterShape'], kind % 10000
        id = kind and rank * 10000 + kind
        if not id or str(id) in shapes:
            return id
        if kind in BOSSES:
            people, name, label, desc = BOSSES[kind]
            looks = {name: shapes[str(people)][name] for name in ('model', 'skin', 'icon')}
            row = {**shapes[str(GRUMBLE)], **looks, 'templateId': kind, 'name': name, 'label': label, 'desc': desc}
        else:
            row = {**shapes[str(kind)], 'type': 4 if kind == GRUMBLE else 1}
        stronger = {name: round(row[name] * (1 + growth * rank ** slope)) for name, (growth, slope) in GROWTH.items()}
        return self.put('ConfigMonsterShape', {**row, **stronger, 'id': id})

    def battle(self, id, rank, waves, **wave_row):
        """Adds a battle's monsters and lessons, and answers the members by which a row names them."""
        waves = [self.in_sight([self.monster(kind, rank) for kind in wave]) for wave in waves]
        shown = sorted({monster for wave in waves for monster in wave} - {0})
        has_boss = any(self.tables['ConfigMonsterShape'][str(monster)]['type'] == 4 for monster in shown)
        self.put('ShowWaveInfos', {
            'id': id, 'bgm': 'battle_boss' if has_boss else 'battle', 'formationId': 1,
            'islandId': 1, 'stageType': 1, 'type': int(has_boss), 'gameOverCond': 1,
            'monWave': [{'monsters': wave} for wave in waves], **wave_row})
        drop = id if id > 1000 else id + 1000
        self.put('WaveSettlements', {'id': id, 'heroExpReward': 40 + 45 * rank, 'charExpReward': 15 + 15 * rank,
                                     'occExp': 15 + 3 * rank,
                                     **{f'dropId{day}': drop for day in range(1, 8)}})
        return {'waveId': id, 'resultId': id, 'dropId': drop, 'showMonster': ','.join(map(str, shown))}

    def in_sight(self, wave):
        """The first place lies behind the second one, where a boss would hide whoever stands there."""
        is_hidden = len(wave) > 2 and wave[0] and self.tables['ConfigMonsterShape'].get(str(wave[1]), {}).get('type') == 4
        return [0, *wave[1:], wave[0]] if is_hidden else wave

    def drop(self, row, *things):
        records = [{'type': category, 'dropItems': [{'dropId': id, 'dropNum': amount, 'dropWeight': 100}]}
                   for (category, id), amount in things]
        self.put('ConfigDrop', {'id': row['dropId'], 'showReward': [id for (_, id), _ in things], 'dropItems': records})

    def bundle(self, id, *things):
        items = [{'itemType': category, 'itemId': item, 'itemNum': amount} for (category, item), amount in things]
        return self.put('ConfigBundle', {'id': id, 'rewardType': 3, 'amount': 0, 'items': items})

    # The campaign

    def add_stage(self, row, waves):
        level, island, stage, is_boss = row['level'], row['island'], row['stage'], row['stageType'] == 1
        rank = island - 1 + RANKS_HARDER[level]
        row.update(id=stage_id(level, island, stage), entryCostAmount=2 + 5 * island // 2 + 3 * is_boss + 2 * level,
                   challengeTimes=5 if is_boss or level else 0, starId=3 if is_boss else 2)
        row.update(self.battle(row['id'], rank, waves, map=f'island_{island}', islandId=island, stageId=stage,
                               level=level, starId=row['starId']))
        things = [(COINS, (250 if is_boss else 100) + 60 * rank), ((LESSON, WHETSTONE, FITTINGS)[stage % 3], 1 + rank // 3)]
        if is_boss:
            things.append((GOOD_LESSON, 1 + rank // 5))
        if level == 0 and island in (3, 7) and is_boss:
            things.append((RUSTY_KEY, 1))
        if level == 0 and island == 3 and not is_boss:
            things.append((MAP_PIECES[stage - 1], 1))
        self.drop(row, *things)
        self.put('QuestStage', row)

    def add_island(self, island, name, stars, stages):
        before = list(self.tables['QuestStage'].values())[-1]['id']
        for stage, (title, desc, waves) in enumerate(stages, 1):
            is_boss = stage == len(stages)
            row = {'islandName': name, 'island': island, 'level': 0, 'stage': stage, 'preconditionId': before,
                   'stageType': int(is_boss), 'bg': f"{'boss' if is_boss else 'stage'}_island_{island}",
                   'stageName': title, 'stageDesc': desc, 'unlockType': 2, 'unlockValue': stars}
            if is_boss:
                row.update(assistNpc=[COMPANIONS[island]], assistMonster=[0])
            self.add_stage(row, waves)
            before = row['id']
        boss = next(kind for kind in stages[-1][2][-1] if kind in BOSSES)
        self.add_boss_buffs(before, boss)
        self.let_speak(before, boss)

    def let_speak(self, stage, boss):
        wave = self.tables['ShowWaveInfos'][str(stage)]['monWave'][-1]
        speaker = next(monster for monster in wave['monsters'] if monster % 10000 == boss)
        for moment, (when, words) in enumerate(zip(('beginDialog', 'endDialog'), WORDS[boss])):
            wave[when] = self.put('Dramas', {
                'id': 1000000 + stage * 10 + moment, 'type': 1, 'speaker': speaker, 'speakerPos': 2,
                'speakerName': BOSSES[boss][1], 'content': words, 'options': []})

    def turn_companions(self):
        """Only on the easy level. Of those who come second there, nobody is to be seen before."""
        words = {'id': 1107031, 'type': 1, 'speaker': -1, 'speakerPos': 1, 'options': [],
                 'content': 'Those are our own companions! The smoke has turned their heads. Wake them, but gently.'}
        stage = str(stage_id(0, 7, 3))
        first, second = self.tables['ShowWaveInfos'][stage]['monWave']
        second['beginDialog'] = self.put('Dramas', words)
        self.tables['QuestStage'][stage].update(stageDesc='In its smoke your own companions become foes.',
                                                showMonster=','.join(map(str, first['monsters'])))

    def add_boss_buffs(self, wave, boss):
        people, name, _, _ = BOSSES[boss]
        same = {'bossName': name, 'stageId': wave, 'image': 'boss_' + self.tables['ConfigMonsterShape'][str(people)]['icon']}
        self.put('MonsterHidden', {**same, 'id': wave * 10 + 1, 'missionId': 4, 'skillId': SHIELD, 'icon': 'buff_502',
                                   'title': 'Bigger walls', 'des': 'Your team has 30% more armour.'})
        self.put('MonsterHidden', {**same, 'id': wave * 10 + 2, 'missionId': 22, 'skillId': MIGHT, 'icon': 'buff_501',
                                   'title': 'Sharp enough', 'des': 'Your team hits 20% harder.'})

    def add_difficulty(self, level):
        """The easy stages again, one behind the other. An island wants 2 stars for each of its stages below."""
        easy = [row for row in self.tables['QuestStage'].values() if row['level'] == 0]
        before = max(row['id'] for row in self.tables['QuestStage'].values() if (row['level'], row['island']) == (level - 1, 1))
        for row in easy:
            stages = sum(other['island'] == row['island'] for other in easy)
            same = {name: row[name] for name in ('islandName', 'island', 'stage', 'stageType', 'bg', 'stageName', 'stageDesc')}
            waves = [wave['monsters'] for wave in self.tables['ShowWaveInfos'][str(row['waveId'])]['monWave']]
            self.add_stage({**same, 'level': level, 'preconditionId': before, 'unlockType': 4,
                            'unlockValue': 2 * stages * level}, waves)
            before = stage_id(level, row['island'], row['stage'])

    def add_star_chests(self):
        chapters = {}
        for row in self.tables['QuestStage'].values():
            chapters.setdefault(row['island'], {})[row['level']] = row['stage']
        for island, levels in chapters.items():
            modes = [{'mode': level, 'RewardStarItems': [
                {'totalStar': stages * (i + 1), 'itemId': bundle} for i, bundle in enumerate(self.chests(level, island))]}
                for level, stages in levels.items()]
            self.put('ConfigQuestStarReward', {'id': island, 'questModeRewards': modes})

    def chests(self, level, island):
        rank = island - 1 + RANKS_HARDER[level]
        if rank == 0:
            return [201, 202, 203]
        first = 100000 + stage_id(level, island, 1)
        return [self.bundle(first, (COINS, 1000 + 400 * rank), (LESSON, 3 + rank)),
                self.bundle(first + 1, (GEMS, 50), (FITTINGS, 5), (DUNGEON_KEY, 1)),
                self.bundle(first + 2, (GEMS, 100), (CHOICE, 1), (GOOD_LESSON, 1 + rank // 2))]

    def add_hidden_stages(self):
        for id, island, title, desc, pieces, wave in (
                (1, 3, "Smugglers' cave", 'Three pieces of a map show the way in.', MAP_PIECES, [IMP, GRUMBLE, IMP]),
                (2, 7, 'Below the crater', 'A door that nobody remembers building.', [], [EMBER, CINDER, EMBER, RIPPLE])):
            row = self.battle(250 + id, island - 1, [wave], map='cave', islandId=island, stageId=1, stageType=3)
            del row['showMonster']
            self.drop(row, (GEMS, 50 * island), (COINS, 1000 * island), (CHOICE, 1), (SILVER, island))
            self.put('QuestHiddens', {
                **row, 'id': id, 'islandId': island, 'level': 0, 'title': title, 'desc': desc, 'bg': 'cave',
                'energyPay': 0, 'fragmentPay': [piece for _, piece in pieces], 'keyPay': RUSTY_KEY[1], 'keyAmount': 1,
                'unlockType': 1, 'unlockStageId': stage_id(0, island, 4)})

    # Dungeons and the tower

    def add_dungeons(self):
        kinds = (
            ('School of embers', 'Heroes learn fast here.', [1, 0, 1, 0, 1, 0, 1], [[COAL, COAL], [EMBER, COAL]],
             lambda hard: [(LESSON, 3 * hard), (GOOD_LESSON, hard)]),
            ('Coin cave', 'Somebody left the lights on.', [0, 1, 0, 1, 0, 1, 1], [[MOSS, DEW], [IMP, MOSS, IMP]],
             lambda hard: [(COINS, 1500 * hard), (WHETSTONE, 2 * hard)]))
        for sort, (name, desc, days, waves, rewards) in enumerate(kinds, 1):
            for hard in (1, 2, 3):
                id = 3 * (sort - 1) + hard
                row = self.battle(190 + 10 * sort + hard, 5 * (hard - 1) // 2, waves[:hard], map='cave', stageId=hard, stageType=2)
                self.drop(row, *rewards(hard))
                self.put('Dungeons', {
                    **row, 'id': id, 'sort': sort, 'hard': hard, 'name': name, 'desc': desc, 'openTime': days,
                    'stageReq': stage_id(0, 1, 2), 'preconditionId': id - 1 if hard > 1 else 0, 'dailyFrequency': 2,
                    'energyPay': 8 + 2 * hard})

    def add_tower(self):
        """The last row is the roof: it is shown, and nobody fights there."""
        floors = [[PLUM], [PLUM, MOSS, PLUM], [COAL, DEW, COAL], [IMP, BRAMBLE, IMP], [MOSS, GRUMBLE, MOSS],
                  [EMBER, IMP, COAL], [BRAMBLE, MOSS, BRAMBLE, DEW], [IMP, IMP, IMP, RIPPLE], [EMBER, COAL, EMBER, DEW],
                  [IMP, RATTLE, IMP], [EMBER, CINDER, EMBER]]
        for level, wave in enumerate(floors, 1):
            row = self.battle(300 + level, 2 * (level - 1) // 3, [wave], map='tower', stageId=level)
            self.drop(row, (MEDALS, 10 + 5 * level), (COINS, 300 + 100 * level))
            big = level % 5 == 0 and self.bundle(140000 + level, (GEMS, 10 * level), (MEDALS, 20 * level), (CHOICE, 1))
            self.put('Pagoda', {
                **row, 'id': level, 'level': level, 'name': f'Floor {level}', 'bigResultId': int(big),
                'showMonster': self.tables['ShowWaveInfos'][str(row['waveId'])]['monWave'][0]['monsters'],
                'buffType': int(level > 5), 'buffGroupId': int(level % 2 == 0)})

    def add_spells(self):
        roar = self.tables['New_SkillData']['3006']
        its_text = next(row for row in self.tables['ConfSkillLevels'] if row['id'] == 3006)
        for id, (buff, on_monsters) in SPELLS.items():
            self.put('ConfSkillLevels', {**its_text, 'id': id})
            self.put('New_SkillData', {**roar, 'id': id, 'moreover_buff': [buff], 'cast_target': 2 if on_monsters else 4})
