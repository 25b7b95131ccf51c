export { Archive } from "./assets/Archive";
export { Asset, type AssetContents, type AssetKind } from "./assets/Asset";
export { fitsItsName } from "./assets/digest";
export { appCache, type FileCache, keptFiles, useFileCache } from "./assets/fileCache";
export { type FileKind, type LoadOptions, loadAsset } from "./assets/loadAsset";
export { isDelivered, openParcel } from "./assets/parcels";
export { renewTransfers, transfer } from "./assets/transfer";
export { useSpeaker } from "./audio/current";
export type { Clip, Playing, Speaker, Voice } from "./audio/Speaker";
export { silentVoices } from "./audio/silentSpeaker";
export { Clock, Phase } from "./Clock";
export { Component, runningComponents } from "./Component";
export { type Canvas, context2d, createCanvas, useCanvas } from "./canvas";
export { deviceTime } from "./deviceTime";
export { Emitter, type Listener } from "./Emitter";
export { type Ease, type EaseName, easeOf, eases } from "./ease";
export {
  awaitedTexture,
  blankSource,
  canvasTexture,
  decodeTexture,
  fillTexture,
  freeTexture,
  useImages,
} from "./images";
export { attempt, errorListeners, missingListeners, reportError, reportMissing } from "./log";
export { Node, NodeEvent, type NodeOwner, type Point, registerComponent } from "./Node";
export { OwnBatches } from "./OwnBatches";
export { type Fill, Picture } from "./Picture";
export { ParticleSystem } from "./particles/ParticleSystem";
export { type ParticleSettings, PositionType, type Spread } from "./particles/settings";
export type { Blend } from "./particles/TrianglesView";
export { publish, published } from "./published";
export { RoundedBox } from "./RoundedBox";
export type { Insets } from "./Slices";
export { Stage } from "./Stage";
export { Streak } from "./Streak";
export type { SkeletonEvent } from "./skeleton/Animation";
export type { TrackEntry } from "./skeleton/AnimationState";
export type { SkeletonFile } from "./skeleton/format";
export type { Bone, Slot } from "./skeleton/handles";
export { readSkeleton } from "./skeleton/readSkeleton";
export { Skeleton } from "./skeleton/Skeleton";
export { SkeletonComponent } from "./skeleton/SkeletonComponent";
export { SkeletonData } from "./skeleton/SkeletonData";
export { Timers } from "./Timers";
export { Touch, TouchEvent, Touches, type TouchKind } from "./Touches";
export { atMost, later, Tween, tween, tweenValue, type ValueTween } from "./Tween";
export { asIfUntapped, currentTap, goOnTap, isWithinTap, withinTap } from "./taps";
export { type AutoSize, defaultStyle, Label, type LabelBox } from "./text/Label";
export {
  font,
  forgetWidths,
  type Layout,
  layoutText,
  type Piece,
  type Run,
  type TextStyle,
} from "./text/layout";
export { addFont, lacksChineseFont } from "./text/ownFont";
export { NodeView, PictureView } from "./views";
