// A festival's windows for tasks and packs. They are the same as those of the wishing trees, under other names.
import { ActPrayLotteryGiftView, ActPrayLotteryTaskView } from "../EventParts/taskGiftShopViews";

export class ActGiftView extends ActPrayLotteryGiftView {}

export class ActTaskView extends ActPrayLotteryTaskView {}
