/** Players buy levels of eight attributes with gold. */
import {
  clamp,
  type FightAttrType,
  type Goal,
  increaseCounter,
  isIntegerWithin,
  moneyAmount,
  type Player,
  pay,
  RecordType,
  refuse,
  storedState,
} from "#rules";
import { priceInBand } from "../../../src/GamePackage/Game/Modules/PlayerRole/Training/trainingPrice";
import { TRAINING_LEVELS, trainingLevelAt } from "../../balance";

/** Levels per request. */
const MAX_AT_ONCE = 3;

/**
 * By attribute id. An attribute without an entry is at level 1.
 */
const levels = storedState("PlayerRole.training", (): Partial<Record<number, number>> => ({}));

export const trainedLevel = (player: Player, id: FightAttrType) => levels(player)[id] ?? 1;

/** Price and gain of training from this level; undefined for the last one. */
export const bandOf = (player: Player, id: FightAttrType, level: number) =>
  player.row("t_Attribute", id).find(({ minLevel, maxLevel }) => minLevel <= level && level <= maxLevel);

/**
 * The highest `maxLevel` is the last level that can still be left, so the final level is one above
 * it.
 */
const lastLevel = (player: Player, id: FightAttrType) =>
  Math.max(...player.row("t_Attribute", id).map(({ maxLevel }) => maxLevel)) + 1;

const hasTrainedAll = (player: Player) =>
  player.rows("t_AttributeUnlock").every(({ att }) => !bandOf(player, att, trainedLevel(player, att)));

/**
 * Players who have trained everything couldn't finish a training task, so it counts as done once they are in the game:
 * days of absence pay nothing.
 */
export const achievable = (player: Player, task: Goal): Goal =>
  task.recordType === RecordType.AttrLevelEx && player.hasSession && hasTrainedAll(player)
    ? { ...task, count: 0 }
    : task;

/**
 * An empty `unlock` means available from the start. hpRecover, with `[hp, 10]`, opens once hp is
 * at level 10.
 */
function isUnlocked(player: Player, id: FightAttrType) {
  const [requiredId, level] = player.row("t_AttributeUnlock", id).unlock;
  return !requiredId || trainedLevel(player, requiredId) >= level;
}

export const trainedAttributes = (player: Player): Records["TrainedAttr"][] =>
  Object.entries(levels(player)).map(([id, level = 1]) => ({ id: Number(id), level }));

/**
 * Adds up the price level by level, because one request can cross into another price band: three
 * levels from 5 are priced at 5, 6 and 7 and end at 8. Nothing is stored until all levels have a
 * band and the payment succeeds.
 */
export function train(player: Player, id: FightAttrType, count: number) {
  if (!isIntegerWithin(count, 1, MAX_AT_ONCE)) refuse("ParamError");
  if (!isUnlocked(player, id)) refuse("Role_AttrNotUnlock");
  const from = trainedLevel(player, id);
  let price = 0n;
  for (let level = from; level < from + count; level++) {
    const band = bandOf(player, id, level) ?? refuse("Role_AttrMaxLevel");
    price += priceInBand(BigInt(band.costGold), band, level);
  }
  pay(player, [moneyAmount("Gold", price)], "Role_AttrLevelUp");
  levels(player)[id] = from + count;
  increaseCounter(player, "AttrLevelEx", count, id);
  return { id, level: from + count };
}

export function setTrainedLevel(player: Player, id: FightAttrType, level: number) {
  levels(player)[id] = clamp(level, 1, lastLevel(player, id));
}

/** Attributes that unlock others come first. */
export function fastForwardTraining(player: Player, chapter: number) {
  // The order matters because `isUnlocked` reads the levels set in earlier rounds: hp must be
  // raised before hpRecover is checked.
  for (const { att } of player.rows("t_AttributeUnlock").toSorted((a, b) => a.sort - b.sort)) {
    const length = lastLevel(player, att) === TRAINING_LEVELS.long ? "long" : "short";
    if (isUnlocked(player, att)) setTrainedLevel(player, att, trainingLevelAt(length, chapter));
  }
}

/**
 * Adds up the gain of each step taken, band by band. In a band from 1 to 10, level 4 counts 3
 * steps, and level 11 or more counts all 10. Level 1 gives nothing, and bands not yet reached are
 * cut off at 0.
 */
export const trainingBonuses = (player: Player) =>
  trainedAttributes(player).map(({ id, level }) => ({
    id,
    value: player
      .row("t_Attribute", id)
      .reduce(
        (sum, { minLevel, maxLevel, gain }) =>
          sum + gain * Math.max(0, Math.min(level, maxLevel + 1) - minLevel),
        0,
      ),
  }));
