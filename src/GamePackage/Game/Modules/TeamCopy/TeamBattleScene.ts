import type { Point } from "#engine";
import { BattleLoseType, clamp, FIRST_CAREER, ModelManager } from "#game";
import type { UIObject } from "#uikit";
import { BattleConfigure } from "../Battle/Const/BattleConfigure";
import { BattleCampType, BattleEntityZIndex } from "../Battle/Const/enums";
import { entriesOf, type ReportSide } from "../Battle/Const/playerFightData";
import type { Monster } from "../Battle/Entity/Monster";
import type { Player } from "../Battle/Entity/Player";
import { BattleScene } from "../Battle/Scene/BattleScene";
import { CollectionSkillUpdateType } from "../Battle/Skill/skillEnums";
import { BattleReportUtil } from "../Battle/Tools/BattleReportUtil";
import type { BattleTeamCopy } from "./BattleTeamCopy";
import { memberName } from "./drawTeamMember";

declare global {
  interface Binders {
    TeamBattle: TeamBattleScene;
  }
}

interface Lane {
  hero: Point;
  pet: Point;
  /** Scale of the figures: lanes farther back are smaller. */
  size: number;
  /** An outer lane bends towards the gate: for some x positions, how much higher the lane is there. */
  turns: readonly (readonly [x: number, up: number])[];
}

/** From top to bottom. */
const LANES: readonly Lane[] = [
  {
    hero: { x: 344, y: 68 },
    pet: { x: 256, y: 46 },
    size: 0.74,
    turns: [
      [344, 0],
      [250, -34],
      [150, -130],
      [70, -220],
    ],
  },
  { hero: { x: 362, y: -182 }, pet: { x: 250, y: -204 }, size: 0.84, turns: [] },
  {
    hero: { x: 300, y: -458 },
    pet: { x: 190, y: -470 },
    size: 0.94,
    turns: [
      [300, 0],
      [260, 30],
      [150, 142],
      [70, 234],
    ],
  },
];
/** How far a lane's monsters spread vertically, compared with other fights. */
const LANE_HEIGHT_RATIO = 0.45;
const NEXT_WAVE_DELAY = 1.6;

/** A monster that walks through the gate fades out between these x positions. */
const GATE_FADE = { from: 110, to: 40 };

const GOLD = "#FFD23E";
const MIN_HELD_HP = 0.3;

/**
 * `isHeld`: the hero has enough HP, and no monster has passed them. `front`: x position up to which the window colours
 * the lane.
 */
export interface LaneState {
  isHeld: boolean;
  front: number;
}

/**
 * Three heroes defend a gate, one in each lane. The fight is calculated on every player's device and must have the same
 * course on all of them. So it uses only the three players' data and the server's random numbers, and delays during the
 * battle are counted in its steps.
 */
export class TeamBattleScene extends BattleScene {
  /** By lane; `undefined` once defeated. */
  private readonly team: (Player | undefined)[] = [];
  /** The monsters' y positions on the straight part of their lane. The bend towards the gate is added. */
  private readonly heights = new WeakMap<Monster, number>();
  /** Under the player's own hero. Created by the window. */
  ownRing?: UIObject;

  private get mode() {
    return this.battleParam as BattleTeamCopy;
  }

  /**
   * The window draws the background, not this scene. The battle is paused until all figures are there; otherwise it
   * would begin at a different step on each player's device.
   */
  override setBattleConfig(fight: Parameters<BattleScene["setBattleConfig"]>[0]) {
    this.battleUtil.randomNums = ModelManager.TeamCopyModel.randomNums;
    super.setBattleConfig({ ...fight, map: 0 });
    this.rollBgCom.externalFunc = undefined;
    this.pause();
  }

  override initBattle() {
    super.initBattle();
    this.battleUtil.battleTimerMgr.listen(() => this.turnToGate());
  }

  override start() {
    super.start();
    this.seatFrom(0);
  }

  override slotOf(name: string): Point {
    const [, kind, lane] = /^loader_(player|pet_)(\d)$/.exec(name) ?? [];
    if (!lane) return super.slotOf(name);
    const { hero, pet } = LANES[Number(lane) - 1];
    return kind === "player" ? hero : pet;
  }

