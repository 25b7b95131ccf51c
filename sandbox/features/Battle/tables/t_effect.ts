import { table } from "../../../table";
import { ELEMENTS } from "../skills";

/** The light of a blow on its target. */
export default table({
  key: "effectId",
  rows: ELEMENTS.map((element, i) => ({
    effectId: i + 1,
    duration: 400,
    castEffect: `effect/${element}`,
    castEffectName: "",
    targetEffectName: "animation",
    targetEffectLayer: 10,
    effectPos: "",
    hitPoint: "[4]",
    ...{
      castEffectPoint: 0,
      castEffectLayer: 0,
      bulletPos: "",
      bulletBegin: 0,
      bulletHitPoint: 0,
      bullet: "",
    },
    ...{ bulletType: 0, bulletResType: 0, bulletNum: 0, bulletSpeed: 0, bulletLayer: 0, emitAngle: "" },
    ...{ rotationSpeed: 0, extraEffectId: 0, boomEffect: "", boomEffectName: "", reduceEffect: 0 },
  })),
});
