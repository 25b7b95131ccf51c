/*
 * Describes the states in which the skill windows and some skills in a fight are captured. Window
 * examples prepare the player, open the window and perhaps tap something. Fight examples freeze
 * the fight and then cast one skill, recorded as a strip of frames. Skills are picked by their
 * position in the model's rows, so another order of the rows would change what is captured.
 */
import { ModelManager } from "#game";
import type { ClientDriver } from "../../../../../tests/driver/ClientDriver";
import type { Example } from "../../../../../tests/driver/screenExampleFormat";
import { cast, freezeFight } from "../Battle/Skill/castForScreenshots";

/**
 * Read anew at each call, because the model's rows are needed when an example runs and not on
 * import.
 */
const skillRows = () => Object.values(ModelManager.SkillEquipModel.rows);

/**
 * The amounts vary with the position, 3 + (7i % 40), so that the bars differ: 3, 10, 17, 24, 31,
 * 38, then 5 again.
 */
async function giveFragments(client: ClientDriver, kinds: number) {
  for (const [i, { itemId }] of skillRows().slice(0, kinds).entries())
    await client.give(itemId, 3 + ((i * 7) % 40));
}

const open = (client: ClientDriver) => client.open("PlayerMainView", { page: "SkillEquipView" });
/**
 * Returns a function that taps later, in the form that `after` expects.
 */
const tap = (path: string) => (client: ClientDriver) => client.tap("SkillEquipView", path);

const castingSkill = (index: number): Example => ({
  // The fight is frozen first, and its result supplies the hero who casts. The cast takes the
  // row's `skill`, not its `id`.
  after: async (client) => cast((await freezeFight(client)).hero, skillRows()[index].skill),
  strip: { frames: 8, every: 0.17 },
  area: [0, 100, 720, 520],
});

export default {
  "MainUIView:stoneGuard": castingSkill(15),
  "MainUIView:clone": castingSkill(21),
  "MainUIView:dragon": castingSkill(30),
  SkillEquipView: { open, before: (client) => giveFragments(client, 11) },
  "SkillEquipView:late": { open, player: "everything" },
  "SkillEquipView:replacing": { open, player: "everything", after: tap("board.list_all.1.add") },
  "SkillEquipView:plans": { open, player: "everything", after: tap("board.btn_changePlan") },
  SkillEquipBatchSuccessView: {
    before: (client) => giveFragments(client, 10),
    async open(client) {
      await open(client);
      await client.wait(1); // Until the list is filled.
      await client.tap("SkillEquipView", "btn_strengthAll");
    },
    after: (client) => client.wait(1),
  },
  SkillUpgradeView: {
    before: (client) => giveFragments(client, 7),
    // A function, since the rows are read only when the example runs. Position 5 lies within the
    // seven skills prepared above.
    args: () => ({ skillList: skillRows(), index: 5 }),
  },
  "SkillUpgradeView:missing": { args: () => ({ skillList: skillRows(), index: 30 }) },
  "SkillUpgradeView:shared": { args: () => ({ config: skillRows()[20], level: 35, isShare: true }) },
  SkillTipsView: { args: () => ({ code: skillRows().at(-1)?.itemId ?? 0 }) },
  SkillPlanSetNameView: { args: { callBack() {} } },
  SkillPreinstallView: { player: "everything", args: { planId: 1 } },
  "SkillPreinstallView:choosing": {
    player: "everything",
    args: { planId: 1 },
    after: (client) => client.tap("SkillPreinstallView", "list_equip.1.comboBox"),
  },
} satisfies Examples;
