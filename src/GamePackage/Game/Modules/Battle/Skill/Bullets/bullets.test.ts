/*
 * Casts skills in a test battle and checks when each kind of projectile hits, whom it harms and
 * when it disappears. `shot` builds a skill from defaults and overrides, and `fire` casts it and
 * hands back the projectile for closer inspection. The tests then advance the battle, with `steps`
 * for single battle steps and `step` for longer stretches, and compare lost health, positions and
 * validity. Most expected numbers follow from a flight that starts at x = 100 and from the speed
 * in the effect row.
 */
import { describe, expect, onTestFinished, test } from "vitest";
import { SpineObj } from "#core";
import { DynamicConfigData } from "#game";
import { playing } from "../../../../../../../tests/client";
import { DamageType } from "../../Const/enums";
import { withChance } from "../../testing";
import { SkillUtil } from "../SkillUtil";
import { BulletBegin, BulletType } from "../skillEnums";
import type { EffectRow, SkillRow } from "../skillRows";
import { lostBy, SkillTestBattle, TINY_SCALE } from "../testing";
import { BulletSkill } from "./BulletSkill";

const client = playing("fresh");

/** Drawn as a picture. By default it flies 33 units per battle step. */
function shot(
  field: SkillTestBattle,
  bulletType: BulletType,
  effect: Partial<EffectRow> = {},
  more: Partial<SkillRow> = {},
) {
  // Borrows the picture of the first configured effect of this kind, so that the tests don't
  // depend on a particular row.
  const bullet = Object.values(DynamicConfigData.t_effect)
    .flat()
    .find(({ bulletResType }) => bulletResType === 1)?.bullet;
  const body = { bullet, bulletResType: 1, bulletType, bulletBegin: BulletBegin.Chest, bulletSpeed: 100_000 };
  // `effect` is spread last, so a test can override each default, including the picture and the
  // speed.
  return field.skill(more, { ...body, ...effect });
}

function fire(...args: Parameters<typeof shot>) {
  const [field] = args;
  field.cast(shot(...args));
  // Takes the first projectile on the field, so it is the new one only if no other was flying
  // before.
  return field.all(BulletSkill)[0];
}

describe("straight projectiles", () => {
  // From x = 100 to 420 are 320 units: nine steps of 33 cover 297, ten cover 330. The enemy at 50
  // is on the other side of the start and is hit at once.
  test.each([
    [420, 10],
    [50, 1],
  ])("a projectile at an enemy at x = %d hits in step %d, and returns to its pool once", (x, step) => {
    const field = new SkillTestBattle();
    const foe = field.foe(x);
    const bullet = fire(field, BulletType.Straight);
    expect(field.stepsOfHarm(foe, 20)).toEqual([step]);
    // The same object twice in the pool would be handed to two later casts, which would then move
    // and clear each other's projectile.
    expect(SkillUtil.bulletPool.get(BulletType.Straight)?.filter((one) => one === bullet)).toHaveLength(1);
  });

  // The area reaches all three enemies, so only `skillTargetNum` limits the harm. If the main
  // target weren't counted, the first row would harm two enemies and the second row three.
  test.each([
    [1, [100, 0, 0]],
    [2, [100, 100, 0]],
  ])("a projectile for %d targets counts the main target among those in its area", (skillTargetNum, lost) => {
    const field = new SkillTestBattle();
    const foes = [400, 420, 440].map((x) => field.foe(x));
    fire(field, BulletType.Straight, {}, { skillTargetNum, skillRange: 200 });
    field.step(1);
    expect(foes.map(lostBy)).toEqual(lost);
  });

  test("a projectile doesn't hit a monster that was reused from the pool during the flight", () => {
    const field = new SkillTestBattle();
    const foe = field.foe(600);
    foe.entityPool = [];
    fire(field, BulletType.Straight);
    field.steps(3);
    foe.onClear();
    // Puts the same object back into battle at the same place. The projectile's reference now
    // leads to a living monster, so checking only life and position would wrongly harm it.
    field.monster({}, { x: 600 }, foe);
    field.step(1);
    expect([lostBy(foe), field.all(BulletSkill)]).toEqual([0, []]);
  });
});

