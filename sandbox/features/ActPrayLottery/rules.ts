/*
 * Runs the two wishing-tree lotteries. A request is checked and paid for, then each draw picks a
 * pool and a prize and updates that pool's record; afterwards the prizes are granted and the new
 * state is pushed to the client. The stored progress per player and lottery is shared by draws,
 * wishes and login data. It is reset when an event begins, except for pools that are used up.
 */
import {
  ActivityType,
  clamp,
  type Dice,
  dice,
  GamePlayType,
  grant,
  increaseCounter,
  moneyAmount,
  multiplyAmounts,
  type Player,
  pay,
  type ResourceAmount,
  refuse,
  resEntries,
  rules,
  storedState,
} from "#rules";
import {
  SMALL_GUARANTEE_POND_TYPE,
  WISH_SLOT,
} from "../../../src/GamePackage/Game/Modules/ActPrayLottery/sharedWithServer";
import { grandPrizeWinners, recordGrandPrize } from "../Activity/grandPrizeWinners";
import { buyBack, claimTasks, TaskList } from "../Activity/rewards";
import { displayOptionsOf, isRunning, variantOf } from "../Activity/runningEvents";
import { EVENT_MONEY, TOKEN_REFUND } from "../EventParts/drawTokens";

type Lottery = "PrayLottery1" | "PrayLottery2";
type Pond = Tables["t_Recruit"][number] & Tables["t_RecruitPond"];

const LOTTERIES: Lottery[] = ["PrayLottery1", "PrayLottery2"];
const TIMES = [1, 10];
const TEST_DRAWS = { min: 1000, max: 100_000 };

const treeProgress = storedState("ActPrayLottery", (): { [Type in Lottery]?: Progress } => ({}));

interface Progress {
  count: number;
  /** Item code; 0: none yet. */
  wish: number;
  ponds: Record<number, Required<Records["PondRecord"]>>;
}

/**
 * The entry is created on first use and returned itself, not as a copy, so callers change the
 * stored progress through it.
 */
const progressOf = (player: Player, type: Lottery) =>
  (treeProgress(player)[type] ??= { count: 0, wish: 0, ponds: {} });

const pondRecord = (player: Player, type: Lottery, id: number) =>
  (progressOf(player, type).ponds[id] ??= { id, score: 0, count: 0 });

/**
 * An `obtainNum` of 0 means that the pool has no limit.
 */
const isUsedUp = (player: Player, type: Lottery, { id, obtainNum }: Tables["t_Recruit"][number]) =>
  obtainNum > 0 && pondRecord(player, type, id).count >= obtainNum;

/** The prize pools ("ponds"). */
const pondsOf = (player: Player, type: Lottery) =>
  Object.values(player.row("t_Recruit", GamePlayType[type])).map(
    (pond): Pond => ({ ...player.row("t_RecruitPond", pond.id), ...pond }),
  );

/**
 * Of each type, only the first pool that isn't used up takes part. Once a pool with an `obtainNum`
 * of 1 has been won, the next pool of its type takes its place.
 */
function activePonds(player: Player, type: Lottery) {
  const active = new Map<number, Pond>();
  for (const pond of pondsOf(player, type))
    if (!active.has(pond.type) && !isUsedUp(player, type, pond)) active.set(pond.type, pond);
  return [...active.values()];
}

/**
 * The wish pool is narrowed to one item: the wish or, while there is none or the pool lacks it,
 * the pool's first item.
 */
function itemsOf(player: Player, type: Lottery, { isWish, pondItems }: Pond) {
  const { wish } = progressOf(player, type);
  return isWish ? [pondItems.find(({ code }) => code === wish) ?? pondItems[0]] : pondItems;
}

