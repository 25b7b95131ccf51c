/*
 * Checks the rankings' model and the figures drawn for ranked players. Rows are put into the model
 * directly, without a request, to test how names, places and taps are derived from them. The last
 * tests load real figures in a window and compare the paths of their files.
 */
import { expect, test, vi } from "vitest";
import { AppearanceType, ModelManager, RankType, SpineUtil } from "#game";
import { UIComponent } from "#uikit";
import { playing } from "../../../../../tests/client";
import { RankModel } from "./RankModel";

const client = playing("fresh");
const { Chapter, GuildCombat } = RankType;

test("rows of a ranking take over the data of `miniPlayer`, but a guild's row keeps the guild's name", () => {
  const useAppearance = { [AppearanceType.Fashion]: { type: AppearanceType.Fashion, useId: 1 } };
  // `miniPlayer` holds the newer name, but its level 0 must not replace the row's 9.
  const row = () => ({
    id: 5,
    name: "旧名",
    level: 9,
    miniPlayer: { name: "新名", level: 0, career: 1001, useAppearance },
  });
  const player = ModelManager.RankModel.getRankItem(row(), Chapter);
  expect(player).toMatchObject({ name: "新名", level: 9, model: 1001, fashionable: 1 });
  expect(ModelManager.RankModel.getRankItem(row(), GuildCombat).name).toBe("旧名");
  // A fashion goes before the career's model, so the first row gives "jinyi" although its model is
  // 1001. An unknown fashion gives an empty name, and a row with neither gives undefined.
  expect([player, { model: 1001 }, { fashionable: 999 }, {}].map(RankModel.getSpineName)).toEqual([
    "jinyi",
    "jianke",
    "",
    undefined,
  ]);
});

test("ranks follow the latest list, and the player's own one comes from the server or is found in that list", () => {
  const { RankModel: model, PlayerModel } = ModelManager;
  // Position decides, not the row's own `rank`: player 5 is first despite the 7.
  model.setRankDataList(Chapter, [{ id: 5, rank: 7 }, { id: PlayerModel.userid }]);
  expect([model.getPlayerRank(5, Chapter), model.getMyRank(Chapter).rank]).toEqual([1, 2]);
  // The server has sent no own row, and `onlyStored` forbids making one up.
  expect(model.getMyRank(Chapter, true)).toBeUndefined();
  // The places worked out for the first list must be dropped here. The player is no longer listed
  // and gets 0.
  model.setRankDataList(Chapter, [{ id: 6 }, { id: 5 }]);
  expect([model.getPlayerRank(5, Chapter), model.getMyRank(Chapter).rank]).toEqual([2, 0]);
  model.setMyRankData(Chapter, { id: 5, rank: 40 });
  // A rank from the server is kept, although the list doesn't contain the player.
  expect(model.getMyRank(Chapter).rank).toBe(40);
});

test("a tap on a ranking's row opens the profile of its latest player, except for the player's own row", () => {
  const { RankModel: model, PlayerModel, LoginModel } = ModelManager;
  const open = vi.spyOn(PlayerModel, "openPlayerInfo").mockImplementation(() => {});
  const target = new UIComponent();
  // The same target is used for three rows in turn, as in a list that reuses its items. The
  // listener set for 5 must be gone afterwards, or its tap would be counted again.
  for (const id of [5, PlayerModel.userid, 0]) {
    model.setClick(target, { id }, Chapter);
    target.dispatchEvent("uikit_click");
  }
  expect(open.mock.calls).toEqual([[LoginModel.getUnitServerId(), 5]]);
});

test("a player's new figure replaces the last one, and parts that are in no table are left out", async () => {
  const { view: holder } = await client.open("SexEditView");
  const place = holder.addChild(new UIComponent());
  const [first] = RankModel.addSpines(place);
  const parts = RankModel.addSpines(place, {
    [AppearanceType.Fashion]: { useId: 1 },
    [AppearanceType.Mount]: { useId: 9999 },
  });
  await client.wait(0.5);
  // The second call has removed the first figure from the same place.
  expect(first).toMatchObject({ isValid: false });
  // Each kind of part has a fixed position in the result, so a part that is left out or unknown,
  // like mount 9999, leaves a 0 there.
  expect(parts.map((part) => (part ? part.getSpinePath() : part))).toEqual(["Spine/role/jinyi", 0, 0, 0, 0]);
});

test("models of heroes and monsters are found by their ids", async () => {
  const { view } = await client.screen("SexEditView");
  const place = view.addChild(new UIComponent());
  const origin = { x: 0, y: 0 };
  const made = [
    SpineUtil.createModel(place, origin, "stand", 2, true),
    SpineUtil.createModel(place, origin, "stand", 2, true, undefined, 1),
    SpineUtil.createModel(place, origin, "stand", 0, false, "pet/fox"),
    SpineUtil.createModel(place, origin, "stand", -1, false),
    SpineUtil.createHeroDraw(place, origin, 3),
  ];
  // Figures load asynchronously, and the check below counts only those that have finished.
  await client.wait(0.5);
  // The same id 2 gives another figure when the last argument is 1. A given path works without an
  // id, and an unknown id creates nothing, hence undefined.
  expect(made.map((spine) => spine?.isLoadComplete() && spine.getSpinePath())).toEqual([
    "Spine/role/chiyan",
    "Spine/role/jinyi",
    "Spine/pet/fox",
    undefined,
    "Spine/role/taxue",
  ]);
});
