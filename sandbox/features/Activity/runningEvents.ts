/** Each player has their own events. The client is told every change exactly once. */
import { isDeepStrictEqual } from "node:util";
import {
  ActivityType,
  DAY_MS,
  dayNumber,
  isOpen,
  ModuleId,
  type ModuleName,
  mergeAmounts,
  multiplyAmounts,
  type Player,
  partition,
  type ResourceAmount,
  rulesOf,
  startOfDay,
  storedState,
} from "#rules";
import { sendMail } from "../Email/rules";
import { keepUnusableRewards } from "../HeldRewards/rules";
import { calendar } from "./calendar";
import {
  type ActivityTypeName,
  ALWAYS,
  type DisplayOptions,
  type EventSchedule,
  runOn,
  type TimedEvent,
} from "./event";
import { EVENT_OVER, EVENT_SOLD } from "./rows/t_Mail";

/** One run of an event. In ms. */
interface Round {
  start: number;
  end: number;
  /** Started by a tester, independent of the calendar. */
  isForced?: boolean;
}

const eventState = storedState("Activity", () => ({
  /** By the first activity type of the event. */
  rounds: {} as { [Type in ActivityTypeName]?: Round },
  /** Day numbers on which the player unlocked modules, for events whose days are counted from then. */
  openings: {} as { [Module in ModuleName]?: number },
}));

/** For items that are useless after their event, by item code. */
export const refundPrices = new Map<number, ResourceAmount>();

const typesOf = ({ members }: TimedEvent) => Object.keys(members) as ActivityTypeName[];
const roundOf = (player: Player, event: TimedEvent) => eventState(player).rounds[typesOf(event)[0]];
const runningEvents = (player: Player) => calendar.filter((event) => roundOf(player, event));
const eventOf = (player: Player, type: ActivityTypeName) =>
  calendar.find((event) => type in event.members && roundOf(player, event));
const lifecycleOf = (player: Player, type: ActivityTypeName) => rulesOf(player).exclusiveHooks.events[type];

// Queries

export function isRunning(player: Player, type: ActivityTypeName) {
  const event = eventOf(player, type);
  return event !== undefined && isOpen(player, event.module);
}

export const displayOptionsOf = (player: Player, type: ActivityTypeName): DisplayOptions =>
  eventOf(player, type)?.members[type] ?? {};

/** Key of the activity type's rows in tables that several events share. */
export const variantOf = (player: Player, type: ActivityTypeName) =>
  Number(displayOptionsOf(player, type).moduleId ?? 1);

/** Unlike `isRunning`, also for players who haven't unlocked the event's module. */
export function eventStart(player: Player, type: ActivityTypeName) {
  const event = eventOf(player, type);
  return event && roundOf(player, event)?.start;
}

// Messages to the client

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

export function sendActivityData(player: Player, type: ActivityTypeName, fromLogin?: boolean) {
  const data = lifecycleOf(player, type)?.data?.(player);
  if (data) player.push("Activity_UpdateData", { type: ActivityType[type], fromLogin, ...data });
}

/** The client's red dots need the records before the data. */
export function sendAllActivities(player: Player) {
  const records = activityRecords(player);
  player.push("Activity_ActivityInfo", { addData: [...records.values()] });
  for (const type of records.keys()) sendActivityData(player, type, true);
}

function runAndSendChanges(player: Player, callback: () => void) {
  if (!player.hasSession) return callback();
  const before = activityRecords(player);
  callback();
  const after = activityRecords(player);
  const changed = [...after].filter(([type, record]) => !isDeepStrictEqual(record, before.get(type)));
  const addData = changed.flatMap(([type, record]) => (before.has(type) ? [] : record));
  const updateData = changed.flatMap(([type, record]) => (before.has(type) ? record : []));
  const delData = [...before].flatMap(([type, record]) => (after.has(type) ? [] : record));
  if (changed.length + delData.length > 0)
    player.push("Activity_ActivityInfo", { addData, updateData, delData });
  for (const type of after.keys()) sendActivityData(player, type);
}

// Start and end

/** Called only once after an absence of several days. */
export function followCalendar(player: Player, isNewDay = false) {
  if (player.isBot) return;
  runAndSendChanges(player, () => {
    for (const event of runningEvents(player)) if (isOver(player, event)) end(player, event);
    for (const event of calendar) {
      const round = roundToday(player, event);
      if (!roundOf(player, event)) round && begin(player, event, round);
      else if (isNewDay) for (const type of typesOf(event)) lifecycleOf(player, type)?.newDay?.(player);
    }
  });
}

