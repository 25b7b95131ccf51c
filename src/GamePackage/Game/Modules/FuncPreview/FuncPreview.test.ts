import { expect, test } from "vitest";
import { ModelManager } from "#game";
import { playing } from "../../../../../tests/client";
import { PreviewState } from "./FuncPreviewModel";

const client = playing("fresh");

test("nothing is promised for a chapter that the player has won already, though they leave the tasks alone", async () => {
  const won = 8;
  await client.command("Chapters", won + 1);
  await client.comeBack();
  await client.open("FuncPreviewView");
  const { FuncPreviewModel: model } = ModelManager;
  const toCome = model
    .getSortConfig()
    .filter((preview) => model.getRewardState(preview) === PreviewState.Locked);
  const chapterOf = (words: string) => Number(/第(\d+)关/.exec(words)?.[1] ?? Number.POSITIVE_INFINITY);
  expect(toCome.filter(({ conditionDesc }) => chapterOf(conditionDesc) <= won)).toEqual([]);
  expect(client.text("FuncPreviewView")).toContain("个主线任务开启");
});
