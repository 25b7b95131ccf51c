/*
 * Builds the heroes on the stage, from the local player's data or from one side of a battle
 * report, and keeps them up to date. Against monsters, place makes heroes through produceOwn and
 * passes them to join, which queues them, ties them to a leader and applies rules and buffs.
 * Against another player, placeReport puts one hero per side into the camp queues and starts both
 * after a delay. The stake must stand before a hero is made, and the leader must be set before
 * rules are applied.
 */
import type { Point } from "#engine";
import {
  type Appearance,
  AppearanceType,
  ConstConfiger,
  DynamicConfigData,
  FIRST_CAREER,
  FightAttrType,
} from "#game";
import { BattleConfigure } from "../Const/BattleConfigure";
import {
  BattleCampType,
  BattleEntityZIndex,
  type BattleRestartType,
  CharacterState,
  type ComeType,
  HeroKind,
} from "../Const/enums";
import { NOT_WORN, type ReportSide, type Worn } from "../Const/playerFightData";
import type { Entity } from "../Entity/Entity";
import type { Player } from "../Entity/Player";
import { WoodenStake } from "../Entity/thiefStakeAndHouse";
import { BuffUtil } from "../Skill/BuffUtil";
import { BuffTriggerType, CollectionSkillUpdateType } from "../Skill/skillEnums";
import { BattleReportUtil } from "../Tools/BattleReportUtil";
import { LocalPlayer } from "../Tools/LocalPlayer";
import type { BattleScene } from "./BattleScene";
import { fullHpOf } from "./Referee";

/** Of heroes, in units per battle second. */
export const WALKING_SPEED = 75;

/**
 * Each piece is a pair of a model id and its skills, where -1 stands for no skills. The order must
 * match GEAR_TYPES, ownGear and the calls in wear, which go by position.
 */
type Gear = [mount: Worn, hiddenWeapon: Worn, backDecoration: Worn, godEquip: Worn];
const NO_GEAR: Gear = [NOT_WORN, NOT_WORN, NOT_WORN, NOT_WORN];
const GEAR_TYPES = [
  AppearanceType.Mount,
  AppearanceType.Artifact,
  AppearanceType.Back,
  AppearanceType.GodEquip1,
];

/**
 * Places the heroes, either the player's own or those of a battle report, and updates them when the player's data
 * change.
 */
export class LineUp {
  /** Index in the line-ups that the game mode provides. */
  useHeroPos = 0;
  /**
   * Cancels the delayed start of the latest duel. It isn't reset when that start has run.
   */
  private cancelFaceOff?: () => void;

  constructor(private readonly scene: BattleScene) {}

  private get heroes() {
    return this.scene.battleUtil.heroQueue.getAllObj();
  }

  /** Clones and guests keep the attributes and looks that they were created with. */
  private get ownHeroes() {
    return this.heroes.filter(({ kind }) => kind === HeroKind.Own || kind === HeroKind.Escort);
  }

  cancel() {
    this.cancelFaceOff?.();
  }

