/**
 * Arrivals and departures of thieves, and the ends of upgrades. While the owner is offline, they are only calculated
 * when somebody needs the manor, but in the order of their times.
 */
import {
  dayNumber,
  grant,
  HOUR_MS,
  itemAmount,
  lastLogoutAt,
  MINUTE_MS,
  onlineJob,
  type Player,
  power,
  repeatableDice,
  SECOND_MS,
} from "#rules";
import { ManorLogType } from "../../../src/GamePackage/Game/Modules/Manor/sharedWithServer";
import { stealableOf } from "../../../src/GamePackage/Game/Modules/Manor/yields";
import { HERBS, THEFT } from "./gardenBalance";
import {
  addManorLog,
  manorState,
  type Planting,
  rememberEnemy,
  sendManor,
  thiefOf,
  wheelBonus,
} from "./manorState";
import { startManureTimer } from "./supplies";

/** Seconds between a plant's ripening and the arrival of a bot thief; `first` for the very first thief. */
const WAIT = { first: 20, min: 5 * 60, max: 60 * 60 };
/**
 * After the very first bot thief, one ripe plant in `oneIn` attracts another, unless `aDay` have already come that day.
 */
const THIEVES = { oneIn: 4, aDay: 2 };
/**
 * Power of bot thieves relative to the garden owner's. The very first thief is below `sure`, later ones are between
 * `min` and `max`, if there are such bots.
 */
const STRENGTH = { sure: 0.75, min: 0.4, max: 1.05 };
/**
 * Thieves that owners with a ripe plant find when they log in after at least `after` ms offline: always until
 * `surelyDays` days after the manor opened, later with the probability `chance`. The thief has started `begun` seconds
 * before.
 */
const RETURN = { after: 4 * HOUR_MS, begun: 30, surelyDays: 3, chance: 0.6 };

interface Event {
  /** In seconds since 1970. */
  sec: number;
  happen(): void;
}

/** When a bot comes to steal this plant. */
function arrivalAt(player: Player, { sec, number, num, thief }: Planting) {
  if (num > 0 || thief) return undefined;
  const { thieves } = manorState(player);
  if (thieves.all === 0) return sec + WAIT.first;
  const random = repeatableDice(player, `Manor planting ${number}`);
  if (random.next() * THIEVES.oneIn >= 1) return undefined;
  const at = sec + random.int(WAIT.min, WAIT.max);
  const day = dayNumber(at * SECOND_MS);
  const isCrowded = thieves.day > day || (thieves.day === day && thieves.today >= THIEVES.aDay);
  return isCrowded ? undefined : at;
}

function botThiefFor(player: Player, { number }: Planting) {
  const own = Number(power(player));
  const bots = player.realm.players
    .filter(({ isBot }) => isBot)
    .map((bot) => ({ bot, ratio: Number(power(bot)) / own }))
    .toSorted((a, b) => b.ratio - a.ratio);
  const weaker = bots.filter(({ ratio }) => ratio < STRENGTH.sure);
  const equal = bots.filter(({ ratio }) => STRENGTH.min < ratio && ratio < STRENGTH.max);
  const isFirst = manorState(player).thieves.all === 0;
  if (!isFirst && equal.length > 0) return repeatableDice(player, `Manor thief ${number}`).pick(equal).bot;
  return (weaker[0] ?? bots[bots.length - 1]).bot;
}

function sendThief(player: Player, planting: Planting, sec: number) {
  const { thieves } = manorState(player);
  const bot = botThiefFor(player, planting);
  const day = dayNumber(sec * SECOND_MS);
  Object.assign(thieves, {
    all: thieves.all + 1,
    day,
    today: thieves.day === day ? thieves.today + 1 : 1,
  });
  beginTheft(player, planting, bot, sec);
}

/** `cardBonus`: that of the thief's privilege card, in ten-thousandths. */
export function beginTheft(owner: Player, planting: Planting, thief: Player, sec: number, cardBonus = 0) {
  const plant = owner.row("t_ManorPlant", planting.plantId);
  const herbs = stealableOf(plant, wheelBonus(owner) + cardBonus, THEFT);
  planting.thief = { ...thiefOf(thief, sec + 60 * plant.sneak), herbs };
}

const isRunning = ({ thief }: Planting) => thief !== undefined && !thief.banish && !thief.isOver;

/** A bot waits for the result of the owner's fight, however late: the owner may have lost the connection. */
function isUndecided(owner: Player, { thief }: Planting) {
  const isBot = owner.world.player(thief?.playerId ?? 0)?.isBot;
  return isBot && manorState(owner).guard?.battleInfo !== undefined;
}

/** The thief gets away with the herbs. */
function finishTheft(owner: Player, planting: Planting) {
  const { thief } = planting;
  if (!thief) return;
  thief.isOver = true;
  const { guard, beds } = manorState(owner);
  // If the owner is fighting a thief at another bed, that fight goes on.
  if (guard && beds[guard.land] === planting) manorState(owner).guard = undefined;
  const other = owner.world.player(thief.playerId);
  if (!other) return;
  addManorLog(owner, ManorLogType.WasRobbed, [thief.herbs], thief.sec, other);
  rememberEnemy(owner, other);
  if (!other.isBot) returnFromTheft(other, owner, thief.herbs, thief.sec);
}

