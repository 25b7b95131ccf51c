/** The gardens of bots, of which only thefts are stored, and the lists of manors to steal from. */
import {
  chapterOfBotAt,
  measure,
  type Player,
  pickInRotation,
  pickRealPlayers,
  RelationshipType,
  refuse,
  repeatableDice,
  SECOND_MS,
  shortProfileOf,
  storedState,
} from "#rules";
import { listOf, playersOf } from "../Friend/friendLists";
import { bedsAt, PLANTS } from "./gardenBalance";
import { buildingsOf, hasManor, herbsOf, landsOf, manorLevel, manorState, statusOf } from "./manorState";
import { updateManor } from "./theftsAndUpgrades";

type Land = Records["ManorLandRecord"];

/** Shares of the cycle: up to `empty` nothing grows, from `ripe` on the plant is ripe. */
const GROWTH_CYCLE = { empty: 0.04, ripe: 0.85 };
const LISTED = 12;

/**
 * Thieves in a bot's garden, by bed. Each counts until the theft is over and the bed's next growth cycle has begun.
 */
const raids = storedState(
  "Manor.raids",
  (): Record<number, { round: number; thief: Records["ManorThiefRecord"] }> => ({}),
);

function growthCycleOf(bot: Player, id: number) {
  const random = repeatableDice(bot, `Manor bed ${id}`);
  const plant = random.pick(PLANTS, ({ id: kind }) => 4 - kind);
  const length = (60 * plant.time) / (GROWTH_CYCLE.ripe - GROWTH_CYCLE.empty);
  const shift = random.next() * length;
  const at = (bot.nowInSeconds() + shift) / length;
  const round = Math.floor(at);
  const ripeAt = (cycle: number) => Math.round((cycle + GROWTH_CYCLE.ripe) * length - shift);
  return { plant, round, share: at - round, ripeAt };
}

function botBed(bot: Player, id: number): Land {
  const { plant, round, share, ripeAt } = growthCycleOf(bot, id);
  const raid = raids(bot)[id];
  // A plant that is being stolen stays until the theft ends, even if its growth cycle is over.
  const shown = raid?.thief.sec > bot.nowInSeconds() ? raid.round : round;
  if (shown === round && share < GROWTH_CYCLE.empty) return { id };
  return {
    id,
    plantId: plant.id,
    sec: ripeAt(shown),
    playerInfo: raid?.round === shown ? raid.thief : undefined,
  };
}

const botBeds = (bot: Player) => {
  return Array.from({ length: bedsAt(manorLevel(bot)) }, (_, i) => botBed(bot, i + 1));
};

export function raid(bot: Player, id: number, thief: Records["ManorThiefRecord"]) {
  raids(bot)[id] = { round: growthCycleOf(bot, id).round, thief };
}

export function visitorView(owner: Player): Records["ManorInfo"] {
  if (!hasManor(owner)) return refuse("DrugManor_NotFindDrugManor");
  if (owner.isBot) {
    const land = botBeds(owner);
    const drugNum = 20 * land.length + (Math.floor(owner.now() / (600 * SECOND_MS)) % 40) * land.length;
    return { land, building: buildingsOf(owner), drugNum };
  }
  updateManor(owner);
  return { land: landsOf(owner), building: buildingsOf(owner), drugNum: herbsOf(owner) };
}

const entryOf = (player: Player, other: Player): Records["ManorStealEntry"] => {
  const { playerId, name, head, useAppearance, serverId, grade } = shortProfileOf(other);
  const lands = visitorView(other).land ?? [];
  return { playerId, name, head, useAppearance, serverId, grade, ...statusOf(lands, player) };
};

/** Prefers active players' manors. Each refresh lists the next ones, if there are enough. */
export function nearbyOf(player: Player) {
  const own = measure(player, "ChapterPass");
  const others = player.world.read(() =>
    player.realm.players.filter((other) => other !== player && hasManor(other)),
  );
  const distance = (bot: Player) => Math.abs(chapterOfBotAt(bot, player.now()) - own);
  const bots = others.filter(({ isBot }) => isBot).sort((a, b) => distance(a) - distance(b));
  const { looks } = manorState(player);
  const real = pickRealPlayers(others, LISTED / 2, looks);
  return [...real, ...pickInRotation(bots, LISTED - real.length, looks)].map((other) =>
    entryOf(player, other),
  );
}

export const friendsOf = (player: Player) =>
  playersOf(player, listOf(player, RelationshipType.Friend))
    .filter(hasManor)
    .map((friend) => entryOf(player, friend));

export const enemiesOf = (player: Player) =>
  manorState(player).enemies.flatMap((id) => {
    const enemy = player.world.player(id);
    return enemy && hasManor(enemy) ? entryOf(player, enemy) : [];
  });
