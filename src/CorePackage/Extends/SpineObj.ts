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

/** The animations that are played in place of the requested ones, by the requested name. */
export type AnimationLinks = Record<string, string>;

/** Load callbacks run in the order of their tags: last the one for a carried rider. */
const LAST_TAG = 999999999;
const CHILD_TAG = LAST_TAG - 1;

const WEAPON_SLOT = "wuqi";
/** Weapon pictures are stored smaller than they are drawn. */
const WEAPON_SCALE = 4;

/**
 * A skeleton animation: a character or an effect. It can be used at once; most calls made before its files are loaded
 * take effect when they are.
 */
export class SpineObj extends Node {
  /** Skip unimportant effects. Switched on for fast battles, or by the player. */
  static startCutEffect = false;
  /** Seconds between two updates of the pose; 0 updates it in every frame. Applies to skeletons loaded from now on. */
  static defaultFramerate = 0;
  /** Fraction of the normal frame rate below which a frame counts as slow. */
  static triggerDropFrameratePct = 0.4;
  /** Minimum seconds of a slow frame. Only patch scripts read it. */
  static _triggerDropFramerate_ = 1 / 30 / SpineObj.triggerDropFrameratePct;

  static isCutEffect(effect: number | string): boolean {
    if (!SpineObj.startCutEffect) return false;
    const rows = ConfigManager.get("t_effect")?.[effect];
    // `rows` can also be a single row.
    return !!(rows?.[0] ?? rows)?.reduceEffect;
  }

  /** For example, a rider plays "stand" instead of "run". */
  linkAniMap?: AnimationLinks = undefined;

  readonly skeleton = this.addComponent(SkeletonComponent);
  private path = "";
  private asset?: Asset<"skeleton"> = undefined;
  private stopLoading?: () => void = undefined;
  private requested = { track: 0, name: "", loop: true };
  private skinName = "";
  private weapon?: Asset<"texture"> = undefined;
  private weaponPath = "";
  private stopLoadingWeapon?: () => void = undefined;

  private onLoaded?: LoadListener = undefined;
  private waiting = new Map<number, LoadListener>();
  private readonly nextFrameTimers = new Set<ScheduleHandle>();
  private onComplete?: (animation: string) => void = undefined;
  private onEvent?: (animation: string, event: SkeletonEvent) => void = undefined;

  private carried?: Node = undefined;
  private carrier?: Node = undefined;
  /** This skeleton's own animation for each of the carried rider's. */
  private carriedLinks?: AnimationLinks = undefined;

  constructor() {
    super();
    this.skeleton.onComplete = ({ animation }) => this.onComplete?.(animation.name);
    this.skeleton.onEvent = ({ animation }, event) => this.onEvent?.(animation.name, event);
  }

  // Loading

  /** Called once. The path has no file extension. */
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
      // The files were in the cache. Let the code that has requested the skeleton finish first.
      if (atOnce) this.callInNextFrame(listener);
      else runSafely(`a load callback of ${this.path} failed`, () => listener(this));
    }
  }

  private callInNextFrame(listener: LoadListener) {
    const timer = Scheduler.scheduleNextFrame(() => {
      this.nextFrameTimers.delete(timer);
      listener(this);
    });
    this.nextFrameTimers.add(timer);
  }

  isLoadComplete() {
    return this.asset !== undefined;
  }

  getSpinePath() {
    return this.path;
  }

  setLoadCompleteCallBack(listener: LoadListener) {
    if (this.isLoadComplete()) this.callInNextFrame(listener);
    else this.onLoaded = listener;
  }

  /** Replaces a waiting listener with the same tag. */
  addLoadCompleteListener(listener: LoadListener, tag = 0) {
    if (this.isLoadComplete()) this.callInNextFrame(listener);
    else this.waiting.set(tag, listener);
  }

  clearLoadCompleteListener() {
    for (const timer of this.nextFrameTimers) Scheduler.unschedule(timer);
    if (this.nextFrameTimers.size > 0) this.nextFrameTimers.clear();
    if (this.waiting.size > 0) this.waiting.clear();
  }

  whenLoaded(listener: LoadListener, tag: number) {
    if (this.isLoadComplete()) listener(this);
    else this.waiting.set(tag, listener);
  }

  // Animations

  /** Starts from the beginning. If the skeleton doesn't have the animation, the previous one plays on. */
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

  /** Another may play in its place, see `linkAniMap`. */
  getAniName() {
    return this.requested.name;
  }

  getIsLoop() {
    return this.requested.loop;
  }

  getAnimationState() {
    return this.skeleton.getCurrent(this.requested.track);
  }

  /** @published */
  getAnimationStateName() {
    return this.getAnimationState()?.animation.name;
  }

  getAnimSpeed() {
    return this.skeleton.timeScale;
  }

  setAnimationSpeed(speed: number) {
    this.skeleton.timeScale = speed;
  }

  /** Null if it doesn't exist, or the skeleton isn't loaded yet. */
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

  /** @published */
  stopAllActions() {
    if (!this.isLoadComplete()) return;
    this.requested.name = "";
    this.skeleton.clearTracks();
    this.skeleton.setToSetupPose();
  }

  /** For the end of each pass, also when the animation loops. */
  setCompleteListener(listener?: (animation: string) => void) {
    this.onComplete = listener;
  }

  /** @published */
  getCompleteListener() {
    return this.onComplete;
  }

  /** For events such as the moment a blow lands. */
  setEventListener(listener?: (animation: string, event: SkeletonEvent) => void) {
    this.onEvent = listener;
  }

  clearAllEvent() {
    this.clearLoadCompleteListener();
    this.onLoaded = this.onComplete = this.onEvent = this.linkAniMap = undefined;
  }

  // Skins, bones and attached objects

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

  /** In the setup pose, y pointing down. */
  restingPoint(name: string): Point {
    const point = this.skeleton.data?.restingPoint(name);
    return point ? { x: point.x, y: -point.y } : { x: 0, y: 0 };
  }

  getNodeForSlot(name: string) {
    return this.skeleton.findSlot(name);
  }

  /** `name`: of a bone or slot. Until the skeleton is loaded, a child replaces the previous one with the same tag. */
  addChildToSlot(name: string, child: Node | UIObject, tag = CHILD_TAG) {
    this.whenLoaded(() => {
      if (child.isValid) this.skeleton.nodeOnBone(name)?.addChild(child instanceof Node ? child : child.node);
    }, tag);
  }

  /** Lets a sibling follow one of this skeleton's bones, as a rider on a mount. */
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

  addUpdateCallBack(key: string, callback: (dt: number) => void) {
    const updates = this.getComponent(UpdateComponent) ?? this.addComponent(UpdateComponent);
    updates.updateTable[key] = callback;
  }

  setWeapon(path: string) {
    if (!this.isLoadComplete() || path === this.weaponPath) return;
    this.weaponPath = path;
    this.stopLoadingWeapon?.();
    this.stopLoadingWeapon = CacheManager.getCacheData(path, "texture", (picture) => {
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
    this.stopLoadingWeapon?.();
    this.weaponPath = "";
    this.releaseWeapon();
  }

  // Opacity, colour, reuse and destruction

  /** @published */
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

  /** To the state just after loading, for reuse from a pool. */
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
    this.skeleton.data = data; // Resets the skeleton's pose, and removes the nodes on its bones.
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
