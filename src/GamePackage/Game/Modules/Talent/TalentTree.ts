/*
 * Shows one of a model's two talent trees, with the chosen talent in a panel and buttons to raise
 * it or reset the tree. `setData` has to come first, since everything else reads the model.
 * Selecting a tab sets `tree` and `floors`, then chooses a talent, which sets `chosen` and draws
 * the page. Levels are never changed here: requests go through the model, and its change event
 * leads to the next drawing.
 */
import { StringUtil } from "#core";
import {
  Alert,
  AttrbuteConfiger,
  BindManager,
  binderOf,
  DynamicConfigData,
  GameResType,
  ItemConfiger,
  ModelManager,
  playEffect,
  RedManager,
  RollTips,
} from "#game";
import type { Part } from "#uikit";
import { type Talent, type TalentBaseModel, TREES, type Tree } from "./TalentBaseModel";

declare global {
  interface Binders {
    TalentTree: TalentTree;
  }
}

/** x positions of the talents on floors with one, two and three of them. */
const PLACES = [[264], [180, 342], [104, 264, 421]];
/**
 * Both the scroll position and the connecting lines are calculated from this, so it has to match
 * the height of a row in the list.
 */
const FLOOR_HEIGHT = 149;

export class TalentTree extends binderOf("Talent/TalentTree") {
  private tree: Tree = 1;
  /** The highest first, because the tree grows upwards. */
  private floors: Talent[][] = [];
  /**
   * Id of the talent in the panel; 0 until `setData` selects the first tree.
   */
  private chosen = 0;
  declare private model: TalentBaseModel;
  private scenes: Record<Tree, string> = { 1: "", 2: "" };

  /** `model`: the player's talents or the guild's. `scenes`: background pictures. */
  setData(model: TalentBaseModel, help: string, scenes: Record<Tree, string>) {
    const { btn_tab1, btn_tab2, btn_help, btnPanel } = this.ui;
    const { btn_upgrade, btn_reset } = btnPanel.ui;
    this.model = model;
    this.scenes = scenes;
    for (const tree of TREES) {
      const tab = tree === 1 ? btn_tab1 : btn_tab2;
      tab.addClickListener(() => this.selectTree(tree));
      RedManager.register(model.treeKey(tree), tab.ui.img_red);
    }
    btn_help.addClickListener(() => RollTips.showTips(help, btn_help));
    btn_upgrade.addClickListener(() => this.levelUp());
    btn_reset.addClickListener(() => this.askReset());
    BindManager.bindCostButton(btn_reset).setData(model.resetCost[0]);
    // Needs `model` and `scenes`, so it can't move above their assignment.
    this.selectTree(1);
    this.drawTabs();
    return this;
  }

  /**
   * Sent by the player's model. The guild's talents have their own event below, because this class
   * serves both.
   */
  talent_change() {
    this.draw();
  }

  guildScience_change() {
    this.draw();
  }

  private draw() {
    this.ui.list_talent.fill(this.floors, (row, talents, index) => this.drawFloor(row, talents, index));
    this.drawChosen();
  }

  drawTabs() {
    // Only the second tab can be locked.
    const isOpen = this.model.isOpen(2);
    this.ui.btn_tab2.touchable = isOpen;
    this.ui.btn_tab2.setPages({ unlockCtrl: isOpen ? "open" : "locked" });
  }

  private selectTree(tree: Tree) {
    const { btn_tab1, btn_tab2, frame1, moneyItem } = this.ui;
    this.tree = tree;
    // `toReversed` makes a copy, so index 0 is the top floor here while the model's order stays as
    // it is.
    this.floors = this.model.floorsOf(tree).toReversed();
    this.setPages({ typeCtrl: tree - 1 });
    frame1.ui.scene.url = this.scenes[tree];
    btn_tab1.setPages({ chosen: tree === 1 ? "yes" : "no" });
    btn_tab2.setPages({ chosen: tree === 2 ? "yes" : "no" });
    BindManager.bindMoneyItem(moneyItem).setData(this.model.treeSettings[tree].money, GameResType.Money);
    this.chooseNext();
  }

  /** Scrolls so that the floor below the talent is visible too. */
  private chooseNext() {
    // Back to the lowest floor first: the next talent is the lowest one that isn't full. If all
    // are full, it is the first talent of the lowest floor.
    const talents = this.floors.toReversed().flat();
    const next = talents.find(({ talentId }) => !this.model.getIsFullById(talentId)) ?? talents[0];
    const { list_talent } = this.ui;
    const row = this.floors.findIndex((floor) => floor.includes(next));
    this.choose(next.talentId);
    // Puts the lower edge of the row below the talent at the bottom of the list. For row 3 in a
    // list 600 high, that is 5 * 149 - 600 = 145.
    list_talent.scrollPane?.setPosY((row + 2) * FLOOR_HEIGHT - list_talent.height);
  }

  private choose(id: number) {
    this.chosen = id;
    this.draw();
  }

