/*
 * Shows one of three sets of bonuses, and lets the player open positions, lock bonuses and pay to
 * draw the loose ones again. `draw` repaints the whole window from the model, so handlers change
 * the model or `currentSquadId` first and draw afterwards. The set on the screen belongs to this
 * window, while the model keeps the active one. Signing runs from `sign` through an optional
 * confirmation and the request to `reveal`, which delays new texts until their animation's event.
 */
import { Dispatcher, StringUtil, ViewManager } from "#core";
import {
  Alert,
  AttrbuteConfiger,
  BindManager,
  DynamicConfigData,
  GameResType,
  ItemConfiger,
  ModelManager,
  MoneyType,
  PathConfiger,
  playEffect,
  playLevelUpGlow,
  RedManager,
  RollTips,
  showComplete,
  showProgress,
  windowOf,
} from "#game";
import type { Part } from "#uikit";
import { escapeMarkup } from "#uikit";
import type { ContractEntry } from "./ContractModel";
import { inColorOf, playBannerEffect } from "./oddsAndRenameViews";
import { INITIAL_POSITIONS } from "./sharedWithServer";

/**
 * These ids count from 1, but the tab list's index counts from 0, hence the `- 1` where the
 * selected tab is set.
 */
const SCHEMES = [1, 2, 3] as const;
const POSITIONS = [1, 2, 3, 4, 5];
const WARNING = "Contract_highAtt";
/** Seconds after which new bonuses are shown, even if their animation hasn't sent its event. */
const REVEAL_DELAY = 1;

/** Height of a row whose bonus needs a higher level. */
const CLOSED_ROW = 56;

type Row = Part<"Contract/ContractEntry">;

/** One of the war banner's sets of bonuses. The player locks good ones, and draws the others again. */
export class ContractView extends windowOf("Contract/ContractView") {
  override showMoneyType = [{ type: GameResType.Money, code: MoneyType.Contract }];
  private readonly model = ModelManager.ContractModel;
  /** The set on the screen. It may differ from the active one. */
  private currentSquadId = this.model.currentSquadId;
  /**
   * Starts at the model's level, so that opening the window doesn't play the level-up glow.
   */
  private shownLevel = this.model.level;
  /**
   * Calls `draw` without arguments, so that nothing the scheduler passes can be taken for
   * `showAni`.
   */
  private readonly writeAll = () => this.draw();

  override _initUI() {
    const { buildModel, btn_switch, btn_hint, btn_do } = this.ui;
    playBannerEffect(buildModel);
    btn_switch.addClickListener(() => this.model.reqContractSelect(this.currentSquadId));
    btn_hint.addClickListener(() => ViewManager.open("ContractHelpView"));
    btn_do.addClickListener(() => this.sign());
    RedManager.checkDayRed(this.model.redKey, true);
    this.draw();
  }

  /**
   * Has the name of the event that `sign` dispatches when its own window is closing.
   */
  Contract_updateList() {
    this.draw();
  }

  contract_updatePlanTabs() {
    const { model } = this;
    const { planlist } = this.ui;
    // A set without a name gets the configured one, such as `contract_squadname2` for set 2. Names
    // can be typed by players, so they are escaped before they reach the text fields.
    planlist.fill(SCHEMES, (tab, id) => {
      const { title, title2, btn_edit } = tab.ui;
      title.text = title2.text = escapeMarkup(
        model.contractData[id]?.name ?? DynamicConfigData.Desc[`contract_squadname${id}`],
      );
      tab.setPages({ lockctrl: model.level >= model.getLevelByPos(1, id) ? "open" : "closed" });
      tab.addClickListener(() => this.chooseScheme(id));
      btn_edit.addClickListener(() => ViewManager.open("ContractNameEditView", { id }));
    });
    planlist.selectedIndex = this.currentSquadId - 1;
    this.setPages({ use: this.currentSquadId === model.currentSquadId ? "shown" : "other" });
  }

  private chooseScheme(id: number) {
    const unlockLevel = this.model.getLevelByPos(1, id);
    if (this.model.level >= unlockLevel) this.currentSquadId = id;
    else RollTips.show(StringUtil.format(DynamicConfigData.Desc.contract_squadopen, unlockLevel));
    // Drawn after a refusal too, which sets the selected tab back to the set still shown.
    this.draw();
  }

  private draw(showAni = false) {
    this.drawLevel();
    this.contract_updatePlanTabs();
    this.ui.list.fill(POSITIONS, (row, pos) => {
      const entry = this.model.getContractInfo(this.currentSquadId, pos);
      if (entry) this.drawEntry(row, entry, showAni);
      else this.drawEmpty(row, pos);
    });
    this.drawPrice();
  }

  private drawLevel() {
    const { Desc, t_ContractLv } = DynamicConfigData;
    const { level, costCount } = this.model;
    const { lvprogressbar: bar, txtlv, effect } = this.ui;
    // The next level's row only tells whether there is one. The amount needed comes from the
    // current row: at level 4, row 5 must exist and the bar runs up to row 4's `consume`.
    if (t_ContractLv[level + 1]) showProgress(bar, costCount, t_ContractLv[level].consume);
    else showComplete(bar, Desc.common_maxlevel);
    txtlv.text = StringUtil.format(Desc.contract_buildname, level);
    if (level > this.shownLevel) {
      playLevelUpGlow(effect);
      this.play("risen");
    }
    this.shownLevel = level;
  }

