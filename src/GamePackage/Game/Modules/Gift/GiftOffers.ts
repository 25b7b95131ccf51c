/*
 * Works out which gifts a player is offered, by joining the gift tables with the purchase data
 * that `giftActivityDatas` holds for each activity type. A table row passes through the table of
 * the running activity, its unlock conditions and, for gifts in a chain, the purchases of its
 * predecessor. For resident gifts, the day on which each became available is kept in
 * `FileCacheManager`, and both the "new" mark and the red dot depend on it. Some getters therefore
 * also write: `getResidentGiftData` updates those days while it builds its list.
 */
import { BaseModel, FileCacheManager } from "#core";
import {
  ActivityType,
  DateUtil,
  DynamicConfigData,
  isFreePack,
  ModelManager,
  RedManager,
  RedUpdateManager,
  unmetRequirementText,
} from "#game";
import { LoginUtil, SDKUtil } from "#login";

export type Gift = Tables["t_ActivityGift"][number][number];
/** `isNew`: for a gift without time limit, on the day on which it becomes available. */
export type ShownGift = Gift & { isNew?: number };

type Push = Pushes["Activity_UpdateData"];

/**
 * Names the field of the push that carries each type's data. `GiftModel` reads
 * `push[activityDataNames[type]]` and ignores types that have no entry here. `as const` keeps the
 * literal names, from which `Payloads` derives the type of each entry.
 */
export const activityDataNames = {
  [ActivityType.WishGift]: "wishGift",
  [ActivityType.FirstRecharge]: "firstRecharge",
  [ActivityType.ResidentGift]: "residentGift",
  [ActivityType.IngoreAdGift]: "ingoreAdGift",
  [ActivityType.WeekGift]: "weekGift",
  [ActivityType.SurpriseGift]: "surpriseGift",
  [ActivityType.DailyGift]: "dailyGift",
  [ActivityType.SpeedPrivilege]: "speedPrivilege",
  [ActivityType.NewFirstRecharge]: "newFirstRecharge",
  [ActivityType.Privilege]: "privilege",
  [ActivityType.GuildShop]: "guildShop",
  [ActivityType.SpeedUpTickets]: "speedUpTickets",
  [ActivityType.MountMaterial]: "mountMaterial",
  [ActivityType.FairyStone]: "fairyStone",
  [ActivityType.CouponShop]: "exchangeShop",
  [ActivityType.CrossQualifyingShop]: "crossQualifyingShop",
  [ActivityType.ParkingShop]: "parkingShop",
} as const satisfies Record<number, keyof Push>;

export type GiftActivityType = keyof typeof activityDataNames;
/**
 * `-readonly` undoes the effect of `as const`, so entries can be replaced. They are optional
 * because a type has no data until its first push.
 */
type Payloads = { -readonly [Type in GiftActivityType]?: Push[(typeof activityDataNames)[Type]] };

export const isGiftActivity = (type: number): type is GiftActivityType => type in activityDataNames;

/**
 * In place of the day since which a resident gift (one without time limit) is available: it is locked, sold out or not
 * checked yet.
 */
const NOT_AVAILABLE = -1;
/** Whether a resident gift has become available since the player last looked at them. */
const UNSEEN_KEY = "giftsUnseen";
const FIRST_RECHARGE_DAYS = 3;

/**
 * A gift without a stored day reads as `NOT_AVAILABLE`, just like one that is locked.
 */
const availableSince = ({ id }: Gift) => FileCacheManager.getIntForKey(`giftOpen_${id}`, NOT_AVAILABLE);
const setAvailableSince = ({ id }: Gift, day: number) => FileCacheManager.setIntForKey(`giftOpen_${id}`, day);

/**
 * Free gifts keep the order of the input, paid ones are ordered by `sort`. `filter` has already
 * made a new array, so sorting leaves the caller's array alone.
 */
export function freeAndPaid(gifts: readonly Gift[]) {
  const packs = gifts.map((config) => ({ config }));
  const paid = packs.filter(({ config }) => config.price > 0);
  return [
    packs.filter(({ config }) => config.price === 0),
    paid.sort((a, b) => a.config.sort - b.config.sort),
  ] as const;
}

/** Which gifts are offered, and how often each was bought. */
export class GiftOffers extends BaseModel {
  /**
   * A push replaces the whole entry of its type, so don't hold on to an entry across pushes.
   */
  giftActivityDatas: Payloads = {};
  /** Since the login. */
  hadOpenGiftView = false;

  getGiftActivityData<Type extends GiftActivityType>(type: Type) {
    return this.giftActivityDatas[type];
  }

  // Tables

