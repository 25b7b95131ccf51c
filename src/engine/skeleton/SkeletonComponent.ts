import { Component } from "../Component";
import { Node } from "../Node";
import type { SkeletonEvent } from "./Animation";
import { AnimationState, type TrackEntry } from "./AnimationState";
import type { Bone } from "./boneAndSlot";
import { Skeleton } from "./Skeleton";
import type { SkeletonData } from "./SkeletonData";
import type { VertexEffect } from "./SkeletonTriangles";
import { SkeletonView } from "./SkeletonView";

/** Can be used before `data` is set: it then shows nothing and finds nothing. */
export class SkeletonComponent extends Component {
  timeScale = 1;
  paused = false;
  /** Seconds between two updates of the pose; 0 for every frame. */
  updateInterval = 0;
  /** Also after each pass of a looping animation. */
  onComplete: ((entry: TrackEntry) => void) | null = null;
  onEvent: ((entry: TrackEntry, event: SkeletonEvent) => void) | null = null;

  private _skeleton: Skeleton | null = null;
  private state: AnimationState | null = null;
  private readonly view = new SkeletonView();
  /** Undefined for most skeletons, to save memory. */
  private followers?: Map<string, { bone: Bone; node: Node }> = undefined;
  private waited = 0;

  override onLoad() {
    this.node.addContent(this.view);
  }

  override onDestroy() {
    this.data = null;
  }

  get data(): SkeletonData | null {
    return this._skeleton?.data ?? null;
  }
  /** Even the same data restores the setup pose, ends all animations and destroys the nodes on the bones. */
  set data(data: SkeletonData | null) {
    for (const { node } of this.followers?.values() ?? []) node.destroy();
    this.followers = undefined;
    this._skeleton?.reset();
    this.state?.clearTracks();
    if (data !== this.data) {
      this._skeleton = data && new Skeleton(data);
      this.state = this._skeleton && new AnimationState(this._skeleton);
      if (this.state) {
        this.state.onComplete = (entry) => this.onComplete?.(entry);
        this.state.onEvent = (entry, event) => this.onEvent?.(entry, event);
      }
    }
    this.refreshView();
  }

  get skeleton() {
    return this._skeleton;
  }

  /** From the beginning. Returns null, and changes nothing, if the skeleton doesn't have the animation. */
  setAnimation(track: number, name: string, loop: boolean): TrackEntry | null {
    const entry = this.state?.setAnimation(track, name, loop) ?? null;
    if (entry) this.refreshView();
    return entry;
  }

  /** A finished animation stays on its track. */
  getCurrent(track: number) {
    return this.state?.getCurrent(track) ?? null;
  }

  /** Doesn't change the pose. */
  clearTracks() {
    this.state?.clearTracks();
  }

  setToSetupPose() {
    this._skeleton?.setBonesToSetupPose();
    this._skeleton?.setSlotsToSetupPose();
    this.refreshView();
  }

  /** An empty name removes the skin. Returns false, and keeps the current skin, if the name is unknown. */
  setSkin(name: string) {
    const worn = this._skeleton?.setSkin(name) ?? false;
    this.refreshView();
    return worn;
  }

  hasSkin(name: string) {
    return this.data?.skins.has(name) ?? false;
  }

  findAnimation(name: string) {
    return this.data?.findAnimation(name) ?? null;
  }

  findBone(name: string) {
    return this._skeleton?.findBone(name) ?? null;
  }

  findSlot(name: string) {
    return this._skeleton?.findSlot(name) ?? null;
  }

  /** The node's children are drawn in front of the skeleton. */
  nodeOnBone(name: string): Node | null {
    const bone = this.findBone(name) ?? this.findSlot(name)?.bone;
    if (!bone) return null;
    this.followers ??= new Map();
    const known = this.followers.get(bone.name)?.node;
    const node = known?.isValid ? known : new Node(bone.name);
    if (node.parent !== this.node) this.node.addChild(node);
    this.followers.set(bone.name, { bone, node });
    this.placeFollowers();
    return node;
  }

  set vertexEffect(effect: VertexEffect | null) {
    this.view.vertexEffect = effect;
    this.refreshView();
  }

  /** From 0 (normal) to 1 (a white silhouette). */
  get whiteness() {
    return this.view.whiteness;
  }
  set whiteness(share: number) {
    this.view.whiteness = share;
    this.refreshView();
  }

  /** Of the pictures in all visible slots, in the node's coordinates. */
  getBounds() {
    const { minX, minY, maxX, maxY } = this.view.bounds;
    return { x: minX, y: minY, width: maxX - minX, height: maxY - minY };
  }

  override update(dt: number) {
    if (this.paused || !this.state) return;
    this.waited += dt;
    // Update in the frame that is nearest to the end of `updateInterval`.
    if (this.waited + dt / 2 < this.updateInterval) return;
    const seconds = this.waited;
    this.waited = 0;
    this.advance(seconds * this.timeScale);
  }

  /** Also while hidden or paused. Events on the way are reported. */
  advance(seconds: number) {
    this.state?.advance(seconds);
    this.refreshView();
  }

  private refreshView() {
    this.view.show(this._skeleton);
    this.placeFollowers();
  }

  private placeFollowers() {
    if (!this.followers) return;
    for (const { bone, node } of this.followers.values()) {
      node.setPosition(bone.worldX, bone.worldY);
      node.angle = bone.worldRotation;
      node.setScale(bone.worldScaleX, bone.worldScaleY);
    }
  }
}
