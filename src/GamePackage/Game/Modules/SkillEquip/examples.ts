/*
 * Describes example states of the skill windows for a test client. Each entry can name the player,
 * prepare with `before`, open the window with `open` or `args`, and act on it with `after`. The
 * helpers at the top give fragments and tap parts of the skill page.
 */
import { ModelManager } from "#game";
import type { Visitor } from "../../../../../tests/visitor/Visitor";

/**
 * A function, so that the rows are read when an example runs and not when this module is loaded.
 */
const scrolls = () => Object.values(ModelManager.SkillEquipModel.rows);

/**
 * Gives the first `kinds` skills differing amounts from 3 to 42: the first gets 3, the second 10,
 * the sixth 38, and the seventh 5, since 42 % 40 is 2.
 */
async function giveFragments(client: Visitor, kinds: number) {
  for (const [i, { itemId }] of scrolls().slice(0, kinds).entries())
    await client.give(itemId, 3 + ((i * 7) % 40));
}

const open = (client: Visitor) => client.open("PlayerMainView", { page: "SkillEquipView" });
const tap = (path: string) => (client: Visitor) => client.tap("SkillEquipView", path);

export default {
  SkillEquipView: { open, before: (client) => giveFragments(client, 11) },
  "SkillEquipView:late": { open, player: "everything" },
  "SkillEquipView:replacing": { open, player: "everything", after: tap("board.list_all.1.add") },
  "SkillEquipView:plans": { open, player: "everything", after: tap("board.btn_changePlan") },
  SkillEquipBatchSuccessView: {
    before: (client) => giveFragments(client, 10),
    async open(client) {
      // Calls the helper above, not itself: a method's name isn't in scope in its own body.
      await open(client);
      await client.tap("SkillEquipView", "btn_strengthAll");
    },
    after: (client) => client.pass(1),
  },
  SkillUpgradeView: {
    before: (client) => giveFragments(client, 7),
    // Index 5 is among the seven skills that got fragments, so this one has 38.
    args: () => ({ skillList: scrolls(), index: 5 }),
  },
  "SkillUpgradeView:missing": { args: () => ({ skillList: scrolls(), index: 30 }) },
  "SkillUpgradeView:shared": { args: () => ({ config: scrolls()[20], level: 35, isShare: true }) },
  SkillPlanSetNameView: { args: { callBack() {} } },
  SkillPreinstallView: { player: "everything", args: { planId: 1 } },
  "SkillPreinstallView:choosing": {
    player: "everything",
    args: { planId: 1 },
    after: (client) => client.tap("SkillPreinstallView", "list_equip.1.comboBox"),
  },
} satisfies Examples;