  /**
   * Without a side, the hero gets the local player's looks, gear and attributes. The camp, career
   * and record are set before initHero, which reads them to choose the body and its direction.
   */
  produce(
    careerId: number,
    camp: BattleCampType,
    level: number,
    slot: Point,
    side?: ReportSide,
    restart?: BattleRestartType,
    roleId = 0,
  ) {
    const { scene } = this;
    const { battleUtil, ui } = scene;
    // Any camp but Right counts as left here.
    const isLeft = camp !== BattleCampType.Right;
    const hero = scene.instantiatePlayer();
    hero.campType = camp;
    hero.level = level;
    hero.roleId = roleId;
    hero.entityOrder = 0;
    // Measured from the slot, so heroes in different slots reach the same point. With the box at
    // 500, slots at 200 and 150 give 300 and 350, before the extension on the left.
    hero.AttackRange =
      ui.com_battle.ui.loader_bornBox.x - slot.x + (isLeft ? BattleConfigure.AttackRangeExtend : 0);
    hero.entityId = hero.careerId = careerId;
    hero.record = side;
    hero.equipSkills = side?.skills ?? {};
    scene.addFighter(hero);
    hero.leaderObj = hero;
    // Copied once, so a stake that is put up later wouldn't reach this hero.
    hero.dummyObj = battleUtil.stakeObj;
    hero.isOpenSeekTargetObj = true;
    hero.position = hero.bornPoint = slot;
    // A lower place on the stage is drawn in front. The extra 1 puts a hero before a pet or stake
    // at the same height.
    hero.order = BattleEntityZIndex.Entity + 1 - slot.y;
    hero.setAttr(FightAttrType.moveSpeed, String(isLeft ? WALKING_SPEED : -WALKING_SPEED));
    battleUtil.entityParent.addChild(hero);
    this.initHero(hero, side, restart);
    hero.figure.appear();
    // Zero or a missing value means full health, so this has to follow initHp. Rounding up turns
    // 0.3 into 1 and not into a fallen hero, and BigInt accepts no fraction and writes large
    // numbers without an exponent.
    const leftOver = Number(side?._leftOver ?? 0);
    if (leftOver > 0 && leftOver < Number(hero.getHp()))
      hero.hpObj?.setHp(BigInt(Math.ceil(leftOver)).toString());
    scene.watch(hero, () => scene.onBattleLose(hero));
    return hero;
  }

  /**
   * The one path for new and refreshed heroes. The body comes first, then its scale, then the
   * gear, whose size depends on that scale.
   */
  private initHero(hero: Player, side?: ReportSide, restart?: BattleRestartType) {
    const gear = side ? reportedGear(side) : this.ownGear();
    const appearance = side ? (side.useAppearance ?? {}) : LocalPlayer.appearance;
    const extraSkills = side
      ? BattleReportUtil.getAllExtraSkillId(side.extraSkills)
      : this.scene.battleParam.getLeftHeroOtherSkill();
    hero.extraSkillList = [...extraSkills, ...skillsOf(gear)];
    hero.changeSkin(this.bodyOf(hero, appearance));
    this.fit(hero, appearance, gear);
    if (side) hero.updateReportAttribute(side.attrs, side.role);
    else hero.updateAttribute(restart);
    hero.setAttackId([DynamicConfigData.t_Career[hero.careerId].bornSkill].flat()[0]);
    hero.initHp();
    wear(hero, gear);
  }

  /**
   * A skeleton that the mode prescribes takes precedence over the player's appearance.
   */
  private bodyOf(hero: Player, appearance: Appearance) {
    return `role/${this.scene.battleParam.getHeroSpine(hero) ?? LocalPlayer.spine(appearance, hero.careerId)}`;
  }

  /** For a new skeleton. */
  private fit(hero: Player, appearance: Appearance, gear: Gear) {
    const { PlayerToward, BossToward, heroSize } = this.scene.modeConfigure;
    hero.initSkinEx(appearance);
    // Sets the direction only; resize then keeps the sign and replaces the size.
    hero.skinObj?.setScale(hero.campType === BattleCampType.Right ? BossToward : PlayerToward, 1);
    resize(hero, gear, heroSize);
  }

  private ownGear(): Gear {
    const { battleParam: mode } = this.scene;
    return [
      mode.getBattleHeroMount(),
      mode.getBattleHeroHiddenWeapon(),
      mode.getBattleHeroBackDecoration(),
      mode.getBattleGodEquip(),
    ];
  }

  /**
   * Does nothing if there is a stake already, so each way of placing heroes can call it first.
   */
  putStake() {
    const { scene } = this;
    if (scene.battleUtil.stakeObj) return;
    const stake = scene.addFighter(new WoodenStake());
    stake.initSkin();
    stake.position = scene.slotOf("loader_stake");
    stake.order = BattleEntityZIndex.Entity - stake.y;
    scene.battleUtil.stakeObj = scene.battleUtil.entityParent.addChild(stake);
  }

  // Against monsters

