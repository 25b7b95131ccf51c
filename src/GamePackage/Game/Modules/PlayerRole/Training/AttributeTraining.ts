import { StringUtil } from "#core";
import {
  AttrbuteConfiger,
  BigNumUtil,
  DynamicConfigData,
  type FightAttrType,
  GameResType,
  ModelManager,
  MoneyType,
  textOf,
} from "#game";
import { priceInBand } from "./trainingPrice";

export const GOLD = { type: GameResType.Money, code: MoneyType.Gold };

/** The training of one attribute, as it stands now. */
export class AttributeTraining {
  constructor(readonly id: FightAttrType) {}

  get name() {
    return textOf(`common_attrs${this.id}`);
  }

  get level() {
    return ModelManager.PlayerRoleModel.getTrainedLevel(this.id);
  }

  /** The attribute with all that adds to it. */
  get value() {
    return ModelManager.PlayerRoleModel.getAttrValue(this.id);
  }

  get levelsLeft() {
    return Math.max(0, AttrbuteConfiger.getMaxLvById(this.id) - this.level);
  }

  /** What must be trained first, in words; nothing once it is. */
  get lockText(): string | undefined {
    const [id, level] = DynamicConfigData.t_AttributeUnlock[this.id]?.unlock ?? [];
    const gate = id ? new AttributeTraining(id) : undefined;
    if (!gate || gate.level >= level) return undefined;
    return StringUtil.format(DynamicConfigData.Desc.role_attrUnlockDesc, gate.name, level);
  }

  /** Gold for the next so many levels; a level without a band costs nothing. */
  getCostGold(levels = 1) {
    let sum = 0n;
    for (let level = this.level; level < this.level + levels; level++) {
      const band = AttrbuteConfiger.getConfigByIdAndLv(this.id, level);
      if (band) sum += priceInBand(BigNumUtil.strToBig(band.costGold).whole, band, level);
    }
    return String(sum);
  }

  /** How many of the wanted levels there are and the gold covers. */
  affordableLevels(wanted: number) {
    let levels = Math.min(wanted, this.levelsLeft);
    const covers = () =>
      ModelManager.PlayerModel.checkCostEnough({ ...GOLD, amount: this.getCostGold(levels) }, false);
    while (levels > 0 && !covers()) levels--;
    return levels;
  }
}
