/*
 * Builds the sandbox's skeletons with the content tools and reads them with the client's engine,
 * to check that the two fit together. The sources are read once, before the tests, and shared by
 * them. `load` takes a path through `makeSkeleton` and `readSkeleton`; the last test looks at the
 * output of `makeSkeleton` directly.
 */
import { Texture } from "pixi.js";
import { afterEach, expect, test, vi } from "vitest";
import { readSkeleton } from "../../src/engine/skeleton/readSkeleton";
import { MistakeCollector } from "../../tools/content/Mistake";
import { makeSkeleton, readSkeletons } from "../../tools/content/skeletons";
import { findSources, SANDBOX } from "../../tools/content/sources";
import { weaponPicture } from "./figures/weapons";

// Gives `console.error` back after the test that silences it.
afterEach(() => void vi.restoreAllMocks());

const skeletons = await readSkeletons(findSources(SANDBOX), new MistakeCollector());

/** As the client does, but without rendering the atlas page. */
async function load(path: string) {
  const { skeleton, atlas } = await makeSkeleton(path, skeletons[path]);
  // The atlas begins with the name of its page, under which the engine gets a plain white texture.
  const pages = new Map([[atlas.split("\n")[0], Texture.WHITE]]);
  return readSkeleton({ name: path, skeleton: JSON.stringify(skeleton), atlas, pages });
}

test("the engine loads every skeleton without errors", async () => {
  // Messages are recorded instead of printed, because they count as failures below.
  const complaints = vi.spyOn(console, "error").mockImplementation(() => {});
  const unread: string[] = [];
  for (const path of Object.keys(skeletons)) {
    const data = await load(path);
    // If `data` is undefined, the condition holds as well, so the path is listed instead of ending
    // the loop.
    if (!data?.animationNames.every((name) => data.findAnimation(name))) unread.push(path);
  }
  // Compared together, so that a failure shows the paths and the messages at once.
  expect({ unread, complaints: complaints.mock.calls }).toEqual({ unread: [], complaints: [] });
});

test.each(["Spine/role/gongshou", "Spine/chief/golem", "Spine/pet/crane", "Spine/mount/cloud"])(
  "%s has everything a fighter needs",
  async (path) => {
    const body = (await load(path))!;
    const attack = body.findAnimation("attack")!;
    expect(attack.events.map(({ data }) => data.name)).toEqual(["stack_key"]);
    // The event has to come before the attack ends.
    expect(attack.events[0].time).toBeLessThan(attack.duration);
    expect([...body.skins.keys()]).toEqual(["default", "kong", "biaoqing"]);
    const places = ["root", "stack_point", "hanging_point", "anqi", "hit_1", "hit_2", "pair_box"];
    expect(body.bones.map(({ name }) => name)).toEqual(expect.arrayContaining(places));
  },
);

test("a weapon's picture, enlarged four times by the client, has the size of the weapon that it replaces", async () => {
  const { width, height, scale } = weaponPicture("spear");
  const path = "Spine/role/jianke";
  const { skeleton } = await makeSkeleton(path, skeletons[path]);
  const skins = skeleton.skins as { attachments: Record<string, any> }[];
  // `toMatchObject` compares only the size and ignores the attachment's other fields.
  expect(skins[0].attachments.wuqi.wuqi).toMatchObject({
    width: width * scale * 4,
    height: height * scale * 4,
  });
});
