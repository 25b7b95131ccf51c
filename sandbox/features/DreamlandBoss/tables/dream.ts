import { amountOf } from "../../../currenciesAndMaterials";
import { table } from "../../../table";
import { DREAM_FIGHT, FIGHT_SECONDS, levels, PAY, PERIODS } from "../dreamlandBossBalance";

/** A fight begins at the level that the guild has reached, and continues with the next ones. */
export const t_FactionLimitBoss = table({
  key: "hardLv",
  refers: { fightId: "t_fight" },
  rows: levels.map((level) => ({ ...level, fightId: DREAM_FIGHT, applyReward: PAY.apply })),
});

const rewardsOf = ({ merit, manuals }: typeof PAY.join) => [
  amountOf("merit", merit),
  amountOf("manuals", manuals),
];

const [first, second] = PERIODS;
export const t_FactionLimitBossConst = table({
  key: "id",
  rows: [
    {
      id: 0,
      continueTime: FIGHT_SECONDS,
      firstForeShowTime: first.doors,
      firstStartTime: first.start,
      secondForeShowTime: second.doors,
      secondStartTime: second.start,
      // Only for the rewards window.
      joinReward: rewardsOf(PAY.join),
      rankReward: rewardsOf(PAY.ranks[0]),
      killReward: rewardsOf(PAY.kill),
    },
  ],
});
