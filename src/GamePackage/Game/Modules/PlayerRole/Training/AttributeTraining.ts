/*
 * Answers what the training of one attribute costs, how far it can go and whether it is locked. An
 * instance holds only the id: level and value are read from `PlayerRoleModel` at each access, so
 * they can change between two reads. Prices are summed as bigint, because they can exceed what a
 * number holds exactly.
 */
import { StringUtil } from "#core";
import {
  AttrbuteConfiger,
  BigNumUtil,
  DynamicConfigData,
  type FightAttrType,
  GameResType,
  ItemsUtil,
  ModelManager,
  MoneyType,
  textOf,
} from "#game";
import { priceInBand } from "./trainingPrice";

export const GOLD = { type: GameResType.Money, code: MoneyType.Gold };

export class AttributeTraining {
  constructor(readonly id: FightAttrType) {}

  get name() {
    return textOf(`common_attrs${this.id}`);
  }

  get level() {
    return ModelManager.PlayerRoleModel.getTrainedLevel(this.id);
  }

  /** From training and all other features, but without percentage bonuses. */
  get value() {
    return ModelManager.PlayerRoleModel.getAttrValue(this.id);
  }

  get levelsLeft() {
    return Math.max(0, AttrbuteConfiger.getMaxLvById(this.id) - this.level);
  }

  get lockText(): string | undefined {
    // An attribute without an entry yields no id and counts as unlocked.
    const [id, level] = DynamicConfigData.t_AttributeUnlock[this.id]?.unlock ?? [];
    const prerequisite = id ? new AttributeTraining(id) : undefined;
    if (!prerequisite || prerequisite.level >= level) return undefined;
    return StringUtil.format(DynamicConfigData.Desc.role_attrUnlockDesc, prerequisite.name, level);
  }

  getCostGold(levels = 1) {
    let sum = 0n;
    // The price at a level pays for the step up from it: at level 5, three levels cost the prices
    // at 5, 6 and 7.
    for (let level = this.level; level < this.level + levels; level++) sum += this.priceAt(level);
    return String(sum);
  }

  affordableLevels(wanted: number) {
    const { level } = this;
    const max = Math.min(wanted, this.levelsLeft);
    let gold = BigNumUtil.strToBig(ItemsUtil.spendableAmount(GOLD)).whole;
    // With 100 gold and prices of 30, 40 and 50, the rest is 70, 30 and then -20, so the result is
    // 2.
    for (let levels = 0; levels < max; levels++) {
      gold -= this.priceAt(level + levels);
      if (gold < 0n) return levels;
    }
    return max;
  }

  private priceAt(level: number) {
    const band = AttrbuteConfiger.getConfigByIdAndLv(this.id, level);
    return band ? priceInBand(BigNumUtil.strToBig(band.costGold).whole, band, level) : 0n;
  }
}
