/*
 * Shows the dungeons inside another screen, using a variant of the list with its own order,
 * unlocking modules and red dots. The list is redrawn by `_initUI` and, with a delay, through the
 * event fields at the end of the class; the reset time is renewed every second.
 */
import { binderOf, CopyType, DynamicConfigData, GlobalUtil, RedManager } from "#game";
import { moduleOfCopy } from "../CopyModel";
import { resetText } from "../dungeonWindowParts";
import { CopyList } from "./CopyList";
import type { CopyConst, CopyRow } from "./copyEntries";

declare global {
  interface Binders {
    MainUICopy: MainUICopy;
  }
}

/** By id as text, so 10 comes before 2. */
class WholeList extends CopyList {
  /**
   * Unlike the base list, this one keeps `BossReward` and doesn't move locked dungeons to the end.
   */
  protected override copies() {
    const sortKey = ({ id }: CopyConst) => (id === CopyType.BossReward ? "" : `${id}`);
    return Object.values(DynamicConfigData.t_CopyConst).sort((a, b) => sortKey(a).localeCompare(sortKey(b)));
  }

  /**
   * The module from `moduleOfCopy` takes precedence; the table's `moduleid` is the fallback.
   */
  protected override unlockModuleOf(copy: CopyConst) {
    return moduleOfCopy(copy.id) ?? super.unlockModuleOf(copy);
  }

  protected override registerRedDot({ ui }: CopyRow, { id }: CopyConst) {
    RedManager.register(`AD_COPY_${id}`, ui.btn_video.ui.img_red);
  }
}

/** The list of dungeons as a part of another screen. No screen contains it now. */
export class MainUICopy extends binderOf("MainUI/MainUICopy") {
  override _initOnce() {
    this.ui.list_copy.setArrow({ bottomArrowp: this.ui.more });
    this.schedule(() => this.updateCoundDown(), 1);
  }

  override _initUI() {
    this._refreshList();
    this.updateCoundDown();
  }

  _refreshList() {
    new WholeList(this.ui.list_copy).draw();
  }

  updateCoundDown() {
    this.ui.txt_resetTime.text = resetText();
  }

  refreshList() {
    // The key contains `uuid`, so that two instances of this part don't share one delayed call.
    GlobalUtil.delayCallOnce(
      `MainUICopy_refreshList${this.uuid}`,
      this.whileOpen(() => this._refreshList()),
    );
  }

  /**
   * These fields hold the method unbound, so they must be called on the instance, or `this.uuid`
   * fails.
   */
  readonly module_open = this.refreshList;
  readonly ModuleOpen_CheckFinish = this.refreshList;
  readonly copy_copyInfoChange = this.refreshList;
  readonly pack_item_change = this.refreshList;
}
