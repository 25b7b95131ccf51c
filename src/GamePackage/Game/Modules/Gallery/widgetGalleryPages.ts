// Only for tools and tests.
import {
  AppearanceType,
  AttrRow,
  BindManager as Bind,
  CodeType,
  DynamicConfigData,
  FightAttrType,
  GameResType,
  type ItemCell,
  ItemType,
  itemEntry,
  MoneyType,
  RedManager,
  TaskProgress,
  upTo,
} from "#game";
import type { Part } from "#uikit";

const { attack, hp, defense, crit, critDamage, skillCdReduce, attackSpeed } = FightAttrType;
const { Money } = GameResType;
/**
 * The amount may also be a string, for values too large to be exact as a number.
 */
const gold = (amount: number | string) => ({ type: Money, code: MoneyType.Gold, amount });
const diamonds = (amount: number) => ({ type: Money, code: MoneyType.Diamond, amount });
const item = (code: number, amount = 1) => itemEntry(code, amount);
const items = () => Object.values(DynamicConfigData.t_item);
/**
 * Takes the first item of the type in the table, or code 0 if there is none, so a page can be
 * drawn even when the data lack a type.
 */
const firstOf = (type: ItemType) => items().find((row) => row.type === type)?.code ?? 0;
const rewards = [gold(86_000), diamonds(300), item(53002, 12), item(53003, 20), item(107032, 5)];

/**
 * Each function changes one thing about a cell that already holds 12 of item 53002. Some replace
 * that item: a fragment, a piece of equipment, a mount, an unknown code or nothing at all. The
 * second entry gives an amount of 1 followed by 40 zeros, to show how very long numbers are
 * shortened or fitted.
 */
const cellStates: ((cell: ItemCell) => void)[] = [
  (cell) => cell.setEntry(gold(234_567)),
  (cell) => cell.setEntry(gold(`1${"0".repeat(40)}`)),
  (cell) => cell.setSelected(true),
  (cell) => cell.setLock(true),
  (cell) => cell.setIsBlackIcon(true),
  (cell) => cell.view.getChild("img_red")?.setVisible(true),
  (cell) => cell.setNoAmount(true),
  (cell) => cell.setData(firstOf(ItemType.Fragment), CodeType.ITEM, 47),
  (cell) => cell.setData(firstOf(ItemType.GodEquip)),
  (cell) => cell.setData(70011),
  (cell) => cell.setData(firstOf(ItemType.Role)),
  (cell) => cell.setMountData(Number(Object.keys(DynamicConfigData.t_MountsModel)[0] ?? 0)),
  (cell) => cell.setWeaponData(firstOf(ItemType.HiddenWeapons)),
  (cell) => cell.setData(999_999_999),
  (cell) => cell.setNull(),
];

function Cells({ ui }: Part<"Gallery/Cells">) {
  ui.qualities.fill(upTo(13), (row, quality) => {
    const cell = Bind.bindItemCell(row.ui.itemCell);
    // Shows the first item with this quality as its colour, or item 53003 if none has it. The
    // quality doubles as the amount, which labels each cell with its number. Frame and effect are
    // set separately, so they follow the quality even for the substitute item.
    cell.setData(items().find(({ color }) => color === quality)?.code ?? 53003, CodeType.ITEM, quality);
    cell.setFrameColor(quality);
    cell.setColorEffect(quality);
  });
  ui.states.fill(cellStates, (row, show) => {
    const cell = Bind.bindItemCell(row);
    // The common item must be set before `show`, or it would overwrite the states that bring their
    // own item.
    cell.setEntry(item(53002, 12));
    show(cell);
  });
  const pieces = Object.values(DynamicConfigData.t_Equip);
  // The position gives the part and the number gives the quality: index 3 looks for part 4 with
  // quality 6 and shows it at level 15 * 6 = 90. Where the table has no such piece, `setWearData`
  // gets undefined and the slot has nothing to wear. Indexes 1 to 3 also show the upgrade mark,
  // the selection and the lock.
  ui.pieces.fill([1, 3, 4, 6, 8, 10, 11, 12, 13, 0], (row, quality, index) => {
    const piece = pieces.find((one) => one.quality === quality && one.part === index + 1);
    const cell = Bind.bindEquipItemCell(row);
    cell.setWearData(piece && { id: piece.id, type: piece.part, level: 15 * quality });
    cell.setAppearenceIcon();
    cell.setUpGrade(index === 1);
    cell.setSelected(index === 2);
    cell.setLock(index === 3);
  });
  // The last three rows of the table are a plain, a selected and a locked skill.
  ui.skills.fill(Object.values(DynamicConfigData.t_SkillEquip).slice(-3), (row, { skill }, index) => {
    const cell = Bind.bindSkillCell(row);
    cell.setData(skill);
    cell.setSelected(index === 1);
    cell.setLock(index === 2);
  });
  // The hair colour differs in each head, but only the third has a head frame other than 0.
  ui.heads.fill([0, 1, 2], (row, useId) =>
    Bind.bindPlayerCell(row).setAppearanceData({
      [AppearanceType.HairColor]: { useId },
      [AppearanceType.HeadFrame]: { useId: useId === 2 ? useId : 0 },
    }),
  );
  ui.ratings.fill([1, 5, 8, 10, 15], (row, rating) => Bind.bindStarCom(row).setData(rating));
  Bind.bindRewardRow(ui.small).setData(rewards);
}