  place(restart: BattleRestartType) {
    const { scene } = this;
    const { battleParam, modeConfigure: mode } = scene;
    this.putStake();
    let leader: Player | undefined;
    // The index also counts skipped entries, so a hero keeps the slot of its entry: if the first
    // role id is 0, the second hero leads from the second slot.
    for (const [index, entry] of (battleParam.getBattleHeros()[this.useHeroPos] ?? []).entries()) {
      const [roleId = 0, buffIds] = entry ?? [];
      if (roleId <= 0) continue;
      const hero = this.produceOwn(roleId, mode.heroPosKeyListLeft[index], restart);
      leader ??= hero;
      this.join(hero, leader, buffIds);
      if (hero === leader) {
        scene.putPet();
        continue;
      }
      // The kind is set only after the hero was made with the full gear. The escort thus keeps the
      // skills and size that come with the gear, and only the worn pieces are taken off.
      hero.kind = HeroKind.Escort;
      wear(hero, NO_GEAR);
    }
  }

  produceOwn(roleId: number, slotName: string, restart: BattleRestartType) {
    const { scene } = this;
    const { careerId, level } = LocalPlayer;
    const slot = scene.slotOf(slotName);
    return scene.producePlayer(careerId, BattleCampType.Left, level, slot, undefined, restart, roleId);
  }

  /**
   * The leader is stored before prepare runs, because updateCollections gives the learned rules
   * only to the hero that is the scene's leader. A guest never takes that place.
   */
  join(hero: Player, leader: Player, buffIds?: readonly number[]) {
    const { scene } = this;
    const { modeConfigure: mode } = scene;
    scene.battleUtil.heroQueue.addObj(hero);
    if (!hero.isGuest) scene.playerleader = scene.skillPanelCom.useSkillTarget = leader;
    follow(hero, leader);
    hero.addCompGroup(mode.Player);
    startEntrance(hero, mode.PlayerComeType);
    this.reportStartHp(hero);
    this.prepare(hero, buffIds);
  }

  /** Turns the heroes, including the fallen one, into those of the next line-up. */
  bringInNext() {
    // The caller must have set useHeroPos to an existing line-up. Heroes beyond the end of its
    // entries stay as they are.
    const { scene } = this;
    const entries = scene.battleParam.getBattleHeros()[this.useHeroPos];
    for (const [index, hero] of this.ownHeroes.entries()) {
      const entry = entries[index];
      if (!entry) return;
      scene.refreshPlayer(hero, LocalPlayer.careerId);
      scene.battleParam.onHeroSubHp(scene.triggerLevel, hero.entityId, "0", fullHpOf(hero));
      this.prepare(hero, entry[1]);
    }
  }

  /**
   * Rebuilds the hero from the local player's data. Starting buffs and collection rules aren't
   * included; bringInNext and renew add them through prepare.
   */
  refresh(hero: Player, careerId: number) {
    hero.entityId = hero.careerId = careerId;
    this.initHero(hero);
    this.scene.referee.reportHp(hero);
    return hero;
  }

  /** Passive rules are only refreshed for a new leader, because that also resets their cooldowns and limits. */
  chooseLeader() {
    const { scene } = this;
    const { battleUtil } = scene;
    const [leader] = this.ownHeroes;
    // With no hero of the player's own left, the present leader and all targets stay.
    if (!leader) return;
    // Has to be compared before the next line overwrites the old leader.
    const isNew = leader !== scene.playerleader;
    scene.playerleader = scene.skillPanelCom.useSkillTarget = leader;
    for (const hero of this.ownHeroes) follow(hero, leader);
    for (const pet of battleUtil.petList) pet.follow(leader);
    if (isNew) this.updateCollections(CollectionSkillUpdateType.Init);
    for (const monster of battleUtil.monsterQueue.getAllObj()) monster.setTarget(leader);
  }

  private reportStartHp(hero: Player) {
    const { referee, battleParam, triggerLevel } = this.scene;
    referee.reportHp(hero);
    battleParam.onHeroSubHp(triggerLevel, hero.entityId, "0", fullHpOf(hero), hero.campType);
  }

