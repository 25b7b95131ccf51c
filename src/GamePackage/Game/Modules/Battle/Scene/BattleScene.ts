/*
 * Runs fights on screen: it sets up the battlefield, its clock and the skill panels, takes heroes
 * and monsters through the waves, and reacts to changes from outside the fight. Control goes from
 * `setData` to `setBattleConfig`, which is needed before every new fight, then to `start`,
 * `restart` or `next`, and ends in `_exit`. The scene and its helpers share one `battleUtil`,
 * created by `setData`, with the clock, the dice, the queues of fighters and the `isGameEnd` flag.
 * Fighters report back through the callbacks registered in `watch`, and the clock drives whatever
 * moves between these calls.
 */
import { SpineObj, UICacheManager } from "#core";
import { OwnRenderGroup, type Point } from "#engine";
import { AppearanceType, BattleType, BindManager, binderOf, clamp, FightAttrType } from "#game";
import { KitEvent, type UIObject } from "#uikit";
import type { BattleParam } from "../BattleParam";
import { BattleModeConfigure, isModeClosed, setupOf } from "../Const/BattleModeConfigure";
import { type BattleCampType, BattleRestartType, CharacterState, DamageType } from "../Const/enums";
import { type FightRow, type MonsterRow, waveOf } from "../Const/fightRowTypes";
import type { ReportSide } from "../Const/playerFightData";
import type { Entity } from "../Entity/Entity";
import { EntityBomb } from "../Entity/EntityBomb";
import type { HarmedEvent, HealedEvent } from "../Entity/fighterEvents";
import { Monster } from "../Entity/Monster";
import { Pet } from "../Entity/Pet";
import { Player } from "../Entity/Player";
import { GodBulletSkill } from "../Skill/Bullets/GodBulletSkill";
import { CollectionSkillUtil } from "../Skill/Collection/CollectionSkillUtil";
import type { ActiveSkillPanelCom } from "../Skill/Panel/ActiveSkillPanelCom";
import { VirtualSkillPanelCom } from "../Skill/Panel/VirtualSkillPanelCom";
import { SkillEntity } from "../Skill/SkillEntity";
import { SkillUtil } from "../Skill/SkillUtil";
import { CollectionSkillUpdateType } from "../Skill/skillEnums";
import type { SkillRow } from "../Skill/skillRows";
import { BattleSpine } from "../Tools/BattleObjPoolUtil";
import { BattleUtil } from "../Tools/BattleUtil";
import { Dice } from "../Tools/Dice";
import { EntityComeActionUtil } from "../Tools/EntityComeActionUtil";
import { LocalPlayer } from "../Tools/LocalPlayer";
import { Countdown } from "./Countdown";
import { FlyTexts } from "./FlyTexts";
import { forwardCastEvents } from "./forwardCastEvents";
import { LineUp } from "./LineUp";
import { Pets } from "./Pets";
import { Referee } from "./Referee";
import type { RollBgCom } from "./RollBgCom";
import { Waves } from "./Waves";
import { WaveTransition } from "./WaveTransition";

/**
 * The skill panel gets this sorting order and the effect loader one less, so full-screen effects
 * cover the battlefield but not the panel.
 */
const ABOVE_ALL = 99999;
/** Below the battlefield on tall screens: its share of the extra height, and its maximum height. */
const GROUND = { share: 0.6, height: 170 };

/**
 * Every fight takes place here. A window binds the scene and passes a game mode to `setData`; the mode chooses the
 * fights. Helper classes in this folder do the work and call back the methods here, so that subclasses can override any
 * of them.
 */