function Growth({ ui }: Part<"Gallery/Growth">) {
  // Takes the second hero of the table, which must therefore have at least two rows.
  const { name, model } = Object.values(DynamicConfigData.t_Hero)[1];
  Bind.bindFigureStage(ui.stage).setData({
    name,
    quality: 6,
    stars: [4, 5],
    skeleton: `Spine/role/${model}`,
  });
  ui.progress.ui.title.text = "6400/10000";
  AttrRow.fill(ui.attributes, [
    { id: attack, value: 12_860, next: 13_180 },
    { id: hp, value: 86_400, next: 88_550 },
    { id: defense, value: 5230, next: 5370 },
    { id: crit, value: 1040, next: 1052 },
  ]);
  Bind.bindCostRow(ui.costs).setData([item(53003, 600), gold(500)]);
}

function Costs({ ui }: Part<"Gallery/Costs">) {
  const forms = [gold(500), diamonds(99_999), item(5000, 0)];
  // The three forms appear twice: indexes 0 to 2 pass false as the last argument, 3 to 5 pass
  // true.
  ui.items.fill([...forms, ...forms], (row, { type, code, amount }, index) =>
    Bind.bindCostItem(row).setData(type, code, amount, index >= forms.length),
  );
  Bind.bindCostBar(ui.bar).setData([gold(500), diamonds(99_999), item(5000, 20), item(53003, 8)]);
  Bind.bindCostRow(ui.costs).setData([gold(120_000), diamonds(20), item(53003, 600)]);
  Bind.bindCostButton(ui.affordable).setData(gold(500));
  // The prices of `short` and `secondShort`, 25 trillion gold and 999 of an item, contrast with
  // the small ones of `affordable` and `second`.
  Bind.bindCostButton(ui.short).setData(gold(25e12));
  Bind.bindCostButton(ui.second).setData(diamonds(10));
  Bind.bindCostButton(ui.secondShort).setData(item(52001, 999));
  ui.moneys.fill([0, 5, 99_999], (row, maxAmount) => {
    const money = Bind.bindMoneyItem(row);
    money.setData(MoneyType.Diamond, Money, false);
    money.setMaxNum(maxAmount);
  });
  Bind.bindMoneyBar(ui.moneyBar).setData([gold(0), diamonds(0), item(52001)]);
  Bind.bindMoneyItem(ui.pill).setData(MoneyType.Talent, Money);
  Bind.bindCostBar(ui.darkBar).setData([gold(500), diamonds(99_999)]);
  Bind.bindRewardRow(ui.few).setData(rewards.slice(0, 3));
  // Ten rewards, against three in the row above, show how the same widget deals with little and
  // with much content.
  Bind.bindRewardRow(ui.many).setData([...rewards, ...rewards]);
  // The first attribute falls from 123450 to 98000, and the second has no next value, so a
  // decrease and a plain value are both on view.
  AttrRow.fill(ui.attributes, [
    { id: critDamage, value: 123_450, next: 98_000 },
    { id: attackSpeed, value: 12_000 },
  ]);
  AttrRow.fill(ui.lines, [
    { id: attack, value: 3_600_000_000, next: 3_900_000_000 },
    { id: skillCdReduce, value: 1500, next: 1200 },
    { id: hp, value: 86_400 },
  ]);
}

