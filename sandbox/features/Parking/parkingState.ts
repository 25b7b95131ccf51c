/** What is remembered of yards and of the mounts in them. */
import { isOpen, keyedMemory, memory, type Player } from "#rules";

/** Somebody's mount in a place. */
export interface Stay {
  playerId: number;
  mountId: number;
  level: number;
  start: number;
  /** A guest of the computer leaves then; a player's mount after a day. */
  end: number;
  /** The guest's round; a player's has none. */
  round?: number;
  /** Seconds that the mount had earned before on the day on which the stay began. */
  before: number;
  isPay: boolean;
  isDefend: boolean;
  expense: number;
  initHp: number;
  hp: number;
  attacks: { num: number; sec: number };
  /** Who has weakened it. */
  others: Record<number, Records["ParkingNamed"]>;
  /** Blocks of hours of which the visitors have been. */
  visited: number;
  /** Somebody fights for it until then at the latest. */
  fightUntil: number;
}

/** A mount that nobody has come for yet. */
export const newStayHealth = (life: number) => ({
  initHp: life,
  hp: life,
  attacks: { num: 0, sec: 0 },
  others: {},
  visited: 0,
  fightUntil: 0,
});

/** What players have done to a yard, by its owner. */
const yards = keyedMemory("Parking.yard", () => ({
  stays: {} as Record<number, Stay>,
  /** The round in which somebody has last left a place: its guest isn't coming any more. */
  gone: {} as Record<number, number>,
  /** The last round whose guests the owner has been paid for. */
  paid: 0,
}));

export const parkingState = memory("Parking", () => ({
  /** When the player's yard has opened; 0 before. */
  since: 0,
  mounts: {} as Record<
    number,
    { at?: [ownerId: number, pos: number]; seconds: number; day: number; today: number }
  >,
  manage: undefined as Records["ParkingManageEntry"][] | undefined,
  collected: [] as number[],
  /** How often the player has asked for yards with room. */
  looks: 0,
  logs: [] as Records["ParkingLogRecord"][],
  fights: [] as Records["ParkingFightRecord"][],
  plunders: { day: 0, today: 0, num: 0, sec: 0 },
  pauseUntil: 0,
}));

export const yardOf = (owner: Player) => yards(owner.realm, owner.id);

/** Every fellow has one: their mounts are guests in others' from the first day on, and who has had a guest may call on them. */
export const hasYard = (player: Player) =>
  player.isBot || (isOpen(player, "Parking") && parkingState(player).since > 0);