export class BattleScene extends binderOf("BattleScene/BattleScene") {
  /**
   * `declare` creates no field at run time, so a value assigned before this class's initialisers
   * run isn't reset to undefined.
   */
  declare flyTexts: FlyTexts;
  // Set by `setData`
  declare battleParam: BattleParam;
  declare battleUtil: BattleUtil;
  declare skillUtil: SkillUtil;
  declare collectionSkillUtil: CollectionSkillUtil;
  declare rollBgCom: RollBgCom;
  declare skillPanelCom: ActiveSkillPanelCom;
  /** For the heroes in duels and in the team dungeon. */
  virtualPanels: VirtualSkillPanelCom[] = [];
  /** Undefined until the game mode has chosen a fight. */
  declare battleConfig: FightRow;
  /**
   * Replaced by `setBattleConfig`. Until then, code that reads it, such as `addVirtualPanel`, gets
   * the default mode's values.
   */
  modeConfigure = BattleModeConfigure.default;
  /** Valid until the end of this fight. */
  learnedRules: SkillRow[] = [];
  /** Number of the current wave. */
  triggerLevel = 1;
  /**
   * Unset while no leading hero has been placed, and possibly no longer valid after clearing,
   * hence the checks of `isValid` before it is used as a living fighter.
   */
  playerleader?: Player;
  /** Fixed picture in place of the scrolling background. It includes the ground below the battlefield. */
  backdrop?: UIObject;
  /** How far the battlefield is moved up. */
  private groundHeight = 0;

  /**
   * The helpers receive the scene while it is still being constructed. `battleUtil` and
   * `battleParam` don't exist yet, so helpers can read them only later, through the scene.
   */
  readonly lineUp = new LineUp(this);
  readonly pets = new Pets(this);
  readonly waves = new Waves(this);
  readonly waveTransition = new WaveTransition(this);
  readonly countdown = new Countdown(this);
  readonly referee = new Referee(this);

  // Setup

  override _initUI() {
    // If the UI is initialised again, the existing texts are kept.
    this.flyTexts ??= new FlyTexts(this.ui.com_battle);
  }

  /**
   * The order matters: `initBattle` reads `battleParam`, so that is set first. `onBattleEnter` and
   * `onInitSkillSpeakCom` run before there is a new `battleUtil`; a mode that needs it has to wait
   * for `onBattleInit`, the last step of `initBattle`.
   */
  setData(mode: BattleParam) {
    this.battleParam = mode;
    UICacheManager.initViewLoadData(mode.resBelong, this.view.name);
    this.ui.com_battle.belong = mode.resBelong;
    mode.onBattleEnter();
    mode.onInitSkillSpeakCom();
    this.initBattle();
  }

  /**
   * Creates a new `BattleUtil` and everything that depends on it. The background and the skill
   * panel must be bound before `startClock`, which starts the one and updates the other in every
   * step.
   */
  initBattle() {
    const { com_battle, com_skill } = this.ui;
    const { loader_effect, BgComponent } = com_battle.ui;
    const battle = new BattleUtil(this.battleParam.resBelong, com_battle, com_battle.node);
    com_battle.node.addComponent(OwnRenderGroup);
    this.battleUtil = battle;
    this.skillUtil = new SkillUtil(battle);
    this.collectionSkillUtil = new CollectionSkillUtil(battle);
    battle.centerPoint = loader_effect.node.position;
    loader_effect.sortingOrder = ABOVE_ALL - 1;
    com_skill.sortingOrder = ABOVE_ALL;
    this.rollBgCom = BindManager.bindRollBgCom(BgComponent);
    // `updateGround` is an arrow function held in a field, so it can be passed as it is and keeps
    // its `this`.
    this.view.on(KitEvent.SizeChanged, this.updateGround);
    this.skillPanelCom = BindManager.bindActiveSkillPanelCom(com_skill);
    this.skillPanelCom.battleUtil = battle;
    this.skillPanelCom.setUseTarget((caster, skill, level) => this.useSkill(caster, skill, level));
    this.virtualPanels = [];
    // Must be set before the panel is filled: in a shared fight, the local player's skill delays
    // aren't loaded here, and `getBattleTime` leaves out the player's own bonuses.
    battle.isShared = this.battleParam.isPvp();
    if (!battle.isShared) this.resetSkillPanel(false);
    this.startClock();
    forwardCastEvents(this);
    this.battleParam.onBattleInit();
  }

