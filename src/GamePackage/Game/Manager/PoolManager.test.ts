/*
 * Follows a skeleton through being taken, returned and reused, then overfills the pool and clears
 * it. The steps build on one another, so each expected size depends on the returns before it.
 */
import { expect, test, vi } from "vitest";
import { AssetUtil } from "#core";
import { Node } from "#engine";
import { PoolManager } from "./PoolManager";

test("a returned skeleton is reused, and when there are too many the oldest is destroyed", () => {
  AssetUtil.FileMd5Map = new Map();
  for (const method of ["log", "error"] as const) vi.spyOn(console, method).mockImplementation(() => {});
  const pool = PoolManager.getPoolByName("HeroSpine")!;
  const wolf = pool.getObject("Spine/monster/wolf");
  new Node().addChild(wolf);
  wolf.setPosition(30, 40);
  pool.returnObject(wolf);
  // Returning it twice must not make it wait twice, or two users would get the same skeleton.
  pool.returnObject(wolf);
  expect([pool.size, wolf.parent]).toEqual([1, null]);
  const boar = pool.getObject("Spine/monster/boar");
  expect(boar).not.toBe(wolf);
  pool.returnObject(boar);
  expect([pool.getObject("Spine/monster/wolf"), pool.size]).toEqual([wolf, 1]);
  boar.destroy();
  // Another pool made this one, so it is refused and the size stays the same.
  pool.returnObject(PoolManager.getPoolByName("LiHuiSpine")!.getObject("wolf"));
  expect(pool.size).toBe(1);
  expect(wolf.position).toEqual({ x: 0, y: 0 });

  const pack = Array.from({ length: 21 }, () => pool.getObject("Spine/monster/wolf"));
  for (const one of pack) pool.returnObject(one);
  expect(pool.size).toBe(20);
  expect(pack.map((one) => one.isValid)).toEqual([false, ...Array(20).fill(true)]);

  PoolManager.clearPool();
  // It was in use during the clearing, so it is destroyed on its return.
  pool.returnObject(wolf);
  expect([wolf.isValid, pack[5]!.isValid]).toEqual([false, false]);
  expect(PoolManager.getPoolByName("HeroSpine")).not.toBe(pool);
});
