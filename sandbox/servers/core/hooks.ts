import type { Order } from "../stateFormat";
import type { AttributeBonus } from "./attributeValues";
import type {
  ActivityType,
  ChatShareType,
  ChatTypeI,
  GamePlayType,
  ItemType,
  ModuleName,
  ModuleOpenConditionType,
  PrivilegeAddType,
  RankType,
  RecordType,
  ResearchEffectType,
  TestType,
} from "./enums";
import type { Player, Realm } from "./Player";
import type { ResourceAmount } from "./priceAndRewardAmounts";

/** What goals can ask for: actions that are counted when they happen, such as summons, and measured values. */
export type CounterName = keyof typeof RecordType;

/** Values that can be asked about a player without knowing which feature supplies them. */
export type Measure =
  | CounterName
  | keyof typeof ModuleOpenConditionType
  | keyof typeof PrivilegeAddType
  | keyof typeof ResearchEffectType
  /** Highest floor won in the spirits' trial. */
  | "SpiritTrial"
  /** How many times as fast as the world's clock battles may run: players can speed them up for a while. */
  | "BattleClock";

/** Such as the daily tasks or those of an event. */
export type GoalGroup = keyof typeof GamePlayType;

/** Rows of task tables can be used directly. `recordId` is unique within the goal's `GoalGroup`. */
export interface Goal {
  recordId: number;
  recordType: RecordType;
  /** Only actions with this parameter count, such as a dungeon's id; with 0 or undefined all do. */
  p1?: number;
  count: number;
}

export interface ItemTypeRules {
  /**
   * If defined, items of this type can't be stacked. Returns the random data of a new one, which also gets a `uuid`.
   */
  roll?(player: Player, row: Tables["t_item"]): Records["PItem_SpecialData"];
  /** What it pushes reaches the client after the items. `item` is a copy of the stack or item in the bag. */
  received?(player: Player, row: Tables["t_item"], item: Records["PItem_Item"]): void;
  /** Contents of all `amount` boxes. */
  open?(player: Player, row: Tables["t_item"], amount: number, choice?: number): readonly ResourceAmount[];
}

export interface Offer {
  /** In yuan. 0 if the offer is free or has a `cost`. */
  price: number;
  /** Of one purchase, in game money and items. A function of the number to buy, if it rises with each purchase. */
  cost?: readonly ResourceAmount[] | ((count: number) => readonly ResourceAmount[]);
  /** How many more times the player may buy it. */
  left: number;
  /** It can't be bought any more, but is still delivered to players who pay for an earlier order. */
  isOver?: boolean;
  /** Sent by mail if the offer's event ends while the player is paying. */
  contents?: readonly ResourceAmount[];
  deliver(count: number): void;
}

export interface ChatRoom {
  /**
   * Its state contains the latest messages. If several rooms of a channel have the same realm, `id` tells them apart.
   */
  realm: Realm;
  id?: number;
  members: readonly Player[];
  /** For the chat's history, because bots' messages aren't stored. */
  earlierBotMessages?(): Records["ChatMessage"][];
}

/** Callbacks for one type of activity. A timed event consists of one or more activities. */
export interface EventLifecycle {
  /** May be called again: clears the data of the last time. */
  begin?(player: Player): void;
  /** Not called on the event's first day. */
  newDay?(player: Player): void;
  /** Sent at login and at midnight, for example. */
  data?(player: Player): Omit<Pushes["Activity_UpdateData"], "type">;
  /** If true, the event ends for this player at midnight at the latest, and doesn't come back. */
  isDone?(player: Player): boolean;
  /**
   * Also called if the event will come back later, but only for players who have unlocked it. Returns rewards that the
   * player hasn't claimed.
   */
  end?(player: Player): readonly ResourceAmount[];
  /** Called after `end`. Takes back items that are useless without the event. */
  refund?(player: Player): readonly ResourceAmount[];
}

/** `chapter`: the last one won. */
export interface PlayerProgress {
  chapter: number;
  level: number;
}

export type ShortProfile = Omit<Records["PlayerProfile"], "attrs" | "combat">;

/** If it returns a text, the tester sees it. */
export type Command = (player: Player, values: Required<Requests["Test_Cmd"]["request"]>) => unknown;

