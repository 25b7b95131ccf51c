import {
  type Asset,
  Node,
  type Point,
  reportMissing,
  runSafely,
  SkeletonComponent,
  type SkeletonEvent,
  Tween,
} from "#engine";
import type { UIObject } from "#uikit";
import { CacheManager } from "../Manager/CacheManager";
import { ConfigManager } from "../Manager/ConfigManager";
import { UICacheManager } from "../Manager/UICacheManager";
import { type ScheduleHandle, Scheduler } from "./Scheduler";
import { UpdateComponent } from "./UpdateComponent";

type LoadListener = (spine: SpineObj) => void;

/** Names of animations by the name that was asked for. */
export type AnimationLinks = Record<string, string>;

/** What is hung on bones comes after all else that waits for a skeleton, and what it carries last. */
const LAST_TAG = 999999999;
const CHILD_TAG = LAST_TAG - 1;

const WEAPON_SLOT = "wuqi";
/** Weapons are drawn so many times larger than their pictures. */
const WEAPON_SCALE = 4;

/**
 * A figure or an effect with a skeleton. It can be used at once: what is asked of it before its files have come is
 * done when they are there.
 */
export class SpineObj extends Node {
  /** Fewer effects, for fast battles. */
  static startCutEffect = false;
  /** Seconds between two poses; 0 changes them in every frame. Holds for those that are loaded from now on. */
  static defaultFramerate = 0;
  /** A frame counts as slow when it reaches no more than this share of the frame rate. */
  static triggerDropFrameratePct = 0.4;
  /** The same in seconds; the settings work it out. */
  static _triggerDropFramerate_ = 1 / 30 / SpineObj.triggerDropFrameratePct;

  /** Whether an effect is left out while there are fewer. */
  static isCutEffect(effect: number | string): boolean {
    if (!SpineObj.startCutEffect) return false;
    const rows = ConfigManager.get("t_effect")?.[effect];
    // An effect has one row or a list of them.
    return !!(rows?.[0] ?? rows)?.reduceEffect;
  }

  /** Other animations than those asked for: a rider stands while his mount runs. */
  linkAniMap?: AnimationLinks = undefined;

  readonly skeleton = this.addComponent(SkeletonComponent);
  private path = "";
  private asset?: Asset<"skeleton"> = undefined;
  private stopLoading?: () => void = undefined;
  private requested = { track: 0, name: "", loop: true };
  private skinName = "";
  private weapon?: Asset<"texture"> = undefined;
  private weaponPath = "";
  private stopWeapon?: () => void = undefined;

  private onLoaded?: LoadListener = undefined;
  private waiting = new Map<number, LoadListener>();
  private readonly soon = new Set<ScheduleHandle>();
  private onComplete?: (animation: string) => void = undefined;
  private onEvent?: (animation: string, event: SkeletonEvent) => void = undefined;

  private carried?: Node = undefined;
  private carrier?: Node = undefined;
  /** What this one plays while the one it carries plays something. */
  private carriedLinks?: AnimationLinks = undefined;

  constructor() {
    super();
    this.skeleton.onComplete = ({ animation }) => this.onComplete?.(animation.name);
    this.skeleton.onEvent = ({ animation }, event) => this.onEvent?.(animation.name, event);
  }

  // Loading

  /** Called once: loads the skeleton of a path, which has no ending. */
  creater(path: string, onLoaded?: LoadListener) {
    this.path = path;
    this.onLoaded = onLoaded;
    this.load();
  }

  private load() {
    this.stopLoading = CacheManager.getCacheData(this.path, "skeleton", (asset, atOnce) => {
      if (asset) return this.attach(asset, atOnce);
      this.stopLoading = undefined;
      console.error(`注意：资源:${this.path}不存在`);
    });
  }

  private attach(asset: Asset<"skeleton">, atOnce: boolean) {
    const { skeleton, requested } = this;
    this.asset = asset.retain();
    skeleton.data = asset.content;
    skeleton.updateInterval = SpineObj.defaultFramerate;
    if (requested.name) this.play();
    if (this.skinName) skeleton.setSkin(this.skinName);
    const listeners = [...this.waiting].sort(([a], [b]) => a - b).map(([, listener]) => listener);
    if (this.onLoaded) listeners.unshift(this.onLoaded);
    this.waiting.clear();
    this.onLoaded = undefined;
    for (const listener of listeners) {
      // Who has just asked for the figure doesn't hold it yet.
      if (atOnce) this.callSoon(listener);
      else runSafely(`${this.path}: who waited for it failed`, () => listener(this));
    }
  }

