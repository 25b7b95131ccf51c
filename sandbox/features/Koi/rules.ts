/*
 * Runs the lamp event: a draw costs one token, gives a random reward and lights a dark lamp, and
 * complete lines make rewards due. These are paid by a claim, by the next round or at the end of
 * the event. Each player's stored state holds the round and the best and worst luck so far, while
 * lines and due rewards are worked out from the lit places whenever they are needed. `begin` has
 * to run first, as it numbers the lamps; then the player must choose a grand prize before drawing,
 * and can open a new round once all lamps are lit.
 */
import {
  AppearanceType,
  byId,
  dice,
  grant,
  isIntegerWithin,
  itemAmount,
  mergeAmounts,
  moneyAmount,
  ownedAmount,
  type Player,
  pay,
  type ResourceAmount,
  refuse,
  rules,
  seededDice,
  showReward,
  storedState,
} from "#rules";
import { oneTo } from "../../balance";
import { grandPrizeWinners, recordGrandPrize } from "../Activity/grandPrizeWinners";
import { buyBack, TaskList } from "../Activity/rewards";
import { isRunning, sendActivityData } from "../Activity/runningEvents";
import { ownsAppearance } from "../Appearance/ownedAppearances";
import { TOKEN, TOKEN_REFUND } from "../EventParts/drawTokens";
import { ActivityGiftOffers } from "../Gift/ActivityGiftOffers";
import { rankPlayers } from "../Rank/leaderboards";
import { lines, SIDE, titles } from "./lampBingoPrizes";

const LAMPS = SIDE * SIDE;
const TEN = 10;
/**
 * Values of `status` in the reply; 0 stands for a count not reached yet.
 */
const [REACHED, CLAIMED] = [1, 2];
/**
 * Must not be below `LAMPS`, because no number is used twice in a round.
 */
const MAX_LAMP_NUMBER = 99;

const [title] = titles;
/**
 * Counts the title both as an owned appearance and as an item that still lies in the bag.
 */
const hasTitle = (player: Player) =>
  ownsAppearance(player, AppearanceType.Title, title.id) || ownedAmount(player, itemAmount(title.itemId)) > 0;

/**
 * A function, so that each round gets arrays of its own. A `choice` of 0 means that none is made
 * yet; real choices count from 1.
 */
const newRound = () => ({
  numbers: [] as number[],
  /** Places from 1, not the `numbers` on the lamps. */
  lit: [] as number[],
  choice: 0,
  claimed: [] as number[],
  /** Needed for the first complete line, or made so far without one. */
  draws: 0,
});
/**
 * `luckiest` and `unluckiest` aren't part of a round, so they survive a new one; 0 means that no
 * line has been completed during this event.
 */
const pondState = storedState("Koi", () => ({ ...newRound(), luckiest: 0, unluckiest: 0 }));

const tasks = new TaskList(
  "KoiDraw",
  "KoiDraw",
  (player) => Object.values(player.row("t_KoiTaskConfig", 1)),
  "KoiDraw_TaskReward",
);
const packs = new ActivityGiftOffers("KoiDraw", "Activity_KoiDrawArriveBuyGiftReward", (player) =>
  sendActivityData(player, "KoiDraw"),
);

/**
 * Takes the lit places as an argument, so that `drawOnce` can also ask about a lamp that isn't lit
 * yet.
 */
const isComplete = ({ places }: (typeof lines)[number], lit: readonly number[]) =>
  places.every((place) => lit.includes(place));
const completeLineCount = (player: Player) =>
  lines.filter((line) => isComplete(line, pondState(player).lit)).length;
/**
 * The rows are keyed by whole numbers and therefore come in ascending order. Code that takes the
 * last one relies on it being the highest count, with the grand prizes.
 */
const countsOf = (player: Player) => Object.values(player.row("t_KoiTimesRewardConfig", 1));

/** For the highest number of lines: the one that the player has chosen. */
const rewardOf = (player: Player, { reward }: { reward: readonly ResourceAmount[] }) =>
  reward[reward.length > 1 ? pondState(player).choice - 1 : 0];

/**
 * With 3 complete lines, the counts up to 3 are due, except those already claimed.
 */
const dueRewards = (player: Player) =>
  countsOf(player).filter(
    ({ time, number }) => time <= completeLineCount(player) && !pondState(player).claimed.includes(number),
  );

function beginRound(player: Player) {
  const random = dice(player, "Koi.numbers");
  const left = oneTo(MAX_LAMP_NUMBER);
  // Taking each number out of `left` prevents duplicates: after the first pick, 98 of the 99
  // remain.
  const numbers = Array.from({ length: LAMPS }, () => left.splice(random.int(0, left.length - 1), 1)[0]);
  // Clears the lit places, the claims and the choice, so due rewards have to be paid before this.
  Object.assign(pondState(player), newRound(), { numbers });
}