  /** Those of the running activity, by id: activities of one type can have different gifts. */
  getGiftConfigByType(type: ActivityType): Record<number, Gift> | undefined {
    return DynamicConfigData.t_ActivityGift[type]?.[
      ModelManager.ActivityModel.getModuleIdByActivityType(type)
    ];
  }

  getOnScaleGiftConfigByType(type: ActivityType): Tables["t_CouponShop"][number] | undefined {
    return DynamicConfigData.t_CouponShop[type]?.[ModelManager.ActivityModel.getModuleIdByActivityType(type)];
  }

  /** Sorted by id. */
  giftsOf(type: ActivityType) {
    return Object.values(this.getGiftConfigByType(type) ?? {});
  }

  openGiftsOf(type: ActivityType) {
    return this.giftsOf(type).filter((gift) => this.isGiftOpened(gift));
  }

  /**
   * The result is ordered by type and then by gift id, not by the order of `ids`. An id that
   * occurs under several types yields a gift for each.
   */
  getGiftConfigs(ids: readonly number[], types = Object.keys(DynamicConfigData.t_ActivityGift).map(Number)) {
    return types
      .flatMap((type) => this.giftsOf(type))
      .filter((gift) => ids.includes(gift.id) && this.isGiftOpened(gift));
  }

  isGiftOpened({ accuRecharge, specialGift, lock }: Gift) {
    if (SDKUtil.isIosReview() || (specialGift && LoginUtil.getCloseSpecialGift())) return false;
    // The total must reach `accuRecharge`: with 100 required, 99 keeps the gift locked and 100
    // opens it.
    if (accuRecharge > ModelManager.RechargeModel.getTotalChargeMoney()) return false;
    return unmetRequirementText(lock) === null;
  }

  // Purchases so far

  timesBought(type: ActivityType | undefined, id: number) {
    const counts = type !== undefined && isGiftActivity(type) ? this.giftActivityDatas[type] : undefined;
    // The payload types have different shapes, so the count is looked up by property name.
    // `Reflect.get` throws on undefined, hence the check of `counts` first. A gift without a
    // record counts as never bought.
    const record: Records["GiftCount"] | undefined = counts && Reflect.get(counts, id);
    return record?.times ?? 0;
  }

  getLeftBuyNum(type: ActivityType | undefined, id: number, limit: number) {
    // A limit of 0 gives 0, not a negative number after purchases. With a limit of 5 and 2 bought,
    // 3 are left.
    return limit && limit - this.timesBought(type, id);
  }

  isSoldOut({ activityType, id, limit }: Gift) {
    return this.timesBought(activityType, id) >= limit;
  }

  // Chains of gifts

  /** A chain offers only its next gift; when all are sold out, its last one. */
  getOpenShopConfigList(type: ActivityType, sort = false) {
    // The lock is tested after the chain has picked its gift. A locked next gift therefore hides
    // the chain instead of letting a later gift take its place.
    const offered = this.currentGiftsOf(type).filter((gift) => this.isGiftOpened(gift));
    return sort ? offered.sort((a, b) => a.sort - b.sort) : offered;
  }

  /**
   * Take a chain A, B, C in which each names the one before as `preId`. At first only A passes,
   * since B waits for A to sell out. Once A is sold out it drops out and B passes. When all are
   * sold out, C stays because it is the last. Gifts with `homologousMark` 0 belong to no chain and
   * are left out.
   */
  private currentGiftsOf(type: ActivityType) {
    const gifts = this.giftsOf(type).filter(({ homologousMark }) => homologousMark);
    // `isLast` compares neighbours, so the gifts of a chain must stand together. The sort is
    // stable and keeps them in order of id within the chain.
    gifts.sort((a, b) => a.homologousMark - b.homologousMark);
    return gifts.filter((gift, i) => {
      const isLast = gifts[i + 1]?.homologousMark !== gift.homologousMark;
      // If `preId` names a gift that the running activity's table lacks, `before` is undefined and
      // the gift is not offered.
      const before = this.getGiftConfigByType(type)?.[gift.preId];
      return (isLast || !this.isSoldOut(gift)) && (!gift.preId || (before && this.isSoldOut(before)));
    });
  }

  getResidentGiftData(): ShownGift[] {
    // Without the purchase counts, sold-out gifts would look available and get a day stored.
    if (!this.giftActivityDatas[ActivityType.ResidentGift]) return [];
    const today = DateUtil.getOppostieDays();
    // Covers all resident gifts, because the chains below skip sold-out ones that aren't last.
    // Should such a gift become buyable again, it counts as new again.
    for (const gift of this.giftsOf(ActivityType.ResidentGift))
      if (this.isSoldOut(gift)) setAvailableSince(gift, NOT_AVAILABLE);
    return this.currentGiftsOf(ActivityType.ResidentGift).flatMap((gift) => {
      if (!this.isGiftOpened(gift)) {
        setAvailableSince(gift, NOT_AVAILABLE);
        return [];
      }
      // The day is stored only once: a gift first found available on day 12 has `isNew` 1 on day
      // 12 and 0 on day 13. A sold-out gift at the end of a chain keeps `NOT_AVAILABLE` and isn't
      // new.
      if (availableSince(gift) === NOT_AVAILABLE && !this.isSoldOut(gift)) setAvailableSince(gift, today);
      return { ...gift, isNew: Number(availableSince(gift) === today) };
    });
  }

