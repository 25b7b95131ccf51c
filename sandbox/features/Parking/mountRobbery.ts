/** Robbing the income of another player's parked mount in a duel. */
import {
  AppearanceType,
  clamp,
  dayNumber,
  FightAttrType,
  type Player,
  power,
  refuse,
  SECOND_MS,
} from "#rules";
import { duelOf, maxDamageShare, type Side, sideOf } from "../Battle/duels";
import { checkPlausible, ongoingFights } from "../Battle/ongoingFights";
import { keepReplay } from "../Battle/replays";
import { explainLateReport, sendDuelResult } from "../Battle/unreadDuelResults";
import { buffOf, idAndName, sendParkedMount } from "./clientRecords";
import { maxHpOf, storedStayAt } from "./parkedMounts";
import { BuffType, strengthUnder } from "./parkingBalance";
import { recordFight } from "./parkingLogs";
import { parkingState, type Stay } from "./parkingState";

type Challenge = Records["ParkingChallenge"];
type Buffs = Record<number, Records["ParkingBuffEntry"]>;

/**
 * Seconds. `shortest`: a win that is reported sooner doesn't count. `longest`: for how long nobody else can attack the
 * mount. `grace`: protection of a mount after its arrival. `pause`: cooldown after a defeat, but not after leaving a
 * duel.
 */
const TIME = { shortest: 5, longest: 180, grace: 600, pause: 300 };
const MAX_ROBBERIES_PER_DAY = 5;
const { finalHp } = FightAttrType;

interface Plunder {
  data: Challenge;
  battleInfo: Records["BattleInfo"];
  defenderId: number;
  /** The HP that the mount has left, and the maximum damage that the attacker can deal. */
  toHp: number;
  most: number;
  /** Of the attacker (`buff`) and of the mount, at the start of the duel. */
  buff: Buffs;
  toMountBuff: Buffs;
}

const ongoingPlunders = ongoingFights<Plunder>("Parking");
const secondOf = ({ at }: { at: number }) => Math.floor(at / SECOND_MS);

function withLife(side: Side, life: number): Side {
  return { ...side, attrs: { ...side.attrs, [finalHp]: { id: finalHp, value: `${life}` } } };
}

/** The mount may have left since the player saw it. */
function targetOf(
  player: Player,
  { parkingPlayerId, opplayerId, pos }: Challenge,
): [owner: Player, stay: Stay] {
  const owner = player.world.player(parkingPlayerId);
  const stay = (owner && storedStayAt(owner, pos)) ?? refuse("Parking_ParkingPosEmpty");
  if (!owner || stay.playerId !== opplayerId) return refuse("Parking_ParkingBattleRivalError");
  return [owner, stay];
}

function countRobbery(player: Player) {
  const { plunders } = parkingState(player);
  const now = player.nowInSeconds();
  const day = dayNumber(player.now());
  if (plunders.day !== day) Object.assign(plunders, { day, today: 0 });
  if (plunders.today >= MAX_ROBBERIES_PER_DAY) refuse("Parking_ParkingCdError");
  const tired = buffOf(BuffType.Tired, plunders, now)[BuffType.Tired]?.num ?? 0;
  Object.assign(plunders, { today: plunders.today + 1, num: tired + 1, sec: now });
}

/** If the player's last duel isn't over, returns that one instead. `data` names the mount that it is about. */
export function beginPlunder(player: Player, challenge: Challenge) {
  const last = ongoingPlunders.underWay(player);
  if (last && isOver(player, last)) loseDuel(player);
  const { data, battleInfo, toHp, buff, toMountBuff } = ongoingPlunders.begin(player, () =>
    start(player, challenge),
  );
  return { data, battleInfo, toHp, buff, toMountBuff };
}

function start(player: Player, data: Challenge): Plunder {
  const now = player.nowInSeconds();
  const [owner, stay] = targetOf(player, data);
  if (stay.playerId === player.id) refuse("Parking_ParkingStartChallengeInfoError");
  if (owner === player && stay.isPay) refuse("Parking_ParkingStartChallengeInfoError");
  if (now < stay.start + TIME.grace) refuse("Parking_ParkingGuardTime", TIME.grace / 60);
  if (now < stay.fightUntil) refuse("Parking_ParkingBattleOnStatus");
  if (player.secondsOnClient() < parkingState(player).pauseUntil)
    refuse("Parking_ParkingBattlePlunderFailCd", TIME.pause / 60);
  const buff = buffOf(BuffType.Tired, parkingState(player).plunders, now);
  const toMountBuff = buffOf(BuffType.Wary, stay.attacks, now);
  countRobbery(player);

  const defender =
    player.world.player(stay.isDefend ? owner.id : stay.playerId) ?? refuse("Parking_DataError");
  const own = sideOf(defender);
  const type = AppearanceType.Mount;
  const rider = withLife(
    {
      ...own,
      useAppearance: { ...own.useAppearance, [type]: { type, useId: stay.mountId } },
      mount: { [stay.mountId]: { id: stay.mountId, star: 0 } },
      role: { ...own.role, mount: stay.mountId },
    },
    stay.initHp,
  );
  const battleInfo = duelOf(sideOf(player), rider);
  const strength = Number(power(player)) * strengthUnder(buff[BuffType.Tired]);
  const resistance = Number(power(defender)) * strengthUnder(toMountBuff[BuffType.Wary]);
  // The defender may have had more HP when the mount was parked.
  const most = Math.max(stay.initHp, maxHpOf(defender)) * maxDamageShare(strength, resistance);
  stay.fightUntil = now + TIME.longest;
  return { data, battleInfo, defenderId: defender.id, toHp: stay.hp, most, buff, toMountBuff };
}

