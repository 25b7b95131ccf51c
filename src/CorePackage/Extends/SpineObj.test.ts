/*
 * Tests `SpineObj` and `SpriteObj` with the engine's clock and with files from a content server
 * that is started for each test. A test requests its files, lets the server advance until they
 * have loaded, and then steps the clock by 0.1 seconds to see animations, listeners and positions
 * change. Nodes are added to `scene`, which is destroyed after the test.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { Clock, Node } from "#engine";
import { CacheManager } from "../Manager/CacheManager";
import { ConfigManager } from "../Manager/ConfigManager";
import { startContent } from "../Manager/testContentServer";
import { UICacheManager } from "../Manager/UICacheManager";
import { AssetUtil } from "../Utils/AssetUtil";
import { SpineObj } from "./SpineObj";
import { SpriteObj } from "./SpriteObj";
import { addFigures } from "./testSkeletons";

let server: Awaited<ReturnType<typeof startContent>>;
let scene: Node;

/** Tests that need a skeleton that isn't loaded yet use one of their own: loaded ones stay for the next test. */
beforeEach(async () => {
  for (const method of ["log", "warn", "error"] as const)
    vi.spyOn(console, method).mockImplementation(() => {});
  server = await startContent((output) => {
    addFigures(
      output,
      ..."asked told links gone weapon events late".split(" ").map((name) => `Spine/${name}`),
    );
    // A picture is as wide as its content is long, so 3.png is 3 pixels wide and the tests can
    // tell the pictures apart.
    for (const folder of ["equip", "bullet"])
      for (const n of [1, 2, 3]) output.add(`Spine/${folder}/${n}.png`, "p".repeat(n));
  });
  scene = new Node();
  scene.becomeScene();
});
afterEach(async () => {
  scene.destroy();
  await server.close();
  // Also undoes the mock of `ConfigManager.get`, which its test leaves in place.
  vi.restoreAllMocks();
});

/**
 * Returns before the skeleton has loaded, unless an earlier request has already put it in the
 * cache.
 */
function make(name: string) {
  const spine = scene.addChild(new SpineObj());
  spine.creater(`Spine/${name}`);
  return spine;
}

/**
 * Leave out a skeleton that was destroyed early: it never reports that it has loaded, so the wait
 * couldn't succeed.
 */
const loaded = (...spines: SpineObj[]) =>
  server.advance(20, () => spines.every((spine) => spine.isLoadComplete()));

test("calls that are made before a skeleton has loaded take effect when it has", async () => {
  const spine = make("asked");
  spine.setAnimation(0, "run", false);
  spine.setAnimation(0, "attack", true);
  // An empty name changes nothing: `attack`, requested just before, stays the current animation.
  spine.setAnimation(0, "", true);
  spine.setAnimationSpeed(2);
  spine.setSkin("kong");
  spine.pause();
  const child = new Node();
  spine.addChildToSlot("wings", child);
  // The requested name and the pause can be read at once, but animations can't be looked up until
  // the skeleton is there.
  expect([spine.getAniName(), spine.isPause(), spine.findAnimation("attack")]).toEqual([
    "attack",
    true,
    null,
  ]);

  await loaded(spine);
  Clock.tick(0.1);
  expect(spine.getAnimationStateName()).toBe("attack");
  // Still at 0 after a frame, since the pause was remembered too.
  expect(spine.getAnimationState()!.getAnimationTime()).toBe(0);
  // The child now sits at the slot's place, although the slot didn't exist when it was added.
  expect(child.localToGlobal({ x: 0, y: 0 }, scene)).toEqual({ x: -20, y: 120 });
  spine.resume();
  Clock.tick(0.1);
  // One frame of 0.1 seconds at speed 2.
  expect(spine.getAnimationState()!.getAnimationTime()).toBeCloseTo(0.2);
  expect(spine.getAnimationDuration("attack")).toBe(0.5);
});

