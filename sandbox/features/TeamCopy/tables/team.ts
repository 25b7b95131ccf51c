import { oneTo } from "../../../balance";
import { table } from "../../../table";
import { ADDED_BY_DEFENCE, FULL_DEFENCE } from "../teamDungeonBalance";

export const t_TeamCopy = table({
  key: "id",
  rows: oneTo(FULL_DEFENCE).map((id) => ({ id, add: ADDED_BY_DEFENCE * id })),
});

/** Made-up teammates. They never appear, because the sandbox fills teams with its bots. */
export const t_TeamRobot = table({
  key: "id",
  refers: { career: "t_Career" },
  rows: [-1, -2, -3].map((id) => ({
    id,
    name: `选手${-id}号`,
    level: 60,
    power: "1000000",
    career: 1001,
    pets: [{ id: 0 }],
  })),
});