/** Functions through which the core and other features ask and inform a feature. */
export interface Hooks {
  /**
   * The feature's part of the field `baseData` in the login data. Records to which several features contribute are
   * merged by key.
   */
  Login_PlayerData?(player: Player): Partial<Records["PlayerBaseData"]>;
  Login_PlayerDataEx?(player: Player): Partial<Records["PlayerBaseData"]>;
  Login_PlayerDataFinished?(player: Player): void;

  /** Called once, before the first day begins. Also for bots, and again for a bot that is rebuilt (`growBot`). */
  newPlayer?(player: Player): void;
  /** Sets the feature's state to that of a player with this progress. Called again for bots as they grow. */
  fastForward?(player: Player, progress: PlayerProgress): void;
  /** Called only once after an absence of several `days`. Also called for new players. */
  newDay?(player: Player, days: number): void;
  newWeek?(player: Player): void;
  /**
   * Called when a module opens for a player, within the running transaction: create and push what the module needs.
   * Once per player, also if the module was open before the feature existed. Not called for bots.
   */
  opened?: { [Name in ModuleName]?: (player: Player) => void };
  /** What it pushes arrives after the player's new level or experience. Must not change the player's data. */
  experienceChanged?(player: Player): void;
  /** By the name given to `setAlarm`. For several planned times use `onlineJob`. */
  alarms?: Record<string, (player: Player) => void>;
  realmAlarms?: Record<string, (realm: Realm) => void>;

  /**
   * May only depend on stored state and the time. For attributes that end at a certain time, set an alarm that calls
   * `pushAttributes`.
   */
  attributes?(player: Player): Iterable<AttributeBonus>;
  measures?: { [Name in Measure]?: (player: Player, p1?: number) => number };
  /** Called whichever feature increases the counter. */
  counterIncreased?: { [Name in CounterName]?: (player: Player, amount: number, p1?: number) => void };
  /**
   * Those that are currently active. They and the values that they ask for may only change together with stored state;
   * otherwise the client isn't told.
   */
  goals?: { [Name in GoalGroup]?: (player: Player) => readonly Goal[] };
  items?: { [Name in keyof typeof ItemType]?: ItemTypeRules };
  /** features/Recharge handles the payment. */
  offers?: { [Name in keyof typeof ActivityType]?: (player: Player, id: number) => Offer | undefined };
  events?: { [Name in keyof typeof ActivityType]?: EventLifecycle };
  /** Players with a score of 0 aren't listed. */
  scoreLeaderboards?: { [Name in keyof typeof RankType]?: (player: Player) => number };
  /** For leaderboards that don't simply rank all players by score, as this player sees them. First place first. */
  customLeaderboards?: {
    [Name in keyof typeof RankType]?: (player: Player) => Requests["Rank_GetRankData"]["reply"];
  };
  /** Undefined if the player has no access. */
  chatChannels?: { [Name in keyof typeof ChatTypeI]?: (player: Player) => ChatRoom | undefined };
  /** If it returns `false`, the other player never gets the message, and the sender isn't told. */
  privateMessage?(from: Player, to: Player): boolean | undefined;
  /** Check everything that you take from the client's request. */
  chatShares?: {
    [Name in keyof typeof ChatShareType]?: (
      player: Player,
      request: Requests["Chat_SendMessage"]["request"],
    ) => Partial<Pick<Records["ChatMessage"], "content" | "shareParams" | "exInfo">>;
  };
  /** May be called more than once per order. */
  orderPaid?(player: Player, order: Order): void;
  /** For bots, use `chapterOfBot` and `repeatableDice`, not their own stored state. */
  shortProfile?(player: Player): Partial<ShortProfile>;
  /** Others see this and fight against it. */
  profile?(player: Player): Partial<Records["PlayerProfile"]>;
  commands?: { [Name in keyof typeof TestType]?: Command };
}

export type Rules = Hooks & {
  [Name in Exclude<keyof Requests, keyof Hooks>]?: (
    player: Player,
    body: Requests[Name]["request"],
  ) => Requests[Name]["reply"] | undefined;
};

/** Checks the type of the default export of a feature's `rules.ts`. */
export function rules(rules: Rules) {
  return rules;
}
