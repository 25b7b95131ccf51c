/*
 * Adapts the shared talent logic of TalentBaseModel to the guild. It supplies the config tables,
 * the currency of each tree, the red dot keys and the server calls, while the base class decides
 * when to use them. A tree is open only to guild members, so joining or leaving changes the red
 * dots without any change to the talents.
 */
import { Dispatcher } from "#core";
import { DynamicConfigData, ModelManager, ModuleId, MoneyType } from "#game";
import { RPCReq } from "#net";
import { type Talent, TalentBaseModel, type Tree } from "../Talent/TalentBaseModel";

declare global {
  interface Models {
    GuildScienceModel: GuildScienceModel;
  }
  interface RedDots {
    /** The guild's talents: by tree, or by tree and talent. */
    [talent: `V_GuildScience_upgrade_${number}` | `V_GuildScience_upgrade_${number}_${number}`]: true;
  }
}

/** Talents learnt in the guild's library. Players who leave the guild keep them, but can't learn more. */
export class GuildScienceModel extends TalentBaseModel {
  readonly treeSettings = {
    1: { module: ModuleId.GuildScience, money: MoneyType.GuildSci },
    2: { module: ModuleId.GuildScience_High, money: MoneyType.GuildSciBreak },
  };

  get resetCost() {
    return DynamicConfigData.t_FactionConst[0].resetCost;
  }

  protected get trees() {
    return DynamicConfigData.t_FactionGift;
  }

  protected get rows() {
    return DynamicConfigData.t_FactionGiftAtt;
  }

  loginPlayerDataShare({ guild }: Records["PlayerBaseData"]) {
    // Login data may come without a guild part; the base class then gets undefined.
    this.setLoginTalentData(guild?.talentData);
  }

  Guild_refresh() {
    // isOpen depends on membership, so the red dots are checked again when the guild changes.
    this.redCheck();
  }

  override isOpen(tree: Tree) {
    return ModelManager.GuildModel.guildHave && super.isOpen(tree);
  }

  treeKey(tree: number) {
    // The const assertion keeps the template type, which has to match the keys declared in
    // RedDots.
    return `V_GuildScience_upgrade_${tree}` as const;
  }

  talentKey({ type, talentId }: Talent) {
    return `V_GuildScience_upgrade_${type}_${talentId}` as const;
  }

  protected requestLevelUp(
    id: number,
    onReply: (record: Records["TalentRecord"]) => void,
    onErr: () => boolean,
  ) {
    // The reply's talent record is unwrapped here, because the base class expects the bare record.
    RPCReq.sendNow("Guild_TalentLevelUp", { id }, ({ talent }) => onReply(talent), onErr);
  }

  protected requestReset(type: Tree, onReply: () => void) {
    RPCReq.send("Guild_ResetTalent", { type }, onReply);
  }

  protected dispatchChange() {
    Dispatcher.dispatchEvent("guildScience_change");
  }
}
