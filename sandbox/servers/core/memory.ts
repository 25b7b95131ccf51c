import type { Owner, Player, Realm } from "./Player";
import type { RestorableRecord } from "./Transaction";

/**
 * A feature's memory of each player: plain JSON that survives a restart. Ask for it anew in every action.
 *
 *     const tower = memory("Pata", () => ({ level: 1 }));
 *     tower(player).level++;
 */
export function memory<State extends object, Of extends Owner = Player>(name: string, defaults: () => State) {
  const open = opener(name, defaults);
  return (owner: Of) => open(owner, owner.record.features);
}

/** A memory that all players of a realm have in common. */
export function realmMemory<State extends object>(name: string, defaults: () => State) {
  const ofRealm = memory<State, Realm>(name, defaults);
  return (who: Player | Realm) => ofRealm("realm" in who ? who.realm : who);
}

/**
 * A memory in parts, such as one for each guild, channel or replay: an action copies only those that it looks at. A
 * part begins when it is first asked for, so ask `has` before you go by an id that a client has sent.
 *
 *     const guilds = entries("Guild", () => ({ name: "", members: [] as number[] }));
 *     guilds(player.realm, 7).members.push(player.id);
 */
export function keyedMemory<State extends object>(name: string, defaults: () => State) {
  const open = opener(name, defaults);
  const start = `${name} `;
  const keyOf = (id: number | string) => `${start}${id}`;
  return Object.assign((who: Owner, id: number | string) => open(who, who.record.features, keyOf(id)), {
    /** The oldest first. */
    ids(who: Owner) {
      who.world.enlist(who);
      const keys = Object.keys(who.record.features);
      return keys.filter((key) => key.startsWith(start)).map((key) => key.slice(start.length));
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

/** What the client has been told since its login. */
export function sessionMemory<State extends object>(name: string, defaults: () => State) {
  const open = opener(name, defaults);
  return (player: Player) => (player.login ? open(player, player.login.told) : defaults());
}

const names = new Set<string>();

function opener<State extends object>(name: string, defaults: () => State) {
  if (names.has(name)) throw new Error(`there are two memories named ${name}`);
  names.add(name);
  const complete = new WeakSet<object>();
  return (owner: Owner, shelf: RestorableRecord, key = name): State => {
    const stored = shelf[key] as State | undefined;
    // What an older version of the feature has stored may lack a field.
    if (stored && !complete.has(stored)) Object.assign(stored, { ...defaults(), ...stored });
    owner.world.touch(owner, shelf, key);
    const state = (shelf[key] ??= defaults()) as State;
    complete.add(state);
    return state;
  };
}
