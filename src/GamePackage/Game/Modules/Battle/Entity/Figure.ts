import { type AnimationLinks, SpineObj } from "#core";
import { Node, NodeEvent, type Point, Tween, tween, tweenValue } from "#engine";
import {
  type Appearance,
  AppearanceType,
  clamp,
  DynamicConfigData,
  Face,
  MathUtil,
  RoleSpineCompleteTag,
  readLinks,
  SpineDepth,
  SpineManager,
  SpineUtil,
} from "#game";
import { BattleConfigure } from "../Const/BattleConfigure";
import { BattleCampType, BattleEntityZIndex, EntityType } from "../Const/enums";
import type { Worn } from "../Const/playerFightData";
import { effectRows, type SkillRow } from "../Skill/skillRows";
import { BattleObjPoolUtil, type BattleSpine } from "../Tools/BattleObjPoolUtil";
import type { Entity } from "./Entity";

/** Bones of the cast points 1 to 4, at which effects are shown. */
const skinSlotNameList = ["stack_point", "hanging_point", "root", "anqi"];
/** In the attack animation. */
const HIT_EVENT = "stack_key";

/** Seconds at normal speed. */
export interface AttackTiming {
  duration: number;
  landsAt: number;
}
/** `again`: minimum battle seconds between two flinches. */
const FLINCH = { whiteness: 0.6, distance: 8, seconds: 0.16, again: 0.4, tag: 1 };
const MIN_SCALE = 0.7;
const MIN_LIFT = 24;
const APPEARING_SECONDS = 0.2;
/** Of the attack animation, relative to its normal speed. The blow itself would come only after a second. */
const RAISING_SPEED = 0.18;
const FALL_SECONDS = 0.3;
/** Above the ground. Higher up, damage numbers would cover the chapter's title. */
const MAX_OWN_BAR_HEIGHT = 272;
/**
 * A tall fighter's health bar is moved down, so that it doesn't touch the UI above. If it would move by more than
 * `maxShift`, it would cover the face: then it is shown below the feet.
 */
const BAR = { maxShift: 70, belowFeet: 16 };
/** At least half the height of a boss's health bar including its number. */
const BAR_HALF = 18;

/** The mount's bone on which the rider sits. */
const SEAT = "position";

/** A fighter's skeleton, mount and equipment, and effects of the hits that it takes. */
export class Figure {
  /** Contains body and equipment. Its position follows the mount, if there is one. */
  readonly holder = new Node("skinParent");
  /** Path of the skeleton, below "Spine/". */
  bodyName = "";
  body?: BattleSpine = undefined;
  mount?: BattleSpine = undefined;
  hiddenWeapon?: BattleSpine = undefined;
  backDecoration?: BattleSpine = undefined;
  /**
   * y position just above the head, but not so high that the UI would cover it. Updated whenever the health bar is
   * placed.
   */
  top = 0;
  /** Relative to `holder`; y points down. Unknown until the body is loaded. */
  private hpPos?: Point = undefined;
  /** Hit effects that are playing. Each plays only once at a time. */
  private readonly impacts = new Set<string>();
  /** Effects that were added before the body was loaded, with their cast points. */
  private readonly unpinned = new Map<BattleSpine, number>();
  private flinchedAt = -Infinity;
  private stopFlight?: () => void = undefined;
  /** The mount's own names for "stand" and "run". */
  private mountAnimations: AnimationLinks = {};

  constructor(private readonly owner: Entity) {
    this.holder.order = SpineDepth.hero;
    owner.addChild(this.holder);
  }

  private get speed() {
    return this.owner.battleUtil.getBattleSpeed();
  }

  /** From the feet to the point above the head where the health bar belongs. */
  private get height() {
    return -this.castPoint(2).y * (this.body?.scaleY ?? 1);
  }

  // Body and animations

  /** Before that, the fighter may be unable to attack, and positions on its body may be unknown. */
  get isLoaded() {
    return this.body?.isLoadComplete() !== false && this.mount?.isLoadComplete() !== false;
  }

  /** Undefined before the body is loaded. */
  get attackTiming(): AttackTiming | undefined {
    const attack = this.body?.findAnimation("attack");
    const blow = attack?.events.find(({ data }) => data.name === HIT_EVENT);
    return attack ? { duration: attack.duration, landsAt: blow?.time ?? 0 } : undefined;
  }

  setBody(name: string) {
    BattleObjPoolUtil.returnSpine(this.body);
    const body = this.addSkeleton(name, this.holder, SpineDepth.hero);
    this.body = body;
    this.bodyName = name;
    this.hpPos = undefined;
    body.setAnimation(0, "stand", true);
    if (!body.isLoadComplete()) body.addLoadCompleteListener(() => this.pinAgain());
    body.on(NodeEvent.Scale, () => this.updateHpPos());
  }