/** If several guaranteed prizes would fall due with the same draw, the first comes earlier, so that none is late. */
function draw(player: Player, type: Lottery, random: Dice) {
  const ponds = activePonds(player, type);
  const record = ({ id }: Pond) => pondRecord(player, type, id);
  // This draw counts before the guarantees are checked: with an `ensureGroup[0]` of 10, the tenth
  // draw without a win leaves 0.
  for (const pond of ponds) record(pond).score++;
  const drawsLeft = (pond: Pond) => pond.ensureGroup[0] - record(pond).score;
  const guaranteed = ponds
    .filter(({ ensureGroup }) => ensureGroup.length > 0)
    .sort((a, b) => drawsLeft(a) - drawsLeft(b));
  // In this order, `countBefore` pools have to be served before `pond`. If two pools have 1 draw
  // left each, the second meets 1 <= 1, so the first is given now and the second with the next
  // draw.
  const isDue = guaranteed.some((pond, countBefore) => drawsLeft(pond) <= countBefore);
  const pond = isDue ? guaranteed[0] : random.pick(ponds, ({ showWeight }) => showWeight);
  // A win by chance restarts the guarantee too. `count` isn't reset, since `isUsedUp` depends on
  // it.
  record(pond).score = 0;
  record(pond).count++;
  return { pond, prize: random.pick(itemsOf(player, type, pond)) };
}

const recruitData = (player: Player, type: Lottery): Records["RecruitRecord"] => {
  const { count, wish, ponds } = progressOf(player, type);
  const wishDatas: Records["RecruitRecord"]["wishDatas"] = {};
  // Without a wish the slot is left out, rather than sent with item code 0.
  if (wish) wishDatas[WISH_SLOT] = { index: WISH_SLOT, itemCode: wish };
  return { recruitType: GamePlayType[type], count, wishDatas, pondDatas: ponds };
};

const sendRecruitData = (player: Player, type: Lottery) =>
  player.push("Recruit_SendRecruitData", { recruitData: recruitData(player, type) });

/**
 * Turns the client's number into the lottery's name, so that later steps work only with a known
 * lottery that is running.
 */
function requireRunning(player: Player, recruitType: number) {
  const type =
    LOTTERIES.find((name) => GamePlayType[name] === recruitType) ?? refuse("PrayLottery_DataError");
  return isRunning(player, type) ? type : refuse("Active_NotStart");
}

const stagesOf = (type: Lottery) =>
  new TaskList(
    type,
    type,
    (player) => Object.values(player.row("t_PrayLotteryTask", variantOf(player, type))),
    `Activity_${type}TaskRewards`,
  );
const stages = { PrayLottery1: stagesOf("PrayLottery1"), PrayLottery2: stagesOf("PrayLottery2") };

const contentOf = (player: Player, type: Lottery) =>
  displayOptionsOf(player, type) as { cost: ResourceAmount[]; reward: ResourceAmount[] };

const lifecycleOf = (type: Lottery) => ({
  begin(player: Player) {
    // Prize pools that are used up stay so: their prizes, such as titles, are of no use a second time.
    const usedUp = Object.values(player.row("t_Recruit", GamePlayType[type])).filter((pond) =>
      isUsedUp(player, type, pond),
    );
    // This has to be collected before the next line replaces the progress. All other pools lose
    // their scores and counts, and the wish is cleared.
    const ponds = Object.fromEntries(usedUp.map(({ id }) => [id, pondRecord(player, type, id)]));
    treeProgress(player)[type] = { count: 0, wish: 0, ponds };
    stages[type].begin(player);
    sendRecruitData(player, type);
  },
  data: (player: Player) => ({ prayLottery: stages[type].records(player) }),
  end: stages[type].end,
  refund(player: Player) {
    const reason = `Activity_${type}Sell` as const;
    const { cost, reward } = contentOf(player, type);
    // `reward[0]` holds what one draw gives. For the refund its amount is replaced by
    // `perDiamond`, the quantity that is worth the price below.
    const devotion = { ...reward[0], amount: EVENT_MONEY.perDiamond };
    return [
      ...buyBack(player, cost[0], moneyAmount("Diamond", TOKEN_REFUND), reason),
      ...buyBack(player, devotion, moneyAmount("Diamond"), reason),
    ];
  },
});

