/*
 * Handles opening boxes, combining fragments and converting surplus hero cards. Each request takes
 * the cost first and then grants the result; the openers under items turn a box's row and the
 * number of boxes into the amounts to grant. A refusal can come after the boxes were taken, as for
 * a choice that doesn't exist, and must still leave the bag unchanged.
 */
import {
  boxContents,
  grant,
  ItemType,
  itemAmount,
  mergeAmounts,
  multiplyAmounts,
  ownedAmount,
  type Player,
  pay,
  refuse,
  rules,
  showReward,
  takeFromBag,
} from "#rules";

const PIECES_PER_HERO_CARD = 10;

/** Boxes, fragments for two of one outfit, and too few for another. */
const TEST_PLAYER_ITEMS = [
  itemAmount(70001, 3),
  itemAmount(70003, 12),
  itemAmount(70011, 5),
  itemAmount(46001, 47),
  itemAmount(46002, 8),
];

/**
 * Refuses unknown codes as well as other types, because the meaning of effect and effectStr
 * depends on the type.
 */
function rowOfType(player: Player, code: number, type: ItemType) {
  const row = player.tables.t_item[code] ?? refuse("ItemConfigNotExist");
  return row.type === type ? row : refuse("ItemTypeError");
}

export default rules({
  Bag_UseItem(player, { bagType, itemId, amount, ex }) {
    const boxes = takeFromBag(player, bagType, itemId, "Bag_UseItem", amount ?? 0);
    showReward(player, grant(player, boxContents(player, boxes.code, boxes.amount, ex), "Bag_UseItem"));
    return {};
  },

  Bag_ComposeItem(player, { bagType, itemCode, composeNum }) {
    const { category, effect = 0, effectStr } = rowOfType(player, itemCode, ItemType.Fragment);
    // The negated comparison also refuses a missing count or NaN, which composeNum < 1 would let
    // through.
    if (bagType !== category || !(composeNum >= 1)) refuse("ParamError");
    // For a fragment, effectStr is the number of pieces needed for one item, and effect is the
    // code of that item.
    pay(player, [itemAmount(itemCode, Number(effectStr))], "Bag_ComposeItem", composeNum);
    showReward(player, grant(player, [itemAmount(effect, composeNum)], "Bag_ComposeItem"));
    return {};
  },

  Role_TransformRole(player, { code }) {
    const hero = player.rows("t_Hero").find(({ itemId }) => itemId === code) ?? refuse("ItemTypeError");
    // One card is kept: of 4 cards, 3 are turned into 30 pieces. With one card or none, the
    // request is refused.
    const surplus = Number(ownedAmount(player, itemAmount(code))) - 1;
    if (surplus < 1) refuse("ItemNotEnough");
    const amount = surplus * PIECES_PER_HERO_CARD;
    pay(player, [itemAmount(code, surplus)], "Role_TransformRole");
    grant(player, [itemAmount(hero.heroPieceId, amount)], "Role_TransformRole");
    return { code: hero.heroPieceId, amount };
  },

  items: {
    GiftBox: {
      open: (player, { effect = 0 }, amount) =>
        mergeAmounts(multiplyAmounts(player.row("t_DropReward", effect).item2, amount)),
    },
    ChoiceBox: {
      open(player, { effect = 0 }, amount, choice) {
        const options = Object.values(player.row("t_ChoiceBoxReward", effect));
        // Choices count from 1, as in t_ChoiceBoxReward: three boxes 70011 with choice 2 give 3 x
        // 20 = 60 ore, and choice 9 is refused.
        const { reward } = options.find(({ index }) => index === choice) ?? refuse("ParamError");
        return multiplyAmounts(reward, amount);
      },
    },
  },

  fastForward(player, { chapter }) {
    if (chapter === 0 || player.isBot) return;
    // Adds only what the player has none of, so a partly used stack isn't filled up.
    const lacking = TEST_PLAYER_ITEMS.filter((resource) => ownedAmount(player, resource) === 0n);
    grant(player, lacking, "Test_Panel");
  },

  commands: {
    /** Lists the contents of this many gift boxes, without granting them. */
    DropResult: (player, { value1: id, value2: boxes }) =>
      mergeAmounts(multiplyAmounts(player.row("t_DropReward", id).item2, Math.max(1, boxes)))
        .map(({ code, amount }) => `${player.row("t_item", code).name}×${amount}`)
        .join(" "),
  },
});
