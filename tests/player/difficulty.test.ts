/*
 * Plays real fights through a client to check the balance: a player who has won as many chapters
 * as planned must win, and one 25 chapters behind must lose. Each attempt enters as a new player,
 * moves them forward on the server, opens the fight window, waits until it closes and judges the
 * outcome from the client's models. The bounty boss is judged by the damage dealt instead of by a
 * victory. All tests share one client and one server clock, so the order in which they run
 * matters.
 */
import { expect, test } from "vitest";
import { CopyType, ModelManager } from "#game";
import type { Player } from "#rules";
import {
  COPY_LEVELS,
  copyChapter,
  damageAt,
  MINUTES_A_DAY,
  minutesUntil,
  opensAt,
  stepAt,
  type Unlockable,
} from "../../sandbox/balance";
import { FIGHT_SECONDS as BOUNTY_FIGHT_SECONDS } from "../../sandbox/features/OfferRewardBoss/offerBossBalance";
import { floorsAt } from "../../sandbox/features/Pata/towerBalance";
import { trial } from "../../sandbox/features/WarriorSpirit/trial";
import { FLOORS, floorChapter } from "../../sandbox/features/WarriorSpirit/trialFloors";
import { fastForwardTo } from "../../sandbox/servers/core/playerSetup";
import { FIGHT_TIMEOUT_SECONDS } from "../../src/GamePackage/Game/Modules/Battle/endFightForTests";
import type { FightWindow } from "../../src/GamePackage/Game/Modules/Battle/FightWindow";
import { SkillChoice } from "../../src/GamePackage/Game/Modules/Copy/CopyModel";
import { openOfferFight, skipToTimeOfDay } from "../../src/GamePackage/Game/Modules/OfferRewardBoss/testing";
import { DAY, HOUR, playing } from "../client";

const client = playing("fresh");
const FAR_BEHIND = 25;

/** Until the server has the age at which a player with planned progress wins this chapter. */
async function waitFor(chapter: number) {
  // Counts whole days, rounded down, from the server's present age: if the chapter is planned for
  // day 12.6 and the server is at day 10, this waits 2 days. Zero or less means that an earlier
  // test has already moved the clock far enough.
  const days = Math.floor(minutesUntil(chapter) / MINUTES_A_DAY) - ModelManager.ServerTimeModel.getOpenDay();
  if (days > 0) await client.comeBack(days * DAY);
}

let players = 0;
async function startAs(won: number, more?: (player: Player) => void) {
  // Each start takes a new name, `fresh1`, `fresh2` and so on, so no attempt inherits the progress
  // of the one before.
  await client.enter(`fresh${++players}`);
  client.onServer((player) => {
    fastForwardTo(player, won);
    more?.(player);
  });
  // The progress was changed on the server alone, so the client has to come back before its models
  // are used.
  await client.comeBack();
  await client.stopFighting();
  await client.goHome();
}

async function watch(fight: FightWindow) {
  const isOver = () => fight._isClosing;
  await client.until(isOver, "the fight to end", FIGHT_TIMEOUT_SECONDS);
  // The attempts read the models right after this, so the result gets a moment to arrive there.
  await client.wait(1);
}

/** Fights the enemies that are planned for a chapter, after winning `won` chapters. Returns whether the player wins. */
type Attempt = (chapter: number, won: number) => Promise<boolean>;

const tower: Attempt = async (chapter, won) => {
  await startAs(won);
  // The player starts with `floorsAt(chapter)` as the level, and only a win lifts it: with 40
  // floors, the level must read 41 or more afterwards.
  await client.command("Tower", floorsAt(chapter));
  await watch(await client.open("PataFightView"));
  return ModelManager.PataModel.level > floorsAt(chapter);
};

const spiritTrial: Attempt = async (chapter, won) => {
  const floor = stepAt(floorChapter, FLOORS, chapter);
  // Puts the player one floor below the planned one, so that this fight is for `floor` itself: for
  // floor 12 the id starts at 11, and a win makes the level read 12.
  await startAs(won, (player) => (trial(player).id = floor - 1));
  await watch(await client.open("WarriorSpiritFightView"));
  return ModelManager.WarriorSpiritCopyModel.getCopyLv(false) === floor;
};

const copy =
  (id: CopyType, opening: Unlockable): Attempt =>
  async (chapter, won) => {
    const level = stepAt((level) => copyChapter(opening, level), COPY_LEVELS, chapter);
    await startAs(won);
    await client.command("Copy", 2, id, level - 1);
    // Read after the command and before the fight, because a win is recognised by a ticket being
    // spent: the count must be lower afterwards than here.
    const tickets = ModelManager.CopyModel.getCopyTimesLeft(id);
    // `watch` only waits and would never pick a skill, so the mount fight is told to choose by
    // itself.
    if (id === CopyType.MountCopy) ModelManager.CopyModel.reqSetFlag(id, SkillChoice.Automatic);
    await client.wait(0.2);
    await watch(
      await client.open(id === CopyType.MountCopy ? "MountFightView" : "CopyFightView", { id, level }),
    );
    return ModelManager.CopyModel.getCopyTimesLeft(id) < tickets;
  };

const attempts = {
  tower,
  "spirit trial": spiritTrial,
  "boss copy": copy(CopyType.Copy1, "bossCopy"),
  "gold copy": copy(CopyType.Copy2, "goldCopy"),
  "treasure copy": copy(CopyType.Copy3, "treasures"),
  "mount copy": copy(CopyType.MountCopy, "mount"),
};

// Keep these tests sorted by chapter: each moves the clock on to the day on which players reach its chapter, and the
// clock can't go back.
test.each([
  ["tower", 50],
  ["boss copy", 60],
  ["mount copy", 60],
  ["spirit trial", 120],
  ["gold copy", 130],
  ["tower", 130],
  ["treasure copy", 200],
  ["boss copy", 295],
  ["spirit trial", 295],
  ["tower", 295],
] as const)(
  "the %s of chapter %i is won by a player on schedule, and not by one who is far behind",
  async (attempt, chapter) => {
    await waitFor(chapter);
    // Both players fight on the same server day and differ only in progress: for chapter 60, one
    // has won 60 chapters and the other 35.
    expect(await attempts[attempt](chapter, chapter)).toBe(true);
    expect(await attempts[attempt](chapter, chapter - FAR_BEHIND)).toBe(false);
  },
);

test.each([opensAt.offerBoss, 295])(
  "on an old server the bounty boss lets a player of chapter %i deal a fitting amount of damage",
  async (chapter) => {
    // The server's age stays that of chapter 295 even for the player who has only just reached the
    // boss; only the player's own progress differs between the two cases.
    await waitFor(295);
    await skipToTimeOfDay(client, 12 * HOUR);
    await startAs(chapter);
    await client.open("OfferEnterView");
    await watch(await openOfferFight(client));
    // Without an entry in the ranking the damage counts as 0, so the expectation below fails
    // instead of the property access.
    const dealt = ModelManager.OfferRewardBossModel.myRankData?.value ?? 0;
    // Compares the damage with what `damageAt` gives for the whole fight: if that were 1000 and
    // the fight lasted 30 seconds, more than 15000 would be needed.
    expect(dealt / (BOUNTY_FIGHT_SECONDS * damageAt(chapter))).toBeGreaterThan(0.5);
  },
);
