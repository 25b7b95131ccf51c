/*
 * Sends every command of `TestTypeDict` with its suggested values and collects the refusals, so
 * that a failure lists them all at once.
 */
import { expect, test } from "vitest";
import { TestType } from "../../src/GamePackage/Configs/GameDefType/TestType";
import { TestTypeDict } from "../../src/GamePackage/Configs/GameDefType/TestTypeDict";
import { TestWorld } from "./testWorld";

/** Refused unless their event takes place. */
const OF_EVENTS = [TestType.EggLottery];

test("every test command accepts the values that its window suggests", () => {
  const refused = Object.entries(TestTypeDict).flatMap(([type, { desc, ...parameters }]) => {
    const values = [1, 2, 3, 4, 5].map((i) => String(parameters[`parme${i as 1}`]?.value || 0));
    // The fifth value is sent as `msg` unless it is "0", which also stands for a missing one; then
    // the fourth is sent.
    const [value1, value2, value3, text, money] = values;
    // A new world for each command keeps the effects of one from changing the outcome of the next.
    const hero = new TestWorld().enter("oneHour");
    const { ret, msg } = hero.request("Test_Cmd", {
      type: Number(type),
      value1: Number(value1),
      value2: Number(value2),
      value3: Number(value3),
      msg: money === "0" ? text : money,
    });
    return ret === 1 && !OF_EVENTS.includes(Number(type)) ? `${desc}: ${msg}` : [];
  });
  expect(refused).toEqual([]);
});
