/*
 * Keeps which looks the player owns and wears, sends the requests to unlock, raise or wear them,
 * and works out their red dots. Outfits also have a record with a level in `fashionableData`,
 * which decides whether they count as unlocked. What is worn changes when the server's push
 * arrives, not with the reply to a request. Changes to single looks end in
 * `notifyAppearanceChanged`, which brings the dots up to date before it tells the views.
 */
import { Dispatcher } from "#core";
import {
  type Appearance,
  AppearanceState,
  AppearanceType,
  appearanceRowsOf,
  companionModels,
  DynamicConfigData,
  itemEntry,
  ModuleUtil,
  RedManager,
  RollTips,
} from "#game";
import { RPCReq } from "#net";
import { PlayerWallet } from "./PlayerWallet";

declare global {
  interface EventNames {
    Appearance_UpdateView: [kind?: AppearanceType];
  }
  interface RedDots {
    /** Of outfits, by id, and of kinds of appearance. */
    [look: `V_Fashion_${number}` | `V_Fashion_ACTIVE_${number}`]: true;
  }
}

/** `isNew`: gained since the login and not worn yet; the server doesn't know this. */
type OwnedLook = Records["OwnedLook"] & { isNew?: boolean };

const { HeadFrame, Title, Bubble, HairColor, Fashion, Sex, Career } = AppearanceType;

/** `HairColor`: avatars. */
export const DECORATION_KINDS = [HeadFrame, Title, Bubble, HairColor];
/**
 * Mounts, hidden weapons and back decorations with ids from here on are unlocked one by one; those below come with the
 * feature's level.
 */
const FIRST_SENIOR = 200;

/**
 * Gives undefined for an unknown kind as well as for an unknown id, so callers chain with `?.`.
 */
const rowOf = (kind: AppearanceType, id = 0) => DynamicConfigData.AppearanceActive[kind]?.[id];
const outfitKey = (id: number) => `V_Fashion_${id}` as const;

export abstract class PlayerAppearances extends PlayerWallet {
  /**
   * By kind, then by id. While it is undefined, `GetAppearanceState` reports everything as locked.
   */
  appearance?: Record<number, { appearanceType: number; activeDatas: Record<number, OwnedLook> }>;
  useAppearance: Record<number, Records["WornLook"]> = {};
  fashionableData: Record<number, Records["OutfitRecord"]> = {};
  private hasOutfitKeys = false;
  private outfitItems?: Set<number>;

  abstract getCareerId(): number;

  setFashion(outfits?: Records["Outfits"]) {
    this.fashionableData = outfits?.fashionableData ?? {};
    this.redCheck();
  }

  updateAppearance(appearance: PlayerAppearances["appearance"] = {}) {
    this.appearance = appearance;
    this.redAppearanceActivateCheck();
  }

  Appearance_SyncAllAppearances(_event: string, { appearance }: Pushes["Appearance_SyncAllAppearances"]) {
    this.appearance = appearance ?? {};
  }

  Appearance_UpdateActiveAppearance(_event: string, push: Pushes["Appearance_UpdateActiveAppearance"]) {
    this.addOwned(push.appearanceType, push.activeData);
  }

  Appearance_UpdateUseAppearance(_event: string, push: Pushes["Appearance_UpdateUseAppearance"]) {
    const { type, useId, level } = push.useAppearance;
    // The entry outlives taking the look off: only `useId` is deleted, so code that asks what is
    // worn must check `useId` and not just the entry.
    const worn = (this.useAppearance[type] ??= { type });
    if (useId) Object.assign(worn, { useId, level });
    else delete worn.useId;
    const owned = this.owned(useId ?? 0, type);
    // A look stops being new once it is worn. This has to happen before the notification, which
    // computes the dot from `isNew`.
    if (owned?.isNew) owned.isNew = false;
    this.notifyAppearanceChanged(type);
  }

