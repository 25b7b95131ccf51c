// The same windows as beside the wishing trees; festivals know them by names of their own.
import { ActPrayLotteryGiftView, ActPrayLotteryTaskView } from "../EventParts/taskGiftShopViews";

export class ActGiftView extends ActPrayLotteryGiftView {}

export class ActTaskView extends ActPrayLotteryTaskView {}
