/** Who stands where in the races, and what the places pay. */
import {
  ActivityType,
  AppearanceType,
  chapterAt,
  DAY,
  doneSince,
  fellowPlace,
  type Player,
  type Realm,
  type Reason,
  SECOND,
  setAlarm,
  shared,
  tasteOf,
} from "#rules";
import { isRunning, startOf } from "../Activity/running";
import { gainLook } from "../Appearance/wardrobe";
import { sendMail } from "../Email/rules";
import { standings } from "../Rank/boards";
import { doneInRace, RACE_DAYS, type Race, races } from "./races";
import { RACE_OVER } from "./rows/t_Mail";

/**
 * Fellows take part in every race, as if they had done their share of it by now: the keenest more than a player on time at
 * their chapter, the idlest next to nothing, and each in the form of the day.
 */
const FELLOWS = { each: 0.035, form: [80, 120] as const };

/** The races of a realm that have begun, by type. */
const track = shared("RankActivity.track", () => ({
  begun: {} as Partial<Record<Race["type"], { start: number; isSettled: boolean }>>,
}));

/** The last second of its last day: at midnight the fellows catch up with whoever has outrun them. */
const endOf = (start: number) => start + RACE_DAYS * DAY - SECOND;

/** 0 for whoever isn't on the board. */
export function scoreIn(player: Player, race: Race) {
  if (player.isFellow) return scoreOfFellow(player, race);
  return isRunning(player, race.type) ? Math.max(0, doneSince(player, race.type, race)) : 0;
}

function scoreOfFellow(fellow: Player, race: Race) {
  const start = track(fellow).begun[race.type]?.start;
  if (start === undefined) return 0;
  const gone = Math.min(1, Math.max(0, fellow.now() - start) / (RACE_DAYS * DAY));
  const form = tasteOf(fellow, `race ${race.type} ${start}`).int(...FELLOWS.form) / 100;
  const all = doneInRace(race, chapterAt(fellow, start));
  return Math.floor(all * FELLOWS.each * fellowPlace(fellow) * form * gone);
}

/** A player has heard of its beginning. The first one to do so fires the shot for the realm. */
export function lineUp(player: Player, { type }: Race) {
  const { begun } = track(player);
  const start = startOf(player, type);
  if (start === undefined || begun[type]?.start === start) return;
  begun[type] = { start, isSettled: false };
  planSettling(player.realm);
}

function planSettling(realm: Realm) {
  const open = Object.values(track(realm).begun).filter(({ isSettled }) => !isSettled);
  if (open.length > 0)
    setAlarm(realm, "RankActivity.settle", Math.min(...open.map(({ start }) => endOf(start))));
}

/** Pays the places of every race that is over. */
export function settle(realm: Realm) {
  for (const race of races) {
    const run = track(realm).begun[race.type];
    if (!run || run.isSettled || endOf(run.start) > realm.now()) continue;
    for (const { player, rank } of standings(realm, (player) => scoreIn(player, race)))
      if (!player.isFellow) payFor(player, race, rank);
    run.isSettled = true;
  }
  planSettling(realm);
}

function payFor(player: Player, { type, name }: Race, rank: number) {
  const bands = Object.values(player.row("t_RankReward", ActivityType[type])[1]);
  const band = bands.find(({ rankLimit }) => rank <= rankLimit);
  if (!band) return;
  const { reward, titleReward } = band;
  sendMail(player, {
    template: RACE_OVER,
    params: [name, rank],
    reward,
    reason: reasonOf(type, "RankReward"),
  });
  if (titleReward) gainLook(player, AppearanceType.Title, titleReward);
}

/** Under which a race pays. */
export const reasonOf = (
  type: Race["type"],
  what: "BuyGift" | "GetTaskReward" | "GetRoundReward" | "RankReward",
): Reason => (type === "WarriorSpiritRank" ? "WarriorSpirit_RankReward" : `${type}_${what}`);
