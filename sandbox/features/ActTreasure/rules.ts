/*
 * Runs two treasure hunts with the same rules: tokens buy draws, draws give prizes, and their
 * total number earns further rewards. `hunt` builds the functions for one hunt, and
 * `requireRunning` picks the right set for a request. A draw is paid for first, then changes the
 * stored counts, and its prize is granted at the end together with the others. The event's
 * lifecycle uses the same counts to start afresh, inform the client and collect unclaimed rewards.
 */
import {
  ActivityType,
  byId,
  dice,
  type GoalGroup,
  grant,
  itemAmount,
  mergeAmounts,
  moneyAmount,
  type Player,
  pay,
  refuse,
  rules,
  showReward,
  storedState,
} from "#rules";
import { grandPrizeWinners, recordGrandPrize } from "../Activity/grandPrizeWinners";
import { buyBack, claimTasks, TaskList } from "../Activity/rewards";
import { isRunning, sendActivityData, variantOf } from "../Activity/runningEvents";
import { TOKEN_REFUND } from "../EventParts/drawTokens";
import { ActivityGiftOffers } from "../Gift/ActivityGiftOffers";
import { hasCard } from "../Privilege/ownedCards";

type Hunt = "Dunhuang" | "Dunhuang2";

const TEN = 10;

const hunts = storedState("ActTreasure", (): { [Type in Hunt]?: Progress } => ({}));

interface Progress {
  /** Draws since the last grand prize. */
  times: number;
  /**
   * Unlike `times`, this goes on after a grand prize.
   */
  totalTimes: number;
  /** Row ids of the claimed rewards for the number of draws. */
  claimed: number[];
}

/**
 * Creates the entry on first use, also after `begin` has deleted it, so callers never meet a
 * missing one.
 */
const progressOf = (player: Player, type: Hunt) =>
  (hunts(player)[type] ??= { times: 0, totalTimes: 0, claimed: [] });

/**
 * Reads the rows for the variant that the player has now. The constants are spread last, so a
 * column named like one of the keys above would replace it.
 */
const tables = (player: Player, type: Hunt) => {
  const variant = variantOf(player, type);
  return {
    board: player.row("t_Dunhuang", variant),
    odds: Object.values(player.row("t_DunhuangOddsshow", variant)),
    stages: Object.values(player.row("t_DunhuangTimesReward", variant)),
    tasks: Object.values(player.row("t_DunhuangTaskConfig", variant)),
    ...player.row("t_DunhuangConst", variant),
  };
};

/**
 * `suffix` keeps the reasons of the two hunts apart: "Activity_DunhuangTaskReward" and
 * "Activity_DunhuangTaskReward2".
 */
function hunt(type: Hunt, goalGroup: GoalGroup, suffix: "" | "2") {
  const reason = <Name extends string>(name: Name) => `Activity_${name}${suffix}` as const;
  const tasks = new TaskList(
    type,
    goalGroup,
    (player) => tables(player, type).tasks,
    reason("DunhuangTaskReward"),
  );
  // A pack with `privilege` 0 is open to everyone; for others the player needs that card.
  const packs = new ActivityGiftOffers(
    type,
    reason("BuyDunhuangGiftReward"),
    (player) => sendActivityData(player, type),
    (player, { privilege }) => privilege === 0 || hasCard(player, privilege),
  );

  // Rewards reached but not yet claimed. With 25 draws, stages at 10, 20 and 30 and the first one
  // claimed, this gives only the stage at 20.
  const earned = (player: Player) => {
    const { totalTimes, claimed } = progressOf(player, type);
    return tables(player, type).stages.filter(({ id, time }) => time <= totalTimes && !claimed.includes(id));
  };

  return {
    tasks,
    packs,

    /** `number`: the draw that guarantees the grand prize. */
    draw(player: Player) {
      const { board, odds, number } = tables(player, type);
      const progress = progressOf(player, type);
      const random = dice(player, type);
      progress.totalTimes++;
      progress.times++;
      // The first row of the odds must be the grand prize's group.
      const grand = odds[0];
      const group = random.pick(odds, (row) => row.odds);
      // `times` already includes this draw: if `number` is 50, the 50th draw after 49 without a
      // grand prize is certain to give one.
      const isGrand = group === grand || progress.times >= number;
      // A grand prize won by luck also starts the count again.
      if (isGrand) progress.times = 0;
      // The group's type leads to its rows on the board. Only the first entry of the chosen row's
      // reward is given.
      const [prize] = random.pick(board[(isGrand ? grand : group).type]).reward;
      return { prize, isGrand };
    },

    payFor(player: Player, draws: number) {
      pay(player, [itemAmount(tables(player, type).itemId, draws)], reason("DunhuangChoiceReward"));
    },

    pay: (player: Player, prizes: ReturnType<typeof itemAmount>[]) =>
      grant(player, prizes, reason("DunhuangChoiceReward")),

    // Pays everything that is due in one go, so the request needs no stage.
    claimStages(player: Player) {
      const due = earned(player);
      if (due.length === 0) refuse("Dunhuang_NotReward");
      // From here on `earned` leaves these rows out, which is why `due` is worked out beforehand.
      progressOf(player, type).claimed.push(...due.map(({ id }) => id));
      const reward = mergeAmounts(due.flatMap(({ reward }) => reward));
      showReward(player, grant(player, reward, reason("DunhuangTimesReward")));
    },

    lifecycle: {
      // Clears what is left from an earlier run, or old draws would count towards the new rewards.
      begin(player: Player) {
        delete hunts(player)[type];
        packs.clear(player);
        tasks.begin(player);
      },
      data(player: Player) {
        const { times, totalTimes, claimed } = progressOf(player, type);
        const getReward = tables(player, type).stages.map(({ id, time }) => {
          // The client knows a stage by its number of draws, but claims are stored by row id. Two
          // stages of a variant must not share a `time`, as one would replace the other in `byId`.
          return { id: time, isGet: claimed.includes(id) };
        });
        const [records, buyGift] = [tasks.records(player), packs.counts(player)];
        return { dunhuang: { times, totalTimes, getReward: byId(getReward), records, buyGift } };
      },
      // Collects the rewards that were earned but not claimed, and leaves paying them to the
      // caller.
      end: (player: Player) => [...earned(player).flatMap(({ reward }) => reward), ...tasks.end(player)],
      refund: (player: Player) =>
        buyBack(
          player,
          itemAmount(tables(player, type).itemId),
          moneyAmount("Diamond", TOKEN_REFUND),
          reason("DunhuangMailTimesReward"),
        ),
    },
  };
}