const infoOf = (player: Player) => {
  const { choice, claimed, draws, lit, numbers } = pondState(player);
  const count = completeLineCount(player);
  // A claimed count is tested first, since it has also been reached and would otherwise show as
  // claimable.
  const states = countsOf(player).map(({ number, time }) => ({
    id: number,
    status: claimed.includes(number) ? CLAIMED : time <= count ? REACHED : 0,
  }));
  // `pos` is the place that `lit` refers to, `fakeId` the number painted on the lamp: 57 on the
  // first lamp gives `pos` 1 and `fakeId` 57.
  const lamps = numbers.map((fakeId, i) => ({ pos: i + 1, fakeId, result: Number(lit.includes(i + 1)) }));
  return {
    drawTimes: draws,
    records: tasks.records(player),
    bigRewardIndex: choice,
    timesRewardMap: byId(states),
    buyGift: packs.counts(player),
    koiDrawChessboard: Object.fromEntries(lamps.map((lamp) => [lamp.pos, lamp])),
    lightUpInfo: byId(lines.map((line, i) => ({ id: i + 1, status: Number(isComplete(line, lit)) }))),
  };
};

const reply = (player: Player) => ({ koiDrawInfo: infoOf(player) });

function requireRunning(player: Player) {
  if (!isRunning(player, "KoiDraw")) refuse("KoiDraw_ErrorData");
}

/** The caller pays the rewards. */
function drawOnce(player: Player) {
  const state = pondState(player);
  const random = dice(player, "Koi");
  // Taken before a lamp is lit: the draw that completes the first line still has to count as one
  // without a line.
  const before = completeLineCount(player);
  const reward = [...random.pick(Object.values(player.row("t_KoiDrawConfig", 1)), ({ odds }) => odds).reward];
  const dark = state.numbers.map((_, i) => i + 1).filter((place) => !state.lit.includes(place));
  // Includes the completing draw, so a first line on the seventh draw leaves 7 here.
  if (before === 0) state.draws++;
  // Lamps can run out in the middle of ten draws. With three dark ones left, ten draws light three
  // and still give ten rewards.
  if (dark.length === 0) return { reward };
  const place = random.pick(dark);
  // Has to compare before the place is added to `lit`, or no line would appear new. One lamp can
  // complete several lines, and each pays.
  const newLines = lines.filter(
    (line) => !isComplete(line, state.lit) && isComplete(line, [...state.lit, place]),
  );
  state.lit.push(place);
  if (before === 0 && newLines.length > 0) {
    // The `||` replaces the starting 0, which would otherwise stay the minimum. First lines after
    // 7 and then 5 draws give a luckiest of 5 and an unluckiest of 7.
    state.luckiest = Math.min(state.luckiest || state.draws, state.draws);
    state.unluckiest = Math.max(state.unluckiest, state.draws);
  }
  return { place, reward: [...reward, ...newLines.map((line) => line.reward)] };
}

/** Only marks them as claimed: the caller pays. */
function claimLineRewards(player: Player, rows = dueRewards(player)) {
  // Uses the current choice, so it has to happen before a new round resets that to 0.
  const rewards = rows.map((row) => rewardOf(player, row));
  pondState(player).claimed.push(...rows.map(({ number }) => number));
  return mergeAmounts(rewards);
}

/** If the grand prize is among them, everybody can read who has won it. */
function payLineRewards(player: Player, rows: ReturnType<typeof dueRewards>) {
  // Only the highest count offers several rewards to choose from, which is how the grand prize is
  // recognised.
  for (const row of rows)
    if (row.reward.length > 1) recordGrandPrize(player, "KoiDraw", [rewardOf(player, row)]);
  const reward = claimLineRewards(player, rows);
  // Nothing is due at a new round if the player has claimed everything before; then no reward
  // window is shown.
  if (reward.length > 0) showReward(player, grant(player, reward, "KoiDraw_Ligature"));
}

/** Every player sees the same numbers. */
function botLuck(player: Player) {
  const random = seededDice(`${player.world.seed} koi ${player.id}`);
  // Two made-up rounds, so that a bot has both values: 11 and 16 give a luckiest of 11 and an
  // unluckiest of 16.
  const rounds = Array.from({ length: 2 }, () => random.int(9, 14) + random.int(0, 6));
  return { luckiest: Math.min(...rounds), unluckiest: Math.max(...rounds) };
}
const luckOf = (player: Player) => (player.isBot ? botLuck(player) : pondState(player));

/**
 * Draws needed for the first complete line. Negative for the luckiest players, so that the fewest draws rank first; the
 * client hides the sign.
 */