  /**
   * The listeners look up panels and methods on the scene at each step instead of capturing them.
   * Panels added later by `addVirtualPanel` are therefore updated too, and methods overridden in
   * subclasses are the ones called.
   */
  private startClock() {
    const { battleTimerMgr: clock } = this.battleUtil;
    this.rollBgCom.start(clock);
    clock.listen((dt) => this.battleUtil.onBattleRunTime(dt));
    clock.listen((dt) => this.skillUtil.onEffectObjUpdate(dt));
    clock.listen((dt) => this.skillPanelCom.onTweenUpdate(dt));
    clock.listen((dt) => {
      for (const panel of this.virtualPanels) panel.onTweenUpdate(dt);
    });
    clock.listen(() => this.onObjDelayClear());
    clock.listen((dt) => this.battleParam.onLoopBattleSkillSpeak(dt));
    clock.listen(() => this.onUpdateHpBarPos());
    clock.start();
  }

  /**
   * Call this after `setBattleConfig`: the waiting time is copied from the current mode here, and
   * `begin` renews it only for the main panel. The panel has no cleanup of its own; it is updated
   * as long as it is in `virtualPanels`.
   */
  addVirtualPanel(hero: Player) {
    const panel = new VirtualSkillPanelCom(this.battleUtil);
    panel.setUseTarget((caster, skill, level) => this.useSkill(caster, skill, level));
    panel.waitAutoTime = this.modeConfigure.waitAutoSkillTime;
    panel.useSkillTarget = hero;
    panel.setSkillData(hero.equipSkills, hero.careerId);
    this.virtualPanels.push(panel);
    return panel;
  }

  /**
   * Without `battleUtil`, `setData` never ran and there is only the text to clear. Otherwise the
   * mode is told first, while the fighters still exist, and the clock is destroyed only after
   * everything that runs on it has been cleared.
   */
  override _exit() {
    this.flyTexts.clear();
    if (!this.battleUtil) return;
    this.battleParam.onBattleExit();
    this.battleUtil.clearAllShake();
    this.battleUtil.resetRunRoundTimeMs();
    this.battleUtil.eventUtil.offAll();
    this.clearAllEntity();
    this.clearBattleCountdown();
    this.battleUtil.battleTimerMgr.destroy();
    UICacheManager.clearViewLoadData(this.battleParam.resBelong);
  }

  // The course of a fight

  /** Prepares a fight. Start it with `start`, `restart` or `next`. */
  setBattleConfig(fight: FightRow) {
    const { battleUtil, battleParam, rollBgCom } = this;
    battleUtil.isGameEnd = false;
    this.battleConfig = fight;
    // For a closed mode, `battleConfig` is already set, so that `start` and `restart` can make the
    // same test and return. `battleUtil.battleConfig` and the rest of the setup stay as they were.
    if (isModeClosed(fight.battleType)) return;
    battleUtil.battleConfig = fight;
    this.modeConfigure = setupOf(fight.battleType);
    this.triggerLevel = 1;
    this.learnedRules = [];
    // Has to happen before `start`, which asks `isPlanned` to decide between a transition and
    // placing monsters at once.
    this.waveTransition.plan(fight.nextAnimation);
    this.waves.forget();
    rollBgCom.setBg(fight.map, battleParam.bgList);
    this.updateGround();
    // Only modes with a default rolling speed of 0 have effects moved along with the ground by
    // `onMoveEntity`.
    rollBgCom.externalFunc = this.modeConfigure.RollBgDefaultSpeed
      ? undefined
      : (distance) => this.onMoveEntity(distance);
    this.skillPanelCom.isCanOpenSkillView = fight.battleType === BattleType.Chapter;
    this.skillPanelCom.setOperateType(fight.autoUseSkill || 0);
    // A playback is never recorded again. A recording stores the seed of the current dice; a
    // playback decodes the report first and then rolls from the seed found in it. If the report
    // has no seed, the current dice stay in use.
    battleUtil.isCanSaveRecord = this.modeConfigure.isCanSaveRecord && !battleParam.isPlayback();
    const { reportUtil } = battleUtil;
    if (battleUtil.isCanSaveRecord) reportUtil.seed = battleUtil.dice.seed;
    if (!battleParam.isPlayback()) return;
    reportUtil.decode(battleParam.getReportPoint());
    battleUtil.isPlayRecord = true;
    battleUtil.recordedWinner = battleParam.getRecordedWinner();
    if (reportUtil.seed) battleUtil.dice = new Dice(reportUtil.seed);
  }

