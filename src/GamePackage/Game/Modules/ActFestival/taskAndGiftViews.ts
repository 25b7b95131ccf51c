/*
 * Gives the shared gift and task windows class names of their own, unchanged.
 */
import { ActPrayLotteryGiftView, ActPrayLotteryTaskView } from "../EventParts/taskGiftShopViews";

export class ActGiftView extends ActPrayLotteryGiftView {}

export class ActTaskView extends ActPrayLotteryTaskView {}
