/** The player's career, and the body that the hero has in it. */
import { AppearanceType, measure, type Player, SexType, storedState } from "#rules";
import { careers } from "./careers";

export const [{ id: FIRST_CAREER_ID }] = careers;

export const career = storedState("Career", () => ({ careerId: FIRST_CAREER_ID }));

/** Returns the hero's body. Female heroes have a different one in each career, which is sent like an outfit. */
export function bodyOf(player: Player) {
  const type = AppearanceType.Sex;
  const isWoman = measure(player, "SexChange") === SexType.Female;
  return isWoman ? { type, useId: career(player).careerId, level: 1 } : { type };
}

/**
 * Sends the client the look of the hero's body, which depends on career and sex. Call it when one of them has changed.
 */
export const showBody = (player: Player) =>
  player.push("Appearance_UpdateUseAppearance", { useAppearance: bodyOf(player) });