  /** On tall screens, draws ground below the battlefield, instead of only adding more sky. */
  private readonly updateGround = () => {
    const { view, ui, rollBgCom, backdrop } = this;
    // With 200 of extra height, the ground is 0.6 * 200 = 120 high; with 400 it would be 240 and
    // is limited to 170. A view shorter than the design gives a negative number, which becomes 0.
    const extraHeight = rollBgCom.hasFront || backdrop ? view.height - view.sourceHeight : 0;
    const height = Math.round(clamp(GROUND.share * extraHeight, 0, GROUND.height));
    // Parts are moved only by the difference from the previous height, so repeated calls don't add
    // up: going from 120 to 170 moves them up by another 50, and a second call with 170 moves
    // nothing.
    for (const part of [ui.com_battle, ui.SkillSpeakCom, backdrop])
      if (part) part.y += this.groundHeight - height;
    this.groundHeight = height;
    rollBgCom.showGround(rollBgCom.hasFront && height > 0);
  };

  setCopyLevel(level: number) {
    this.battleUtil.copyLevel = level;
  }

  /**
   * Unlike `restart`, goes back to the first wave and doesn't clear the field. If the mode
   * supplies no heroes, the fighters come from the report. If a transition is planned, it takes
   * over after the heroes are placed, and neither monsters nor countdown are started here.
   */
  start() {
    if (isModeClosed(this.battleConfig.battleType)) return;
    this.triggerLevel = 1;
    this.begin();
    if (this.battleParam.getBattleHeros().length === 0) this.updateReportEntity();
    else {
      this.updatePlayer();
      if (this.waveTransition.isPlanned) return this.next();
      this.putMonster();
    }
    this.updateBattleCountdown();
  }

  /** Clears the field, then starts the current wave. */
  restart(type = BattleRestartType.Start) {
    if (isModeClosed(this.battleConfig.battleType)) return;
    const isRoleChange = type === BattleRestartType.ChangeRole;
    // A copy, taken before clearing, because the leader may be another object afterwards. It is
    // put back at the very end, so a change of role doesn't reset when passive rules last
    // triggered. Without a leader the copy is an empty map, which still counts as true below.
    const triggerTimes = isRoleChange && new Map(this.playerleader?.collectionSkillManager.triggerSkillTime);
    this.referee.forgetCooldownResets();
    this.battleUtil.clearAllShake();
    this.clearAllEntity();
    this.recoveryStatus();
    this.begin();
    this.updatePlayer(type);
    this.putMonster();
    this.updateBattleCountdown();
    if (triggerTimes && this.playerleader)
      this.playerleader.collectionSkillManager.triggerSkillTime = triggerTimes;
  }

