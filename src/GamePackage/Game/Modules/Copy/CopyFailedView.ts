/*
 * Fills a result window with rows of advice from the `t_CopyFailed` table, which fade in one after
 * another. A row's button opens the module that the advice names and may pass its attribute on to
 * a guide. `advice` and `follow` are protected, so a subclass can supply other rows or act on what
 * `follow` returns.
 */
import { Dispatcher } from "#core";
import { DynamicConfigData, ModuleId, ModuleUtil, RecordType, showTaskHint } from "#game";
import type { Part } from "#uikit";
import { resultWindowOf } from "../Battle/ResultWindow";

export type Advice = Tables["t_CopyFailed"];

/** Seconds between two pieces of advice. */
const STEP = 0.3;
/** The guide of the main task to make equipment. */
const TO_THE_FURNACE = `taskClick${RecordType.FurnaceEquipTimes}_0`;

/** Ways to become stronger. */
export class CopyFailedView extends resultWindowOf("Copy/CopyFailedView") {
  protected override isLarge = true;

  override _initUI() {
    const { winHead } = this.ui;
    const { frame, list_tips } = winHead.ui;
    list_tips.fill(this.advice(), (row, entry, index) => this.draw(row, entry, index));
    this.playOutcome(frame);
    winHead.play("t0");
  }

  protected advice(): Advice[] {
    return Object.values(DynamicConfigData.t_CopyFailed);
  }

  protected follow({ jump, attribute }: Advice) {
    const isHome = jump === ModuleId.mainWindow.id;
    // The home window counts as opened whatever `openModule` returns. Advice without a `jump`
    // opens nothing and gives false.
    const isOpened = !!jump && (ModuleUtil.openModule(jump) || isHome);
    // An attribute takes precedence, so the furnace hint is left for home advice that has none.
    if (isOpened && attribute) Dispatcher.dispatchEvent("Attr_Guide_CLick", attribute);
    else if (isHome) showTaskHint(TO_THE_FURNACE);
    return isOpened;
  }

  private draw(row: Part<"Copy/AdviceRow">, advice: Advice, index: number) {
    const { icon, txt_name, txt_desc, btn_go } = row.ui;
    icon.url = `Icon/module/${advice.icon}.png`;
    txt_name.text = advice.name;
    txt_desc.text = advice.desc;
    btn_go.addClickListener(() => this.follow(advice));
    // Hidden until its turn: row 3 plays after 0.9 seconds.
    row.alpha = 0;
    this.scheduleOnce(() => row.play("t0"), index * STEP);
  }
}