  /**
   * Rules come before buffs. The buff ids are passed as JSON text, such as "[101,102]", or "[]" if
   * there are none.
   */
  private prepare(hero: Player, buffIds: readonly number[] = []) {
    this.updateCollections(CollectionSkillUpdateType.Init, [hero]);
    BuffUtil.playBuff(hero, undefined, hero, JSON.stringify(buffIds), 1, BuffTriggerType.Skill);
  }

  // When the player's data have changed

  updateCollections(type: CollectionSkillUpdateType, heroes = this.heroes) {
    // Guests take their collections from their own record, the others from the player. The pets'
    // squad rules and the leader's learned rules are added after the hero's collection rules, so a
    // new step that rebuilds those must come before both.
    const { collectionSkillUtil, battleParam, pets, playerleader, learnedRules } = this.scene;
    const banned = battleParam.getBattleBanCollectionSkill();
    for (const hero of heroes) {
      if (hero.isGuest) {
        const own = BattleReportUtil.getAllCollectSkillId(hero.record?.collections);
        collectionSkillUtil.updateReportCollectionData(hero, own, banned, type);
      } else collectionSkillUtil.updateCollectionData(hero, banned, type);
      pets.renewRules(hero);
      if (hero === playerleader) for (const rule of learnedRules) collectionSkillUtil.apply(hero, rule, 1);
    }
  }

  updateAttributes() {
    for (const hero of this.ownHeroes) {
      // The new maximum is computed from the attributes, so they are updated first.
      hero.updateAttribute();
      hero.setMaxHp(fullHpOf(hero));
    }
  }

  updateGear() {
    const gear = this.ownGear();
    for (const hero of this.ownHeroes) {
      // The skill list is replaced as a whole, so the mode's extra skills must be added again.
      // Resizing comes before wearing, since a new mount can change the rider's size.
      hero.extraSkillList = [...skillsOf(gear), ...this.scene.battleParam.getLeftHeroOtherSkill()];
      resize(hero, gear, this.scene.modeConfigure.heroSize);
      hero.updateAttribute();
      this.updateCollections(CollectionSkillUpdateType.Update, [hero]);
      wear(hero, gear);
    }
  }

  /** Also restores the hit points. */
  renew() {
    const { scene } = this;
    const entries = scene.battleParam.getBattleHeros()[this.useHeroPos] ?? [];
    for (const [index, hero] of this.ownHeroes.entries()) {
      // Fallen heroes are skipped but still counted, so the others keep the buffs of their own
      // entries.
      if (!hero.isAlive) continue;
      scene.refreshPlayer(hero, LocalPlayer.careerId);
      this.prepare(hero, entries[index]?.[1]);
    }
  }

  /** After a change of the player's sex. Buffs and lost hit points stay. */
  updateBodies() {
    const { appearance } = LocalPlayer;
    const gear = this.ownGear();
    for (const hero of this.ownHeroes) {
      if (!hero.isAlive) continue;
      // The same order as in initHero, but without the steps for attributes and hit points.
      hero.initSkin(this.bodyOf(hero, appearance));
      this.fit(hero, appearance, gear);
      wear(hero, gear);
    }
  }

  // Against another player

  placeReport() {
    const { scene } = this;
    const { battleUtil, battleParam, modeConfigure: mode } = scene;
    this.putStake();
    battleUtil.reportData = battleParam.getBattleReportData();
    const { [BattleCampType.Left]: left, [BattleCampType.Right]: right } = battleUtil.reportData.battleInfos;
    const duellists = [
      this.placeSide(BattleCampType.Left, left),
      this.placeSide(BattleCampType.Right, right),
    ];
    scene.virtualPanels = [];
    // The configured times are in milliseconds: 1500 becomes 1.5 seconds.
    for (const hero of duellists)
      scene.addVirtualPanel(hero).preinstallList = ConstConfiger.getValueArrayByKey(
        "PVP_Skillreleasepreset_time",
      ).map((ms) => ms / 1000);
    scene.skillPanelCom.useSkillTarget = duellists[0];
    scene.skillPanelCom.setSkillData(duellists[0].equipSkills, duellists[0].careerId);
    // Otherwise a start that is still pending would set off the duellists of the previous call.
    this.cancel();
    this.cancelFaceOff = battleUtil.after(battleParam.faceOffSeconds, () => {
      const standing = duellists.filter((hero) => hero.isAlive);
      // Separate loops, so that both heroes have their components and targets before either casts
      // a skill.
      for (const hero of standing) hero.addCompGroup(mode.Player);
      // Skills that are cast at the start need a target, and heroes would only find it in their first step.
      for (const hero of standing) hero.targetObj = battleUtil.opposingHero(hero.campType);
      for (const hero of standing) hero.useSkillByBatch();
    });
  }

