/*
 * Announces one activity, given as `_args`, with four decorative layers, its prizes, a countdown
 * and a button that leads to its module. A layer's value is either a picture's file name or an
 * animation as JSON: `unescapedText` first makes the quotes uniform, then `picturePath` decides
 * which of the two it is, and `showLayer` loads it.
 */
import { LayerDepth, StringUtil } from "#core";
import {
  addSkeleton,
  DynamicConfigData,
  ModelManager,
  ModuleUtil,
  parseJsonObject,
  showPreviewPrizes,
  TimeLib,
  windowOf,
} from "#game";
import type { UILoader } from "#uikit";
import type { Activity } from "./activityInfo";

/** A skeleton animation. */
interface LayerFigure {
  /** Folder. */
  path?: string;
  /** File name without extension. */
  model?: string;
  action?: string;
  scale?: number;
  skin?: string;
  xPos?: number;
  yPos?: number;
}

/** Announces an activity that has begun. */
export class ActivityPreviewView extends windowOf("ActivityPreview/ActivityPreviewView") {
  declare _args: Activity;
  override _rootDepth = LayerDepth.PopWindow;

  override _preInit({ showContent }: Activity) {
    this.backgroundPath = picturePath(unescapedText(showContent.activeBg));
  }

  override _initUI() {
    const { name, showContent } = this._args;
    const { bgLoader, btn_close, btn_go, effectLoader, icon_title, moderlLoader, picLoader, prizes } =
      this.ui.win.ui;
    icon_title.text = name ?? "";
    showLayer(bgLoader, showContent.activeBg);
    showLayer(picLoader, showContent.bannerSrc);
    showLayer(moderlLoader, showContent.title);
    showLayer(effectLoader, showContent.modelId);
    showPreviewPrizes(prizes, showContent.prizes);
    btn_close.addClickListener(() => this.closeView());
    btn_go.addClickListener(() => {
      ModuleUtil.openModule(showContent.moduleOpen ?? 0);
      this.closeView();
    });
    this.schedule(() => this.countDown(), 1);
    this.countDown();
  }

  /**
   * `ActivityModel.closeWindows` compares this with the types of the ended events, and so finds
   * this window when its activity is over.
   */
  override get eventType() {
    return this._args.type;
  }

  private countDown() {
    // The model's value turns negative after the end, so the countdown is held at 0.
    const left = Math.max(0, ModelManager.ActivityModel.getLeftTimeSec(this._args.type));
    const time = TimeLib.GetTimeFormatDay1(left);
    this.ui.win.ui.txt_time.text = StringUtil.format(DynamicConfigData.Desc.activity_txt6, time);
  }
}

/** A picture's file name, or an animation as JSON. The server may escape the JSON's quotes. */
const unescapedText = (value: unknown) => String(value || "").replace(/&quot;|'/g, '"');

/**
 * Empty if there is no picture to load. JSON is recognised by its key "action", so an animation
 * has to contain it. A value such as "hall.png" becomes "UI/Activity/Preview/hall.png".
 */
const picturePath = (text: string) =>
  !text || text === "1" || text.includes('"action"') ? "" : `UI/Activity/Preview/${text}`;

function showLayer(layer: UILoader, value: unknown) {
  const text = unescapedText(value);
  const picture = picturePath(text);
  if (picture) layer.url = picture;
  else if (text) showLayerFigure(layer, parseJsonObject<LayerFigure>(text));
}

function showLayerFigure(layer: UILoader, figure: LayerFigure) {
  const { action = "animation", model, path, scale = 1, skin = "kong", xPos = 0, yPos = 0 } = figure;
  // Both parts are needed for the file's path: "a" and "b" as `path` and `model` load "a/b".
  // Without either, the layer stays as it is.
  if (!model || !path) return;
  const at = { x: xPos, y: yPos };
  addSkeleton(layer, `${path}/${model}`, { animation: action, at, scale }).setSkin(skin);
}