  /**
   * Shared by `start` and `restart`. It must run after `clearAllEntity`, which sets the rolling
   * speed to 0, and before heroes are placed, because it resets `useHeroPos`. `triggerLevel` has
   * to be right already, since `updateStart` passes it to the mode.
   */
  private begin() {
    this.waveTransition.playNextAniCount = this.lineUp.useHeroPos = 0;
    this.battleUtil.isGameEnd = false;
    this.battleUtil.resetRunRoundTimeMs();
    this.rollBgCom.rollSpeed = this.modeConfigure.RollBgDefaultSpeed;
    this.skillPanelCom.waitAutoTime = this.modeConfigure.waitAutoSkillTime;
    this.updateStart();
  }

  /** The heroes run on to the next wave. `clears` also ends clones and summoned creatures. */
  next(clears = false) {
    if (clears) {
      this.skillUtil.clearAllEffect();
      this.clearAllBullet();
      this.refreshAllCollectionData();
    }
    this.waveTransition.start();
  }

  pause() {
    this.battleUtil.battleTimerMgr.pause();
  }

  resume() {
    this.battleUtil.battleTimerMgr.resume();
  }

  /**
   * Pass false to refill health but keep the panel's cooldowns.
   */
  recoveryStatus(resetsPanel = true) {
    for (const hero of this.battleUtil.allHeroes) hero.initHp();
    if (resetsPanel) this.resetSkillPanel(true);
  }

  private resetSkillPanel(clearsCooldowns: boolean) {
    this.skillPanelCom.initPreinstall(LocalPlayer.skillDelays);
    this.skillPanelCom.setData(clearsCooldowns);
  }

  useSkill(caster: Entity, skill: SkillRow, level: number) {
    this.skillUtil.playSkill(DamageType.Use, caster, skill, level);
  }

  /**
   * A skill without a trigger is cast at once and not remembered. One with a trigger is a passive
   * rule: it is listed in `learnedRules`, which `restart` keeps and `setBattleConfig` empties.
   */
  learnSkill(hero: Entity, skill: SkillRow) {
    if (!skill.trigger) return this.useSkill(hero, skill, 1);
    this.learnedRules.push(skill);
    this.collectionSkillUtil.apply(hero, skill, 1);
  }

  /** Time limit in milliseconds; 0 or less means none. */
  getBattleTime() {
    // For example, a limit of 60000 with 5000 in `AddLimitedTime` and an attribute of 3000 gives
    // 68000. A limit of 0 or less is returned unchanged, as bonuses would otherwise turn "no
    // limit" into a short one.
    const { maxTime } = this.battleConfig;
    const { isShared, AddLimitedTime } = this.battleUtil;
    if (maxTime <= 0 || isShared) return maxTime;
    return maxTime + AddLimitedTime + Number(LocalPlayer.attribute(FightAttrType.fightLimit));
  }

  updateBattleCountdown() {
    this.countdown.update();
  }

  clearBattleCountdown() {
    this.countdown.clear();
  }

  // Clearing

  clearAllEntity() {
    // Pending transitions, waves and line-up changes are cancelled first, so they can't add
    // fighters to a field that is being cleared. `flatMap` builds a new array, so heroes may leave
    // their queues during the loop. Afterwards the background stands still and `isGameEnd` is
    // false, even if the fight was over.
    const { battleUtil } = this;
    this.clearAllNextScheduler();
    this.waves.cancel();
    this.lineUp.cancel();
    this.skillUtil.clearAllEffect();
    this.clearAllBullet();
    this.rollBgCom.rollSpeed = 0;
    this.clearAllPet();
    for (const fighter of [battleUtil.stakeObj, ...battleUtil.heroQueues.flatMap((queue) => queue.members)])
      fighter?.onClear();
    battleUtil.stakeObj = undefined;
    this.clearAllMonster();
    battleUtil.clearTemporarySpines();
    battleUtil.isGameEnd = false;
  }

