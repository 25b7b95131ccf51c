/** The events that run for a player. They begin and end here, and the client hears of each exactly once. */
import { isDeepStrictEqual } from "node:util";
import {
  ActivityType,
  DAY_MS,
  dayNumber,
  isOpen,
  ModuleId,
  type ModuleName,
  memory,
  mergeAmounts,
  multiplyAmounts,
  type Player,
  type ResourceAmount,
  startOfDay,
} from "#rules";
import { sendMail } from "../Email/rules";
import { keepUnusableRewards } from "../Storehouse/rules";
import { calendar } from "./calendar";
import {
  type ActivityTypeName,
  ALWAYS,
  type DisplayOptions,
  type EventSchedule,
  roundStartDay,
  type TimedEvent,
} from "./event";
import { EVENT_OVER, EVENT_SOLD } from "./rows/t_Mail";

/** One time that an event runs, in milliseconds. */
interface Round {
  start: number;
  end: number;
  /** A tester has begun it, whatever the calendar says. */
  isForced?: boolean;
}

const life = memory("Activity", () => ({
  /** By the first type of each event. */
  rounds: {} as { [Type in ActivityTypeName]?: Round },
  /** The days on which those modules have opened that events are counted from. */
  openings: {} as { [Module in ModuleName]?: number },
}));

/** What is paid for things that are of no use once their event is over, by their codes. */
export const refundPrices = new Map<number, ResourceAmount>();

const payments = new WeakSet<ResourceAmount>();

/** What so many things are worth that are of no use any more. */
export function refundFor(price: ResourceAmount, count: number) {
  const lines = count > 0 ? multiplyAmounts([price], count) : [];
  for (const line of lines) payments.add(line);
  return lines;
}

const typesOf = ({ members }: TimedEvent) => Object.keys(members) as ActivityTypeName[];
const roundOf = (player: Player, event: TimedEvent) => life(player).rounds[typesOf(event)[0]];
const runningEvents = (player: Player) => calendar.filter((event) => roundOf(player, event));
const eventOf = (player: Player, type: ActivityTypeName) =>
  calendar.find((event) => type in event.members && roundOf(player, event));
const rulesOf = (player: Player, type: ActivityTypeName) => player.world.rules.exclusiveHooks.events[type];

// Questions

/** It runs, and its module is open to the player. */
export function isRunning(player: Player, type: ActivityTypeName) {
  const event = eventOf(player, type);
  return event !== undefined && isOpen(player, event.module);
}

/** What the client is told of how to show a type that runs. */
export const displayOptionsOf = (player: Player, type: ActivityTypeName): DisplayOptions =>
  eventOf(player, type)?.members[type] ?? {};

/** The key of a type's rows in tables that hold those of several events. */
export const variantOf = (player: Player, type: ActivityTypeName) =>
  Number(displayOptionsOf(player, type).moduleId ?? 1);

/** When the event has begun that a type belongs to. */
export function eventStart(player: Player, type: ActivityTypeName) {
  const event = eventOf(player, type);
  return event && roundOf(player, event)?.start;
}

// What the client is told

export function activityRecords(player: Player) {
  const records = runningEvents(player).flatMap((event) =>
    typesOf(event).map((name): [ActivityTypeName, Records["PActivity_Info"]] => {
      const { start: realStartMs, end: realEndMs } = roundOf(player, event)!;
      const [id, module] = [ActivityType[name], event.module];
      const moduleOpen = typeof module === "string" ? ModuleId[module].id : module;
      const showContent = JSON.stringify({ moduleOpen, ...event.members[name] });
      return [name, { id, type: id, name: event.name, realStartMs, realEndMs, showContent }];
    }),
  );
  return new Map(records);
}

/** Tells anew what a type keeps. */
export function tellActivityData(player: Player, type: ActivityTypeName, fromLogin?: boolean) {
  const data = rulesOf(player, type)?.data?.(player);
  if (data) player.push("Activity_UpdateData", { type: ActivityType[type], fromLogin, ...data });
}

/** All records, then each type's data: what judges by both, such as a red dot, needs them in this order. */
export function tellAllActivities(player: Player) {
  const records = activityRecords(player);
  player.push("Activity_ActivityInfo", { addData: [...records.values()] });
  for (const type of records.keys()) tellActivityData(player, type, true);
}

function change(player: Player, callback: () => void) {
  const before = activityRecords(player);
  callback();
  const after = activityRecords(player);
  const news = [...after].filter(([type, record]) => !isDeepStrictEqual(record, before.get(type)));
  const addData = news.flatMap(([type, record]) => (before.has(type) ? [] : record));
  const updateData = news.flatMap(([type, record]) => (before.has(type) ? record : []));
  const delData = [...before].flatMap(([type, record]) => (after.has(type) ? [] : record));
  if (news.length + delData.length > 0)
    player.push("Activity_ActivityInfo", { addData, updateData, delData });
  for (const type of after.keys()) tellActivityData(player, type);
}

