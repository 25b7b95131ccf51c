/*
 * Stacks short-lived lines, with the newest at the origin and older ones further up. addMsgList
 * puts new lines at the front and places them all anew, while a check every 0.1 seconds retires
 * those that have stayed for 2 seconds. Subclasses supply the spacing, the look of a line and the
 * way it leaves. What retire returns goes into emptyAt, which keeps the view open until the last
 * line has disappeared.
 */
import { LayerDepth, viewOf } from "#core";
import { Clock, tween } from "#engine";
import { buildFor, createPart, type UIObject } from "#uikit";
import { GameResType } from "../../../Configs/GameDefType/GameResType";
import { ItemConfiger } from "../../ConfigReaders/ItemConfiger";
import { MathUtil } from "../../Utils/MathUtil";
import { entryAmount, type RewardEntry } from "../Rewards/rewardEntries";
import { gainText, type ToastText } from "./toastTexts";

const MAX_LINES = 15;
/** Seconds. `check`: between two checks for old lines. */
const TIME = { check: 0.1, stay: 2, leave: 0.3 };

/** Toasts that push each other up. Closes when the last one has gone. */
abstract class ToastList<Entry> extends viewOf("UIPublic_Window/RollTipsListView") {
  declare _args: { entries: readonly Entry[] };
  override _rootDepth = LayerDepth.Message;

  /** Between two lines, in UI units. */
  protected abstract readonly spacing: number;
  /** Newest first. */
  private readonly lines: { item: UIObject; since: number }[] = [];
  /**
   * Time on the Clock at which the line retired last is no longer visible.
   */
  private emptyAt = 0;

  protected abstract itemFor(entry: Entry): UIObject;
  /** Starts to remove a line. Returns for how many seconds it is still visible. */
  protected abstract retire(item: UIObject): number;

  override _initUI() {
    this.view.touchable = false;
    this.schedule(() => this.check(), TIME.check);
    this.addMsgList(this._args.entries);
  }

  override _onUIShowAgain({ entries }: this["_args"]) {
    this.addMsgList(entries);
  }

  addMsgList(entries: readonly Entry[]) {
    // Of 20 entries only the last 15 are built, since the first 5 would be pushed out at once.
    for (const entry of entries.slice(-MAX_LINES)) {
      const item = buildFor(this.SymbolId, () => this.itemFor(entry));
      this.lines.unshift({ item: this.ui.loader_msg.addChild(item), since: Clock.now() });
    }
    // With a spacing of 30 the newest line is at 0, the next at -30 and the third at -60.
    for (const [index, { item }] of this.lines.entries()) item.y = -this.spacing * index;
    this.retireFrom(MAX_LINES);
  }

  private check() {
    const now = Clock.now();
    // An empty list isn't enough: a line retired at 10 seconds that takes 0.3 to leave holds the
    // view open until 10.3.
    if (this.lines.length === 0 && now >= this.emptyAt) return this.closeView();
    // Because the newest come first, all lines after the first old one are at least as old and can
    // go with it.
    const firstOld = this.lines.findIndex(({ since }) => now - since >= TIME.stay);
    if (firstOld >= 0) this.retireFrom(firstOld);
  }

  /**
   * Takes the lines out of the list before they leave, so that addMsgList no longer moves them. An
   * index past the end removes nothing.
   */
  private retireFrom(index: number) {
    for (const { item } of this.lines.splice(index)) this.emptyAt = Clock.now() + this.retire(item);
  }
}

export class RollTipsListView extends ToastList<ToastText> {
  protected readonly spacing = 30;

  protected itemFor(text: ToastText) {
    const item = createPart("UIPublic_Window/com_rollTipsItem");
    const isPlain = typeof text === "string";
    item.setPages({ c1: isPlain ? "plain" : "pair" });
    item.ui.title.text = isPlain ? text : text.join(" ");
    if (!isPlain) [item.ui.txt_left.text, item.ui.txt_right.text] = text;
    return item;
  }

  /**
   * The line slides by one spacing while it fades, and is disposed of after the fade. The returned
   * time equals the length of the tweens, so the view doesn't close under them.
   */
  protected retire(item: UIObject) {
    tween(item).by(TIME.leave, { y: this.spacing }, "circOut").start();
    tween(item)
      .to(TIME.leave, { alpha: 0 })
      .call(() => item.dispose())
      .start();
    return TIME.leave;
  }
}

/**
 * Lines for rewards: a currency shows its icon and a short amount, other rewards a sentence.
 */
export class RollTipsGetRewardListView extends ToastList<RewardEntry> {
  protected readonly spacing = 35;

  protected itemFor(entry: RewardEntry) {
    const item = createPart("UIPublic_Window/com_rollTipsToastItem");
    const { title, img_onhook1, txt_onhook1 } = item.ui;
    if (entry.type === GameResType.Money) {
      item.setPages({ c1: "money" });
      img_onhook1.url = ItemConfiger.getItemIconByCodeAndType(entry.type, entry.code) ?? "";
      txt_onhook1.text = `+${MathUtil.toShortBigStr(entryAmount(entry))}`;
    } else title.text = gainText(entry);
    return item;
  }

  /**
   * The line is gone immediately, hence 0: the view may close at the next check.
   */
  protected retire(item: UIObject) {
    item.dispose();
    return 0;
  }
}
