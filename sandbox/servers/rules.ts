import { ErrorCode } from "../../src/GamePackage/Configs/GameDefType/ErrorCode";
import type { Player } from "./game/Player";

/** The pushes with which a player's data arrive; all features together fill their `baseData`. */
type LoginPush = "Login_PlayerData" | "Login_PlayerDataEx";

/**
 * What the game server does for a feature. The rule of a request gives the reply's body; that of a login
 * push gives the feature's part of `baseData`; that of the last login push runs once all of it is sent.
 */
export type Rules = {
  [Name in keyof Requests]?: (
    player: Player,
    body: Requests[Name]["request"],
  ) => Requests[Name]["reply"] | undefined;
} & { [Name in LoginPush]?: (player: Player) => Partial<Pushes[Name]["baseData"]> } & {
  Login_PlayerDataFinished?: (player: Player) => void;
};

/** The default export of a feature's `rules.ts`. */
export function rules(rules: Rules) {
  return rules;
}

/** Answers the request with an error code; the detail fills the "%s" of its text. */
export function refuse(reason: keyof typeof ErrorCode, detail: string | number = ""): never {
  throw new Refusal(reason, String(detail));
}

export class Refusal extends Error {
  readonly code: ErrorCode;

  constructor(
    reason: keyof typeof ErrorCode,
    readonly detail = "",
  ) {
    super(`${reason} ${detail}`);
    this.code = ErrorCode[reason];
  }
}

/**
 * A feature's memory of each player: plain JSON that survives a restart.
 *
 *     const bag = memory("Bag", () => ({ items: [] as Item[] }));
 *     bag(player).items.push(item);
 */
export function memory<State extends object>(feature: string, defaults: () => State) {
  const complete = new WeakSet<object>();
  return ({ record: { features } }: Player): State => {
    const state = features[feature] as State | undefined;
    if (state && complete.has(state)) return state;
    // What an older version of the feature has stored may lack a field.
    const completed = { ...defaults(), ...state };
    complete.add(completed);
    features[feature] = completed;
    return completed;
  };
}
