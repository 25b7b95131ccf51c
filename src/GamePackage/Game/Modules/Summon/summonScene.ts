/*
 * Dresses the summon scene for one kind of summon: a background picture by kind, and the kind's
 * skeleton animations in the effect loader.
 */
import { addSkeleton, SummonType } from "#game";
import type { Part } from "#uikit";
import { backgroundOf, type SummonKind } from "./summonKindsAndBatches";

/** In front of the background. `loops`: from back to front. */
const ANIMATIONS = {
  [SummonType.Skill]: { skeleton: "p7_zhaohuan", loops: ["zhaohuan_fashu"] },
  [SummonType.Pet]: { skeleton: "p7_zhaohuantongban", loops: ["daiji_down", "diaji_up"] },
  [SummonType.GodEquip]: { skeleton: "duanzhao_texiao", loops: ["beijing", "duanzhao"] },
};

export function showSummonScene({ ui }: Part<"Summon/SummonScene">, type: SummonKind) {
  const { skeleton, loops } = ANIMATIONS[type];
  ui.bgLoader.url = backgroundOf(type);
  // Adds one skeleton per animation, so Pet shows `p7_zhaohuantongban` twice, each copy with its
  // own loop.
  for (const animation of loops) addSkeleton(ui.effectLoader, `Spine/UI/${skeleton}`, { animation });
}