test("load listeners are called in the order of their tags, and listeners added later in the next frame", async () => {
  const spine = scene.addChild(new SpineObj());
  const log: string[] = [];
  const record = (name: string) => () => void log.push(name);
  spine.creater("Spine/told", record("first"));
  spine.addLoadCompleteListener(record("last"), 999999999);
  // This listener and `second` are both added without a tag, so the later one replaces the
  // earlier. The one passed to `creater` isn't affected.
  spine.addLoadCompleteListener(record("replaced"));
  spine.addLoadCompleteListener(record("middle"), 9528);
  spine.addLoadCompleteListener(record("second"));
  await loaded(spine);
  expect(log.splice(0)).toEqual(["first", "second", "middle", "last"]);

  spine.addLoadCompleteListener(record("late"));
  const next = scene.addChild(new SpineObj());
  next.creater("Spine/told", record("cached"));
  next.addLoadCompleteListener(record("cached too"));
  // The skeleton is cached, so `next` is complete at once. Its listeners still wait for the next
  // frame, like the one added late to `spine`.
  expect([next.isLoadComplete(), log]).toEqual([true, []]);
  Clock.tick(0.1);
  expect(log.splice(0)).toEqual(["late", "cached", "cached too"]);

  next.addLoadCompleteListener(record("never"));
  // A listener that is still waiting is dropped with its node.
  next.destroy();
  Clock.tick(0.1);
  expect(log).toEqual([]);
});

test("a mount carries its rider, and plays the animation that matches the rider's", async () => {
  const [mount, rider] = [make("links"), make("told")];
  await loaded(mount, rider);
  // The map changes what is played, not what is reported: `getAniName` still gives the requested
  // `run`, while the skeleton plays `stand`.
  rider.linkAniMap = { run: "stand" };
  rider.setAnimation(0, "run", true);
  expect([rider.getAniName(), rider.getAnimationStateName()]).toEqual(["run", "stand"]);

  mount.setPosition(100, 0);
  mount.setScale(0.5);
  // The last argument maps the rider's animations to the mount's. It is looked up by the requested
  // name, `run`, and not by `stand`, which the rider really plays.
  mount.addBeFollowObj(rider, "position", { run: "run", attack: "stand" });
  Clock.tick(0.1);
  // The carrying point is at (10, 100) on the mount. Scaled by 0.5 that is (5, 50), and the
  // mount's own x adds 100.
  expect(rider.position).toEqual({ x: 105, y: 50 });
  expect(mount.getAniName()).toBe("run");
  Clock.tick(0.1);
  // The mount's animation began in the first of the two frames, so only the second has advanced
  // it.
  expect(mount.getAnimationState()!.getAnimationTime()).toBeCloseTo(0.1);
  rider.setAnimationSpeed(3);
  rider.setAnimation(0, "attack", true);
  Clock.tick(0.1);
  // The mount takes over both the matching animation and the rider's speed.
  expect([mount.getAniName(), mount.getAnimSpeed()]).toEqual(["stand", 3]);
});

test("events and ends of animations are reported", async () => {
  const spine = make("events");
  const log: unknown[] = [];
  spine.setEventListener((animation, event) => log.push([animation, event.data.name]));
  spine.setCompleteListener((animation) => log.push(animation));
  spine.setAnimation(0, "attack", false);
  await loaded(spine);
  // These frames last 0.8 seconds, more than the 0.5 that `attack` takes in the first test. It
  // doesn't loop, so its end is reported once.
  for (let n = 0; n < 8; n++) Clock.tick(0.1);
  expect(log).toEqual([["attack", "stack_key"], "attack"]);
});

test("a skeleton is freed some time after its last user is destroyed, and a user that is destroyed before loading ends never gets it", async () => {
  const [spine, early] = [make("gone"), make("gone")];
  early.setAnimation(0, "run", true);
  early.destroy();
  await loaded(spine);
  // The shared skeleton has loaded for `spine`, but the destroyed user must not receive it.
  expect(early.isLoadComplete()).toBe(false);
  // Fetched while `spine` still uses it, so that its validity can be followed after the last user
  // is gone.
  const asset = CacheManager.get("Spine/gone", "skeleton")!;
  spine.destroy();
  // Unused skeletons are kept for a while: this one survives the first 15 and is gone after 25 in
  // all.
  server.skip(15);
  expect(asset.isValid).toBe(true);
  server.skip(10);
  expect(asset.isValid).toBe(false);
});

