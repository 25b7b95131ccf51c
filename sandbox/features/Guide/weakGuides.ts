/** They block no taps. */
import { ActivityType } from "../../../src/GamePackage/Configs/GameDefType/ActivityType";
import { FightAttrType } from "../../../src/GamePackage/Configs/GameDefType/FightAttrType";
import { GamePlayType } from "../../../src/GamePackage/Configs/GameDefType/GamePlayType";
import { RecordType } from "../../../src/GamePackage/Configs/GameDefType/RecordType";
import { SummonType } from "../../../src/GamePackage/Configs/GameDefType/SummonType";
import { ModuleId } from "../../../src/GamePackage/Game/Consts/ModuleId";
import type { Guide } from "../../../src/GamePackage/Game/Modules/Guide/guideTableTypes";
import { goods } from "../../currenciesAndMaterials";
import { copies } from "../Copy/dungeons";
import { t_TaskDaily } from "../DailyTask/tables/t_TaskDaily";
import t_Task from "../MainTask/tables/t_Task";
import { FIRST_SUMMON } from "../MainTask/taskTemplates";
import { at, HOME, itemOf, onPage, pageButton, passing, tap, tapHigh, weakGuide } from "./guideBuilders";
import {
  AUTO_REFINING,
  BOSS,
  CHAPTER,
  FURNACE,
  GRADE,
  MOUNT,
  PAGE,
  summonPage,
  TASK_BAR,
  TRAINING,
  TREASURES,
  WEAPON,
} from "./guideTargets";

/** Of the basic attributes, by training level. */
const LOWEST_ATTRIBUTE = 0;

/** The panel then shows a hint of its own. */
const openTraining = (attribute: FightAttrType | typeof LOWEST_ATTRIBUTE) =>
  passing(TRAINING, { func: `doEvent#Attr_Guide_CLick#${attribute}`, funcType: "1" });
const training = (attribute: FightAttrType) => weakGuide(openTraining(attribute));

const summon = weakGuide(tap(summonPage("btn_summon1"), "点这里召唤"));
const feeding = (kind: string) =>
  weakGuide(tap(at(`${kind}View`, `contentNode/${kind}UpgradeView/btn_onkey`), "点这里升级"));
/**
 * For tasks to win chapters. These are fought automatically, so the hint leads to the training. If the player has lost
 * to a boss, it then points at the button that challenges the boss again.
 */
const fight = weakGuide(openTraining(LOWEST_ATTRIBUTE), tapHigh(BOSS, "练强了，再战首领"));

/** Dungeons are listed below the boss valleys, in the order in which they were unlocked. */
const copyAt = (row: number) =>
  weakGuide(
    tap(
      { ...itemOf("MainUICopyView", "list_copy", 1 + row), eventNode: "btn_enter", pointType: 2 },
      "从这里进去",
    ),
  );

type TaskHint = [RecordType, p1: number, Guide];

