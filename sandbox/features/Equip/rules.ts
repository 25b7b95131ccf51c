/*
 * Answers the client's equipment requests and supplies equipment data for login, attributes, task
 * measures and profiles. Pieces move between the waiting ones and the plan in use through the
 * helpers of `ownedEquipment`, while gems and rerolls belong to slots and are joined in from
 * `gemsAndRerolls`. Handlers change the player's records first and build the reply or push from
 * them afterwards, so that the client sees the new state.
 */
import { dice, levelOf, type Player, refuse, requireOpen, requireValidName, rules } from "#rules";
import { MAX_PLAN_NAME_LENGTH } from "../../../src/GamePackage/Game/Modules/Equip/sharedWithServer";
import { wornQuality } from "../../balance";
import { QUALITIES, SLOTS } from "./equipmentCatalogue";
import {
  gemAndRerollRules,
  highestGemLevel,
  prepareSlots,
  slotAttributes,
  slotRecordsOf,
} from "./gemsAndRerolls";
import {
  addWaiting,
  byUuid,
  grantSaleProceeds,
  namePlan,
  planInUse,
  planRecord,
  planRecords,
  putOn,
  qualityOf,
  takeWaiting,
  unwornPieces,
  waitingPieces,
  wearPlan,
  wornPieces,
} from "./ownedEquipment";
import { createPiece, withUuid } from "./pieceCreation";

/** Levels by which the equipment of bots and ready-made test players may be below their own. */
const MAX_LEVELS_BEHIND = 4;

const worn = (player: Player) => Object.values(wornPieces(player));

/** Finds worn pieces, too, so that the refusal can say that the piece is worn. */
function uuidOfCode(player: Player, code?: number) {
  // Waiting pieces come first, so if the player wears one piece and has another with the same
  // code, the waiting one is found.
  const piece = [...waitingPieces(player), ...worn(player)].find(({ id }) => id === code);
  return piece?.uuid ?? refuse("Equip_EquipNotGet");
}

export default rules({
  ...gemAndRerollRules,

  Login_PlayerDataEx: (player) => ({
    equip: {
      equipSquads: planRecords(player),
      currentSquadId: planInUse(player),
      wearEquip: wornPieces(player),
      equipHole: slotRecordsOf(player),
      equipData: byUuid(unwornPieces(player)),
    },
  }),

  Equip_EquipEquip(player, { uuid, id }) {
    // `uuid` wins over `id` if both are sent. The piece that was in the slot, if there was one,
    // joins the waiting pieces and is reported in the same push.
    const replaced = putOn(player, takeWaiting(player, uuid ?? uuidOfCode(player, id)));
    const returned = replaced ? [replaced] : [];
    addWaiting(player, returned);
    player.push("Equip_ActivateEquip", { wearEquip: wornPieces(player), addEquipData: byUuid(returned) });
    return {};
  },

  Equip_EquipSell(player, { uuids }) {
    if (!uuids?.length) refuse("ParamError");
    // A uuid that is listed twice fails the second time, because the first call has already taken
    // the piece. One refusal ends the whole sale before any proceeds are granted.
    const sold = uuids.map((uuid) => takeWaiting(player, uuid));
    const delEquipData = Object.fromEntries(uuids.map((uuid) => [uuid, { uuid }]));
    const proceeds = grantSaleProceeds(player, sold);
    player.push("Equip_ActivateEquip", { delEquipData });
    return proceeds;
  },

  Equip_UpdateSquad(player, { squads }) {
    // A request without `squads` becomes plan 0 with an empty name and goes through the same
    // checks as others.
    const { id = 0, name = "" } = squads ?? {};
    namePlan(player, id, requireValidName(name, MAX_PLAN_NAME_LENGTH));
    return { squads: planRecord(player, id) };
  },

  Equip_EquipSquad(player, { id }) {
    requireOpen(player, "EquipPlanMainView");
    // Has to come before the push and the reply are built, as both read which pieces are worn.
    wearPlan(player, id);
    // `equipData` replaces the client's whole list of unworn pieces.
    player.pushAfterReply("Equip_ActivateEquip", { equipData: byUuid(unwornPieces(player)) });
    return { currentSquadId: id, wearEquip: wornPieces(player) };
  },

  // The same attribute may occur several times, once per piece or slot that gives it; nothing is
  // added up here.
  attributes: (player) => [
    ...worn(player).flatMap(({ baseAttr = {}, specialAttr = {} }) => [
      ...Object.values(baseAttr),
      ...Object.values(specialAttr),
    ]),
    ...slotAttributes(player),
  ],

  measures: {
    EquipQualityCount: (player, minQuality = 1) =>
      worn(player).filter((piece) => qualityOf(player, piece) >= minQuality).length,
    TotalGemLevel: highestGemLevel,
  },

  profile(player) {
    const pieces = worn(player).map((piece) => {
      // Gems and rerolls are stored per slot, so they are looked up by the piece's type. A slot
      // without a record leaves both undefined.
      const { gems, washs } = slotRecordsOf(player)[piece.type] ?? {};
      return [piece.type, { ...piece, gems, washs }];
    });
    return { wearEquip: Object.fromEntries(pieces) };
  },

  fastForward(player, progress) {
    const random = dice(player, "Equip");
    for (const slot of SLOTS) {
      // The random part turns a fractional plan into a mix: if `next()` is spread evenly from 0 to
      // 1, a planned 5.3 gives quality 6 in about 30% of cases and otherwise 5.
      const quality = Math.min(QUALITIES, Math.floor(wornQuality(progress.chapter) + random.next()));
      // A level 3 player could get 3 - 4 = -1 here, hence the lower bound of 1.
      const level = Math.max(1, progress.level - random.int(0, MAX_LEVELS_BEHIND));
      putOn(player, withUuid(player, createPiece(player, slot, Math.max(1, quality), level, random)));
    }
    prepareSlots(player, progress);
  },

  commands: {
    Equip(player, { value2: code }) {
      const { part, quality } = player.row("t_Equip", code);
      const piece = withUuid(
        player,
        createPiece(player, part, quality, levelOf(player), dice(player, "Equip")),
      );
      // The piece is only added to the waiting ones; the player still has to put it on.
      addWaiting(player, [piece]);
      player.push("Equip_ActivateEquip", { addEquipData: byUuid([piece]) });
    },
  },
});
