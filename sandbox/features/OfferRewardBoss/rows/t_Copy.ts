/*
 * Makes each difficulty a level of the same copy; they share one fight but have their own first
 * rewards.
 */
import { goods } from "../../../currenciesAndMaterials";
import type { CopyLevel } from "../../Copy/dungeons";
import { COPY, difficulties, FIGHT } from "../offerBossBalance";

export default difficulties.map(
  ({ id, firstReward }): CopyLevel => ({
    id: COPY,
    level: id,
    fightId: FIGHT,
    cointype: goods.feathers.code,
    rewardList: firstReward,
  }),
);
