/*
 * Tests the battle's tools one by one, without a whole fight: the clock, the record of random
 * draws, random numbers, geometry, events, number texts, the queue and the state machine. The
 * helpers `running` and `battle` build just the objects that the tested code reads. `withChance`
 * sets the fractions that draws get, so their outcomes can be worked out by hand.
 */
import { describe, expect, test } from "vitest";
import { BattleCampType, BattleRecordMarkType, CharacterState } from "../Const/enums";
import { BattleTimerManager } from "../Manager/BattleTimerManager";
import { ObjQueue } from "../Structure/ObjQueue";
import { StateMachine } from "../Structure/StateMachine";
import { withChance } from "../testing";
import { BattleEventUtil } from "./BattleEventUtil";
import { BattleReportUtil } from "./BattleReportUtil";
import { decimal } from "./bigNumberArithmetic";
import { Dice, toIntegerInRange } from "./Dice";
import { FormulaUtil } from "./FormulaUtil";

describe("the battle's clock", () => {
  function running(speed = 1) {
    const clock = new BattleTimerManager({ getBattleSpeed: () => speed });
    const steps: number[][] = [];
    clock.listen((...step) => steps.push(step));
    clock.resume();
    return { clock, steps };
  }

  // The columns are the speed, the frame lengths in seconds and the expected number of steps.
  // Three frames of 1/60 make 0.05 seconds, enough for one step of 0.033. At speed 1.5, three
  // frames of 0.033 count as 0.1485 seconds, which holds four steps.
  test.each([
    ["at 60 frames per second there is a step every two frames", 1, [1 / 60, 1 / 60, 1 / 60], 1],
    ["time left over after a step counts towards the next", 1, [0.025, 0.025, 0.025, 0.025], 3],
    ["a long frame makes only one step", 1, [0.1], 1],
    ["a long frame leaves at most the time of one more step", 1, [0.1, 0.001, 0.001], 2],
    ["a step may come early by a rounding error", 1, [0.03291], 1],
    ["a step may not come early by more than that", 1, [0.0328], 0],
    ["a higher speed makes more steps, not longer ones", 1.5, [0.033, 0.033, 0.033], 4],
  ])("steps of the battle's clock: %s", (_case, speed, frames, count) => {
    const { clock, steps } = running(speed);
    for (const frame of frames) clock.update(frame);
    // The length passed to listeners stays 0.033 at any of these speeds; the speed comes as the
    // second argument.
    expect(steps).toEqual(Array(count).fill([0.033, speed]));
  });

  test("the battle doesn't make up for the time of a pause", () => {
    const { clock, steps } = running();
    clock.pause();
    // Two seconds pass during the pause. If they were counted, the short frame after `resume`
    // would set off a step.
    for (let frame = 0; frame < 20; frame++) clock.update(0.1);
    clock.resume();
    clock.update(0.01);
    expect(steps).toEqual([]);
  });

  test("a listener removed during a step isn't called, a new one waits for the next step, the others are all called", () => {
    const { clock } = running();
    const calls: string[] = [];
    const leaving = () => calls.push("leaving");
    const first = clock.listen(() => {
      // `first` is called before `leaving` and removes both itself and `leaving`. This checks that
      // removing members in the middle of a step doesn't make the clock skip the listener behind
      // them.
      for (const listener of [first, leaving]) clock.ignore(listener);
      clock.listen(() => calls.push("new"));
    });
    clock.listen(leaving);
    clock.listen(() => calls.push("last"));
    clock.update(1);
    clock.update(1);
    // The first step calls just "last". The second calls "last", then "new", which was added once
    // because `first` was already gone.
    expect(calls).toEqual(["last", "last", "new"]);
  });
});

