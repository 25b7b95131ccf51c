/*
 * Draws the list of dungeons: it sorts the table's rows, works out which are locked, and lets the
 * entry in `copyEntries`, or else `levelCopy`, fill in what differs between them. `draw` also
 * leaves `next` and `isAllLocked` behind for the owning screen, so these are read after it.
 * Subclasses can change the choice of dungeons, the module that unlocks them and the red dot.
 */
import { CopyType, DynamicConfigData, ModelManager, ModuleUtil, RedManager, RollTips } from "#game";
import type { ListOf } from "#uikit";
import { showPrize, showTickets, videosText } from "../dungeonWindowParts";
import { type CopyConst, type CopyRow, copyEntries, levelCopy } from "./copyEntries";

export class CopyList {
  /** The locked dungeon that is nearest to unlocking. */
  next?: CopyConst;
  isAllLocked = false;

  constructor(private readonly list: ListOf<"MainUI/CopyRow">) {}

  draw() {
    const copies = this.copies();
    const locked = copies.filter((copy) => this.missingFor(copy));
    this.isAllLocked = locked.length === copies.length;
    // The most advanced comes first; the result is undefined if nothing is locked. It is set
    // before the rows are filled, because `drawLock` compares each dungeon with it.
    this.next = locked.sort((a, b) => this.progressOf(b) - this.progressOf(a))[0];
    this.list.fill(copies, (row, copy) => this.drawRow(row, copy));
  }

  placeOf(copy: CopyType) {
    return this.copies().findIndex(({ id }) => id === copy);
  }

  protected copies() {
    // Group 0 is the scene boss dungeon, 1 the open ones and those without a module, 2 the locked
    // ones. `sort` only decides within a group, so an open dungeon with `sort` 9 stands before a
    // locked one with `sort` 1.
    const group = ({ id, moduleid }: CopyConst) =>
      id === CopyType.SceneBossCopy ? 0 : !moduleid || ModuleUtil.isOpen(moduleid) ? 1 : 2;
    return Object.values(DynamicConfigData.t_CopyConst)
      .filter(({ id }) => id !== CopyType.BossReward)
      .sort((a, b) => group(a) - group(b) || a.sort - b.sort);
  }

  protected unlockModuleOf({ moduleid }: CopyConst): number | undefined {
    return moduleid;
  }

  protected registerRedDot({ ui }: CopyRow, { id }: CopyConst) {
    RedManager.register(`M_COPY_${id}`, ui.btn_enter.ui.img_red);
  }

  private drawRow(row: CopyRow, copy: CopyConst) {
    const { ui } = row;
    const { id, name, desc } = copy;
    const entry = copyEntries[id] ?? levelCopy;
    ui.loader_bg.url = `UI/Copy/copyListBg_${id}.png`;
    ui.loader_flag.url = `UI/Copy/copyFlag_${id}.png`;
    ui.txt_name.text = name;
    showPrize(ui.loader_type, copy.cointype);
    entry.draw(row, copy);
    this.drawTickets(row, copy, entry.isAlwaysOpen);
    this.drawLock(row, copy);
    this.registerRedDot(row, copy);
    ui.btn_enter.addClickListener(() => entry.enter(copy));
    // Entries without `watch`, such as those from `entryOfModule`, ignore the tap.
    ui.btn_video.addClickListener(() => entry.watch?.(copy));
    ui.btn_hint.addClickListener(() => RollTips.showHelp(name, desc));
  }

  private drawTickets(row: CopyRow, { id, itemId }: CopyConst, isAlwaysOpen = false) {
    const { CopyModel, PrivilegeModel } = ModelManager;
    const { btn_enter, btn_video } = row.ui;
    const admission = CopyModel.admission(id);
    // For entries that stay open, "spent" becomes "tickets". Other values of `admission` are used
    // directly as page names, so the two sets of names must match.
    row.setPages({ timesCtrl: admission === "spent" && isAlwaysOpen ? "tickets" : admission });
    PrivilegeModel.setIconAd(btn_video);
    btn_video.ui.txt_num.text = videosText(id);
    btn_enter.setPages({ tickets: itemId > 0 ? "some" : "none" });
    if (itemId) showTickets(btn_enter.ui.moneyItem, itemId, CopyModel.dailyTicketCount(id));
  }

  /**
   * A falsy result means unlocked, which includes dungeons without an unlocking module.
   */
  private missingFor(copy: CopyConst) {
    const unlockModule = this.unlockModuleOf(copy);
    return unlockModule ? ModuleUtil.getModuleOpenTips(unlockModule) : null;
  }

  private progressOf(copy: CopyConst) {
    return ModuleUtil.unlockProgress(this.unlockModuleOf(copy) ?? 0);
  }

  private drawLock(row: CopyRow, copy: CopyConst) {
    const missing = this.missingFor(copy);
    row.setPages({ lockCtrl: missing ? "locked" : "open", goal: copy === this.next ? "next" : "far" });
    if (!missing) return;
    // Only a text that says that the feature can't be unlocked yet is already a complete sentence.
    const [, never] = ModuleUtil.getConditionTip(DynamicConfigData.t_module[this.unlockModuleOf(copy) ?? 0]);
    row.ui.txt_lock.text = never ? missing : missing + DynamicConfigData.Desc.copy_openTips;
    row.ui.toGoal.max = 1;
    row.ui.toGoal.value = this.progressOf(copy);
  }
}
