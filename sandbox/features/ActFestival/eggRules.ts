/**
 * On each floor one of the golden eggs hides the grand prize; finding it also opens the floor's other eggs for free.
 */
import {
  ActivityType,
  canPay,
  clamp,
  dice,
  GamePlayType,
  grant,
  increaseCounter,
  isIntegerWithin,
  moneyAmount,
  multiplyAmounts,
  type Player,
  pay,
  type ResourceAmount,
  refuse,
  resEntries,
  storedState,
} from "#rules";
import { oneTo } from "../../balance";
import { buyBack, TaskList } from "../Activity/rewards";
import { displayOptionsOf, isRunning, sendActivityData, variantOf } from "../Activity/runningEvents";
import { TOKEN_REFUND } from "../EventParts/drawTokens";

/**
 * Each name serves as the key for ActivityType, GamePlayType, the saved state, the stage tasks and
 * the payment reasons, so another egg event needs an entry in all of them as well as here.
 */
const TYPES = ["EggLottery1", "EggLottery2"] as const;
type Eggs = (typeof TYPES)[number];

/**
 * A missing entry means that the player has not touched that event since it began; eggGameOf fills
 * it in on first use.
 */
const eggGames = storedState("ActFestival.eggs", (): { [Type in Eggs]?: EggGame } => ({}));

interface EggGame {
  floor: number;
  /** Continues to count when the floors start over. */
  total: number;
  /**
   * Keyed by the egg's place, from 1. A place without an entry is still shut, and smash relies on
   * that both to refuse repeats and to list the remaining eggs.
   */
  opened: Record<number, Records["OpenedEgg"]>;
  /** Grand prize; 0: none. */
  chosen: number;
  /**
   * Once true, smash and choose refuse, and goToNextFloor becomes possible.
   */
  gotBig: boolean;
}

/**
 * A new floor starts with no opened eggs and no choice, so a grand prize chosen on one floor does
 * not carry over to the next.
 */
const onFloor = (floor: number, total: number): EggGame => ({
  floor,
  total,
  opened: {},
  chosen: 0,
  gotBig: false,
});
/**
 * Returns the stored object itself, not a copy: what smash and choose write to it is the player's
 * saved progress.
 */
const eggGameOf = (player: Player, type: Eggs) => (eggGames(player)[type] ??= onFloor(1, 1));

type Content = {
  cost: ResourceAmount[];
  /** For each hammer used. */
  reward: ResourceAmount[];
  /**
   * First floor on which smash accepts `oneKey`.
   */
  oneKey: number;
  /**
   * Floor that goToNextFloor opens when the table has no row after the current one.
   */
  loopFloor: number;
  /** Grand prizes of single floors, which replace those in the table. */
  rareDatas?: { floorId: number; libId: number }[];
};
const contentOf = (player: Player, type: Eggs) => displayOptionsOf(player, type) as Content;

const floorsOf = (player: Player, type: Eggs) => player.row("t_EggLottery", variantOf(player, type));

/**
 * The result is keyed by prize id, counted from 1. With several entries the player must choose
 * one; a single entry is used without a choice.
 */
function greatOf(player: Player, type: Eggs) {
  const { floor } = eggGameOf(player, type);
  const replaced = contentOf(player, type).rareDatas?.find(({ floorId }) => floorId === floor);
  return player.row("t_EggLotteryRarePool", replaced?.libId ?? floorsOf(player, type)[floor].libId);
}

/**
 * The rows are looked up per player through a function, because the variant depends on the event
 * that runs for that player.
 */
const stagesOf = (type: Eggs) =>
  new TaskList(
    type,
    type,
    (player) => Object.values(player.row("t_EggLotteryTask", variantOf(player, type))),
    `Activity_${type}TaskRewards`,
  );
const stages = { EggLottery1: stagesOf("EggLottery1"), EggLottery2: stagesOf("EggLottery2") };

/**
 * The number comes from the request, so it is first matched against the two egg events and then
 * against what is running. Callers can use the returned name without further checks.
 */
function requireRunning(player: Player, activityType: number) {
  const type = TYPES.find((name) => ActivityType[name] === activityType) ?? refuse("EggLottery_DataError");
  return isRunning(player, type) ? type : refuse("Active_NotStart");
}

/**
 * Breaks one egg, or with `oneKey` one egg after another, until the grand prize turns up or the
 * hammers run out. The request is checked completely before the first draw.
 */
