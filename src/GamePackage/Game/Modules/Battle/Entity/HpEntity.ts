/*
 * Keeps a fighter's hit points as decimal strings and draws them as three bars: what is left, what
 * was just lost, and the shield. Changes go through `show`, which updates number, share and front
 * bar together. The lost part trails behind: `subHp` sets its speed and waiting time, and
 * `onUpdate` moves it frame by frame until it meets the front bar.
 */
import { BigNumUtil } from "#game";
import { createPart, type Part, type UIObject, type UIText } from "#uikit";
import { BattleCampType } from "../Const/enums";
import { capped, difference, sum } from "../Tools/bigNumberArithmetic";
import { ComponentNode } from "./ComponentNode";
import type { Entity } from "./Entity";

/**
 * After a hit, the lost part of the bar stays visible for `WAIT_TIME`, then shrinks within `RUN_TIME` (battle seconds).
 */
const WAIT_TIME = 0.2;
const RUN_TIME = 0.3;

/** A fighter's health bar. It also stores the hit points, which change only here. */
export class HpEntity extends ComponentNode {
  nowHp = "0";
  maxHp = "0";
  /**
   * Shares of the maximum. `nowRate`: the hit points left. `lastRate`: the end of the lost part that is still visible.
   */
  nowRate = 1;
  lastRate = 0;
  readonly hpObj: Part<"BattleScene/HpComponent" | "BattleScene/HpBossComponent">;
  /** Only a boss's bar has it. */
  private readonly lbl_hp: UIText | null;

  private speedRate = 0;
  private tempWaitTime = 0;

  constructor(
    private readonly target: Entity,
    readonly hpTypeName: "HpComponent" | "HpBossComponent" = "HpComponent",
  ) {
    super("hp");
    this.battleUtil = target.battleUtil;
    this.hpObj = createPart(`BattleScene/${hpTypeName}`);
    this.lbl_hp = this.hpObj.getChild<UIText>("lbl_hp");
    // Shifted by half its size, so that this node's position is the middle of the bar.
    this.hpObj.setPosition(-this.hpObj.width / 2, -this.hpObj.height / 2);
    this.hpObj.setPages({ side: target.campType === BattleCampType.Left ? "own" : "enemy" });
    this.addChild(this.hpObj.node);
    this.addUpdate("update", (dt) => this.onUpdate(dt));
  }

  setName(name: string, color?: string) {
    const { lblName } = this.hpObj.ui;
    lblName.text = name;
    if (color) lblName.color = color;
  }

  setVisible(isVisible: boolean) {
    this.hpObj.visible = isVisible;
  }

  initHp(hp: string) {
    // Must be set before `setHp`, which divides by it.
    this.maxHp = hp;
    return this.setHp(hp);
  }

  /** Without animating the bar. */
  setHp(hp: string) {
    this.speedRate = 0;
    this.show(hp);
    this.trailTo(this.nowRate);
    this.updateBarShield();
    return this.nowHp;
  }

  subHp(amount: string) {
    this.show(difference(this.nowHp, amount));
    // Measured from the end of the trail still visible, so several hits shrink as one piece: from
    // 1 to 0.4, the speed is 0.6 / 0.3 = 2 per second.
    this.speedRate = (this.lastRate - this.nowRate) / RUN_TIME;
    // A hit during the wait doesn't prolong it, otherwise rapid hits could hold the trail back
    // indefinitely.
    if (this.tempWaitTime <= 0) this.tempWaitTime = WAIT_TIME;
    this.updateBarShield();
    return this.nowHp;
  }

  addHp(amount: string) {
    this.show(capped(sum(this.nowHp, amount), this.maxHp));
    return this.nowHp;
  }

  setMaxHp(amount: string) {
    this.maxHp = amount;
    // Adding nothing caps the hit points at the new maximum and recalculates the share: 80 of 100
    // becomes 80 of 200, so 0.4.
    this.addHp("0");
    this.trailTo(this.nowRate);
  }

  updateBarShield() {
    this.stretch(this.hpObj.ui.barShield, this.rateOf(this.target.attributeManager.getShield()));
  }

  onUpdate(dt: number) {
    this.tempWaitTime -= dt;
    if (this.tempWaitTime > 0 || this.lastRate === this.nowRate) return;
    // After healing, the trail may be shorter than the front bar. The outer `Math.max` then lets
    // it catch up in one step.
    this.trailTo(Math.max(this.lastRate - Math.max(this.speedRate, 0) * dt, this.nowRate));
  }

  override destroy() {
    this.hpObj.dispose();
    super.destroy();
  }

  private show(hp: string) {
    this.nowHp = hp;
    this.nowRate = this.rateOf(hp);
    this.stretch(this.hpObj.ui.bar, this.nowRate);
    this.updateHpText();
  }

  updateHpText() {
    if (this.lbl_hp) this.lbl_hp.text = BigNumUtil.bigToStr(this.nowHp);
  }

  private trailTo(rate: number) {
    this.lastRate = rate;
    this.stretch(this.hpObj.ui.barOld, rate);
  }

  private rateOf(amount: string) {
    // Zero is answered without a division, so it works even while the maximum is still "0".
    return amount === "0" ? 0 : BigNumUtil.getPercent(amount, this.maxHp) / 100;
  }

  private stretch(bar: UIObject, rate: number) {
    bar.visible = rate > 0;
    bar.width = this.hpObj.width * rate;
  }
}