const taskHints: TaskHint[] = [
  [RecordType.FurnaceEquipTimes, 0, weakGuide(tap(FURNACE, "点熔炉炼制装备"))],
  [RecordType.FurnaceSellEquip, 0, weakGuide(tap(FURNACE, "炼出的装备可以出售"))],
  [RecordType.PlayerLevel, 0, weakGuide(tap(FURNACE, "出售装备可得经验"))],
  [RecordType.AttrLevel, FightAttrType.attack, training(FightAttrType.attack)],
  [RecordType.AttrLevel, FightAttrType.hp, training(FightAttrType.hp)],
  [RecordType.AttrLevelEx, 0, training(FightAttrType.attack)],
  [RecordType.MainTaskLevel, 0, weakGuide(tapHigh(GRADE, "看看破境还差什么"))],
  [RecordType.ChapterPass, 0, fight],
  [RecordType.ChapterPassTimes, 0, fight],
  [RecordType.MonsterCount, 0, weakGuide(tapHigh(CHAPTER, "侠客会自己一路打下去"))],
  [RecordType.OpenFlyBox, 0, weakGuide(tapHigh(CHAPTER, "留意天上飞过的宝箱"))],
  [RecordType.SummonCount, SummonType.Skill, summon],
  [RecordType.SummonCount, SummonType.Pet, summon],
  [
    RecordType.GamePlayJoin,
    GamePlayType.Tower,
    weakGuide(tap(at("PataView", "btn_go", { pointNode: "0.8,0.35" }), "挑战这一层")),
  ],
  [RecordType.SummonCount, SummonType.GodEquip, weakGuide(tap(summonPage("btn_summon2"), "点这里召唤"))],
  [RecordType.SummonCount, 0, summon],
  [
    RecordType.ColletionLevelCount,
    0,
    weakGuide(tap(onPage("CollectionMainView", "CollectionView", "win/btn_find"), "寻访或升级宝物")),
  ],
  [RecordType.CopyTimes, 0, copyAt(0)],
  ...copies.map(({ id }, row): TaskHint => [RecordType.CopyLevel, id, copyAt(row)]),
  [RecordType.MountLevel, 0, feeding("Mount")],
  [RecordType.HiddenWeaponsLevelCount, 0, feeding("HiddenWeapons")],
  [RecordType.BackLevelCount, 0, feeding("BackDecoration")],
  [
    RecordType.ItemCost,
    goods.washStones.code,
    weakGuide(tap(WEAPON, "挑一件装备来洗炼"), tap(at("EquipNewTipsView", "win/buttons/btn_refresh"))),
  ],
];

const BY_THE_FURNACE = [RecordType.FurnaceEquipTimes, RecordType.FurnaceSellEquip, RecordType.PlayerLevel];
const automatic = weakGuide(tap(AUTO_REFINING, "让熔炉自己炼"));

/** Tasks start the guide by these names. */
const namesOf = ([recordType, p1]: TaskHint) => [
  `taskClick${recordType}_${p1}`,
  ...t_TaskDaily.rows
    .filter((task) => task.recordType === recordType && p1 === 0)
    .map(({ id }) => `dailyTaskClick${id}`),
];
const nameWithAutoRefining = (name: string) => `moduleOpen_${ModuleId.StoveAuto.id}_${name}`;

const taskGuides = taskHints.flatMap((one): [string, Guide][] => {
  const [recordType, , guide] = one;
  // Better equipment also helps to win chapters.
  const isBetterAutomatic = [...BY_THE_FURNACE, RecordType.ChapterPass].includes(recordType);
  return namesOf(one).flatMap((name): [string, Guide][] => [
    [name, guide],
    ...(isBetterAutomatic ? [[nameWithAutoRefining(name), automatic] satisfies [string, Guide]] : []),
  ]);
});

export const idleWhileFurnaceWorks = [
  "taskClick",
  "taskGot16",
  ...taskHints
    .filter(([recordType]) => BY_THE_FURNACE.includes(recordType))
    .flatMap(namesOf)
    .flatMap((name) => [name, nameWithAutoRefining(name)]),
];

const putToUse: Partial<Record<number, Guide>> = {
  [SummonType.Skill]: weakGuide(
    tap(pageButton(PAGE.hero), "看看有没有更好的"),
    tap(itemOf("PlayerMainView", "tabList1", 1)),
    tap(onPage("PlayerMainView", "SkillEquipView", "btn_autoEquip"), "一键装上最好的"),
  ),
  [SummonType.Pet]: weakGuide(
    tap(pageButton(PAGE.pets), "看看有没有更强的"),
    tap(onPage("PetMainPageView", "PetMainView", "btn_equipAll"), "一键派出最强的"),
  ),
};

/**
 * They start when the reward of a summoning task is claimed. The first summons of skills and of pets have strong guides
 * instead.
 */
