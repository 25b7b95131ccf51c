/*
 * Prepares each window of the run for a picture: which account to use, what to do beforehand,
 * which arguments to pass and how long to wait afterwards. Steps in `before` change the model or
 * the server's state, and the clock is shared with other examples, so `runSegment` first makes
 * sure that a season is running.
 */
import { DynamicConfigData, ModelManager, serverTime, TimeLib } from "#game";
import { type ClientDriver, DAY, HOUR } from "../../../../../tests/driver/ClientDriver";

const STRONG = { player: "everything" } as const;
const SECOND_MS = 1000;

async function runSegment(client: ClientDriver) {
  // Earlier examples have moved the same clock, perhaps into the break between two seasons.
  const { RunChampionshipModel } = ModelManager;
  // One second past the end of the break, so that the new season has surely begun.
  if (!RunChampionshipModel.isRunning) await client.comeBack(RunChampionshipModel.getLeftTimeSec() + 1);
  const { value = 0 } = ModelManager.RunChampionshipModel.playerInfo ?? {};
  await client.skip(60);
  // The battle time matches the 60 seconds skipped above, given in milliseconds. The value is 100
  // more than the player's last.
  await client.request("RunChampionship_EndChallenge", { value: value + 100, battleTime: 60 * SECOND_MS });
}

/** To Sunday evening of a new season, after one run. */
async function skipToBreak(client: ClientDriver) {
  await client.command("RunChampionship", 1);
  await runSegment(client);
  const toMonday = TimeLib.nextWeekBeginTime() - serverTime();
  // Three hours before Monday. With 50 hours to go this is 47; with 1 hour to go, -2 would lie in
  // the past, and adding a week gives 166. The remainder takes the week off again where it isn't
  // needed.
  await client.comeBack((toMonday - 3 * HOUR + 7 * DAY) % (7 * DAY));
}

const result = (isWon: boolean) => ({
  meter: isWon ? 1200 : 1164,
  win: isWon,
  reward: isWon ? DynamicConfigData.t_RunChampionshipFight[11].reward : undefined,
});

export default {
  RunChampionshipView: {
    ...STRONG,
    before: runSegment,
    after: (client) => client.wait(2),
  },
  RunChampionshipTipsView: { ...STRONG, after: (client) => client.wait(1.2) },
  RunChampionshipRewardView: {
    ...STRONG,
    // A function, because the model can't be asked before the example runs. A place without
    // rewards gives an empty list.
    args: () => {
      const [gicon, rewards] = ModelManager.RunChampionshipModel.getBoxRewardIcon(1);
      return { gicon, rewards: rewards || [] };
    },
    after: (client) => client.wait(1),
  },
  RunChampionshipTeamView: STRONG,
  RunChampionshipFightView: { ...STRONG, strip: { frames: 12, every: 2.5 } },
  RunChampionshipResultView: { ...STRONG, args: () => result(true), after: (client) => client.wait(1.2) },
  "RunChampionshipResultView:lost": {
    ...STRONG,
    args: () => result(false),
    after: (client) => client.wait(1),
  },
  "RunChampionshipResultView:repeated": {
    ...STRONG,
    before: () => {
      // The run's 800 stays below the best of 1164, so this is a win that sets no new record and
      // brings no reward.
      ModelManager.RunChampionshipModel.playerInfo = { value: 800, maxValue: 1164 };
    },
    args: { meter: 800, win: true },
    after: (client) => client.wait(1),
  },
  "RunChampionshipResultView:automatic": {
    ...STRONG,
    before: () => {
      ModelManager.RunChampionshipModel.autoBattle = true;
    },
    args: () => result(true),
    after: (client) => client.wait(1.2),
  },
  "RunChampionshipView:rest": { ...STRONG, before: skipToBreak, after: (client) => client.wait(2) },
} satisfies Examples;
