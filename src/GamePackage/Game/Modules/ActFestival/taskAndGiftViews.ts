// The same windows as for the wishing trees, under the names that festivals use.
import { ActPrayLotteryGiftView, ActPrayLotteryTaskView } from "../EventParts/taskGiftShopViews";

export class ActGiftView extends ActPrayLotteryGiftView {}

export class ActTaskView extends ActPrayLotteryTaskView {}
