/*
 * Shows one animated figure of a hero or a monster at a time. `setData` and `setMonsterData` find
 * the skeleton's name in the tables and pass it to `show`, which replaces the old figure. `shown`
 * holds the current figure with a key that identifies it, and `isStatic` outlives the change from
 * one figure to the next.
 */
import type { SpineObj } from "#core";
import type { Point } from "#engine";
import type { UIObject } from "#uikit";
import { DynamicConfigData } from "../../../Configs/DynamicConfigData";
import { AppearanceType } from "../../../Configs/GameDefType/AppearanceType";
import { SpineUtil } from "../../Utils/SpineUtil";
import { addSkeleton } from "../effectsAndFigures";
import { Widget } from "./Widget";

/** Of the feet, with y upwards. */
const HERO_POSITION = { x: 200, y: -300 };
const MONSTER_POSITION = { x: 200, y: -270 };
const SCALE = 0.5;

/** The whole figure of a hero or a monster. */
export class LihuiDisplay extends Widget<{ playerIcon: UIObject }> {
  private shown?: { key: string; skeleton?: SpineObj };
  private isStatic = false;

  setData(heroId: number, offset: Point = { x: 0, y: 0 }, _unused?: unknown, fashionId = 0) {
    const { t_Hero, AppearanceActive } = DynamicConfigData;
    // A fashion without a skeleton of its own, or no fashion at all, falls back to the hero's
    // usual model.
    const name = AppearanceActive[AppearanceType.Fashion]?.[fashionId]?.spine || t_Hero[heroId]?.model;
    // An offset of x 20 and y -10 puts the feet at 220 and -310.
    const position = { x: HERO_POSITION.x + offset.x, y: HERO_POSITION.y + offset.y };
    this.show(`hero ${heroId} ${fashionId}`, SpineUtil.roleDefaultPath, name, position, "stand");
  }

  setMonsterData(monsterId: number, animation = "stand") {
    const name = DynamicConfigData.t_monster[monsterId]?.model;
    this.show(`monster ${monsterId}`, "Spine", name, MONSTER_POSITION, animation);
  }

  private show(key: string, folder: string, name: string | undefined, at: Point, animation: string) {
    // The key contains neither the offset nor the animation, so calling again for the same figure
    // leaves it exactly as it is.
    if (key === this.shown?.key) return;
    this.shown?.skeleton?.destroy();
    // Stored before the name is checked, so repeated calls for a figure without a model warn only
    // once.
    this.shown = { key };
    if (!name) return console.warn(`no animated figure found for ${key}`);
    const options = { animation, at, scale: SCALE };
    this.shown.skeleton = addSkeleton(this.ui.playerIcon, `${folder}/${name}`, options);
    // A new skeleton starts with its animation running, so the static state has to be applied
    // again.
    if (this.isStatic) this.pause();
  }

  /** Also applies to heroes and monsters shown later. @published */
  setStatic(isStatic: boolean) {
    this.isStatic = isStatic;
    if (isStatic) this.pause();
    else this.resume();
  }

  pause() {
    this.shown?.skeleton?.pause();
  }

  resume() {
    this.shown?.skeleton?.resume();
  }

  setColor(color: string) {
    // Colours only the present figure: the next one starts without this colour.
    if (this.shown?.skeleton) this.shown.skeleton.color = color;
  }

  setScale(x: number, y = x) {
    this.view.setScale(x, y);
  }

  /** @published */
  setRotation(degrees: number) {
    this.view.rotation = degrees;
  }
}
