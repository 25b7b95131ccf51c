import { BaseModel } from "#core";
import { runSafely } from "#engine";
import type { ReprintActivityModel } from "../../LiveEvents/multiEventBases";
import type { ActivityTemplateRow } from "../../Utils/ActivityUtil";
import { type ActivityDataModel, ActivityMap } from "./ActivityMap";

declare global {
  /** The models of all features by name. Each feature adds its own beside the model's class. */
  interface Models {}
}

/** A model that receives the player's data at login. */
type LoginModel = BaseModel & {
  loginPlayerDataInit?(data: Pushes["Login_PlayerData"]): void;
  /** Called with the second push message of the login. Read no other model here: some may not have their data yet. */
  loginPlayerDataShare?(baseData: Records["PlayerBaseData"]): void;
  /** Called when all models have their data. Compute red dots and read other models here. */
  loginPlayerDataFinish?(): void;
};

/** The order in which models are created and receive the player's data. */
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

/**
 * Models of the events that have an `eventButton` on the home screen: the treasure hunts, the festivals, the wishing
 * tree and the lamp pond.
 */
const modelsWithEventButton = [
  "ActTreasureModel",
  "ActFestivalModel",
  "ActPrayLotteryModel",
  "KoiModel",
] as const;

/**
 * Holds the game's models from the game's start until its restart, for example `ModelManager.PlayerModel`. An error in
 * one model doesn't stop the others.
 */
class ModelRegistry {
  static readonly actModelMap = new Map<number, ActivityDataModel>();
  private static readonly classes = new Map<string, new () => BaseModel>();
  /** Names of the models that `addModelDynamic` has added since the game's start. */
  private static readonly addedNames = new Set<string>();

  static addClasses(classes: Record<string, new () => BaseModel>) {
    for (const [name, Model] of Object.entries(classes)) ModelRegistry.classes.set(name, Model);
  }

  /** Creates the missing models: first those listed in `ModelClassName`, then the rest. */
  static init() {
    for (const name of new Set([...ModelClassName, ...ModelRegistry.classes.keys()])) {
      const Model = ModelRegistry.classes.get(name);
      if (!Model || name in ModelRegistry) continue;
      runSafely(`${name} could not be created`, () => {
        const model = new Model();
        ModelRegistry.register(name, model);
        model.init();
        model.initListeners();
      });
    }
  }

  /**
   * @published
   * Adds a model for an event that shares its model class with other events. The event's template maps the shared
   * names, such as those of tables, to the event's own.
   */
  static addModelDynamic(name: string, className: string, template: ActivityTemplateRow) {
    const Model = ModelRegistry.classes.get(className) as (new () => ReprintActivityModel) | undefined;
    if (!Model || name in ModelRegistry)
      return console.error(
        `can't create the model ${name}: its class ${className} is missing, or the name is already used`,
      );
    const model = new Model();
    model.initData(template);
    model.init();
    model.initListeners();
    model.changeListeners();
    ModelRegistry.register(name, model);
    ModelRegistry.addedNames.add(name);
  }

  static register(name: string, model: BaseModel) {
    Object.assign(ModelRegistry, { [name]: model });
  }

  /**
   * Removes all models that features have registered or `ModelClassName` lists, and those of activities. So only
   * `TransitionModel` stays, which belongs to the progress screen.
   */
  static clear() {
    const { classes, addedNames } = ModelRegistry;
    for (const name of new Set([...ModelClassName, ...classes.keys(), ...addedNames])) {
      const held = ModelRegistry as unknown as Record<string, BaseModel>;
      runSafely(`${name} could not be cleared`, () => held[name]?.clear());
      delete held[name];
    }
    addedNames.clear();
    for (const model of ModelRegistry.actModelMap.values())
      runSafely(`${model.name} could not be cleared`, () => model.clear());
    ModelRegistry.actModelMap.clear();
  }

  static loginPlayerDataInit(data: Pushes["Login_PlayerData"]) {
    for (const model of heldModels())
      runSafely(`${model.name} failed to process the player's login data`, () =>
        model.loginPlayerDataInit?.(data),
      );
  }

  static loginPlayerDataShare(baseData: Records["PlayerBaseData"]) {
    for (const model of heldModels())
      runSafely(`${model.name} failed to process the player's login data`, () =>
        model.loginPlayerDataShare?.(baseData),
      );
  }

  static loginPlayerDataFinish() {
    for (const model of heldModels())
      runSafely(`${model.name} failed to process the player's login data`, () =>
        model.loginPlayerDataFinish?.(),
      );
  }

  /** Returns the model of an activity type and creates it at the first call; undefined if the type has no model. */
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

  /**
   * Whether this module belongs to an event of `modelsWithEventButton`. Unlike `isDunHuangId`, this also works while an
   * app store reviews the client.
   */
  static hasEventButton(moduleId: number) {
    return modelsWithEventButton.some((name) => ModelManager[name]?.getActModuleIdList().includes(moduleId));
  }

  /**
   * Returns the activity type of a module that belongs to an event of `modelsWithEventButton`. Returns 0 for other
   * modules, and for all modules while an app store reviews the client on iOS.
   */
  static isDunHuangId(moduleId: number): number {
    for (const name of modelsWithEventButton) {
      const type = ModelManager[name]?.isActModuleId(moduleId);
      if (type) return type;
    }
    return 0;
  }
}

/** Returns all models except those of activities, in the order in which they were added. */
function heldModels() {
  return Object.values(ModelRegistry).filter((member): member is LoginModel => member instanceof BaseModel);
}

export const ModelManager = ModelRegistry as typeof ModelRegistry & Models;
