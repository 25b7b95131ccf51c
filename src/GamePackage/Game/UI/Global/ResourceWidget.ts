/*
 * Base for widgets that show an amount of one resource: it listens for money and bag changes and
 * calls the subclass's `updateNum`, which can read `held`.
 */
import type { BagChangeRecord } from "../../Types/ItemBase";
import type { ResEntry } from "../../Types/ResEntry";
import type { BigNumLike } from "../../Utils/BigNumUtil";
import { ItemsUtil } from "../../Utils/ItemsUtil";
import { MathUtil } from "../../Utils/MathUtil";
import { Widget } from "./Widget";

export abstract class ResourceWidget<Children extends object> extends Widget<Children> {
  protected resource?: Pick<ResEntry, "type" | "code">;

  abstract updateNum(): void;

  money_change() {
    this.updateNum();
  }

  pack_item_change(_event: string, changes: BagChangeRecord[]) {
    // Only codes are compared. Before a resource is set, no change matches.
    if (changes.some(({ itemCode }) => itemCode === this.resource?.code)) this.updateNum();
  }

  /** At login, when all bags have arrived. */
  Event_Bag_PostFinish() {
    this.updateNum();
  }

  protected get held(): BigNumLike {
    return this.resource ? ItemsUtil.spendableAmount(this.resource) : 0;
  }

  /**
   * Returns the shortage even when it isn't coloured: needing 10 with 4 held gives true, but page
   * 0 if `isColored` is false.
   */
  protected colorIfShort(needed: BigNumLike, held: BigNumLike, isColored = true) {
    const isShort = MathUtil.isBigger(needed, held);
    this.setPage("colorCtrl", isShort && isColored);
    return isShort;
  }
}
