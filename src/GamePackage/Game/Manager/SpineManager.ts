import { SpineObj } from "#core";
import { type Point, published } from "#engine";
import { DynamicConfigData } from "../../Configs/DynamicConfigData";
import { AppearanceType } from "../../Configs/GameDefType/AppearanceType";
import { SpinePool } from "./SpinePool";

type Bone = NonNullable<ReturnType<SpineObj["findBone"]>>;

export class SpineManager {
  /** The atlas has the skeleton's name. `belong` isn't set for a skeleton from the pool. */
  static createByPath(
    folder: string,
    name: string,
    _atlas?: string,
    onLoaded?: (spine: SpineObj) => void,
    belong?: string,
    usePool = true,
  ): SpineObj {
    const path = pathOf(folder, name);
    const pooled = usePool && SpinePool.take(path);
    if (pooled) {
      if (onLoaded) pooled.setLoadCompleteCallBack(onLoaded);
      return pooled;
    }
    const spine = new SpineObj();
    if (belong) spine.belong = belong;
    spine.creater(path, onLoaded);
    return spine;
  }

  /** @published */
  static createSpineByName(path: string, belong?: string) {
    return SpineManager.createByPath("", path, path, undefined, belong, false);
  }

  /** @published */
  static createWithBinaryFile(folder: string, name: string) {
    return SpineManager.createSpineByName(`${folder}/${name}`);
  }

  /**
   * `name` is a path below "Spine". Without it, or with an `outfit`, the skeleton is that of the hero or monster `id`;
   * returns false if the tables don't contain it. Also returns the pool, if the skeleton must be returned to one.
   */
  static createSprineById(
    id: number,
    isHero: boolean,
    fromHeroPool = false,
    name?: string,
    outfit?: number,
    belong?: string,
    _unused?: unknown,
    usePool = true,
  ) {
    const relativePath = name && !outfit ? name : isHero ? heroPath(id, outfit) : monsterPath(id);
    if (!relativePath) return false;
    const path = `Spine/${relativePath}`;
    const pool = fromHeroPool ? published("PoolManager")?.getPoolByName("HeroSpine") : undefined;
    const spine =
      pool?.getObject(path) ?? SpineManager.createByPath("", path, path, undefined, belong, usePool);
    return [spine, pool] as const;
  }

  /**
   * The skeleton's name: that of the outfit if it has one. An unknown id above 100000 is a variant of hero `id / 1000`.
   */
  static getHeroModel(id: number, outfit = 0): string | undefined {
    const { t_Hero, AppearanceActive } = DynamicConfigData;
    const hero = t_Hero[id] ?? (id > 100_000 ? t_Hero[Math.floor(id / 1000)] : undefined);
    if (hero) return AppearanceActive[AppearanceType.Fashion]?.[outfit]?.spine || hero.model;
    console.log("英雄ID找不到", id);
  }

  /** On the skeleton, with y downwards; 0, 0 if it isn't loaded yet or has no such bone. */
  static getBonPosition(spine: SpineObj | null | undefined, name: string, index: unknown = ""): Point {
    if (!spine?.isValid || !spine.isLoadComplete()) return { x: 0, y: 0 };
    const bone = spine.findBone(name);
    if (bone) return SpineManager.getBoneWorldPos(bone, true);
    console.log(`${spine.getSpinePath()}:${index}这个位置的英雄没有${name}挂点`);
    return { x: 0, y: 0 };
  }

  static isHaveBon(spine: SpineObj | null | undefined, name: string) {
    return !!spine?.isValid && spine.findBone(name) !== null;
  }

  /** On the skeleton. Rotations of parent bones are ignored. */
  static getBoneWorldPos(bone: Bone, yDown = false): Point {
    let { x, y } = bone;
    for (let above = bone.parent; above; above = above.parent) {
      x = x * above.scaleX + above.x;
      y = y * above.scaleY + above.y;
    }
    return { x, y: yDown ? -y : y };
  }
}

function heroPath(id: number, outfit?: number) {
  const model = SpineManager.getHeroModel(id, outfit);
  return model && `role/${model}`;
}

function monsterPath(id: number): string | undefined {
  const monster = DynamicConfigData.t_monster[id];
  if (!monster) console.log("怪物ID找不到", id);
  return monster?.model;
}

/** Large portraits have a folder of their own. */
function pathOf(folder: string, name: string) {
  const path = folder ? `${folder}/${name}` : name;
  return folder === "Spine" && name.includes("_lihui") ? path.replace("Spine", "lihui") : path;
}
