import { type ScheduleHandle, Scheduler } from "#core";
import { BattleType, DynamicConfigData, FightAttrType } from "#game";
import { RPCReq } from "#net";
import { BattleConfigure } from "../Const/BattleConfigure";
import { BattleCampType, BattleEntityZIndex, CharacterState, ComeType, SpawnKind } from "../Const/enums";
import { MAX_LANE_MARK, type MonsterRow, waveOf, wavesOf } from "../Const/fightRowTypes";
import { Monster } from "../Entity/Monster";
import { MultipleMonster } from "../Entity/MultipleMonster";
import { Pilferer } from "../Entity/thiefStakeAndHouse";
import { CollectionSkillUpdateType, HUNDRED_PERCENT } from "../Skill/skillEnums";
import { BattleUtil } from "../Tools/BattleUtil";
import { decimal, share } from "../Tools/bigNumberArithmetic";
import type { BattleScene } from "./BattleScene";
import { fullHpOf } from "./Referee";

/** Battle seconds from the start of a wave until the heroes cast the skills that it triggers. */
const OPENING_CAST = 0.5;
/** Seconds until the game mode is told that a wave hasn't appeared. `AFTER_REFUSAL`: also if no monster was placed. */
const AFTER_REFUSAL = 1;
const REPLY_TIMEOUT = 10;
/**
 * Approaching monsters stop in `RANKS` places, one behind another. All further monsters share the last one, at the
 * field's edge.
 */
const RANKS = 4;
const RANK_DEPTH = 70;

/** The boss's attack can grow with the damage that it has taken. */
const STAGED_BOSS_BATTLES = [
  BattleType.Reward,
  BattleType.OfferReward,
  BattleType.Dreamland,
  BattleType.Tower,
];

interface Wave {
  /** How far the leading hero had run beyond its slot. */
  readonly moveDis: number;
  isAwaited: boolean;
  cancelOpeningCast?: () => void;
  stuckTimer?: ScheduleHandle;
}

/** Requests the strength of a fight's monsters from the server, and places them. */
export class Waves {
  /** Unset by `cancel`, so that later replies of the server are ignored. */
  private wave?: Wave;
  /** The server has sent the data of all waves of this fight. */
  private isKnown = false;
  /** By wave: attack and hit points of the fight's common monster. */
  private serverBattleConfig?: Readonly<Record<string, string | number | undefined>>;
  private readonly monsterConfs = new Map<number, Records["BattleMonsterConf"]>();

  constructor(private readonly scene: BattleScene) {}

  get isAwaited() {
    return !!this.wave?.isAwaited;
  }

  /** Called when a fight is prepared. */
  forget() {
    this.isKnown = false;
  }

  request(moveDis: number) {
    const { scene } = this;
    const ids = waveOf(scene.battleConfig, scene.triggerLevel);
    this.cancel();
    const wave: Wave = { moveDis, isAwaited: ids.length > 0 };
    this.wave = wave;
    for (const hero of scene.battleUtil.allHeroes)
      hero.waitSkillBagTime = scene.modeConfigure.waitAutoSkillTime;
    this.scheduleOpeningCast(wave);
    if (ids.length === 0) return;
    // Otherwise the hero would walk on meanwhile.
    if (!scene.battleUtil.isShared) scene.playerleader?.stateMachine.setState(CharacterState.Halt);
    const spawnWave = () => {
      if (wave !== this.wave) return;
      wave.isAwaited = false;
      Scheduler.unschedule(wave.stuckTimer);
      scene._putMonster(ids);
      if (!wave.cancelOpeningCast) this.scheduleOpeningCast(wave);
      if (scene.battleUtil.monsterQueue.getObjCount() === 0) this.giveUpAfter(wave, AFTER_REFUSAL);
    };
    if (!this.isKnown) this.requestData(wave, spawnWave);
    // Other players see this fight too, and the next frame comes at a different time on each device.
    else if (scene.battleUtil.isShared) spawnWave();
    else Scheduler.scheduleNextFrame(spawnWave);
  }

  /** Called after a reconnect, or when the wave hasn't appeared. */
  requestAgain() {
    if (this.wave?.isAwaited) this.request(this.wave.moveDis);
  }

