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
  })),
});
