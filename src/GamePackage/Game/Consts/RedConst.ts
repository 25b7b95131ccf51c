/*
 * Declares which red dots light which others, derives the type of all their keys from that same
 * table, and exports the starting data. Keys reach the type from three places: parents, their
 * children, and the `RedDots` interface that features extend. Light passes upwards through several
 * levels: `V_TASK_DAILY` is a child of `V_TASK_ACTIVATION`, which is a child of `M_BTN_TASK`. A
 * key may have several parents, as `V_Fashion` has, so code that walks upwards can't stop at the
 * first one. `RedConst` is built as the module loads and reads its ids then, so `ModuleId` must be
 * filled before.
 */
import { ModuleId } from "./ModuleId";

declare global {
  /**
   * Red-dot keys of the features. Each feature extends this interface in its own files, for example with `M_Set_1:
   * true`.
   */
  interface RedDots {}
}

/** Child keys of each red dot. A parent is lit if at least one of its children is. */
const tipsMapList = {
  V_TASK_ACTIVATION: ["V_TASK_DAILY", "V_TASK_WEEK", "V_TASK_MONTH"],
  M_BTN_TASK: ["V_TASK_ACTIVATION", "V_TASK_MAIN", "V_RETRIEVERED", "V_TASK_Achievement"],
  M_BTN_HERO: ["V_HERO_0", "V_KEYTRANSFER"],
  M_BTN_BAG: ["V_BAG_NOR", "V_BAG_EQUIP", "V_BAG_SPECIAL", "V_BAG_HEROCOMP"],
  M_BTN_SHOP: ["V_SHOP_LIMIT", "V_SHOP_DISCOUNT", "V_SHOP_VIEW"],
  M_BTN_Guild: [
    "V_Guild_PANDECT",
    "M_POLAREXPLORE",
    "V_Guild_BOSSRED",
    "V_Guild_SKILL",
    "V_Guild_CYLF",
    "V_Guild_MLS",
    "V_Guild_League",
    "V_Guild_Store",
    "V_WorldCorps",
  ],
  V_Guild_CYLF: ["V_Guild_CYLF_Battle", "V_Guild_CYLF_Reward"],
  V_ACTIVITY_ENTER: ["V_ACTIVITY_Waroder", "V_ACTIVITY_RECHARGE", "V_ACTIVITY_20"],
  V_ACTIVITY_RECHARGE: ["V_ACTIVITY_21", "V_ACTIVITY_24", "V_ACTIVITY_44", "V_ACTIVITY_117"],
  V_ACTIVITY_44: ["V_NewAccRecharge"],
  V_ACTIVITY_5: ["V_GIFT_WEEK"],
  V_ACTIVITY_25: [
    "V_ACTIVITY_25_RANKREWARD",
    "V_ACTIVITY_25_TEAM",
    "V_ACTIVITY_25_hasTimes",
    "V_ACTIVITY_25_DAY",
  ],
  M_PLAYER: [
    "M_MAIL",
    "V_ACTIVITY_28",
    "M_friend",
    "V_Fashion",
    "V_ACTIVITY_43",
    "V_Fashion_ACTIVE",
    "V_BAG",
  ],
  M_CHAT: ["V_CHAT_AWAITED", "V_CHAT_GUILD"],
  V_CHAT_AWAITED: ["V_CHAT_PRIVATE_CHAT", "V_CHAT_CALL"],
  M_MAIL: ["V_MAIL_NEW", "V_MAIL_REWARD"],
  V_WorldCorps: ["V_WorldCorps_Enroll", "V_WorldCorps_Examine", "V_CorpsPvp"],
  V_WorldCorpsMarshalTeam: [
    "V_WorldCorpsMarshalTeam_2051",
    "V_WorldCorpsMarshalTeam_2052",
    "V_WorldCorpsMarshalTeam_2053",
  ],
  AD_SUMMON: ["AD_SUMMON_2", "AD_SUMMON_3"],
  AD_COPY: [1, 2, 3, 5, 6, 7].map((copy) => `AD_COPY_${copy}` as const),
  M_friend: ["M_friend_isCanGet", "M_friend_isApplay"],
  V_Research: ["V_Research_Upgrade", "V_Research_AD"],
  M_Territory: ["V_Research", "M_MINE", "M_PATA", "M_Contract", "M_MANOR", "M_PARKING", "V_FISH"],
  M_Grade: ["M_Grade_task", "M_Grade_up"],
  GameClub_Main: ["GameClub_joinReward", "GameClub_Circle", "GameClub_task", "GameClub_hot"],
  M_GAME_CLUB: [
    "V_GameClub",
    "GameClub_task",
    "GameClub_Circle",
    "GameClub_Official",
    "GameClub_QQ",
    "GameClub_hot",
  ],
  M_MANOR: [
    "V_Manor_CanPlant",
    "V_Manor_CanCollect",
    "Manor_upBuilding_1",
    "Manor_upBuilding_2",
    "Manor_upBuilding_3",
  ],
  V_Fashion: [],
  V_Fashion_ACTIVE: ["V_Fashion_ACTIVE_1", "V_Fashion_ACTIVE_2", "V_Fashion_ACTIVE_3", "V_Fashion_ACTIVE_11"],
  M_PlayBarHead: ["V_Fashion", "V_Fashion_ACTIVE"],
  V_Equip_1: ["V_Equip_upgrade_1", "V_Equip_suit_1"],
  V_Equip_2: ["V_Equip_upgrade_2", "V_Equip_suit_2"],
  M_Equip: ["V_Equip_1", "V_Equip_2"],
  M_TALENT: ["V_Talent_upgrade_1", "V_Talent_upgrade_2"],
  M_GUILD_SCIENCE: ["V_GuildScience_upgrade_1", "V_GuildScience_upgrade_2"],
  V_FISH: ["V_FISH_BAIT_NORMAL", "V_FISH_BAIT_ACTIVITY", "V_FISN_NEW_PLACE", "V_ACTIVITY_99", "V_FISH_LEVEL"],
  M_COPY_MAP: ["M_COPY_8", "M_COPY_9", "M_COPY_10"],
  M_COPY_9: ["V_ACTIVITY_11"],
  M_CAREER: ["M_CareerUpgrade", "V_Fashion"],
  M_MainPlayer: ["M_CAREER", "M_SKILL", "M_ELIXIR", "M_PULLTHROUGH"],
  M_Pet: ["M_PetStrengthAll", "M_Pet_equip"],
  M_PetPage: ["M_Pet", "M_WIKI"],
  M_SKILL: ["M_SkillStrengthAll", "M_SKILL_equip", "M_SKILL_firstTips"],
  M_Collection: ["M_Collection_Find", ...numbered("M_Collection_Enhance", 6)],
  M_CollectionMain: ["M_Collection", "M_WIKI"],
  M_WarriorSpirit: ["M_Set"],
  M_Set: numbered("M_Set_", 8),
  M_WarriorSpiritGet: ["M_WarriorSpirit_wish_Lottery"],
  M_GUILD_SIGN: ["M_GUILD_DONATE", "M_GUILD_HELP", "M_GUILD_APPLY"],
  M_GUILD: ["M_GUILD_SCIENCE", "M_GUILD_SIGN", "M_GUILD_BOSS", "M_GUILD_TRIAL"],
  M_GUILD_BOSS: ["M_GUILD_fightNum", "M_GUILD_boxReward"],
  M_WIKI: ["M_WIKI_1", "M_WIKI_2", "M_WIKI_3", "M_WIKI_Resonance"],
  M_SHOPMALL: ["AD_SUMMON", "V_ACTIVITY_6", "V_GIFT_WEEK"],
  M_MINE: ["M_MINE_itemFull", "Mine_Ad_1", "Mine_Ad_2", "Mine_Ad_3"],
  M_PATA: ["M_PATA_dailyReward", "M_PATA_level0"],
  M_MOUNT: ["M_MOUNT_tab1", "M_MOUNT_tab2", "M_MOUNT_tab3"],
  M_MOUNT_tab1: ["M_MOUNT_tab1_eq", "M_MOUNT_tab1_ride"],
  M_HiddenWeapons: ["M_HiddenWeapons_tab1", "M_HiddenWeapons_tab2"],
  M_HiddenWeapons_tab1: ["M_HiddenWeapons_tab1_eq", "M_HiddenWeapons_tab1_levelup"],
  M_BackDecoration: ["M_BackDecoration_tab1", "M_BackDecoration_tab2"],
  M_BackDecoration_tab1: ["M_BackDecoration_tab1_eq", "M_BackDecoration_tab1_levelup"],
  V_ACTIVITY_Waroder: [
    "V_ACTIVITY_12",
    "V_ACTIVITY_15",
    "V_ACTIVITY_22",
    "V_ACTIVITY_37",
    "V_ACTIVITY_38",
    "V_ACTIVITY_39",
    "V_ACTIVITY_101",
    "V_ACTIVITY_102",
    "V_ACTIVITY_104",
  ],
  V_ACTIVITY_10: [...numbered("V_ACTIVITY_10_Day_", 7), "V_ACTIVITY_Point"],
  V_ACTIVITY_10_Day_1: ["V_ACTIVITY_10_Gift_1", "V_ACTIVITY_10_Task_1"],
  V_ACTIVITY_10_Day_2: ["V_ACTIVITY_10_Gift_2", "V_ACTIVITY_10_Task_2"],
  V_ACTIVITY_10_Day_3: ["V_ACTIVITY_10_Gift_3", "V_ACTIVITY_10_Task_3"],
  V_ACTIVITY_10_Day_4: ["V_ACTIVITY_10_Gift_4", "V_ACTIVITY_10_Task_4"],
  V_ACTIVITY_10_Day_5: ["V_ACTIVITY_10_Gift_5", "V_ACTIVITY_10_Task_5"],
  V_ACTIVITY_10_Day_6: ["V_ACTIVITY_10_Gift_6", "V_ACTIVITY_10_Task_6"],
  V_ACTIVITY_10_Day_7: ["V_ACTIVITY_10_Gift_7", "V_ACTIVITY_10_Task_7"],
  V_ACTIVITY_11: ["V_ACTIVITY_11_JIONREWARD", "V_ACTIVITY_11_RANKREWARD", "V_ACTIVITY_11_DAY"],
  V_ACTIVITY_12: ["V_ACTIVITY_12_TASK", "V_ACTIVITY_12_REWARD", "V_ACTIVITY_12_BUY"],
  V_ACTIVITY_104: ["V_ACTIVITY_104_REWARD", "V_ACTIVITY_115_REWARD", "V_ACTIVITY_116_REWARD"],
  V_ACTIVITY_15: ["V_ACTIVITY_15_REWARD", "V_ACTIVITY_105_REWARD", "V_ACTIVITY_106_REWARD"],
  V_ACTIVITY_38: [
    "V_ACTIVITY_38_REWARD",
    "V_ACTIVITY_107_REWARD",
    "V_ACTIVITY_108_REWARD",
    "V_ACTIVITY_130_REWARD",
  ],
  V_ACTIVITY_39: ["V_ACTIVITY_39_REWARD", "V_ACTIVITY_109_REWARD", "V_ACTIVITY_110_REWARD"],
  V_ACTIVITY_101: ["V_ACTIVITY_101_REWARD", "V_ACTIVITY_111_REWARD", "V_ACTIVITY_112_REWARD"],
  V_ACTIVITY_102: ["V_ACTIVITY_102_REWARD", "V_ACTIVITY_113_REWARD", "V_ACTIVITY_114_REWARD"],
  V_ACTIVITY_16: ["V_ACTIVITY_16_TASK", "V_ACTIVITY_16_DAY", "V_ACTIVITY_16_Gift"],
  V_ACTIVITY_22: ["V_ACTIVITY_22_REWARD"],
  V_ACTIVITY_23: ["V_ACTIVITY_23_REWARD", "V_ACTIVITY_23_FIRST", "V_ACTIVITY_23_FREE", "V_ACTIVITY_23_DO"],
  V_ACTIVITY_26: ["V_ACTIVITY_26_TIMES", "V_ACTIVITY_26_TASK", "V_ACTIVITY_26_GIFT"],
  V_ACTIVITY_37: ["V_ACTIVITY_37_TASK", "V_ACTIVITY_37_REWARD", "V_ACTIVITY_37_BUY"],
  V_ACTIVITY_40: ["V_ACTIVITY_40_Gift", "V_ACTIVITY_40_Task", "V_ACTIVITY_40_Point"],
  V_ACTIVITY_40_Gift: numbered("V_ACTIVITY_40_Gift_", 7),
  V_ACTIVITY_40_Task: numbered("V_ACTIVITY_40_Task_", 7),
  V_ArenaMain: ["V_Arena", "V_SingleArena", "V_CrossQualify"],
  V_NewAccRecharge: ["V_NewAccRecharge1", "V_NewAccRecharge2"],
  M_DOUYIN: ["M_DOUYIN_DAY", "M_DOUYIN_REWARD"],
  M_FACEBOOK: ["M_FACEBOOK_DO", "M_FACEBOOK_REWARD"],
  M_PARKING: ["M_PARKING_CAN_PARKING", "M_PARKING_NEW_RECORD"],
  V_BAG: ["V_BAG_FRAGMENT", "V_BAG_GIFTBOX"],
  M_MagicEquip: [],
} as const;

