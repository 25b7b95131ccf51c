/** Bots' manors aren't stored here: their levels follow from the bots' chapters. */
import {
  botPlace,
  chapterOfBot,
  DrugManorStealStatus,
  isOpen,
  itemAmount,
  measure,
  ownedAmount,
  type Player,
  shortProfileOf,
  storedState,
} from "#rules";
import { isNews, type ManorLogType } from "../../../src/GamePackage/Game/Modules/Manor/sharedWithServer";
import { BOTS_PER_REALM, opensAt } from "../../balance";
import { BEDS, Building, bedsAt, buildingLevelAt, EffectKind, HERBS, levelAt } from "./gardenBalance";

type Thief = Records["ManorThiefRecord"];

export interface Planting {
  plantId: number;
  /** When the plant is ripe, in seconds since 1970. */
  sec: number;
  /** Serial number among all of the manor's plantings. */
  number: number;
  /** Harvested, but not yet exchanged for herbs; 0 before the harvest. */
  num: number;
  /** Has come to steal from this plant, successfully or not. `herbs`: the amount that a success brings. */
  thief?: Thief & { herbs: number; isOver?: boolean };
}

export interface Theft {
  ownerId: number;
  plantId: number;
  sec: number;
  herbs: number;
  /** The owner, a bot, will drive the player away. */
  isCaught: boolean;
}

/** For news and the player's own work separately, so that neither pushes out the other. */
const MAX_LOG_ENTRIES = 15;
const MAX_ENEMIES = 10;

export const manorState = storedState("Manor", () => ({
  /** 0 until the manor opens. */
  level: 0,
  beds: {} as Record<number, Planting>,
  buildings: { 1: 1, 2: 1, 3: 1 } as Record<number, number>,
  upgrade: undefined as { id: number; sec: number } | undefined,
  theft: undefined as Theft | undefined,
  /** The owner's fight with a thief. While it is stored here, the theft doesn't end before `until`. */
  guard: undefined as
    | { land: number; at: number; until: number; battleInfo?: Records["BattleInfo"] }
    | undefined,
  log: [] as Records["ManorLogRecord"][],
  /** Players who have stolen from this manor, the latest last. */
  enemies: [] as number[],
  /** When the latest news that the owner hasn't been told yet was logged, in ms since 1970; 0 if there is none. */
  newsAt: 0,
  /** When the manor opened, in seconds since 1970. */
  since: 0,
  plantings: 0,
  /** Bots so far: their total number, the last `day` with one, and their number on that day. */
  thieves: { all: 0, day: 0, today: 0 },
  videos: { seeds: 0, manure: 0, allSeeds: 0, allManure: 0 },
  looks: 0,
}));

/** The stronger half of the bots always have one, so that there is always a garden to steal from. */
export const hasManor = (player: Player) =>
  player.isBot
    ? botPlace(player) > BOTS_PER_REALM / 2 || chapterOfBot(player) >= opensAt.manor / 2
    : isOpen(player, "Manor") && manorState(player).level > 0;

/** Enough for four beds. */
const MIN_BOT_LEVEL = 4;

export function manorLevel(player: Player) {
  if (!hasManor(player)) return 0;
  return player.isBot ? Math.max(MIN_BOT_LEVEL, levelAt(chapterOfBot(player))) : manorState(player).level;
}

export const buildingLevel = (player: Player, id: Building) =>
  player.isBot ? buildingLevelAt(chapterOfBot(player)) : manorState(player).buildings[id];

/** In ten-thousandths, except for `EffectKind.Number`. */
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

/** On harvests, and on what thieves take. */
export const wheelBonus = (owner: Player) => effectOf(owner, Building.Wheel, EffectKind.Harvest);
/** Of the privilege card, on harvests and thefts. */
export const cardBonus = (player: Player) => measure(player, "StealDrugGain");

export const bedCount = (player: Player) =>
  Math.min(BEDS.length, bedsAt(manorState(player).level) + measure(player, "PreUnlockLand"));

// Records for the client

export function landOf(player: Player, id: number): Records["ManorLandRecord"] {
  const { beds, guard } = manorState(player);
  const planting = beds[id];
  if (!planting) return { id };
  const { plantId, sec, num, thief } = planting;
  // Even if the owner has left the fight.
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

export const sendManor = (player: Player) =>
  player.push("DrugManor_SyncMyManorInfo", { drugManor: manorRecord(player), info: infoOf(player) });

// Log and thieves

const shownOf = (other: Player) => {
  const { playerId, serverId, name, head, useAppearance } = shortProfileOf(other);
  return { playerId, serverId, name, head, useAppearance };
};

export function addManorLog(player: Player, id: ManorLogType, params: number[], sec: number, other?: Player) {
  if (player.isBot) return;
  const { log } = manorState(player);
  log.unshift({ id, params, sec, ...(other && shownOf(other)) });
  const alike = log.filter((entry) => isNews(entry) === isNews({ id }));
  if (alike.length > MAX_LOG_ENTRIES) log.splice(log.indexOf(alike[MAX_LOG_ENTRIES]), 1);
  if (isNews({ id })) manorState(player).newsAt = player.now();
}

export function rememberEnemy(player: Player, { id }: Player) {
  const state = manorState(player);
  state.enemies = [...state.enemies.filter((enemy) => enemy !== id), id].slice(-MAX_ENEMIES);
}

export function thiefOf(thief: Player, sec: number): Thief {
  const { playerId, name, head, grade, useAppearance } = shortProfileOf(thief);
  return { playerId, name, head, grade, useAppearance, sec };
}

/** For a player who wants to steal. */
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