  private callSoon(listener: LoadListener) {
    const timer = Scheduler.scheduleNextFrame(() => {
      this.soon.delete(timer);
      listener(this);
    });
    this.soon.add(timer);
  }

  isLoadComplete() {
    return this.asset !== undefined;
  }

  getSpinePath() {
    return this.path;
  }

  /** In the next frame, when it is loaded already. */
  setLoadCompleteCallBack(listener: LoadListener) {
    if (this.isLoadComplete()) this.callSoon(listener);
    else this.onLoaded = listener;
  }

  /** Only one waits under each tag; they are called in the order of their tags. In the next frame, when it is loaded already. */
  addLoadCompleteListener(listener: LoadListener, tag = 0) {
    if (this.isLoadComplete()) this.callSoon(listener);
    else this.waiting.set(tag, listener);
  }

  clearLoadCompleteListener() {
    for (const timer of this.soon) Scheduler.unschedule(timer);
    if (this.soon.size > 0) this.soon.clear();
    if (this.waiting.size > 0) this.waiting.clear();
  }

  /** Now, when it is loaded. */
  whenLoaded(listener: LoadListener, tag: number) {
    if (this.isLoadComplete()) listener(this);
    else this.waiting.set(tag, listener);
  }

  // Animations

  /** Starts an animation from its beginning. An empty name changes nothing, nor does one that the skeleton lacks. */
  setAnimation(track: number, name: string, loop: boolean) {
    if (!name) return;
    this.requested = { track, name, loop };
    if (this.isLoadComplete()) this.play();
  }

  private play() {
    const { track, name, loop } = this.requested;
    const played = this.linkAniMap?.[name] ?? this.carriedLinks?.[name] ?? name;
    if (!this.skeleton.setAnimation(track, played, loop))
      reportMissing("animation", `${played} of ${this.path}`);
  }

  /** The animation last asked for, whether or not another one plays in its place. */
  getAniName() {
    return this.requested.name;
  }

  getIsLoop() {
    return this.requested.loop;
  }

  /** What really plays. */
  getAnimationState() {
    return this.skeleton.getCurrent(this.requested.track);
  }

  getAnimationStateName() {
    return this.getAnimationState()?.animation.name;
  }

  getAnimSpeed() {
    return this.skeleton.timeScale;
  }

  setAnimationSpeed(speed: number) {
    this.skeleton.timeScale = speed;
  }

  /** Nothing before it is loaded. */
  findAnimation(name: string) {
    return this.skeleton.findAnimation(name);
  }

  getAnimationDuration(name: string) {
    return this.findAnimation(name)?.duration ?? 0;
  }

  pause() {
    this.skeleton.paused = true;
    this.skeleton.advance(0);
  }

  resume() {
    this.skeleton.paused = false;
  }

  isPause() {
    return this.skeleton.paused;
  }

  /** @published Ends the animation and puts the figure as it was drawn. */
  stopAllActions() {
    if (!this.isLoadComplete()) return;
    this.requested.name = "";
    this.skeleton.clearTracks();
    this.skeleton.setToSetupPose();
  }

  /** Gets the name of each animation that has come to its end, loops each time. */
  setCompleteListener(listener?: (animation: string) => void) {
    this.onComplete = listener;
  }

  /** @published */
  getCompleteListener() {
    return this.onComplete;
  }

  /** Gets what animations tell on their way, such as a blow that lands. */
  setEventListener(listener?: (animation: string, event: SkeletonEvent) => void) {
    this.onEvent = listener;
  }

  clearAllEvent() {
    this.clearLoadCompleteListener();
    this.onLoaded = this.onComplete = this.onEvent = this.linkAniMap = undefined;
  }

  // Skins, bones and what hangs on them

  setSkin(name: string) {
    this.skinName = name;
    if (this.isLoadComplete()) this.skeleton.setSkin(name);
  }

  getSkin() {
    return this.skinName;
  }

  hasSkin(name: string) {
    return this.skeleton.hasSkin(name);
  }

  /** @published */
  clearTempDefaultSkin() {
    this.setSkin("");
  }

  findBone(name: string) {
    return this.skeleton.findBone(name);
  }