  private drawFloor(row: Part<"Talent/TalentFloor">, talents: Talent[], index: number) {
    // Floors are stored from top to bottom, so the next index is the floor below. The lowest floor
    // gets an empty list, and so no lines.
    const below = this.floors[index + 1] ?? [];
    const items = [row.ui.item_1, row.ui.item_2, row.ui.item_3];
    row.setPages({ numCtrl: talents.length - 1 });
    // The first talent's `meridian` labels the whole floor.
    row.ui.plate.text = this.model.getAttrConfigById(talents[0].talentId).meridian;
    talents.forEach((talent, place) => {
      const { talentId: id } = talent;
      const item = items[place];
      this.drawItem(item, id, index === 0);
      item.setPages({ selectedCtrl: id === this.chosen ? "yes" : "no" });
      item.addClickListener(() => this.choose(id));
      RedManager.register(this.model.talentKey(talent), item.ui.img_red);
      [item.ui.line1, item.ui.line2, item.ui.line3].forEach((line, to) => {
        // A line stands for a requirement: it is visible if the talent at that place below is in
        // this talent's `lock` list.
        line.visible = talent.lock.includes(below[to]?.talentId);
        if (!line.visible) return;
        // Positive if the talent below is farther right. From a single talent (264) to the right
        // one of two (342) it is 78, which gives a length of about 168 and a rotation of about -28
        // degrees.
        const across = PLACES[below.length - 1][to] - PLACES[talents.length - 1][place];
        line.height = Math.hypot(across, FLOOR_HEIGHT);
        // At rotation 0 the line points downwards.
        line.rotation = -(Math.atan2(across, FLOOR_HEIGHT) * 180) / Math.PI;
        // The line is active once the talent below is full, which is when its part of the lock is
        // lifted.
        line.setPages({ activeCtrl: this.model.getIsFullById(below[to].talentId) ? "yes" : "no" });
      });
    });
  }

  private drawItem(item: Part<"Talent/TalentItem">, id: number, isTop = false) {
    const { model } = this;
    const { initialAtt, levelMax } = model.getAttrConfigById(id);
    const level = model.getTalentLevelById(id);
    item.ui.loader_type.url = ItemConfiger.getEffectIconByCode(initialAtt[0].id);
    // The top floor shows only the level, the others for example `3/5`.
    item.ui.txt_num.text = isTop ? String(level) : `${level}/${levelMax}`;
    item.setPages({
      floorCtrl: isTop ? "top" : "below",
      stateCtrl: model.getIsFullById(id) ? "full" : model.getIsUnlockedById(id) ? "open" : "locked",
    });
  }

  private drawChosen() {
    const { model, chosen: id } = this;
    const { showItemPanel: panel, btnPanel } = this.ui;
    const level = model.getTalentLevelById(id);
    const effectAt = (at: number) => {
      const { id: attribute, value } = model.getLevelEffect(id, at);
      const name = AttrbuteConfiger.getAttrName(attribute);
      const amount = AttrbuteConfiger.getAttrShowStr(attribute, value);
      return StringUtil.format(DynamicConfigData.Desc.talent_attrAdd, name, amount);
    };
    // A talent that is full at level 1 has just one level. It gets neither the seal nor the `full`
    // page.
    const isFull = model.getIsFullById(id) && level !== 1;
    BindManager.bindCompletionSeal(panel.ui.seal).setData(isFull, id);
    if (isFull) panel.setPages({ stateCtrl: "full" });
    else if (!model.getIsUnlockedById(id)) panel.setPages({ stateCtrl: "locked" });
    else panel.setPages({ stateCtrl: level === 0 ? "untouched" : "begun" });
    panel.ui.txt_meridian.text = model.getAttrConfigById(id).meridian;
    panel.ui.txt_effect1.text = effectAt(level);
    // At the highest level both texts are equal, because `getLevelEffect` cuts off levels beyond
    // it.
    panel.ui.txt_effect2.text = effectAt(level + 1);
    this.drawItem(panel.ui.showItem, id);
    // `rest` covers both a locked talent and a full one. Lack of money doesn't matter here;
    // `levelUp` checks that.
    btnPanel.setPages({ btnCtrl: model.canRise(id) ? "raise" : "rest" });
    BindManager.bindCostButton(btnPanel.ui.btn_upgrade).setData(model.getAttrConfigById(id).cost[0]);
  }

  /**
   * Remembers the talent at the time of the tap, because the choice may change before the reply
   * arrives.
   */
  private levelUp() {
    const { model, chosen: id } = this;
    if (!ModelManager.PlayerModel.isCostEnough(model.getAttrConfigById(id).cost)) return;
    const celebrate = this.whileOpen(() => {
      // The panel shows another talent by now, so the effect would celebrate the wrong one. The
      // raise itself is already stored.
      if (this.chosen !== id) return;
      const panel = this.ui.showItemPanel;
      playEffect(panel.ui.effect, "Spine/UI/jingmai_texiao", "animation2");
      panel.play("raised");
      // In the guild's tree the player chooses the next talent, or quick taps would pay for one that they don't want.
      if (model === ModelManager.TalentModel && model.getIsFullById(id)) this.chooseNext();
    });
    model.reqLevelUp(id, celebrate);
  }

  private askReset() {
    const { model, tree } = this;
    const { common_tips, talent_reset, talent_noActive } = DynamicConfigData.Desc;
    if (!ModelManager.PlayerModel.isCostEnough(model.resetCost)) return;
    // If the player has changed tabs in the meantime, the reply must not take them back to the
    // reset tree.
    const redraw = this.whileOpen(() => this.tree === tree && this.selectTree(tree));
    const onYes = () => {
      // Checked before the request, so confirming a reset of an untouched tree costs nothing.
      if (model.isNoActive(tree)) return RollTips.show(talent_noActive);
      model.reqReset(tree, redraw);
    };
    Alert.show({ title: common_tips, text: talent_reset, type: "yes_no", onYes });
  }
}
