/*
 * Gives the fishing screens typed reads of config tables, fishing money and the contest's times.
 * It keeps no state, so each call reads the current data, and a missing place, level or weight row
 * gives undefined.
 */
import { ActivityType, DynamicConfigData, MathUtil, ModelManager, MoneyType } from "#game";

export class FishUtil {
  /** Expires at the end of the fishing contest. */
  static readonly freeActivityBaitId = 900003;

  static getPlaceConfig(placeId: number): Tables["t_FishPlace"] | undefined {
    return DynamicConfigData.t_FishPlace[placeId];
  }

  static getTotalMoney() {
    return ModelManager.PlayerModel.getMoneyByType(MoneyType.FishGame);
  }

  static getTotalMoneyStr() {
    return MathUtil.toMoneyStr(FishUtil.getTotalMoney());
  }

  static getLevelConfig(level: number): Tables["t_FishLevel"] | undefined {
    return DynamicConfigData.t_FishLevel[level];
  }

  /** 0 at the last level. */
  static getLevelUpCost(level: number) {
    // Counts just the first entry of the price list, whereas `FishModel.checkLevel` passes the
    // whole list to `canPay`.
    return FishUtil.getLevelConfig(level)?.fishId[0]?.amount ?? 0;
  }

  static getConst() {
    return DynamicConfigData.t_FishConst[0];
  }

  static getActivityConfig() {
    return Object.values(DynamicConfigData.t_FishActivity);
  }

  static getQteConfig(quality: number) {
    return DynamicConfigData.t_FishQTE[quality];
  }

  static getWeightConfig(fishId: number): Tables["t_FishWeight"] | undefined {
    return DynamicConfigData.t_FishWeight[fishId];
  }

  static isInActivity() {
    return ModelManager.ActivityModel.getLeftTimeSec(ActivityType.FishGameRank) > 0;
  }

  /** In seconds. */
  static getActEndTime() {
    // Rounds up, so an end at 1500 ms gives 2.
    return Math.ceil(ModelManager.ActivityModel.getActivityEndMs(ActivityType.FishGameRank) / 1000);
  }

  /** The handbook's group with the fish of the place. */
  static getPlaceIdType(placeId: number) {
    // Must agree with `GROUPS` in `FishWikiView` for places 1 to 3: place 3 gives group 4, while
    // place 4 or an unknown one falls back to 1.
    return { 2: 2, 3: 4 }[placeId] ?? 1;
  }
}
