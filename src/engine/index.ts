export { Archive } from "./assets/Archive";
export { Asset, type AssetContents, type AssetKind } from "./assets/Asset";
export { type FileCache, getFileCache, miniGameFileCache, setFileCache } from "./assets/fileCache";
export { type AssetLoadOptions, type FileKind, loadAsset, UnusableFileError } from "./assets/loadAsset";
export { matchesHashInName } from "./assets/matchesHashInName";
export { requestWithStallRetry, retryStalledRequests } from "./assets/requestWithStallRetry";
export { isDelivered, ParcelReader } from "./assets/unzippedFiles";
export { setSpeaker } from "./audio/currentAudioOutput";
export type { Clip, PlayOptions, Speaker, Voice } from "./audio/Speaker";
export { silentVoices } from "./audio/silentSpeaker";
export { Clock, FramePhase } from "./Clock";
export { Component, countRunningComponents } from "./Component";
export { type Canvas, context2d, createCanvas, setCanvasFactory } from "./createCanvas";
export { EventEmitter, type Listener } from "./EventEmitter";
export { type Ease, type EaseName, easeOf, eases } from "./ease";
export { errorListeners, missingListeners, reportError, reportMissing, runSafely } from "./errorReporting";
export { MotionStreak } from "./MotionStreak";
export { monotonicNow } from "./monotonicNow";
export type { Insets } from "./NineSliceMesh";
export { Node, NodeEvent, type NodeOwner, type Point, registerComponent } from "./Node";
export { OwnRenderGroup } from "./OwnRenderGroup";
export { type Fill, Picture } from "./Picture";
export { ParticleSystem } from "./particles/ParticleSystem";
export { type ParticleSettings, PositionType, type Spread } from "./particles/particleSettings";
export type { Blend } from "./particles/TrianglesView";
export { NodeView, PictureView } from "./pixiViews";
export { publish, published } from "./publishClasses";
export { RoundedBox } from "./RoundedBox";
export { Stage } from "./Stage";
export type { SkeletonEvent } from "./skeleton/Animation";
export type { TrackEntry } from "./skeleton/AnimationState";
export type { Bone, Slot } from "./skeleton/boneAndSlot";
export { readSkeleton } from "./skeleton/readSkeleton";
export { Skeleton } from "./skeleton/Skeleton";
export { SkeletonComponent } from "./skeleton/SkeletonComponent";
export { SkeletonData } from "./skeleton/SkeletonData";
export type { SkeletonFile } from "./skeleton/skeletonFormat";
export { Timers } from "./Timers";
export { Touch, TouchEvent, Touches, type TouchKind } from "./Touches";
export { later, Tween, tween, tweenValue, type ValueTween, withTimeout } from "./Tween";
export {
  continueTap,
  currentTap,
  isCausedByPlayer,
  isWithinTap,
  runAsHold,
  runAsTap,
  runOutsideTap,
  type Tap,
} from "./tapContext";
export { addFont, lacksChineseFont } from "./text/fonts";
export { type AutoSize, defaultStyle, Label, type LabelBox } from "./text/Label";
export {
  clearWidthCache,
  font,
  layoutText,
  type TextFragment,
  type TextLayout,
  type TextRun,
  type TextStyle,
} from "./text/layout";
export {
  blankSource,
  canvasTexture,
  decodedMegabytes,
  decodeTexture,
  fillTexture,
  freeTexture,
  placeholderTexture,
  setImageDecoder,
} from "./textures";
