/*
 * Connects the common talent logic to the player's own tables, currencies and requests. Login data
 * fills the records, and replies go back to the base class through the callbacks it passes in. It
 * then calls `dispatchChange`, whose event makes an open tree redraw itself.
 */
import { Dispatcher } from "#core";
import { DynamicConfigData, ModuleId, MoneyType } from "#game";
import { RPCReq } from "#net";
import { type Talent, TalentBaseModel, type Tree } from "./TalentBaseModel";

declare global {
  interface Models {
    TalentModel: TalentModel;
  }
  interface RedDots {
    /** Of each tree of talents, and of each talent in it. */
    [talent: `V_Talent_upgrade_${number}` | `V_Talent_upgrade_${number}_${number}`]: true;
  }
}

/** The player's own talents, which the game calls meridians. */
export class TalentModel extends TalentBaseModel {
  readonly treeSettings = {
    1: { module: ModuleId.Talent, money: MoneyType.Talent },
    2: { module: ModuleId.Talent_High, money: MoneyType.TalentBreak },
  };

  /**
   * A getter, so the config is read at each access and not when the model is created.
   */
  get resetCost() {
    return DynamicConfigData.t_TalentConst[0].resetCost;
  }

  protected get trees() {
    return DynamicConfigData.t_Talent;
  }

  protected get rows() {
    return DynamicConfigData.t_TalentAttr;
  }

  loginPlayerDataShare({ talent }: Records["PlayerBaseData"]) {
    // If `talent` is missing, the present records stay. If it is there but holds no `talentData`,
    // they are cleared.
    this.setLoginTalentData(talent && (talent.talentData ?? {}));
  }

  treeKey(tree: number) {
    return `V_Talent_upgrade_${tree}` as const;
  }

  /**
   * Extends the key of the talent's tree: talent 10011 of tree 1 gets `V_Talent_upgrade_1_10011`.
   */
  talentKey({ type, talentId }: Talent) {
    return `V_Talent_upgrade_${type}_${talentId}` as const;
  }

  protected requestLevelUp(
    id: number,
    onReply: (record: Records["TalentRecord"]) => void,
    onErr: () => boolean,
  ) {
    RPCReq.sendNow("Talent_LevelUp", { id }, ({ talent }) => onReply(talent), onErr);
  }

  protected requestReset(type: Tree, onReply: () => void) {
    RPCReq.send("Talent_ResetTalent", { type }, onReply);
  }

  protected dispatchChange() {
    Dispatcher.dispatchEvent("talent_change");
  }
}
