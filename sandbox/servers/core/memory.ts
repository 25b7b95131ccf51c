import type { Shelf } from "./Action";
import type { Owner, Player, Realm } from "./Player";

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
export function shared<State extends object>(name: string, defaults: () => State) {
  const ofRealm = memory<State, Realm>(name, defaults);
  return (who: Player | Realm) => ofRealm("realm" in who ? who.realm : who);
}

/** What the client has been told since its login. */
export function told<State extends object>(name: string, defaults: () => State) {
  const open = opener(name, defaults);
  return (player: Player) => (player.stay ? open(player, player.stay.told) : defaults());
}

const names = new Set<string>();

function opener<State extends object>(name: string, defaults: () => State) {
  if (names.has(name)) throw new Error(`there are two memories named ${name}`);
  names.add(name);
  const complete = new WeakSet<object>();
  return (owner: Owner, shelf: Shelf): State => {
    const stored = shelf[name] as State | undefined;
    // What an older version of the feature has stored may lack a field.
    if (stored && !complete.has(stored)) Object.assign(stored, { ...defaults(), ...stored });
    owner.world.touch(owner, shelf, name);
    const state = (shelf[name] ??= defaults()) as State;
    complete.add(state);
    return state;
  };
}
