/*
 * Shows the shovel item with its cap and, while there are fewer shovels than that, a countdown to
 * `itemSec`. Both change handlers end in a restart of the countdown, which then ticks each second
 * until it stops itself.
 */
import { GameResType } from "../../Configs/GameDefType/GameResType";
import { BindManager } from "../FMVC/Core/BindManager";
import { binderOf } from "../FMVC/Core/viewBaseClasses";
import { serverTime } from "../Utils/ServerTimeModel";
import { TimeLib } from "../Utils/TimeLib";
import type { DiggingModel } from "./DiggingModel";
import { shovelCap, toolCount, toolRow } from "./diggingTools";
import { SHOVEL } from "./groundRules";

export class ShovelCount extends binderOf("Mine/ShovelCount") {
  declare _args: DiggingModel;

  override _initUI() {
    BindManager.bindMoneyItem(this.ui.moneyItem1).setData(toolRow(SHOVEL).itemCode, GameResType.Item);
    this.research_attrChange();
  }

  research_attrChange() {
    BindManager.bindMoneyItem(this.ui.moneyItem1).setMaxNum(shovelCap());
    // A higher cap can make a stopped countdown due again.
    this.pack_item_change();
  }

  pack_item_change() {
    this.unschedule(this.onCountDown);
    // Runs at once, because it sets the visibility that the next line tests.
    this.onCountDown();
    if (this.ui.img_time.visible) this.schedule(this.onCountDown, 1);
  }

  private readonly onCountDown = () => {
    const left = this._args.itemSec - serverTime();
    // With 0 seconds left it still shows; at -1 it hides and ticks no more until
    // `pack_item_change` runs.
    const isComing = left >= 0 && toolCount(SHOVEL) < shovelCap();
    this.ui.img_time.visible = isComing;
    if (isComing) this.ui.img_time.ui.txt_time.text = TimeLib.formatTime(left);
    else this.unschedule(this.onCountDown);
  };
}
