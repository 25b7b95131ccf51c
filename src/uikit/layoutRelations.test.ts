/*
 * Checks how one object follows another's moves and size changes through its relations. Before
 * each test a screen gets two children; `bind` ties `bound` to the screen or to its sibling, the
 * target is changed by its setters, and `box` shows the result.
 */
import { beforeEach, expect, test } from "vitest";
import { UIComponent, type UIObject } from "./index";
import { relate } from "./layoutRelations";

let parent: UIObject;
let neighbour: UIObject;
let bound: UIObject;
beforeEach(() => {
  const screen = new UIComponent();
  parent = screen;
  neighbour = screen.addChild(new UIComponent());
  bound = screen.addChild(new UIComponent());
  place(parent, 0, 0, 400, 400);
  place(neighbour, 200, 200, 100, 40);
  place(bound, 100, 100, 50, 20);
});

function place(object: UIObject, x: number, y: number, width: number, height: number) {
  object.setPosition(x, y);
  object.setSize(width, height);
}

const bind = (target: UIObject, ...sides: string[]) => relate(bound, [{ target: "", sides }], () => target);
const box = () => [bound.x, bound.y, bound.width, bound.height];

// The parent grows by 100 in width and 200 in height. A centred object therefore moves by 50 and
// 100, while `left-0.25` adds 25 to x and `width-0.5` adds 50 to the width.
test.each([
  ["stays where it is", [], [100, 100, 50, 20]],
  [
    "keeps its distance from the right and bottom edges",
    ["right-right", "bottom-bottom"],
    [200, 300, 50, 20],
  ],
  ["stays centred", ["center-center", "middle-middle"], [150, 200, 50, 20]],
  ["grows by the same amount", ["width-width", "height-height"], [100, 100, 150, 220]],
  ["moves and grows by a fraction of that", ["left-0.25", "width-0.5", "height-0.1"], [125, 100, 100, 40]],
])("when the parent grows, an object with suitable relations %s", (_case, sides, expected) => {
  bind(parent, ...sides);
  parent.setSize(500, 600);
  // A move of the parent must leave the child's own coordinates alone.
  parent.setPosition(7, 7);
  expect(box()).toEqual(expected);
});

test("an object with a layout relation to a sibling moves with it until one of them is removed", () => {
  bind(neighbour, "left-right", "top-bottom");
  neighbour.setPosition(210, 220);
  expect(box()).toEqual([110, 120, 50, 20]);
  neighbour.setSize(105, 47);
  expect(box()).toEqual([115, 127, 50, 20]);
  // Disposal has to take the relation off the sibling as well, or its next move would still shift
  // the box.
  bound.dispose();
  neighbour.setPosition(0, 0);
  expect([box(), neighbour.followers]).toEqual([[115, 127, 50, 20], []]);
});
