/*
 * Lists rewards in a window that grows with its content: `init` picks the layer, then `_initUI`
 * fills the list and fits the window's height to it.
 */
import { LayerDepth } from "#core";
import { windowOf } from "../../FMVC/Core/viewBaseClasses";
import { heightOfRows, resizeToFitPart } from "../fitHeightToContent";
import { ItemCell } from "../Global/ItemCell";
import { type RewardEntry, rewardsToShow } from "./rewardEntries";

const PER_ROW = 4;
/**
 * With four rewards per row, five rows hold 20.
 */
const MAX_ROWS = 5;

/** Possible rewards. */
export class RewardShowView extends windowOf("UIPublic_Window/RewardShowView") {
  /** `note`: below the rewards, such as what they are given for. */
  declare _args: { rewards: readonly RewardEntry[]; winType?: string; note?: string };

  override init({ winType }: this["_args"]) {
    this._rootDepth = winType === "tips" ? LayerDepth.Tips : LayerDepth.AlertWindow;
  }

  override _initUI() {
    const { win } = this.ui;
    const { more, rewardlist: list, txt_note } = win.ui;
    txt_note.text = this._args.note ?? "";
    list.isAsyncInit = false;
    ItemCell.fill(list, rewardsToShow(this._args.rewards));
    // Must come after `fill`, as the height depends on the rows. Nine rewards need three.
    resizeToFitPart(win, list, heightOfRows(list, PER_ROW, MAX_ROWS));
    list.setArrow({ bottomArrowp: more });
  }
}