  pack_item_change(_event: string, changes: readonly { itemCode: number }[] = []) {
    // Collects the items that the first level of each outfit costs. The set is built at the first
    // change of the bag and then kept.
    const outfitItems = (this.outfitItems ??= new Set(
      appearanceRowsOf(Fashion).flatMap(
        ({ id }) => DynamicConfigData.Fashionable[id]?.[1]?.cost.map(({ code }) => code) ?? [],
      ),
    ));
    // `redCheck` goes through all outfits, so it is skipped unless one of their items has changed.
    // The other kinds are checked every time.
    if (changes.some(({ itemCode }) => outfitItems.has(itemCode))) this.redCheck();
    this.redAppearanceActivateCheck();
  }

  /** Also unlocks an outfit. The caller checks that the player can pay. */
  reqFashionLevelup(id: number, onDone?: () => void) {
    RPCReq.send("Fashionable_LevelUp", { id }, ({ info }) => {
      const { Player_tip9: unlocked, Player_tip10: raised } = DynamicConfigData.Desc;
      // The record must be stored before the notifications below, because they look up the cost of
      // the level after this one. Level 1 means that the outfit has just been unlocked, so it is
      // also added to the owned looks; `addOwned` then does the notifying itself.
      this.fashionableData[info.id] = info;
      RollTips.show(info.level === 1 ? unlocked : raised);
      if (info.level === 1) this.addOwned(Fashion, { id: info.id });
      else this.notifyAppearanceChanged(Fashion);
      onDone?.();
    });
  }

  /** Without an id, the current outfit is taken off. */
  reqFashionableWear(id?: number) {
    RPCReq.sendQueued("Fashionable_Wear", id ? { id } : {}, () => {});
  }

  /** With an item from the bag. */
  reqUnlockAppearance(appearanceType: AppearanceType, appearanceId: number) {
    RPCReq.send("Appearance_ActiveAppearance", { appearanceType, appearanceId }, () =>
      RollTips.show(DynamicConfigData.Desc.Roll_Tip19),
    );
  }

  /**
   * Without an id, takes off the worn one of this type. The client's data only change when the server's push arrives.
   */
  reqWearAppearance(
    appearanceType: AppearanceType,
    appearanceId?: number,
    toast = DynamicConfigData.Desc.Roll_Tip18,
  ) {
    RPCReq.sendQueued("Appearance_ChangeAppearance", { appearanceType, appearanceId }, () =>
      RollTips.show(toast),
    );
  }

  GetFashionState(id: number) {
    return this.fashionableData[id] ? this.wornOrOwned(id, Fashion) : AppearanceState.Locked;
  }

  GetAppearanceState(id: number, kind: AppearanceType) {
    if (!this.appearance) return AppearanceState.Locked;
    if (kind === Fashion) return this.GetFashionState(id);
    return this.owned(id, kind) ? this.wornOrOwned(id, kind) : AppearanceState.Locked;
  }

  /** Also for mounts, hidden weapons and back decorations. */
  getAppearanceState(id: number, kind: AppearanceType) {
    const model = companionModels[kind]?.();
    if (!model) return this.GetAppearanceState(id, kind);
    // A look without a configured level can't be reached by any level, as none is as high as
    // infinity.
    const lock = model.getModelConfigs()[id]?.lock ?? Infinity;
    const isWorn = !!model.equipData[id]?.roleId;
    const hasLevel = ModuleUtil.hasModuleOpen(model.getModelId()) && model.level >= lock;
    // For example, 199 is owned once the module is open and its level reaches `lock`, while 200
    // needs its own entry in `senior` or to be worn, whatever the level.
    const isOwned = id >= FIRST_SENIOR ? isWorn || model.senior[id] : hasLevel;
    if (!isOwned) return AppearanceState.Locked;
    return isWorn ? AppearanceState.Worn : AppearanceState.Owned;
  }

  getAppearceIsNew(id: number, kind: AppearanceType) {
    return this.owned(id, kind)?.isNew ?? false;
  }

