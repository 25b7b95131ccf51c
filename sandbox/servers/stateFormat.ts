import type { ResourceAmount } from "./core/priceAndRewardAmounts";

/** The content of the state file: everything that survives a restart. Times are in ms, dates in ms since 1970. */
export interface WorldState {
  /** For signatures, such as those of login tokens. */
  secret: string;
  openedAt: number;
  /** How far test commands have moved the world's clock forward. */
  ahead: number;
  /** When something last happened in the world. The world's clock never shows an earlier time. */
  latest: number;
  /** The machine's date at `latest`, plus `ahead`; missing in files of older versions. */
  latestDate?: number;
  /** Of the rules' random numbers. */
  seed: string;
  players: PlayerRecord[];
  realms: RealmRecord[];
  feedback: Feedback[];
  orders: Order[];
}

export interface PlayerRecord {
  id: number;
  /** Empty for bots. */
  account: string;
  /** The game server on which the character plays; the league's id for its bots. */
  serverId: number;
  /** The one on which it was created, which may have been merged into `serverId`. */
  homeId: number;
  name: string;
  createdAt: number;
  /** IP address of the device that created the character; missing if that was the server's own machine. */
  madeAt?: string;
  lastLogin: number;
  /** By a test command: the account no longer sees the character, but it can be restored. */
  isDeleted?: boolean;
  /** Playing time in all, and on the day of the last session, which ended at `until`. */
  online?: { total: number; today: number; until: number };
  /** For the server list, as last reported by the client. */
  summary?: { combat: string; level: number; sex: number; photo: string };
  /** By the state's name (see `storedState`). */
  features: Record<string, unknown>;
}

/** What the players of one game server share, or those of all servers (the league). */
export interface RealmRecord {
  id: number;
  features: Record<string, unknown>;
  /** Bots. */
  fellows: PlayerRecord[];
}

/** Data that anybody can send to the web backend without being logged in. */
export interface Submission {
  /** Missing in data of older versions. */
  createdAt?: number;
  /** IP address. */
  from?: string;
}

/** A problem report to customer service. */
export interface Feedback extends Submission {
  id: number;
  /** The account, or the device's id if nobody was logged in; empty if neither is known. */
  owner: string;
  title: string;
  content: string;
  createdAt: number;
  isRead: boolean;
  hasPicture: boolean;
}

/** A purchase for real money, paid or not. `expand` names the offer; diamonds need none. */
export interface Order extends Submission {
  id: string;
  playerId: number;
  product: string;
  money: number;
  expand?: string;
  /** Of the offer, as it was when the player ordered it. */
  contents?: readonly ResourceAmount[];
  /** When the event began to which the offer belongs. In ms since 1970. */
  eventStart?: number;
}

export const belongsTo = (account: string) => (player: PlayerRecord) =>
  player.account === account && !player.isDeleted;

type Shape = "string" | "number" | "list" | { [field: string]: Shape };

/** Fields that also the oldest files have. */
const OLDEST: Shape = { secret: "string", players: "list", realms: "list" };

const STATE: { [Field in keyof WorldState]: Shape } = {
  secret: "string",
  openedAt: "number",
  ahead: "number",
  latest: "number",
  seed: "string",
  players: "list",
  realms: "list",
  feedback: "list",
  orders: "list",
};

const ENTRIES: { [Field in keyof WorldState]?: Shape } = {
  players: {
    id: "number",
    account: "string",
    serverId: "number",
    homeId: "number",
    name: "string",
    createdAt: "number",
    lastLogin: "number",
    features: {},
  },
  realms: { id: "number", features: {}, fellows: "list" },
  feedback: { id: "number", owner: "string", title: "string", content: "string", createdAt: "number" },
  orders: { id: "string", playerId: "number" },
};

/**
 * `state` contains all intact records; it is undefined if anything else is damaged. Fields that an older version didn't
 * store are taken from `fresh`.
 */
export function parseState(text: string, fresh: WorldState): { state?: WorldState; faults: string[] } {
  try {
    const stored = JSON.parse(text);
    const state: WorldState = { ...fresh, ...stored };
    const fault = faultIn(stored, OLDEST, "state") ?? faultIn(state, STATE, "state");
    return fault ? { faults: [fault] } : { state, faults: removeDamaged(state) };
  } catch (error) {
    return { faults: [(error as Error).message] };
  }
}

function removeDamaged(state: WorldState) {
  const faults: string[] = [];
  for (const [list, shape] of Object.entries(ENTRIES) as [keyof WorldState, Shape][]) {
    const isValid = (entry: unknown, index: number) => {
      const fault = faultIn(entry, shape, `${list}.${index}`);
      if (fault) faults.push(fault);
      return !fault;
    };
    Object.assign(state, { [list]: (state[list] as unknown[]).filter(isValid) });
  }
  return faults;
}

function faultIn(value: unknown, shape: Shape, path: string): string | undefined {
  const kind = typeof shape === "string" ? shape : "object";
  if (kindOf(value) !== kind) return `${path} isn't of type ${kind}`;
  if (typeof shape === "string") return undefined;
  for (const [field, part] of Object.entries(shape)) {
    const fault = faultIn((value as Record<string, unknown>)[field], part, `${path}.${field}`);
    if (fault) return fault;
  }
}

const kindOf = (value: unknown) => (Array.isArray(value) ? "list" : value === null ? "null" : typeof value);
