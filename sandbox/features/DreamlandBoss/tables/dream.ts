import { amountOf } from "../../../catalogue";
import { table } from "../../../table";
import { DREAM_FIGHT, levels, PAY, PERIODS, SECONDS } from "../dream";

/** Who fights on a difficulty begins at its level, and goes on through the next ones. */
export const t_FactionLimitBoss = table({
  key: "hardLv",
  refers: { fightId: "t_fight" },
  rows: levels.map((level) => ({ ...level, fightId: DREAM_FIGHT, applyReward: PAY.apply })),
});

const linesOf = ({ merit, manuals }: typeof PAY.join) => [
  amountOf("merit", merit),
  amountOf("manuals", manuals),
];

const [first, second] = PERIODS;
export const t_FactionLimitBossConst = table({
  key: "id",
  rows: [
    {
      id: 0,
      continueTime: SECONDS,
      firstForeShowTime: first.doors,
      firstStartTime: first.start,
      secondForeShowTime: second.doors,
      secondStartTime: second.start,
      // What the window of rewards tells; that for places is the first one's.
      joinReward: linesOf(PAY.join),
      rankReward: linesOf(PAY.ranks[0]),
      killReward: linesOf(PAY.kill),
    },
  ],
});