  GetAppearanceHeadFrameIconID() {
    return rowOf(HeadFrame, this.useAppearance[HeadFrame]?.useId)?.icon ?? 0;
  }

  /** Everything needed to draw the player. */
  get figure(): typeof this.useAppearance {
    // The worn looks are spread last, so a worn entry of the kind `Career` replaces the default
    // one.
    return { [Career]: { type: Career, useId: this.getCareerId() }, ...this.useAppearance };
  }

  currentSpine(worn: Appearance = this.useAppearance, career = this.getCareerId()): string | undefined {
    // The first kind with a worn id wins: an outfit hides the look for the sex, which in turn
    // hides the one for the career. If nothing is worn, the career's own row is used.
    const kind = [Fashion, Sex, Career].find((kind) => worn[kind]?.useId);
    return (kind ? rowOf(kind, worn[kind]?.useId) : DynamicConfigData.t_Career[career])?.spine;
  }

  redCheck() {
    const outfits = appearanceRowsOf(Fashion).map(({ id }) => id);
    // The keys are registered under their parent only once, although this method runs after many
    // kinds of change.
    if (!this.hasOutfitKeys) RedManager.addMap("V_Fashion", outfits.map(outfitKey));
    this.hasOutfitKeys = true;
    for (const id of outfits) {
      // Without a record the level counts as 0, so row 1 is the price of unlocking; at level 3 it
      // is row 4. After the highest level there is no row, and the dot goes out.
      const next = DynamicConfigData.Fashionable[id]?.[(this.fashionableData[id]?.level ?? 0) + 1];
      RedManager.updateValue(outfitKey(id), !!next && this.canPay(next.cost));
    }
  }

  redAppearanceActivateCheck() {
    // Decorations are included even if the player owns none, since one may be ready to unlock.
    // Object keys are strings, so they are turned into numbers; otherwise the set would hold the
    // same kind twice.
    for (const kind of new Set([...DECORATION_KINDS, ...Object.keys(this.appearance ?? {}).map(Number)])) {
      const hasNew = Object.values(this.appearance?.[kind]?.activeDatas ?? {}).some(({ isNew }) => isNew);
      // A look that can be unlocked lights the dot, whether or not anything is new. Otherwise it
      // depends on the looks that haven't been worn yet.
      if (this.canUnlock(kind)) RedManager.updateValue(`V_Fashion_ACTIVE_${kind}`, true);
      else RedManager.updateNews(`V_Fashion_ACTIVE_${kind}`, hasNew);
    }
  }

  private canUnlock(kind: AppearanceType) {
    return (
      DECORATION_KINDS.includes(kind) &&
      appearanceRowsOf(kind).some(
        ({ id, itemId }) =>
          typeof itemId === "number" &&
          this.getAppearanceState(id, kind) === AppearanceState.Locked &&
          this.canPay([itemEntry(itemId, 1)]),
      )
    );
  }

  private addOwned(kind: AppearanceType, appearance: OwnedLook) {
    // A look that is already owned, or already worn when this arrives, isn't marked as new.
    if (!this.owned(appearance.id, kind) && this.useAppearance[kind]?.useId !== appearance.id)
      appearance.isNew = true;
    this.appearance ??= {};
    this.appearance[kind] ??= { appearanceType: kind, activeDatas: {} };
    this.appearance[kind].activeDatas[appearance.id] = appearance;
    this.notifyAppearanceChanged(kind);
  }

  private owned(id: number, kind: AppearanceType): OwnedLook | undefined {
    return this.appearance?.[kind]?.activeDatas[id];
  }

  private wornOrOwned(id: number, kind: AppearanceType) {
    return this.useAppearance[kind]?.useId === id ? AppearanceState.Worn : AppearanceState.Owned;
  }

  private notifyAppearanceChanged(kind: AppearanceType) {
    // The dots come first, so that views that redraw on the event already find the new values.
    this.redCheck();
    this.redAppearanceActivateCheck();
    Dispatcher.dispatchEvent("Appearance_UpdateView", kind);
  }
}
