import { ModelManager, type ShownPiece } from "#game";

/** An item of equipment in a bag or a reward says in its row what the piece holds. */
interface Row {
  code: number;
  effect?: number;
  /** The base attributes: `type` is the attribute, `code` its value. */
  effectEx?: readonly { type: number; code: number }[];
  /** The special ones, as pairs of attribute and value in JSON. */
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