  private drawPrice() {
    const { model, currentSquadId: id } = this;
    const { btn_do } = this.ui;
    // Set 1 needs as many bonuses as there are initial positions, which is 3; any other set needs
    // one.
    const isReady = model.entriesOf(id).length >= (id === 1 ? INITIAL_POSITIONS.length : 1);
    const { contract_sign, contract_locktip1 } = DynamicConfigData.Desc;
    BindManager.bindCostButton(btn_do).setData(model.priceOf(id));
    btn_do.setPages({ cost: isReady ? "yes" : "no" });
    btn_do.text = isReady ? contract_sign : contract_locktip1;
    btn_do.grayed = !isReady;
  }

  private drawEntry(row: Row, { pos, isLock }: ContractEntry, showAni: boolean) {
    // Kept for the lock request, which must name the set this row was drawn for.
    const id = this.currentSquadId;
    const onToggled = this.whileOpen((entry: ContractEntry) => {
      const { contract_lock, contract_unlock } = DynamicConfigData.Desc;
      RollTips.show(entry.isLock ? contract_lock : contract_unlock);
      this.draw();
    });
    // Read `currentSquadId` only at the animation's event: the player may have switched to another set by then.
    const write = () => writeEntry(row, this.model.getContractInfo(this.currentSquadId, pos));
    row.setPages({ stateCtrl: isLock ? "locked" : "loose" });
    row.height = row.sourceHeight;
    // Removes the tap that `drawEmpty` put on the whole row, or a tap on a bonus would still ask
    // to activate its position.
    row.removeClickListener();
    row.ui.lock.addSingleTapListener(() => this.model.reqLockAttr(id, pos, !isLock, onToggled));
    // Locked bonuses aren't drawn again, so they are written at once even while the others are
    // animated.
    if (!showAni || isLock) return write();
    playEffect(row.ui.ani, "Spine/UI/gengu_texiao", "animation").setEventListener(write);
  }

  private drawEmpty(row: Row, pos: number) {
    const { model, currentSquadId: id } = this;
    const { Desc, t_ContractLv } = DynamicConfigData;
    const unlockLevel = model.getLevelByPos(pos, id);
    // Both limits count: with a `lock` of 3, position 4 stays closed even if the level it needs is
    // reached.
    const isReady = pos <= t_ContractLv[model.level].lock && model.level >= unlockLevel;
    row.setPages({ stateCtrl: isReady ? "ready" : "closed" });
    row.height = isReady ? row.sourceHeight : CLOSED_ROW;
    row.ui.txt_desc.text = isReady
      ? Desc.contract_unlock1
      : StringUtil.format(Desc.contract_unlock2, unlockLevel);
    row.ui.lock.removeClickListener();
    row.addSingleTapListener(() => {
      if (isReady) model.reqActivate(id, pos);
      else RollTips.show(StringUtil.format(Desc.contract_levelopen, unlockLevel));
    });
  }

  private sign() {
    const { model, currentSquadId: id } = this;
    const { contract_locktip2, contract_tips } = DynamicConfigData.Desc;
    if (!ModelManager.PlayerModel.isCostEnough([model.priceOf(id)])) return;
    // The initial positions are looked up in set 1 whichever set is signed; the signed set itself
    // needs at least one bonus.
    if (!INITIAL_POSITIONS.every((pos) => model.getContractInfo(1, pos)) || model.entriesOf(id).length === 0)
      return RollTips.show(contract_locktip2);
    // If the player has closed and reopened the window before the reply, update the new window instead of playing the
    // animation.
    const onSigned = () =>
      this._isClosing ? Dispatcher.dispatchEvent("Contract_updateList") : this.reveal(id);
    const send = () => model.reqContractSign(id, onSigned);
    if (model.getHaveHighColor(id, model.level))
      Alert.confirmUnlessMuted(WARNING, { text: contract_tips, lock: true, noClose: "yes" }, send);
    else send();
  }

  private reveal(id: number) {
    this.play("signed");
    // If the player has moved from set 1 to set 2 before the reply, set 2 is drawn without
    // animation, as its bonuses haven't changed.
    this.draw(id === this.currentSquadId);
    this.scheduleOnce(this.writeAll, REVEAL_DELAY);
  }
}

function writeEntry({ ui }: Row, entry: ContractEntry | null) {
  if (!entry) return;
  const { attrId, value, quality } = entry;
  // A value of 45 with a maximum of 60 shows 75.00%. Without a configured maximum the divisor is
  // 1, so 0.5 shows 50.00%.
  const share = (100 * value) / (DynamicConfigData.t_ContractAttr[attrId]?.maxValue ?? 1);
  ui.frame.url = PathConfiger.getItemFrame(quality);
  ui.icon.url = ItemConfiger.getEffectIconByCode(attrId);
  ui.txtquality.text = inColorOf(quality);
  ui.txt_effect.text = AttrbuteConfiger.getGainStr(attrId, value);
  ui.txt_effect2.text = inColorOf(quality, ` (${share.toFixed(2)}%)`);
}
