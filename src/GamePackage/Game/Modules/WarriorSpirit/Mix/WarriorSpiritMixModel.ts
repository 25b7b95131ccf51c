import { BaseModel, Dispatcher } from "#core";
import { DynamicConfigData, ModelManager, RollTips } from "#game";
import { RPCReq } from "#net";

declare global {
  interface Models {
    WarriorSpiritMixModel: WarriorSpiritMixModel;
  }

  interface EventNames {
    /** The player has changed which warrior spirits to merge. */
    WarriorMix_refreshPosUi: [];
    /** An attempt to merge warrior spirits has succeeded or failed. */
    WarriorMix_refreshMakeUi: [];
  }
}

interface BlendMatch {
  type: number;
  /** Qualities that the recipe still needs, highest first. */
  listQuality: number[];
}

/** The warrior spirits that the player has chosen to merge into one ("blend"), and the recipe that they match. */
export class WarriorSpiritMixModel extends BaseModel {
  private curUidList: string[] = [];
  private curType?: BlendMatch;

  // Choosing spirits

  addUid(uid: string) {
    const { Desc } = DynamicConfigData;
    if (this.isHaveUid(uid)) return RollTips.show(Desc.WarriorSpirit_str24);
    if (this.getIsHaveAllUid()) return RollTips.show(Desc.WarriorSpirit_str25);
    const [match] = this.checkUidList([...this.curUidList, uid]);
    if (!match) return;
    this.curUidList.push(uid);
    this.curType = match;
    Dispatcher.dispatchEvent("WarriorMix_refreshPosUi");
  }

  /** The recipe is reset only when no spirit is left. */
  removeUid(uid: string) {
    if (!this.isHaveUid(uid)) return;
    this.curUidList = this.curUidList.filter((other) => other !== uid);
    if (this.getIsClearGray()) this.clearUid(false);
    Dispatcher.dispatchEvent("WarriorMix_refreshPosUi");
  }

  clearUid(withEvent: boolean) {
    this.curUidList = [];
    this.curType = undefined;
    if (withEvent) Dispatcher.dispatchEvent("WarriorMix_refreshPosUi");
  }

  reqMakeWarrior(uuids: string[]) {
    if (!this.curType) return;
    RPCReq.sendOrder("WarriorSpirit_WarriorSpiritBlend", { type: this.curType.type, uuids }, ({ succ }) => {
      if (succ) ModelManager.WarriorSpiritModel.reqGetInfo();
      else RollTips.show(DynamicConfigData.Desc.WarriorSpirit_str27);
      this.clearUid(false);
      Dispatcher.dispatchEvent("WarriorMix_refreshMakeUi");
    });
  }

  // Chosen spirits

  isHaveUid(uid: string) {
    return this.curUidList.includes(uid);
  }

  /** In the order in which they were chosen. */
  getCurUidList() {
    return [...this.curUidList];
  }

  getIsClearGray() {
    return this.curUidList.length === 0;
  }

  get recipe() {
    return this.curType && this.getMakeconfigInfo(this.curType.type);
  }

  /** @published */
  getCurQuality() {
    return this.recipe && [...this.recipe.quality];
  }

  /** Whether the first matching recipe is complete. If so, it is selected. */
  getIsHaveAllUid() {
    const [match] = this.checkUidList(this.curUidList);
    if (!match || match.listQuality.length > 0) return false;
    this.curType = match;
    return true;
  }

  /** Qualities that can still be added, or red if the recipe is complete. */
  getCurAllQuality() {
    const lacking = this.curType
      ? this.checkUidList(this.curUidList).flatMap(({ listQuality }) => listQuality)
      : this.getMakeconfig().flatMap(({ quality }) => quality);
    return [...new Set(lacking.length > 0 ? lacking : this.getAlwaysQuality())];
  }

  // Recipes

  /** By ascending type. */
  getMakeconfig() {
    return Object.values(DynamicConfigData.t_WarriorSpiritBlend);
  }

  getMakeconfigInfo(type: number): Tables["t_WarriorSpiritBlend"] | undefined {
    return DynamicConfigData.t_WarriorSpiritBlend[type];
  }

  private getAlwaysQuality() {
    return ModelManager.WarriorSpiritModel.getCostConfig().quality;
  }

  private checkUidList(uids: readonly string[]): BlendMatch[] {
    if (uids.length === 0) return [];
    return this.getMakeconfig().flatMap(({ type, quality }) => {
      const listQuality = quality.toSorted((a, b) => b - a);
      for (const uid of uids) {
        const index = listQuality.indexOf(ModelManager.WarriorSpiritModel.getCellData(uid)?.quality ?? 0);
        if (index < 0) return [];
        listQuality.splice(index, 1);
      }
      return { type, listQuality };
    });
  }
}