describe("volleys of projectiles", () => {
  test("a volley fires at its set frames, and continues with the next enemy when one has fallen", () => {
    const field = new SkillTestBattle();
    const foes = [field.foe(150, { finalHp: 100 }), field.foe(200)];
    field.cast(shot(field, BulletType.Straight, { hitPoint: "[1,10,20]" }, { hitNum: 3 }));
    field.step(1);
    // Each shot takes 100. The first fells the enemy with 100 health, and the other two go to the
    // next one, which loses 200.
    expect(foes.map(lostBy)).toEqual([100, 200]);
  });

  test.each([
    [0, 1],
    [0.99, 4],
  ])("a splash volley with a random draw of %d fires %d of its four shots", (draw, shots) => {
    const field = new SkillTestBattle();
    const foe = field.foe(200);
    // Must be set before the skill is played, because the number of shots depends on the draw. The
    // two rows use the low and the high end of the range.
    withChance(() => draw);
    const skill = shot(field, BulletType.Straight, {}, { hitNum: 4 });
    field.caster.skillUtil.playSkill(DamageType.Sparging, field.caster, skill, 1, { damage: 100 });
    field.step(1);
    expect(foe.harms).toHaveLength(shots);
  });
});

test.each([BulletType.Parabola, BulletType.ParabolaRotate])(
  "a thrown projectile of type %d rises, then hits a target that walks away",
  (type) => {
    const field = new SkillTestBattle();
    const foe = field.foe(400);
    const bullet = fire(field, type, { emitAngle: "[45]", bulletSpeed: 50_000 });
    const path: { x: number; y: number }[] = [];
    // The limit of 99 points makes a projectile that never lands fail the checks below instead of
    // looping forever.
    while (bullet.isValid && path.length < 99) {
      path.push({ x: bullet.x, y: bullet.y });
      foe.x += 3;
      field.steps(1);
    }
    // At 45 degrees the first step rises as far as it advances. Gravity changes the velocity only
    // after the move, so it doesn't show yet.
    expect(path[1].y).toBeCloseTo(path[1].x - 100);
    expect(Math.max(...path.map(({ y }) => y))).toBeGreaterThan(70);
    // The last point is recorded before the step that lands. At 500 units per second a step adds
    // about 12 units to x, and the target walks 3 more, so 20 leaves room for one step.
    expect(Math.abs(path[path.length - 1].y)).toBeLessThan(20);
    expect(foe.x - path[path.length - 1].x).toBeLessThan(20);
    expect(lostBy(foe)).toBe(100);
  },
);

test("a thrown projectile without a launch angle starts at 30 degrees", () => {
  const field = new SkillTestBattle();
  field.foe(400);
  const bullet = fire(field, BulletType.Parabola, { bulletSpeed: 50_000 });
  field.steps(1);
  // Measured after a single step, before gravity bends the path, so the slope is still that of the
  // launch angle.
  expect(bullet.y / (bullet.x - 100)).toBeCloseTo(Math.tan(Math.PI / 6));
});

describe("homing projectiles", () => {
  const homing = { emitAngle: "[90]", rotationSpeed: 360, bulletSpeed: 60_000 };

  test("a homing projectile starts straight, doubles its speed in half a second, and hits its target", () => {
    const field = new SkillTestBattle();
    const foe = field.foe(700);
    const bullet = fire(field, BulletType.Track, homing);
    field.steps(2);
    // The launch is vertical, and straight flight lasts at least 0.1 seconds, so x hasn't changed
    // yet.
    expect(bullet.x).toBeCloseTo(100);
    field.steps(13);
    // The speed grows from 600 by 1200 per second and is capped at twice its initial value, which
    // makes an exact comparison possible.
    expect(bullet.bulletSpeed).toBe(1200);
    field.step(2);
    expect([lostBy(foe), bullet.isValid]).toEqual([100, false]);
  });

  test("a homing projectile without enemies circles above its caster until the next one appears", () => {
    const field = new SkillTestBattle();
    const first = field.foe(700);
    const bullet = fire(field, BulletType.Track, homing);
    first.onClear();
    field.step(5);
    // The circle has a radius of 100 around a point 220 above the caster. A precision of -1
    // accepts a difference of less than 5.
    expect(Math.hypot(bullet.x - 100, bullet.y - 220)).toBeCloseTo(100, -1);
    const next = field.foe(500);
    field.step(3);
    expect(lostBy(next)).toBe(100);
  });

  test.each([1, -1])(
    "a homing projectile that can't turn leaves the field on the side to which its caster looks: %d",
    (direction) => {
      const field = new SkillTestBattle();
      field.caster.x = 360;
      field.caster.skinObj?.setScale(direction * TINY_SCALE, TINY_SCALE);
      const foe = field.foe(360 + 350 * direction);
      // Without a `rotationSpeed` the projectile can't circle back. Once its target is gone it
      // flies level and is cleared beyond the edge of the scene.
      const bullet = fire(field, BulletType.Track, { bulletSpeed: 30_000 });
      foe.onClear();
      field.step(2);
      expect(bullet.isValid).toBe(false);
    },
  );
});

