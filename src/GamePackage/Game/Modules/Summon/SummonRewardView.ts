import { LayerDepth, Scheduler } from "#core";
import {
  BindManager,
  celebrate,
  DynamicConfigData,
  flashQuality,
  ItemConfiger,
  ModelManager,
  ModuleId,
  ModuleUtil,
  PrivilegeAddType,
  playEffect,
  type ResEntry,
  RollTips,
  SummonTimesType,
  type SummonType,
  windowOf,
} from "#game";
import { SDKUtil } from "#login";
import type { Part } from "#uikit";
import { type Size, SummonTimesNeed, sceneOf } from "./batches";
import { type Appearance, planReveal, SHINING } from "./reveal";
import { summonMoneys } from "./SummonView";

type Cell = Part<"Summon/ResultCell">;

const CELL = 124;
const MOST_ROWS = 7;
/** The fewer they are, the larger they are shown. */
function gridOf(cells: number) {
  if (cells === 1) return { perRow: 1, scale: 2 };
  if (cells <= 6) return { perRow: 3, scale: 1.5 };
  return cells <= 12 ? { perRow: 4, scale: 1.24 } : { perRow: 5, scale: 1 };
}

/** The next automatic batch is prepared when this cell has appeared, or the last one. */
const LOOP_CELL = 20;
/** Seconds from then until it is sent, and from closing to the announcement of a new level. */
const LOOP_WAIT = 0.5;
const LEVEL_UP_WAIT = 0.1;
const FRAMES = "Spine/UI/kuang_texiao";

/** What a summon has brought, one cell after the other; from here the player summons on, or lets that go on by itself. */
export class SummonRewardView extends windowOf("Summon/SummonRewardView") {
  declare _args: { type: SummonType; rewards: readonly ResEntry[] };
  override _rootDepth = LayerDepth.PopWindow;
  isAuto = false;
  private awaitsResult = false;

  private get panel() {
    return this.ui.resultPanel;
  }

  override _initUI() {
    const { ui } = this.panel;
    BindManager.bindMoneyBar(ui.moneyComp).setData(summonMoneys());
    for (const button of [ui.btn_close, ui.btn_close1]) button.addClickListener(() => this.closeView());
    ui.btn_summon1.addClickListener(() => this.summon(SummonTimesNeed.One));
    ui.btn_summon2.addClickListener(() => this.summon(SummonTimesNeed.Two));
    ui.btn_auto.addClickListener(() => this.startLoop());
    ui.btn_stop.addClickListener(() => this.setAuto(false));
    celebrate(ui.board.ui.scene.ui.effectLoader);
    playEffect(ui.autoBar.ui.barEffLoader, "Spine/UI/zdzh_texiao", "animation", true);
    this._onUIShowAgain(this._args);
  }

  override _onUIShowAgain(args: this["_args"]) {
    this._args = args;
    this.panel.ui.board.ui.scene.ui.bgLoader.url = sceneOf(args.type);
    this.unscheduleAllCallbacks();
    this.awaitsResult = false;
    this.showPrices();
    this.reveal(planReveal(args.rewards));
  }

  override _exit() {
    const { type } = this._args;
    const { SummonModel } = ModelManager;
    Scheduler.scheduleOnce(LEVEL_UP_WAIT, () => SummonModel.checkShowLevelUpWin(type));
  }

  summon_change() {
    this.showPrices();
  }

  money_change() {
    this.showPrices();
  }

  pack_item_change() {
    this.showPrices();
  }

  private summon(size: Size) {
    ModelManager.SummonModel.buy(this._args.type, size);
  }

  // The ceremony

  private reveal(all: Appearance[]) {
    const list = this.panel.ui.list_reward;
    let shown = 0;
    const { perRow, scale } = gridOf(all.length);
    list.setSize(CELL * perRow, CELL * Math.min(MOST_ROWS, Math.ceil(all.length / perRow)));
    list.setScale(scale);
    list.fill(all, (cell, one, index) => draw(cell, one, index < shown));
    list.scrollPane?.scrollTop();
    const begin = () => {
      for (const [index, one] of all.entries())
        this.scheduleOnce(() => {
          shown = Math.max(shown, index + 1);
          const cell = list.getItem(index);
          if (cell) lightUp(cell, one);
          if (cell && one.isRare) this.flash(cell, one);
          if (index === Math.min(all.length - 1, LOOP_CELL)) this.loopStep();
        }, one.at);
    };
    // The cells of the first result are built, unseen, while the window comes in.
    if (list.isAsyncInitComplete) begin();
    else list.asyncInitComplete = begin;
  }

