/** Each piece belongs to one loadout, or is waiting to be worn or sold. */
import {
  AppearanceType,
  attribute,
  attributes,
  EquipType,
  gainExp,
  grant,
  increaseCounter,
  isIntegerWithin,
  levelOf,
  moneyAmount,
  type Player,
  refuse,
  storedState,
} from "#rules";
import {
  type PieceValues,
  powerGain,
  type Wearer,
} from "../../../src/GamePackage/Game/Modules/Equip/piecePower";
import { gainAppearance } from "../Appearance/ownedAppearances";
import { proceedsOf, type UnownedPiece } from "./pieceCreation";

export type Piece = Records["EquipRecord"];

interface Plan {
  name?: string;
  pieces: Record<number, Piece>;
}

/** Enough for several of the largest production batches. */
const MAX_WAITING = 200;

/**
 * Waiting pieces are keyed by uuid, those of a loadout by slot. A new player starts with loadout
 * 1, empty and in use; planOf makes the others when they are first asked for.
 */
const equipmentState = storedState("Equip", () => ({
  waiting: {} as Record<string, Piece>,
  plans: { 1: { pieces: {} } } as Record<number, Plan>,
  planInUse: 1,
}));

export const byUuid = (pieces: readonly Piece[]) =>
  Object.fromEntries(pieces.map((piece) => [piece.uuid, piece]));

/**
 * A piece carries no quality of its own: its id leads to the row of t_Equip that has it.
 */
export const qualityOf = (player: Player, { id }: Pick<Piece, "id">) => player.row("t_Equip", id).quality;

export const planInUse = (player: Player) => equipmentState(player).planInUse;

/** By slot. */
export const wornPieces = (player: Player): Readonly<Record<number, Piece | undefined>> & Plan["pieces"] =>
  planOf(player, planInUse(player)).pieces;

/** As the green arrow in the client tells. */
export function upgradesAmong<Made extends UnownedPiece>(player: Player, pieces: readonly Made[]) {
  const values = attributes(player);
  const wearer: Wearer = {
    level: levelOf(player),
    attribute: (id) => Number(values.get(id) ?? 0),
    attributeTable: player.tables.t_AttEnum,
  };
  // Candidate and worn piece go through the same function with the same wearer, so that their
  // gains can be compared.
  const gain = (piece: PieceValues) => powerGain(piece, true, wearer);
  // Each piece is compared with the worn one, not with the other candidates, so two pieces for one
  // slot can both be returned. Any piece is an upgrade for an empty slot; an equal gain isn't one.
  return pieces.filter((piece) => {
    const worn = wornPieces(player)[piece.type];
    return !worn || gain(piece) > gain(worn);
  });
}

export const waitingPieces = (player: Player) => Object.values(equipmentState(player).waiting);

export function unwornPieces(player: Player) {
  // Object.entries gives the ids as strings, while planInUse is a number. Without the conversion
  // the worn pieces would be listed too.
  const others = Object.entries(equipmentState(player).plans).filter(
    ([id]) => Number(id) !== planInUse(player),
  );
  return [...waitingPieces(player), ...others.flatMap(([, { pieces }]) => Object.values(pieces))];
}

export function addWaiting(player: Player, pieces: readonly Piece[]) {
  Object.assign(equipmentState(player).waiting, byUuid(pieces));
  // Counted with the new pieces included: 195 waiting and 5 new ones make 200 and pass, a sixth is
  // refused.
  if (waitingPieces(player).length > MAX_WAITING) refuse("NotEnoughSpace");
}

export function takeWaiting(player: Player, uuid: string) {
  const { waiting, plans } = equipmentState(player);
  if (!Object.hasOwn(waiting, uuid)) {
    // The loadouts are searched only to choose the message: a piece kept in one of them gets a
    // different message from an unknown uuid.
    const kept = Object.values(plans).flatMap(({ pieces }) => Object.values(pieces));
    refuse(kept.some((piece) => piece.uuid === uuid) ? "Equip_EquipHadEquiped" : "Equip_EquipNotGet");
  }
  const piece = waiting[uuid];
  delete waiting[uuid];
  return piece;
}

/** The replaced piece is only returned: it isn't stored any more. */
export function putOn(player: Player, piece: Piece) {
  const { pieces } = planOf(player, planInUse(player));
  const replaced: Piece | undefined = pieces[piece.type];
  pieces[piece.type] = piece;
  // The quality serves as the id of the weapon's appearance; t_AppearanceActive numbers its rows
  // in the same way, from 1.
  if (piece.type === EquipType.Attack)
    gainAppearance(player, AppearanceType.Weapon, qualityOf(player, piece));
  return replaced;
}

/** Doesn't remove the pieces from the player. */
export function grantSaleProceeds(player: Player, pieces: readonly UnownedPiece[]) {
  const proceeds = pieces.map((piece) => proceedsOf(qualityOf(player, piece), piece.level));
  const experience = proceeds.reduce((sum, { experience }) => sum + experience, 0);
  const addGold = proceeds.reduce((sum, { gold }) => sum + gold, 0);
  // roleExpAdd is in ten-thousandths and raises the experience, not the gold: with 500, an
  // experience of 130 becomes 136.5 and is rounded down to 136.
  const addExp = Math.floor(experience * (1 + Number(attribute(player, "roleExpAdd")) / 10_000));
  grant(player, [moneyAmount("Gold", addGold)], "Equip_Sell");
  gainExp(player, addExp);
  increaseCounter(player, "FurnaceSellEquip", pieces.length);
  return { addExp, addGold };
}

// Loadouts

function planOf(player: Player, id: number) {
  const isPlan = isIntegerWithin(id, 1, player.row("t_EquipConst", 0).schemeCount);
  if (!isPlan) refuse("Equip_EquipNoSquads");
  // Even reading creates a loadout: once its id has passed the check it is stored empty, and
  // planRecords lists it from then on.
  return (equipmentState(player).plans[id] ??= { pieces: {} });
}

export function planRecord(player: Player, id: number): Records["EquipSquadRecord"] {
  const { name, pieces } = planOf(player, id);
  const entries = Object.values(pieces).map(({ type, uuid }) => [type, { type, uuid }]);
  return { id, name, squads: Object.fromEntries(entries) };
}

export const planRecords = (player: Player) =>
  Object.fromEntries(
    Object.keys(equipmentState(player).plans).map((id) => [id, planRecord(player, Number(id))]),
  );

export function namePlan(player: Player, id: number, name: string) {
  planOf(player, id).name = name;
}

export function wearPlan(player: Player, id: number) {
  // Checks the id and creates the loadout before it is put in use. With an id out of range in
  // planInUse, every later call of wornPieces would be refused.
  planOf(player, id);
  equipmentState(player).planInUse = id;
}
