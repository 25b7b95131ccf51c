/** What a player's own manor remembers, and how the client is told of it. */
import {
  botPlace,
  chapterOfBot,
  DrugManorStealStatus,
  isOpen,
  itemAmount,
  measure,
  memory,
  ownedAmount,
  type Player,
  shortProfileOf,
} from "#rules";
import { BOTS_PER_REALM, opensAt } from "../../balance";
import { BEDS, Building, bedsAt, buildingLevelAt, EffectKind, HERBS, levelAt } from "./gardenBalance";

type Thief = Records["ManorThiefRecord"];

/** What grows on a bed, or was plucked there. */
export interface Planting {
  plantId: number;
  /** When it is ripe. */
  sec: number;
  /** The manor's how manieth. */
  number: number;
  /** Plucked, and not yet turned into herbs. */
  num: number;
  /** Whoever has robbed it, or is at it; `herbs` is what they take. */
  thief?: Thief & { herbs: number; isOver?: boolean };
}

/** The player's theft in another manor. */
export interface Theft {
  ownerId: number;
  plantId: number;
  sec: number;
  herbs: number;
  /** The computer's fellow will drive them away. */
  isCaught: boolean;
}

/** So many of one's own deeds, and as much news of others. */
const MOST_RECORDS = 15;
const MOST_ENEMIES = 10;

export const manorState = memory("Manor", () => ({
  /** 0 before it is founded. */
  level: 0,
  beds: {} as Record<number, Planting>,
  buildings: { 1: 1, 2: 1, 3: 1 } as Record<number, number>,
  upgrade: undefined as { id: number; sec: number } | undefined,
  theft: undefined as Theft | undefined,
  /** The guard fight under way; it holds the theft until then at the latest. */
  guard: undefined as
    | { land: number; at: number; until: number; battleInfo?: Records["BattleInfo"] }
    | undefined,
  log: [] as Records["ManorLogRecord"][],
  /** Who has stolen here, the last one at the end. */
  enemies: [] as number[],
  /** When something has happened of which the owner doesn't know yet; 0 if they know all. */
  newsAt: 0,
  /** The second of its founding. */
  since: 0,
  plantings: 0,
  /** Thieves whom the computer has sent: all, and those of a day. */
  thieves: { all: 0, day: 0, today: 0 },
  videos: { seeds: 0, manure: 0, allSeeds: 0, allManure: 0 },
  looks: 0,
}));

/**
 * Fellows have theirs from half the way there on, so whoever is strong enough to steal from a player can be paid back. The
 * keener half has one whatever the day, so nobody is without neighbours.
 */
export const hasManor = (player: Player) =>
  player.isBot
    ? botPlace(player) > BOTS_PER_REALM / 2 || chapterOfBot(player) >= opensAt.manor / 2
    : isOpen(player, "Manor") && manorState(player).level > 0;

/** Gardens of fellows have at least so many beds. */
const FEWEST_LEVELS = 4;

/** 0 without a manor. */
export function manorLevel(player: Player) {
  if (!hasManor(player)) return 0;
  return player.isBot ? Math.max(FEWEST_LEVELS, levelAt(chapterOfBot(player))) : manorState(player).level;
}

export const buildingLevel = (player: Player, id: Building) =>
  player.isBot ? buildingLevelAt(chapterOfBot(player)) : manorState(player).buildings[id];

/** What the effects of one kind add up to; for attributes, by their id. */
export function effectOf(player: Player, building: Building, kind: EffectKind, attribute?: number) {
  const { type } = player.row("t_ManorBuilding", building)[buildingLevel(player, building)];
  return type
    .map((id) => player.row("t_ManorBuildingEffect", id))
    .filter((effect) => effect.type === kind)
    .reduce(
      (sum, { effect1, effect2 }) => sum + effect1 + (effect2.find(({ id }) => id === attribute)?.value ?? 0),
      0,
    );
}

/** What the water wheel adds to a plant, whoever takes it. */
export const wheelBonus = (owner: Player) => effectOf(owner, Building.Wheel, EffectKind.Harvest);
/** What a player's card adds, in their own manor and in others. */
export const cardBonus = (player: Player) => measure(player, "StealDrugGain");

export const bedCount = (player: Player) =>
  Math.min(BEDS.length, bedsAt(manorState(player).level) + measure(player, "PreUnlockLand"));

// What the client is told

