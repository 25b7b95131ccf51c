/*
 * Keeps the content configured for a festival and falls back to a default where a field is left
 * out. reSetData reads the content: it runs when the activity's data is initialised, when getData
 * is asked to read anew, and before the login popup is described. The same step links the
 * festival's red dot to those of its tabs. The getters for icon, background and tabs see only what
 * was last stored, so before the first read they return their defaults.
 */
import {
  type ActivityEntry,
  ActivityType,
  BaseActModel,
  type EventTab,
  openRelatedActivity,
  RedManager,
  redKeysOfTabs,
  showEventTabs,
} from "#game";

declare global {
  interface Models {
    ActFestivalModel: ActFestivalModel;
  }
}

interface Content {
  iconSrc?: string;
  iconName?: string;
  activeBg?: string;
  loginPic?: string;
  tabList1?: EventTab[];
  tabList2?: EventTab[];
}

/** A festival combines activities that run at the same time, such as games, tasks, packs and a shop. */
export class ActFestivalModel extends BaseActModel {
  private data?: Content;

  override getActList() {
    return [ActivityType.FestivalAct1, ActivityType.FestivalAct2, ActivityType.FestivalAct3];
  }

  override getActModuleIdList() {
    return [127, 128, 156];
  }

  override _initData(entry: ActivityEntry) {
    super._initData(entry);
    this.reSetData();
  }

  reSetData() {
    this.data = this.getShowContent() as Content | undefined;
    this.addRedMap();
  }

  getData(isAnew = false) {
    if (isAnew) this.reSetData();
    return this.data;
  }

  /**
   * Does nothing while the festival has no red key or both tab lists are empty. It runs after the
   * content is stored, because the lists are taken from it.
   */
  private addRedMap() {
    const red = this.getRedName();
    const tabs = [...this.getTabList1(), ...this.getTabList2()];
    if (red && tabs.length > 0) RedManager.addMap(red, redKeysOfTabs(tabs));
  }

  /** @published */
  getIcon() {
    return this.data?.iconSrc ?? "";
  }

  /** @published */
  getName() {
    return this.data?.iconName ?? this.getTitle();
  }

  getTitle() {
    const activity = this.activityType && this.getActityByType(this.activityType);
    return activity ? (activity.name ?? "") : "";
  }

  getBg() {
    return this.data?.activeBg ?? "ActFestival_bg3";
  }

  getloginPic() {
    return this.data?.loginPic ?? "ActFestival_greeting1";
  }

  /** Packs, and a shop or login rewards. */
  getTabList1() {
    return this.data?.tabList1 ?? [];
  }

  /** Games, tasks, and the pass if there is one. The most important game comes first. */
  getTabList2() {
    return this.data?.tabList2 ?? [];
  }

  /**
   * An empty name gives an empty string, not a path without a file.
   */
  getPath(name = "", extension = "png") {
    return name && `UI/ActFestival/${name}.${extension}`;
  }

  getUiPath(name = "", type = this.activityType) {
    const festival = type === ActivityType.FestivalAct3 ? "ActThreeFestival" : "ActFestival";
    return name && `ui://${festival}/${name}`;
  }

  openActivity(type: ActivityType) {
    openRelatedActivity(type);
  }

  refreshBtns(buttons: Parameters<typeof showEventTabs>[0], tabs: readonly EventTab[]) {
    showEventTabs(buttons, tabs, { open: (type) => this.openActivity(type) });
  }

  override getLoginInfo() {
    return this.loginPopup(() => {
      // Must come before getloginPic, which reads the stored content.
      this.reSetData();
      return { title: this.getTitle(), bg: `Bg/${this.getloginPic()}.png`, actTypeIndex: 0 };
    });
  }
}
