/*
 * Checks the order of a component's children and the lookup by name. Each test starts with
 * children a to e; inOrder() reads the logical order and drawn() the order in which the container
 * draws them, which may also hold engine nodes and follow a render order.
 */
import { beforeEach, expect, test } from "vitest";
import { Node } from "#engine";
import { UIComponent, type UIObject } from "./index";

let holder: UIComponent;
beforeEach(() => {
  holder = new UIComponent();
  for (const name of "abcde") add(name);
});

function add(name: string, index?: number) {
  const child = holder.addChild(new UIComponent(), index);
  child.name = name;
  return child;
}

const inOrder = () => holder.children.map(({ name }) => name).join("");
/** From back to front. Engine nodes are shown as a dot. */
const drawn = () =>
  holder.container.drawnChildren.map(({ owner }) => (owner as UIObject | null)?.name ?? ".").join("");

test("children are drawn in their order, and engine nodes where they were inserted", () => {
  holder.addChildByNode(new Node());
  add("f");
  // The node came after e and before f, and it has no place among the children.
  expect([inOrder(), drawn()]).toEqual(["abcdef", "abcde.f"]);
  add("x", 1);
  holder.setChildIndex(holder.getChild("f")!, 0);
  holder.setChildIndex(holder.getChild("a")!, 3);
  expect([inOrder(), drawn()]).toEqual(["fxbacde", "fxbacde."]);
  // At the last index, f is drawn behind e and also behind the engine node in the sequence, so in
  // front of both on the screen.
  holder.setChildIndex(holder.getChild("f")!, 6);
  expect([inOrder(), drawn()]).toEqual(["xbacdef", "xbacde.f"]);
  holder.removeChildAt(2, true);
  expect([inOrder(), drawn()]).toEqual(["xbcdef", "xbcde.f"]);
});

// With arch, drawing goes from the children farthest from the apex to the apex itself, so b at
// index 1 is in front.
test.each([
  ["ascent", 0, "abcde"],
  ["descent", 0, "edcba"],
  ["arch", 1, "edacb"],
] as const)(
  "with the render order %s and the apex %i, children are drawn in the order %s",
  (order, apex, expected) => {
    holder.setChildrenRenderOrder(order, apex);
    expect(drawn()).toBe(expected);
    // A sorting order overrides the render order, even when that is set again.
    holder.getChild("c")!.sortingOrder = 5;
    holder.setChildrenRenderOrder(order, apex);
    expect(drawn().at(-1)).toBe("c");
  },
);

test("a child is found by its name, or by a path through its parents", () => {
  const inner = (holder.getChild("b") as UIComponent).addChild(new UIComponent());
  inner.name = "inner";
  expect([holder.getChild("b.inner"), holder.getChild("b/inner")]).toEqual([inner, inner]);
  // The search does not descend by itself, and a path fails if its first or its last part is
  // missing.
  expect([holder.getChild("inner"), holder.getChild("b.inner.title"), holder.getChild("z.inner")]).toEqual([
    null,
    null,
    null,
  ]);
  // A dot in a name must not be mistaken for a path.
  inner.name = "with.dot";
  holder.addChild(inner);
  expect(holder.getChild("with.dot")).toBe(inner);
});
