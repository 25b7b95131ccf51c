/*
 * Lets the owner of a manor fight a thief at a bed. `beginGuard` checks the thief, builds the duel
 * and stores it as `guard` in the manor state; `endGuard` takes the reported result, clears
 * `guard` and, after a believable win, banishes the thief. While `guard` is set, it also delays
 * the end of that theft, so both methods call `updateManor` only after changing it. Buildings
 * strengthen both sides: the scarecrow the owner, the stakes the thief.
 */
import { FightAttrType, isStaleReport, type Player, power, refuse } from "#rules";
import { ManorLogType } from "../../../src/GamePackage/Game/Modules/Manor/sharedWithServer";
import { duelOf, maxDamageShare, type Side, sideOf } from "../Battle/duels";
import { checkPlausible } from "../Battle/ongoingFights";
import { explainLateReport } from "../Battle/unreadDuelResults";
import { Building, EffectKind } from "./gardenBalance";
import { addManorLog, effectOf, manorState, type Planting } from "./manorState";
import { returnFromTheft, updateManor } from "./theftsAndUpgrades";

/**
 * Seconds. A win that is reported sooner than `shortest` doesn't count. The fight keeps a thief who is a player for at
 * most `longest`; a bot waits for the result.
 */
const FIGHT = { shortest: 5, longest: 180 };
const HUNDRED_PERCENT = 10_000;
const { attackPercent, hpPercent, finalAttack, finalHp } = FightAttrType;

/**
 * The effect is in ten-thousandths: 1500 gives a factor of 1.15.
 */
const buildingFactor = (player: Player, building: Building, id: FightAttrType) =>
  1 + effectOf(player, building, EffectKind.Attribute, id) / HUNDRED_PERCENT;

/**
 * Applies the building's percentages straight to the final attack and health, as those are already
 * worked out. The result is a copy, and a missing attribute counts as 0.
 */
function sideWith(player: Player, building: Building): Side {
  const side = sideOf(player);
  const raised = ([id, by]: [FightAttrType, FightAttrType]) => {
    const value = Number(side.attrs[id]?.value ?? 0) * buildingFactor(player, building, by);
    return [id, { id, value: `${BigInt(Math.round(value))}` }];
  };
  const pairs: [FightAttrType, FightAttrType][] = [
    [finalAttack, attackPercent],
    [finalHp, hpPercent],
  ];
  return { ...side, attrs: { ...side.attrs, ...Object.fromEntries(pairs.map(raised)) } };
}

/**
 * Only the attack bonus goes into this estimate; the health bonus is left out.
 */
const powerWith = (player: Player, building: Building) =>
  Number(power(player)) * buildingFactor(player, building, attackPercent);

export const thiefPower = (thief: Player) => powerWith(thief, Building.Stakes);

/** Once its time is up, the owner may start another. */
export function currentGuardFight(player: Player) {
  const { guard } = manorState(player);
  return guard && player.nowInSeconds() <= guard.until ? guard.battleInfo : undefined;
}

/** After a new login. The thief stays at least until the fight's time limit, so that the owner can try again. */
export function leaveGuard(player: Player) {
  const { guard } = manorState(player);
  // Only the battle is dropped. `land` and `until` stay, so the theft can't end before `until`,
  // but a bot no longer waits for a result.
  if (guard) guard.battleInfo = undefined;
}

export function beginGuard(player: Player, land: number, { thief }: Planting, playerId: number) {
  const now = player.nowInSeconds();
  if (!thief || thief.playerId !== playerId) return refuse("DrugManor_LandPlantNotBeStealing");
  if (thief.banish) refuse("DrugManor_LandPlantHadBanish");
  if (thief.isOver) refuse("DrugManor_LandPlantFinishSteal");
  const other = player.world.player(playerId) ?? refuse("DrugManor_DataError");
  const battleInfo = duelOf(sideWith(player, Building.Scarecrow), sideWith(other, Building.Stakes));
  const { guard: left } = manorState(player);
  // A retry at the same bed keeps the old deadline. A fight begun at second 1000 lasts until 1180,
  // and one started again at 1100 still ends at 1180, so restarting can't hold a thief longer.
  const isRetry = left?.land === land && left.until >= now;
  const until = isRetry ? left.until : now + FIGHT.longest;
  // Stored before the update below, which would otherwise let a thief whose time is up escape at
  // once.
  manorState(player).guard = { land, at: now, until, battleInfo };
  updateManor(player);
  return battleInfo;
}

export function endGuard(player: Player, hasWon: boolean) {
  const { guard, beds } = manorState(player);
  const planting = guard && beds[guard.land];
  // Without a running fight or an active thief, the report is refused, except for a win that
  // `explainLateReport` takes care of.
  if (!guard?.battleInfo || !planting?.thief || planting.thief.isOver || isStaleReport(player))
    return hasWon && explainLateReport(player, "manor_late")
      ? undefined
      : refuse("DrugManor_NotUnderFighting");
  const { thief } = planting;
  manorState(player).guard = undefined;
  const now = player.nowInSeconds();
  const other = player.world.player(thief.playerId);
  // A win needs at least 5 seconds, and the owner must be able to deal the full damage by the
  // estimated powers. If the thief's player can't be found, only the time counts.
  const isPossible =
    now >= guard.at + FIGHT.shortest &&
    (!other || maxDamageShare(powerWith(player, Building.Scarecrow), thiefPower(other), true) === 1);
  if (hasWon && checkPlausible(player, isPossible)) {
    // `banish` ends the theft without loot, since `finishTheft` is only planned for thieves that
    // aren't banished.
    Object.assign(thief, { banish: true, sec: now });
    addManorLog(player, ManorLogType.DroveOut, [], now, other);
    if (other && !other.isBot) returnFromTheft(other, player, 0, now);
  }
  // After a defeat the thief is no longer held, so a theft whose time has passed ends here.
  updateManor(player);
}
