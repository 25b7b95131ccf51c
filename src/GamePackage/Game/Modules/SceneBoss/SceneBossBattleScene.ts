import type { Point } from "#engine";
import { DynamicConfigData, FightAttrType, ModelManager, RollTips } from "#game";
import { BattleConfigure } from "../Battle/Const/BattleConfigure";
import { BattleEntityZIndex, type BattleRestartType, EntityType } from "../Battle/Const/enums";
import type { ReportSide } from "../Battle/Const/playerFightData";
import type { Entity } from "../Battle/Entity/Entity";
import type { HarmedEvent } from "../Battle/Entity/fighterEvents";
import { Monster } from "../Battle/Entity/Monster";
import { Pet } from "../Battle/Entity/Pet";
import { Player } from "../Battle/Entity/Player";
import type { Damage } from "../Battle/Manager/damage";
import { SharedBossScene } from "../Battle/Scene/SharedBossScene";
import { effectRows } from "../Battle/Skill/skillRows";
import { BattleObjPoolUtil, type BattleSpine } from "../Battle/Tools/BattleObjPoolUtil";
import { sum } from "../Battle/Tools/bigNumberArithmetic";
import { LocalPlayer } from "../Battle/Tools/LocalPlayer";

declare global {
  interface Binders {
    SceneBossBattle: SceneBossBattleScene;
  }
}

export interface Bonus {
  id: number;
  value: number;
}

export interface OtherFighter {
  id: number;
  miniPlayer: Records["PPublic_MiniPlayerInfo"];
}

const NOTHING: Damage = [false, "0"];
const isShielded = () => ModelManager.SceneBossMainModel.battleModel.isInProtectedTime;

/**
 * The player's own figure gets damage bonuses for guild mates and players of the same server in the valley, and for
 * beating the war drum. Other players' figures deal no damage.
 */
class SceneBossBattlePlayer extends Player {
  bonuses: () => readonly Bonus[] = () => [];

  override updateAttribute(restart?: BattleRestartType) {
    super.updateAttribute(restart);
    const sums = new Map<number, number>();
    for (const { id, value } of this.bonuses()) sums.set(id, (sums.get(id) ?? 0) + value);
    for (const [id, value] of sums) this.setAttr(id, sum(`${LocalPlayer.attribute(id)}`, `${value}`));
  }

  override calculateDamageValue(...args: Parameters<Player["calculateDamageValue"]>) {
    return this.isGuest || isShielded() ? NOTHING : super.calculateDamageValue(...args);
  }
}

class SceneBossBattlePet extends Pet {
  override calculateDamageValue(...args: Parameters<Pet["calculateDamageValue"]>) {
    return isShielded() ? NOTHING : super.calculateDamageValue(...args);
  }
}

/** Local damage can't kill the boss: its HP is what the server last sent. */
class SceneBossBattleMonster extends Monster {
  hpLeft = () => "1";

  override loseHp() {
    this.hpObj?.setHp(this.hpLeft());
    this.beHurtTime = BattleConfigure.HitFaceTime;
  }
}

/** Measured from the battlefield's upper left corner. `OWN`: the player's hero. */
const BOSS = { x: 476, y: 424 };
const OWN = { x: 214, y: 524 };
/** Of a boss whose table row has a `scale` of 100. */
const SIZE = 0.6;
const SHIELD = { order: 100, scale: 2.7, lift: 215 };
/** Attack range of the boss and all heroes, so long that nobody has to walk. */
const REACH = 700;
/** When the boss falls: amplitude and seconds. */
const QUAKE = [14, 0.6] as const;
const MAX_GUESTS = 30;
const GUEST_GAP = 0.04;
/** Seconds until another player's defeated figure can return. */
const RETURN_DELAY = 4;

/**
 * Other players stand in rows at the boss's feet. `first`, `foot`: position of the first place. `gap`: between places.
 * `depth`: between rows.
 */
const ROW = { places: 6, first: 282, gap: 78, foot: 440, depth: 34 };

/** The first rows are the farthest from the viewer. */
function guestPlace(place: number): Point {
  const row = Math.floor(place / ROW.places);
  const column = place % ROW.places;
  return {
    x: ROW.first + column * ROW.gap + (row % 2) * (ROW.gap / 2) - row * 6,
    y: -(ROW.foot + row * ROW.depth + (place % 2) * 9),
  };
}

export class SceneBossBattleScene extends SharedBossScene {
  curBossHp = 0;
  boss?: SceneBossBattleMonster;
  bonuses: Bonus[] = [];
  protected override readonly sizes = { own: 0.82, guest: 0.6 };
  protected override readonly addsOthersDamage = true;
  private row?: Tables["SceneBossInfo"];
  private shield?: BattleSpine;
  private readonly seats = new Map<number, { place: number; figure: Player }>();
  private readonly guestsHere = new Map<number, OtherFighter>();
  private waiting: OtherFighter[] = [];
  /** The player's own figure, while those of others fight on. */
  private hasFallen = false;

  setBoss(row: Tables["SceneBossInfo"]) {
    this.row = row;
    this.schedule(this.seatNext, GUEST_GAP);
  }

  override slotOf(name: string): Point {
    const [, place] = name.match(/^loader_player_(\d+)_left$/) ?? [];
    if (place) return guestPlace(Number(place) - 1);
    return name === "loader_player" ? { x: OWN.x, y: -OWN.y } : super.slotOf(name);
  }

