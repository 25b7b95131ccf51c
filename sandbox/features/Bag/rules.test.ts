import { expect, test } from "vitest";
import { BagType, itemsIn } from "#rules";
import { TestWorld } from "../../servers/testWorld";

const hero = new TestWorld().enter("oneHour");
const stacks = () =>
  hero.inTransaction((player) =>
    (["Normal", "GiftBox", "Fragment"] as const).flatMap((bag) =>
      itemsIn(player, bag).map((one) => ({ ...one })),
    ),
  );
const idOf = (code: number) => stacks().find((stack) => stack.code === code)?.id ?? 0;

const use = (code: number, amount: number, bagType = BagType.GiftBox, ex?: number) =>
  hero.ask("Bag_UseItem", { itemId: idOf(code), amount, bagType, ex });
const compose = (itemCode: number, composeNum: number) =>
  hero.ask("Bag_ComposeItem", { bagType: BagType.Fragment, itemCode, composeNum });

test.each([
  ["more boxes than there are", () => use(70001, 4), "ItemNotEnough"],
  ["fewer than none", () => use(70001, -1), "ParamError"],
  ["a box in another bag", () => use(70001, 1, BagType.Normal), "ItemNotExist"],
  ["what is no box", () => use(46001, 1, BagType.Fragment), "ItemUseError"],
  ["an option that the box doesn't have", () => use(70011, 1, BagType.GiftBox, 9), "ParamError"],
  ["more wholes than the fragments make", () => compose(46001, 3), "ItemNotEnough"],
  ["no whole", () => compose(46001, 0), "ParamError"],
  ["composing what is no fragment", () => compose(70001, 1), "ItemTypeError"],
  ["turning in what is no role", () => hero.ask("Role_TransformRole", { code: 70003 }), "ItemTypeError"],
])("%s is refused and costs nothing", (_case, request, refusal) => {
  const before = stacks();
  expect(request).toThrow(refusal);
  expect(stacks()).toEqual(before);
});
