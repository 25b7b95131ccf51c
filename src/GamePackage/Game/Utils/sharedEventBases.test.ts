/*
 * Checks a model class that serves an event under another name. It is registered dynamically with
 * the template of the hero summon event, then messages are sent through the dispatcher.
 */
import { expect, test } from "vitest";
import { Dispatcher } from "#core";
import { ModelManager } from "../FMVC/Core/ModelManager";
import { ActivityTemplate } from "./ActivityUtil";
import { ReprintActivityModel } from "./sharedEventBases";

class LinkageDrawModel extends ReprintActivityModel {
  readonly heard: unknown[] = [];

  /**
   * Named after the linkage event, yet in this test it is called for the message of the hero
   * summon event.
   */
  Activity_Linkage_Draw(_event: string, prize: number) {
    this.heard.push(prize);
  }
}

test("an event that shares its code receives its own messages, is found under its own name, and ends with the game", () => {
  ModelManager.addClasses({ LinkageDrawModel });
  const template = ActivityTemplate.HeroSummonDraw;
  ModelManager.addModelDynamic("heroSummonDrawModel", "LinkageDrawModel", template);
  const model = (ModelManager as unknown as { heroSummonDrawModel: LinkageDrawModel }).heroSummonDrawModel;
  const tell = Dispatcher.dispatchEvent as (name: string, prize: number) => void;
  tell("Activity_Linkage_Draw", 1);
  tell("Activity_HeroSummon_Draw", 2);
  // The 1 sent under the method's own name isn't heard, only the 2 sent under the template's.
  expect(model.heard).toEqual([2]);
  expect(model.getModel("LinkageDrawModel")).toBe(model);
  ModelManager.clear();
  // Clearing the manager also removes the property that the dynamic registration added.
  expect(ModelManager).not.toHaveProperty("heroSummonDrawModel");
});
