/** The career, and what it makes of the player's figure. */
import { AppearanceType, measure, memory, type Player, SexType } from "#rules";
import { careers } from "./careers";

export const [{ id: FIRST }] = careers;

export const career = memory("Career", () => ({ careerId: FIRST }));

/** A woman has a body of her own in each career, worn like a look. */
export function bodyOf(player: Player) {
  const type = AppearanceType.Sex;
  const isWoman = measure(player, "SexChange") === SexType.Female;
  return isWoman ? { type, useId: career(player).careerId, level: 1 } : { type };
}

/** For whoever changes the career or the sex. */
export const showBody = (player: Player) =>
  player.push("Appearance_UpdateUseAppearance", { useAppearance: bodyOf(player) });
