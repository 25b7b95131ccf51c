/*
 * Draws the board from the model and turns taps into requests to it. `_initOnce` sorts the rows
 * and binds the buttons, so it must run before `refresh`, which redraws slots, list and buttons. A
 * tap on a list entry's `add` button goes to `toggle`, which removes a worn entry, fills a free
 * slot or, if there is none, calls `select`. The entry then waits in `picked` until `tapSlot`
 * places it or the choice is cancelled.
 */
import { StringUtil, ViewManager } from "#core";
import type { Part, UIEvent } from "#uikit";
import { escapeMarkup } from "#uikit";
import { DynamicConfigData } from "../../Configs/DynamicConfigData";
import { AttrbuteConfiger } from "../ConfigReaders/AttrbuteConfiger";
import { BindManager } from "../FMVC/Core/BindManager";
import { binderOf } from "../FMVC/Core/viewBaseClasses";
import { planName } from "../Types/SquadRecord";
import { RollTips } from "../UI/RollTips";
import { PlanComponent } from "./PlanComponent";
import { type RosterRow, SLOT_POSITIONS } from "./SkillOrPetModel";
import {
  explainSlot,
  type RosterArgs,
  sharePlan,
  showFragment,
  showFragmentBar,
  slotState,
} from "./skillAndPetPageParts";

const levelText = (level: number) => StringUtil.format(DynamicConfigData.Desc.roster_level, level);

/**
 * The five slots of the current loadout, and below them a list of all skills or pets. Bind it once. Its page calls
 * `refresh` when slots, levels or fragments have changed.
 */
export class SkillOrPetBoard extends binderOf("UIPublic/RosterBoard") {
  declare _args: RosterArgs;
  /**
   * Ordered by `sort`. The indices given to `select` and `showListed` refer to this order.
   */
  rows: RosterRow[] = [];
  private plans?: PlanComponent;
  /** To be equipped while no slot is free. A tap on a slot chooses what it replaces. */
  private picked?: RosterRow;
  /** By slot. Used to animate newly equipped ones. */
  private shownIds?: (number | undefined)[];

  override _initOnce() {
    const { ui, _args: screen } = this;
    this.rows = Object.values(screen.model.rows).sort((a, b) => a.sort - b.sort);
    this.plans = BindManager.addBind(PlanComponent, ui.panel_plan, screen);
    // Set before the first fill, which creates the slots from it.
    if (screen.slots) ui.list_equip.defaultItem = screen.slots.item;
    ui.btn_changePlan.addSingleTapListener(() => this.showPlans(!ui.panel_plan.visible));
    ui.btn_share.addClickListener(() => sharePlan(screen, screen.model.planId));
    ui.btn_preinstall.visible = screen.setDelays !== undefined;
    ui.btn_preinstall.addClickListener(() => screen.setDelays?.(screen.model.planId));
    ui.btn_help.addClickListener(() => RollTips.showHelp(DynamicConfigData.Desc.common_tips, screen.help));
    ui.clickArea.addClickListener(() => this.endSelection());
    // The list is filled row by row, so its fading lower edge is updated in every frame.
    ui.list_all.setArrow({ bottomArrowp: ui.more, interval: 0 });
    screen.raiseAll.button.addClickListener(() => this.raiseAll());
  }

  private get canRaiseAny() {
    const { model } = this._args;
    // `levelOf` returns 0 for one that isn't owned. It is checked as level 1 here, just as in
    // `showCell`.
    return this.rows.some((row) => model.canLevelUp(row, model.levelOf(row.id) || 1));
  }

  refresh() {
    const { ui } = this;
    const { model, bonus, raiseAll } = this._args;
    const gain = AttrbuteConfiger.getAttrShowStr(...bonus());
    ui.txt_effect.text = `${DynamicConfigData.Desc.skill_attr_desc}[color=#22683A]+${gain}[/color]`;
    ui.txt_owned.text = `${model.owned.length}/${this.rows.length}`;
    ui.btn_changePlan.text = escapeMarkup(planName(model.plan ?? { id: model.planId }));
    ui.list_equip.fill(SLOT_POSITIONS, (slot, pos) => this.showSlot(slot, pos));
    // Must follow the fill, because `showSlot` compares each slot with the ids of the previous
    // refresh.
    this.shownIds = SLOT_POSITIONS.map((pos) => model.slots[pos]?.id);
    ui.list_all.fill(this.rows, (cell, row, index) => this.showCell(cell, row, index));
    raiseAll.button.grayed = !this.canRaiseAny;
    if (ui.panel_plan.visible) this.plans?.refresh();
    // Even a kept choice is picked again, so that the slots just filled get their `replaced` page.
    this.pick(this._args.keepsChoice ? this.picked : undefined);
  }

  showPlans(isShown: boolean) {
    // `refresh` skips the panel while it is hidden, so its rows may be outdated when it opens.
    if (isShown) this.plans?.refresh();
    this.ui.panel_plan.visible = isShown;
  }

