/*
 * Plays real fights in a running client and then sends the server exaggerated reports, to check
 * where it draws the line between a lucky result and an impossible one. The setup gives the player
 * a strong set of skills and pets, unlocks the bounty boss and speeds up the fights. The two boss
 * tests replace the model's reporting method with a mock, take the figures that the client would
 * have sent, and send multiples of them. The run championship lets real runs go through until the
 * runner gets stuck, and then claims a distance well beyond that point.
 */
import { beforeAll, expect, test, vi } from "vitest";
import { ActivityType, ModelManager, PrivilegeCardType } from "#game";
import { CHAPTERS } from "../../../../../sandbox/balance";
import { ownedPets } from "../../../../../sandbox/features/Pet/ownedPets";
import { SEGMENT_METRES } from "../../../../../sandbox/features/RunChampionship/track";
import { ownedSkills } from "../../../../../sandbox/features/SkillEquip/ownedSkills";
import { fastForwardTo } from "../../../../../sandbox/servers/core/playerSetup";
import { DAY, HOUR, playing } from "../../../../../tests/client";
import { openOfferFight, unlockOfferBoss } from "../OfferRewardBoss/testing";
import { buyWithCoupons } from "../Recharge/testing";
import { BattleConfigure } from "./Const/BattleConfigure";
import { FIGHT_TIMEOUT_SECONDS } from "./endFightForTests";

const client = playing("everything");

/** Together they deal very much damage to a single enemy. */
const SKILLS = [16, 17, 28, 24, 19];
const PETS = [114, 121, 122, 124, 111];
/**
 * Reported damages, as multiples of what this combination deals. `BETTER` leaves room for luck and further upgrades.
 */
const [BETTER, FAR_TOO_MUCH] = [1.5, 4];

/** `HALFWAY`: a chapter. `TOO_FAR`: metres beyond the first milestone that the runner can't reach. */
const [HALFWAY, TOO_FAR] = [130, 800];

/**
 * The position in the list becomes both the slot's key and its `pos`, so [16, 17] gives slot 0
 * with id 16 and slot 1 with id 17.
 */
const inSlots = (ids: number[]) => Object.fromEntries(ids.map((id, pos) => [pos, { id, pos }]));

/**
 * Waits until the speed has really changed, because a fight started earlier would run at the old
 * one and might exceed its timeout.
 */
async function speedUpFights() {
  await buyWithCoupons(client, ActivityType.Privilege, PrivilegeCardType.k_Fight);
  ModelManager.SpeedPrivilegeModel.reqSpeedUp();
  await client.until(() => BattleConfigure.BattleSpeed === 3, "the haste");
}

beforeAll(async () => {
  await client.onServer((player) => {
    ownedSkills.currentPlan(player).squads = inSlots(SKILLS);
    ownedPets.currentPlan(player).squads = inSlots(PETS);
  });
  await client.skip(DAY);
  await unlockOfferBoss(client, CHAPTERS);
  await speedUpFights();
});

/**
 * Returns the arguments of the mock's first call. It goes home first, so that the fight's windows
 * don't stay open during the claims.
 */
async function waitForReport<Report extends unknown[]>(report: { mock: { calls: Report[] } }) {
  await client.until(() => report.mock.calls.length > 0, "the fight's end", FIGHT_TIMEOUT_SECONDS);
  await client.goHome();
  return report.mock.calls[0];
}

test("in the bounty hunt the server accepts the best possible score, but not far more", async () => {
  const { OfferRewardBossModel: model } = ModelManager;
  // The mock swallows the client's own report, so the claims below are the first that the server
  // hears of this fight.
  const report = vi.spyOn(model, "reqFinishBoss").mockImplementation(() => {});
  await client.open("OfferEnterView");
  await openOfferFight(client);
  const [score, battleTime, num] = await waitForReport(report);
  const claim = (times: number) =>
    client.request("Activity_BossReward_FinishBoss", { score: Math.round(times * score), battleTime, num });
  // With a score of 1000, 4000 must be refused and 1500 accepted. The refused claim comes first,
  // so this also shows that a refusal doesn't use up the fight.
  await expect(claim(FAR_TOO_MUCH)).rejects.toThrow("DataError");
  await claim(BETTER);
});

test("in the guild boss fight the server accepts the highest possible damage, but not far more", async () => {
  const report = vi.spyOn(ModelManager.GuildBossModel, "reqEnterGuildBoss").mockImplementation(() => {});
  await client.open("GuildBossFightView");
  const [damage, id, battleTime] = await waitForReport(report);
  const claim = (times: number) =>
    client.request("Guild_EndGuildBoss", { score: Math.round(times * Number(damage)), battleTime, id });
  await expect(claim(FAR_TOO_MUCH)).rejects.toThrow("DataError");
  await claim(BETTER);
});

test("in the run championship the server accepts the furthest milestone that the runner can reach, but none far beyond it", async () => {
  await client.enterNew("oneHour");
  await client.onServer((player) => fastForwardTo(player, HALFWAY));
  await client.comeBack();
  await client.stopFighting();
  // Needed again, since `enterNew` has switched to a player who lacks the purchase made in
  // `beforeAll`.
  await speedUpFights();
  const { RunChampionshipModel: model } = ModelManager;
  const reached = () => model.playerInfo?.value ?? 0;
  // Runs again as long as the last run made progress and ended exactly on a milestone. Starting at
  // -1 lets the first run happen even if nothing has been reached yet. A run without progress also
  // ends the loop, and the expectation below then fails if the runner stands on a milestone.
  for (let from = -1; reached() > from && reached() % SEGMENT_METRES === 0; ) {
    from = reached();
    await client.open("RunChampionshipFightView");
    await client.until(
      () => client.isSeen("RunChampionshipResultView"),
      "the end of the run",
      FIGHT_TIMEOUT_SECONDS,
    );
    await client.goHome();
  }
  expect(reached() % SEGMENT_METRES).toBeGreaterThan(0);
  // Rounds up to the milestone that the runner failed to reach and adds `TOO_FAR`. If segments
  // were 500 metres long and the runner stopped at 1200, this would be 1500 + 800 = 2300, and the
  // report below would claim 2800.
  const mark = SEGMENT_METRES * Math.ceil(reached() / SEGMENT_METRES) + TOO_FAR;
  await client.command("RunChampionship", 3, mark);
  await client.skip(HOUR);
  const report = { value: mark + SEGMENT_METRES, battleTime: 90_000 };
  await expect(client.request("RunChampionship_EndChallenge", report)).rejects.toThrow("DataError");
});