export function smash(
  player: Player,
  { activityType, id, oneKey }: Requests["Activity_EggLottery_Lottery"]["request"],
) {
  const type = requireRunning(player, activityType);
  const { cost, reward, oneKey: from } = contentOf(player, type);
  const game = eggGameOf(player, type);
  const { num, poolId } = floorsOf(player, type)[game.floor];
  const great = greatOf(player, type);
  if (game.gotBig) refuse("EggLottery_GotBig");
  // `chosen` may stay 0 only where there is a single grand prize; the draw below then falls back
  // to entry 1.
  if (!game.chosen && Object.keys(great).length > 1) refuse("EggLottery_NotSelectRare");
  // With `oneKey` the id is ignored and only the floor counts; otherwise the id must be a place on
  // this floor, from 1 to `num`.
  if (oneKey ? game.floor < from : !isIntegerWithin(id, 1, num)) refuse("EggLottery_DataError");
  if (!oneKey && game.opened[id]) refuse("EggLottery_Reapeat");

  const random = dice(player, type);
  const small = Object.values(player.row("t_EggLotteryPool", poolId));
  const shut = oneTo(num).filter((place) => !game.opened[place]);
  const broken: Records["OpenedEgg"][] = [];
  // Keeps three things in step: the list of shut eggs, the saved floor and the answer to the
  // client. The length of `shut` also sets the odds of the next draw.
  const open = (place: number, prize: readonly ResourceAmount[]) => {
    shut.splice(shut.indexOf(place), 1);
    broken.push((game.opened[place] = { id: place, reward: resEntries(prize) }));
  };
  const smallPrize = () => random.pick(small, ({ weight }) => weight).reward;
  let hammers = 0;
  // Runs once for a single egg. Nothing has been paid yet inside the loop, so canPay is asked
  // about the whole sum: after 3 hammers it checks whether 4 are affordable.
  do {
    hammers++;
    // The prize has no fixed place; it is drawn against the number of shut eggs. With 4 eggs the
    // chances are 1/4, 1/3, 1/2 and finally 1/1, so the last egg is certain to hold it, and
    // overall each hammer is equally likely to find it. The draw must come before `open`, which
    // shortens the list.
    game.gotBig = random.int(1, shut.length) === 1;
    open(oneKey ? shut[0] : id, game.gotBig ? great[game.chosen || 1].reward : smallPrize());
  } while (oneKey && !game.gotBig && canPay(player, cost, hammers + 1));
  // Opens the rest for free, without raising `hammers`. The loop runs over a copy because `open`
  // removes places from `shut`.
  if (game.gotBig) for (const place of [...shut]) open(place, smallPrize());

  pay(player, cost, `Activity_${type}Lottery`, hammers);
  increaseCounter(player, "RecruitTypeCount", hammers, GamePlayType[type]);
  const found = broken.flatMap((egg) => egg.reward);
  // The fixed reward is given per hammer, but the contents of the free eggs are included too. If 2
  // hammers open a floor of 4, the player gets the fixed reward twice and the contents of all eggs
  // opened by this call.
  grant(player, [...multiplyAmounts(reward, hammers), ...found], `Activity_${type}Lottery`);
  sendActivityData(player, type);
  return { reward: broken };
}

export function goToNextFloor(player: Player, activityType: number) {
  const type = requireRunning(player, activityType);
  const { floor, total, gotBig } = eggGameOf(player, type);
  if (!gotBig) refuse("EggLottery_CannotGetReward");
  // The table decides where the floors end: without a row for `floor + 1` the game continues at
  // `loopFloor`.
  const next = floorsOf(player, type)[floor + 1] ? floor + 1 : contentOf(player, type).loopFloor;
  eggGames(player)[type] = onFloor(next, total + 1);
  sendActivityData(player, type);
  return {};
}

/**
 * The choice can be changed as often as the player likes until the grand prize is found. Floors
 * with a single grand prize refuse it.
 */
export function choose(player: Player, activityType: number, id: number) {
  const type = requireRunning(player, activityType);
  const game = eggGameOf(player, type);
  const great = greatOf(player, type);
  if (game.gotBig) refuse("EggLottery_GotBig");
  if (!great[id] || Object.keys(great).length < 2) refuse("EggLottery_SelectRareError");
  game.chosen = id;
  sendActivityData(player, type);
  return {};
}

export const claimStages = (player: Player, activityType: number) =>
  stages[requireRunning(player, activityType)].claim(player);

/** For testers. */
export function visitFloor(player: Player, floor: number) {
  // Takes the first running egg event in the order of TYPES.
  const type = TYPES.find((name) => isRunning(player, name)) ?? refuse("Active_NotStart");
  // Keeps the floor within the table, so that smash and greatOf find a row for it.
  const at = clamp(floor, 1, Object.keys(floorsOf(player, type)).length);
  eggGames(player)[type] = onFloor(at, at);
  sendActivityData(player, type);
}

export const eggGoals = { EggLottery1: stages.EggLottery1.goals, EggLottery2: stages.EggLottery2.goals };

/**
 * The hooks of one egg event. Deleting the saved game in `begin` is enough for a restart, since
 * eggGameOf then creates floor 1 anew.
 */
const lifecycleOf = (type: Eggs) => ({
  begin(player: Player) {
    delete eggGames(player)[type];
    stages[type].begin(player);
  },
  // Translates the saved game into the client's field names; `reward` holds the opened eggs by
  // place.
  data(player: Player) {
    const { floor, total, opened, chosen, gotBig } = eggGameOf(player, type);
    const records = stages[type].records(player);
    return {
      eggLottery: { floorId: floor, totalFloor: total, reward: opened, selectId: chosen, gotBig, records },
    };
  },
  end: stages[type].end,
  // Buys back the first entry of the cost, the hammers, for diamonds.
  refund: (player: Player) =>
    buyBack(
      player,
      contentOf(player, type).cost[0],
      moneyAmount("Diamond", TOKEN_REFUND),
      `Activity_${type}Sell`,
    ),
});

export const eggLifecycles = {
  EggLottery1: lifecycleOf("EggLottery1"),
  EggLottery2: lifecycleOf("EggLottery2"),
};
