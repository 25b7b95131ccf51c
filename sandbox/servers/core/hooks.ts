import type { Order } from "../Store";
import type { Item } from "./bags";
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
import type { ResourceAmount } from "./resourceAmounts";

/** What happens, and is counted. */
export type CounterName = keyof typeof RecordType;

/** What can be asked about a player without knowing the feature that answers. */
export type Measure =
  | CounterName
  | keyof typeof ModuleOpenConditionType
  | keyof typeof PrivilegeAddType
  | keyof typeof ResearchEffectType
  /** Floors of the spirits' trial. */
  | "SpiritTrial"
  /** So many times as fast as the world's the clock of the player's battles may run. */
  | "BattleClock";

/** Goals that belong together: the main tasks, the daily ones, those of an event. */
export type GoalGroup = keyof typeof GamePlayType;

/** The rows of task tables are goals as they stand. Within its family a `recordId` names one goal. */
export interface Goal {
  recordId: number;
  recordType: RecordType;
  /** Counts only what was done with this parameter; 0 is none. */
  p1?: number;
  count: number;
}

/** What items of one type do. */
export interface ItemTypeRules {
  /** Makes each one a single piece, with a `uuid` and what is rolled here. */
  roll?(player: Player, row: Tables["t_item"]): Records["PItem_SpecialData"];
  /** Some were granted, and the client knows. `item` is the stack or piece as it lies in the bag. */
  received?(player: Player, row: Tables["t_item"], item: Item): void;
  /** What so many boxes hold; `choice` is the option that the player took, where there are any. */
  open?(player: Player, row: Tables["t_item"], amount: number, choice?: number): readonly ResourceAmount[];
}

/** Something that an activity sells to a player now. */
export interface Offer {
  /** In yuan; 0 for what is free, or has a `cost` in moneys and items. */
  price: number;
  /** Of one; or of so many, where the price rises. */
  cost?: readonly ResourceAmount[] | ((count: number) => readonly ResourceAmount[]);
  /** How many more the player may buy. */
  left: number;
  /** So many are paid for. */
  deliver(count: number): void;
}

/** Players who hear each other in the chat. */
export interface ChatRoom {
  /** Where the last lines are kept: under `id`, if several rooms of a channel lie there. */
  realm: Realm;
  id?: number;
  members: readonly Player[];
  /** What the computer's fellows have said there, for those who come later. */
  spokenBefore?(): Records["ChatMessage"][];
}

/** What a type of timed event does in its life. Its days stand in the calendar of features/Activity. */
export interface EventLifecycle {
  /** It begins, maybe again: clears what the last time has left. */
  begin?(player: Player): void;
  /** Another of its days begins. */
  newDay?(player: Player): void;
  /** What `Activity_UpdateData` tells the client: at the login, at its beginning and at each midnight. */
  data?(player: Player): Omit<Pushes["Activity_UpdateData"], "type">;
  /** The player has had all of it: it ends at the next midnight, and never comes again. */
  isDone?(player: Player): boolean;
  /** It is over, for some time maybe. What it still owes the player comes by mail. */
  end?(player: Player): readonly ResourceAmount[];
}

/** How far a player has come: the last chapter won, and the level. */
export interface PlayerProgress {
  chapter: number;
  level: number;
}

/** A profile without the player's strength. */
export type ShortProfile = Omit<Records["PlayerProfile"], "attrs" | "combat">;

/** A test command. A text that it gives is shown to the tester. */
export type Command = (player: Player, values: Required<Requests["Test_Cmd"]["request"]>) => unknown;

/** What the core asks of every feature, and tells it. */
export interface Hooks {
  /** The feature's part of `baseData`; records that several features fill are merged by key. */
  Login_PlayerData?(player: Player): Partial<Records["PlayerBaseData"]>;
  Login_PlayerDataEx?(player: Player): Partial<Records["PlayerBaseData"]>;
  /** The client has all of the login data. */
  Login_PlayerDataFinished?(player: Player): void;

