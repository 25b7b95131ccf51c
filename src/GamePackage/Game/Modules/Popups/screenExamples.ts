/*
 * Describes example screens for the shared pop-ups: rewards, toasts, alerts, tips and help
 * windows. The helpers at the top build the contents from the config tables, and entries that use
 * them are functions, so the tables are read only when an example runs. A view is opened with
 * `args`, or through `open` where the call that normally shows it should be part of the example.
 * Parts that aren't views are put on an otherwise empty help panel by `onScreen`.
 */
import { LayerDepth, ViewManager } from "#core";
import {
  BindManager,
  DynamicConfigData,
  GameResType,
  IconFlyUtil,
  type ItemRow,
  ItemType,
  itemEntry,
  JoystickModule,
  MoneyType,
  RollTips,
  ShowcaseType,
} from "#game";
import { createPart, type DesignPath, type Part } from "#uikit";

const items = (): ItemRow[] => Object.values(DynamicConfigData.t_item);
const entryOf = (code: number, amount = 1) => itemEntry(code, amount);
const gold = (amount: number) => ({ type: GameResType.Money, code: MoneyType.Gold, amount });
const diamonds = (amount: number) => ({ type: GameResType.Money, code: MoneyType.Diamond, amount });
/**
 * Of several heroes with the highest quality, the first one is kept. An empty table would make
 * `reduce` throw, as it has no start value.
 */
const bestHero = () =>
  Object.values(DynamicConfigData.t_Hero).reduce((a, b) => (b.quality > a.quality ? b : a));

/** Currency, and items of many kinds and qualities. */
function loot(count: number) {
  // Currency is added by hand below, and heroes would need a window of their own. Items with a
  // `useType` are left out, because a reward can be held back until the contents of such an item
  // are known.
  const itemRows = items().filter(
    ({ type, useType }) => ![ItemType.Money, ItemType.Role].includes(type) && !useType,
  );
  // Spreads the choice over the whole table: with 95 rows and a count of 8, every 11th row is
  // taken. The step must be at least 1, since a remainder by 0 is NaN and would leave no rows.
  const step = Math.max(1, Math.floor(itemRows.length / count));
  // The amounts vary but are the same in each run: 1, 8, 15, 2 and so on, never above 20.
  const entries = itemRows
    .filter((_, i) => i % step === 0)
    .map(({ code }, i) => entryOf(code, 1 + ((i * 7) % 20)));
  // The cut comes last because the two currencies and the rounded step can give too many: 95 rows
  // and a count of 8 yield 9 items, 11 entries in all. `loot(3)` is gold, diamonds and one item; a
  // table with too few rows gives fewer entries than asked for.
  return [gold(864_000), diamonds(300), ...entries].slice(0, count);
}

/** The sandbox has no treasure chests, so this adds one. */
function chest() {
  const row = {
    code: 999_001,
    name: "魁首宝箱",
    type: ItemType.Treasure,
    color: 6,
    icon: "chest",
    para: loot(3),
  };
  // Changes the shared table itself, and nothing here takes the row out again. Another call
  // replaces it under the same code, so there is never a second chest.
  Object.assign(DynamicConfigData.t_item, { [row.code]: row });
  return entryOf(row.code);
}

const RULES =
  "1.每天可以挑战两次，次数在0点恢复。\n2.通关之后可以[color=#63d588]扫荡[/color]上一层，直接领取奖励。\n3.层数越高，奖励越丰厚。";
const at = (x: number, y: number) => ({ pos: { x, y }, size: { width: 112, height: 112 } });
const showing = (className: string) => ({ className, viewName: className, title: "提示" });

function onScreen<A extends DesignPath>(address: A, x: number, y: number): Part<A> {
  const part = createPart(address);
  // Adds the part to the view of the topmost window. If there is none, the part is still created
  // and returned, but isn't on the screen.
  ViewManager.getLayerTopWindow()?.window.view?.addChild(part).setPosition(x, y);
  return part;
}