describe("the record of random draws", () => {
  const { Left, Right } = BattleCampType;
  const { Skill, Dizzy } = BattleRecordMarkType;

  function battle(mode: "records" | "replays", record: number[] = []) {
    const reportUtil = new BattleReportUtil();
    reportUtil.decode(record);
    const battleUtil = {
      reportUtil,
      dice: new Dice(),
      isCanSaveRecord: mode === "records",
      isPlayRecord: mode === "replays",
    };
    const draw = (campType: number, entityId: number, type: number, skillId: number, chance = 3000) =>
      FormulaUtil.isLottery(chance, 10_000, { target: { campType, entityId, battleUtil }, type, skillId });
    return { reportUtil, draw };
  }

  test("a record contains the random draws, but no results that were certain", () => {
    // Three fractions suffice for five draws, as chances of 0 and 10,000 return before drawing.
    // Fraction 0.1 gives 1000, which is within 3000, so the outcome is 1; 0.9 and 0.5 give 9000
    // and 5000, so 0.
    const fractions = [0.1, 0.9, 0.5];
    withChance(() => fractions.shift() ?? 0);
    const { reportUtil, draw } = battle("records");
    for (const chance of [3000, 0, 3000, 10_000, 3000]) draw(Left, 1001, Skill, 1_000_001, chance);
    // An entry consists of side, entity id, type, skill id, the number of outcomes and then the
    // outcomes.
    expect(reportUtil.encode()).toEqual([1, 1001, 0, 1_000_001, 3, 1, 0, 0]);
  });

  test("a replay returns each key's own outcomes, in whatever order they are requested, and then draws new ones", () => {
    // With fraction 0 every new draw here would give 1, so the zeros below can come from nowhere
    // but the record.
    withChance(() => 0);
    const { draw } = battle("replays", [1, 1001, 0, 1_000_001, 3, 1, 0, 0, 2, 30_001, 19, -1, 1, 1]);
    const hero = () => draw(Left, 1001, Skill, 1_000_001);
    expect([hero(), draw(Right, 30_001, Dizzy, -1), hero(), hero()]).toEqual([1, 1, 0, 0]);
    // The hero's three recorded outcomes are used up, so this is a new draw.
    expect(hero()).toBe(1);
  });

  test("a record is sorted by ascending ids; negative ones come last, in the order in which they were added", () => {
    const record = new BattleReportUtil();
    for (const skillId of [-2, 9, -1, 3]) record.savePoint(Left, Skill, 7, skillId, 1);
    // Each entry has one outcome and so takes six numbers, with the skill id at index 3.
    expect(record.encode().filter((_, at) => at % 6 === 3)).toEqual([3, 9, -2, -1]);
  });

  test.each([
    ["runs past its end", [1, 7, 0, 5, 9, 1, 0], [1, 7, 0, 5, 2, 1, 0]],
    ["has a negative count", [1, 7, 0, 5, 1, 1, 1, 7, 0, 6, -5, 1], [1, 7, 0, 5, 1, 1]],
    ["ends within the first values of an entry", [1, 7, 0], []],
  ])("a record is read as far as it is valid when it %s", (_case, damaged, read) => {
    // Encoding again shows what was read: the count of 9 shrinks to the two outcomes present, and
    // an entry with a negative or missing count is dropped.
    expect(battle("replays", damaged).reportUtil.encode()).toEqual(read);
  });
});

test("random numbers stay within their limits", () => {
  // The limits are rounded inwards, to 2 and 3.
  expect([0, 0.999].map((fraction) => toIntegerInRange(1.2, 3.8, fraction))).toEqual([2, 3]);
  // Ten numbers are requested but only five exist, so each comes once.
  expect(FormulaUtil.generateRandomNumbers(4, 10).sort()).toEqual([0, 1, 2, 3, 4]);
  expect(FormulaUtil.generateRandomNumbers(-1, 3)).toEqual([]);
});

// The first circle is a tangent, with a discriminant of 0. The second is met at fractions 1.5 and
// 2.5, beyond the end of the line; the third at 0.7 and 1.7, of which one is enough.
test.each([
  [5, 3, 3, true],
  [20, 0, 5, false],
  [12, 0, 5, true],
])("a line from 0 to 10 and a circle at %d, %d with radius %d meet: %s", (x, y, radius, meets) => {
  expect(FormulaUtil.checkLineCircleIntersect(0, 0, 10, 0, x, y, radius)).toBe(meets);
});

test("a patch script can add an event of its own to a battle", () => {
  const events = new BattleEventUtil();
  const received: unknown[] = [];
  // The cast is for the type checker alone; at run time the name is one the battle doesn't define.
  const name = "OwnEvent" as "HeroUseSkill";
  events.emit(name, 1, 0, 0, 0);
  events.on(name, (...args) => received.push(args));
  events.emit(name, 1, 2, 3, 4);
  events.offAll();
  events.emit(name, 1, 6, 7, 8);
  expect(received).toEqual([[1, 2, 3, 4]]);
});

test("a huge number is converted to text without an exponent", () => {
  // `String` would give 2e+21 here.
  expect(decimal(2e21)).toBe(`2${"0".repeat(21)}`);
});

test("a queue keeps equal members in order, skips destroyed ones, and ignores a second removal", () => {
  const queue = new ObjQueue<{ x: number; name: string; isValid: boolean }>((a, b) => a.x < b.x);
  const [a, b, c, d] = [5, 5, 1, 9].map((x, i) => ({ x, name: "abcd"[i], isValid: true }));
  for (const member of [a, b, c, d]) queue.addObj(member);
  queue.delObj(c);
  queue.delObj(c);
  b.isValid = false;
  const visits: string[] = [];
  queue.forEach((index, { name }) => void visits.push(index + name));
  // After the removal the order is a, b, d. The index doesn't count the skipped b, so d gets 1.
  expect(visits).toEqual(["0a", "1d"]);
});

test("during a state's handler the old state is current; the handler runs once and may request another state", () => {
  const machine = new StateMachine();
  const seen: CharacterState[] = [];
  machine.registerState(CharacterState.Come, () => {
    seen.push(machine.getState());
    // This request waits until `Come` is current; otherwise the handler of `Walking` would see
    // `Standby` too.
    machine.setState(CharacterState.Walking);
  });
  machine.registerState(CharacterState.Walking, () => seen.push(machine.getState()));
  machine.setState(CharacterState.Come);
  // The machine is already walking, so this must not run the handler again.
  machine.setState(CharacterState.Walking);
  expect([...seen, machine.getState()]).toEqual([
    CharacterState.Standby,
    CharacterState.Come,
    CharacterState.Walking,
  ]);
});
