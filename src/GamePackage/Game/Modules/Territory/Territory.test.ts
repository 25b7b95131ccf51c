/*
 * Checks that the territory page catches up when a feature is unlocked while the page is closed,
 * by comparing a button's state, a money item and the number of effects before and after.
 */
import { expect, test } from "vitest";
import { ModelManager } from "#game";
import { opensAt } from "../../../../../sandbox/balance";
import { playing } from "../../../../../tests/client";

const client = playing("oneHour");
const PAGE = "TerritoryView";

test("a place of the territory that is unlocked while the page is hidden looks unlocked when the player returns", async () => {
  await client.open(PAGE);
  const readState = () => [
    client.find(PAGE, "cmp.btn_xiulian").pageOf("state"),
    client.isSeen(PAGE, "cmp.moneyItem2"),
    client.find(PAGE, "cmp.effect").node.children.length,
  ];
  const [, , lights] = readState();
  expect(readState()).toEqual(["locked", false, lights]);
  await client.close(PAGE);
  await client.command("Chapters", opensAt.research + 1);
  ModelManager.ChapterModel.updateChapterData();
  await client.wait(1);
  await client.open(PAGE);
  // Research has two rows in the view's list of effects, so two skeletons join those that were
  // there before.
  expect(readState()).toEqual(["open", true, Number(lights) + 2]);
  await client.tap(PAGE, "cmp.btn_xiulian");
  await client.screen("ResearchView");
});
