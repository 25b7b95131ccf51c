import { expect, test } from "vitest";
import { AlertUtil, UiKitUtil, ViewManager } from "#core";
import { type Node, Picture, silentVoices } from "#engine";
import { UIPackage } from "#uikit";
import { LazyAtlasPage } from "../src/CorePackage/Utils/lazyAtlasPages";
import { stage } from "../src/main/stage";
import { playing } from "./client";
import { isShown } from "./driver/visibleUi";

// Passing options, even an empty object, gives this test its own process, in which no picture has been loaded yet.
const client = playing("fresh", {});

/** Names of pictures that the player should see, but whose atlas pages haven't been loaded yet. */
function missingPictures() {
  const sources = new Set([...LazyAtlasPage.missing].map(({ texture }) => texture.source));
  const isMissing = (node: Node): node is Picture =>
    node instanceof Picture && sources.has(node.texture.source) && isShown(node);
  const below = (node: Node): Node[] => [node, ...node.children.flatMap(below)];
  return below(stage.scene)
    .filter(isMissing)
    .map(({ texture }) => {
      const owner = UIPackage.all.find(({ textures }) => [...textures.values()].includes(texture))!;
      return [...owner.items.values()].find(({ id }) => owner.textures.get(id) === texture)!.name;
    });
}

test("a new player sees all pictures and hears music, although some files are loaded only after the first monster's death", async () => {
  const seen = new Set<string>();
  const playedMusic = new Set<string | undefined>();
  let wereMissing = false;
  const watchUntil = (isDone: () => boolean) =>
    client.until(() => {
      for (const name of missingPictures()) seen.add(name);
      playedMusic.add(silentVoices.find(({ loop }) => loop)?.name);
      wereMissing ||= LazyAtlasPage.missing.size > 0;
      return isDone();
    });
  client.sandbox.setFaults({ slow: 3000 });
  // An alert may open this early, for example if the connection is lost.
  const [, alert] = AlertUtil.show("");
  await client.wait(0.5);
  for (const name of missingPictures()) seen.add(name);
  AlertUtil.close(alert);
  await client.until(() => UiKitUtil.hasPackage("Guide"));
  // The first guide opens this window soon after the first fight has begun.
  ViewManager.open("GuideNameView");
  await client.wait(0.5);
  expect(client.isSeen("GuideNameView")).toBe(true);
  for (const name of missingPictures()) seen.add(name);
  ViewManager.close("GuideNameView");
  await client.tap("MainUIView", "equipMakeItem.equipMakeBtn");
  await watchUntil(() => client.isSeen("EquipComparisonView"));
  expect({ wereMissing, pieces: playedMusic.size }).toEqual({ wereMissing: true, pieces: 1 });
  client.sandbox.setFaults({ slow: 0 });
  await watchUntil(() => LazyAtlasPage.missing.size === 0);
  await watchUntil(() => playedMusic.size > 1);
  expect([[...seen], playedMusic.has(undefined)]).toEqual([[], false]);
});