  /** Called when no slot is free. */
  select(index: number) {
    const row = this.rows[index];
    this.pick(row);
    showFragment(this.ui.pickedCell, row.itemId);
    this.ui.handAction.ui.pointers.fill(SLOT_POSITIONS, (pointer, pos) => {
      // Locked slots get no arrow, as `tapSlot` wouldn't place anything there.
      pointer.ui.arrow.visible = this._args.model.isSlotOpen(pos);
    });
  }

  endSelection() {
    this.pick(undefined);
  }

  /** Starts or ends the choice of a slot. Meanwhile the buttons that empty a slot are hidden. */
  private pick(row: RosterRow | undefined) {
    this.picked = row;
    this.setPages({ state: row ? "selecting" : "normal" });
    for (const slot of this.ui.list_equip.getRows()) slot.setPages({ replaced: row ? "yes" : "no" });
  }

  private raiseAll() {
    const { model, raiseAll } = this._args;
    // Checked on the tap too, since `refresh` only grays the button.
    if (!this.canRaiseAny) return RollTips.show(raiseAll.refusal);
    model.reqLevelUpBatch(
      this.whileOpen((raised) => {
        // If nothing was raised, the result window is left out, but the board is still redrawn.
        if (raised.length > 0) ViewManager.open(raiseAll.view, { model, raised });
        this.refresh();
      }),
    );
  }

  private showSlot(slot: Part<"UIPublic/RosterSlot">, pos: number) {
    const { model, slots } = this._args;
    const entry = model.slots[pos];
    slot.setPages({ stateCtrl: slotState(model, model.slots, pos) });
    // After the first tap the slot may have changed.
    slot.addSingleTapListener(() => this.tapSlot(pos));
    slot.ui.add.addSingleTapListener((event: UIEvent) => {
      // During a choice, the tap passes on to the slot itself, where `tapSlot` handles the
      // replacement. Otherwise it is stopped, so that emptying the slot doesn't also open the
      // details.
      if (this.picked) return;
      event.stopPropagation();
      model.place(0, pos);
    });
    const row = entry && model.rows[entry.id];
    const level = row ? levelText(model.levelOf(row.id) || 1) : "";
    // Also called for an empty slot, with `row` undefined and an empty `level`, so that the slot
    // can clear what it showed before.
    slots?.show(slot, pos, row, level);
    if (!row) return;
    if (!slots) {
      // `showFragment` hides the amount. It is turned on again because its text field shows the
      // level here.
      showFragment(slot.ui.itemCell, row.itemId).setNoAmount(false);
      slot.ui.itemCell.ui.txt_num.text = level;
    }
    // If slot 2 held id 7 at the last refresh and now holds 9, it plays the animation; if it still
    // holds 7, it doesn't. On the first refresh `shownIds` is undefined, so no slot plays it.
    if (this.shownIds && this.shownIds[pos] !== row.id) slot.play("placed");
  }

  private tapSlot(pos: number) {
    const { picked, _args: screen } = this;
    const { model } = screen;
    // An empty slot can only be used with a picked entry and if it is open. A tap on a locked slot
    // during a choice is explained, and the choice goes on.
    if (!model.slots[pos] && !(picked && model.isSlotOpen(pos))) return explainSlot(screen, pos);
    if (!picked) return screen.showWorn(pos);
    // Clears the field `picked`, but the local copy read above still has the id for `place`.
    this.endSelection();
    model.place(picked.id, pos);
  }

  private showCell(cell: Part<"UIPublic/RosterCell">, row: RosterRow, index: number) {
    const { model, showListed } = this._args;
    const { itemCell, pg_bar, upGrade, add } = cell.ui;
    const owned = model.levelOf(row.id);
    const level = owned || 1;
    const isWorn = model.positionOf(row.id) !== undefined;
    cell.setPages({ stateCtrl: isWorn ? "worn" : owned ? "owned" : "missing" });
    cell.ui.level.text = levelText(level);
    showFragment(itemCell, row.itemId);
    // `level` is at least 1 here, so the bar shows progress towards the second level even for one
    // that isn't owned.
    showFragmentBar(pg_bar, model, row, level);
    upGrade.visible = model.canLevelUp(row, level);
    add.setPages({ worn: isWorn ? "yes" : "no" });
    add.addSingleTapListener((event: UIEvent) => {
      // Keeps the tap from reaching the cell, which would open the details.
      event.stopPropagation();
      this.toggle(row, index);
    });
    cell.addClickListener(() => showListed(index));
  }

  private toggle({ id }: RosterRow, index: number) {
    const { model } = this._args;
    // `positionOf` knows only confirmed changes. Without this check, a second quick tap would
    // repeat the request.
    if (model.isMoving(id)) return;
    const worn = model.positionOf(id);
    // Compared with undefined because position 0 is a valid slot.
    if (worn !== undefined) model.place(0, worn);
    else if (model.freePosition >= 0) model.place(id, model.freePosition);
    else this.select(index);
  }
}
