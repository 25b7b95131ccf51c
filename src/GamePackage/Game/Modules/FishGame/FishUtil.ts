import { ActivityType, DynamicConfigData, MathUtil, ModelManager, MoneyType } from "#game";

/** Reads the tables of the fishing game. */
export class FishUtil {
  /** The free bait that players get during the fishing contest, and that expires at its end. */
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

  /** Returns the price of the fishing rod's next level; 0 at the last level. */
  static getLevelUpCost(level: number) {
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

  /** Returns when the fishing contest ends, in seconds. */
  static getActEndTime() {
    return Math.ceil(ModelManager.ActivityModel.getActivityEndMs(ActivityType.FishGameRank) / 1000);
  }

  /** Returns the group of the handbook that contains the fish of a place. */
  static getPlaceIdType(placeId: number) {
    return { 2: 2, 3: 4 }[placeId] ?? 1;
  }
}