  // The three heroes

  override updateReportEntity() {
    this.lineUp.putStake();
    this.virtualPanels = [];
  }

  /** One by one: all three heroes at once would cause a visible delay. */
  private seatFrom(lane: number) {
    if (lane === LANES.length) return this.putMonster();
    const side = this.mode.getTeamData()[lane];
    this.team[lane] = side && this.seatHero(side, lane);
    if (lane === this.mode.ownLane) this.showSkillsOf(this.team[lane]);
    this.scheduleOnce(() => this.seatFrom(lane + 1), 0);
  }

  /** Skills can't be tapped: the fight must be the same on all devices. */
  private showSkillsOf(hero?: Player) {
    if (!hero) return;
    this.skillPanelCom.useSkillTarget = hero;
    this.skillPanelCom.setSkillData(hero.equipSkills, hero.careerId);
  }

  private seatHero(side: ReportSide, lane: number) {
    const { modeConfigure: mode, battleUtil } = this;
    const slot = this.slotOf(mode.heroPosKeyListLeft[lane]);
    const career = side.role.career?.careerId || FIRST_CAREER;
    const hero = this.producePlayer(career, BattleCampType.Left, side.role.level, slot, side);
    hero.entityOrder = lane;
    hero.seat = lane + 1;
    hero.setScale(LANES[lane].size, LANES[lane].size);
    hero.isOpenSeekTargetObj = false;
    hero.isOpenSeekLineTargetObj = true;
    battleUtil.heroLeftCampQueue.addObj(hero);
    hero.addCompGroup(mode.Player);
    this.referee.reportHp(hero);
    const treasures = BattleReportUtil.getAllCollectSkillId(side.collections);
    const { Init } = CollectionSkillUpdateType;
    this.collectionSkillUtil.updateReportCollectionData(hero, treasures, [], Init);
    this.seatPet(hero, side, lane);
    this.addVirtualPanel(hero);
    this.nameHero(hero, lane);
    return hero;
  }

  private nameHero(hero: Player, lane: number) {
    const member = ModelManager.TeamCopyModel.fighters[lane];
    const isOwn = lane === this.mode.ownLane;
    if (member) hero.hpObj?.setName(memberName(member), isOwn ? GOLD : undefined);
    const { ownRing: ring } = this;
    if (!isOwn || !ring) return;
    this.ui.com_battle.addChild(ring).sortingOrder = hero.order - 1;
    ring.setPosition(hero.x - ring.width / 2, -hero.y - ring.height / 2);
    ring.visible = true;
  }

  laneStateOf(lane: number): LaneState {
    const hero = this.team[lane];
    if (!(lane in this.team)) return { isHeld: true, front: 0 };
    const first = Math.min(BattleConfigure.SceneLength, ...this.monsterRows[lane].map(({ x }) => x));
    if (!hero) return { isHeld: false, front: BattleConfigure.SceneLength };
    const isHeld = first > hero.x && (hero.hpObj?.nowRate ?? 1) > MIN_HELD_HP;
    return { isHeld, front: isHeld ? first : hero.x };
  }

  /** There is only room for one pet beside the hero. */
  private seatPet(hero: Player, side: ReportSide, lane: number) {
    const { petList } = this.battleUtil;
    const before = petList.length;
    const [first] = entriesOf(side.pets);
    const slot = this.modeConfigure.petPosKeyListLeft[lane];
    this.pets.placeReported(hero, { ...side, pets: first && { 0: first } }, [slot]);
    for (const pet of petList.slice(before)) {
      pet.entityOrder = lane;
      pet.setScale(LANES[lane].size, LANES[lane].size);
      pet.isOpenSeekTargetObj = false;
      pet.isOpenSeekLineTargetObj = true;
    }
  }