  /** An outfit includes a weapon of its own. */
  showWeapon(careerId: number, appearance: Appearance) {
    const { body } = this;
    const outfit = appearance[AppearanceType.Fashion]?.useId;
    if (!body || (outfit && DynamicConfigData.AppearanceActive[AppearanceType.Fashion]?.[outfit])) return;
    const changeWeapon = () => SpineUtil.changeWeapon(body, careerId, appearance[AppearanceType.Weapon]);
    if (body.isLoadComplete()) changeWeapon();
    else body.setLoadCompleteCallBack(changeWeapon);
  }

  appear() {
    const { owner } = this;
    Tween.stopTarget(owner);
    owner.opacity = 255;
    if (!owner.isInSight) return;
    owner.opacity = 0;
    tween(owner).to(APPEARING_SECONDS, { opacity: 255 }).start();
  }

  loop(movement: string, spine = this.body) {
    const name = (spine && spine === this.mount && this.mountAnimations[movement]) || movement;
    if (!spine || spine.getAniName() === name) return;
    spine.setAnimationSpeed(this.speed);
    spine.setAnimation(0, name, true);
  }

  /** After the attack animation, `strike` loops the standing one. */
  loopAfterAttack(name: string) {
    if (this.body?.getAniName() !== "attack") this.loop(name);
  }

  strike(haste: number) {
    const { body } = this;
    body?.setAnimationSpeed(haste * this.speed);
    body?.setAnimation(0, "attack", false);
    body?.setCompleteListener((name) => name === "attack" && this.loop("stand"));
  }

  /** Call `loop` to end it. */
  raiseWeapon() {
    this.body?.setAnimationSpeed(RAISING_SPEED);
    this.body?.setAnimation(0, "attack", false);
  }

  /** In the skeleton's rest pose; y points down. */
  castPoint(point: number): Point {
    const bone = skinSlotNameList[point - 1];
    return (bone && this.body?.restingPoint(bone)) || { x: 0, y: 0 };
  }

  /** From a point of the body (y down) to one relative to the feet, in the rest pose. */
  toFieldPoint({ x, y }: Point): Point {
    const { body, mount } = this;
    if (!body) return { x: 0, y: 0 };
    const seat = mount?.restingPoint(SEAT) ?? { x: 0, y: 0 };
    return {
      x: seat.x * (mount?.scaleX ?? 1) + x * body.scaleX,
      y: -seat.y * (mount?.scaleY ?? 1) - y * body.scaleY,
    };
  }

  pin(effect: BattleSpine, point: number) {
    const { x, y } = this.castPoint(point);
    const { scaleX = 1, scaleY = 1 } = this.body ?? {};
    effect.setPosition(x * scaleX, -y * scaleY);
    effect.scale = Math.min(1, scaleY / BattleConfigure.PlayerSize);
    if (!this.body?.isLoadComplete()) this.unpinned.set(effect, point);
  }

  private pinAgain() {
    for (const [effect, point] of this.unpinned) if (effect.parent === this.holder) this.pin(effect, point);
    this.unpinned.clear();
  }

  /** A boss must stay large, even if it then overlaps the UI. */
  fitBelow(headroom: number) {
    this.body?.whenLoaded((body) => {
      const share = clamp(headroom / Math.max(1, this.height), MIN_SCALE, 1);
      body.setScale(share * body.scaleX, share * body.scaleY);
    }, RoleSpineCompleteTag.scaleParts);
  }

  // Mount and equipment

  setMount([id, , animations]: Worn) {
    this.mount = this.removeSkeleton(this.mount);
    const model = DynamicConfigData.t_MountsModel[id]?.model;
    if (!model) return;
    this.mount = this.addSkeleton(`mount/${model}`, this.owner, SpineDepth.Mount);
    this.mount.setScale(this.body?.scaleX ?? 1, this.body?.scaleY ?? 1);
    this.mountAnimations = readLinks(animations !== -1 && animations);
    SpineUtil.bindMount(this.holder, this.mount, id, true, animations !== -1 && animations);
  }

  setHiddenWeapon([id]: Worn) {
    this.hiddenWeapon = this.removeSkeleton(this.hiddenWeapon);
    const model = DynamicConfigData.t_HiddenWeaponsModel[id]?.model;
    if (!model || !this.body) return;
    this.hiddenWeapon = this.addSkeleton(`weapon/${model}`, this.holder, SpineDepth.HiddenWeapons);
    SpineUtil.bindWeapon(this.body, this.hiddenWeapon, id);
  }

  setBackDecoration([id]: Worn) {
    this.backDecoration = this.removeSkeleton(this.backDecoration);
    SpineUtil.showEmblem(this.body, true);
    const model = DynamicConfigData.t_BackModel[id]?.model;
    this.body?.whenLoaded((body) => {
      if (!model || !SpineManager.isHaveBon(body, "wings")) return;
      this.backDecoration = this.addSkeleton(`back/${model}`, this.holder, SpineDepth.Back);
      SpineUtil.bindBackDecoration(body, this.backDecoration, id);
    }, RoleSpineCompleteTag.InitBack);
  }

  /** Puts the body back on the ground, or on the mount. */
  settle() {
    this.holder.setPosition(0, 0);
    this.mount?.updateMountAni();
  }

