import type { Player } from "#rules";

/** The most waves of which the message can tell. */
const MOST_WAVES = 10;
const WHOLE = 10_000n;

type Fight = Pick<Tables["t_fight"], "attack" | "hp"> & { [wave: `mosterId${number}`]: number[] | undefined };

export const wavesOf = (fight: Fight) =>
  Array.from({ length: MOST_WAVES }, (_, i) => fight[`mosterId${i + 1}`] ?? []).filter(
    (wave) => wave.length > 0,
  );

/** In a team's fight a wave also holds marks, which say whose lane follows. No monster has so low an id. */
export const LAST_MARK = 3;

/** The hit points of all monsters of a fight together: the damage that a win takes. */
export function hitPointsOf(player: Player, fight: Fight) {
  const strength = wavesOf(fight)
    .flat()
    .filter((id) => id > LAST_MARK)
    .reduce((all, id) => all + player.row("t_monster", id).strength.hp, 0);
  return (BigInt(strength) * BigInt(Math.round(fight.hp))) / WHOLE;
}