  private flash(cell: Cell, { quality }: Appearance) {
    if (!ModelManager.SettingModel.data.blink) return;
    const { flash } = this.panel.ui;
    const { x, y } = this.panel.globalToLocal(cell.ui.effectLoaderUp.localToGlobal());
    flash.setPosition(x, y);
    flash.ui.light.color = DynamicConfigData.t_Color[quality].color;
    flash.play("burst");
    this.panel.play("t0");
    SDKUtil.playShakeToPhone("heavy");
  }

  // Summoning on and on

  private startLoop() {
    const { SummonModel, PrivilegeModel } = ModelManager;
    if (PrivilegeModel.hadPrivilege(PrivilegeAddType.AutoSummon)) {
      SummonModel.buy(
        this._args.type,
        SummonTimesNeed.Two,
        this.whileOpen(() => this.setAuto(true)),
      );
      return;
    }
    RollTips.show(DynamicConfigData.Desc.summon_str3);
    ModuleUtil.openModule(ModuleId.Privilege_Forever.id);
  }

  setAuto(isAuto: boolean) {
    this.isAuto = isAuto;
    this.unschedule(this.summonAgain);
    // The result on show may still be appearing; it must not ask for a batch besides the one that is on its way.
    this.awaitsResult = isAuto;
    this.panel.ui.txt_time.text = "";
    this.showPrices();
  }

  /** Money is spent only where the player has silenced its question for the day. */
  private loopStep() {
    if (!this.isAuto || this.awaitsResult) return;
    if (!ModelManager.SummonModel.checkItemEnouth(this.loopPrice, this._args.type))
      return this.setAuto(false);
    this.panel.ui.txt_time.text = "1";
    this.scheduleOnce(this.summonAgain, LOOP_WAIT);
  }

  private readonly summonAgain = () => {
    const { SummonModel, PlayerModel } = ModelManager;
    const { type } = this._args;
    const cost = this.loopPrice;
    this.panel.ui.txt_time.text = "0";
    if (SummonModel.checkItemEnouth(cost, type) && PlayerModel.isCostEnough(cost.costList))
      SummonModel.doSummon(type, SummonTimesType.Two);
    else this.setAuto(false);
  };

  private get loopPrice() {
    return ModelManager.SummonModel.getCostList(this._args.type, SummonTimesNeed.Two);
  }

  private showPrices() {
    const { SummonModel } = ModelManager;
    const { type } = this._args;
    const { btn_summon1, btn_summon2, btn_auto, moneyItem1, moneyItem2 } = this.panel.ui;
    SummonModel.updateBtnCost(btn_summon1, type, SummonTimesNeed.One);
    SummonModel.updateBtnCost(btn_summon2, type, SummonTimesNeed.Two);
    btn_auto.text = btn_summon2.text;
    const { list, isShowTwo } = SummonModel.getTypeCostInfo(type, SummonTimesNeed.Two);
    for (const [place, line] of list.entries())
      BindManager.bindMoneyItem(place ? moneyItem2 : moneyItem1).setData(line.code, line.type);
    this.panel.turn({
      typeCtrl: this.isAuto ? "automatic" : "manual",
      costItemCtr: this.isAuto && isShowTwo ? "two" : "one",
    });
  }
}

function draw(cell: Cell, { line, quality, isFirst }: Appearance, isShown: boolean) {
  const item = BindManager.bindItemCell(cell.ui.itemCell);
  item.setColorEffectShow(false);
  item.setLine(line);
  item.setNoAmount(line.amount === 1);
  cell.ui.txt_name.text = ItemConfiger.getItemNameByCode(line.code);
  cell.visible = isShown;
  cell.ui.effectLoaderUp.visible = false;
  cell.turn({
    colorCtrl: quality >= SHINING ? "shining" : "plain",
    first: isFirst ? "yes" : "no",
    stars: DynamicConfigData.t_GodEquip[line.code]?.stars ?? 0,
  });
  if (quality >= SHINING) playEffect(cell.ui.effectLoaderDown, FRAMES, `k${quality - 1}`, true);
}

function lightUp(cell: Cell, { quality, isRare }: Appearance) {
  cell.visible = true;
  cell.play(isRare ? "rare" : "t0");
  flashQuality(cell.ui.effectLoaderUp, quality);
}