/**
 * Built once and shared by all players, so what belongs to a player must stay in the stored state.
 */
const all = {
  Dunhuang: hunt("Dunhuang", "DunhuangTask", ""),
  Dunhuang2: hunt("Dunhuang2", "DunhuangTask2", "2"),
};

function requireRunning(player: Player, activityType: number) {
  // Turns the number into the enum's name. The cast checks nothing: an unknown number gives
  // undefined, which the test for `in all` then refuses.
  const type = ActivityType[activityType] as Hunt;
  if (!(type in all) || !isRunning(player, type)) refuse("Dunhuang_NotStart");
  return { type, ...all[type] };
}

export default rules({
  Activity_Dunhuang_ChooseReward(player, { activityType, isTen }) {
    const { type, payFor, draw, pay } = requireRunning(player, activityType);
    const draws = isTen ? TEN : 1;
    // Charged once for all draws, before any prize is picked.
    payFor(player, draws);
    // The draws run one after the other, so the guarantee can fall within a set of ten: with
    // `times` at 45 and `number` at 50, the fifth is certain at the latest.
    const drawn = Array.from({ length: draws }, () => draw(player));
    for (const { prize, isGrand } of drawn) if (isGrand) recordGrandPrize(player, type, [prize]);
    const rewards = pay(
      player,
      drawn.map(({ prize }) => prize),
    );
    // The client doesn't count the draws itself.
    sendActivityData(player, type);
    return { big: drawn.some(({ isGrand }) => isGrand), rewards };
  },

  Activity_Dunhuang_GetTimesReward(player, { activityType }) {
    const { type, claimStages } = requireRunning(player, activityType);
    claimStages(player);
    sendActivityData(player, type);
    return {};
  },

  // Both requests do the same, as neither passes on a task id.
  Activity_Dunhuang_GetTaskReward: (player, { activityType }) => claimTasks(player, activityType),
  Activity_Dunhuang_GetAllTaskReward: (player, { activityType }) => claimTasks(player, activityType),

  Activity_Dunhuang_GetRecordList(player, { activityType }) {
    const { type } = requireRunning(player, activityType);
    // Takes the first group on the board, while `draw` goes by the type in the first row of the
    // odds. Both must mean the same group.
    const [grand] = Object.values(tables(player, type).board);
    return {
      recordList: grandPrizeWinners(
        player,
        type,
        grand.flatMap(({ reward }) => reward),
      ),
    };
  },

  goals: { DunhuangTask: all.Dunhuang.tasks.goals, DunhuangTask2: all.Dunhuang2.tasks.goals },
  offers: { Dunhuang: all.Dunhuang.packs.offer, Dunhuang2: all.Dunhuang2.packs.offer },
  events: { Dunhuang: all.Dunhuang.lifecycle, Dunhuang2: all.Dunhuang2.lifecycle },
});
