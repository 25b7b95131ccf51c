/*
 * Spends the two baits one after the other, trying to raise the level after each cast, and reports
 * the rod's progress as a fraction.
 */
import { ROD_LEVELS } from "../../sandbox/balance";
import { BAITS, waters } from "../../sandbox/features/FishGame/fishKindsPlacesAndBaits";
import type { HeadlessPlayer } from "./HeadlessPlayer";

const BITES = 1;
const WON = 1;

/** Two of three casts are at the furthest open place, the others at the nearest. */
export function fish(me: HeadlessPlayer) {
  const furthestFirst = waters.toReversed();
  for (const code of [BAITS.hopper, BAITS.worm])
    for (let turn = 0; me.ownedAmount(code) > 0; turn++) {
      // Turn 0 starts with the nearest place, turns 1 and 2 with the furthest, then again from the
      // start.
      const places = turn % 3 ? furthestFirst : waters;
      const cast = places.map(
        ({ id }) =>
          () =>
            me.tryRequest("FishGame_StartFish", { id, code }),
      );
      // Sends casts until one is accepted. They are wrapped in functions so that the rest are
      // never sent.
      const bite = cast.reduce<ReturnType<(typeof cast)[number]>>((done, next) => done ?? next(), undefined);
      if (!bite) return;
      if (bite.result === BITES && me.tryRequest("FishGame_QueryFishInfo", { result: WON })?.isQte)
        me.tryRequest("FishGame_GetHighFish", { result: WON });
      me.repeatUntilRefused("FishGame_LevelUp", {});
    }
}

export const rodProgress = (me: HeadlessPlayer) =>
  me.whileOnline((hero) => hero.last("FishGame_SyncFishGameInfo")?.info.level ?? 0) / ROD_LEVELS;
