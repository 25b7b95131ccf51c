/** The stored record of a player's character on one game server. */
export interface PlayerRecord {
  id: number;
  account: string;
  /** Id of the game server on which the character plays. */
  serverId: number;
  /**
   * Id of the server on which the character was created. That server may since have been merged into the one on which
   * the character plays.
   */
  homeId: number;
  name: string;
  createdAt: number;
  /** IP address of the device that created the character; missing if that was the server's own machine. */
  madeAt?: string;
  lastLogin: number;
  /** Whether a test command has deleted the character: the account no longer sees it, but it can be restored. */
  isDeleted?: boolean;
  /**
   * The player's playing time in milliseconds: in all, and on the day of the last session. `until`: end of that
   * session, in ms since 1970.
   */
  online?: { total: number; today: number; until: number };
  /** Level, power, sex and picture that the server list shows for the character, as last reported by the client. */
  summary?: { combat: string; level: number; sex: number; photo: string };
  /** The stored state of each feature for this player, by name. */
  features: Record<string, unknown>;
}

/** Stored state that all players of a realm share: those of one game server, or of all servers (the league). */
export interface RealmRecord {
  id: number;
  features: Record<string, unknown>;
  /** The realm's bots. They are stored in the same form as real players. */
  fellows: PlayerRecord[];
}

/** Data that anybody can send to the web backend without being logged in: problem reports and orders. */
export interface Submission {
  /** When the data was sent, in ms since 1970; missing in data of older versions. */
  createdAt?: number;
  /** IP address of the device from which the data was sent. */
  from?: string;
}

/** A player's problem report to customer service. */
export interface Feedback extends Submission {
  id: number;
  /** Account of the player who has sent the problem report, or the device's id if nobody was logged in. */
  owner: string;
  title: string;
  content: string;
  createdAt: number;
  isRead: boolean;
  hasPicture: boolean;
}

/** The whole stored state of the sandbox's world: everything that survives a restart. */
export interface WorldState {
  /** Key that signs login tokens, so that they can't be forged. */
  secret: string;
  /** When the world opened, in ms since 1970. */
  openedAt: number;
  /** Milliseconds by which test commands have moved the world's clock forward. */
  ahead: number;
  /**
   * When something last happened in the world, in ms since 1970. The world's clock never shows an earlier time than
   * this.
   */
  latest: number;
  /**
   * The machine's date when `latest` was recorded, plus `ahead` (the time that test commands have skipped), in ms since
   * 1970; missing in state files of older versions.
   */
  latestDate?: number;
  /** Seed from which all random numbers in the world are derived. */
  seed: string;
  players: PlayerRecord[];
  realms: RealmRecord[];
  feedback: Feedback[];
  orders: Order[];
}

/**
 * An order for something that the player pays with real money through a payment platform. `expand` names the offer;
 * diamonds need none.
 */
export interface Order extends Submission {
  id: string;
  playerId: number;
  product: string;
  money: number;
  expand?: string;
}