  /** Where a bone lies when nothing moves, y down; 0, 0 without it, and before the skeleton is loaded. */
  restingPoint(name: string): Point {
    const point = this.skeleton.data?.restingPoint(name);
    return point ? { x: point.x, y: -point.y } : { x: 0, y: 0 };
  }

  getNodeForSlot(name: string) {
    return this.skeleton.findSlot(name);
  }

  /** Hangs something on a bone, or on the bone of a slot. */
  addChildToSlot(name: string, child: Node | UIObject, tag = CHILD_TAG) {
    this.whenLoaded(() => {
      if (child.isValid) this.skeleton.nodeOnBone(name)?.addChild(child instanceof Node ? child : child.node);
    }, tag);
  }

  /** Carries a sibling on a bone, as a mount does its rider; `links` names what to play for each of his animations. */
  addBeFollowObj(carried: Node, bone: string, links?: AnimationLinks) {
    this.whenLoaded(() => {
      if (!carried.isValid) return;
      this.carried = carried;
      this.carriedLinks = links;
      this.carrier = this.skeleton.nodeOnBone(bone) ?? undefined;
      if (this.carrier) this.addUpdateCallBack("mountUpdate", () => this.updateMountAni());
    }, LAST_TAG);
  }

  updateMountAni() {
    const { carried, carrier, carriedLinks } = this;
    if (!carried?.isValid || !carrier?.isValid) return;
    carried.position = carrier.localToGlobal({ x: 0, y: 0 }, this.parent);
    if (!(carried instanceof SpineObj)) return;
    const name = carriedLinks?.[carried.getAniName()];
    if (!name || name === this.getAniName()) return;
    this.setAnimationSpeed(carried.getAnimSpeed());
    this.setAnimation(0, name, carried.getIsLoop());
  }

  /** Calls back in every frame; another function under the same key takes its place. */
  addUpdateCallBack(key: string, callback: (dt: number) => void) {
    const updates = this.getComponent(UpdateComponent) ?? this.addComponent(UpdateComponent);
    updates.updateTable[key] = callback;
  }

  /** Puts a weapon's picture in the hand of a loaded figure. The last one asked for counts. */
  setWeapon(path: string) {
    if (!this.isLoadComplete() || path === this.weaponPath) return;
    this.weaponPath = path;
    this.stopWeapon?.();
    this.stopWeapon = CacheManager.getCacheData(path, "texture", (picture) => {
      if (!picture) {
        this.weaponPath = "";
        return console.error(`注意：资源:${path}不存在`);
      }
      this.releaseWeapon();
      this.weapon = picture.retain();
      const slot = this.getNodeForSlot(WEAPON_SLOT);
      if (!slot?.setTexture(picture.content, WEAPON_SCALE))
        console.error(`注意：wuqi插槽不存在，资源:${this.path}`);
    });
  }

  private releaseWeapon() {
    if (this.weapon) UICacheManager.releaseLater(this.weapon);
    this.weapon = undefined;
  }

  private dropWeapon() {
    this.stopWeapon?.();
    this.weaponPath = "";
    this.releaseWeapon();
  }

  // Look and end

  setAlpha(alpha: number) {
    this.opacity = alpha * 255;
  }

  get whiteness() {
    return this.skeleton.whiteness;
  }
  set whiteness(share: number) {
    this.skeleton.whiteness = share;
  }

  setVisible(isVisible: boolean) {
    this.active = isVisible;
  }

  /** As if it had just been made and loaded, for the next one who needs such a figure. */
  reset() {
    this.clearAllEvent();
    this.offAll();
    Tween.stopTarget(this);
    this.getComponent(UpdateComponent)?.destroy();
    this.carried = this.carrier = this.carriedLinks = undefined;
    this.requested = { track: 0, name: "", loop: true };
    this.skinName = "";
    this.dropWeapon();
    const { data } = this.skeleton;
    this.skeleton.data = data; // a new pose, with nothing on its bones
    this.skeleton.paused = false;
    this.skeleton.timeScale = 1;
    this.active = true;
    this.setPosition(0, 0);
    this.setScale(1);
    this.angle = this.order = this.whiteness = 0;
    this.opacity = 255;
    this.color = 0xffffff;
    if (!this.isLoadComplete() && !this.stopLoading) this.load();
  }

  release() {
    this.destroy();
  }

  override destroy() {
    if (!this.isValid) return;
    this.stopLoading?.();
    this.clearAllEvent();
    this.dropWeapon();
    if (this.asset) UICacheManager.releaseLater(this.asset);
    super.destroy();
  }
}
