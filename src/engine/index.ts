export { Archive } from "./assets/Archive";
export { Asset, type AssetContents, type AssetKind } from "./assets/Asset";
export { matchesHashInName } from "./assets/digest";
export { miniGameFileCache, type FileCache, getFileCache, setFileCache } from "./assets/fileCache";
export { type FileKind, type AssetLoadOptions, loadAsset } from "./assets/loadAsset";
export { isDelivered, openParcel } from "./assets/parcels";
export { retryStalledRequests, requestWithStallRetry } from "./assets/requestWithStallRetry";
export { setSpeaker } from "./audio/currentSpeaker";
export type { Clip, PlayOptions, Speaker, Voice } from "./audio/Speaker";
export { silentVoices } from "./audio/silentSpeaker";
export { Clock, FramePhase } from "./Clock";
export { Component, countRunningComponents } from "./Component";
export { type Canvas, context2d, createCanvas, setCanvasFactory } from "./canvas";
export { monotonicNow } from "./monotonicNow";
export { Emitter, type Listener } from "./Emitter";
export { type Ease, type EaseName, easeOf, eases } from "./ease";
export {
  placeholderTexture,
  blankSource,
  canvasTexture,
  decodeTexture,
  fillTexture,
  freeTexture,
  setImageDecoder,
} from "./textures";
export { runSafely, errorListeners, missingListeners, reportError, reportMissing } from "./log";
export { Node, NodeEvent, type NodeOwner, type Point, registerComponent } from "./Node";
export { OwnRenderGroup } from "./OwnRenderGroup";
export { type Fill, Picture } from "./Picture";
export { ParticleSystem } from "./particles/ParticleSystem";
export { type ParticleSettings, PositionType, type Spread } from "./particles/particleSettings";
export type { Blend } from "./particles/TrianglesView";
export { publish, published } from "./published";
export { RoundedBox } from "./RoundedBox";
export type { Insets } from "./NineSliceMesh";
export { Stage } from "./Stage";
export { MotionStreak } from "./MotionStreak";
export type { SkeletonEvent } from "./skeleton/Animation";
export type { TrackEntry } from "./skeleton/AnimationState";
export type { SkeletonFile } from "./skeleton/skeletonFormat";
export type { Bone, Slot } from "./skeleton/boneAndSlot";
export { readSkeleton } from "./skeleton/readSkeleton";
export { Skeleton } from "./skeleton/Skeleton";
export { SkeletonComponent } from "./skeleton/SkeletonComponent";
export { SkeletonData } from "./skeleton/SkeletonData";
export { Timers } from "./Timers";
export { Touch, TouchEvent, Touches, type TouchKind } from "./Touches";
export { withTimeout, later, Tween, tween, tweenValue, type ValueTween } from "./Tween";
export { runOutsideTap, currentTap, continueTap, isWithinTap, runAsTap } from "./tapContext";
export { type AutoSize, defaultStyle, Label, type LabelBox } from "./text/Label";
export {
  font,
  clearWidthCache,
  type TextLayout,
  layoutText,
  type TextFragment,
  type TextRun,
  type TextStyle,
} from "./text/layout";
export { addFont, lacksChineseFont } from "./text/fonts";
export { NodeView, PictureView } from "./pixiViews";
