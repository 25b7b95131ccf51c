/*
 * Runs SpineUtil against skeletons and pictures from a content server started for each test. Each
 * test puts bodies on holders in a fresh scene and checks path, position, order or animation. What
 * depends on a skeleton's bones or on load callbacks can be checked only after waiting for
 * loading, and what depends on update callbacks only after ticking the clock. The pool of bodies
 * is shared state that outlives a scene, so it is emptied after each test.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { SpineObj } from "#core";
import { Clock, Node, tween } from "#engine";
import { UIComponent } from "#uikit";
import { addFigures } from "../../../CorePackage/Extends/testSkeletons";
import { startContent } from "../../../CorePackage/Manager/testContentServer";
import { AppearanceType } from "../../Configs/GameDefType/AppearanceType";
import { useTables } from "../../Configs/testTables";
import { SpineManager } from "../Manager/SpineManager";
import { SpineUtil } from "./SpineUtil";

let server: Awaited<ReturnType<typeof startContent>>;
let scene: Node;

beforeEach(async () => {
  for (const method of ["log", "warn", "error"] as const)
    vi.spyOn(console, method).mockImplementation(() => {});
  // Weapon 3 has a picture for career 1001 only. The empty rows of mount, hidden weapon and back
  // decoration are enough, since binding checks only that the row exists, and a back without a
  // scale counts as 10000 / 10000 = 1.
  useTables({
    t_Career: { 1001: { spine: "jianke", equip: "sword" }, 1110: { spine: "quanshi", equip: "fists" } },
    t_AppearanceActive: {
      [AppearanceType.Fashion]: { 7: { spine: "robe" } },
      [AppearanceType.Sex]: { 2: { spine: "nvxia" } },
      [AppearanceType.Weapon]: { 3: { spines: { 1001: "jade" } } },
      [AppearanceType.GodEquip1]: { 4: { spine: "light" } },
    },
    t_MountsModel: { 1: {} },
    t_HiddenWeaponsModel: { 1: {} },
    t_BackModel: { 1: {} },
  });
  // The names must match the tables above, because the paths are built from them: "jianke" becomes
  // Spine/role/jianke and "sword" becomes Spine/equip/sword.png.
  server = await startContent((output) => {
    addFigures(output, ..."jianke quanshi robe nvxia other".split(" ").map((name) => `Spine/role/${name}`));
    for (const weapon of ["sword", "fists", "jade"]) output.add(`Spine/equip/${weapon}.png`, weapon);
  });
  scene = new Node();
  scene.becomeScene();
});
// The pool is cleared after the scene is destroyed, because a body can go to the pool when its
// holder goes.
afterEach(async () => {
  scene.destroy();
  SpineUtil.clearSpineAllPool();
  await server.close();
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
});

/**
 * The size matters for centring: half of it, 100 and 50, is the offset of a centred skeleton.
 */
function holder() {
  const made = new UIComponent();
  made.setSize(200, 100);
  scene.addChild(made.node);
  return made;
}

const loaded = (...spines: SpineObj[]) =>
  server.advance(20, () => spines.every((spine) => spine.isLoadComplete()));

// The last two columns are the expected body and weapon. No career counts as 1001. Fashion 8 has
// no row, so the lookup gives an empty name and Sex 2 decides. An outfit from either type
// registers no weapon callback, hence undefined even where Weapon 3 is worn.
test.each([
  ["nobody", undefined, {}, "jianke", "sword"],
  ["a boxer", 1110, {}, "quanshi", "fists"],
  ["a swordsman with a weapon appearance", 1001, { Weapon: 3 }, "jianke", "jade"],
  ["an outfit", 1001, { Fashion: 7, Sex: 2, Weapon: 3 }, "robe", undefined],
  ["an outfit that doesn't exist any more", 1001, { Fashion: 8, Sex: 2 }, "nvxia", undefined],
  ["a career without an appearance of its own", 1110, { Career: 1110 }, "quanshi", "fists"],
] as const)("the player's figure has the right body for %s", async (_name, career, looks, spine, weapon) => {
  // Turns { Weapon: 3 } into the worn form, keyed by the enum's number with { useId: 3 } as its
  // value.
  const appearance = Object.fromEntries(
    Object.entries(looks).map(([type, useId]) => [AppearanceType[type as keyof typeof looks], { useId }]),
  );
  const setWeapon = vi.spyOn(SpineObj.prototype, "setWeapon");
  const body = SpineUtil.createPlayerObj(holder(), "stand", career, appearance);
  expect(body.getSpinePath()).toBe(`Spine/role/${spine}`);
  await loaded(body);
  Clock.tick(0.1);
  // The whole call list is compared, so a second weapon change would fail too, as would any change
  // on an outfit.
  expect(setWeapon.mock.calls).toEqual(weapon ? [[`Spine/equip/${weapon}.png`]] : []);
  expect(body.getAnimationStateName()).toBe("stand");
});

