import { BaseModel } from "#core";
import { ActivityType, ModelManager, ModuleId, type ModuleName, ModuleUtil } from "#game";
import { battlePasses, battlePassOf } from "../WarOrder/battlePasses";

declare global {
  interface Models {
    ActivityEnterModel: ActivityEnterModel;
  }
  interface RedDots {
    /** On the tabs for battle passes and for recharge offers. */
    V_ACTIVITY_Waroder: true;
    V_ACTIVITY_RECHARGE: true;
  }
}

/** Their conditions are checked each time, even if they were met before. */
const TESTED_ANEW: ModuleName[] = ["AccRecharge", "DayGift", "WarOrder", "WarOrderActivity"];

const isOpen = (module: ModuleName) =>
  ModuleUtil.moduleOpen(ModuleId[module].id, false, undefined, TESTED_ANEW.includes(module));

const activityOf = (type: ActivityType, module: ModuleName) =>
  (isOpen(module) && ModelManager.ActivityModel.getActityByType(type)) || [];

/** Lists the recharge offers and the battle passes for the window that combines both. */
export class ActivityEnterModel extends BaseModel {
  getRechargeActMainViewData() {
    return [
      activityOf(ActivityType.AccRecharge, "AccRecharge"),
      activityOf(ActivityType.DayGift, "DayGift"),
      activityOf(ActivityType.WeekGift, "GiftWeek"),
      // Their own buttons on the home screen may be on its last pages (see `place` in `HomeButton`).
      activityOf(ActivityType.NewAccRecharge, "NewAccRecharge"),
      activityOf(ActivityType.SelectBuy, "DayBuyView"),
    ].flat();
  }

  getWarOrderMainViewData() {
    return battlePasses().flatMap(({ type, module, model }) =>
      model.hasOffer ? activityOf(type, module) : [],
    );
  }

  /** @published */
  getWarModel(type: number) {
    return ModelManager.getActModelByActType(type) ?? battlePassOf(type);
  }
}