const afterSummons = t_Task.rows.flatMap(({ id, recordType, p1, count }): [string, Guide][] => {
  const guide = recordType === RecordType.SummonCount && count > FIRST_SUMMON ? putToUse[p1] : undefined;
  return guide ? [[`taskGot${id}`, guide]] : [];
});

/** So that the hand doesn't cover a building's name. */
const ABOVE_ITS_SIGN = { pointNode: "0.5,0.3" };

const firstCard = [
  tapHigh(at("FlopView", "rewardBtn"), "先选一份大奖"),
  tap(itemOf("FlopRewardView", "win/rewardList", 0), undefined, { pointNode: "0.32,0.5" }),
  tap(at("FlopRewardView", "win/btn_ok")),
  // Turning a card needs a token, so lead the player to where tokens are given.
  tap(at("FlopView", "btn_shop"), "领了翻牌令，就能翻牌"),
];

export const weakGuides = {
  taskClick: weakGuide(tap(TASK_BAR)),
  betterEquipClick: weakGuide(tap(FURNACE, "有件更好的装备")),
  ...Object.fromEntries([...taskGuides, ...afterSummons]),

  skillEquipLock: weakGuide(
    tap(pageButton(PAGE.hero), "多了一个法术位"),
    tap(itemOf("PlayerMainView", "tabList1", 1)),
    tap(onPage("PlayerMainView", "SkillEquipView", "btn_autoEquip"), "一键装上最好的"),
  ),
  Talent: weakGuide(
    tap(pageButton(PAGE.hero), "可以打通经脉了"),
    // The window may have opened on another page with a red dot.
    tap(itemOf("PlayerMainView", "tabList1", 0)),
    tap(onPage("PlayerMainView", "CareerInfoView", "btn_talent"), "经脉在这里"),
  ),
  tower: weakGuide(
    tap(pageButton(PAGE.territory), "领地里立起了高塔"),
    tap(at("TerritoryView", "cmp/btn_pata", { pointNode: "0.5,0.6" })),
  ),
  mineLock: weakGuide(
    tap(pageButton(PAGE.territory), "山脚下挖出了一个矿洞"),
    tap(at("TerritoryView", "cmp/btn_midao", ABOVE_ITS_SIGN)),
  ),
  researchLock: weakGuide(tap(pageButton(PAGE.territory), "灵晶可以用来修炼")),
  copyLock: weakGuide(tap(pageButton(PAGE.copies), "群妖寨开了")),
  coinLock: weakGuide(tap(pageButton(PAGE.copies), "藏金窟开了")),
  fightLock: weakGuide(tap(pageButton(PAGE.copies), "沉沙古墟开了")),
  /** After a fight in the trial dungeon, which gives the points for the war banner. */
  reset: weakGuide(
    tap(pageButton(PAGE.territory), "战旗点可以祭旗了"),
    tap(at("TerritoryView", "cmp/btn_guild", ABOVE_ITS_SIGN), "战旗在这里"),
  ),
  mountOpen: weakGuide(tap(MOUNT, "坐骑在这里等你")),
  collectionLock: weakGuide(tap(TREASURES, "用古钱寻访宝物")),
  speed: weakGuide(tap(at(HOME, "speedBtn"), "战斗可以加速了")),
  /** When the event begins for the first time. */
  Flop: weakGuide(
    tap(at(HOME, "MainUIMutual/list_btns", { nodeType: 3, listParam: "text,self,活动" }), "翻牌开始了"),
    tap(
      at("ActivityInfoView", `win/list_info/${ActivityType.Flop}/btn_go`, {
        func: `toActivity#${ActivityType.Flop}`,
        funcType: "2",
      }),
    ),
    ...firstCard,
  ),
  /** For players who open the event without following the hint on the home screen. */
  flopCards: weakGuide(...firstCard),
  mail: weakGuide(tapHigh(at(HOME, "MainUIAvatar/btnleftbar"), "书信在这里面")),
};
