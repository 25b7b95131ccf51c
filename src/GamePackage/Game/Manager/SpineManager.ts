import { SpineObj } from "#core";
import type { Point } from "#engine";
import { SpinePool } from "./SpinePool";

type Bone = NonNullable<ReturnType<SpineObj["findBone"]>>;

/** Makes skeletons by folder and name, and knows where their bones are. */
export class SpineManager {
  /** The atlas has the skeleton's name. `belong` is the screen that needs it; a pooled one keeps its own. */
  static createByPath(
    folder: string,
    name: string,
    _atlas?: string,
    onLoaded?: (spine: SpineObj) => void,
    belong?: string,
    takesPooled = true,
  ): SpineObj {
    const path = pathOf(folder, name);
    const pooled = takesPooled && SpinePool.take(path);
    if (pooled) {
      if (onLoaded) pooled.setLoadCompleteCallBack(onLoaded);
      return pooled;
    }
    const spine = new SpineObj();
    if (belong) spine.belong = belong;
    spine.creater(path, onLoaded);
    return spine;
  }

  /** Where a bone is on its skeleton, y down; 0, 0 when there is none. `index` is only for the log. */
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

  /** Where a bone is on its skeleton while no other bone turns. */
  static getBoneWorldPos(bone: Bone, yDown = false): Point {
    let { x, y } = bone;
    for (let above = bone.parent; above; above = above.parent) {
      x = x * above.scaleX + above.x;
      y = y * above.scaleY + above.y;
    }
    return { x, y: yDown ? -y : y };
  }
}

/** Big portraits have a folder of their own. */
function pathOf(folder: string, name: string) {
  const path = folder ? `${folder}/${name}` : name;
  return folder === "Spine" && name.includes("_lihui") ? path.replace("Spine", "lihui") : path;
}