export function returnFromTheft(thief: Player, owner: Player, herbs: number, sec: number) {
  manorState(thief).theft = undefined;
  if (herbs > 0) grant(thief, [itemAmount(HERBS, herbs)], "DrugManor_StealDrug");
  addManorLog(
    thief,
    herbs > 0 ? ManorLogType.Stole : ManorLogType.WasDrivenOut,
    herbs > 0 ? [herbs] : [],
    sec,
    owner,
  );
  if (thief.hasSession) sendManorAndNews(thief);
}

function endOwnTheft(player: Player) {
  const { theft } = manorState(player);
  if (!theft) return;
  const owner = player.world.player(theft.ownerId);
  if (owner?.isBot) return returnFromTheft(player, owner, theft.isCaught ? 0 : theft.herbs, theft.sec);
  const planting =
    owner &&
    Object.values(manorState(owner).beds).find((one) => isRunning(one) && one.thief?.playerId === player.id);
  if (!planting) {
    manorState(player).theft = undefined;
    return;
  }
  const { guard, beds } = manorState(owner);
  if (guard && beds[guard.land] === planting && guard.until > theft.sec) theft.sec = guard.until;
  else {
    // Other events in the robbed manor are handled when it is next updated.
    finishTheft(owner, planting);
    sendManorAndNews(owner);
  }
}

function nextEvent(player: Player): Event | undefined {
  const state = manorState(player);
  const events: Event[] = [];
  const { upgrade, theft, guard } = state;
  if (upgrade) events.push({ sec: upgrade.sec, happen: () => finishUpgrade(player) });
  if (theft) events.push({ sec: theft.sec, happen: () => endOwnTheft(player) });
  for (const [id, planting] of Object.entries(state.beds)) {
    const isHeld = guard?.land === Number(id);
    const held = isHeld ? guard.until : 0;
    if (planting.thief && isRunning(planting) && !(isHeld && isUndecided(player, planting)))
      events.push({ sec: Math.max(planting.thief.sec, held), happen: () => finishTheft(player, planting) });
    const sec = arrivalAt(player, planting);
    if (sec !== undefined) events.push({ sec, happen: () => sendThief(player, planting, sec) });
  }
  return events.toSorted((a, b) => a.sec - b.sec)[0];
}

export function finishUpgrade(player: Player) {
  const state = manorState(player);
  if (!state.upgrade) return undefined;
  const { id } = state.upgrade;
  state.upgrade = undefined;
  const level = ++state.buildings[id];
  // An upgraded water wheel raises the limit of free manure.
  startManureTimer(player);
  return { id, level };
}

/** Guild members can shorten it. `level` identifies building and level in a request for help. `whole`: total time. */
export function runningBuildingUpgrade(player: Player) {
  const { upgrade, buildings } = manorState(player);
  if (!upgrade) return undefined;
  const level = buildings[upgrade.id];
  const { time } = player.row("t_ManorBuilding", upgrade.id)[level];
  return { level: 10_000 * upgrade.id + level, whole: time * MINUTE_MS, end: upgrade.sec * SECOND_MS };
}

export function shortenBuildingUpgrade(player: Player, time: number) {
  const { upgrade } = manorState(player);
  if (!upgrade) return;
  upgrade.sec -= Math.round(time / SECOND_MS);
  updateManor(player);
  if (manorState(player).upgrade) sendManorAndNews(player);
}

/** The client's clock may be rounded differently, so the player may already see the event. */
const GRACE_SECONDS = 1;

function handleDueEvents(player: Player) {
  let hasChanged = false;
  for (;;) {
    const next = nextEvent(player);
    if (!next || next.sec > player.nowInSeconds() + GRACE_SECONDS) return { hasChanged, next };
    next.happen();
    hasChanged = true;
  }
}

function sendManorAndNews(player: Player) {
  sendManor(player);
  const state = manorState(player);
  if (!state.newsAt || !player.hasSession) return;
  player.push("DrubManor_NewRecordInfo", {});
  if (player.isConnected) state.newsAt = 0;
}

const watch = onlineJob("Manor", updateManor);

export function updateManor(player: Player) {
  if (player.isBot || manorState(player).level === 0) return;
  const { hasChanged, next } = handleDueEvents(player);
  if (hasChanged) sendManorAndNews(player);
  if (next) watch.plan(player, next.sec * SECOND_MS);
}

/** At login. */
export function handleReturn(player: Player) {
  if (manorState(player).level === 0) return;
  // The player knows news from before the last logout: if it came while the connection was lost, the client received it
  // after reconnecting.
  if (manorState(player).newsAt < lastLogoutAt(player)) manorState(player).newsAt = 0;
  handleDueEvents(player);
  const now = player.nowInSeconds();
  const away = player.now() - lastLogoutAt(player);
  const days = dayNumber(player.now()) - dayNumber(manorState(player).since * SECOND_MS);
  const isDue =
    days <= RETURN.surelyDays || repeatableDice(player, `Manor return ${days}`).next() < RETURN.chance;
  const ripe = Object.values(manorState(player).beds).filter(
    ({ sec, num, thief }) => sec <= now - RETURN.begun && !num && !thief,
  );
  const [slowest] = ripe.toSorted((a, b) => b.plantId - a.plantId);
  if (away >= RETURN.after && isDue && slowest) sendThief(player, slowest, now - RETURN.begun);
  sendManorAndNews(player);
  updateManor(player);
}
