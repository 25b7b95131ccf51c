/*
 * Describes states of the magic equipment windows as examples, keyed by window name with an
 * optional variant after a colon. `before` brings the account into the needed state through the
 * test client, `args` gives the window its arguments, and `after` taps to reach the state to be
 * seen. Arguments that read the model are functions, because the pieces don't exist yet when this
 * module is loaded.
 */
import { AppearanceType, EQUIP_SLOTS, MagicEquipType, ModelManager, magicPieceOf, RollTips } from "#game";
import { codeAt, newest, stock, wear } from "./testing";

const { Attack, Cap, Shoe } = MagicEquipType;
const player = "everything";
const HUB = "MagicEquipDisposeMainView";
const ADVANCING = "MagicEquipDisposeAdvancedView";
const BREAKING = "MagicEquipDisposeBreakDownView";

/**
 * The first code occurs twice on purpose of the count: `countLike` then finds at least two equal
 * pieces.
 */
const swords = [
  codeAt(Attack, 3, 2),
  codeAt(Attack, 3, 2),
  codeAt(Attack, 4, 3),
  codeAt(Attack, 3, 1),
  codeAt(Attack, 2, 3),
];
/**
 * Three pieces for each slot. The stars of the first vary from 1 to 3 with the slot: slot 5 gives
 * 1 + 5 % 3 = 3.
 */
const spares = EQUIP_SLOTS.flatMap((slot) => [
  codeAt(slot, 1, 1 + (slot % 3)),
  codeAt(slot, 2, 1),
  codeAt(slot, 3, 1),
]);
const worn = (slot: MagicEquipType) => ({
  isMe: true,
  data: ModelManager.MagicEquipModel.getWearEquipByType(slot),
});

export default {
  "MainUIView:magic": {
    player,
    // Empties the shoe slot first. `stock` without codes gives nothing, but still waits and closes
    // a comparison that may have opened.
    before: (client) => client.request("GodEquip_UnWear", { partType: Shoe }).then(() => stock(client)),
    after: (client) => client.tap("MainUIView", "btn_equipState"),
  },
  MagicEquipComparisonView: {
    player,
    async before(client) {
      // The cap of stage 3 must be worn before the one of stage 4 arrives, so that `newest` finds
      // the latter among the unworn pieces.
      await wear(client, Cap, 3, 2);
      await client.wait(3);
      await stock(client, codeAt(Cap, 4, 1));
    },
    args: () => ({ equipTempData: newest(Cap) }),
  },
  "MagicEquipComparisonView:first": {
    before: (client) => stock(client, codeAt(Attack, 1, 2)),
    args: () => ({ equipTempData: newest(Attack) }),
  },
  "MagicEquipComparisonView:tooHigh": {
    before: (client) => stock(client, codeAt(Attack, 4, 3)),
    args: () => ({ equipTempData: newest(Attack) }),
  },
  MagicEquipNewTipsView: { player, args: () => worn(Attack) },
  "MagicEquipNewTipsView:preview": {
    // The piece is built from its code alone, so nothing has to be put in the bag.
    args: () => ({ isItemPreview: true, data: magicPieceOf({ code: codeAt(Cap, 3, 1) }) }),
  },
  MagicEquipHasView: { player, before: (client) => stock(client, ...swords), args: { equipType: Attack } },
  MagicEquipAdornView: {
    player,
    args: { appearanceType: AppearanceType.GodEquip1 },
    async after(client) {
      await client.tap("MagicEquipAdornView", "list_equip.5");
      await client.wait(1);
    },
  },
  "MagicEquipAdornView:locked": {
    player: "tenMinutes",
    args: { appearanceType: AppearanceType.GodEquip1 },
    async after(client) {
      await client.tap("MagicEquipAdornView", "btn_left");
      await client.wait(1);
    },
  },
  [HUB]: { player },
  [`${HUB}:empty`]: {},
  [`${HUB}:advancing`]: {
    player,
    before: (client) => stock(client, ...swords),
    args: { page: ADVANCING },
    after: (client) => client.tap(ADVANCING, "list_consume.0"),
  },
  [`${HUB}:slots`]: {
    player,
    before: (client) => stock(client, ...swords),
    args: { page: ADVANCING },
    after: (client) => client.tap(ADVANCING, "planBox"),
  },
  [`${HUB}:breaking`]: {
    player,
    before: (client) => stock(client, ...spares),
    args: { page: BREAKING },
    async after(client) {
      for (const place of [0, 3, 6]) await client.tap(BREAKING, `list_icon.${place}`);
    },
  },
  "AwardShowView:magic": {
    // Leaves out the first of the two equal swords, so four different rewards are shown.
    open: () => RollTips.showReward(swords.slice(1).map((code) => ({ type: 3, code, amount: 1 }))),
  },
} satisfies Examples;