// Beginning and ending

/** Ends what is over, however long ago, and begins what is due. */
export function followCalendar(player: Player, isNewDay = false) {
  if (player.isBot) return;
  change(player, () => {
    // What ends makes room for what begins: both may have types in common.
    for (const event of runningEvents(player)) if (isOver(player, event)) end(player, event);
    for (const event of calendar) {
      const round = roundToday(player, event);
      if (!roundOf(player, event)) round && begin(player, event, round);
      else if (isNewDay) for (const type of typesOf(event)) rulesOf(player, type)?.newDay?.(player);
    }
  });
}

/** The events that are counted from a module's opening, by that module. */
export const moduleOpenings = Object.fromEntries(
  calendar.flatMap(({ when }) =>
    when?.since && when.since in ModuleId
      ? [[when.since, (player: Player) => moduleOpened(player, when.since as ModuleName)]]
      : [],
  ),
);

function moduleOpened(player: Player, module: ModuleName) {
  life(player).openings[module] = dayNumber(player.now());
  followCalendar(player);
}

function isOver(player: Player, event: TimedEvent) {
  const { start, end, isForced } = roundOf(player, event)!;
  if (isForced) return end <= player.now() || isDone(player, event);
  return start !== roundToday(player, event)?.start;
}

/** Nothing of it is left for the player. */
const isDone = (player: Player, event: TimedEvent) =>
  typesOf(event).some((type) => rulesOf(player, type)?.isDone?.(player));

function roundToday(player: Player, event: TimedEvent): Round | undefined {
  if (isDone(player, event)) return undefined;
  const { when = ALWAYS } = event;
  const today = dayNumber(player.now()) - dayBefore(player, when.since);
  const first = roundStartDay(today, when);
  if (first === undefined) return undefined;
  const start = startOfDay(player.now()) - (today - first) * DAY_MS;
  return { start, end: start + when.days * DAY_MS };
}

/** The number of the day before day 1. */
function dayBefore(player: Player, since: EventSchedule["since"] = "world") {
  const world = Math.min(dayNumber(player.now()), dayNumber(player.world.openedAt));
  if (since === "world") return world - 1;
  // Day 0 was a Thursday.
  if (since === "monday") return world - ((world + 3) % 7) - 1;
  return (life(player).openings[since] ?? Number.POSITIVE_INFINITY) - 1;
}

function begin(player: Player, event: TimedEvent, round: Round) {
  const types = typesOf(event);
  player.world.tryOrLog(player, `the beginning of ${types[0]}`, () => {
    life(player).rounds[types[0]] = round;
    for (const type of types) rulesOf(player, type)?.begin?.(player);
  });
}

/** Nobody is sent what can't be used any more. */
const useful = (line: ResourceAmount) => {
  const price = refundPrices.get(line.code);
  return price ? refundFor(price, Number(line.amount)) : [line];
};

/** One letter brings all that its parts owe, to a player who could take part; what they can't use yet comes later. */
function end(player: Player, event: TimedEvent) {
  const types = typesOf(event);
  player.world.tryOrLog(player, `the end of ${types[0]}`, () => {
    const owed = isOpen(player, event.module)
      ? types.flatMap((type) => rulesOf(player, type)?.end?.(player) ?? []).flatMap(useful)
      : [];
    const reward = keepUnusableRewards(player, mergeAmounts(owed));
    delete life(player).rounds[types[0]];
    const { name } = event;
    const template = owed.some((line) => payments.has(line)) ? EVENT_SOLD : EVENT_OVER;
    if (reward.length > 0) sendMail(player, { template, title: `${name}结算`, params: [name], reward });
  });
}

/** For testers: begins the event that a type belongs to, in place of those that have types in common with it. */
export function forceBeginning(player: Player, type: ActivityTypeName) {
  const event =
    calendar.find((one) => typesOf(one)[0] === type) ?? calendar.find(({ members }) => type in members);
  if (!event) return;
  const start = startOfDay(player.now());
  change(player, () => {
    for (const other of runningEvents(player))
      if (typesOf(other).some((type) => type in event.members)) end(player, other);
    begin(player, event, { start, end: start + (event.when ?? ALWAYS).days * DAY_MS, isForced: true });
  });
}

export function forceEnd(player: Player, type: ActivityTypeName) {
  const event = eventOf(player, type);
  if (event) change(player, () => end(player, event));
}
