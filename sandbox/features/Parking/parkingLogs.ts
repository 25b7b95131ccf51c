/*
 * Keeps the parking logs and fight lists of real players, newest first, dropping the oldest beyond
 * a fixed length. The lists in the parking state are changed in place.
 */
import type { Player } from "#rules";
import { profileInDuel } from "../Battle/duels";
import { parkingState, type Stay } from "./parkingState";

type Buffs = Record<number, Records["ParkingBuffEntry"]>;

const MAX_LOGS = 40;

export function addParkingLog(player: Player, log: Records["ParkingLogRecord"]) {
  if (player.isBot) return;
  const { logs } = parkingState(player);
  logs.unshift(log);
  logs.splice(MAX_LOGS);
}

const MAX_FIGHTS = 20;

/** To the lists of the attacker, the defender and the mount's owner. */
export function recordFight({
  attacker,
  defender,
  stay,
  sec,
  before,
  recordId,
  battleInfo,
  buff,
  toBuff,
}: {
  attacker: Player;
  defender: Player;
  stay: Stay;
  sec: number;
  before: number;
  recordId?: string;
  battleInfo?: Records["BattleInfo"];
  buff?: Buffs;
  toBuff?: Buffs;
}) {
  const sideOf = (side: 1 | 2, player: Player) => ({
    side,
    playerId: player.id,
    plunderId: attacker.id,
    ...profileInDuel(battleInfo, side, player),
  });
  // `endHp` is read from the stay, so the caller must set the new HP first and pass the old as
  // `before`.
  const record = {
    sec,
    recordId,
    players: {
      1: { ...sideOf(1, attacker), buff },
      2: { ...sideOf(2, defender), hp: before, endHp: stay.hp, toBuff },
    },
  };
  // The set gives one entry to a defender who also owns the mount.
  for (const one of new Set([attacker, defender, attacker.world.player(stay.playerId)])) {
    if (!one || one.isBot) continue;
    const { fights } = parkingState(one);
    // Each list gets its own copy, so later changes to one don't reach the others.
    fights.unshift(structuredClone(record));
    fights.splice(MAX_FIGHTS);
  }
}
