import { BaseModel, Dispatcher, StringUtil } from "#core";
import { CopyType, DynamicConfigData, ModelManager, RedManager, RollTips } from "#game";
import { RPCReq } from "#net";

declare global {
  interface Models {
    WarriorSpiritCopyModel: WarriorSpiritCopyModel;
  }
}

/** Progress in the trial, a tower of fights. */
export class WarriorSpiritCopyModel extends BaseModel {
  /** Highest cleared floor: now (`lv`), and at the last midnight (`yesterdayId`), which determines the daily reward. */
  lv = 0;
  yesterdayId = 0;
  /** Whether today's reward is claimed. */
  getReward = false;
  private maxLv?: number;

  loginPlayerDataShare({ warriorSpirit }: Records["PlayerBaseData"]) {
    this.resetInfo(warriorSpirit?.warriorSpiritTrial);
  }

  WarriorSpirit_Refresh(_event: string, { warriorSpiritTrial }: Pushes["WarriorSpirit_Refresh"]) {
    this.resetInfo(warriorSpiritTrial);
  }

  private resetInfo(trial?: Records["SpiritTrial"]) {
    if (!trial) return;
    this.lv = trial.id ?? 0;
    this.yesterdayId = trial.yesterdayId ?? 0;
    this.setReward(trial.getReward);
    Dispatcher.dispatchEvent("Warrior_LvChange");
  }

  private setReward(isTaken = false) {
    this.getReward = isTaken;
    RedManager.updateValue(`M_COPY_${CopyType.WarriorSpirit}`, this.isHaveDayReward());
  }

  /** The next floor to fight, or with `next` = false the highest cleared one. */
  getCopyLv(next = true) {
    return next ? Math.min(this.lv + 1, this.getMaxLv()) : this.lv;
  }

  getMaxLv() {
    this.maxLv ??= Object.keys(DynamicConfigData.t_WarriorSpiritTrial).length;
    return this.maxLv;
  }

  /** Floors shown at once. */
  getMaxList() {
    return 3;
  }

  get isAllCleared() {
    return this.lv >= this.getMaxLv();
  }

  getWarriorCopyConfig(floor: number): Tables["t_WarriorSpiritTrial"] | undefined {
    return DynamicConfigData.t_WarriorSpiritTrial[floor];
  }

  getShowList() {
    const step = this.isAllCleared ? -1 : 1;
    return Array.from({ length: this.getMaxList() }, (_, i) => this.getCopyLv() + step * i);
  }

  isHaveDayReward() {
    return this.yesterdayId !== 0 && !this.getReward;
  }

  /** Whether the player may fight the next floor. */
  checkLv(tips = true) {
    const { Desc } = DynamicConfigData;
    const refuse = (why: string) => {
      if (tips) RollTips.show(why);
      return false;
    };
    if (this.lv === 0) return true;
    if (this.isAllCleared) return refuse(Desc.WarriorSpirit_str18);
    const openDay = this.getWarriorCopyConfig(this.getCopyLv())?.openDay;
    if (!openDay) return false;
    const days = openDay - (ModelManager.ServerTimeModel.getOpenDay() + 1);
    return days <= 0 || refuse(StringUtil.format(Desc.WarriorSpirit_str21, days));
  }

  /** Only the reply says which floor is next. If it is pending, the player also gets a toast. */
  isResultPending() {
    return RPCReq.mustWaitFor("WarriorSpirit_WarriorSpiritTrial");
  }

  /** Does nothing if the floor was cleared meanwhile. */
  reqCopy(floor: number, result: boolean, battleTime: number, callback?: () => void) {
    if (floor !== this.getCopyLv() || !this.checkLv(false)) return;
    RPCReq.sendReliably(
      "WarriorSpirit_WarriorSpiritTrial",
      { id: floor, result, battleTime },
      ({ id = 0 }) => {
        this.lv = id;
        callback?.();
        if (!result) RollTips.show(DynamicConfigData.Desc.BattleChapterText_1);
        Dispatcher.dispatchEvent("Warrior_LvChange");
        Dispatcher.dispatchEvent("copy_copyInfoChange");
        Dispatcher.dispatchEvent("WarriorSpirit_copy");
      },
    );
  }

  reqGetDayReward() {
    RPCReq.sendOrder("WarriorSpirit_WarriorSpiritTrialReward", {}, ({ getReward }) => {
      this.setReward(getReward);
      Dispatcher.dispatchEvent("copy_copyInfoChange");
      Dispatcher.dispatchEvent("WarriorSpirit_copyDayReward");
    });
  }
}