test("a flying weapon attacks again after its cooldown, and disappears when the skill is cast again", async () => {
  const field = new SkillTestBattle();
  const foe = field.foe(400);
  const skill = shot(field, BulletType.God, { emitAngle: "[30]", rotationSpeed: 720 }, { coolDown: 3000 });
  field.cast(skill);
  await client.until(() => lostBy(foe) === 100);
  // Stops just short of the 3 second cooldown, so a second hit by now would be too early. The next
  // wait covers the rest of the cooldown and the flight to the enemy.
  await client.wait(2.9);
  expect(lostBy(foe)).toBe(100);
  await client.wait(1.5);
  expect(lostBy(foe)).toBe(200);
  // Has to be the same `skill` object: a new weapon clears an older one only if caster and
  // `skillConfig` are identical.
  field.cast(skill);
  expect(field.all(BulletSkill)).toHaveLength(1);
});

test.each([1, -1])(
  "a flying weapon that can't turn comes back from the edge of the field: %d",
  (direction) => {
    const field = new SkillTestBattle();
    field.caster.x = 360;
    field.caster.skinObj?.setScale(direction * TINY_SCALE, TINY_SCALE);
    const foe = field.foe(360 + 350 * direction);
    const weapon = fire(field, BulletType.God, { bulletSpeed: 30_000 });
    foe.onClear();
    // Long enough to fly past the edge, turn around and return. Unlike a plain homing projectile,
    // the weapon isn't cleared out there.
    field.step(20);
    expect(weapon.isValid).toBe(true);
    expect(Math.abs(weapon.x - 360)).toBeLessThan(360);
  },
);

// A beam hits one step after it is fully extended. The second row then holds it for 500 ms: the
// countdown includes the step of the hit, and the sixteenth step, 23, takes it below zero.
test.each([
  [72_000, "", 32, 32],
  [360_000, "[500]", 8, 23],
])(
  "a beam of speed %d, held for %s, hits in step %d and ends in step %d",
  (bulletSpeed, emitAngle, strike, end) => {
    const field = new SkillTestBattle();
    const foe = field.foe(400);
    const beam = fire(field, BulletType.Chain, { bulletSpeed, emitAngle, rotationSpeed: 20_000 });
    expect(field.stepsOfHarm(foe, strike - 1)).toEqual([]);
    // The target is 300 away and the picture is 20,000 / 100 = 200 long, so the full beam is
    // stretched to 1.5, already before it hits.
    expect(beam.scaleX).toBeCloseTo(1.5);
    field.stepsOfHarm(foe, end - strike);
    expect(beam.isValid).toBe(true);
    field.steps(1);
    expect([lostBy(foe), beam.isValid]).toEqual([100, false]);
  },
);

describe("skills that strike from above", () => {
  function strikeAt(field: SkillTestBattle) {
    const row = Object.values(DynamicConfigData.t_effect)
      .flat()
      .find(({ bulletType }) => bulletType === BulletType.Airborne);
    const body = { castEffect: row?.castEffect, bullet: row?.bullet, bulletSpeed: 300, reduceEffect: 1 };
    fire(field, BulletType.Airborne, body, { skillRange: 100, skillTargetNum: 5 });
  }

  test("a strike from above lands after a delay, and hits whoever stands there at that moment", () => {
    // With reduced effects, the strike doesn't wait for its animation to load.
    SpineObj.startCutEffect = true;
    // The flag is static and would affect later tests, so it is reset even when this test fails.
    onTestFinished(() => void (SpineObj.startCutEffect = false));
    const field = new SkillTestBattle();
    const [aimedAt, comer] = [field.foe(400), field.foe(700)];
    strikeAt(field);
    field.steps(9);
    // Swaps the two just before the strike lands: the first enemy leaves the area around x = 400,
    // and the other enters it.
    [aimedAt.x, comer.x] = [600, 410];
    expect([aimedAt, comer].map(lostBy)).toEqual([0, 0]);
    field.steps(1);
    expect([aimedAt, comer].map(lostBy)).toEqual([0, 100]);
  });

  test("a strike from above hits also while the scene is hidden", () => {
    const field = new SkillTestBattle();
    const foe = field.foe(400);
    // Hiding the view must affect only what is drawn, and the harm must still arrive.
    field.view.visible = false;
    strikeAt(field);
    field.step(6);
    expect(lostBy(foe)).toBe(100);
  });
});
