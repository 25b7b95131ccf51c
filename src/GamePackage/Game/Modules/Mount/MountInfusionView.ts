/*
 * Draws the taming page and starts attempts. A tap goes through `tame` to the model, which stores
 * the answer and dispatches MountInfusionView_playAni. A failure just plays its animation, while a
 * success plays an effect whose listener then dispatches MountInfusionView_update, and this
 * redraws levels, chance and price from the model. So the model is ahead of the screen while an
 * effect runs.
 */
import { Dispatcher, StringUtil } from "#core";
import {
  attributeText,
  BindManager,
  CompanionTier,
  DynamicConfigData,
  itemEntry,
  ModelManager,
  PathConfiger,
  playEffect,
  RedManager,
  RollTips,
  Stone,
  showOwnedCount,
  tabPageOf,
} from "#game";

declare global {
  interface EventNames {
    MountInfusionView_update: [];
  }
}

const SLOTS = [1, 2, 3] as const;

const levelText = (level: number) => StringUtil.format(DynamicConfigData.Desc.companion_level, level);

/** Taming: each attempt may raise the player's attack, HP or defense, whichever mount is ridden. */
export class MountInfusionView extends tabPageOf("HiddenWeapons/MountInfusionView") {
  /**
   * The effect of a successful taming is playing and hasn't shown the new attributes yet. If another attribute rises
   * meanwhile, they are shown at once.
   */
  private isPlaying = false;

  override _initUI() {
    const { ui } = this;
    showOwnedCount(ui.costItem, ModelManager.MountModel.infusionItem);
    ui.btn_in.addClickListener(() => this.tame());
    // Taming all spends what it can, so the second half of a double tap must not count: it would
    // find too few items and ask for more.
    for (const button of [ui.btn_onkey, ui.btn_max]) button.addSingleTapListener(() => this.tame(true));
    this._refresh();
  }

  override _addRed() {
    for (const { ui } of [this.ui.btn_in, this.ui.btn_onkey]) RedManager.register("M_MOUNT_tab2", ui.img_red);
  }

  _refresh() {
    this.MountUpgradeView_updateModel();
    this.MountInfusionView_update();
  }

  /**
   * Shows the ridden mount if it is an ordinary one, otherwise the last in the list that the level
   * unlocks: with locks 1, 11 and 21 at level 15, the second. The first mount serves if none is
   * unlocked.
   */
  MountUpgradeView_updateModel() {
    const { MountModel: model } = ModelManager;
    const mounts = model.getMountArr(CompanionTier.Ordinary);
    const shown =
      mounts.find(({ id }) => id === model.wornId) ??
      mounts.findLast(({ lock }) => lock <= model.level) ??
      mounts[0];
    BindManager.addBind(Stone, this.ui.stone).setData(model, shown);
    // The window shows the name of the page in front, so a hidden page must not announce its own.
    if (this.view.visible) Dispatcher.dispatchEvent("MountView_updateName", shown.name);
  }

  MountInfusionView_update() {
    const { ui } = this;
    const { infusion, infusionItem, infusionLevel, tamingAttempt, isTamingComplete } =
      ModelManager.MountModel;
    const { success, consum } = tamingAttempt;
    const { t_MountInfusionAttr } = DynamicConfigData;
    const last = Object.values(t_MountInfusionAttr).at(-1)?.level ?? 1;
    this.setPages({ next: isTamingComplete ? "none" : "some" });
    BindManager.bindCompletionSeal(ui.btn_max).setData(isTamingComplete);
    ui.alllevel.text = levelText(infusionLevel);
    // `success` counts hundredths of a percent and is rounded down: 8,550 shows as 85%.
    ui.txt_persent.text = `${Math.floor(success / 100)}%`;
    for (const button of [ui.btn_in, ui.btn_onkey]) {
      const price = BindManager.bindCostItem(button);
      price.setNoTips(true);
      price.setEntry(itemEntry(infusionItem, consum));
    }
    ui.skillList.fill(SLOTS, ({ ui: row }, slot) => {
      const level = infusion[slot]?.level ?? 0;
      // At level 0 row 1 supplies the attribute, which is then shown with the value 0. A level
      // beyond the table uses its last row.
      const [attribute] = t_MountInfusionAttr[Math.min(level || 1, last)][`att${slot}`];
      row.icon.url = PathConfiger.getAttrIcon(attribute.id);
      row.txt_desc.text = attributeText(level ? attribute : { ...attribute, value: 0 });
      row.txt_level.text = levelText(level);
      row.progress.max = last;
      row.progress.value = level;
    });
  }

  MountInfusionView_playAni(_event: string, isSuccess: boolean, slots: number[] = []) {
    if (!isSuccess) return this.play("failAni");
    for (const slot of slots) {
      const row = this.ui.skillList.getItem(slot - 1);
      if (!row) continue;
      playEffect(row.ui.effect, "Spine/UI/zhuling_texiao", "animation").setEventListener(() => {
        this.isPlaying = false;
        row.play("grown");
        Dispatcher.dispatchEvent("MountInfusionView_update");
      });
      // For slots [1, 3], the second pass finds the effect of slot 1 running and redraws at once,
      // then starts its own.
      if (this.isPlaying) this.MountInfusionView_update();
      this.isPlaying = true;
    }
  }

  private tame(auto?: boolean) {
    const { MountModel: model, PlayerModel } = ModelManager;
    const price = itemEntry(model.infusionItem, model.tamingAttempt.consum);
    // Checked before the price, or a player at the last level who has no items left would be asked
    // to get more.
    if (model.isTamingComplete) RollTips.show(DynamicConfigData.Desc.Mount_desc5);
    else if (PlayerModel.isCostEnough([price])) model.reqInfusion(auto);
  }
}
