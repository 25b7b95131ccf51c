import { expect, test } from "vitest";
import { Clock, Stage } from "#engine";
import {
  type ChildData,
  createObject,
  type StepData,
  type UIComponent,
  type UIObject,
  UIPackage,
  UIRoot,
} from "./index";

const TENTH = 0.1;

/** A component with the children a and b, and a movement of these steps. */
function componentWith(...steps: StepData[]) {
  const child = (name: string): ChildData => ({ type: "graph", name, xy: [0, 0], size: [10, 10] });
  const children = [child("a"), child("b")];
  const transitions = [{ name: "t", steps: steps.map((step) => ({ ease: "linear", ...step })) }];
  const Moving = { type: "component", id: "0001", size: [100, 100], children, transitions } as const;
  UIPackage.add({ id: "movement", name: "Movement", pages: [], items: { Moving: Moving as never } }, []);
  UIRoot.start(new Stage());
  return UIRoot.instance.addChild(createObject("Movement", "Moving") as UIComponent);
}

/** What a question about an object answers now and after each tenth of a second. */
function follow(steps: number, question: () => number) {
  const answers = [question()];
  for (let step = 0; step < steps; step++) {
    Clock.tick(TENTH);
    answers.push(question());
  }
  return answers.map((answer) => Math.round(answer * 100) / 100);
}

const alphaOf = (object: UIObject) => () => object.alpha;

test("what comes in late waits where it comes from, and what goes again is there first", () => {
  const component = componentWith(
    { time: 0, target: "a", action: "alpha", from: 0, to: 1, duration: 0.2 },
    { time: 0.3, target: "a", action: "alpha", from: 1, to: 0, duration: 0.1 },
    { time: 0.2, target: "b", action: "alpha", from: 0, to: 1, duration: 0.1 },
  );
  const [a, b] = component.children as [UIObject, UIObject];
  const movement = component.getTransition("t")!;
  movement.play();
  expect(follow(4, alphaOf(b))).toEqual([0, 0, 0, 1, 1]);
  movement.play();
  expect(follow(5, alphaOf(a))).toEqual([0, 0.5, 1, 1, 0, 0]);
  movement.setToStart();
  expect([a.alpha, b.alpha, movement.playing]).toEqual([0, 0, false]);
});

test("a step goes to and fro as often as it says, and a movement as often as it is told", () => {
  const component = componentWith({
    time: 0,
    target: "a",
    action: "rotation",
    from: 0,
    to: 20,
    duration: 0.2,
    repeat: 2,
    yoyo: true,
  });
  const turn = () => component.getChild("a")!.rotation;
  const movement = component.getTransition("t")!;
  let ends = 0;
  movement.play(() => ends++);
  expect(follow(7, turn)).toEqual([0, 10, 20, 10, 0, 10, 20, 20]);
  expect(ends).toBe(1);
  movement.timeScale = 2;
  movement.play(() => ends++, 2);
  expect(follow(6, turn)).toEqual([0, 20, 0, 20, 20, 0, 20]);
  expect(ends).toBe(2);
});