  /** Once, before anything else happens to a player. */
  newPlayer?(player: Player): void;
  /** Sets the feature's memory to that of a player who has come this far. Fellows get it again as they grow. */
  fastForward?(player: Player, progress: PlayerProgress): void;
  /** Once however long the absence, and for a new player too. */
  newDay?(player: Player): void;
  newWeek?(player: Player): void;
  /**
   * A module has opened, in the action that is under way: the time to found what it needs, and to push it. Once for each
   * player, also for one who had it before the feature came. Not for fellows.
   */
  opened?: { [Name in ModuleName]?: (player: Player) => void };
  /** The client is being told of a new level or experience: the time to push what carries them. Changes nothing. */
  experienceChanged?(player: Player): void;
  /** By the name given to `setAlarm`. What several plans may wait for goes on the agenda instead: `onlineJob`. */
  alarms?: Record<string, (player: Player) => void>;
  realmAlarms?: Record<string, (realm: Realm) => void>;

  /** What the feature adds to the player's attributes now; `id` is a `FightAttrType`. */
  attributes?(player: Player): Iterable<{ id: number; value: number | bigint }>;
  measures?: { [Name in Measure]?: (player: Player, p1?: number) => number };
  /** Hears what any feature reports with `did`. */
  counterIncreased?: { [Name in CounterName]?: (player: Player, amount: number, p1?: number) => void };
  /** The goals that count now. */
  goals?: { [Name in GoalGroup]?: (player: Player) => readonly Goal[] };
  items?: { [Name in keyof typeof ItemType]?: ItemTypeRules };
  /** What an activity sells under an id, if anything. The till (features/Recharge) takes the payment. */
  offers?: { [Name in keyof typeof ActivityType]?: (player: Player, id: number) => Offer | undefined };
  events?: { [Name in keyof typeof ActivityType]?: EventLifecycle };
  /** A player's score on a leaderboard; with 0 they aren't on it. */
  scoreLeaderboards?: { [Name in keyof typeof RankType]?: (player: Player) => number };
  /** A leaderboard that isn't one of all players by score: as this player sees it, the first place first. */
  customLeaderboards?: {
    [Name in keyof typeof RankType]?: (player: Player) => Requests["Rank_GetRankData"]["reply"];
  };
  /** Where a player speaks in a channel of the chat; nowhere, if they have no part in it. */
  chatChannels?: { [Name in keyof typeof ChatTypeI]?: (player: Player) => ChatRoom | undefined };
  /** One player writes to another for the first time or again. With `false` the letter vanishes without a word. */
  privateMessage?(from: Player, to: Player): boolean | undefined;
  /** What a player shares in the chat, built from the feature's own records. The request only says which. */
  chatShares?: {
    [Name in keyof typeof ChatShareType]?: (
      player: Player,
      asked: Requests["Chat_SendMessage"]["request"],
    ) => Partial<Pick<Records["ChatMessage"], "content" | "shareParams" | "exInfo">>;
  };
  /** A platform has taken the money of an order; it may say so more than once. */
  orderPaid?(player: Player, order: Order): void;
  /** The feature's part of what lists show. Of a fellow it follows from `chapterOf` and `repeatableDice`, not from a memory. */
  shortProfile?(player: Player): Partial<ShortProfile>;
  /** Its part of what else others see of a player, and fight against. */
  profile?(player: Player): Partial<Records["PlayerProfile"]>;
  commands?: { [Name in keyof typeof TestType]?: Command };
}

/** What the game server does for a feature: its hooks, and for each of its requests a rule that gives the reply. */
export type Rules = Hooks & {
  [Name in Exclude<keyof Requests, keyof Hooks>]?: (
    player: Player,
    body: Requests[Name]["request"],
  ) => Requests[Name]["reply"] | undefined;
};

/** The default export of a feature's `rules.ts`. */
export function rules(rules: Rules) {
  return rules;
}
