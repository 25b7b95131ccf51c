/*
 * Lets a new player start and collects the names of pictures that are visible before the page with
 * their pixels has come, until no page is missing. The list must stay empty.
 */
import { expect, test } from "vitest";
import { AlertUtil } from "#core";
import { type Node, Picture } from "#engine";
import { UIPackage } from "#uikit";
import { LaterPage } from "../src/CorePackage/Utils/laterPages";
import { stage } from "../src/main/stage";
import { playing } from "./client";
import { isShown } from "./visitor/sight";

const client = playing("fresh");

/** The names of pictures that are in sight though their pages haven't come. */
function gaps() {
  // Pictures on the same page share its source, so comparing sources finds them all.
  const sources = new Set([...LaterPage.missing].map(({ texture }) => texture.source));
  const isGap = (node: Node): node is Picture =>
    node instanceof Picture && sources.has(node.texture.source) && isShown(node);
  const below = (node: Node): Node[] => [node, ...node.children.flatMap(below)];
  return below(stage.scene)
    .filter(isGap)
    .map(({ texture }) => {
      // A texture doesn't carry a name, so it is traced back through its package to the item whose
      // id leads to it.
      const owner = UIPackage.all.find(({ textures }) => [...textures.values()].includes(texture))!;
      return [...owner.items.values()].find(({ id }) => owner.textures.get(id) === texture)!.name;
    });
}

test("a new player sees all pictures, though some come only when the first monster has fallen", async () => {
  // Without missing pages the loop below would end at once and prove nothing.
  expect(LaterPage.missing.size).toBeGreaterThan(0);
  // As when the line breaks at once.
  AlertUtil.show("");
  const seen = new Set<string>();
  await client.until(() => {
    for (const name of gaps()) seen.add(name);
    return LaterPage.missing.size === 0;
  });
  expect([...seen]).toEqual([]);
});