/** By module name. They start the events whose days are counted from the day on which the player unlocks it. */
export const moduleOpenings = Object.fromEntries(
  calendar.flatMap(({ when }) =>
    when?.since && when.since in ModuleId
      ? [[when.since, (player: Player) => moduleOpened(player, when.since as ModuleName)]]
      : [],
  ),
);

function moduleOpened(player: Player, module: ModuleName) {
  eventState(player).openings[module] = dayNumber(player.now());
  followCalendar(player);
}

/** An event that runs while an update changes the calendar lasts as long as announced. */
function isOver(player: Player, event: TimedEvent) {
  const { start, end, isForced } = roundOf(player, event)!;
  if (isDone(player, event)) return true;
  return end <= player.now() && (isForced || start !== roundToday(player, event)?.start);
}

const isDone = (player: Player, event: TimedEvent) =>
  typesOf(event).some((type) => lifecycleOf(player, type)?.isDone?.(player));

function roundToday(player: Player, event: TimedEvent): Round | undefined {
  if (isDone(player, event)) return undefined;
  const { when = ALWAYS } = event;
  const today = dayNumber(player.now()) - dayBefore(player, when.since);
  const run = runOn(today, when);
  if (!run) return undefined;
  const start = startOfDay(player.now()) - (today - run.first) * DAY_MS;
  return { start, end: start + run.days * DAY_MS };
}

/** Number of the day before day 1 of an event's schedule. */
function dayBefore(player: Player, since: EventSchedule["since"] = "world") {
  const world = Math.min(dayNumber(player.now()), dayNumber(player.world.openedAt));
  if (since === "world") return world - 1;
  // Day number 0 (1 January 1970) was a Thursday.
  if (since === "monday") return world - ((world + 3) % 7) - 1;
  return (eventState(player).openings[since] ?? Number.POSITIVE_INFINITY) - 1;
}

function begin(player: Player, event: TimedEvent, round: Round) {
  const types = typesOf(event);
  player.world.tryOrLog(player, `starting the event ${types[0]}`, () => {
    eventState(player).rounds[types[0]] = round;
    for (const type of types) lifecycleOf(player, type)?.begin?.(player);
  });
}

/** One mail brings the unclaimed rewards and the refunds of all the event's activity types. */
function end(player: Player, event: TimedEvent) {
  const types = typesOf(event);
  player.world.tryOrLog(player, `ending the event ${types[0]}`, () => {
    const settle = (hook: "end" | "refund") =>
      isOpen(player, event.module)
        ? types.flatMap((type) => lifecycleOf(player, type)?.[hook]?.(player) ?? [])
        : [];
    const [useless, unclaimed] = partition(settle("end"), ({ code }) => refundPrices.has(code));
    const refunds = [...settle("refund"), ...withoutUseless(useless)];
    const reward = keepUnusableRewards(player, mergeAmounts([...unclaimed, ...refunds]));
    delete eventState(player).rounds[types[0]];
    const { name } = event;
    const template = refunds.length > 0 ? EVENT_SOLD : EVENT_OVER;
    if (reward.length > 0) sendMail(player, { template, title: `${name}结算`, params: [name], reward });
  });
}

/** After an event: what is useless without it is replaced by its price. */
export const withoutUseless = (rewards: readonly ResourceAmount[]) =>
  rewards.flatMap((reward) => {
    const price = refundPrices.get(reward.code);
    return price ? multiplyAmounts([price], Number(reward.amount)) : [reward];
  });

/** For testers. */
export function forceBeginning(player: Player, type: ActivityTypeName) {
  const event =
    calendar.find((one) => typesOf(one)[0] === type) ?? calendar.find(({ members }) => type in members);
  if (!event) return;
  const start = startOfDay(player.now());
  runAndSendChanges(player, () => {
    for (const other of runningEvents(player))
      if (typesOf(other).some((type) => type in event.members)) end(player, other);
    begin(player, event, { start, end: start + (event.when ?? ALWAYS).days * DAY_MS, isForced: true });
  });
}

export function forceEnd(player: Player, type: ActivityTypeName) {
  const event = eventOf(player, type);
  if (event) runAndSendChanges(player, () => end(player, event));
}
