/*
 * Puts a player with the strength of one chapter in front of the boss of another, starts the fight
 * by tapping, and checks who wins.
 */
import { expect, test } from "vitest";
import { ModelManager } from "#game";
import { BOSS, CHAPTERS } from "../../sandbox/balance";
import { chapterProgress } from "../../sandbox/features/Chapter/progress";
import { fastForwardTo } from "../../sandbox/servers/core/playerSetup";
import { playing } from "../client";

const client = playing("fresh");
const CHALLENGE = "MainUIChapter.com_title.btn_boss";

/** As strong as a player who has won `won` chapters. Returns whether the boss dies. */
async function challenge(chapter: number, won: number) {
  await client.enter(`fresh${won}at${chapter}`);
  const player = client.sandbox.game.world.player(ModelManager.PlayerModel.userid);
  await client.stopFighting();
  // `won` sets only the strength. The chapter is written separately, so that the two can differ.
  player?.inTransaction(() => {
    fastForwardTo(player, won);
    Object.assign(chapterProgress(player), { id: chapter, maxId: chapter, bossFlag: true });
  });
  await client.comeBack();
  await client.wait(3);
  await client.goHome();
  await client.tap("MainUIView", CHALLENGE);
  await client.wait(2);
  // The setup has set `maxId` to this chapter, so only a win lifts it higher.
  const isBeaten = () => ModelManager.ChapterModel.ChapterMaxId > chapter;
  // After a defeat, either the challenge button is back or the failure window shows.
  await client.until(
    () => isBeaten() || client.isSeen("MainUIView", CHALLENGE) || client.isSeen("ChapterFailedView"),
    "the fight to end",
    BOSS.seconds + 20,
  );
  return isBeaten();
}

test.each([30, 130, CHAPTERS])(
  "a player on schedule beats the boss of chapter %i, one who is twenty chapters behind doesn't",
  async (chapter) => {
    // For chapter 30, the first player has won 29 chapters and the second 9.
    expect(await challenge(chapter, chapter - 1)).toBe(true);
    expect(await challenge(chapter, chapter - 21)).toBe(false);
  },
);