export default rules({
  Login_PlayerDataEx: (player) => ({
    recruit: Object.fromEntries(LOTTERIES.map((type) => [GamePlayType[type], recruitData(player, type)])),
  }),

  Recruit_Recruit(player, { recruitType, recruitNum }) {
    const type = requireRunning(player, recruitType);
    // Must come before the payment, since the number multiplies the cost and sets how many draws
    // are made.
    if (!TIMES.includes(recruitNum)) refuse("ParamError");
    const { cost, reward } = contentOf(player, type);
    pay(player, cost, "Recruit_Cost", recruitNum);
    const random = dice(player, type);
    // The draws run one after another on the same records, so a pool that is used up by the third
    // draw no longer takes part in the fourth.
    const drawn = Array.from({ length: recruitNum }, () => draw(player, type, random));
    for (const { pond, prize } of drawn)
      if (pond.type < SMALL_GUARANTEE_POND_TYPE) recordGrandPrize(player, type, [prize]);
    progressOf(player, type).count += recruitNum;
    increaseCounter(player, "RecruitTypeCount", recruitNum, recruitType);
    grant(player, multiplyAmounts(reward, recruitNum), "Recruit_ExtraReward");
    grant(
      player,
      drawn.map(({ prize }) => prize),
      "Recruit_Reward",
    );
    // Comes after all changes, so that the client receives the final counts.
    sendRecruitData(player, type);
    return { reward: drawn.map(({ pond, prize }) => ({ pondId: pond.id, reward: resEntries([prize]) })) };
  },

  Recruit_SetWishItem(player, { recruitType, wishDatas }) {
    const type = requireRunning(player, recruitType);
    const pond = activePonds(player, type).find(({ isWish }) => isWish);
    const code = wishDatas?.[WISH_SLOT]?.itemCode ?? 0;
    // Players can only choose an item to wish for after winning the wish pool's first prize, which is fixed.
    if (!pond || pondRecord(player, type, pond.id).count === 0) return refuse("PrayLottery_CannotGetReward");
    // Only items of the active wish pool are accepted; otherwise `itemsOf` would quietly fall back
    // to the first item. A missing choice arrives here as 0.
    if (!pond.pondItems.some((resource) => resource.code === code)) refuse("ParamError");
    progressOf(player, type).wish = code;
    sendRecruitData(player, type);
    return {};
  },

  Activity_PrayLottery_GetTaskReward: (player, { activityType }) => claimTasks(player, activityType),

  Activity_PrayLottery_GetRecordList(player, { activityType }) {
    // The cast proves nothing yet: an unknown number gives `undefined`, which the next line
    // refuses.
    const type = ActivityType[activityType] as Lottery;
    if (!LOTTERIES.includes(type) || !isRunning(player, type)) refuse("Active_NotStart");
    // Takes all pools instead of the active ones, so that prizes this player has used up still
    // appear in the list.
    const great = pondsOf(player, type).filter((pond) => pond.type < SMALL_GUARANTEE_POND_TYPE);
    return {
      recordList: grandPrizeWinners(
        player,
        type,
        great.flatMap(({ pondItems }) => pondItems),
      ),
    };
  },

  goals: { PrayLottery1: stages.PrayLottery1.goals, PrayLottery2: stages.PrayLottery2.goals },
  events: { PrayLottery1: lifecycleOf("PrayLottery1"), PrayLottery2: lifecycleOf("PrayLottery2") },

  commands: {
    /** Simulates draws, to check the odds. */
    RecruitTest(player, { value1: what, value2: recruitType, value3: times }) {
      const type = LOTTERIES.find((name) => GamePlayType[name] === recruitType);
      if (what !== 1 || !type) return refuse("ParamError");
      const random = dice(player, "RecruitTest");
      const counts = new Map<string, number>();
      // The pools are chosen once and no records are updated, so the result shows the plain odds
      // of `showWeight`, without guarantees or limits.
      const ponds = activePonds(player, type);
      for (let i = 0; i < clamp(times, TEST_DRAWS.min, TEST_DRAWS.max); i++) {
        const { name } = random.pick(ponds, ({ showWeight }) => showWeight);
        // Counts by name, so pools that share a name are added up.
        counts.set(name, (counts.get(name) ?? 0) + 1);
      }
      return [...counts].map(([name, count]) => `${name} ${count}`).join("，");
    },
  },
});
