import { drawn, type Picture } from "../../art/Picture";
import { backdrop } from "../../art/scenery/framed";
import { place } from "../../art/svg";
import { rowFiles } from "../Copy/posters";
import { lanes, pass, plinth, seal } from "./art/gate";
import { GATE } from "./gate";

export const pictures: Record<string, Picture> = {
  gateSeal: drawn(190, 190, () => place(95, 95, seal(false))),
  gateSeal_lit: drawn(190, 190, () => place(95, 95, seal(true))),
  plinth: drawn(300, 120, () => place(150, 40, plinth(130, false))),
  plinth_taken: drawn(300, 120, () => place(150, 40, plinth(130, true))),
};

export const files: Record<string, Picture> = {
  "UI/TeamCopy/gate.jpg": backdrop("#27495E", "#587478", () => [place(0, 160, ...pass().flat())]),
  "UI/TeamCopy/team_battle.png": backdrop("#36546A", "#4A6A54", () => [place(0, 160, ...lanes().flat())]),
  ...rowFiles(GATE, "stronghold", "golem"),
};
