import { ViewManager } from "#core";
import { CopyType, MathUtil, ModelManager, ModuleUtil } from "#game";
import type { Part } from "#uikit";

export type CopyRow = Part<"MainUI/CopyRow">;
export type CopyConst = Tables["t_CopyConst"];

/** A dungeon's row on the dungeon page, and what its buttons open. */
export interface CopyEntry {
  draw(row: CopyRow, copy: CopyConst): void;
  enter(copy: CopyConst): void;
  watch?(copy: CopyConst): void;
  /** The button to enter stays when no tickets and videos are left. */
  isAlwaysOpen?: boolean;
}

export const levelCopy: CopyEntry = {
  draw(row, { id }) {
    row.setPages({ typeCtrl: "level" });
    row.ui.txt_lv.text = `${ModelManager.CopyModel.getNextLevel(id)}`;
  },
  enter({ id }) {
    if (ModelManager.CopyModel.requireTicket(id)) ViewManager.open("CopyEnterView", { id });
  },
  watch({ id }) {
    const buyFun = () => ModelManager.CopyModel.earnTicket(id);
    if (ModelManager.GiftModel.hasBuyIngoreAdGift()) buyFun();
    else if (!ModelManager.PrivilegeModel.tryOpenBuyView())
      ViewManager.open("CopyConsumeVideoView", { copyId: id, buyFun });
  },
};

const trial: CopyEntry = {
  draw(row, { id }) {
    row.setPages({ typeCtrl: "record" });
    row.ui.txt_lv.text = MathUtil.toShortBigStr(ModelManager.CopyModel.getCopyMaxDemanad(id));
  },
  enter({ id }) {
    if (ModelManager.CopyModel.requireTicket(id)) ViewManager.open("CopyTrialEnterView", { id });
  },
  watch: ({ id }) => ViewManager.open("CopyTrialEnterView", { id }),
};

/** For a feature with windows of its own. */
export const entryOfModule = (best: () => number | string): CopyEntry => ({
  draw(row) {
    row.setPages({ typeCtrl: "best" });
    row.ui.txt_lv.text = `${best()}`;
  },
  enter: ({ moduleid }) => ModuleUtil.openModule(moduleid, true),
  isAlwaysOpen: true,
});

/** By id. Dungeons without an entry use `levelCopy`. A feature that adds a row to `t_CopyConst` adds its entry here. */
export const copyEntries: Partial<Record<number, CopyEntry>> = { [CopyType.Copy4]: trial };
