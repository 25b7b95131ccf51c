/*
 * Fills an equipment card with a piece's name, quality, combat power and attributes, and marks
 * them as better or worse than those of a rival piece. Equipment records are first turned into
 * plain stats, so that one routine can draw both worn records and other kinds of equipment. That
 * routine fills the two attribute lists, then places them by their row counts and returns the
 * resulting height; the card itself isn't resized here.
 */
import {
  AttrbuteConfiger,
  BindManager,
  ColorUtil,
  type EquipRecord,
  flashQuality,
  MathUtil,
  ModelManager,
  PathConfiger,
  qualityOfPiece,
} from "#game";
import type { Part } from "#uikit";
import {
  attributeDescription,
  listedAttributes,
  nameOfPiece,
  pieceBackground,
  qualityTag,
} from "./pieceDisplay";
import type { PieceValues } from "./piecePower";

type Card = Part<"ItemTips/EquipComponent">;

/** `former`: replaced just now. `new`: any other unworn piece. */
type PieceRole = "worn" | "new" | "former";

/** Heights in px. */
const ROW = { base: 40, special: 68 };
const FOOT = 12;

export interface PieceStats extends PieceValues {
  name: string;
  quality: number;
  power: number;
}

/**
 * The spread comes first, so the computed name, quality and power win over fields of the same name
 * in the record.
 */
const statsOf = (piece: EquipRecord): PieceStats => ({
  ...piece,
  name: nameOfPiece(piece),
  quality: qualityOfPiece(piece),
  power: ModelManager.EquipModel.getEquipFightPoint(piece),
});

/** With differences from `rival`. Returns the height that the card needs. */
export function fillCard(card: Card, role: PieceRole, piece: EquipRecord, rival?: EquipRecord) {
  BindManager.bindEquipItemCell(card.ui.equipCellSmall).setWearData(piece);
  return showStats(card, role, statsOf(piece), rival && statsOf(rival));
}

/** Like `fillCard`, but without the item cell, so it works for any kind of equipment. */
export function showStats(
  card: Card,
  role: PieceRole,
  piece: PieceStats,
  rival?: PieceStats,
  maxSpecial?: number,
) {
  const { ui } = card;
  const { name, quality, power } = piece;
  // Undefined without a rival. The piece then counts as an improvement: the arrow points up, and
  // an unworn piece gets the verdict for a lead of 1, but no number is shown.
  const lead = rival && power - rival.power;
  const isUp = lead === undefined || lead > 0;
  const isJudged = role !== "worn";

  card.setPages({ new: role, verdict: isJudged ? verdictOn(lead ?? 1) : "none" });
  ui.alcove.url = pieceBackground("tall", quality);
  ui.txt_name.text = qualityTag(quality) + name;
  ui.txt_name.color = ColorUtil.getItemColor(quality);
  ui.txtCombat.text = `${power}`;
  // The sign is added here because the number is formatted from its absolute value. A lead of 0 or
  // undefined leaves the text empty.
  ui.txt_lead.text = lead ? (isUp ? "+" : "-") + MathUtil.toMoneyStr(Math.abs(lead)) : "";
  ui.UpDownIconCombat.visible = lead !== 0;
  ui.UpDownIconCombat.setPages({ stateCtrl: isUp ? "up" : "down" });

  ui.list_base.fill(listedAttributes(piece, "baseAttr"), (row, { id, value }) => {
    // An attribute that the rival lacks counts as -1, so even a value of 0 is better than none: 0
    // - (-1) = 1. Equal values give 0, which hides the arrow.
    const change = isJudged ? verdictOn(value - (rival?.baseAttr?.[id]?.value ?? -1)) : "none";
    row.setPages({ change });
    row.ui.icon.url = PathConfiger.getAttrIcon(id);
    row.ui.name.text = AttrbuteConfiger.getAttrName(id);
    row.ui.value.text = AttrbuteConfiger.getAttrShowStr2(id, value);
    row.ui.UpDownIcon.visible = change !== "none";
    row.ui.UpDownIcon.setPages({ stateCtrl: change === "better" ? "up" : "down" });
  });
  ui.list_special.fill(listedAttributes(piece, "specialAttr", maxSpecial), (row, { id, value }) => {
    row.ui.icon.url = PathConfiger.getAttrIcon(id);
    row.ui.exName.text = AttrbuteConfiger.getAttrName(id);
    row.ui.exValue.text = AttrbuteConfiger.getAttrShowStr2(id, value);
    row.ui.exDesc.text = attributeDescription(id);
    // Special attributes aren't compared one by one; their arrow follows the combat power of the
    // whole piece.
    row.ui.SpecialUpDownIcon.visible = isUp;
  });
  // The lists must be filled before this, as the heights come from numItems. With 4 base and 2
  // special rows they take 160 and 136 px, so the result is list_base.y + 160 + 136 + 12.
  ui.list_base.height = ROW.base * ui.list_base.numItems;
  ui.list_special.y = ui.list_base.y + ui.list_base.height;
  ui.list_special.height = ROW.special * ui.list_special.numItems;
  return ui.list_special.y + ui.list_special.height + FOOT;
}

export function playArrival(card: Card, quality: number) {
  card.play("arrive");
  flashQuality(card.ui.arrival, quality);
}

const verdictOn = (lead: number) => (lead === 0 ? "none" : lead > 0 ? "better" : "worse");
