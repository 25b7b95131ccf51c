import { Texture } from "pixi.js";
import { afterEach, expect, test, vi } from "vitest";
import { readSkeleton } from "../../src/engine/skeleton/readSkeleton";
import { weaponPicture } from "./figures/weapons";
import { skeletons } from "./skeletons";

afterEach(() => void vi.restoreAllMocks());

/** Reads a skeleton as the client does, without rendering its page. */
function load(path: string) {
  const { skeleton, atlas } = skeletons[path]();
  const pages = new Map([[atlas.split("\n")[0], Texture.WHITE]]);
  return readSkeleton({ name: path, skeleton: JSON.stringify(skeleton), atlas, pages });
}

test("the engine reads every skeleton without a complaint", () => {
  const complaints = vi.spyOn(console, "error").mockImplementation(() => {});
  const unread = Object.keys(skeletons).filter((path) => {
    const data = load(path);
    return !data?.animationNames.every((name) => data.findAnimation(name));
  });
  expect({ unread, complaints: complaints.mock.calls }).toEqual({ unread: [], complaints: [] });
});

test.each(["Spine/role/gongshou", "Spine/chief/golem", "Spine/pet/crane", "Spine/mount/cloud"])(
  "%s can fight",
  (path) => {
    const body = load(path)!;
    const attack = body.findAnimation("attack")!;
    expect(attack.events.map(({ data }) => data.name)).toEqual(["stack_key"]);
    expect(attack.events[0].time).toBeLessThan(attack.duration);
    expect([...body.skins.keys()]).toEqual(["default", "kong", "biaoqing"]);
    const places = ["root", "stack_point", "hanging_point", "anqi", "hit_1", "hit_2", "pair_box"];
    expect(body.bones.map(({ name }) => name)).toEqual(expect.arrayContaining(places));
  },
);

test("a weapon's picture, enlarged four times by the client, is as large as the weapon it replaces", () => {
  const { width, height, scale } = weaponPicture("spear");
  const hand = skeletons["Spine/role/jianke"]().skeleton.skins as { attachments: Record<string, any> }[];
  expect(hand[0].attachments.wuqi.wuqi).toMatchObject({
    width: width * scale * 4,
    height: height * scale * 4,
  });
});
