/*
 * Shows the rerollable attributes of one equipment slot and sends the player's locks and rerolls
 * to the model. Nothing is changed here directly: a tap becomes a request, and `equiphole_change`
 * fills the whole list again from `hole`. The same getters that read the slot's lines also decide
 * the price, so the prices shown and the check before a reroll agree. `_initUI` calls
 * `equiphole_change` itself for the first filling.
 */
import { StringUtil } from "#core";
import {
  Alert,
  AttrbuteConfiger,
  BindManager,
  ColorUtil,
  DynamicConfigData,
  ModelManager,
  PathConfiger,
  playEffect,
  RollTips,
  textOf,
} from "#game";
import type { Part } from "#uikit";
import { showPieceHead } from "../pieceDisplay";
import { gemSlotWindowOf } from "./gemWindowBase";

type WashLine = Records["WashLineRecord"];

const WARNING = "EquipWash_highAtt";
const BONUS_COLOR = "#63d588";
const LOCKS = { free: "ui://EquipGem/icon_unlock", locked: "ui://EquipGem/icon_washLock" };

/** Rerolls the attributes of an equipment slot, except those that the player has locked. */
export class EquipRefreshView extends gemSlotWindowOf("EquipGem/EquipRefreshView") {
  /**
   * The `washTimes` of the last filling. It is undefined until the first one, so that opening the
   * window doesn't play the reroll effects.
   */
  private shownWashes?: number;

  private get lines() {
    return Object.values(this.hole?.washs ?? {});
  }

  private get lockCount() {
    return this.lines.filter(({ lock }) => lock).length;
  }

  /**
   * The reroll price depends on the number of unlocked lines, the extra price on the number of
   * locked ones. With five lines and two locks, that is `washCost` of row 3 and `lockCost` of row
   * 2. A slot without lines would ask for row 0, so it falls back to row 1.
   */
  private get costs() {
    const { t_EquipWashCost } = DynamicConfigData;
    const { lockCount } = this;
    const [wash] = t_EquipWashCost[this.lines.length - lockCount || 1].washCost;
    return lockCount > 0 ? [wash, t_EquipWashCost[lockCount].lockCost[0]] : [wash];
  }

  override _initUI() {
    showPieceHead(this.ui.head, this._args);
    this.ui.btn_refresh.addClickListener(() => this.askToWash());
    this.equiphole_change();
  }

  equiphole_change() {
    const { refreshlist, costs } = this.ui;
    const { Desc, t_EquipWashPos } = DynamicConfigData;
    const { washTimes = 0, washs = {} } = this.hole ?? {};
    // Must be read before `shownWashes` is overwritten. A changed lock leaves `washTimes` as it
    // was, so the refill after it plays nothing.
    const isFresh = washTimes > (this.shownWashes ?? washTimes);
    this.shownWashes = washTimes;
    refreshlist.fill(Object.values(t_EquipWashPos), (row, { id: pos, times }) => {
      const line: WashLine | undefined = washs[pos];
      // Rerolls still missing until this position opens: with `times` 10 and seven rerolls done, 3
      // are left. At zero or below, the position is open but may still wait for its first
      // attribute.
      const left = times - washTimes;
      const unrolledText = left > 0 ? StringUtil.format(Desc.equip_washClosed, left) : Desc.equip_washWaiting;
      // The text consists of question marks, and the reason in brackets. A picture of a closed scroll replaces the
      // question marks.
      row.ui.txt_desc.text = unrolledText.replace(/[?()（）]/g, "");
      row.ui.lock.addSingleTapListener(() => this.toggleLock(pos, line));
      if (left > 0 || !line?.id) row.setPages({ stateCtrl: left > 0 ? "closed" : "waiting" });
      else showLine(row, line, isFresh);
    });
    const [wash, lock] = this.costs;
    costs.setPages({ state: lock ? "locking" : "plain" });
    BindManager.bindCostItem(costs.ui.costItem).setEntry(wash);
    if (lock) BindManager.bindCostItem(costs.ui.costItem2).setEntry(lock);
    this.showRegularBonus();
  }

  private showRegularBonus() {
    const { att = [] } = DynamicConfigData.t_EquipWashRegularAtt[this._args.type] ?? {};
    const times = this.hole?.regularTimes ?? 0;
    if (att.length === 0 || times === 0) return;
    const names = att.map(({ id }) => AttrbuteConfiger.getAttrName(id)).join("&");
    // One figure stands for all the names before it: the first attribute's value times the number
    // of regular bonuses, so 5 with three bonuses counts as 15.
    const value = AttrbuteConfiger.getAttrShowStr(att[0].id, att[0].value * times);
    this.ui.txt_att.text = StringUtil.format(
      DynamicConfigData.Desc.equip_washRegular,
      names,
      ColorUtil.formatColorString1(value, BONUS_COLOR),
    );
  }

  private toggleLock(pos: number, line?: WashLine) {
    const locks = Boolean(line && !line.lock);
    // One line has to stay free for the next reroll. With five lines and four locks, 4 + 1 reaches
    // 5 and the fifth lock is refused; unlocking skips this check.
    if (locks && this.lockCount + 1 >= this.lines.length) RollTips.show(DynamicConfigData.Desc.Roll_Tip8);
    else this.model.reqEquipWashLock(this._args.type, pos, locks);
  }

  private askToWash() {
    const { type } = this._args;
    const { equip_washRare: text, alert_notips: checkTxt } = DynamicConfigData.Desc;
    const wash = () => this.model.reqEquipWash(type);
    // The price is checked before the question, so nobody confirms a reroll that can't be paid.
    if (!ModelManager.PlayerModel.isCostEnough(this.costs)) return;
    if (this.model.getHaveHighColor(type))
      Alert.confirmUnlessMuted(WARNING, { text, checkTxt, noClose: "yes", lock: true }, wash);
    else wash();
  }
}

function showLine(
  row: Part<"EquipGem/WashLine">,
  { id = 0, value = 0, color = 1, lock }: WashLine,
  isFresh: boolean,
) {
  const { ui } = row;
  const state = lock ? "locked" : "free";
  row.setPages({ stateCtrl: state });
  ui.lock.icon = LOCKS[state];
  ui.lock.alpha = lock ? 1 : 0.45;
  ui.frame.url = PathConfiger.getItemFrame(color);
  ui.icon.url = PathConfiger.getAttrIcon(id);
  ui.txt_attname.text = AttrbuteConfiger.getAttrName(id);
  ui.txt_quality.text = textOf(`equip_quality_${color}`);
  ui.txt_val.text = AttrbuteConfiger.getAttrShowStr(id, value);
  for (const text of [ui.txt_attname, ui.txt_quality, ui.txt_val]) text.color = ColorUtil.getItemColor(color);
  // A locked line kept its attribute through the reroll, so the effect would announce a change
  // that didn't happen.
  if (!isFresh || lock) return;
  row.play("washed");
  playEffect(ui.effect, "Spine/UI/gengu_texiao", "animation");
}