  private addSkeleton(name: string, parent: Node, depth: SpineDepth) {
    const spine = BattleObjPoolUtil.takeSpine(`Spine/${name}`);
    spine.setAnimationSpeed(this.speed);
    spine.order = depth;
    return parent.addChild(spine);
  }

  private removeSkeleton(spine: BattleSpine | undefined): undefined {
    BattleObjPoolUtil.returnSpine(spine);
    this.settle();
  }

  // Health bar

  updateHpPos() {
    const { body } = this;
    const { x, y } = this.castPoint(2);
    this.hpPos = body && (x || y) ? { x: x * body.scaleX, y: y * body.scaleY } : undefined;
  }

  placeBar(bar: Node) {
    if (!this.body?.isLoadComplete()) return;
    if (!this.hpPos) this.updateHpPos();
    const { owner, holder, hpPos } = this;
    const [x, y] = [holder.x + (hpPos?.x ?? 0), holder.y - (hpPos?.y ?? 0)];
    const maxBarY =
      owner.y +
      (owner.campType === BattleCampType.Left ? MAX_OWN_BAR_HEIGHT : owner.battleUtil.headroom - BAR_HALF);
    const head = y * owner.scaleY;
    this.top = Math.min(owner.y + owner.lift + head, maxBarY);
    bar.setPosition(
      owner.x + x * owner.scaleX,
      owner.y + head > maxBarY + BAR.maxShift ? owner.y - BAR.belowFeet : this.top,
    );
    bar.order = BattleEntityZIndex.HpBar - Math.round(bar.y);
    bar.active = true;
  }

  // Hits and death

  flinch() {
    const { body } = this;
    const { whiteness, distance, seconds, again, tag } = FLINCH;
    const now = this.owner.battleUtil.getRunTime();
    if (!body || !this.owner.isInSight || now < this.flinchedAt + again) return;
    this.flinchedAt = now;
    Tween.stopTarget(body, tag);
    body.whiteness = whiteness;
    body.x = -Math.sign(body.scaleX) * distance;
    tween(body)
      .to(seconds / this.speed, { x: 0, whiteness: 0 }, "quadOut")
      .tagged(tag)
      .start();
  }

  /** `at` is relative to the feet. */
  showImpact(skill: SkillRow, at: Point) {
    const { owner, impacts } = this;
    const [effect] = effectRows(skill.skillEffect);
    const name = effect?.boomEffectName || effect?.castEffect;
    if (!name || !effect.boomEffect || !owner.isInSight || impacts.has(name)) return;
    if (SpineObj.isCutEffect(skill.skillEffect)) return;
    impacts.add(name);
    const impact = owner.battleUtil.playOnce(name, effect.boomEffect, () => impacts.delete(name));
    impact.setPosition(owner.x + at.x, owner.y + owner.lift + at.y);
    impact.order = owner.order;
    if (owner.entityType !== EntityType.Hero) return;
    impact.angle = MathUtil.random(0, 360);
    impact.scale = MathUtil.random(3, 7) / 10;
  }

  /**
   * Limited, so that the picture hardly covers the UI above the field. The fighter's position for the fight stays the
   * same.
   */
  knockUp(wanted: number, seconds: number) {
    const free = this.owner.battleUtil.headroom - this.height;
    const height = Math.min(wanted, Math.max(MIN_LIFT, free));
    this.stopFlight?.();
    const onStep = (share: number) => (this.owner.lift = 4 * height * share * (1 - share));
    const stop = tweenValue(0, 1, seconds / this.speed, { onStep, ease: "linear" });
    this.stopFlight = () => {
      stop();
      this.owner.lift = 0;
    };
  }

  fall() {
    const body = this.detachBody();
    if (!body) return;
    body.setSkin(Face.hurt);
    body.pause();
    const seconds = FALL_SECONDS / this.speed;
    const back = Math.sign(body.scaleX);
    tween(body)
      .to(seconds, { angle: 80 * back, x: body.x + 30 * back, y: body.y + 36 }, "quadIn")
      .delay(seconds)
      .to(seconds, { opacity: 0 })
      .call(this.owner.battleUtil.addTemporarySpine(body))
      .start();
  }

  fade() {
    const body = this.detachBody();
    if (!body) return;
    tween(body)
      .to(APPEARING_SECONDS, { opacity: 0 })
      .call(this.owner.battleUtil.addTemporarySpine(body))
      .start();
  }

  private detachBody() {
    const { body, owner } = this;
    if (!body || !owner.isInSight) return;
    this.body = undefined;
    Tween.stopTarget(body);
    body.clearAllEvent();
    body.whiteness = 0;
    body.setPosition(owner.x, owner.y + owner.lift);
    body.order = owner.order;
    return body;
  }

  clear() {
    this.stopFlight?.();
    for (const spine of [this.hiddenWeapon, this.backDecoration, this.mount, this.body])
      BattleObjPoolUtil.returnSpine(spine);
    this.stopFlight = this.hiddenWeapon = this.backDecoration = this.mount = this.body = undefined;
    this.impacts.clear();
    this.flinchedAt = -Infinity;
  }
}
