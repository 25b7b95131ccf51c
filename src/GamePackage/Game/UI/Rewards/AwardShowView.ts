/*
 * Shows a list of rewards in a pop-up whose panel grows with their number. `RewardPopup` calls
 * `present` for each new set of rewards, which empties the list, sizes it and then fills it
 * through `Reveal`. After closing, `afterClosed` runs the caller's callback and then the steps
 * waiting in `RewardQueue`.
 */
import { Dispatcher, withDesign } from "#core";
import { GamePlayType } from "../../../Configs/GameDefType/GamePlayType";
import { playCelebration } from "../effectsAndFigures";
import { Reveal } from "./Reveal";
import { RewardPopup, type RewardPopupArgs } from "./RewardPopup";
import { isPopupShown, type RewardExtra, RewardQueue } from "./RewardQueue";
import { keptAmount, type RewardEntry, rewardsToShow } from "./rewardEntries";
import { showRewardCell } from "./showRewardCell";

const rowHeight = 120;
const PER_ROW = 5;
const MIN_ROWS = 2;
/** With more, half a row is added to show that the list scrolls. */
const maxItemRow = 5;
/** With more rewards the cells are smaller, with fewer larger. */
const MAX_FULL_SIZE = 4;
const MAX_SCALE = 1.5;

/** The items received, highest quality first. Those that the player can't use yet come last. */
export class AwardShowView extends withDesign(RewardPopup, "UIPublic_Window/AwardShowView") {
  declare _args: { reward: readonly RewardEntry[] } & RewardExtra & RewardPopupArgs;

  private reveal?: Reveal;

  override _initUI() {
    const { effectLoader, awardPanel } = this.ui;
    playCelebration(effectLoader, awardPanel.ui.petalLoader);
    const { list_item, more, btn_ok } = awardPanel.ui;
    // Must exist before `super._initUI()`, which calls `present`; without it the list would
    // silently stay empty.
    this.reveal = new Reveal(list_item);
    list_item.setArrow({ bottomArrowp: more });
    this.closeBy(btn_ok);
    super._initUI();
  }

  protected override present() {
    const { awardPanel } = this.ui;
    const entries = rewardsToShow(this._args.reward);
    this.clearContent();
    this.fitTo(entries.length);
    awardPanel.ui.txt_kept.visible = entries.some((entry) => keptAmount(entry) > 0);
    this.reveal?.start(entries.length, () =>
      awardPanel.ui.list_item.fill(entries, (cell, entry, index) =>
        this.reveal?.cell(cell, index, showRewardCell(cell, entry)),
      ),
    );
    awardPanel.play("t0");
  }

  /**
   * For 7 rewards: 2 rows, 240 high, scale 4 / 5 = 0.8. For 26: 6 rows, so 5.5 × 120 = 660 and the
   * page "long". For none: still 2 rows, and the scale is capped at 1.5.
   */
  private fitTo(count: number) {
    const { awardPanel } = this.ui;
    const list = awardPanel.ui.list_item;
    const rows = Math.max(MIN_ROWS, Math.ceil(count / PER_ROW));
    const height = rowHeight * (rows > maxItemRow ? maxItemRow + 0.5 : rows);
    const width = list.width * list.scaleX;
    const scale = Math.min(MAX_SCALE, MAX_FULL_SIZE / Math.min(PER_ROW, count));
    awardPanel.setPages({ state: count === 0 ? "empty" : rows > maxItemRow ? "long" : "filled" });
    // Adds only the difference from the height the list has now, so this must come before the list
    // is resized. Repeated calls then don't add up.
    awardPanel.height += height - list.height * list.scaleY;
    list.setPermanentScale(scale);
    list.setSize(width / scale, height / scale);
  }

  protected override clearContent() {
    this.reveal?.stop();
    this.ui.awardPanel.ui.list_item.setData([]);
  }

  protected override afterClosed(args: this["_args"]) {
    if (args.type === GamePlayType.FirstRecharge) RewardQueue.isGuideDue = true;
    if (args.type === GamePlayType.Tower) Dispatcher.dispatchEvent("PataView_updateWin");
    this.runCloseCallback(args);
    RewardQueue.runSteps();
    // The callback or a queued step may have opened another pop-up, and then this isn't the end
    // yet.
    if (!isPopupShown()) Dispatcher.dispatchEvent("AwardShowView_closeEnd");
  }
}
