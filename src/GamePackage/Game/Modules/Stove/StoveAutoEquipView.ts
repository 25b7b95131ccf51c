/*
 * Fills a window where the player sets batch size, quality and attribute pairs for automatic
 * refining, then starts it. The widgets read and write one settings object that belongs to
 * `StoveModel`: `store` changes it in place and hands it back to be saved. Batch choices go
 * through `chooseBatch`, while `isLocked` decides what the furnace level and the card allow.
 * Starting checks the cost, sends `Stove_Begin_Auto` and closes the window.
 */
import { Dispatcher, FileCacheManager, ignoreSecondTap, LayerDepth, StringUtil } from "#core";
import {
  ActivityType,
  AttrbuteConfiger,
  ColorUtil,
  DynamicConfigData,
  ModelManager,
  ModuleId,
  ModuleUtil,
  PathConfiger,
  PrivilegeAddType,
  PrivilegeCardType,
  playEffect,
  RedManager,
  RollTips,
  resizeWindowPart,
  textOf,
  windowOf,
} from "#game";
import { FileDataType, SDKUtil } from "#login";
import { KitEvent, type UIComboBox } from "#uikit";
import type { AutoStoveInfo } from "./AutoStoveInfo";
import { STRICTEST_QUALITY } from "./sharedWithServer";
import { showFurnace } from "./showFurnace";

type Wanted = `autoSAttrType${1 | 2 | 3 | 4}`;

/** Batch sizes that furnace levels unlock. */
const BATCHES = [1, 2, 4, 6, 8, 10, 20];
/** Batch size that the refining card (a privilege card) unlocks, as shown to players without it. */
const CARD_BATCH = 30;
const QUALITIES = [1, 2, 3, 4, 5, 6, 7, 8, 9, 10];
/**
 * Must stay 0: `nameOf` relies on it being falsy to show the "any" text instead of looking up an
 * attribute.
 */
const ANY = 0;
const PADLOCK = "ui://UIPublic/padlock";

/** Which pieces automatic refining keeps, and how many are made per batch. Changes are saved at once. */
export class StoveAutoEquipView extends windowOf("Stove/StoveAutoEquipView") {
  override _rootDepth = LayerDepth.PopWindow;
  private readonly model = ModelManager.StoveModel;
  private readonly settings = this.model.getAutoStoveInfo();
  private readonly byCard =
    ModelManager.PrivilegeModel.getPrivilegeValue(PrivilegeAddType.FurnaceThirty) || CARD_BATCH;
  /**
   * Order matters: the position in this array picks the label (`equip_auto_num1` for the first)
   * and the lock tip (`stove_level_lock0` for the first). The card's size therefore goes last.
   */
  private readonly counts = SDKUtil.isIosReview() ? BATCHES : [...BATCHES, this.byCard];

  private get maxSelectNum() {
    return ModelManager.EquipModel.furnaceLevel.autoMaxCount;
  }

  override _initUI() {
    const { ui } = this;
    showFurnace(ui.scene.ui.furnace);
    this.offerBatches();
    this.offerQualities();
    this.offerConditions();
    ui.scene.ui.btn_lianQi.addClickListener(() => ModuleUtil.openModule(ModuleId.PrivilegeLian_qi.id));
    ui.btn_Get.addClickListener(() => this.startRun());
    // Called by hand for the first selection, after `offerBatches` has given the box its items.
    this.gift_change("gift_change", ActivityType.Privilege);
  }

  /**
   * Reselects the batch size at opening and after a privilege purchase. For example, with 8 saved,
   * a furnace maximum of 6 and no card, 8 is locked and 6 gets chosen and saved. The "always
   * largest" tick keeps its state.
   */
  gift_change(_event: string, type?: ActivityType) {
    if (type !== ActivityType.Privilege) return;
    const { autoMaxCount, isCheckItemMax } = this.settings;
    // The largest batch may have changed since the last time: by an upgrade of the furnace, or by the purchase of the
    // refining card.
    this.chooseBatch(isCheckItemMax || this.isLocked(autoMaxCount) ? this.largestBatch : autoMaxCount);
    const { btn_lianQi } = this.ui.scene.ui;
    if (ModelManager.PrivilegeModel.btnCardTypeVisible(btn_lianQi, PrivilegeCardType.k_Lian_qi))
      playEffect(btn_lianQi.ui.effect, "Spine/UI/jinji_texiao", "animation2", true);
  }

