/*
 * Checks that the ways to grow stronger really raise the player's power, and that the gain
 * survives a restart. Most of them run through one table-driven test that also checks the cost and
 * the red dot; the war banner and the grade need their own steps. All tests share a single client,
 * so progress carries over from one to the next. For that reason each measures power just before
 * its own taps instead of expecting fixed values.
 */
import { beforeAll, expect, test } from "vitest";
import {
  DynamicConfigData,
  FightAttrType,
  ModelManager,
  type MoneyType,
  RecordType,
  type RedKey,
  RedManager,
} from "#game";
import { type CounterName, increaseCounter } from "#rules";
import { opensAt, taskAfter } from "../sandbox/balance";
import { DAY, playing } from "./client";

const client = playing("oneHour");
const PLENTY = 1e9;

/** A number is an item's code. */
type Resource = keyof typeof MoneyType | number;

interface Upgrade {
  name: string;
  /**
   * A function, because the table is built before beforeAll has run, when the player's data
   * needn't be there yet.
   */
  paidWith(): Resource;
  /** Shown while the player can pay for the upgrade. */
  dot?: RedKey;
  /** Beginning on the home screen, each as "View:path". */
  taps: string[];
  /** Until the power rises. */
  delaySeconds?: number;
}

const page = (button: number) => `MainUIView:mainBottom.list_mainBtns.${button}`;
const heroTab = (tab: number) => [page(0), `PlayerMainView:tabList1.${tab}`];
const TALENTS = [...heroTab(0), "CareerInfoView:btn_talent"];
const RAISE_TALENT = "TalentView:talentWin.btnPanel.btn_upgrade";

const upgrades: Upgrade[] = [
  {
    name: "training",
    paidWith: () => "Gold",
    taps: ["MainUIView:btn_train", "MainUIView:trainPanel.training.attUpItem_1.btn_upgrade"],
  },
  {
    name: "a hero's stage",
    paidWith: () => DynamicConfigData.t_HeroConst[0].item,
    taps: [
      ...[...heroTab(0), "CareerInfoView:btn_role", "PlayerRoleView:btn_upgrade"],
      ...["PlayerUpgradeView:btn_stage", "PlayerRoleStageView:btn_stage"],
    ],
  },
  {
    name: "a skill",
    paidWith: () => ModelManager.SkillEquipModel.owned[0].itemId,
    dot: "M_SkillStrengthAll",
    taps: [...heroTab(1), "SkillEquipView:board.list_all.0", "SkillUpgradeView:foot.btn_strenth"],
  },
  { name: "a talent", paidWith: () => "Talent", dot: "V_Talent_upgrade_1", taps: [...TALENTS, RAISE_TALENT] },
  {
    name: "a high talent",
    paidWith: () => "TalentBreak",
    dot: "V_Talent_upgrade_2",
    taps: [...TALENTS, "TalentView:talentWin.btn_tab2", RAISE_TALENT],
  },
  {
    name: "a breakthrough's stage",
    paidWith: () => "TalentBreak",
    dot: "M_PULLTHROUGH",
    taps: [...heroTab(3), "PullThroughView:btn_upgrade"],
  },
  {
    name: "research",
    // This one takes time: the power is compared only after a day has been skipped.
    paidWith: () => "Crystal",
    dot: "V_Research",
    taps: [page(3), "TerritoryView:cmp.btn_xiulian", "ResearchView:showItemPanel.btn_upgrade"],
    delaySeconds: DAY,
  },
  {
    name: "an outfit",
    paidWith: () => DynamicConfigData.Fashionable[1][1].cost[0].code,
    dot: "V_Fashion_1",
    taps: [...heroTab(0), "CareerInfoView:btn_fashion", "PlayerSettingView:arraySettingView.btn_unlock"],
  },
];

const held = (resource: Resource) =>
  typeof resource === "number" ? client.ownedAmount(resource) : client.money(resource);

/**
 * Emptying the purse makes the red dot's state predictable, whatever earlier tests left over. The
 * wait lets the dot follow.
 */
async function takeAway(resource: Resource) {
  await client.setAmount(resource, 0);
  await client.wait(1);
}