  clearAllBullet() {
    // `toReversed` makes a copy, so children that remove themselves while being cleared don't
    // cause others to be skipped. Assisting heroes aren't cleared directly but sent through their
    // normal death.
    for (const child of this.battleUtil.entityParent.children.toReversed()) {
      if (child instanceof SkillEntity || child instanceof EntityBomb) child.onClear();
      else if (child instanceof Player && child.isAssistHero)
        child.stateMachine.setState(CharacterState.Dead);
    }
    this.clearAllPokemon();
    this.battleUtil.clearAllDelayClearObj();
  }

  clearAllPokemon() {
    for (const creature of this.battleUtil.pokemonList) creature.onClear();
  }

  clearAllPet() {
    // `splice(0)` empties the list before the first pet is cleared, so `onClear` never sees a
    // half-cleared list.
    for (const pet of this.battleUtil.petList.splice(0)) pet.onClear();
  }

  clearAllMonster() {
    for (const monster of this.battleUtil.monsterQueue.members) monster.onClear();
  }

  clearAllNextScheduler() {
    this.waveTransition.cancel();
  }

  // Adding fighters

  slotOf(name: string): Point {
    // A slot may exist under its plain name or with the suffix `_left`; the plain name wins. The
    // error names the subclass, whose layout is the one to check.
    const { com_battle } = this.ui;
    const slot = com_battle.getChild<UIObject>(name) ?? com_battle.getChild<UIObject>(`${name}_left`);
    if (!slot) throw new Error(`${this.constructor.name} has no slot ${name}`);
    return slot.node.position;
  }

  /**
   * The utilities are assigned before `init`, so that `init` can already use them.
   */
  addFighter<Fighter extends Entity>(fighter: Fighter) {
    fighter.battleUtil = this.battleUtil;
    fighter.skillUtil = this.skillUtil;
    fighter.init();
    return fighter;
  }

  /**
   * The callbacks go through the scene's methods, so overrides in subclasses take effect. What
   * happens on death is up to the caller; without `onDead`, undefined is registered.
   */
  watch(fighter: Entity, onDead?: () => unknown) {
    fighter.setCallState(CharacterState.Come, (coming) => this.onBattleMonsterCome(coming));
    fighter.setCallState(CharacterState.Harmed, (harmed, harm) => this.onBattleHarmed(harmed, harm));
    fighter.setCallState(CharacterState.Treatment, (healed, healing) =>
      this.onBattleTreatment(healed, healing),
    );
    fighter.setCallState(CharacterState.Dead, onDead);
  }

  instantiatePlayer() {
    return new Player();
  }

  instantiatePet() {
    return new Pet();
  }

  /** Only for bosses. Common monsters come from a pool. */
  instantiateMonster() {
    return new Monster();
  }

  producePlayer(
    careerId: number,
    camp: BattleCampType,
    level: number,
    slot: Point,
    side?: ReportSide,
    type?: BattleRestartType,
    roleId?: number,
  ) {
    return this.lineUp.produce(careerId, camp, level, slot, side, type, roleId);
  }

  updatePlayer(type = BattleRestartType.Start) {
    this.lineUp.place(type);
  }

  refreshPlayer(hero: Player, careerId: number) {
    return this.lineUp.refresh(hero, careerId);
  }

  changePlayerLeader() {
    this.lineUp.chooseLeader();
  }

  updateReportEntity() {
    this.lineUp.placeReport();
  }

  putPet() {
    // Clearing first makes repeated calls harmless. Without a valid leader, the field is left
    // without pets.
    this.clearAllPet();
    if (this.playerleader?.isValid) this.pets.placeOwn(this.playerleader);
  }

  // Waves

  isHasNextTriggerLevel() {
    // Looks up the wave numbered `triggerLevel` itself, so to ask about the following wave, raise
    // the number first.
    return waveOf(this.battleConfig, this.triggerLevel).length > 0;
  }

  updateStart() {
    this.battleParam.onBatchStart(this.triggerLevel);
  }

  /** `moveDis`: how far the leading hero has run beyond the starting position. */
  putMonster(moveDis = 0) {
    this.waves.request(moveDis);
  }

