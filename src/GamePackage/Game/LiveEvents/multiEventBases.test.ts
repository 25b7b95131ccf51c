/*
 * Checks, through the real dispatcher and ModelManager, that a model added dynamically with an
 * activity template hears the template's own message name instead of the shared one its handler is
 * named after.
 */
import { expect, test } from "vitest";
import { Dispatcher } from "#core";
import { classes } from "../../published";
import { ModelManager } from "../FMVC/Core/ModelManager";
import { ActivityTemplate } from "../Utils/ActivityUtil";

class LinkageDrawModel extends classes.ReprintActivityModel {
  readonly received: unknown[] = [];

  Activity_Linkage_Draw(_event: string, prize: number) {
    this.received.push(prize);
  }
}

test("an event that shares its code receives its own messages, is found under its own name, and ends with the game", () => {
  ModelManager.addClasses({ LinkageDrawModel });
  const template = ActivityTemplate.HeroSummonDraw;
  ModelManager.addModelDynamic("heroSummonDrawModel", "LinkageDrawModel", template);
  const model = (ModelManager as unknown as { heroSummonDrawModel: LinkageDrawModel }).heroSummonDrawModel;
  const dispatch = Dispatcher.dispatchEvent as (name: string, prize: number) => void;
  // After the renaming the model no longer listens to this shared name, so 1 must not arrive and
  // only 2 is recorded.
  dispatch("Activity_Linkage_Draw", 1);
  dispatch("Activity_HeroSummon_Draw", 2);
  expect(model.received).toEqual([2]);
  // Asked for by its class name, yet the template leads to the instance stored as
  // heroSummonDrawModel.
  expect(model.getModel("LinkageDrawModel")).toBe(model);
  ModelManager.clear();
  expect(ModelManager).not.toHaveProperty("heroSummonDrawModel");
});
