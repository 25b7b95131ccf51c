/*
 * Puts the classes and enums of the core package into one object, each under its own name, and
 * hands it to the engine's `publish` as soon as the module is loaded. The module exports nothing,
 * so it is imported for this effect alone. The global type `PublishedClasses` is derived from the
 * same object, so a new entry in `classes` is both published and typed without a second
 * declaration. The members of `forPatches` come first, so an entry of the same name further down
 * would replace one of them.
 */
import { publish } from "#engine";
import { LayerDepth } from "./Consts/LayerDepthType";
import { UISoundType } from "./Consts/UISoundType";
import { UiKitEventType } from "./Consts/UiKitEventType";
import { ViewEventType } from "./Consts/ViewEventType";
import { CoreMain } from "./CoreMain";
import { AlerSystView } from "./Extends/AlerSystView";
import { BlankComponent } from "./Extends/BlankComponent";
import { EngineExtends } from "./Extends/EngineExtends";
import { ParticleObj } from "./Extends/ParticleObj";
import { PublicExtends } from "./Extends/PublicExtends";
import { RollTipsView } from "./Extends/RollTipsView";
import { Scheduler } from "./Extends/Scheduler";
import { SpineObj } from "./Extends/SpineObj";
import { SpriteObj } from "./Extends/SpriteObj";
import { UiKitExtends } from "./Extends/UiKitExtends";
import { UiKitPoolExtension } from "./Extends/UiKitPoolExtension";
import { BaseModel } from "./FMVC/BaseModel";
import { Controller } from "./FMVC/Controller";
import { Dispatcher } from "./FMVC/Dispatcher";
import { View } from "./FMVC/View";
import { ViewManager } from "./FMVC/ViewManager";
import { forPatches } from "./forPatches";
import { AssetFileCacheManager } from "./Manager/AssetFileCacheManager";
import { CacheManager } from "./Manager/CacheManager";
import { ConfigManager } from "./Manager/ConfigManager";
import { AssetPriority, DownloadManager } from "./Manager/DownloadManager";
import { ExtendManager } from "./Manager/ExtendManager";
import { FileCacheManager } from "./Manager/FileCacheManager";
import { SoundManager } from "./Manager/SoundManager";
import { UICacheManager } from "./Manager/UICacheManager";
import { UIPackageManager } from "./Manager/UIPackageManager";
import { TestManager } from "./TestManager";
import { AlertUtil } from "./Utils/AlertUtil";
import { AssetUtil } from "./Utils/AssetUtil";
import { ParticleUtil } from "./Utils/ParticleUtil";
import { PreloadUtil } from "./Utils/PreloadUtil";
import { RollTipsUtil } from "./Utils/RollTipsUtil";
import { StringUtil } from "./Utils/StringUtil";
import { TextureRenderUtils } from "./Utils/TextureRenderUtils";
import { UIBatchUtil } from "./Utils/UIBatchUtil";
import { UIDUtil } from "./Utils/UIDUtil";
import { UiKitUtil } from "./Utils/UiKitUtil";

/** Patch scripts and `published` find them by name. */
const classes = {
  ...forPatches,
  AlerSystView,
  AlertUtil,
  AssetFileCacheManager,
  AssetPriority,
  AssetUtil,
  BaseModel,
  BlankComponent,
  CacheManager,
  ConfigManager,
  Controller,
  CoreMain,
  Dispatcher,
  DownloadManager,
  EngineExtends,
  ExtendManager,
  FileCacheManager,
  LayerDepth,
  ParticleObj,
  ParticleUtil,
  PreloadUtil,
  PublicExtends,
  RollTipsUtil,
  RollTipsView,
  Scheduler,
  SoundManager,
  SpineObj,
  SpriteObj,
  StringUtil,
  TestManager,
  TextureRenderUtils,
  UIBatchUtil,
  UICacheManager,
  UIDUtil,
  UiKitEventType,
  UiKitExtends,
  UiKitPoolExtension,
  UiKitUtil,
  UIPackageManager,
  UISoundType,
  View,
  ViewEventType,
  ViewManager,
};

/**
 * Taken from the value, so a class appears here as its constructor and an enum as the object with
 * its members, not as the type of an instance or a number.
 */
type Classes = typeof classes;

declare global {
  // An interface, because declarations of the same interface merge: another module can add its own
  // classes to `PublishedClasses` in the same way.
  interface PublishedClasses extends Classes {}
}

// Runs after all imports above have been evaluated. A lookup by name finds these classes only once
// this line has run.
publish(classes);