async function tapAll(taps: string[]) {
  await client.goHome();
  // Splits "View:path" at the colon, so a path must not contain another one.
  for (const [view, path] of taps.map((tap) => tap.split(":"))) {
    await client.tap(view, path);
    await client.wait(0.5);
  }
}

async function comeBack(how: "comeBack" | "restart") {
  await client[how](1);
  await client.stopFighting();
}

/**
 * The restart must bring back exactly the same power, not just a higher one than before, so a gain
 * that exists only on the client fails here.
 */
async function expectLastingGain(weak: number) {
  const strong = client.power();
  expect(strong).toBeGreaterThan(weak);
  await comeBack("restart");
  expect(client.power()).toBe(strong);
}

// Moves the player past the chapter that opens high talents and meets the first condition of the
// second breakthrough entry, so that the upgrades in the table are within reach.
beforeAll(async () => {
  await client.command("Chapters", opensAt.highTalents + 1);
  await client.command("Task", taskAfter(opensAt.highTalents));
  await client.command("ModifyPlayer", 1, DynamicConfigData.t_PullThroughConfig[1].condition[0].val);
  await comeBack("comeBack");
});

test.each(upgrades)(
  "$name costs something, raises power and lasts",
  async ({ paidWith, dot, taps, delaySeconds }) => {
    const resource = paidWith();
    // Does nothing for upgrades without a red dot, such as training.
    const expectDot = (isLit: boolean) => dot && expect(RedManager.getTips(dot)).toBe(isLit);
    await takeAway(resource);
    expectDot(false);
    await client.give(resource, typeof resource === "number" ? 999 : PLENTY);
    await client.wait(1);
    expectDot(true);
    // Both values are taken after the gift and before the taps, so receiving the resource can't
    // pass for the upgrade's gain.
    const [weak, rich] = [client.power(), held(resource)];
    await tapAll(taps);
    expect(held(resource)).toBeLessThan(rich);
    if (delaySeconds) await client.skip(delaySeconds);
    // With the resource gone the dot must go out again, even though the upgrade may have a next
    // level.
    await takeAway(resource);
    expectDot(false);
    await expectLastingGain(weak);
  },
);

// The dot is checked in three moments: lit once the player has the means, out after the banner was
// used, and lit again a day later.
test("the war banner's red dot appears once a day, and its attributes raise the power and last", async () => {
  const isLit = () => RedManager.getTips(ModelManager.ContractModel.redKey);
  await client.give("Contract", PLENTY);
  await client.wait(1);
  expect(isLit()).toBe(true);
  const weak = client.power();
  await tapAll([
    page(3),
    "TerritoryView:cmp.btn_guild",
    ...[0, 1, 2].map((row) => `ContractView:list.${row}`),
  ]);
  await expectLastingGain(weak);
  // Accepts undefined as well as false, unlike the checks with toBe.
  expect(isLit()).toBeFalsy();
  await client.restart(DAY);
  await client.wait(1);
  expect(isLit()).toBe(true);
});

test("a grade raises the power and lasts", async () => {
  const { GradeModel } = ModelManager;
  const level = GradeModel.getCurLevel();
  await client.stopFighting();
  await client.give("Gold", 1e18);
  // Fulfils the grade's tasks by raising their counters directly on the server, instead of playing
  // through them.
  for (const { recordType, count } of GradeModel.tasks)
    client.onServer((player) => increaseCounter(player, RecordType[recordType] as CounterName, count));
  // Levels an attribute until the grade's progress is full; the large gift of gold above keeps
  // this from running dry.
  while (GradeModel.getExpPercent() < 100)
    await client.request("Role_AttrLevelUp", { id: FightAttrType.attack, level: 3 });
  // Taken after the attribute levels, so that only the grade's own gain counts.
  const weak = client.power();
  await tapAll(["MainUIView:titlePanel", "GradeView:btn_upgrade"]);
  await expectLastingGain(weak);
  // Fetched through ModelManager again, so the check doesn't depend on the object taken before the
  // restart.
  expect(ModelManager.GradeModel.getCurLevel()).toBe(level + 1);
});
