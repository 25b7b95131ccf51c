import { AppearanceType, measure, type Player, SexType, storedState } from "#rules";
import { FIRST_CAREER_ID } from "./careers";

export const career = storedState("Career", () => ({ careerId: FIRST_CAREER_ID }));

/** Female heroes have a different body in each career, which is sent like an outfit. */
export function bodyOf(player: Player) {
  const type = AppearanceType.Sex;
  const isWoman = measure(player, "SexChange") === SexType.Female;
  return isWoman ? { type, useId: career(player).careerId, level: 1 } : { type };
}

/** Call it when the player's career or sex has changed. */
export const showBody = (player: Player) =>
  player.push("Appearance_UpdateUseAppearance", { useAppearance: bodyOf(player) });
