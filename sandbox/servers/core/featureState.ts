import type { Owner, Player, Realm } from "./Player";
import type { RestorableRecord } from "./Transaction";

/**
 * Defines a feature's stored state per player: plain JSON that survives a restart. Call the returned function again in
 * every transaction, so that the transaction can roll back what it changes.
 *
 *   const tower = storedState("Pata", () => ({ level: 1 }));
 *   tower(player).level++;
 */
export function storedState<State extends object, Of extends Owner = Player>(
  name: string,
  defaults: () => State,
) {
  const open = opener(name, defaults);
  return (owner: Of) => open(owner, owner.record.features);
}

export function realmState<State extends object>(name: string, defaults: () => State) {
  const ofRealm = storedState<State, Realm>(name, defaults);
  return (who: Player | Realm) => ofRealm("realm" in who ? who.realm : who);
}

/**
 * Stored state with an entry per id. A transaction copies only the entries it uses. Reading an entry creates it, so
 * check `has` before using an id from a client. If the ids are text, `toId` is `String`.
 *
 *   const guilds = stateById("Guild", () => ({ name: "", members: [] as number[] }));
 *   guilds(player.realm, 7).members.push(player.id);
 */
export function stateById<State extends object, Id extends number | string = number>(
  name: string,
  defaults: () => State,
  toId: (text: string) => Id = Number as never,
) {
  const open = opener(name, defaults);
  const start = `${name} `;
  const keyOf = (id: number | string) => `${start}${id}`;
  return Object.assign((who: Owner, id: number | string) => open(who, who.record.features, keyOf(id)), {
    /** Oldest first. An entry whose removal was rolled back comes last. */
    ids(who: Owner) {
      who.world.enlist(who);
      const keys = Object.keys(who.record.features);
      return keys.filter((key) => key.startsWith(start)).map((key) => toId(key.slice(start.length)));
    },
    has(who: Owner, id: number | string) {
      who.world.enlist(who);
      return Object.hasOwn(who.record.features, keyOf(id));
    },
    remove(who: Owner, id: number | string) {
      who.world.touch(who, who.record.features, keyOf(id));
      delete who.record.features[keyOf(id)];
    },
  });
}

/** For state that lasts while the player is logged in, mostly to remember what the client already knows. */
export function sessionState<State extends object>(name: string, defaults: () => State) {
  const open = opener(name, defaults);
  return (player: Player) => (player.login ? open(player, player.login.sessionState) : defaults());
}

const names = new Set<string>();

function opener<State extends object>(name: string, defaults: () => State) {
  if (names.has(name)) throw new Error(`stored state named ${name} is defined twice`);
  names.add(name);
  const complete = new WeakSet<object>();
  return (owner: Owner, storage: RestorableRecord, key = name): State => {
    const stored = storage[key] as State | undefined;
    // An older version may have stored fewer fields.
    if (stored && !complete.has(stored)) Object.assign(stored, { ...defaults(), ...stored });
    owner.world.touch(owner, storage, key);
    const state = (storage[key] ??= defaults()) as State;
    complete.add(state);
    return state;
  };
}
