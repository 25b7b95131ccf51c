/*
 * Connects the task, gift and odds windows to the event's model. The inherited classes do the
 * displaying and ask for their data through small overrides, which read the model anew at each
 * call; the update methods only trigger a refresh.
 */
import { ViewManager } from "#core";
import {
  DynamicConfigData,
  EventOddsView,
  type EventPack,
  EventPacksView,
  EventTasksView,
  lacksCard,
  RollTips,
} from "#game";
import type { ActTreasureModel } from "./ActTreasureModel";

export class ActTreasureTaskView extends EventTasksView {
  /**
   * Lists just the members that this window uses, on top of what its base class asks of a model.
   */
  declare model: Pick<ActTreasureModel, "records" | "getTasks" | "GetAllTaskReward"> &
    EventTasksView["model"];
  override actConfigViewName = "ActTreasureView";

  protected get records() {
    return this.model.records;
  }

  protected tasks() {
    return this.model.getTasks();
  }

  protected claim() {
    this.model.GetAllTaskReward();
  }

  ActTreasureTaskView_update() {
    this.refreshTask();
  }
}

export class ActTreasureGiftView extends EventPacksView {
  declare model: Pick<ActTreasureModel, "getGifts" | "getGiftBuyTimes" | "updateRed"> &
    EventPacksView["model"];
  override actConfigViewName = "ActTreasureView";

  protected packs() {
    return this.model.getGifts();
  }

  protected timesBought(id: number) {
    return this.model.getGiftBuyTimes(id);
  }

  protected override take(pack: EventPack, left: number) {
    // A pack that needs a card the player lacks leads to the window of that card instead. A pack
    // with none left goes to the inherited method, card or not, so nobody is sent to get a card
    // for it.
    if (left > 0 && lacksCard(pack)) {
      ViewManager.open("PrivilegeCardView", { id: pack.privilege ?? 0 });
      RollTips.show(DynamicConfigData.Desc.ActTreasure_desc7);
    } else super.take(pack, left);
  }

  ActTreasureGiftView_update() {
    this.refreshGifts();
  }

  /** The player may have bought the privilege card that some free packs require. */
  gift_change() {
    this.refreshGifts();
    // A card can make free packs available, which affects the red dot as well as the list.
    this.model.updateRed();
  }
}

export class ActTreasureRateView extends EventOddsView {
  declare model: ActTreasureModel;
  override actConfigViewName = "ActTreasureView";

  protected get place() {
    const place = this.model.getPlace();
    // Place 0 has the "pad" ground, any other place "shell".
    return {
      background: `UI/ActTreasure/mainBg${place}.jpg`,
      top: 187,
      foreground: 40,
      ground: place ? "shell" : "pad",
    } as const;
  }

  protected odds() {
    return this.model.getOdds();
  }
}