  override instantiatePlayer() {
    return new SceneBossBattlePlayer();
  }
  override instantiatePet() {
    return new SceneBossBattlePet();
  }
  override instantiateMonster() {
    const boss = new SceneBossBattleMonster();
    boss.hpLeft = () => `${Math.max(1, this.curBossHp)}`;
    this.boss = boss;
    return boss;
  }

  override updatePlayer(type?: BattleRestartType) {
    super.updatePlayer(type);
    const { playerleader: own } = this;
    if (!(own instanceof SceneBossBattlePlayer)) return;
    own.AttackRange = REACH;
    own.bonuses = () => this.bonuses;
    this.lineUp.updateAttributes();
    this.putPet();
  }

  addBonuses(bonuses: readonly Bonus[]) {
    this.bonuses.push(...bonuses);
    if (this.playerleader) this.lineUp.updateAttributes();
  }

  override _putMonster(ids: readonly number[]) {
    super._putMonster(ids);
    const { boss, row } = this;
    if (!boss || !row) return;
    const size = (SIZE * row.scale) / 100;
    boss.setPosition(BOSS.x, -BOSS.y);
    boss.order = BattleEntityZIndex.Entity + BOSS.y - 1;
    boss.skinObj?.setScale(-size, size);
    boss.AttackRange = REACH;
    boss.isShowHpObj = false;
    boss.hpObj?.setVisible(false);
    this.addShield(boss, row.effectId);
  }

  private addShield(boss: Monster, effectId: number) {
    const [effect] = effectRows(effectId);
    if (!effect) return;
    this.shield = boss.addChild(BattleObjPoolUtil.takeSpine(`Spine/${effect.castEffect}`));
    this.shield.order = SHIELD.order;
    this.shield.setScale(SHIELD.scale, SHIELD.scale);
    this.shield.setPosition(0, SHIELD.lift);
    this.shield.setAnimation(0, effect.castEffectName || "stand", true);
    this.showShield();
  }

  showShield() {
    if (this.shield?.isValid) this.shield.active = isShielded();
  }

  /** The server decides when, and the fight is paused by then. */
  playBossFall() {
    const { boss } = this;
    if (!boss?.isValid || !boss.figure.body) return;
    boss.figure.fall();
    this.battleUtil.shakeScene(...QUAKE);
    if (this.shield?.isValid) this.shield.active = false;
  }

  // Other players

  /** `flag`: 1 if the player has joined the fight, 0 if they have left it. */
  onPlayerChange(flag: 0 | 1, guest: OtherFighter) {
    const { id } = guest;
    if (id === ModelManager.PlayerModel.userid) return;
    if (flag === 1) {
      if (!this.guestsHere.has(id)) this.waiting.push(guest);
      this.guestsHere.set(id, guest);
      return;
    }
    this.guestsHere.delete(id);
    this.waiting = this.waiting.filter((one) => one.id !== id);
    const figure = this.seats.get(id)?.figure;
    this.seats.delete(id);
    if (!figure) return;
    // A player who leaves counts as defeated: if theirs was the last figure still fighting, the fight ends.
    this.onBattleLose(figure);
    figure.onClear();
  }

  /** Adds one figure at a time: creating all at once would make the fight stutter. */
  private readonly seatNext = () => {
    const taken = new Set([...this.seats.values()].map(({ place }) => place));
    const place = Array.from({ length: MAX_GUESTS }, (_, i) => i).find((one) => !taken.has(one));
    if (!this.boss?.isValid || !this.playerleader || place === undefined) return;
    const guest = this.waiting.shift();
    if (!guest) return;
    const figure = this.seatGuest(fighterOf(guest), `loader_player_${place + 1}_left`);
    figure.skillBag = [];
    figure.AttackRange = REACH;
    if (figure.x > BOSS.x) figure.scaleX *= -1;
    figure.setTarget(this.boss);
    figure.entityId = guest.id;
    this.watch(figure, () => {
      this.seats.delete(guest.id);
      this.scheduleOnce(() => this.requeueGuest(guest), RETURN_DELAY);
      return this.onBattleLose(figure);
    });
    this.seats.set(guest.id, { place, figure });
  };

  /** After the player's own defeat no figure returns, so that the fight ends when all are defeated. */
  private requeueGuest(guest: OtherFighter) {
    if (!this.hasFallen && this.guestsHere.get(guest.id) === guest) this.waiting.push(guest);
  }

  /** After the player's defeat, their pets would stop fighting without another hero to follow. */
  override changePlayerLeader() {
    super.changePlayerLeader();
    const { heroQueue, petList } = this.battleUtil;
    const [next] = heroQueue.getAllObj();
    if (this.hasFallen || !next?.isGuest) return;
    this.hasFallen = true;
    for (const pet of petList) pet.follow(next);
    RollTips.show(DynamicConfigData.Desc.SceneBoss_fallen);
  }

  protected override isWorthShowing(fighter: Entity, harm: HarmedEvent) {
    const isHit = fighter.entityType === EntityType.Monster && !harm.isNotice;
    return !(isHit && isShielded()) && super.isWorthShowing(fighter, harm);
  }
}

/** The server doesn't send other players' attributes. */
function fighterOf({ id, miniPlayer }: OtherFighter): ReportSide {
  const attributes = [FightAttrType.finalHp, FightAttrType.finalDefense, FightAttrType.finalAttackSpeed];
  const { career, useAppearance } = miniPlayer;
  return {
    role: { id, level: LocalPlayer.level, career: career ? { careerId: career } : undefined },
    attrs: Object.fromEntries(
      attributes.map((one) => [one, { id: one, value: `${LocalPlayer.attribute(one)}` }]),
    ),
    skills: {},
    pets: {},
    useAppearance,
  };
}