// Nothing is awaited here: position and order are set at creation, before the skeleton has loaded.
test("a skeleton is placed at its position, in front of the holder's pictures", () => {
  const place = { x: 3, y: 4 };
  const plain = SpineUtil.createSpineObj(holder(), place, "", "Spine/role", "other");
  const centred = SpineUtil.createSpineObj(
    holder(),
    place,
    "",
    "Spine/role",
    "other",
    "other",
    true,
    true,
    2,
  );
  // An order of 0 becomes 10, while 2 is kept. Centring in the 200 by 100 holder gives 3 + 100 =
  // 103 and 4 - 50 = -46, as y points up.
  expect([plain, centred].map(({ x, y, order }) => [x, y, order])).toEqual([
    [3, 4, 10],
    [103, -46, 2],
  ]);
});

test("a body is reused in its initial state", async () => {
  const first = holder();
  const body = SpineUtil.createSpineObj(first, { x: 5, y: 5 }, "run", "Spine/role", "jianke");
  const other = SpineUtil.createSpineObj(first, { x: 0, y: 0 }, "run", "Spine/role", "other");
  await loaded(body, other);
  // From here to the tween, the body gets state that would show after reuse: "stand" would play
  // "attack", the scale and skin would differ, the listener would fail the test and the tween
  // would pull x towards 500.
  body.linkAniMap = { stand: "attack" };
  body.setScale(0.5);
  body.setSkin("kong");
  body.setCompleteListener(() => expect.unreachable());
  tween(body).to(1, { x: 500 }).start();
  first.dispose();
  // The pooled body stays valid but has no parent, whereas the other one is destroyed with the
  // holder.
  expect([body.isValid, body.parent, other.isValid]).toEqual([true, null, false]);

  const onLoaded = vi.fn();
  const again = SpineManager.createByPath("Spine/role", "jianke", "jianke", onLoaded);
  expect(again).toBe(body);
  scene.addChild(again);
  // Played without a loop, so that the animation can complete and a leftover complete listener
  // would be called.
  again.setAnimation(0, "stand", false);
  expect([again.getAnimationStateName(), again.scale, again.getSkin()]).toEqual(["stand", 1, ""]);
  // About two seconds, longer than the one-second tween, so a tween that still ran would have
  // moved x by the end.
  for (let time = 0; time < 2; time += 0.2) Clock.tick(0.2);
  expect(again.x).toBe(0);
  expect(onLoaded).toHaveBeenCalledExactlyOnceWith(body);
  // The pooled body has been handed out and is in use, so a second request must yield a different
  // one.
  expect(SpineManager.createByPath("Spine/role", "jianke")).not.toBe(body);

  // With the cache closed, a body is destroyed with its holder instead of being kept.
  vi.stubGlobal("LoadingConfig", { isCloseCache: () => true });
  const last = holder();
  last.node.addChild(again);
  // Adding a child directly doesn't make the pool watch the holder, but createSpineObj does.
  SpineUtil.createSpineObj(last, { x: 0, y: 0 }, "run", "Spine/role", "jianke");
  last.dispose();
  expect(again.isValid).toBe(false);
});

test("companions follow the body's bones", async () => {
  const place = holder();
  const make = (name: string) => SpineUtil.createSpineObj(place, { x: 0, y: 0 }, "", "Spine/role", name);
  const [body, mount, weapon, back, light] = [
    make("jianke"),
    make("other"),
    make("other"),
    make("other"),
    make("other"),
  ];
  body.setAnimation(0, "run", true);
  // Set before binding, because bindWeapon and bindBackDecoration copy the body's scale once, when
  // they are called.
  body.setScale(0.5);
  // With false, the rider's own animation names stay as they are. The JSON renames only "stand",
  // so "run" keeps its default.
  SpineUtil.bindMount(body, mount, 1, false, '{"stand":"animation"}');
  SpineUtil.bindWeapon(body, weapon, 1);
  SpineUtil.bindBackDecoration(body, back, 1);
  SpineUtil.bindGodEquip(body, light, 4);
  await loaded(body, mount, weapon, back, light);
  Clock.tick(0.1);
  Clock.tick(0.1);
  // The body is at the mount's bone "position" (10, 100). It is drawn at half its size, so its bones are only half as
  // far from its origin.
  expect(body.position).toEqual({ x: 10, y: 100 });
  // The bone's x of 20 and the weapon's distance of 280 are both halved, giving 160. A bone's y is
  // subtracted, so the wings at (-20, -120) put the back at 10 - 10 = 0 and 100 + 60 = 160.
  expect(weapon.position).toEqual({ x: 10 + (20 + 280) / 2, y: 150 });
  expect(back.position).toEqual({ x: 0, y: 160 });
  expect(light.position).toEqual({ x: 10, y: 100 });
  const playing = () => [mount, weapon, back, light].map((spine) => spine.getAnimationStateName());
  // Mount and back take over the body's "run", while the hidden weapon and the light keep their
  // single animation.
  expect(playing()).toEqual(["run", "animation", "run", "stand"]);
  body.setAnimation(0, "stand", true);
  Clock.tick(0.1);
  // The mount shows its own name for "stand", taken from the JSON. The back copies the body's name
  // in its update callback, so it needs the tick.
  expect(playing()).toEqual(["animation", "animation", "stand", "stand"]);
  expect(SpineManager.getBonPosition(body, "wings")).toEqual({ x: -20, y: -120 });
  expect(SpineManager.getBonPosition(body, "tail", 3)).toEqual({ x: 0, y: 0 });
});
