/*
 * Checks which view a link opens and with which arguments. The view manager's method is replaced
 * by a spy, so no view is really created.
 */
import { afterEach, expect, test, vi } from "vitest";
import { ViewManager } from "#core";
import { ItemType } from "../../Configs/GameDefType/ItemType";
import { useTables } from "../../Configs/testTables";
import { TextJumpUtil } from "./TextJumpUtil";

afterEach(() => vi.restoreAllMocks());

// Without a view, nothing may open: item 22 has a type that isn't handled, item 99 has no row, and
// kind 9 has no entry.
test.each([
  ["1:20", "SkillUpgradeView", { index: 0, config: { id: 3, itemId: 20 }, isTips: true }],
  ["1:21", "RoleInfoView", { heroId: 8 }],
  ["1:22", undefined],
  ["1:99", undefined],
  ["2:3", "EnumView", { openType: 2, tag: 3 }],
  ["3:5", "EnumView", { openType: 1, quality: 5 }],
  ["9:1", undefined],
])("the link %s opens %s", (link, view, args?: object) => {
  useTables({
    t_item: { 20: { type: ItemType.Skill }, 21: { type: ItemType.Role }, 22: { type: ItemType.Equip } },
    t_SkillEquip: { 3: { id: 3, itemId: 20 } },
    t_Hero: { 8: { id: 8, itemId: 21 } },
  });
  const open = vi.spyOn(ViewManager, "openByName").mockReturnValue(undefined);
  TextJumpUtil.doJunmp(link);
  expect(open.mock.calls.map((call) => call.slice(0, 2))).toEqual(view ? [[view, args]] : []);
});
