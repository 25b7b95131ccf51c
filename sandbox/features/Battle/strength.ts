import type { Player } from "#rules";
import { LAST_MARK, wavesOf } from "../../../src/GamePackage/Game/Modules/Battle/Const/rows";

const WHOLE = 10_000n;

type Fight = Pick<Tables["t_fight"], "attack" | "hp"> & { [wave: `mosterId${number}`]: number[] | undefined };

/** The hit points of all monsters of a fight together: the damage that a win takes. */
export function hitPointsOf(player: Player, fight: Fight) {
  const strength = wavesOf(fight)
    .flat()
    .filter((id) => id > LAST_MARK)
    .reduce((all, id) => all + player.row("t_monster", id).strength.hp, 0);
  return (BigInt(strength) * BigInt(Math.round(fight.hp))) / WHOLE;
}