/**
 * Taken from the bare constant, not from `RedConst.tipsMapList`: that property is cast to a type
 * made of `RedKey`, so deriving the keys from it would be circular. The `as const` on the table
 * matters here. It keeps each child as a literal type; without it the children would widen to
 * `string`, `RedKey` would become `string` too, and misspelt keys would no longer be caught where
 * a `RedKey` is expected.
 */
type Parents = typeof tipsMapList;

/**
 * `M_CHAT` enters through the first part, `V_CHAT_GUILD` through the second and `V_CHAT_AWAITED`
 * through both. The third part lets a feature add a key without touching the table; `& string`
 * drops number and symbol keys, which `keyof` could also give. Keys from `numbered` are patterns
 * such as `M_Set_${number}`, so the compiler checks their stem but not their number: `M_Set_9` is
 * accepted although the list ends at 8. Looking up a key without children in
 * `RedConst.tipsMapList` gives undefined, while `V_Fashion` gives an empty list, so readers must
 * handle both.
 */
export type RedKey = keyof Parents | Parents[keyof Parents][number] | (keyof RedDots & string);

/** The tree of red dots at the game's start, and the modules that they need. Models can change the tree later. */
export const RedConst = {
  tipsMapList: tipsMapList as { readonly [parent in RedKey]?: readonly RedKey[] },
  /** Id of the module that must be unlocked for a red dot to be lit, by red-dot key. */
  midMap: {
    V_Equip_1: ModuleId.Equip.id,
    V_FISH: ModuleId.FishGame.id,
    M_GUILD_BOSS: ModuleId.GuildBoss.id,
    // The red dots for friend requests and for calls for teammates stay off until the player has unlocked these
    // features: other players can send both before that.
    M_friend: ModuleId.friend.id,
    V_CHAT_CALL: ModuleId.Copy_5.id,
    // These red dots are on tabs. They stay off until their module is unlocked: otherwise a locked tab would also light
    // the button in the bottom bar that opens its window.
    M_CAREER: ModuleId.Career.id,
    M_SKILL: ModuleId.SkillEquip.id,
    M_ELIXIR: ModuleId.ElixirView.id,
    M_PULLTHROUGH: ModuleId.PullThrough.id,
    M_Pet: ModuleId.Pet.id,
    M_Collection: ModuleId.Collection.id,
    M_WIKI: ModuleId.Wiki.id,
    V_GIFT_WEEK: ModuleId.GiftWeek.id,
  } as { [key in RedKey]?: number },
};

/**
 * Must stay a function declaration: the table above calls it while the module loads, which works
 * only because declarations are hoisted. A `const` arrow function here would throw at that point.
 * `Stem` is generic so that the literal text survives into the key type; with a plain `string`
 * parameter, `RedKey` would accept almost any text that ends in a number. The numbers have no
 * gaps, which is why `AD_COPY`, which skips 4, lists its own.
 */
function numbered<Stem extends string>(stem: Stem, count: number) {
  // Counts from 1, so `numbered("V_ACTIVITY_10_Day_", 7)` gives `V_ACTIVITY_10_Day_1` to
  // `V_ACTIVITY_10_Day_7`, the same names that have their own entries in the table. Counting from
  // 0 would cut day 7 off from its parent. Nothing is put between stem and number, so an
  // underscore must be part of the stem: `M_Collection_Enhance` gives `M_Collection_Enhance1`. A
  // count of 0 gives an empty list.
  return Array.from({ length: count }, (_, index) => `${stem}${index + 1}` as const);
}
