/** The events that run for a player. They begin and end here, and the client hears of each exactly once. */
import { isDeepStrictEqual } from "node:util";
import {
  ActivityType,
  DAY,
  dayOf,
  isOpen,
  type Line,
  ModuleId,
  type ModuleName,
  memory,
  type Player,
  scaled,
  startOfDay,
  summed,
} from "#rules";
import { sendMail } from "../Email/rules";
import { keepEarly } from "../Storehouse/rules";
import { calendar } from "./calendar";
import { ALWAYS, type Days, roundOn, type Shown, type TimedEvent, type TypeName } from "./event";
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
  rounds: {} as { [Type in TypeName]?: Round },
  /** The days on which those modules have opened that events are counted from. */
  openings: {} as { [Module in ModuleName]?: number },
}));

/** What is paid for things that are of no use once their event is over, by their codes. */
export const worthLeft = new Map<number, Line>();

const payments = new WeakSet<Line>();

/** What so many things are worth that are of no use any more. */
export function paymentFor(price: Line, count: number) {
  const lines = count > 0 ? scaled([price], count) : [];
  for (const line of lines) payments.add(line);
  return lines;
}

const typesOf = ({ members }: TimedEvent) => Object.keys(members) as TypeName[];
const roundOf = (player: Player, event: TimedEvent) => life(player).rounds[typesOf(event)[0]];
const runningEvents = (player: Player) => calendar.filter((event) => roundOf(player, event));
const eventOf = (player: Player, type: TypeName) =>
  calendar.find((event) => type in event.members && roundOf(player, event));
const rulesOf = (player: Player, type: TypeName) => player.world.book.owned.events[type];

// Questions

/** It runs, and its module is open to the player. */
export function isRunning(player: Player, type: TypeName) {
  const event = eventOf(player, type);
  return event !== undefined && isOpen(player, event.module);
}

/** What the client is told of how to show a type that runs. */
export const shownOf = (player: Player, type: TypeName): Shown => eventOf(player, type)?.members[type] ?? {};

/** The key of a type's rows in tables that hold those of several events. */
export const variantOf = (player: Player, type: TypeName) => Number(shownOf(player, type).moduleId ?? 1);

/** When the event has begun that a type belongs to. */
export function startOf(player: Player, type: TypeName) {
  const event = eventOf(player, type);
  return event && roundOf(player, event)?.start;
}

// What the client is told

export function recordsOf(player: Player) {
  const records = runningEvents(player).flatMap((event) =>
    typesOf(event).map((name): [TypeName, Records["PActivity_Info"]] => {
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
export function tell(player: Player, type: TypeName, fromLogin?: boolean) {
  const data = rulesOf(player, type)?.data?.(player);
  if (data) player.push("Activity_UpdateData", { type: ActivityType[type], fromLogin, ...data });
}

/** All records, then each type's data: what judges by both, such as a red dot, needs them in this order. */
export function tellAll(player: Player) {
  const records = recordsOf(player);
  player.push("Activity_ActivityInfo", { addData: [...records.values()] });
  for (const type of records.keys()) tell(player, type, true);
}

function change(player: Player, deed: () => void) {
  const before = recordsOf(player);
  deed();
  const after = recordsOf(player);
  const news = [...after].filter(([type, record]) => !isDeepStrictEqual(record, before.get(type)));
  const addData = news.flatMap(([type, record]) => (before.has(type) ? [] : record));
  const updateData = news.flatMap(([type, record]) => (before.has(type) ? record : []));
  const delData = [...before].flatMap(([type, record]) => (after.has(type) ? [] : record));
  if (news.length + delData.length > 0)
    player.push("Activity_ActivityInfo", { addData, updateData, delData });
  for (const type of after.keys()) tell(player, type);
}

// Beginning and ending

/** Ends what is over, however long ago, and begins what is due. */
export function followCalendar(player: Player, isNewDay = false) {
  if (player.isFellow) return;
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
export const openings = Object.fromEntries(
  calendar.flatMap(({ when }) =>
    when?.since && when.since in ModuleId
      ? [[when.since, (player: Player) => moduleOpened(player, when.since as ModuleName)]]
      : [],
  ),
);

function moduleOpened(player: Player, module: ModuleName) {
  life(player).openings[module] = dayOf(player.now());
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
  const today = dayOf(player.now()) - dayBefore(player, when.since);
  const first = roundOn(today, when);
  if (first === undefined) return undefined;
  const start = startOfDay(player.now()) - (today - first) * DAY;
  return { start, end: start + when.days * DAY };
}

/** The number of the day before day 1. */
function dayBefore(player: Player, since: Days["since"] = "world") {
  const world = Math.min(dayOf(player.now()), dayOf(player.world.openedAt));
  if (since === "world") return world - 1;
  // Day 0 was a Thursday.
  if (since === "monday") return world - ((world + 3) % 7) - 1;
  return (life(player).openings[since] ?? Number.POSITIVE_INFINITY) - 1;
}

function begin(player: Player, event: TimedEvent, round: Round) {
  const types = typesOf(event);
  player.world.attempt(player, `the beginning of ${types[0]}`, () => {
    life(player).rounds[types[0]] = round;
    for (const type of types) rulesOf(player, type)?.begin?.(player);
  });
}

/** Nobody is sent what can't be used any more. */
const useful = (line: Line) => {
  const price = worthLeft.get(line.code);
  return price ? paymentFor(price, Number(line.amount)) : [line];
};

/** One letter brings all that its parts owe, to a player who could take part; what they can't use yet comes later. */
function end(player: Player, event: TimedEvent) {
  const types = typesOf(event);
  player.world.attempt(player, `the end of ${types[0]}`, () => {
    const owed = isOpen(player, event.module)
      ? types.flatMap((type) => rulesOf(player, type)?.end?.(player) ?? []).flatMap(useful)
      : [];
    const reward = keepEarly(player, summed(owed));
    delete life(player).rounds[types[0]];
    const { name } = event;
    const template = owed.some((line) => payments.has(line)) ? EVENT_SOLD : EVENT_OVER;
    if (reward.length > 0) sendMail(player, { template, title: `${name}结算`, params: [name], reward });
  });
}

/** For testers: begins the event that a type belongs to, in place of those that have types in common with it. */
export function forceBeginning(player: Player, type: TypeName) {
  const event =
    calendar.find((one) => typesOf(one)[0] === type) ?? calendar.find(({ members }) => type in members);
  if (!event) return;
  const start = startOfDay(player.now());
  change(player, () => {
    for (const other of runningEvents(player))
      if (typesOf(other).some((type) => type in event.members)) end(player, other);
    begin(player, event, { start, end: start + (event.when ?? ALWAYS).days * DAY, isForced: true });
  });
}

export function forceEnd(player: Player, type: TypeName) {
  const event = eventOf(player, type);
  if (event) change(player, () => end(player, event));
}