  /**
   * `Object.assign` returns `settings` itself, so the view and the model go on sharing one object.
   * Saving a copy instead would leave the view reading old values. Each call also resets the
   * model's count of weak stops.
   */
  private store(changes: Partial<AutoStoveInfo>) {
    this.model.setAutoStoveInfo(Object.assign(this.settings, changes));
  }

  /**
   * The controller repeats the cost check without a tip, so this is where the player learns that
   * materials are short. The `true` in the event requests the first batch at once.
   */
  private startRun() {
    if (!this.model.checkConsume(true)) return;
    Dispatcher.dispatchEvent("Stove_Begin_Auto", true);
    this.closeView();
  }

  /** If pairs of attributes are ticked, a piece must have one of these pairs to be kept. */
  private offerConditions() {
    const { conditions } = this.ui;
    const { ui } = conditions;
    this.pair([ui.comboBox1, "autoSAttrType1"], [ui.comboBox2, "autoSAttrType2"]);
    this.pair([ui.comboBox3, "autoSAttrType3"], [ui.comboBox4, "autoSAttrType4"]);
    const checks = { isCheck1: ui.btn_check1, isCheck2: ui.btn_check2 };
    for (const name of ["isCheck1", "isCheck2"] as const) {
      checks[name].selected = this.settings[name];
      checks[name].addClickListener(() => this.store({ [name]: !this.settings[name] }));
    }
    // Read before the first fold, because `fold` resizes this same part and the full height is
    // needed to unfold it again.
    const { height } = conditions;
    const fold = (state: "folded" | "unfolded") => {
      conditions.setPages({ state });
      resizeWindowPart(conditions, state === "folded" ? ui.head.height : height);
    };
    if (!this.settings.isCheck1 && !this.settings.isCheck2) fold("folded");
    ui.head.addSingleTapListener(() => fold(conditions.pageOf("state") === "folded" ? "unfolded" : "folded"));
  }

  /** Neither box offers the attribute chosen in the other. */
  private pair(...boxes: [[UIComboBox, Wanted], [UIComboBox, Wanted]]) {
    // Object keys are strings; without the conversion `id !== taken` would hold for all of them
    // and nothing would be filtered out.
    const all = Object.keys(DynamicConfigData.t_FurnaceSpecialType).map(Number);
    const nameOf = (id: number) =>
      id ? AttrbuteConfiger.getAttrName(id) : DynamicConfigData.Desc.equip_quality_any;
    // Rebuilds both boxes, since a choice in one changes what the other may offer. With attributes
    // 1, 2 and 3, and 2 chosen in the other box, this one gets 0, 1 and 3. `ANY` is added after
    // filtering, so both boxes can hold it.
    const offer = () =>
      boxes.forEach(([box, own], index) => {
        const taken = this.settings[boxes[1 - index][1]];
        const ids = [ANY, ...all.filter((id) => id !== taken)];
        box.setItems(ids.map(nameOf), ids);
        box.value = this.settings[own];
      });
    for (const [box, own] of boxes)
      box.on(KitEvent.StatusChanged, () => {
        // Saved before `offer` runs, which reads the taken attribute from the settings.
        this.store({ [own]: box.value });
        offer();
      });
    offer();
  }

  /**
   * The card's size depends on the card alone, the others on the furnace level alone. With the
   * card and a furnace maximum of 6, the card's size is open while 8 stays locked.
   */
  private isLocked(count: number) {
    return count === this.byCard ? !this.model.hasRefiningCard() : count > this.maxSelectNum;
  }

  /**
   * Needs at least one open size, as `Math.max` of nothing is -Infinity; a furnace maximum of 1 or
   * more ensures that.
   */
  private get largestBatch() {
    return Math.max(...this.counts.filter((count) => !this.isLocked(count)));
  }

  private chooseBatch(autoMaxCount: number, isCheckItemMax = this.settings.isCheckItemMax) {
    this.store({ autoMaxCount, isCheckItemMax });
    this.ui.comboBox5.value = autoMaxCount;
    this.ui.btn_checkItemMax.selected = isCheckItemMax;
  }

