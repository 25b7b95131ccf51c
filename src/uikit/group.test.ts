/*
 * Checks both directions between a group and its members: they determine its bounds, while its
 * position and visibility affect them.
 */
import { beforeEach, expect, test } from "vitest";
import { UIComponent, UIGroup, type UIObject } from "./index";

let group: UIGroup;
let members: UIObject[];
beforeEach(() => {
  const screen = new UIComponent();
  group = screen.addChild(new UIGroup());
  members = [20, 80].map((x) => {
    const member = screen.addChild(new UIComponent());
    member.setSize(50, 30);
    member.setPosition(x, 10);
    member.group = group;
    return member;
  });
  // Makes the group update its bounds.
  members[0]!.setPosition(30, 10);
});

const places = () => members.map(({ x, y }) => [x, y]);

test("a group has the bounds of its members, and moving it moves them", () => {
  // From the first member's left edge, 30, to the second one's right edge, 80 + 50 = 130.
  expect([group.x, group.y, group.width, group.height]).toEqual([30, 10, 100, 30]);
  group.setPosition(40, 110);
  expect(places()).toEqual([
    [40, 110],
    [90, 110],
  ]);
  members[1]!.width = 70;
  // The second member now ends at 90 + 70 = 160, and the group starts at 40.
  expect(group.width).toBe(120);
});

test("hiding a group hides its members, and showing it again doesn't show members that are hidden themselves", () => {
  const shown = () => members.map((member) => member.internalVisible);
  group.visible = false;
  members[0]!.visible = false;
  expect(shown()).toEqual([false, false]);
  group.visible = true;
  expect(shown()).toEqual([false, true]);
  group.hideBy("gear:state", true);
  expect(shown()).toEqual([false, false]);
  // A member that leaves the group is no longer hidden by it.
  members[1]!.group = null;
  expect(shown()).toEqual([false, true]);
});
