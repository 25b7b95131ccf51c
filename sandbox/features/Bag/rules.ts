import {
  amountOf,
  contentsOf,
  grant,
  ItemType,
  item,
  type Player,
  pay,
  refuse,
  rules,
  scaled,
  showReward,
  summed,
  take,
} from "#rules";

/** What a surplus copy of a role's card is worth. */
const PIECES_PER_CARD = 10;

/** What a ready-made player has put by: a few of each kind of box, and fragments for two coats and a part of a third. */
const PUT_BY = [item(70001, 3), item(70003, 12), item(70011, 5), item(46001, 47), item(46002, 8)];

function rowOfType(player: Player, code: number, type: ItemType) {
  const row = player.tables.t_item[code] ?? refuse("ItemConfigNotExist");
  return row.type === type ? row : refuse("ItemTypeError");
}

export default rules({
  Bag_UseItem(player, { bagType, itemId, amount, ex }) {
    const boxes = take(player, bagType, itemId, "Bag_UseItem", amount ?? 0);
    showReward(player, grant(player, contentsOf(player, boxes.code, boxes.amount, ex), "Bag_UseItem"));
    return {};
  },

  Bag_ComposeItem(player, { bagType, itemCode, composeNum }) {
    const { category, effect = 0, effectStr } = rowOfType(player, itemCode, ItemType.Fragment);
    if (bagType !== category || !(composeNum >= 1)) refuse("ParamError");
    pay(player, [item(itemCode, Number(effectStr))], "Bag_ComposeItem", composeNum);
    showReward(player, grant(player, [item(effect, composeNum)], "Bag_ComposeItem"));
    return {};
  },

  Role_TransformRole(player, { code }) {
    const hero = player.rows("t_Hero").find(({ itemId }) => itemId === code) ?? refuse("ItemTypeError");
    const surplus = Number(amountOf(player, item(code))) - 1;
    if (surplus < 1) refuse("ItemNotEnough");
    const amount = surplus * PIECES_PER_CARD;
    pay(player, [item(code, surplus)], "Role_TransformRole");
    grant(player, [item(hero.heroPieceId, amount)], "Role_TransformRole");
    return { code: hero.heroPieceId, amount };
  },

  items: {
    GiftBox: {
      open: (player, { effect = 0 }, amount) =>
        summed(scaled(player.row("t_DropReward", effect).item2, amount)),
    },
    ChoiceBox: {
      open(player, { effect = 0 }, amount, choice) {
        const options = Object.values(player.row("t_ChoiceBoxReward", effect));
        const { reward } = options.find(({ index }) => index === choice) ?? refuse("ParamError");
        return scaled(reward, amount);
      },
    },
  },

  prepare(player, { chapter }) {
    if (chapter === 0 || player.isFellow) return;
    const lacking = PUT_BY.filter((line) => amountOf(player, line) === 0n);
    grant(player, lacking, "Test_Panel");
  },

  commands: {
    /** Tells what so many boxes hold, and grants nothing. */
    DropResult: (player, { value1: id, value2: boxes }) =>
      summed(scaled(player.row("t_DropReward", id).item2, Math.max(1, boxes)))
        .map(({ code, amount }) => `${player.row("t_item", code).name}×${amount}`)
        .join(" "),
  },
});
