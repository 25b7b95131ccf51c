import { BaseModel } from "#core";
import { runSafely } from "#engine";
import type { ActivityTemplateRow } from "../../Utils/ActivityUtil";
import type { ReprintActivityModel } from "../../Utils/reprints";
import { type ActivityDataModel, ActivityMap } from "./ActivityMap";

declare global {
  /** The models of all features by name. Each stands beside its class. */
  interface Models {}
}

/** A model that takes the player's data as they come at login. */
type LoginModel = BaseModel & {
  loginPlayerDataInit?(data: Pushes["Login_PlayerData"]): void;
  /** Takes the model's own part of the second push, and asks no other model: later ones have nothing yet. */
  loginPlayerDataShare?(baseData: Records["PlayerBaseData"]): void;
  /** All models have their parts: the time to look at others, and for red dots. */
  loginPlayerDataFinish?(): void;
};

/** The order in which models are made, and in which they get the player's data. */
const ModelClassName = `
  LoginModel SettingModel PlayerModel ActivityModel ServerTimeModel ServiceCommitModel GuideModel RechargeModel
  PackModel EmailModel GuildModel PlayerRoleModel EquipModel EquipGemModel StoveModel TeamCopyModel SkillEquipModel
  TalentModel ChapterModel CopyModel BlessModel CollectionModel SummonModel ContractModel PetModel ResearchModel
  ShopModel TreasureBasinModel MineModel WarriorSpiritModel WarriorSpiritMixModel WarriorSpiritCopyModel
  WarriorSpiritLotteryModel DayBuyModel TunnelModel TerritoryModel DailyTaskModel MainTaskModel GiftModel
  GuildScienceModel GuildBossModel WikiModel FlyBoxModel SevenDaySignModel SevenDayTaskModel SecondWeekTaskModel
  WarOrderModel WarOrder2Model RunChampionshipModel ArenaModel ChapterActivityModel WarOrderActivityModel
  LevelWarOrderModel WarriorWarOrderModel FurnaceWarOrderModel RankActivityModel GradeModel ActivityShopModel
  SpeedPrivilegeModel PataModel PrivilegeModel AccRechargeModel ActivityEnterModel FlopModel ChatModel
  WarOrderPataModel DayGiftModel MountModel ActTreasureModel ActFestivalModel ActPrayLotteryModel KoiModel
  HiddenWeaponsModel BackDecorationModel ActShareModel ManorModel RankModel FriendModel FuncPreviewModel
  OfferRewardBossModel DreamlandBossModel CrossQualifyingModel ParkingModel GameClubModel Match3GameModel
  WiveAvtivityModel FishModel FishAutoModel FishWikiModel DouyinModel GoogleGradeModel TreasureFundModel
  BattleFlagFundModel SceneBossMainModel MagicEquipModel PullThroughModel
`
  .trim()
  .split(/\s+/);

/** Models that several activities share; each knows which modules are its own. */
const treasureHunts = ["ActTreasureModel", "ActFestivalModel", "ActPrayLotteryModel", "KoiModel"] as const;

/**
 * Holds the game's models from the start of the game to its restart: `ModelManager.PlayerModel`. One that fails takes
 * no other with it.
 */
class ModelRegistry {
  static readonly actModelMap = new Map<number, ActivityDataModel>();
  private static readonly classes = new Map<string, new () => BaseModel>();

  static addClasses(classes: Record<string, new () => BaseModel>) {
    for (const [name, Model] of Object.entries(classes)) ModelRegistry.classes.set(name, Model);
  }

  /** Makes the models that aren't there yet: first those whose order matters, then the rest. */
  static init() {
    for (const name of new Set([...ModelClassName, ...ModelRegistry.classes.keys()])) {
      const Model = ModelRegistry.classes.get(name);
      if (!Model || name in ModelRegistry) continue;
      runSafely(`${name} can't start`, () => {
        const model = new Model();
        ModelRegistry.register(name, model);
        model.init();
        model.initListeners();
      });
    }
  }

  /** One more model of a class that several events share, each under the names of its template. */
  static addModelDynamic(name: string, className: string, template: ActivityTemplateRow) {
    const Model = ModelRegistry.classes.get(className) as (new () => ReprintActivityModel) | undefined;
    if (!Model || name in ModelRegistry)
      return console.error(`there can't be a model ${name} of ${className}`);
    const model = new Model();
    model.initData(template);
    model.init();
    model.initListeners();
    model.changeListeners();
    ModelRegistry.register(name, model);
  }

  static register(name: string, model: BaseModel) {
    Object.assign(ModelRegistry, { [name]: model });
  }

  /** Drops all models but those that were only registered by name, such as that of the loading screen. */
  static clear() {
    for (const name of new Set([...ModelClassName, ...ModelRegistry.classes.keys()])) {
      const held = ModelRegistry as unknown as Record<string, BaseModel>;
      runSafely(`${name} can't end`, () => held[name]?.clear());
      delete held[name];
    }
    for (const model of ModelRegistry.actModelMap.values())
      runSafely(`${model.name} can't end`, () => model.clear());
    ModelRegistry.actModelMap.clear();
  }

  static loginPlayerDataInit(data: Pushes["Login_PlayerData"]) {
    for (const model of heldModels())
      runSafely(`${model.name} can't take the player's data`, () => model.loginPlayerDataInit?.(data));
  }

  static loginPlayerDataShare(baseData: Records["PlayerBaseData"]) {
    for (const model of heldModels())
      runSafely(`${model.name} can't take the player's data`, () => model.loginPlayerDataShare?.(baseData));
  }

  static loginPlayerDataFinish() {
    for (const model of heldModels())
      runSafely(`${model.name} can't take the player's data`, () => model.loginPlayerDataFinish?.());
  }

  /** The model of an activity type, made when it is first asked for; not every type has one. */
  static getActModelByActType(type: number) {
    const known = ModelRegistry.actModelMap.get(type);
    const activity = ActivityMap.actConfigByActType[type];
    if (known || !activity?.model) return known;
    const model = new activity.model();
    ModelRegistry.actModelMap.set(type, model);
    model._initData(activity);
    model.init();
    model.initListeners();
    return model;
  }

  /** One of the treasure hunts is played under this module, whether or not the player may see it. */
  static isHunt(moduleId: number) {
    return treasureHunts.some((name) => ModelManager[name]?.getActModuleIdList().includes(moduleId));
  }

  /** The activity type that one of the treasure hunts plays under this module; 0 for other modules. */
  static isDunHuangId(moduleId: number): number {
    for (const name of treasureHunts) {
      const type = ModelManager[name]?.isActModuleId(moduleId);
      if (type) return type;
    }
    return 0;
  }
}

/** In the order in which they were first held. */
function heldModels() {
  return Object.values(ModelRegistry).filter((member): member is LoginModel => member instanceof BaseModel);
}

export const ModelManager = ModelRegistry as typeof ModelRegistry & Models;