function loseDuel(player: Player) {
  const plunder = ongoingPlunders.end(player);
  if (!plunder) return;
  const { data, battleInfo, defenderId, buff, toMountBuff: toBuff } = plunder;
  const sec = secondOf(plunder);
  const owner = player.world.player(data.parkingPlayerId);
  const stay = owner && storedStayAt(owner, data.pos);
  if (!owner || stay?.playerId !== data.opplayerId) return;
  // Let others attack the mount again, unless another player's duel for it has begun since.
  if (stay.fightUntil === sec + TIME.longest) stay.fightUntil = 0;
  const defender = player.world.player(defenderId) ?? owner;
  recordFight({ attacker: player, defender, stay, sec, before: stay.hp, battleInfo, buff, toBuff });
}

/** After a new login. */
export function loseUnfinishedDuel(player: Player) {
  if (!ongoingPlunders.underWay(player)) return;
  loseDuel(player);
  sendDuelResult(player, { hasLeft: true });
}

/**
 * Then others may attack the mount. The player's late report is accepted only if nobody has, and the mount hasn't left.
 */
const isOver = (player: Player, plunder: { at: number }) =>
  player.nowInSeconds() > secondOf(plunder) + TIME.longest;

/**
 * Undefined if the mount has left the yard, or if another player has attacked it since the duel began. Both can happen
 * while the attacker's connection is lost.
 */
function defendedStay({ data, at }: Plunder & { at: number }, owner: Player | undefined) {
  const stay = owner && storedStayAt(owner, data.pos);
  const isSame = stay?.playerId === data.opplayerId && stay.fightUntil === secondOf({ at }) + TIME.longest;
  return isSame ? stay : undefined;
}

/** After a win, the caller pays the loot and ends the stay. */
export function report(player: Player, outcome: Records["ParkingOutcome"]) {
  const plunder = ongoingPlunders.underWay(player) ?? refuse("Parking_ParkingBattleError");
  const { data, battleInfo, defenderId, most, buff, toMountBuff: toBuff } = plunder;
  const { parkingPlayerId, opplayerId, pos, reduceHp = 0, battleRand } = outcome;
  const isSame =
    data.parkingPlayerId === parkingPlayerId && data.opplayerId === opplayerId && data.pos === pos;
  if (!isSame || !Number.isFinite(reduceHp)) refuse("Parking_ParkingBattleError");
  const owner = player.world.player(data.parkingPlayerId);
  const stay = defendedStay(plunder, owner);
  if (!owner || !stay) {
    loseDuel(player);
    explainLateReport(player, "parking_late");
    return { isLate: true };
  }
  const now = player.nowInSeconds();
  const taken = clamp(reduceHp, 0, Math.min(stay.hp, most));
  const isPossible = taken === stay.hp && now >= secondOf(plunder) + TIME.shortest;
  const hasWon = outcome.result === true && checkPlausible(player, isPossible);

  const before = stay.hp;
  const defender = player.world.player(defenderId) ?? owner;
  const recordId = keepReplay(
    player,
    battleInfo,
    "Parking",
    { result: hasWon, battleRand },
    {
      hp: before,
      buff: buff[BuffType.Tired],
      toBuff: toBuff[BuffType.Wary],
    },
  );
  stay.hp = hasWon ? 0 : Math.max(1, Math.round(stay.hp - taken));
  stay.fightUntil = 0;
  ongoingPlunders.end(player);
  recordFight({ attacker: player, defender, stay, sec: now, before, recordId, battleInfo, buff, toBuff });
  if (hasWon) return { won: { owner, stay } };
  const wary = toBuff[BuffType.Wary]?.num ?? 0;
  stay.attacks = { num: wary + 1, sec: now };
  stay.others[player.id] = idAndName(player);
  parkingState(player).pauseUntil = now + TIME.pause;
  sendParkedMount(owner, pos);
  return {};
}
