import { BaseModel } from "#core";
import { runSafely } from "#engine";
import type { ReprintActivityModel } from "../../LiveEvents/multiEventBases";
import type { ActivityTemplateRow } from "../../Utils/ActivityUtil";
import { type ActivityDataModel, ActivityMap } from "./ActivityMap";

declare global {
  /** Models by name. Each feature adds its own beside the model's class. */
  interface Models {}
}

type LoginModel = BaseModel & {
  loginPlayerDataInit?(data: Pushes["Login_PlayerData"]): void;
  /** The second part of the login data. Read no other model here: some may not have their data yet. */
  loginPlayerDataShare?(baseData: Records["PlayerBaseData"]): void;
  /** Called after `loginPlayerDataShare` of all models. Compute red dots and read other models here. */
  loginPlayerDataFinish?(): void;
};

/** The game's models are created, and receive the player's data, in this order. Others follow. */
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

const modelsWithEventButton = [
  "ActTreasureModel",
  "ActFestivalModel",
  "ActPrayLotteryModel",
  "KoiModel",
] as const;

class ModelRegistry {
  static readonly actModelMap = new Map<number, ActivityDataModel>();
  private static readonly classes = new Map<string, new () => BaseModel>();
  private static readonly addedNames = new Set<string>();

  static addClasses(classes: Record<string, new () => BaseModel>) {
    for (const [name, Model] of Object.entries(classes)) ModelRegistry.classes.set(name, Model);
  }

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

  /** For an event that shares its model class with others. @published */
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

  /** Only `TransitionModel` stays, which belongs to the progress screen. */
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

  /** Created at the first call; undefined if the type has no model. */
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

  /** Unlike `isDunHuangId`, this also works while an app store reviews the client. */
  static hasEventButton(moduleId: number) {
    return modelsWithEventButton.some((name) => ModelManager[name]?.getActModuleIdList().includes(moduleId));
  }

  /**
   * The activity type of an event of `modelsWithEventButton`; 0 for other modules, and for all while an app store
   * reviews the client on iOS.
   */
  static isDunHuangId(moduleId: number): number {
    for (const name of modelsWithEventButton) {
      const type = ModelManager[name]?.isActModuleId(moduleId);
      if (type) return type;
    }
    return 0;
  }
}

/** Without those in `actModelMap`, in the order in which they were added. */
function heldModels() {
  return Object.values(ModelRegistry).filter((member): member is LoginModel => member instanceof BaseModel);
}

export const ModelManager = ModelRegistry as typeof ModelRegistry & Models;