  private offerBatches() {
    const { comboBox5: box, btn_checkItemMax: alwaysLargest } = this.ui;
    const { byCard, counts } = this;
    box.setItems(
      counts.map((_, index) => textOf(`equip_auto_num${index + 1}`)),
      counts,
    );
    // Ticking jumps to the largest open size; unticking keeps the current size and just stops it
    // from following later unlocks.
    alwaysLargest.addClickListener(() =>
      this.settings.isCheckItemMax
        ? this.chooseBatch(this.settings.autoMaxCount, false)
        : this.chooseBatch(this.largestBatch, true),
    );
    // The advice goes on the card's size for owners of the card, otherwise on the furnace's
    // maximum. The icon is also set for open sizes, so a padlock from an earlier drawing is
    // cleared.
    box.itemRenderer = (index, entry) => {
      const advised = this.model.hasRefiningCard() ? byCard : this.maxSelectNum;
      entry.icon = this.isLocked(counts[index]) ? PADLOCK : "";
      if (counts[index] === advised) entry.text += DynamicConfigData.Desc.stove_advised;
    };
    // Turns down a locked size with a tip. For the card's size it also swaps this window for the
    // one of the card.
    box.accepts = (index) => {
      if (!this.isLocked(counts[index])) return true;
      RollTips.show(textOf(`stove_level_lock${index}`));
      if (counts[index] === byCard) this.leaveForCard();
      return false;
    };
    // A choice by hand clears the "always largest" tick; otherwise `gift_change` would replace it
    // with the largest size at the next opening.
    box.on(KitEvent.StatusChanged, () => this.chooseBatch(counts[box.selectedIndex], false));

    // The dot compares the furnace's maximum with the one stored when the list was last opened.
    // The default of 1 means a furnace that still makes single pieces shows no dot.
    box.ui.img_red.visible =
      FileCacheManager.getIntForKey(FileDataType.STOVE_RECOMMED_NUM, 1) !== this.maxSelectNum;
    box.addClickListener(() => {
      FileCacheManager.setIntForKey(FileDataType.STOVE_RECOMMED_NUM, this.maxSelectNum);
      RedManager.updateNews("v_autoNum_change", false);
      box.ui.img_red.visible = false;
    });
  }

  private leaveForCard() {
    ModuleUtil.openModule(ModuleId.PrivilegeLian_qi.id, false);
    this.closeView();
  }

  private offerQualities() {
    const { colorSelButton, blackbgCloseTemp } = this.ui;
    const { colorSePanel } = blackbgCloseTemp.ui;
    const { list } = colorSePanel.ui;
    const pick = (picking: "yes" | "no") => {
      ignoreSecondTap();
      this.setPages({ picking });
    };
    // Also run once at the end of the setup, so that the button, list and pages show the saved
    // quality. It has to follow `fill`, as it selects an entry of the list.
    const choose = (autoQuality: number) => {
      this.store({ autoQuality });
      colorSelButton.ui.txt_title.text = fromQuality(autoQuality);
      colorSelButton.ui.icon.url = PathConfiger.getEquipItemFrame(autoQuality);
      list.selectedIndex = QUALITIES.indexOf(autoQuality);
      this.setPages({ filter: autoQuality === STRICTEST_QUALITY ? "strictest" : "usual" });
      pick("no");
    };
    list.isAsyncInit = false;
    list.fill(QUALITIES, (entry, quality) => {
      entry.text = fromQuality(quality);
      entry.icon = PathConfiger.getEquipItemFrame(quality);
      entry.addClickListener(() => choose(quality));
    });
    colorSelButton.addClickListener(() => {
      colorSePanel.y = colorSelButton.y + colorSelButton.height;
      pick("yes");
    });
    blackbgCloseTemp.addClickListener(() => pick("no"));
    choose(this.settings.autoQuality);
  }
}

/**
 * Being a `const`, this can't be used until the module has loaded; the class calls it from methods
 * run later.
 */
const fromQuality = (quality: number) =>
  StringUtil.format(
    DynamicConfigData.Desc.equip_quality_format2,
    ColorUtil.itemColorStr[quality],
    textOf(`equip_quality_${quality}`),
  );
