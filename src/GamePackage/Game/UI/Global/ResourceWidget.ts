import type { BagChangeRecord } from "../../Types/ItemBase";
import type { ResEntry } from "../../Types/ResEntry";
import type { BigNumLike } from "../../Utils/BigNumUtil";
import { ItemsUtil } from "../../Utils/ItemsUtil";
import { MathUtil } from "../../Utils/MathUtil";
import { Widget } from "./widget";

/** A widget about one money or item, which keeps up with how much the player has of it. */
export abstract class ResourceWidget<Children extends object> extends Widget<Children> {
  protected thing?: Pick<ResEntry, "type" | "code">;

  abstract updateNum(): void;

  money_change() {
    this.updateNum();
  }

  pack_item_change(_event: string, changes: BagChangeRecord[]) {
    if (changes.some(({ itemCode }) => itemCode === this.thing?.code)) this.updateNum();
  }

  /** Moneys and bags have come anew, as they do after the line was lost. */
  Event_Bag_PostFinish() {
    this.updateNum();
  }

  protected get held(): BigNumLike {
    return this.thing ? ItemsUtil.spendableAmount(this.thing) : 0;
  }

  /** Turns the design's colour; the answer is whether the player is short. */
  protected colorIfShort(needed: BigNumLike, held: BigNumLike, isColored = true) {
    const isShort = MathUtil.isBigger(needed, held);
    this.setPage("colorCtrl", isShort && isColored);
    return isShort;
  }
}
