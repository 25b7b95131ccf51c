/*
 * Presents a single gain on a pedestal: a hero, mount, weapon or back item as an animated figure,
 * or hero pieces as an item cell. `present` picks the case from the field that is set in `_args`,
 * and `label` then fills in name, quality and pedestal for either. The only state kept between
 * rewards is `figure`, which must be destroyed before the next one is shown.
 */
import { type SpineObj, withDesign } from "#core";
import { DynamicConfigData } from "../../../Configs/DynamicConfigData";
import { pictures } from "../../Consts/pictures";
import { BindManager } from "../../FMVC/Core/BindManager";
import { Face } from "../../Utils/SpineUtil";
import { qualityName } from "../colouredNames";
import { addSkeleton, playCelebration } from "../effectsAndFigures";
import { RewardPopup, type RewardPopupArgs } from "./RewardPopup";
import { RewardQueue } from "./RewardQueue";
import { entryName, entryQuality, type RewardEntry } from "./rewardEntries";

/** Exactly one field is set. */
export interface Showcase {
  heroId?: number;
  heroPieces?: RewardEntry;
  mountId?: number;
  weaponId?: number;
  backId?: number;
}

/** Shared by the four tables. Some call the quality `color`. */
interface FigureRow {
  name: string;
  model: string;
  quality?: number;
  color?: number;
}

interface Stance {
  table: "t_Hero" | "t_MountsModel" | "t_HiddenWeaponsModel" | "t_BackModel";
  folder: string;
  animation: string;
  scale: number;
  /** Height above the pedestal, in UI units. */
  floats: number;
}

/**
 * Keyed by the fields of `Showcase`, so that the field that is set leads straight to its table,
 * folder and placement. A new kind also needs an entry in `KINDS`.
 */
const STANCES = {
  heroId: { table: "t_Hero", folder: "Spine/role", animation: "stand", scale: 0.7, floats: 0 },
  mountId: { table: "t_MountsModel", folder: "Spine/mount", animation: "stand", scale: 0.8, floats: 0 },
  weaponId: {
    table: "t_HiddenWeaponsModel",
    folder: "Spine/weapon",
    animation: "animation",
    scale: 1.3,
    floats: 236,
  },
  backId: { table: "t_BackModel", folder: "Spine/back", animation: "stand", scale: 0.66, floats: 176 },
} satisfies Record<string, Stance>;

/**
 * The order in which the fields are tried; the first with a value other than 0 wins.
 */
const KINDS = ["heroId", "mountId", "weaponId", "backId"] as const;

export class HeroShowView extends withDesign(RewardPopup, "UIPublic_Window/HeroShowView") {
  declare _args: Showcase & RewardPopupArgs;

  private figure?: SpineObj;

  override _initUI() {
    const { effectLoader, petalLoader, awardPanel } = this.ui;
    playCelebration(effectLoader, petalLoader);
    this.closeBy(awardPanel.ui.btn_ok);
    super._initUI();
  }

  protected override present() {
    const { heroPieces } = this._args;
    // The view is reused, so the previous figure would otherwise remain, even behind hero pieces.
    this.clearContent();
    // Pieces take precedence over the other fields. If nothing is set, "heroId" with id 0 is
    // looked up, which goes the way of a missing row unless the table has one.
    if (heroPieces) this.showPieces(heroPieces);
    else this.showFigure(KINDS.find((kind) => this._args[kind]) ?? "heroId");
    this.ui.awardPanel.play("t0");
  }

  private showPieces(entry: RewardEntry) {
    const { awardPanel } = this.ui;
    awardPanel.setPages({ state: "pieces" });
    BindManager.bindItemCell(awardPanel.ui.itemCell).setEntry(entry);
    this.label(entryName(entry), entryQuality(entry));
  }

  private showFigure(kind: (typeof KINDS)[number]) {
    const { awardPanel } = this.ui;
    const { table, folder, animation, scale, floats } = STANCES[kind];
    const id = this._args[kind] ?? 0;
    const row: FigureRow | undefined = DynamicConfigData[table]?.[id];
    awardPanel.setPages({ state: kind === "mountId" ? "mount" : "figure" });
    // A row without `quality` but with `color` 4 counts as quality 4. With no row the name is
    // empty and the quality 1, so the pop-up doesn't keep the label of the previous reward.
    this.label(row?.name ?? "", row?.quality ?? row?.color ?? 1);
    // Only the figure is left out; the pop-up stays usable and can be closed as usual.
    if (!row) return console.error(`${table} has no row ${id}`);
    const options = { animation, at: { x: 0, y: floats }, scale };
    this.figure = addSkeleton(awardPanel.ui.roleModel, `${folder}/${row.model}`, options);
    if (kind === "heroId") this.figure.setSkin(Face.calm);
  }

  private label(name: string, quality: number) {
    const { nameplate, pedestal } = this.ui.awardPanel.ui;
    nameplate.ui.txt_name.text = name;
    nameplate.ui.txt_quality.text = qualityName(quality);
    pedestal.url = pictures.pedestal(quality);
  }

  /**
   * Runs before each reward and again on closing. Resetting the field keeps the second call from
   * destroying the same figure twice.
   */
  protected override clearContent() {
    this.figure?.destroy();
    this.figure = undefined;
  }

  protected override afterClosed(args: this["_args"]) {
    // Comes before the queued steps, so the caller can react to this reward before the next one
    // opens.
    this.runCloseCallback(args);
    RewardQueue.runSteps();
  }
}
