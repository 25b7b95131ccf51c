/*
 * Checks that bad requests to open, combine or convert items fail with the expected error and
 * leave the bags as they were. One player serves all cases: as each must change nothing, none
 * depends on those before it.
 */
import { expect, test } from "vitest";
import { BagType, itemsIn } from "#rules";
import { TestWorld } from "../../servers/testWorld";

const hero = new TestWorld().enter("oneHour");
/**
 * Copies each stack, so that a snapshot taken before a request can't change along with the live
 * bag.
 */
const stacks = () =>
  hero.inTransaction((player) =>
    (["Normal", "GiftBox", "Fragment"] as const).flatMap((bag) =>
      itemsIn(player, bag).map((one) => ({ ...one })),
    ),
  );
/**
 * Requests name a stack by its id, so it is looked up by code at each call; 0 if none of the three
 * bags has the code.
 */
const idOf = (code: number) => stacks().find((stack) => stack.code === code)?.id ?? 0;

const use = (code: number, amount: number, bagType = BagType.GiftBox, ex?: number) =>
  hero.request("Bag_UseItem", { itemId: idOf(code), amount, bagType, ex });
const compose = (itemCode: number, composeNum: number) =>
  hero.request("Bag_ComposeItem", { bagType: BagType.Fragment, itemCode, composeNum });

test.each([
  ["opening more boxes than the player has", () => use(70001, 4), "ItemNotEnough"],
  ["opening a negative number of boxes", () => use(70001, -1), "ParamError"],
  ["opening a box from the wrong bag", () => use(70001, 1, BagType.Normal), "ItemNotExist"],
  ["opening something that isn't a box", () => use(46001, 1, BagType.Fragment), "ItemUseError"],
  ["choosing an option that the box doesn't have", () => use(70011, 1, BagType.GiftBox, 9), "ParamError"],
  ["combining more fragments than the player has", () => compose(46001, 3), "ItemNotEnough"],
  ["combining fragments into zero items", () => compose(46001, 0), "ParamError"],
  ["combining something that isn't a fragment", () => compose(70001, 1), "ItemTypeError"],
  [
    "converting something that isn't a hero's card",
    () => hero.request("Role_TransformRole", { code: 70003 }),
    "ItemTypeError",
  ],
])("in the bag, %s is refused and costs nothing", (_case, request, refusal) => {
  const before = stacks();
  // The request is passed uncalled, so that expect runs it and catches the error.
  expect(request).toThrow(refusal);
  expect(stacks()).toEqual(before);
});