/** Table rows of a companion. */
function stars() {
  const [first, second, third] = Object.values(DynamicConfigData.t_SkillEquip).map(({ skill }) => skill);
  // Seven stars with three different skills: the skill changes at the second star and at the
  // seventh, and stays the same between them.
  const skills = [first, second, second, second, second, second, third];
  const rows = skills.map((id, i) => [
    i + 1,
    { star: i + 1, skillId: [id], modelAnimation: i < 6 ? "stand" : "fly" },
  ]);
  // The outer key matches `curId: 1` in the examples, the inner keys are the stars 1 to 7. Star 3
  // thus has a next row, and star 7 is the last.
  return { 1: Object.fromEntries(rows) };
}

/**
 * Most reward examples wait about a second until their cells have appeared. "arriving" doesn't
 * wait, and takes its frames during that time instead.
 */
export default {
  AwardShowView: { args: () => ({ reward: loot(8) }), after: (client) => client.wait(1.2) },
  "AwardShowView:few": { args: () => ({ reward: loot(3) }), after: (client) => client.wait(1) },
  "AwardShowView:kept": {
    // The first two entries carry an amount of 0 and only an `amountEx`. The window is opened
    // directly because `RollTips.showReward` drops entries with an amount of 0.
    args: () => ({
      reward: loot(5).map((entry, i) => (i < 2 ? { ...entry, amount: 0, amountEx: 20 } : entry)),
    }),
    after: (client) => client.wait(1),
  },
  "AwardShowView:many": { args: () => ({ reward: loot(200) }), after: (client) => client.wait(1) },
  "AwardShowView:arriving": { args: () => ({ reward: loot(4) }), strip: { frames: 8, every: 0.08 } },
  HeroShowView: { open: () => RollTips.showReward([entryOf(bestHero().itemId)]) },
  "HeroShowView:pieces": {
    open: () =>
      RollTips.showReward([entryOf(bestHero().heroPieceId, 20)], null, null, null, {
        type: ShowcaseType.HeroPieces,
      }),
  },
  RewardShowView: { args: () => ({ rewards: loot(7) }) },
  FurnitureShowView: { args: () => ({ reward: loot(6) }), after: (client) => client.wait(1) },
  CohesionRewardView: {
    args: {
      reward: {
        leftLevelName: "第27关",
        rightLevelName: "第28关",
        rewardList: [
          { reward: gold(1280), nextReward: gold(1420) },
          { reward: diamonds(2), nextReward: diamonds(3) },
        ],
      },
    },
  },

  FightPointAddView: {
    before: (client) => client.wait(2),
    open: () => RollTips.showPlayerAddFightPointNew(1_254_000, 1_286_000),
  },
  "FightPointAddView:fall": { open: () => RollTips.showPlayerAddFightPointNew(5000, 4680) },
  AttrTipsView: {
    // Attribute 3 is in both sets with different values, 100 and 90, while 1 and 2 are only in the
    // second, so one example covers both cases.
    open: () =>
      RollTips.showAttrTips(
        { 3: { value: 100 } },
        { 1: { value: 320 }, 2: { value: 2150 }, 3: { value: 90 } },
      ),
  },
  RollTipsListView: {
    // A line is either a plain text or a pair of a name and its value.
    open: () => RollTips.showTipsList(["熔炉升到了12级", ["攻击", "+320"], ["生命", "+2150"]]),
  },
  RollTipsGetRewardListView: {
    // Load the items first: benchmarks measure `open`.
    before: () => void items(),
    open: () => RollTips.showTipsGetRewardList(loot(6)),
  },

  AlertView: {
    args: {
      ...showing("AlertView"),
      text: "当前属性中有[color=#e6802a]极品[/color]词条，确定要洗炼吗？",
      type: "yes_no",
      check: true,
    },
  },
  "AlertView:long": { args: { ...showing("AlertView"), text: `${RULES}\n`.repeat(20), align: "left" } },
  AlertViewCost: {
    args: {
      ...showing("AlertViewCost"),
      text: "要花费元宝，立即完成熔炉升级吗？",
      type: "yes_no",
      hintEx: "剩余时间越短，花费越少",
      cost: [diamonds(120)],
      costType: [diamonds(0)],
      needCostBar: true,
    },
  },
  AlertInputComfirmView: {
    args: {
      ...showing("AlertInputComfirmView"),
      text: "分解之后无法找回。\n请输入 [color=#ef4532]%s[/color] 确认。",
      type: "yes_no",
    },
  },

  ItemTipsView: { args: { ...gold(1), ...at(100, 900) } },
  "ItemTipsView:chest": { args: () => ({ ...chest(), ...at(500, 300) }) },
  ItemNotEnoughView: { args: diamonds(120) },
  "ItemNotEnoughView:noSource": {
    // Finds the first item whose source is missing or an empty list. The 0 only matters if every
    // item has a source.
    args: () => entryOf(items().find(({ source }) => !source?.length)?.code ?? 0),
  },
  NewItemTipsView: { player: "fresh", open: () => RollTips.showItemTips(gold(1)) },
  PlayerTipsView: {
    args: () => ({ heroId: bestHero().id }),
    after: (client) => client.tap("PlayerTipsView", "list_bonus.1"),
  },
  AttrNextPreView: { args: () => ({ configs: stars(), curId: 1, star: 3 }) },
  "AttrNextPreView:last": { args: () => ({ configs: stars(), curId: 1, star: 7 }) },

  GameTipsView: { args: { desc: RULES, ...at(640, 300) } },
  GameHintView: { args: { title: "群妖寨", desc: RULES } },
  "GameHintView:arriving": { args: { title: "群妖寨", desc: RULES }, strip: { frames: 8, every: 0.034 } },
  GetHelpView: {
    args: () => {
      const { help_OfferReward, Offer_Reward_Tip1 } = DynamicConfigData.Desc;
      return { text: help_OfferReward, title: Offer_Reward_Tip1 };
    },
  },
  GameHelpView: {
    args: {
      desc: `欢迎来到宗门。[title]挑战[/title]${RULES}[title]捐献[/title]每天捐献一次，可得宗门贡献。\\n贡献能在宗门铺换取丹药。[title]更多[/title]<a href="https://example.com">查看攻略</a>`,
    },
  },
  PublicPicHelpPanel: { args: { picUrl: "Bg/stage.png" } },

  "PublicPicHelpPanel:levelUp": {
    args: { picUrl: "" },
    after: async (client) => {
      // The effect is placed and given its levels before it runs. `run` needs a host with a
      // `runTransitionClose`, which is why the panel itself is awaited and passed in. The second
      // of waiting shows the effect in progress.
      const effect = BindManager.bindUpgradeEffect(onScreen("UIPublic_Window/UpgradeEffect", 0, 0));
      effect.setLevel(41, 42);
      effect.run(await client.screen("PublicPicHelpPanel"), "UI/UpLevel/title.png");
      await client.wait(1);
    },
  },
  "PublicPicHelpPanel:widgets": {
    args: { picUrl: "" },
    after: () => {
      // Five names, because the ticker stands still with four.
      const records = ["青岚", "云游客", "无名", "踏雪", "听松"].map((playerName, i) => ({
        playerName,
        code: i + 1,
      }));
      BindManager.bindScrollRecordBoard(onScreen("UIPublic/ScrollRecordBoard", 120, 160)).addRecord(records);
      // Covers x from 160 to 560 and y from 336 to 416. The two attribute parts are added after it
      // and inside that area, so they lie on top of the paper.
      onScreen("Window2/PaperFrame", 160, 336).setSize(400, 80);
      BindManager.bindAttrUpDown(onScreen("UIPublic/AttrUpDown", 200, 360)).setData(true, "320");
      BindManager.bindAttrUpDown(onScreen("UIPublic/AttrUpDown", 400, 360)).setData(false, "1.2%");
      new JoystickModule(onScreen("UIPublic/Joystick", 0, 600));
    },
  },
  "PublicPicHelpPanel:flight": {
    args: { picUrl: "" },
    after: () => {
      // Closed first, so that the coins fly over the main screen and not over an empty panel. They
      // go on the layer for tips, which doesn't depend on an open window as `onScreen` does. Eight
      // frames 0.16 seconds apart span 1.12 seconds from first to last.
      ViewManager.close("PublicPicHelpPanel");
      IconFlyUtil.flyGold(20, { x: 240, y: 800 }, 50, ViewManager.getParentLayer(LayerDepth.Tips));
    },
    strip: { frames: 8, every: 0.16 },
  },
} satisfies Examples;