/** `num` of a bed that nobody has plucked is left out, like all that is 0. */
export function landOf(player: Player, id: number): Records["ManorLandRecord"] {
  const { beds, guard } = manorState(player);
  const planting = beds[id];
  if (!planting) return { id };
  const { plantId, sec, num, thief } = planting;
  // Whoever has left the fight finds the thief still there.
  const isHeld = thief && guard?.land === id && guard.until > thief.sec;
  const playerInfo = isHeld ? { ...thief, sec: guard.until } : thief;
  return { id, plantId, sec, num: num || undefined, playerInfo };
}

export const landsOf = (player: Player) =>
  Array.from({ length: bedCount(player) }, (_, i) => landOf(player, i + 1));

export const buildingsOf = (player: Player) =>
  [Building.Wheel, Building.Scarecrow, Building.Stakes].map((id) => ({
    id,
    level: buildingLevel(player, id),
  }));

export const herbsOf = (player: Player) => Number(ownedAmount(player, itemAmount(HERBS)));

export function infoOf(player: Player): Records["ManorInfo"] {
  const { theft, log } = manorState(player);
  return {
    land: landsOf(player),
    building: buildingsOf(player),
    stealPlantId: theft?.plantId,
    stealSec: theft?.sec,
    record: log,
    drugNum: herbsOf(player),
  };
}

export function manorRecord(player: Player): Records["DrugManorRecord"] {
  const { level, upgrade, videos } = manorState(player);
  return {
    level,
    upId: upgrade?.id,
    sec: upgrade?.sec,
    seedAd: videos.seeds,
    seedNum: videos.allSeeds,
    manureAd: videos.manure,
    manureNum: videos.allManure,
  };
}

export const tellManor = (player: Player) =>
  player.push("DrugManor_SyncMyManorInfo", { drugManor: manorRecord(player), info: infoOf(player) });

// The log

export enum ManorLogType {
  Harvest = 1,
  Sowing = 2,
  Manure = 3,
  Stolen = 4,
  WasDrivenAway = 5,
  DroveAway = 6,
  WasRobbed = 7,
}

const shownOf = (other: Player) => {
  const { playerId, serverId, name, head, useAppearance } = shortProfileOf(other);
  return { playerId, serverId, name, head, useAppearance };
};

const isNews = (id: ManorLogType) => id >= ManorLogType.Stolen;

/** Writes down what has happened. What is about somebody else is news, which no work of one's own displaces. */
export function addManorLog(player: Player, id: ManorLogType, params: number[], sec: number, other?: Player) {
  if (player.isBot) return;
  const { log } = manorState(player);
  log.unshift({ id, params, sec, ...(other && shownOf(other)) });
  const alike = log.filter((entry) => isNews(entry.id) === isNews(id));
  if (alike.length > MOST_RECORDS) log.splice(log.indexOf(alike[MOST_RECORDS]), 1);
  if (isNews(id)) manorState(player).newsAt = player.now();
}

export function rememberEnemy(player: Player, { id }: Player) {
  const state = manorState(player);
  state.enemies = [...state.enemies.filter((enemy) => enemy !== id), id].slice(-MOST_ENEMIES);
}

export function thiefOf(thief: Player, sec: number): Thief {
  const { playerId, name, head, grade, useAppearance } = shortProfileOf(thief);
  return { playerId, name, head, grade, useAppearance, sec };
}

/** What a manor has for a thief: the best that one of its beds offers. */
export function statusOf(lands: readonly Records["ManorLandRecord"][], player: Player) {
  const { Wasteland, Stealing, Waiting, CanSteal } = DrugManorStealStatus;
  const now = player.nowInSeconds();
  const free = lands.filter(({ plantId, num, playerInfo }) => plantId && !num && !playerInfo);
  const ripe = free.filter(({ sec = 0 }) => sec <= now).map(({ plantId = 0 }) => plantId);
  if (ripe.length > 0) return { status: CanSteal, plantId: Math.max(...ripe) };
  const own = lands.find(({ playerInfo }) => playerInfo?.playerId === player.id && playerInfo.sec > now);
  if (own) return { status: Stealing, sec: own.playerInfo?.sec, plantId: own.plantId };
  const [next] = free.toSorted((a, b) => (a.sec ?? 0) - (b.sec ?? 0));
  return next ? { status: Waiting, sec: next.sec, plantId: next.plantId } : { status: Wasteland };
}