  /** For all waves at once, so that later ones don't depend on the connection. */
  private requestData(wave: Wave, onKnown: () => void) {
    const { battleConfig: fight } = this.scene;
    let missing = 2;
    const onReply = () => {
      if (wave !== this.wave || --missing > 0) return;
      this.isKnown = true;
      onKnown();
    };
    const onFailed = () => {
      if (wave === this.wave) this.giveUpAfter(wave, AFTER_REFUSAL);
    };
    this.giveUpAfter(wave, REPLY_TIMEOUT);
    const takeFight = ({ fightConfs }: Requests["Battle_GetFightConfParams"]["reply"]) => {
      if (wave === this.wave) this.serverBattleConfig = fightConfs?.[0];
      onReply();
    };
    const takeMonsters = ({ monsterConfs = [] }: Requests["Battle_GetMonsterConfParams"]["reply"]) => {
      for (const conf of monsterConfs) this.monsterConfs.set(conf.monsterId, conf);
      onReply();
    };
    const monsterIds = [...new Set(wavesOf(fight).flat())].filter((id) => id > MAX_LANE_MARK);
    RPCReq.sendNow("Battle_GetFightConfParams", { fightIds: [fight.fightId] }, takeFight, onFailed);
    RPCReq.sendNow("Battle_GetMonsterConfParams", { monsterIds }, takeMonsters, onFailed);
  }

  cancel() {
    this.wave?.cancelOpeningCast?.();
    Scheduler.unschedule(this.wave?.stuckTimer);
    this.wave = undefined;
  }

  private scheduleOpeningCast(wave: Wave) {
    wave.cancelOpeningCast = this.scene.battleUtil.after(OPENING_CAST, () => {
      wave.cancelOpeningCast = undefined;
      for (const hero of this.scene.battleUtil.allHeroes) hero.useSkillByBatch();
    });
  }

  private giveUpAfter(wave: Wave, seconds: number) {
    Scheduler.unschedule(wave.stuckTimer);
    wave.stuckTimer = Scheduler.scheduleOnce(seconds, () => this.scene.onStuck());
  }

  spawn(ids: readonly number[]) {
    const monsters: Monster[] = [];
    for (const id of ids) {
      const row: MonsterRow | undefined = DynamicConfigData.t_monster[id];
      const conf = this.monsterConfs.get(id);
      if (!row || !conf) continue;
      const order = monsters.filter(({ isBoss }) => isBoss === (row.isBoss === 1)).length + 1;
      monsters.push(this.build(row, conf, order));
    }
    this.place(monsters, ids.length > 1);
    for (const monster of monsters) this.release(monster);
    this.closeRanks();
  }

  /** So that the monsters don't cover each other. */
  closeRanks() {
    for (const row of this.scene.monsterRows)
      for (const [index, monster] of row.entries())
        monster.AttackRange =
          monster.monsterConfig.attackRange / 100 + Math.min(index, RANKS - 1) * RANK_DEPTH;
  }

  create({ isBoss }: MonsterRow) {
    const { battleConfig, battleParam } = this.scene;
    const stages = battleParam.extraParam?.monsterAttributeList;
    if (isBoss !== 1) return commonMonster();
    if (STAGED_BOSS_BATTLES.includes(battleConfig.battleType) && stages?.length)
      return new MultipleMonster(stages);
    return battleConfig.battleType === BattleType.Coin ? new Pilferer() : this.scene.instantiateMonster();
  }