test("a character shows the weapon that was set last, and none after it is reset for reuse", async () => {
  const spine = make("weapon");
  await loaded(spine);
  const boundsSize = () => {
    const { width, height } = spine.skeleton.getBounds();
    return [width, height];
  };
  // The size without a weapon, to compare with after the reset.
  const bare = boundsSize();
  spine.setWeapon("Spine/equip/1.png");
  // Requested while the first picture is still loading, so the first must not appear, even if it
  // arrives later.
  spine.setWeapon("Spine/equip/2.png");
  await server.advance(5);
  // The weapon's picture is 2 pixels wide, drawn 4 times as large, on a bone that doubles the width.
  expect(boundsSize()).toEqual([16, 4]);

  spine.setAnimation(0, "run", true);
  // Fails the test if it is called, so `reset` has to remove update callbacks as well.
  spine.addUpdateCallBack("old", () => expect.unreachable());
  spine.setWeapon("Spine/equip/3.png");
  // The third weapon is still loading at this point. The wait that follows gives its picture time
  // to arrive, and it must not be attached.
  spine.reset();
  await server.advance(5);
  expect(boundsSize()).toEqual(bare);
  expect([spine.getAniName(), spine.getAnimationState()]).toEqual(["", null]);
});

test("a character whose files couldn't be loaded tries again when it is reused", async () => {
  // Makes the first attempt to load fail. The mock is removed before the second wait.
  const missing = vi.spyOn(AssetUtil, "addressOf").mockReturnValue("");
  const spine = make("late");
  await server.advance(1);
  missing.mockRestore();
  await server.advance(1);
  // The files could be found by now, but time alone doesn't start another attempt. `reset` does.
  expect(spine.isLoadComplete()).toBe(false);
  spine.reset();
  await loaded(spine);
  expect(spine.isLoadComplete()).toBe(true);
});

test("in fast battles, effects are skipped if their row, or the first of their rows, has `reduceEffect`", () => {
  // Row 3 has the mark only in its second entry, which doesn't count, row 4 has none, and effect 5
  // has no row at all.
  const rows = { 1: { reduceEffect: 1 }, 2: [{ reduceEffect: 1 }, {}], 3: [{}, { reduceEffect: 1 }], 4: {} };
  vi.spyOn(ConfigManager, "get").mockReturnValue(rows);
  const cut = () => [1, 2, 3, 4, 5].filter((effect) => SpineObj.isCutEffect(effect));
  // Nothing is skipped until `startCutEffect` is set, whatever the rows say.
  expect(cut()).toEqual([]);
  SpineObj.startCutEffect = true;
  expect(cut()).toEqual([1, 2]);
  // The flag is static and would otherwise stay set for the tests that follow.
  SpineObj.startCutEffect = false;
});

test("a picture node shows the picture that was requested last, and calls only the last callback", async () => {
  UICacheManager.initViewLoadData("screen");
  const picture = scene.addChild(new SpriteObj());
  picture.belong = "screen";
  const [first, second, again] = [vi.fn(), vi.fn(), vi.fn()];
  picture.creater("Spine/bullet/1.png", first);
  // Replaces the first request while it is still loading, so `first` is never called.
  picture.setURL("Spine/bullet/3.png", second);
  await server.advance(5);
  expect(picture.texture.width).toBe(3);
  picture.setURL("Spine/bullet/3.png", again);
  // `again` was called without any waiting, because the picture it asks for is already shown.
  expect([first, second, again].map(({ mock }) => mock.calls.length)).toEqual([0, 1, 1]);
  // If a screen closes while its picture is still loading, the next screen requests the picture again.
  picture.setURL("Spine/bullet/2.png");
  UICacheManager.clearViewLoadData("screen");
  UICacheManager.initViewLoadData((picture.belong = "next"));
  picture.setURL("Spine/bullet/2.png");
  await server.advance(5);
  expect(picture.texture.width).toBe(2);
  // A picture that another screen sets again becomes an asset of that screen too, and stays loaded when the first
  // screen's assets are freed.
  UICacheManager.initViewLoadData((picture.belong = "last"));
  picture.setURL("Spine/bullet/2.png");
  UICacheManager.clearViewLoadData("next");
  UICacheManager.takeOutTheTrash(true);
  expect(picture.isLost).toBe(false);
});