  _putMonster(ids: readonly number[]) {
    this.waves.spawn(ids);
  }

  /** Monsters in one row stand one behind another. */
  get monsterRows(): readonly (readonly Monster[])[] {
    // By default, all monsters form a single row.
    return [this.battleUtil.monsterQueue.getAllObj()];
  }

  createMonster(row: MonsterRow): Monster {
    return this.waves.create(row);
  }

  setFinalHp(monster: Monster, hp: string) {
    monster.setAttr(FightAttrType.finalHp, hp);
  }

  openNextAnimation() {
    this.waveTransition.showSpeedLines(true);
  }

  closeNextAnimation() {
    this.waveTransition.showSpeedLines(false);
  }

  onCallRunWin() {
    this.waveTransition.runOut();
  }

  // Events of fighters

  onBattleMonsterCome(fighter: Entity) {
    // Despite its name, this handles any fighter passed to `watch`. The fighter stands by only
    // when its entrance has finished.
    EntityComeActionUtil.play(fighter, this.battleConfig, () =>
      fighter.stateMachine.setState(CharacterState.Standby),
    );
  }

  onBattleHarmed(fighter: Entity, harm: HarmedEvent) {
    this.referee.harmed(fighter, harm);
  }

  onBattleTreatment(fighter: Entity, healing: HealedEvent) {
    this.referee.healed(fighter, healing);
  }

  onSubHpAddBuff(fighter: Entity) {
    this.referee.giveEmergencyBuffs(fighter);
  }

  showFlyText(fighter: Entity, harm: HarmedEvent) {
    this.flyTexts.showHarm(fighter, harm);
  }

  /** Returns whether the hero leaves the field. */
  onBattleLose(hero: Player) {
    return this.referee.heroDied(hero);
  }

  onBattleWin(monster: Monster) {
    this.referee.monsterDied(monster);
  }

  // In every step

  onObjDelayClear() {
    this.flyTexts.update();
    this.battleUtil.clearDelayClearObj();
  }

  onUpdateHpBarPos() {
    const { isShown, allHeroes, monsterQueue } = this.battleUtil;
    if (isShown) for (const fighter of [...allHeroes, ...monsterQueue.getAllObj()]) fighter.updateHpBarPos();
  }

  /** Moves effects along with the ground. */
  onMoveEntity(distance: number) {
    // Plain `SpineObj` children have neither setting and move the full distance; those with
    // `isFollow` are left where they are.
    for (const child of this.battleUtil.entityParent.children) {
      if (!(child instanceof SpineObj)) continue;
      const { isFollow = false, effectMoveSpeed = 0 } = child instanceof BattleSpine ? child : {};
      // `effectMoveSpeed` is a percentage, with 0 counting as 100: for a distance of 10, a speed
      // of 50 moves the effect by 5. `MoveEntitySpeed` is a plain factor and, if set, replaces the
      // percentage for all effects, even if it is 0.
      if (!isFollow) child.x -= distance * (globalThis.MoveEntitySpeed ?? (effectMoveSpeed || 100) / 100);
    }
  }

  // Global events

  NetWork_ShowReconnectWait_False() {
    this.battleParam?.onBattleExceptional();
  }

  /** A fighter has walked off the field. */
  Battle_Force_flush() {
    if (this.battleConfig?.battleType === BattleType.Chapter) this.onStuck();
  }

  /** Also called if a wave hasn't appeared. */
  onStuck() {
    // Once the fight has ended, being stuck no longer matters and the mode isn't told.
    if (!this.battleUtil.isGameEnd) this.battleParam.onBattleExceptional();
  }

  chapter_exeAuto() {
    this.battleParam?.chapterExeAuto?.();
  }

  Battle_Stop() {
    this.battleUtil?.battleTimerMgr.stop();
  }

