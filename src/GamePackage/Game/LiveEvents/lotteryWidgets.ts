// What the windows of draw events are made of.
import { StringUtil } from "#core";
import { runSafely } from "#engine";
import type { Part, UILoader, UIObject } from "#uikit";
import { DynamicConfigData } from "../../Configs/DynamicConfigData";
import { ItemConfiger } from "../ConfigReaders/ItemConfiger";
import { BindManager } from "../FMVC/Core/BindManager";
import { binderOf } from "../FMVC/Core/designBases";
import type { ResEntry } from "../Types/ResEntry";
import { rewardState } from "../Types/TaskRecord";
import { showFigure } from "../UI/effects";
import { displayName } from "../UI/players";

/** Seconds for which a winner is shown. */
const TURN = 1.5;

/** The last who have drawn great prizes, one after the other, the latest first. */
export class WinnerTicker extends binderOf("UIPublic/WinnerTicker") {
  private shown = 0;
  private told = "";

  /** While nobody new has won, it goes on as it is. */
  setData(winners: readonly Records["DrawRecord"][] = []) {
    const told = JSON.stringify(winners);
    if (told === this.told) return;
    this.told = told;
    const { list_record } = this.ui;
    const { ActTreasure_desc5 } = DynamicConfigData.Desc;
    list_record.isAsyncInit = false;
    this.shown = 0;
    this.setPages({ broadcastType: winners.length > 0 ? "some" : "none" });
    list_record.fill(winners.toReversed(), (row, { name, reward: [prize] }) => {
      const thing = prize ? ItemConfiger.getItemColorNameByCode(prize.code, prize.type) : "";
      row.ui.title.text = StringUtil.format(ActTreasure_desc5, displayName({ name }), thing);
    });
    if (winners.length > 0) list_record.scrollToView(0);
    if (winners.length > 1) this.schedule(this.scorllText, TURN);
    else this.unschedule(this.scorllText);
  }

  override _exit() {
    this.told = "";
  }

  private readonly scorllText = () => {
    const { list_record } = this.ui;
    this.shown = (this.shown + 1) % list_record.numItems;
    list_record.scrollToView(this.shown, this.shown > 0, true);
  };
}

/** What stands for a great prize: a picture by its path without ending, or a skeleton of the folder "Spine". */
export interface EventFigure {
  pic?: string;
  model?: string;
  animation?: string;
  skin?: string;
  pos?: { x?: number; y?: number };
  scale?: number;
}

const homes = new WeakMap<UIObject, { x: number; y: number }>();

/** `pos` counts from where the design has the picture, and upwards for a skeleton. */
export function showEventFigure(holder: UIObject, picture: UILoader, figure: EventFigure = {}) {
  const { pic, model, animation = "stand", skin, pos: { x = 0, y = 0 } = {}, scale = 1 } = figure;
  picture.visible = Boolean(pic);
  holder.visible = Boolean(model) && !pic;
  if (pic) {
    const home = homes.get(picture) ?? { x: picture.x, y: picture.y };
    homes.set(picture, home);
    picture.setPosition(home.x + x, home.y + y);
    picture.setScale(scale);
    picture.url = `${pic}.png`;
    return;
  }
  const shown = showFigure(holder, model && `Spine/${model}`, scale, animation);
  shown?.setPosition(x, y);
  if (skin) runSafely(`there is no skin ${skin}`, () => shown?.setSkin(skin));
}

/** A prize as its plaque names it: its figure doesn't tell how many pieces one wins. */
export function prizeName({ code, type, amount }: ResEntry) {
  const name = ItemConfiger.getItemNameByCode(code, type);
  return amount > 1 ? `${name} ×${amount}` : name;
}

/** What so many draws bring. */
export interface DrawMilestone {
  time: number;
  reward: readonly ResEntry[];
  isGot: boolean;
}

/** The stages of an event along a bar, as far as the player has come. */
export class StageBar extends binderOf("UIPublic/StageBar") {
  setData(stages: readonly DrawMilestone[], done: number, claim: () => void) {
    const { bar, list_reward } = this.ui;
    list_reward.isAsyncInit = false;
    // The bar reaches a stage where that one stands, and they stand at even distances.
    const reached = stages.filter(({ time }) => time <= done).length;
    const [last, next] = [stages[reached - 1]?.time ?? 0, stages[reached]?.time];
    bar.max = stages.length;
    bar.value = reached === 0 && !next ? 0 : Math.max(0, reached - 0.5) + partWay(done, last, next, reached);
    const fill = () => list_reward.fill(stages, (cell, stage) => drawStage(cell, stage, done, claim));
    // The first time not in the frame that fills in the whole window.
    if (list_reward.numItems > 0) fill();
    else this.scheduleOnce(fill, 0);
  }
}

/** How far the bar goes beyond the last stage that is reached. */
function partWay(done: number, last: number, next: number | undefined, reached: number) {
  if (next === undefined) return 0.5;
  return ((done - last) / (next - last)) * (reached > 0 ? 1 : 0.5);
}

function drawStage(
  cell: Part<"UIPublic/StageCell">,
  { time, reward, isGot }: DrawMilestone,
  done: number,
  claim: () => void,
) {
  const state = rewardState(done >= time, isGot);
  cell.setPages({ c1: state });
  BindManager.bindClaimCell(cell.ui.cell).setData(reward[0], state, claim);
  cell.ui.txt_num.text = StringUtil.format(DynamicConfigData.Desc.eventParts_times, time);
}
