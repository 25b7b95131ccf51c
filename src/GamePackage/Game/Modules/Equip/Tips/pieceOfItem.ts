import { ModelManager, type ShownPiece } from "#game";

/** In `t_item`. */
interface Row {
  code: number;
  effect?: number;
  /** Base attributes: `type` is the attribute, `code` its value. */
  effectEx?: readonly { type: number; code: number }[];
  /** Special attributes as JSON: pairs of attribute and value. */
  effectStr?: string;
}

export function pieceOfItem({ code, effect = 1, effectEx = [], effectStr }: Row): ShownPiece {
  const byId = (pairs: [id: number, value: number][]) =>
    Object.fromEntries(pairs.map(([id, value]) => [id, { id, value }]));
  return {
    id: code,
    type: ModelManager.EquipModel.getEquipConfigById(code)?.part ?? 0,
    level: effect,
    baseAttr: byId(effectEx.map(({ type, code: value }) => [type, value])),
    specialAttr: byId(effectStr ? JSON.parse(effectStr) : []),
  };
}