  /**
   * False until `setBattleConfig` has accepted a fight, and in modes that fix the player's data
   * for the whole fight. Handlers check it before they touch `heroQueue` or the line-up, which may
   * not be ready.
   */
  private get appliesPlayerChanges() {
    return !!this.battleUtil?.battleConfig && !this.modeConfigure.isBanDataUpdate;
  }

  updateAllPetAttr() {
    if (this.appliesPlayerChanges) for (const pet of this.battleUtil.petList) pet.updateAttribute();
  }

  refreshAllCollectionData(type = CollectionSkillUpdateType.Init) {
    if (this.appliesPlayerChanges) this.lineUp.updateCollections(type);
  }

  Attr_UpLevel() {
    if (this.appliesPlayerChanges)
      for (const hero of this.battleUtil.heroQueue.getAllObj()) hero.playUpAttrEffect();
  }

  Attr_Update() {
    if (this.appliesPlayerChanges) this.lineUp.updateAttributes();
    this.updateAllPetAttr();
  }

  Battle_Change_Role() {
    if (!this.appliesPlayerChanges) return;
    // The wave is restarted only in the middle of a fight with a valid leader. Otherwise just the
    // line-up is renewed, so a finished fight doesn't begin again.
    if (this.battleUtil.isGameEnd || !this.playerleader?.isValid) this.lineUp.renew();
    else this.restart(BattleRestartType.ChangeRole);
  }

  /** Also sent with the data of every login. */
  update_careerInfo() {
    // The comparison keeps an unchanged career from restarting the wave. Without a leader the
    // careers differ, so the change goes ahead.
    if (this.playerleader?.careerId !== LocalPlayer.careerId) this.Battle_Change_Role();
  }

  Appearance_UpdateView(_event: string, type?: AppearanceType) {
    if (type === AppearanceType.Fashion) this.Battle_Change_Role();
    else if (type === AppearanceType.Sex && this.appliesPlayerChanges) this.lineUp.updateBodies();
    else if (type) this.playerleader?.initSkinEx(LocalPlayer.appearance);
  }

  Battle_Change_Pet() {
    if (this.appliesPlayerChanges) this.putPet();
    this.Battle_Change_Collection();
  }

  Battle_Change_PetLvUp() {
    this.updateAllPetAttr();
    this.Battle_Change_Collection();
  }

  Battle_Change_Collection() {
    this.refreshAllCollectionData(CollectionSkillUpdateType.Update);
  }

  /** Updates the heroes' `equipSkills`: some passive rules cast them. */
  Battle_Change_Skill() {
    if (this.appliesPlayerChanges) this.lineUp.updateAttributes();
  }

  Battle_Update_Mount() {
    if (this.appliesPlayerChanges) this.lineUp.updateGear();
  }

  /** The player may have equipped another flying magic weapon. */
  Event_GodEquip_UpdateInfo() {
    if (!this.appliesPlayerChanges) return;
    // Weapons already in flight are removed, again from a reversed copy of the children, before
    // the gear is updated. `godHitStage` is reset only if one was found.
    for (const child of this.battleUtil.entityParent.children.toReversed()) {
      if (!(child instanceof GodBulletSkill)) continue;
      child.refreshTime();
      child.onClear();
      if (this.playerleader) this.playerleader.godHitStage = -1;
    }
    this.lineUp.updateGear();
  }

  /**
   * These aliases are read during construction, so they pick up methods overridden in a subclass's
   * prototype, but not those a subclass assigns as fields. They aren't bound: call them on the
   * scene.
   */
  readonly Attr_UpState = this.Attr_Update;
  readonly Battle_Up_Collection = this.Battle_Change_Collection;
  readonly SkillEquip_update = this.Battle_Change_Collection;
  readonly Battle_Change_SkillUp = this.Battle_Change_Skill;
  readonly Battle_Update_HiddenWeapons = this.Battle_Update_Mount;
  readonly Battle_Update_BackDecoration = this.Battle_Update_Mount;
}
