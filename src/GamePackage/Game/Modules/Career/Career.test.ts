import { expect, test } from "vitest";
import { ViewManager } from "#core";
import { ModelManager, RedManager } from "#game";
import { playing } from "../../../../../tests/client";

const client = playing("oneHour");
const PAGE = "CareerInfoView";
const career = () => ModelManager.PlayerModel.getCareerId();
const open = () => client.open("PlayerMainView", { page: PAGE });
const agree = () => client.tap("AlertView", "yesBtn");

test("a reset takes the voucher before diamonds, and leads back to the first choice", async () => {
  await client.give(100047, 1);
  await open();
  const diamonds = client.money("Diamond");
  await client.tap(PAGE, "btnreset");
  expect(client.text()).toContain("职业重置券");
  await agree();
  expect([career(), client.money("Diamond")]).toEqual([1001, diamonds]);
  expect([client.isSeen(PAGE, "btnreset"), ViewManager.isOpenView("CareerUpView")]).toEqual([false, false]);
  expect(RedManager.getTips("M_CareerUpgrade")).toBe(true);
  await expect(client.ask("Career_Reset", {})).rejects.toThrow("Career_ErrorData");
  await expect(client.ask("Career_Transfer", { id: 1321 })).rejects.toThrow("Career_ErrorConfig");
});

test("the chosen line is taken, celebrated and kept; the next stage waits for its level", async () => {
  await open();
  await client.tap(PAGE, "btnup");
  await client.tap("CareerSelectView", "careerlist.2");
  await client.tap("CareerSelectView", "btnselect");
  await agree();
  await client.screen("CareerUpView");
  await client.pass(3);
  expect(client.text("CareerUpView", "txt_name")).toBe("刀客");
  await client.pass(2);
  expect(ViewManager.isOpenView("CareerUpView")).toBe(false);
  await client.tap(PAGE, "btnup");
  expect(client.text()).toContain("等级不足");
  await expect(client.ask("Career_Transfer", { id: 1321 })).rejects.toThrow("Career_TransferLvError");
  await client.restart(60);
  expect([career(), RedManager.getTips("M_CareerUpgrade")]).toEqual([1310, false]);
});

test("at its level the second branch can be taken, and is the last", async () => {
  await client.command("RoleLevel", 80);
  await client.pass(4);
  await open();
  await client.tap(PAGE, "btnup");
  await client.tap("CareerUpgradeView", "role2.touch");
  await client.tap("CareerUpgradeView", "btnselect");
  await agree();
  await client.pass(5);
  expect([career(), client.text(PAGE, "txtlevelutip")]).toEqual([1322, "满转职业"]);
});

test("the page leads to the heroes and to the talents", async () => {
  await open();
  await client.tap(PAGE, "btn_role");
  await client.screen("PlayerRoleView");
  await client.tap("PlayerMainView", "tabList1.0");
  await client.tap(PAGE, "btn_talent");
  await client.screen("TalentView");
});