  private placeSide(camp: BattleCampType, side: ReportSide) {
    const { scene } = this;
    const { battleUtil, battleParam, modeConfigure: mode } = scene;
    const isLeft = camp === BattleCampType.Left;
    const slot = scene.slotOf((isLeft ? mode.heroPosKeyListLeft : mode.heroPosKeyListRight)[0]);
    const hero = scene.producePlayer(
      side.role.career?.careerId || FIRST_CAREER,
      camp,
      side.role.level,
      slot,
      side,
    );
    // Duellists go into the queue of their camp, not into heroQueue as in join.
    (isLeft ? battleUtil.heroLeftCampQueue : battleUtil.heroRightCampQueue).addObj(hero);
    startEntrance(hero, mode.PlayerComeType);
    this.reportStartHp(hero);
    const collections = BattleReportUtil.getAllCollectSkillId(side.collections);
    const banned = battleParam.getBattleBanCollectionSkill();
    scene.collectionSkillUtil.updateReportCollectionData(
      hero,
      collections,
      banned,
      CollectionSkillUpdateType.Init,
    );
    // Pets come last because they copy the hero's camp, range and direction.
    scene.pets.placeReported(hero, side, isLeft ? mode.petPosKeyListLeft : mode.petPosKeyListRight);
    return hero;
  }
}

export function startEntrance(fighter: Entity, comeType: ComeType | undefined) {
  // Without a come type, the fighter's state stays untouched.
  if (!comeType) return;
  fighter.comeType = comeType;
  fighter.stateMachine.setState(CharacterState.Come);
}

function follow(hero: Player, leader: Player) {
  hero.leaderObj = leader;
  // Signed, and taken from the starting points rather than the present positions: a hero at 220
  // behind a leader at 300 gets -80, and a leader gets 0.
  hero.leaderDistance = hero.bornPoint.x - leader.bornPoint.x;
}

function reportedGear(side: ReportSide): Gear {
  const [mount, hiddenWeapon, back, godEquip] = GEAR_TYPES.map((type) =>
    BattleReportUtil.getBattleHeroWeapon(side, type),
  );
  return [mount, hiddenWeapon, back, godEquip];
}

/**
 * Gear with the skills [11, 12], -1, [13] and -1 gives [11, 12, 13].
 */
const skillsOf = (gear: Gear) => gear.flatMap(([, skills]) => (skills === -1 ? [] : skills));

/** Equipment and buff effects that are added afterwards depend on this size. */
function resize({ skinObj }: Player, [[mountId]]: Gear, factor: number) {
  const isRider = !!DynamicConfigData.t_MountsModel[mountId];
  const size = factor * (isRider ? BattleConfigure.RiderSize : BattleConfigure.PlayerSize);
  // Only the sign of the old scale is used, so repeated calls don't add up: -0.9 with size 1.2
  // becomes -1.2.
  skinObj?.setScale(Math.sign(skinObj.scaleX) * size, size);
}

/**
 * Escorts get no gear whatever is passed, so callers can treat all own heroes alike.
 */
function wear(hero: Player, gear: Gear) {
  const [mount, hiddenWeapon, backDecoration, godEquip] = hero.kind === HeroKind.Escort ? NO_GEAR : gear;
  hero.addMount(mount);
  hero.addHiddenWeapon(hiddenWeapon);
  hero.addBackDecoration(backDecoration);
  hero.addGodEquip(godEquip);
}
