import { Component } from "../Component";
import { Node } from "../Node";
import type { SkeletonEvent } from "./Animation";
import { AnimationState, type TrackEntry } from "./AnimationState";
import type { Bone } from "./boneAndSlot";
import { Skeleton } from "./Skeleton";
import type { SkeletonData } from "./SkeletonData";
import type { VertexEffect } from "./SkeletonMesh";
import { SkeletonView } from "./SkeletonView";

/** Shows an animated figure at its node. Until it has data, every request is harmless and answers nothing. */
export class SkeletonComponent extends Component {
  timeScale = 1;
  /** The pose stands still; `advance` still moves it by hand. */
  paused = false;
  /** Seconds between two changes of the pose; 0 changes it in every frame. */
  updateInterval = 0;
  /** Called at the end of each pass of an animation, of loops too. */
  onComplete: ((entry: TrackEntry) => void) | null = null;
  onEvent: ((entry: TrackEntry, event: SkeletonEvent) => void) | null = null;

  private _skeleton: Skeleton | null = null;
  private state: AnimationState | null = null;
  private readonly view = new SkeletonView();
  /** Most figures have none. */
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
  /** Also the same data begin anew: in the setup pose, with nothing on the bones. */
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

  /** The figure's pose. */
  get skeleton() {
    return this._skeleton;
  }

  /** Starts an animation from its beginning; one that the skeleton lacks changes nothing. */
  setAnimation(track: number, name: string, loop: boolean): TrackEntry | null {
    const entry = this.state?.setAnimation(track, name, loop) ?? null;
    if (entry) this.refreshView();
    return entry;
  }

  /** What plays on a track, or its last pose if it is over. */
  getCurrent(track: number) {
    return this.state?.getCurrent(track) ?? null;
  }

  /** Ends all animations; the figure keeps its pose. */
  clearTracks() {
    this.state?.clearTracks();
  }

  setToSetupPose() {
    this._skeleton?.setBonesToSetupPose();
    this._skeleton?.setSlotsToSetupPose();
    this.refreshView();
  }

  /** False when the skeleton has no such skin; then it keeps the one it wears. An empty name takes it off. */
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

  /** A node that goes where a bone goes, or the bone of a slot: what is added to it moves along in front of the figure. */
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

  /** Bends the figure before each drawing. */
  set vertexEffect(effect: VertexEffect | null) {
    this.view.vertexEffect = effect;
    this.refreshView();
  }

  /** 1 makes the figure a white shape, as in the flash of a blow. */
  get whiteness() {
    return this.view.whiteness;
  }
  set whiteness(share: number) {
    this.view.whiteness = share;
    this.refreshView();
  }

  /** The box around all that shows, in the node's space. */
  getBounds() {
    const { minX, minY, maxX, maxY } = this.view.bounds;
    return { x: minX, y: minY, width: maxX - minX, height: maxY - minY };
  }

  override update(dt: number) {
    if (this.paused || !this.state) return;
    this.waited += dt;
    // The frame nearest to the interval's end counts.
    if (this.waited + dt / 2 < this.updateInterval) return;
    const seconds = this.waited;
    this.waited = 0;
    this.advance(seconds * this.timeScale);
  }

  /** Goes on by some seconds, also while hidden or paused; events and ends on the way are told. */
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
