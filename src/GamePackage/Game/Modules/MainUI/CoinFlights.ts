/*
 * Makes stamina and gold icons fly when the player's amount has grown. `animateGain` compares each
 * changed currency with the amount it saw last and schedules a flight, and `fly` chooses where it
 * starts. Flights still waiting are kept in `pending`, which lets `cancel` stop them and lets the
 * last one clear the shared monster position.
 */
import { type ScheduleHandle, Scheduler, ViewManager } from "#core";
import { IconFlyUtil, MathUtil, ModelManager, ModuleId, MoneyType, UpdateCode } from "#game";
import type { UIObject } from "#uikit";

/** Stamina flies to the furnace, gold to the top of the screen. */
const FLYING = [MoneyType.Talent, MoneyType.Gold] as const;
type Flying = (typeof FLYING)[number];

/** Seconds after the gain. */
const DELAY = 0.1;
const COUNT = 5;
const SCATTER = { stamina: 30, gold: 20 };
/** Above the furnace. After a wave, the icons start at its last monster instead. */
const START_HEIGHT = 500;
/** The main screen stays visible behind these windows. */
const IDLE_REWARDS = [ModuleId.OfflineHang.view, ModuleId.HangUp.view];

export class CoinFlights {
  /**
   * Filled with the amounts at creation, so that the first change is compared with a real balance.
   */
  private readonly lastAmounts = new Map(
    FLYING.map((type) => [type, ModelManager.PlayerModel.getMoneyByType(type)]),
  );
  private readonly pending = new Set<ScheduleHandle>();

  animateGain(changed: Record<number, boolean>, reason: number | undefined, label: UIObject) {
    // A gain without a reason, or with reason 0, counts as dropped too.
    const isDropped = !reason || reason === UpdateCode.Chapter_MonsterCoin;
    const isSeen = ViewManager.isInMainUIView() || IDLE_REWARDS.some((view) => ViewManager.isOpenView(view));
    for (const type of FLYING) {
      if (!changed[type]) continue;
      const amount = ModelManager.PlayerModel.getMoneyByType(type);
      const isMore = MathUtil.isBigger(amount, this.lastAmounts.get(type) ?? 0);
      // Stored even if nothing flies. If 100 grows to 150 unseen and 30 are then spent, 120 is
      // compared with 150 and not taken for a gain.
      this.lastAmounts.set(type, amount);
      if (isDropped && isSeen && isMore) this.flySoon(type, label);
    }
  }

  cancel() {
    for (const flight of this.pending) Scheduler.unschedule(flight);
    this.pending.clear();
  }

  private flySoon(type: Flying, label: UIObject) {
    const flight = Scheduler.scheduleOnce(DELAY, () => {
      // Removed before `fly` runs, so that an empty set there means this was the last flight.
      this.pending.delete(flight);
      this.fly(type, label);
    });
    this.pending.add(flight);
  }

  private fly(type: Flying, label: UIObject) {
    const target = label.localToGlobal();
    const from = IconFlyUtil.monsterPos ?? { x: target.x, y: target.y - START_HEIGHT };
    if (type === MoneyType.Gold) IconFlyUtil.flyGold(COUNT, from, SCATTER.gold, undefined, false);
    else IconFlyUtil.flySpade(COUNT, from, SCATTER.stamina, undefined, true, target);
    // Stamina and gold of one wave start at the same monster, so the position must outlast the
    // first of them.
    if (this.pending.size === 0) IconFlyUtil.monsterPos = undefined;
  }
}