function Controls({ ui }: Part<"Gallery/Controls">) {
  Bind.bindSwitchButton(ui.off);
  Bind.bindSwitchButton(ui.on).setSelectedIndex(1);
  // This sets the red dot in the game's shared `RedManager`, not just on this page, so that the
  // dots below have something to show.
  RedManager.updateValue("V_MAIL_NEW", true);
  // The first dot is plain, the second shows the number 3, and the third has an empty first key.
  ui.dots.fill(["V_MAIL_NEW", "V_MAIL_NEW", ""] as const, (row, key, index) => {
    const dot = Bind.bindDoubleRed(row);
    dot.setData(key, "V_MAIL_NEW");
    if (index === 1) dot.setRedNumFn(() => 3);
  });
  Bind.bindStarRow(ui.stars).setData(2, 5);
  Bind.bindTextInput(ui.blank).setText("");
  Bind.bindTextInput(ui.typed).setText("云游客");
  Bind.bindNumberComp(ui.number).setData(1, 20, 8);
  Bind.bindButtonList(ui.buttons);
  ui.buttons.ui.btn_left.visible = false;
  ui.buttons.ui.btn_right.text = "确定";
  Bind.bindFigureStage(ui.stage).setData({ name: "照夜镜", quality: 9, icon: "Icon/item/mirror.png" });
  Bind.bindEmptyList(ui.empty).setData("还没有同伴，去召唤一位吧", { title: "前往召唤", go() {} });
}

function Tasks({ ui }: Part<"Gallery/Tasks">) {
  // The records cover different stages: 1 is finished, 2 has no finish or claim, and 5 is claimed.
  // Tasks 3 and 4 have no record at all.
  const records = new TaskProgress(0, () => {});
  const [ready, claimed] = [{ finish: [1] }, { got: [1] }].map((state) => ({
    recordId: 1,
    acc: 6,
    ...state,
  }));
  records.reset({ 1: ready, 2: { recordId: 2, acc: 6 }, 5: claimed });
  const tasks = [
    { words: "熔炉升到8级", more: {} },
    { words: "召唤同伴10次", more: { go() {}, note: "活跃积分：10" } },
    { words: "击败一位野外首领", more: {} },
    { words: "观看一段视频", more: { watch() {} } },
    { words: "通过第40关", more: {} },
  ];
  ui.tasks.fill(tasks, (row, { words, more }, index) => {
    // `recordId` ties the row to its record above: index 1 is task 2, with 6 of 10 done. The third
    // task gets two rewards, the others one.
    const task = {
      recordId: index + 1,
      count: 10,
      reward: rewards.slice(index, index + (index === 2 ? 2 : 1)),
    };
    Bind.bindTaskRow(row).setData({ task, records, text: words, claim() {}, ...more });
  });
  // The thresholds lie on different sides of the levels and of the progress 30 passed below: 20 is
  // within both levels, 25 only within the common one, 30 is reached but above both, and 35 is not
  // reached.
  const pass = { isSenior: true, commonLevel: 25, seniorLevel: 20 };
  ui.steps.fill([20, 25, 30, 35], (row, threshold) => {
    const step = { threshold, unit: "关", free: [rewards[0]], premium: rewards.slice(1, 3) };
    Bind.bindPassRow(row).setData(step, pass, 30, () => {});
  });
}

function Figures({ ui }: Part<"Gallery/Figures">) {
  const [hero, other] = Object.values(DynamicConfigData.t_Hero);
  const fox = { name: "灵狐", quality: 4, skeleton: "Spine/pet/fox", scale: 1.6 };
  Bind.bindFigureStage(ui.pet).setData({ ...fox, stars: [3, 5] });
  Bind.bindFigureStage(ui.hero).setData({
    name: hero.name,
    quality: 12,
    skeleton: `Spine/role/${hero.model}`,
  });
  // Each player wears the fashion and title of its index. The third alone has a negative scale, of
  // the same size as the others, and the stage levels are 0, 3 and 6.
  ui.players.fill([0, 1, 2], (row, useId) => {
    const player = Bind.bindRoleModelItem(row);
    const useAppearance = { [AppearanceType.Fashion]: { useId }, [AppearanceType.Title]: { useId } };
    player.setData(hero.model, 0, 0, { useAppearance });
    player.setScale(useId === 2 ? -0.33 : 0.33);
    player.setStageLevel(3 * useId);
    player.showAppearanceTitle();
  });
  Bind.bindLihuiDisplay(ui.drawn).setData(other.id);
  Bind.bindLihuiDisplay(ui.monster).setMonsterData(5001);
}

/**
 * The keys are also the names of the layouts: `windowFor` builds `Gallery/Cells` from `Cells`, so
 * the two must be renamed together.
 */
export const sheets = { Cells, Growth, Costs, Controls, Tasks, Figures };