  private build(row: MonsterRow, conf: Records["BattleMonsterConf"], order: number) {
    const { scene } = this;
    const { battleConfig, battleParam, modeConfigure: mode } = scene;
    const monster = scene.createMonster(row);
    monster.monsterConfig = row;
    monster.entityId = row.monsterId;
    monster.entityOrder = order;
    monster.campType = BattleCampType.Right;
    monster.isBoss = row.isBoss === 1;
    monster.isShowHpObj = row.isShowHp === 1;
    monster.isCrush = row.bossOrNot === 0;
    monster.isHasFace = row.hitEmoji !== 1;
    scene.addFighter(monster);

    const attack = this.scaled(conf.attack, "attrATKParam", battleParam.extraParam?.monsterAttackRatio);
    const hp = this.scaled(conf.hp, "attrHPParam", battleParam.extraParam?.monsterHpRatio);
    monster.setAttr(FightAttrType.finalAttack, attack);
    scene.setFinalHp(monster, hp);
    if (BattleConfigure.MonsterShowAttackAndHpLog)
      console.log(
        "战斗类型：",
        battleConfig.battleType,
        "怪物Id：",
        row.monsterId,
        "攻击力：",
        attack,
        "血量：",
        hp,
      );
    if (battleConfig.battleType === BattleType.Chapter) monster.getAttrByChapter();
    else monster.updateAttrByConfig();
    monster.setAttr(FightAttrType.finalAttackSpeed, decimal(row.attackSpeed));
    monster.setAttr(FightAttrType.moveSpeed, decimal(-row.moveSpeed / 100));

    monster.extraSkillList = [...row.monsterSkill2, ...battleParam.getMonsterOtherSkill()];
    monster.setAttackId(row.monsterSkill);
    monster.initSkin(row.model);
    monster.initHp();
    monster.addCompGroup(monster.isBoss ? mode.Boss : mode.Monster);
    const base = monster.isBoss ? BattleConfigure.BossSize : BattleConfigure.MonsterSize;
    const size = (base * battleConfig.monsterSize * row.monsterSize) / HUNDRED_PERCENT;
    monster.skinObj?.setScale((monster.isBoss ? mode.BossToward : mode.MonsterToward) * size, size);
    if (monster.isBoss) monster.figure.fitBelow(scene.battleUtil.headroom);
    return monster;
  }

  private scaled(base: string, factorName: string, modeRatio?: string | number) {
    const ofWave = share(
      base,
      this.serverBattleConfig?.[factorName + this.scene.triggerLevel] || HUNDRED_PERCENT,
    );
    return modeRatio ? share(ofWave, modeRatio) : ofWave;
  }

  /**
   * Spreads the monsters over the wave's area, but a boss that is alone only over a `SpawnKind.Box`. Then moves the
   * common ones to the left, by the gap in front of the first monster.
   */
  private place(monsters: Monster[], isGroup: boolean) {
    const { dice } = this.scene.battleUtil;
    const { bornPoint: kind } = this.scene.battleConfig;
    const { loader_bornBox, loader_bornPoint, loader_bornRect, loader_player_left } =
      this.scene.ui.com_battle.ui;
    const { node, width, height } =
      [loader_bornBox, loader_bornPoint, loader_bornRect][kind] ?? loader_bornBox;
    const isScattered = ({ isBoss, monsterConfig }: Monster) =>
      !isBoss || (isGroup && monsterConfig.bossOrNot === 1);
    for (const monster of monsters) {
      const isSpread = isScattered(monster) ? kind !== SpawnKind.Point : kind === SpawnKind.Box;
      monster.x = isSpread ? dice.between(node.x, node.x + width) : node.x;
      monster.y = monster.isBoss ? loader_player_left.node.y : dice.between(node.y, node.y + height);
    }
    const gap = Math.min(...monsters.filter(isScattered).map(({ x }) => x - node.x));
    for (const monster of monsters) {
      if (!monster.isBoss) monster.x -= gap;
      if (monster.isStatic) monster.x += this.wave?.moveDis ?? 0;
    }
  }

  private release(monster: Monster) {
    const { scene } = this;
    const { battleUtil, battleParam, modeConfigure: mode } = scene;
    battleUtil.entityParent.addChild(monster);
    monster.order = BattleEntityZIndex.Entity - monster.y - (monster.isBoss ? 1 : 0);
    monster.setTarget(battleUtil.heroQueue.getMaxObj());
    monster.figure.appear();
    scene.watch(monster, () => scene.onBattleWin(monster));
    monster.comeType = (monster.isBoss ? mode.BossComeType : mode.MonsterComeType) ?? ComeType.None;
    if (monster.comeType) monster.stateMachine.setState(CharacterState.Come);
    battleUtil.monsterQueue.addObj(monster);
    if (monster.isBoss && !battleUtil.isGameEnd)
      battleParam.onBossSubHp(scene.triggerLevel, monster.entityId, "0", fullHpOf(monster));
    const { passiveSkills } = monster.monsterConfig;
    scene.collectionSkillUtil.updateMonsterCollectionData(
      monster,
      passiveSkills,
      [],
      CollectionSkillUpdateType.Init,
    );
  }
}

function commonMonster() {
  const { Monster: pool } = BattleUtil.entityPool;
  const monster = pool.pop() ?? new Monster();
  monster.entityPool = pool;
  return monster;
}
