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

/** How far the player has come on the line of stages, whose cycles each end in a breakthrough. */
export class PullThroughModel extends BaseModel {
  info?: Records["PullThroughRecord"];

  loginPlayerDataFinish() {
    if (ModuleUtil.moduleOpen(ModuleId.PullThrough.id, false)) this.reqInfo();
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

  /** Nothing before the record has come, and after the last stage. */
  get next() {
    return this.info && stageAt(this.info.id + 1);
  }

  /** With `showTip` the player is told what is missing, and led there. */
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
    const isLit =
      !!next && this.conditionCheck(next) && ModelManager.PlayerModel.checkCostEnough(next.expend[0], false);
    RedManager.updateValue("M_PULLTHROUGH", isLit);
    return isLit;
  }

  reqInfo() {
    RPCReq.sendQuery("PullThrough_info", {}, ({ info }) => this.take(info));
  }

  /** The next stage has a price of its own, so it waits until that is shown. */
  reqUpdate(oneKey?: boolean, done?: () => void) {
    RPCReq.sendOrder("PullThrough_Update", { oneKey }, ({ info }) => this.take(info, done));
  }

  /** A second try waits for the outcome of the first, for a failure costs too. Once that is seen, `resumePowerNotice`. */
  reqPullThrough(done: (succ: boolean) => void) {
    if (RPCReq.isPending("PullThrough_PullThrough")) return;
    const tried = ({ info, succ }: Requests["PullThrough_PullThrough"]["reply"]) => {
      this.take(info, () => done(succ));
      Dispatcher.dispatchEvent("module_check");
    };
    // The new power comes before the reply, and would give the outcome away.
    ModelManager.PlayerRoleModel.setIsPauseShowCombat(true, this);
    RPCReq.sendOrUndo("PullThrough_PullThrough", {}, tried, () => this.resumePowerNotice());
  }

  /** The power that a breakthrough has brought may be told. */
  resumePowerNotice() {
    ModelManager.PlayerRoleModel.setIsPauseShowCombat(false, this);
  }

  private take(info: Records["PullThroughRecord"], done?: () => void) {
    this.info = info;
    done?.();
    Dispatcher.dispatchEvent("Event_PullThrough");
    this.redCheck();
  }
}