  /** Nobody takes over the hero's lane: its monsters go on to the gate. */
  override onBattleLose(hero: Player) {
    const { battleUtil, battleParam, triggerLevel: wave } = this;
    if (battleUtil.isGameEnd) return false;
    battleUtil.heroLeftCampQueue.delObj(hero);
    this.team[hero.entityOrder] = undefined;
    if (this.ownRing && hero.entityOrder === this.mode.ownLane) this.ownRing.visible = false;
    battleUtil.petList = battleUtil.petList.filter((pet) => {
      if (pet.followTargetObj === hero) pet.onClear();
      return pet.followTargetObj !== hero;
    });
    battleParam.onHeroDead(wave, hero.entityId, hero.campType);
    if (battleUtil.heroLeftCampQueue.getObjCount() === 0) this.lose(BattleLoseType.RoleDead);
    return true;
  }

  private lose(how: BattleLoseType) {
    this.battleUtil.isGameEnd = true;
    this.clearBattleCountdown();
    this.clearAllPet();
    this.battleParam.onBattleLose(this.triggerLevel, how, BattleCampType.Left, []);
  }

  // Monsters

  override get monsterRows() {
    const monsters = this.battleUtil.monsterQueue.getAllObj();
    return [...LANES.keys()].map((lane) => monsters.filter(({ entityOrder }) => entityOrder === lane));
  }

  override _putMonster(ids: readonly number[]) {
    // Resume the battle two frames later: the frame that first draws the monsters takes longer.
    this.scheduleOnce(() => this.scheduleOnce(() => this.resume()));
    const { monsterQueue } = this.battleUtil;
    const known = new Set(monsterQueue.getAllObj());
    for (const lane of LANES.keys()) {
      super._putMonster(ids.slice(ids.indexOf(lane) + 1, endOf(ids, lane)));
      for (const monster of monsterQueue.getAllObj())
        if (!known.has(monster)) {
          known.add(monster);
          this.assignToLane(monster, lane);
        }
    }
    this.waves.closeRanks();
  }

  private assignToLane(monster: Monster, lane: number) {
    const groundY = super.slotOf("loader_player").y;
    monster.entityOrder = lane;
    monster.y = LANES[lane].hero.y + (monster.y - groundY) * LANE_HEIGHT_RATIO;
    this.heights.set(monster, monster.y);
    monster.order = BattleEntityZIndex.Entity - monster.y;
    monster.setScale(LANES[lane].size, LANES[lane].size);
    monster.setTarget(this.team[lane]);
  }

  private turnToGate() {
    for (const monster of this.battleUtil.monsterQueue.getAllObj()) {
      const { x, entityOrder: lane } = monster;
      const height = this.heights.get(monster);
      if (height === undefined || x > LANES[lane].hero.x) continue;
      monster.y = height + turnAt(LANES[lane].turns, x);
      monster.order = BattleEntityZIndex.Entity - monster.y;
      if (x > GATE_FADE.from) continue;
      monster.opacity = 255 * clamp((x - GATE_FADE.to) / (GATE_FADE.from - GATE_FADE.to), 0, 1);
      monster.hpObj?.setVisible(false);
    }
  }

  override next() {
    this.battleUtil.after(NEXT_WAVE_DELAY, () => {
      this.updateStart();
      this.putMonster();
    });
  }

  /** The model has already reduced the defence. */
  TeamCopy_Monster_CutDefense() {
    const [left] = ModelManager.TeamCopyModel.getDefenseInfo();
    if (left <= 0 && !this.battleUtil.isGameEnd) this.lose(BattleLoseType.TimeOver);
  }
}

/** How much higher the lane is at `x` than at its right end. */
function turnAt(turns: Lane["turns"], x: number) {
  const next = turns.findIndex(([place]) => place <= x);
  if (next <= 0) return next < 0 ? (turns.at(-1)?.[1] ?? 0) : 0;
  const [[fromX, from], [toX, to]] = [turns[next - 1], turns[next]];
  return from + ((to - from) * (fromX - x)) / (fromX - toX);
}

/** In a wave's list, each lane's number stands before its monsters. */
function endOf(ids: readonly number[], lane: number) {
  const end = ids.indexOf(lane + 1);
  return end < 0 ? ids.length : end;
}
