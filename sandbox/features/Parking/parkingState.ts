import { isOpen, type Player, stateById, storedState } from "#rules";

export interface Stay {
  playerId: number;
  mountId: number;
  level: number;
  start: number;
  /** When the mount comes home by itself, in seconds since 1970. */
  end: number;
  /** Of a bot's mount: as in `Guest` (see `botMounts.ts`). Undefined for players' mounts. */
  round?: number;
  /**
   * Seconds for which the mount had already been parked on the day on which this stay began. They count towards that
   * day's hours with full income.
   */
  before: number;
  isPay: boolean;
  isDefend: boolean;
  expense: number;
  initHp: number;
  hp: number;
  attacks: { num: number; sec: number };
  /** Players who have attacked the mount without success. When somebody drives it away, the log names them too. */
  others: Record<number, Records["ParkingNamed"]>;
  /** How often it was decided at random whether a bot attacks (`BOT_ATTACKS`). */
  visited: number;
  /** Seconds since 1970. Until then nobody else can attack the mount. */
  fightUntil: number;
}

export const newStayHealth = (life: number) => ({
  initHp: life,
  hp: life,
  attacks: { num: 0, sec: 0 },
  others: {},
  visited: 0,
  fightUntil: 0,
});

/** By the owner's id. */
const yards = stateById("Parking.yard", () => ({
  stays: {} as Record<number, Stay>,
  /** By place: the cycle after which a bot may park there again. */
  gone: {} as Record<number, number>,
}));

export const parkingState = storedState("Parking", () => ({
  /** When the yard opened; 0 before that. */
  since: 0,
  mounts: {} as Record<
    number,
    { at?: [ownerId: number, pos: number]; seconds: number; day: number; today: number }
  >,
  manage: undefined as Records["ParkingManageEntry"][] | undefined,
  collected: [] as number[],
  /** How often the player has requested yards with free places. */
  looks: 0,
  logs: [] as Records["ParkingLogRecord"][],
  fights: [] as Records["ParkingFightRecord"][],
  plunders: { day: 0, today: 0, num: 0, sec: 0 },
  pauseUntil: 0,
}));

export const yardOf = (owner: Player) => yards(owner.realm, owner.id);

/** Bots always have one: their mounts are guests in players' yards, and players can visit the yards of their guests. */
export const hasYard = (player: Player) =>
  player.isBot || (isOpen(player, "Parking") && parkingState(player).since > 0);
