/*
 * Measures what a player deals to a boss in simulated battle and compares it with the balance
 * plan. The same player is moved on to three chapters in turn. For each, the next chapter's boss
 * is made durable, a new login starts the battle, and a spy collects the hits, which are then
 * summed by source.
 */
import { expect, onTestFinished, test, vi } from "vitest";
import { DynamicConfigData } from "#game";
import { attribute } from "#rules";
import { attackAt, damageAt, PET_DAMAGE, SKILL_DAMAGE } from "../sandbox/balance";
import { equipSkills } from "../sandbox/features/Battle/skills/equippableSkills";
import { pets } from "../sandbox/features/Pet/pets";
import { fastForwardTo } from "../sandbox/servers/core/playerSetup";
import { Monster } from "../src/GamePackage/Game/Modules/Battle/Entity/Monster";
import { SkillType } from "../src/GamePackage/Game/Modules/Battle/Skill/skillEnums";
import { BOSS_FIGHT_ID_OFFSET } from "../src/GamePackage/Game/Modules/Chapter/sharedWithServer";
import { playing } from "./client";

const client = playing("oneHour");
const SECONDS = 120;

/**
 * A hit without a skill counts as id 0. "others" enters the total but neither of the two ratios.
 */
function dealerOf(skillId = 0) {
  if (pets.some(({ attack }) => attack.id === skillId)) return "pets";
  if (equipSkills.some(({ skill }) => skill === skillId)) return "skills";
  const isAttack = DynamicConfigData.t_skill[skillId]?.skillType === SkillType.NormalAttack;
  return isAttack ? "hero" : "others";
}

test.each([28, 130, 299])(
  "after chapter %i, a player on schedule deals the planned damage to the boss: in all, by skills and by pets",
  async (chapter) => {
    await client.onServer((player) => fastForwardTo(player, chapter));
    // The boss has to survive the test, and deal almost no damage.
    const { t_Chapter, t_fight } = DynamicConfigData;
    const boss = t_fight[t_Chapter[chapter + 1].monsterFight + BOSS_FIGHT_ID_OFFSET];
    globalThis.testFight = boss.fightId;
    const before = { ...boss };
    // Registered before the boss is changed, so that the shared table is restored even if the test
    // fails midway.
    onTestFinished(() => {
      globalThis.testFight = undefined;
      Object.assign(boss, before);
    });
    Object.assign(boss, { hp: 20 * boss.hp, attack: 1, maxTime: 0 });
    await client.comeBack();
    await client.wait(8);

    const harmed = vi.spyOn(Monster.prototype, "onHarmed");
    await client.wait(SECONDS);
    const dealt = { hero: 0, skills: 0, pets: 0, others: 0 };
    // Dividing here turns the sums into damage per second: a hit of 1200 adds 10. The spy still
    // runs the real method, so the battle goes on normally.
    for (const [amount, , , skill] of harmed.mock.calls)
      dealt[dealerOf(skill?.skillId)] += Number(amount) / SECONDS;
    harmed.mockRestore();

    const attack = await client.onServer((player) => Number(attribute(player, "finalAttack")));
    const planned = {
      all: [
        Object.values(dealt).reduce((sum, part) => sum + part) / attack,
        damageAt(chapter) / attackAt(chapter),
        1.3,
      ],
      skills: [dealt.skills / dealt.hero, SKILL_DAMAGE, 1.6],
      pets: [dealt.pets / dealt.hero, PET_DAMAGE, 1.6],
    };
    // Too much and too little count alike: with a leeway of 1.3, 1.5 seen for a plan of 2 gives
    // 1.33 and fails. If the hero deals nothing, the ratios become `Infinity` or `NaN`, which fail
    // as well.
    for (const [what, [seen, plan, leeway]] of Object.entries(planned))
      expect(Math.max(seen / plan, plan / seen), `${what}: ${seen} for ${plan}`).toBeLessThan(leeway);
  },
);