  /** What the chain `mark` of resident gifts offers now. */
  getGiftItem(mark: number) {
    if (SDKUtil.isIosReview()) return false;
    return this.getResidentGiftData().find(({ homologousMark }) => homologousMark === mark) ?? null;
  }

  getGiftItemIsCanBuy(gift?: Gift | false | null): gift is Gift {
    return !!gift && this.timesBought(ActivityType.ResidentGift, gift.id) < gift.limit;
  }

  getGiftItemLeftBuyNum(gift?: Gift) {
    return gift ? this.getLeftBuyNum(ActivityType.ResidentGift, gift.id, gift.limit) : 0;
  }

  /**
   * Mark 0 means no chain: `GiftModel` passes it for a chapter without gifts or a day without an
   * offer.
   */
  checkIsCanTip(mark: number) {
    return mark !== 0 && this.getGiftItemIsCanBuy(this.getGiftItem(mark));
  }

  // Other offers

  getFirstRechargeData() {
    const type = ActivityType.NewFirstRecharge;
    if (SDKUtil.isIosReview() || !ModelManager.ActivityModel.hasActivity(type)) return false;
    // The first gift by id that isn't in `buyIds`: of gifts 1, 2 and 3 with 1 bought, it is 2. The
    // result is false once all are bought.
    return this.giftsOf(type).find(({ id }) => !this.giftActivityDatas[type]?.buyIds?.includes(id)) ?? false;
  }

  getIsBuyFirstRecharge() {
    const type = ActivityType.NewFirstRecharge;
    const bought = this.giftActivityDatas[type]?.buyIds ?? [];
    return ModelManager.ActivityModel.hasActivity(type) && bought.length === this.giftsOf(type).length;
  }

  /** Whether the player gets the rewards of video ads without watching them. */
  hasBuyIngoreAdGift() {
    const { PrivilegeModel } = ModelManager;
    if (SDKUtil.isIosReview() || PrivilegeModel.hasBuy(PrivilegeModel.getAdType())) return true;
    return !!this.giftActivityDatas[ActivityType.IngoreAdGift]?.isBuy;
  }

  hasBuyBlessGift() {
    return SDKUtil.isIosReview() || !!this.giftActivityDatas[ActivityType.WishGift]?.isBuy;
  }

  // Red dots

  redCheck() {
    RedUpdateManager.regCheck(this._redCheck, this);
  }

  _redCheck() {
    const limited = [ActivityType.DailyGift, ActivityType.WeekGift].flatMap((type) => this.giftsOf(type));
    const isClaimable = (gift: Gift) => isFreePack(gift) && this.isGiftOpened(gift) && !this.isSoldOut(gift);
    RedManager.updateValue("V_GIFT_WEEK", limited.some(isClaimable));
    const { isBuy, day = 0, dayReward = 0 } = this.giftActivityDatas[ActivityType.NewFirstRecharge] ?? {};
    // Lit while a reward is unclaimed. On day 2 with 1 claimed, 1 < 2 lights it; on day 5 with 3
    // claimed, the cap gives 3 < 3 and it stays dark.
    RedManager.updateValue("V_ACTIVITY_19", !!isBuy && dayReward < Math.min(FIRST_RECHARGE_DAYS, day));
    this.resideGiftRedCheck();
  }

  /**
   * Storing the day makes a gift raise the flag just once per unlocking. The flag itself is stored
   * too, so it survives a restart until the player has looked at the gifts.
   */
  resideGiftRedCheck() {
    for (const gift of this.giftsOf(ActivityType.ResidentGift)) {
      if (availableSince(gift) !== NOT_AVAILABLE || this.isSoldOut(gift) || !this.isGiftOpened(gift))
        continue;
      setAvailableSince(gift, DateUtil.getOppostieDays());
      FileCacheManager.setBoolForKey(UNSEEN_KEY, true);
    }
    // Runs after the loop, so once the gifts were viewed in this login, those that unlock later
    // don't light the dot either.
    if (this.hadOpenGiftView) FileCacheManager.setBoolForKey(UNSEEN_KEY, false);
    RedManager.updateNews("V_ACTIVITY_6", FileCacheManager.getBoolForKey(UNSEEN_KEY, false));
  }
}
