/*
 * Parks in the first free cell of the player's own yard while the red dot for parking is lit. It
 * fills at most one cell per run, then returns to the yard.
 */
import { ModelManager } from "#game";
import { HOUR } from "../../driver/ClientDriver";
import { PAGE } from "../Finger";
import { returnToWindow } from "../windowHandlers";
import { hasRedDot, type Routines } from "./Routine";

const YARD = "ParkingMainView";

/** Only in the player's own yard. */
export const parking: Routines = {
  parking: {
    module: "Parking",
    every: 4 * HOUR,
    isDue: hasRedDot("M_PARKING"),
    async run(finger) {
      await finger.page(PAGE.territory);
      await finger.enter("TerritoryView", "cmp.btn_Parking");
      await finger.wait(1);
      const { ParkingModel, PlayerModel } = ModelManager;
      const cells = [1, 2, 3, 4] as const;
      const free = cells.find((id) => finger.find(YARD, `mapComp.cell${id}`).pageOf("state") === "free");
      // Cell ids begin at 1, so a falsy value can only mean that no cell is free.
      if (!free || !ParkingModel.canParkByPlayerId(PlayerModel.userid)) return;
      await finger.enter(YARD, `mapComp.cell${free}`);
      await finger.tap("ParkingMyManageView", "btn_use");
      await returnToWindow(finger, YARD);
    },
  },
};
