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

/** The current training of one attribute. */
export class AttributeTraining {
  constructor(readonly id: FightAttrType) {}

  get name() {
    return textOf(`common_attrs${this.id}`);
  }

  get level() {
    return ModelManager.PlayerRoleModel.getTrainedLevel(this.id);
  }

  /** The trained attribute's total value, including all other bonuses. */
  get value() {
    return ModelManager.PlayerRoleModel.getAttrValue(this.id);
  }

  get levelsLeft() {
    return Math.max(0, AttrbuteConfiger.getMaxLvById(this.id) - this.level);
  }

  /** Text that says what must be trained first; undefined if the attribute is unlocked. */
  get lockText(): string | undefined {
    const [id, level] = DynamicConfigData.t_AttributeUnlock[this.id]?.unlock ?? [];
    const gate = id ? new AttributeTraining(id) : undefined;
    if (!gate || gate.level >= level) return undefined;
    return StringUtil.format(DynamicConfigData.Desc.role_attrUnlockDesc, gate.name, level);
  }

  /** Returns the price in gold of the next `levels` training levels. Levels without a row in the table are free. */
  getCostGold(levels = 1) {
    let sum = 0n;
    for (let level = this.level; level < this.level + levels; level++) {
      const band = AttrbuteConfiger.getConfigByIdAndLv(this.id, level);
      if (band) sum += priceInBand(BigNumUtil.strToBig(band.costGold).whole, band, level);
    }
    return String(sum);
  }

  /** Returns how many of the wanted training levels exist and can be paid for. */
  affordableLevels(wanted: number) {
    let levels = Math.min(wanted, this.levelsLeft);
    const covers = () =>
      ModelManager.PlayerModel.checkCostEnough({ ...GOLD, amount: this.getCostGold(levels) }, false);
    while (levels > 0 && !covers()) levels--;
    return levels;
  }
}
