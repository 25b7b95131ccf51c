import { AttrbuteConfiger } from "../ConfigReaders/AttrbuteConfiger";
import { PathConfiger } from "../ConfigReaders/PathConfiger";
import type { RedKey } from "../Consts/RedConst";
import { BindManager } from "../FMVC/Core/BindManager";
import { ModelManager } from "../FMVC/Core/ModelManager";
import { tabPageOf } from "../FMVC/Core/viewBaseClasses";
import { RedManager } from "../Manager/RedManager";
import { itemEntry } from "../Types/ResEntry";
import { throttleEffect } from "../UI/effectsAndFigures";
import { HoldToRepeat } from "../UI/HoldToRepeat";
import { showComplete, showProgress } from "../UI/progressBars";
import { attributeText, bindWearButtons, Stone, showOwnedCount, showWearButtons } from "./companionWidgets";
import { CompanionTier, type MountBaseModel } from "./MountBaseModel";

/** A held button then feeds twice as fast. */
const SPEED_UP_AFTER_SECONDS = 3;

/** First tab: raises the common level by feeding, and shows the ordinary companions that it unlocks. */
export abstract class LevelPage extends tabPageOf("HiddenWeapons/HiddenWeaponsUpgradeView") {
  curSelectIndex = 0;
  private hold?: HoldToRepeat;
  private shown = { level: 0, exp: 0 };
  private readonly playFedEffect = throttleEffect(() => this.ui.stone.play("fed"));

  abstract getModel(): MountBaseModel;
  /** Lit while the player can afford the next level. */
  protected abstract get levelRedKey(): RedKey;
  /** Lit while a companion could be worn but none is, not even a senior one. */
  protected abstract get wearRedKey(): RedKey;
  /** Says at which level the special attribute grows next. */
  protected abstract traitNote(level: number): string;
  protected abstract lockNote(level: number): [note: string, badge: string];
  protected abstract announceName(name: string): void;

  override _initUI() {
    const model = this.getModel();
    showOwnedCount(this.ui.costItem, model.getitemId());
    BindManager.bindCostButton(this.ui.btn_upstar).setData(itemEntry(model.getitemId(), 1));
    this.curSelectIndex = Math.max(
      0,
      this.items.findIndex(({ id }) => id === model.wornId),
    );
    this.showLevel();
    this.showItem();
  }

  override _initEvent() {
    const { ui } = this;
    bindWearButtons(ui, this.getModel(), () => this.item.id);
    ui.btn_left.addClickListener(() => this.browse(-1));
    ui.btn_right.addClickListener(() => this.browse(1));
    ui.btn_next.addClickListener(() => this.browse(this.nextIndex - this.curSelectIndex));
    for (const button of [ui.btn_onkey, ui.btn_max]) button.addSingleTapListener(() => this.feed(true));
    this.hold = new HoldToRepeat(ui.btn_upstar, {
      step: (held) => this.feed() && (held <= SPEED_UP_AFTER_SECONDS || this.feed()),
    });
  }

  override _addRed() {
    const { btn_use, btn_onkey, btn_upstar } = this.ui;
    RedManager.register(this.wearRedKey, btn_use.ui.img_red);
    for (const { ui } of [btn_onkey, btn_upstar]) RedManager.register(this.levelRedKey, ui.img_red);
  }

  _refresh() {
    this.showItem();
  }

  override _exit() {
    this.hold?.stop();
  }

  view_change() {
    this.hold?.stop();
  }

  /** One item; with `auto` as many as the player has, up to the next level. Returns whether feeding can continue. */
  protected feed(auto?: boolean) {
    const model = this.getModel();
    if (!ModelManager.PlayerModel.isCostEnough([itemEntry(model.getitemId(), 1)]) || !model.canFeed(auto))
      return false;
    model.reqLevelUp(auto);
    return !model.isAtLastLevel;
  }

  private browse(step: number) {
    if (this.items[this.curSelectIndex + step]) this.curSelectIndex += step;
    this.showItem();
  }

  private get items() {
    return this.getModel().listOf(CompanionTier.Ordinary);
  }

  private get item() {
    return this.items[this.curSelectIndex];
  }

  private get nextIndex() {
    return this.items.findIndex(({ lock }) => lock > this.getModel().level);
  }

  protected showLevel() {
    const { ui } = this;
    const model = this.getModel();
    const { level, exp, isAtLastLevel } = model;
    const nextLevel = isAtLastLevel ? level : level + 1;
    // A new level has a pop-up instead of this effect.
    if (level === this.shown.level && exp > this.shown.exp) this.playFedEffect();
    // Select the newly unlocked companion, so that the player can wear it.
    const unlocked = this.items.findIndex(({ lock }) => lock === level);
    if (this.shown.level > 0 && level > this.shown.level && unlocked >= 0) this.curSelectIndex = unlocked;
    this.shown = { level, exp };
    const { [level]: current, [nextLevel]: next } = model.getLevelConfigs();
    ui.levelDesc.text = ui.level1.text = model.levelName(level);
    ui.level2.text = model.levelName(nextLevel);
    for (const line of [1, 2, 3] as const) {
      const { id, value } = current.att[line - 1];
      ui[`icon${line}`].url = PathConfiger.getAttrIcon(id);
      [ui.title2, ui.title3, ui.title4][line - 1].text = AttrbuteConfiger.getAttrName(id);
      ui[`effectOld${line}`].text = AttrbuteConfiger.getAttrShowStr(id, value);
      ui[`effectNew${line}`].text = AttrbuteConfiger.getAttrShowStr(id, next.att[line - 1].value);
    }

    const traitLevel = model.nextTraitLevel(level);
    ui.traitIcon.url = PathConfiger.getAttrIcon(current.highAtt[0].id);
    ui.effect1.text = attributeText(current.highAtt[0]);
    ui.txt_nextDes.text = traitLevel ? this.traitNote(traitLevel) : "";
    ui.txt_nextDesLock.text = traitLevel ? attributeText(model.getLevelConfigs()[traitLevel].highAtt[0]) : "";
    this.setPages({ lvInfoCtrl: isAtLastLevel ? "last" : traitLevel ? "trait" : "next" });

    BindManager.bindCompletionSeal(ui.btn_max).setData(isAtLastLevel);
    if (isAtLastLevel) showComplete(ui.progress, "MAX");
    else showProgress(ui.progress, exp, current.consum);
    const feed = itemEntry(model.getitemId(), Math.max(0, current.consum - exp));
    BindManager.bindCostButton(ui.btn_onkey).setData(feed);
  }

  protected showItem() {
    const { ui, item, curSelectIndex } = this;
    const model = this.getModel();
    const isLocked = model.level < item.lock;
    BindManager.addBind(Stone, ui.stone).setData(model, item);
    ui.tips.visible = ui.tipsg.visible = isLocked;
    [ui.tips.text, ui.tipsg.ui.tips1.text] = this.lockNote(item.lock);
    ui.btn_next.visible = this.nextIndex >= 0 && !isLocked;
    if (ui.btn_next.visible) {
      const { icon, lock } = this.items[this.nextIndex];
      ui.btn_next.ui.icon.url = PathConfiger.getBaseItemIcon(icon);
      ui.btn_next.text = this.lockNote(lock)[1];
    }
    showWearButtons(ui, !isLocked, !!model.equipData[item.id]);
    ui.btn_left.visible = curSelectIndex > 0;
    ui.btn_right.visible = curSelectIndex < this.items.length - 1;
    // A hidden tab is updated too, but must not change the name that the window shows.
    if (this.view.visible) this.announceName(item.name);
  }
}
