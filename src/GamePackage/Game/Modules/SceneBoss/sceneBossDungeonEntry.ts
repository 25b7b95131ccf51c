/*
 * Draws the boss badge on the dungeon page: the figure of one boss, its name and the time until it
 * wakes. Showing the page picks a valley and requests its times from the model. Every second, and
 * whenever `refreshRebornTimes` is sent, the badge chooses its boss again from the model's current
 * data, so it keeps no times of its own. The exported entry binds the badge to its row and opens
 * the module.
 */
import { Dispatcher } from "#core";
import {
  BindManager,
  binderOf,
  DAY,
  DynamicConfigData,
  HOUR,
  MINUTE,
  ModelManager,
  ModuleId,
  ModuleUtil,
  serverTime,
} from "#game";
import type { CopyEntry } from "../Copy/Page/copyEntries";
import { bossName, bossRow, rebornText, showBoss } from "./bossDisplay";
import { SceneType } from "./SceneBossMainModel";

const SIZE = 0.2;
/** Height of the row above the boss's feet. */
const ROOM = 160;
/** The main bosses sleep until this time of the day. */
const MORNING = 8 * HOUR;

/**
 * Of the sleeping bosses that the player follows, the one that wakes next. If there are none, the next one to wake in
 * the furthest unlocked valley; if all are awake there, its main boss.
 */
export class MainUICopySceneBossItem extends binderOf("MainUI/SceneBossBadge") {
  private readonly model = ModelManager.SceneBossMainModel;
  private sceneId = 0;
  private requestedAt = 0;
  /**
   * The boss whose figure was last requested, or 0 before the first. It keeps the redraw of every
   * second from loading the same figure again.
   */
  private shown = 0;

  override _initOnce() {
    Dispatcher.addEventListener("refreshRebornTimes", this.draw, this);
    this.schedule(this.draw, 1);
  }

  /** Another valley may have opened since the page was last shown. */
  override _initUI() {
    const levels = this.model.getSceneLevelCfgs(SceneType.Cross);
    const open = levels.filter((level) => !ModuleUtil.getConditionTip(level)[0]);
    // The last open valley, or the first one if all are still locked. Without any valley this is
    // 0, and nothing is requested.
    const sceneId = (open.at(-1) ?? levels[0])?.id ?? 0;
    const now = serverTime();
    // The same valley is not requested twice within a minute, but a newly opened one is requested
    // at once.
    if (!sceneId || (sceneId === this.sceneId && now - this.requestedAt < MINUTE)) return;
    this.sceneId = sceneId;
    this.requestedAt = now;
    this.model.reqGetRebornTimes(sceneId);
  }

  private readonly draw = () => {
    const { bossIndex, left } = this.next();
    // Index 0 stands for no boss, and the badge is left as it is.
    if (!bossIndex) return;
    const row = bossRow(bossIndex);
    if (this.shown !== bossIndex)
      showBoss(this.ui.bossIcon, row, -SIZE)?.setLoadCompleteCallBack((figure) => {
        const { height } = figure.skeleton.getBounds();
        // The height is only known once the figure has loaded. With a row scale of 100 the usual
        // scale is 0.2: a skeleton 500 high keeps it, as 160 / 500 is 0.32, while one 1000 high is
        // reduced to 0.16. The negative x scale keeps the boss facing left.
        const scale = Math.min((SIZE * row.scale) / 100, ROOM / height);
        figure.setScale(-scale, scale);
      });
    this.shown = bossIndex;
    const isOpen = ModuleUtil.isOpen(ModuleId.SceneBoss.id);
    const texts = isOpen ? [bossName(row), this.timeText(bossIndex, left)] : [];
    this.ui.lblReborn.text = texts.filter(Boolean).join("\n");
  };

  private timeText(bossId: number, resurrectionTime: number) {
    if (resurrectionTime <= 0) return "";
    const { ServerTimeModel } = ModelManager;
    // The time of day at which the boss wakes, wrapped at midnight. At 22:00 with ten hours left,
    // 79200 + 36000 is 115200, which leaves 28800 after a day is taken off. That is 8:00, so the
    // fixed text replaces the countdown.
    const wakes = (ServerTimeModel.getTodaySeconds() + resurrectionTime) % DAY;
    if (Math.abs(wakes - MORNING) < MINUTE) return DynamicConfigData.Desc.SceneBoss_Desc21;
    return rebornText({ bossId, resurrectionTime, concern: false });
  }

  private next() {
    const now = serverTime();
    // Followed bosses come with the moment at which they wake, so `now` is subtracted and moments
    // already past are dropped. The `resurrectionTime` used below is already the time left.
    const followed = [...this.model.followInfos.values()]
      .flatMap((bosses) => [...bosses].map(([bossIndex, time]) => ({ bossIndex, left: time - now })))
      .filter(({ left }) => left > 0);
    const here = DynamicConfigData.t_SceneBossConfig[this.sceneId]?.bossList ?? [];
    const others = here.map((bossIndex) => ({
      bossIndex,
      left: this.model.getBossStatus(this.sceneId, bossIndex).resurrectionTime,
    }));
    const waiting = (followed.length > 0 ? followed : others.filter(({ left }) => left > 0)).sort(
      (a, b) => a.left - b.left,
    );
    // With nobody asleep, the first boss of the valley is taken, and its time of 0 or less leaves
    // just the name. A valley without bosses ends in index 0, which `draw` skips.
    return waiting[0] ?? others[0] ?? { bossIndex: 0, left: 0 };
  }
}

export const sceneBossDungeonEntry: CopyEntry = {
  draw(row) {
    row.setPages({ typeCtrl: "sceneBoss" });
    BindManager.addBind(MainUICopySceneBossItem, row.ui.boss);
  },
  enter: ({ moduleid }) => ModuleUtil.openModule(moduleid, true),
  isAlwaysOpen: true,
};
