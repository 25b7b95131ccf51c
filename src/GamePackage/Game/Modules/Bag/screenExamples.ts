/*
 * Sets up windows in particular states, by window name, with a suffix after a colon for further
 * states of the same window. An entry can prepare the player, supply the window's arguments and
 * take steps once it is open. Arguments read from the bag are functions, so they are worked out
 * when called and not while the module loads.
 */
import {
  BagType,
  DynamicConfigData,
  GameResType,
  ItemsUtil,
  itemEntry,
  ModelManager,
  MoneyType,
} from "#game";

const item = (code: number, amount = 1) => itemEntry(code, amount);

/**
 * Finds the stack in the bag that the item's category names. If the player holds none, the spread
 * of undefined gives an empty object.
 */
function stackOf(code: number) {
  const bag = ModelManager.PackModel.getPackByType(DynamicConfigData.t_item[code].category);
  return {
    ...bag
      ?.sort_bagDatas()
      .find((stack) => stack.getItemCode() === code)
      ?.getData(),
  };
}

const [MOUNT_BOX, SPIRIT_BOX] = [47100, 81907];
const SUPPLIES = [5000, 51001, 51002, 52001, 52002, 52003, 53001, 53002, 53003, 53004, 53005, 55001, 107032];

export default {
  BagView: {
    async before(client) {
      // Amounts grow threefold from 1, 3 and 9 up to 531441 for the thirteenth item, so the cells
      // show both short and long numbers.
      for (const [index, code] of SUPPLIES.entries()) await client.give(code, 3 ** index);
    },
  },
  "BagView:fragments": { after: (client) => client.tap("BagView", "tabBar.1") },
  "BagView:boxes": {
    async after(client) {
      // The tab comes first, because opening it selects the first place again and would undo an
      // earlier tap on a cell.
      await client.tap("BagView", "tabBar.2");
      await client.tap("BagView", "list_bag.2");
    },
  },
  "BagView:using": {
    async after(client) {
      await client.tap("BagView", "tabBar.2");
      // Opening the tab has selected its first stack, so the button acts on that one.
      await client.tap("BagView", "btn_use");
    },
  },
  "BagView:empty": { player: "fresh" },
  BagExchangeView: { args: () => stackOf(46001) },
  "BagExchangeView:short": { args: () => stackOf(46002) },
  BagBatchView: {
    args: () => stackOf(70003),
    after: (client) => client.tap("BagBatchView", "numberComp.btn_add"),
  },
  BagChoseView: { args: () => stackOf(70011), after: (client) => client.tap("BagChoseView", "list_icon.1") },
  BoxChoseView: {
    before: (client) => client.give(36005, 1),
    // This window expects an item object, not plain data, so the stack is wrapped. The box is
    // given beforehand so that there is a stack to find.
    args: () => ({ bagType: BagType.EquipGem, data: ItemsUtil.createItemData({ data: stackOf(36005) }) }),
  },
  "BoxChoseView:spirits": {
    before: (client) => client.give(SPIRIT_BOX, 1),
    args: () => ({
      bagType: BagType.WarriorSpirit,
      data: ItemsUtil.createItemData({ data: stackOf(SPIRIT_BOX) }),
    }),
  },
  BoxChoseGiftView: {
    args: { rewards: SUPPLIES.slice(3, 11).map((code) => item(code, 20)), choseItemCode: 52003, okFun() {} },
  },
  "BagChoseView:six": { before: (client) => client.give(MOUNT_BOX, 1), args: () => stackOf(MOUNT_BOX) },
  ChoseInfoView: { args: { rewad: item(70001) } },
  "ChoseInfoView:choice": { args: { rewad: item(70011) } },
  "ChoseInfoView:six": { args: { rewad: item(MOUNT_BOX) } },
  BuyItemView: {
    args: {
      itemCell: item(52001, 10),
      costItem: { type: GameResType.Money, code: MoneyType.Diamond, amount: 50 },
      maxConfigBuyNum: 5,
      buyFun() {},
    },
    // Raises the count by one step. With nothing bought yet, the limit leaves 5, or fewer if the
    // player can't afford them.
    after: (client) => client.tap("BuyItemView", "btn_add"),
  },
  UseItemView: {
    // The window offers no more items than the player holds, so some are given before it opens.
    // The wait of 125 minutes is passed as 7500 seconds.
    before: (client) => client.give(51002, 20),
    args: { itemConfig: item(51002), leftTime: 125 * 60, okCb() {} },
  },
  EnumView: { args: { openType: 3, quality: 3 } },
  "EnumView:roles": { args: () => ({ openType: 1, quality: DynamicConfigData.t_Hero[1].quality }) },
  "EnumView:none": { args: { openType: 1, quality: 13 } },
} satisfies Examples;
