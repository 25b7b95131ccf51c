import { StringUtil } from "#core";
import { runSafely } from "#engine";
import type { Part, UILoader, UIObject } from "#uikit";
import { DynamicConfigData } from "../../Configs/DynamicConfigData";
import { ItemConfiger } from "../ConfigReaders/ItemConfiger";
import { BindManager } from "../FMVC/Core/BindManager";
import { binderOf } from "../FMVC/Core/viewBaseClasses";
import type { ResEntry } from "../Types/ResEntry";
import { rewardState } from "../Types/TaskRecord";
import { showFigure } from "../UI/effectsAndFigures";
import { displayName } from "../UI/players";

const SECONDS_PER_WINNER = 1.5;

/** Newest first. */
export class WinnerTicker extends binderOf("UIPublic/WinnerTicker") {
  private shown = 0;
  private shownText = "";

  setData(winners: readonly Records["DrawRecord"][] = []) {
    const { ActTreasure_desc5 } = DynamicConfigData.Desc;
    this.setLines(
      winners.toReversed().map(({ name, reward: [prize] }) => {
        const itemName = prize ? ItemConfiger.getItemColorNameByCode(prize.code, prize.type) : "";
        return StringUtil.format(ActTreasure_desc5, displayName({ name }), itemName);
      }),
    );
  }

  setLines(lines: readonly string[]) {
    const shownText = lines.join("\n");
    if (shownText === this.shownText) return;
    this.shownText = shownText;
    const { list_record } = this.ui;
    list_record.isAsyncInit = false;
    this.shown = 0;
    this.setPages({ broadcastType: lines.length > 0 ? "some" : "none" });
    list_record.fill(lines, (row, line) => {
      row.text = line;
    });
    if (lines.length > 0) list_record.scrollToView(0);
    if (lines.length > 1) this.schedule(this.scorllText, SECONDS_PER_WINNER);
    else this.unschedule(this.scorllText);
  }

  override _exit() {
    this.shownText = "";
  }

  private readonly scorllText = () => {
    const { list_record } = this.ui;
    this.shown = (this.shown + 1) % list_record.numItems;
    list_record.scrollToView(this.shown, this.shown > 0, true);
  };
}

/** A grand prize: a picture (`pic`, its path without extension) or a skeleton from the folder "Spine" (`model`). */
export interface EventFigure {
  pic?: string;
  model?: string;
  animation?: string;
  skin?: string;
  pos?: { x?: number; y?: number };
  scale?: number;
}

const designPositions = new WeakMap<UIObject, { x: number; y: number }>();

/** `pos` is relative to the picture's position in the design, or to the skeleton's `holder`, where y points up. */
export function showEventFigure(holder: UIObject, picture: UILoader, figure: EventFigure = {}) {
  const { pic, model, animation = "stand", skin, pos: { x = 0, y = 0 } = {}, scale = 1 } = figure;
  picture.visible = Boolean(pic);
  holder.visible = Boolean(model) && !pic;
  if (pic) {
    const designPosition = designPositions.get(picture) ?? { x: picture.x, y: picture.y };
    designPositions.set(picture, designPosition);
    picture.setPosition(designPosition.x + x, designPosition.y + y);
    picture.setScale(scale);
    picture.url = `${pic}.png`;
    return;
  }
  const shown = showFigure(holder, model && `Spine/${model}`, scale, animation);
  shown?.setPosition(x, y);
  if (skin) runSafely(`there is no skin ${skin}`, () => shown?.setSkin(skin));
}

/** The prize's figure doesn't show the amount. */
export function prizeName({ code, type, amount }: ResEntry) {
  const name = ItemConfiger.getItemNameByCode(code, type);
  return amount > 1 ? `${name} ×${amount}` : name;
}

/** `time` is the number of draws. */
export interface DrawMilestone {
  time: number;
  reward: readonly ResEntry[];
  isGot: boolean;
}

export class StageBar extends binderOf("UIPublic/StageBar") {
  setData(stages: readonly DrawMilestone[], drawCount: number, claim: () => void) {
    const { bar, list_reward } = this.ui;
    list_reward.isAsyncInit = false;
    // Milestones are evenly spaced, whatever number of draws they need.
    const reached = stages.filter(({ time }) => time <= drawCount).length;
    const [last, next] = [stages[reached - 1]?.time ?? 0, stages[reached]?.time];
    bar.max = stages.length;
    bar.value =
      reached === 0 && !next ? 0 : Math.max(0, reached - 0.5) + partWay(drawCount, last, next, reached);
    const fill = () => list_reward.fill(stages, (cell, stage) => drawStage(cell, stage, drawCount, claim));
    // The first time one frame later, so that a single frame doesn't have to build the whole window.
    if (list_reward.numItems > 0) fill();
    else this.scheduleOnce(fill, 0);
  }
}

/**
 * How far the bar is filled beyond the last milestone reached, as a fraction of the distance between two. The bar
 * begins half that distance before the first milestone, and ends half that distance after the last.
 */
function partWay(drawCount: number, last: number, next: number | undefined, reached: number) {
  if (next === undefined) return 0.5;
  return ((drawCount - last) / (next - last)) * (reached > 0 ? 1 : 0.5);
}

function drawStage(
  cell: Part<"UIPublic/StageCell">,
  { time, reward, isGot }: DrawMilestone,
  drawCount: number,
  claim: () => void,
) {
  const state = rewardState(drawCount >= time, isGot);
  cell.setPages({ c1: state });
  BindManager.bindClaimCell(cell.ui.cell).setData(reward[0], state, claim);
  cell.ui.txt_num.text = StringUtil.format(DynamicConfigData.Desc.eventParts_times, time);
}
