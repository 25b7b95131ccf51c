import { BaseModel, Dispatcher, ViewManager } from "#core";
import {
  DynamicConfigData,
  ModelManager,
  ModuleId,
  ModuleOpenConditionType,
  ModuleUtil,
  RedManager,
  RollTips,
  requirementText,
  unmetRequirementText,
} from "#game";
import { RPCReq } from "#net";

declare global {
  interface Models {
    PullThroughModel: PullThroughModel;
  }
}

export type StageRow = Tables["t_PullThroughConfig"];

export const stageAt = (id: number): StageRow | undefined => DynamicConfigData.t_PullThroughConfig[id];

/** The player opens meridian points in cycles, each of which ends with a breakthrough. */
export class PullThroughModel extends BaseModel {
  info?: Records["PullThroughRecord"];

  loginPlayerDataFinish() {
    if (ModuleUtil.isOpen(ModuleId.PullThrough.id)) this.reqInfo();
    else this.info = { id: 0 };
  }

  Grade_updateData() {
    this.redCheck();
  }

  money_change() {
    this.redCheck();
  }

  PlayerSetting_SexUpdate() {
    this.redCheck();
  }

  /** Undefined until the progress is known, and after the last stage. */
  get next() {
    return this.info && stageAt(this.info.id + 1);
  }

  conditionCheck({ condition }: StageRow, showTip = false) {
    const missing = condition.find((one) => unmetRequirementText([one]));
    if (missing && showTip) {
      RollTips.show(requirementText(missing) + DynamicConfigData.Desc.PullThrough_Desc9);
      if (missing.type === ModuleOpenConditionType.Grade) ViewManager.open("GradeView");
      if (missing.type === ModuleOpenConditionType.SexChange)
        ViewManager.open("PlayerSettingView", { index: 0 });
    }
    return !missing;
  }

  redCheck() {
    if (!this.info) return;
    const { next } = this;
    const isLit = !!next && this.conditionCheck(next) && ModelManager.PlayerModel.canPay([next.expend[0]]);
    RedManager.updateValue("M_PULLTHROUGH", isLit);
    return isLit;
  }

  reqInfo() {
    RPCReq.sendQuery("PullThrough_info", {}, ({ info }) => this.take(info));
  }

  /**
   * `oneKey`: as many stages as the player can afford before the next breakthrough. Further taps are ignored until the
   * reply arrives, because the next stage has another price.
   */
  reqUpdate(oneKey?: boolean, onDone?: () => void) {
    RPCReq.sendOrder("PullThrough_Update", { oneKey }, ({ info }) => this.take(info, onDone));
  }

  /**
   * Further taps are ignored until the result arrives, because a failed attempt costs, too. Call `resumePowerNotice`
   * when the result is shown.
   */
  reqPullThrough(onDone: (succ: boolean) => void) {
    if (RPCReq.isPending("PullThrough_PullThrough")) return;
    const onReply = ({ info, succ }: Requests["PullThrough_PullThrough"]["reply"]) => {
      this.take(info, () => onDone(succ));
      Dispatcher.dispatchEvent("module_check");
    };
    // The push with the new combat power comes before the reply and would reveal the result.
    ModelManager.PlayerRoleModel.setIsPauseShowCombat(true, this);
    RPCReq.sendOrUndo("PullThrough_PullThrough", {}, onReply, () => this.resumePowerNotice());
  }

  resumePowerNotice() {
    ModelManager.PlayerRoleModel.setIsPauseShowCombat(false, this);
  }

  private take(info: Records["PullThroughRecord"], onDone?: () => void) {
    this.info = info;
    onDone?.();
    Dispatcher.dispatchEvent("Event_PullThrough");
    this.redCheck();
  }
}