const scores = {
  KoiDrawWhiteMan: (player: Player) => -luckOf(player).luckiest,
  KoiDrawBlackMan: (player: Player) => luckOf(player).unluckiest,
};

function rankingRewards(player: Player) {
  const { itemId1, itemId2 } = player.row("t_KoiDrawConstConfig", 1);
  // Only first place in a ranking earns its reward. One player can lead both and gets both.
  const leads = (score: (one: Player) => number) => rankPlayers(player.realm, score)[0]?.player === player;
  return [
    ...(leads(scores.KoiDrawWhiteMan) ? itemId1 : []),
    ...(leads(scores.KoiDrawBlackMan) ? itemId2 : []),
  ];
}

export default rules({
  Activity_KoiDraw_StartDraw(player, { isTen }) {
    requireRunning(player);
    const draws = isTen ? TEN : 1;
    if (pondState(player).lit.length === LAMPS) refuse("KoiDraw_AllLighUp");
    // Without a choice, the reward for the highest count couldn't be determined later.
    if (!pondState(player).choice) refuse("KoiDraw_BigRewardNotGet");
    const reason = isTen ? "KoiDraw_TenDrawing" : "KoiDraw_OneDrawing";
    // Paid after the checks, so that a refused request costs nothing, and before the draws.
    pay(player, [itemAmount(player.row("t_KoiDrawConstConfig", 1).itemId, draws)], reason);
    // The draws run one after the other, as each has to see the lamps lit by those before it.
    const drawn = Array.from({ length: draws }, () => drawOnce(player));
    const reward = grant(player, mergeAmounts(drawn.flatMap(({ reward }) => reward)), reason);
    // Don't push the whole state here: the client compares the complete lines that it knows with those in the reply, to
    // animate the new ones.
    return { ...reply(player), drawIndex: drawn.flatMap(({ place }) => place ?? []), reward };
  },

  Activity_KoiDraw_OpenNewRound(player) {
    requireRunning(player);
    if (pondState(player).lit.length < LAMPS) refuse("KoiDraw_ErrorData");
    // Pays what the player hasn't claimed, while the lit places and the choice still exist.
    payLineRewards(player, dueRewards(player));
    beginRound(player);
    return reply(player);
  },

  Activity_KoiDraw_GetCumLigatureReward(player, { id }) {
    requireRunning(player);
    // Looking only among due rows refuses an unknown id, a count not reached and one already
    // claimed with the same error.
    const row = dueRewards(player).find(({ number }) => number === id) ?? refuse("KoiDraw_timesRewardNot");
    payLineRewards(player, [row]);
    return reply(player);
  },

  Activity_KoiDraw_SelectKoiBigReward(player, { id }) {
    requireRunning(player);
    const big = countsOf(player).at(-1)!;
    if (!isIntegerWithin(id, 1, big.reward.length)) refuse("KoiDraw_ErrorData");
    // The choice can be changed, even between draws, until the grand prize has been claimed.
    if (pondState(player).claimed.includes(big.number)) refuse("KoiDraw_BigRewardNotGet");
    if (big.reward[id - 1].code === title.itemId && hasTitle(player))
      refuse("CommonErrorStr", "这个称号已经有了，请另选大奖");
    pondState(player).choice = id;
    return reply(player);
  },

  Activity_KoiDraw_GetRecordList(player) {
    requireRunning(player);
    return { recordList: grandPrizeWinners(player, "KoiDraw", countsOf(player).at(-1)!.reward) };
  },

  goals: { KoiDraw: tasks.goals },
  offers: { KoiDraw: packs.offer },
  scoreLeaderboards: scores,

  commands: {
    /** Pays the reward even if the player has fewer lines. */
    KoiDraw(player, { value2 }) {
      const row =
        countsOf(player).find(({ number }) => number === value2) ?? refuse("KoiDraw_timesRewardNot");
      // With no choice made, the index is -1 and finds nothing, so the first grand prize is given
      // instead.
      showReward(player, grant(player, [rewardOf(player, row) ?? row.reward[0]], "KoiDraw_Ligature"));
    },
  },

  events: {
    KoiDraw: {
      begin(player) {
        // A new event also forgets the luck of the previous one, which `beginRound` leaves alone.
        Object.assign(pondState(player), { luckiest: 0, unluckiest: 0 });
        beginRound(player);
        packs.clear(player);
        tasks.begin(player);
      },
      data: (player) => ({ koiDraw: infoOf(player) }),
      // Returns the rewards without granting them. The lines are marked as claimed on the way, so
      // they aren't due a second time.
      end: (player) => [...claimLineRewards(player), ...rankingRewards(player), ...tasks.end(player)],
      refund: (player) =>
        buyBack(player, itemAmount(TOKEN.lamp), moneyAmount("Diamond", TOKEN_REFUND), "KoiDraw_EndClear"),
    },
  },
});
