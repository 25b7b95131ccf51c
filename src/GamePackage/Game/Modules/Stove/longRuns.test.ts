/*
 * Plays for a long time against the sandbox server, with random but repeatable actions, to find
 * losses, stalls and leaks. In the first test RandomPlayer picks the actions and notes in its
 * Ledger which pieces it agrees to lose, while the Ledger keeps comparing the server's stored
 * pieces with those of its last check. The second test disturbs a run of automatic refining and
 * expects it to go on or to ask for a decision. The third compares the leak counts after a short
 * and a long run.
 */
import { expect, test } from "vitest";
import { Dispatcher, ViewManager } from "#core";
import { BagType, BindManager, EQUIP_SLOTS, type EquipRecord, ModelManager, qualityOfPiece } from "#game";
import { seededRandom } from "../../../../../sandbox/art/seededRandom";
import { MINUTE, playing } from "../../../../../tests/client";
import { tapPointOf } from "../../../../../tests/driver/visibleUi";
import { codeAt } from "../MagicEquip/testing";
import { defaultSettings } from "./AutoStoveInfo";
import { filterOnClientFrom } from "./testing";

const client = playing("everything");
const COMPARISON = "EquipComparisonView";
const MAGIC = "MagicEquipComparisonView";
/**
 * Used both as the filter's setting and as the limit in the Ledger, so the test expects exactly
 * what the client was told.
 */
const KEPT_FROM = 7;
/** At least. The test continues until every action has happened once. */
const STEPS = 4000;

/** Ordinary or magic equipment, as the sandbox stores it. */
type Piece = { uuid?: string };

const equip = () => ModelManager.EquipModel;
/**
 * Sorted, so that two lists can be compared whatever their order. An empty slot or a piece without
 * a uuid counts as an empty string.
 */
const uuidsOf = (pieces: Iterable<Piece | undefined>) => [...pieces].map((piece) => piece?.uuid ?? "").sort();

function anyMagicCode(random: () => number) {
  // With max 4 and a random number of 0.6, this gives 1 + floor(2.4) = 3.
  const oneTo = (max: number) => 1 + Math.floor(max * random());
  return codeAt(oneTo(EQUIP_SLOTS.length), oneTo(4), oneTo(3));
}

/**
 * Reads the pieces from the sandbox's own state and not from the client's models, which may lag
 * behind or be wrong. Magic equipment is kept apart from all, as the filter doesn't apply to it.
 */
function stored() {
  type StoredEquipment = {
    waiting: Record<string, EquipRecord>;
    plans: Record<number, { pieces: Record<number, EquipRecord> }>;
  };
  const [player] = client.sandbox.store.state.players.filter(({ account }) => account === client.account);
  const { waiting, plans } = player.features.Equip as StoredEquipment;
  const kept = Object.values(plans).flatMap(({ pieces }) => Object.values(pieces));
  const magic = [BagType.GodEquip, BagType.GodEquipEquiped].flatMap(
    (bag) => (player.features[`core.bag${bag}`] as { items: Piece[] } | undefined)?.items ?? [],
  );
  return { waiting: Object.values(waiting), kept, all: [...Object.values(waiting), ...kept], magic };
}

/** Fails if a piece disappears from the sandbox that the player hasn't agreed to lose. */
class Ledger {
  /**
   * Must hold a piece's uuid before the tap that costs it, or the next check takes the loss for a
   * fault.
   */
  readonly givenUp = new Set<Piece["uuid"]>();
  /** Made in batches by automatic refining, and never worn. The filter may sell only these. */
  private readonly ofBatches = new Set<string>();
  soldByFilter = 0;
  brokenDown = 0;
  private before = stored().all;
  private magicBefore = uuidsOf(stored().magic);

  /** Checks so often that no piece can arrive and disappear between two checks. */
  async watch(seconds: number) {
    // One second gives four checks, at 1, 0.7, 0.4 and 0.1 seconds left. Nothing is checked after
    // the last wait; the next call starts with that.
    for (let left = seconds; left > 0; left -= 0.3) {
      this.check();
      await client.wait(0.3);
    }
  }

  /**
   * Compares with the previous check. New batches are recorded before the losses are judged, and
   * the snapshot is replaced at the very end.
   */
  private check() {
    const { waiting, kept, all, magic } = stored();
    this.checkMagic(uuidsOf(magic));
    for (const { uuid, acquireTime } of waiting) {
      const isNew = !this.before.some((piece) => piece.uuid === uuid);
      // Pieces of one batch share their acquireTime. A new piece that is alone with its time was
      // made singly, and the filter may not sell it.
      if (isNew && waiting.filter((piece) => piece.acquireTime === acquireTime).length > 1)
        this.ofBatches.add(uuid);
    }
    // Once a piece has been worn in a plan, the filter has no right to it any more, even if it
    // came from a batch.
    for (const { uuid } of kept) this.ofBatches.delete(uuid);
    const gone = this.before.filter(({ uuid }) => !all.some((piece) => piece.uuid === uuid));
    const unasked = gone.filter(({ uuid }) => !this.givenUp.has(uuid));
    // A loss without consent is accepted only for a piece that came from a batch and whose quality
    // is below KEPT_FROM.
    expect(
      unasked.filter((piece) => !this.ofBatches.has(piece.uuid) || qualityOfPiece(piece) >= KEPT_FROM),
    ).toEqual([]);
    // What got past the check above can only be sales by the filter.
    this.soldByFilter += unasked.length;
    this.before = all;
  }

  /**
   * Stricter than the check of ordinary pieces: magic equipment may disappear only with consent.
   */
  private checkMagic(now: string[]) {
    const gone = this.magicBefore.filter((uuid) => !now.includes(uuid));
    expect(gone.filter((uuid) => !this.givenUp.has(uuid))).toEqual([]);
    this.brokenDown += gone.length;
    this.magicBefore = now;
  }
}

class RandomPlayer {
  readonly ledger = new Ledger();
  private readonly done = new Set<string>();

  constructor(private readonly random: () => number) {}

  /**
   * An action returns false if it isn't possible now or chance is against it, and otherwise a
   * promise. The probabilities make costly or disruptive actions rarer. Actions that cost a piece
   * name it for the Ledger.
   */
  private readonly actions: Record<string, () => Promise<unknown> | false> = {
    tap: () => this.random() < 0.5 && this.atHome() && client.tap("MainUIView", "equipMakeItem.equipMakeBtn"),
    look: () => this.press("MainUIView", "equipMakeItem.equipWaitLookBtn"),
    settings: () => this.atHome() && client.tap("MainUIView", "equipMakeItem.btnAutoStove"),
    start: () => this.press("StoveAutoEquipView", "btn_Get"),
    choose: () => this.press("EquipHasView", "win.list_equip.0"),
    // The batch is read when the argument is evaluated, which is before the tap sells it.
    sellAll: () => this.press("EquipHasView", "win.btn_Sell", equip().getFirstBatch()),
    sell: () => this.press(COMPARISON, "btnSell", [this.shown("EquipComponent2")]),
    // The replaced piece is given up only while automatic selling is on. Otherwise it has to stay
    // in the store.
    wear: () => this.press(COMPARISON, "btnReplace", equip().autoSell ? [this.shown("EquipComponent1")] : []),
    // The replaced piece is sold if "sell automatically" is ticked by the time the server replies.
    toggle: () =>
      this.random() < 0.3 &&
      this.press(COMPARISON, "btn_check1", equip().autoSell ? [] : [this.shown("EquipComponent1")]),
    leave: () => this.random() < 0.2 && this.press(COMPARISON, "win.frame.closeButton"),
    magicArrives: () => this.random() < 0.3 && client.give(anyMagicCode(this.random), 1),
    breakDown: () => this.press(MAGIC, "btnSell", [this.shownMagic()]),
    wearMagic: () => this.press(MAGIC, "btnReplace"),
    leaveMagic: () => this.press(MAGIC, "win.frame.closeButton"),
    agree: () => this.press("AlertView", "yesBtn"),
    plan: () =>
      this.random() < 0.15 && Promise.resolve(equip().reqWearPlan(1 + Math.floor(3 * this.random()))),
    cover: () => this.random() < 0.3 && this.atHome() && this.tapAndLeave(),
    cut: () => this.random() < 0.05 && this.atHome() && this.loseReply(),
    lag: () => this.random() < 0.2 && this.lag(),
    restart: () => this.random() < 0.04 && client.restart().then(() => client.stopFighting()),
  };

  /**
   * Names the actions that haven't happened yet, and the kinds of loss that haven't been seen. The
   * first test goes on until this is empty, so that it can't pass without having tried everything.
   */
  get neverDone() {
    const { brokenDown, soldByFilter } = this.ledger;
    // With `isLimitAuto` the server sells pieces before they are stored, so this test can't see the sales.
    const lost = { brokenDown, soldByFilter: soldByFilter || ModelManager.StoveModel.isLimitAuto() };
    return [
      ...Object.keys(this.actions).filter((name) => !this.done.has(name)),
      ...Object.entries(lost).flatMap(([loss, hasHappened]) => (hasHappened ? [] : loss)),
    ];
  }

  async act() {
    const names = Object.keys(this.actions);
    const name = names[Math.floor(this.random() * names.length)];
    const action = this.actions[name]();
    // An action that wasn't possible costs a step but no game time, and it stays in neverDone.
    if (!action) return;
    await action;
    this.done.add(name);
    // Mostly the next action follows after 0.3 seconds, to catch overlapping requests. After a
    // start, 70% of the pauses last up to 5 seconds, so that automatic refining has time to work.
    await this.ledger.watch(this.random() < (name === "start" ? 0.3 : 0.7) ? 0.3 : 5 * this.random());
  }

  private atHome() {
    return ViewManager.isInMainUIView() && !client.isSeen("AlertView");
  }

  /**
   * Undefined if the view or the card isn't visible, in which case press has nothing to note.
   */
  private shown(card: "EquipComponent1" | "EquipComponent2"): EquipRecord | undefined {
    const view = ViewManager.getView(COMPARISON);
    const { ui, visible } = (view || undefined)?.ui.win?.ui[card] ?? {};
    return visible ? ui?.equipCellSmall.bindObj?.equipData : undefined;
  }

  private shownMagic(): Piece | undefined {
    if (!client.isSeen(MAGIC)) return undefined;
    const cell = BindManager.bindMagicEquipItemCell(client.find(MAGIC, "win.EquipComponent2.equipCellSmall"));
    return { uuid: cell.equipData?.itemData.getUuid() };
  }

  /**
   * Taps only what a player could really tap: tapPointOf returns a string instead of a point when
   * there is none. The pieces are noted before the tap, since they may be gone before it resolves.
   */
  private press(screen: string, path: string, losing: (Piece | undefined)[] = []) {
    if (!client.isSeen(screen, path) || typeof tapPointOf(client.find(screen, path)) === "string")
      return false;
    for (const piece of losing) if (piece) this.ledger.givenUp.add(piece.uuid);
    return client.tap(screen, path);
  }

  private async loseReply() {
    client.sandbox.game.faults.set({ lostReplies: 1 }, 1000);
    await client.tap("MainUIView", "equipMakeItem.equipMakeBtn");
    // Watches for a whole minute, so that the Ledger also sees what the client does after the lost
    // reply.
    await this.ledger.watch(MINUTE);
  }

  /**
   * Leaves the main view straight after the tap, so that the new piece arrives while another view
   * covers it.
   */
  private async tapAndLeave() {
    await client.tap("MainUIView", "equipMakeItem.equipMakeBtn");
    await client.open("BagView");
    await this.ledger.watch(3);
    await client.close("BagView");
  }

  /**
   * Returns at once, so the following actions take place while the server is slow.
   */
  private async lag() {
    client.sandbox.game.faults.set({ slow: 1300 }, 4000);
  }
}

test.each([
  ["the server", 1],
  ["the client", 3],
])(
  "no piece of equipment is lost, sold or broken down without the player's consent, whatever they do, while %s filters",
  async (_who, day) => {
    // Together with the day set below, this decides who filters: the server on day 1, the client
    // on day 3.
    filterOnClientFrom(3);
    await client.command("UpdateOpenDt", day);
    await client.enter(`everything${day}`);
    await client.stopFighting();
    await client.command("FurnaceLevelUp", 13);
    ModelManager.StoveModel.setAutoStoveInfo({
      ...defaultSettings(),
      autoMaxCount: 4,
      autoQuality: KEPT_FROM,
    });
    // The day is also the seed, so a failure can be repeated with the same actions.
    const player = new RandomPlayer(seededRandom(day));
    // At least 4000 steps, and at most 80000 if some action or loss is still missing.
    for (let step = 0; step < STEPS || (player.neverDone.length > 0 && step < 20 * STEPS); step++)
      await player.act();
    expect(player.neverDone).toEqual([]);

    // The run is ended and given time to settle, because the comparison below needs a client and a
    // server at rest.
    ModelManager.StoveModel.endRun();
    await client.wait(10);
    // What the client believes. It is a function because it is read twice, before and after the
    // player comes back.
    const known = () => ({
      waiting: uuidsOf(equip().getEquipTempList()),
      kept: uuidsOf(
        equip().planIds.flatMap((id) =>
          EQUIP_SLOTS.flatMap((slot) => equip().getPlanEquipByType(id, slot) ?? []),
        ),
      ),
      worn: uuidsOf(Object.values(equip().wearEquip)),
      magic: EQUIP_SLOTS.flatMap((slot) => ModelManager.MagicEquipModel.getAllGodEquipListByType(slot))
        .map(({ itemData }) => itemData.getUuid())
        .sort(),
      moneys: [client.money("Gold"), client.money("Talent"), ModelManager.PlayerModel.exp],
    });
    const atTheEnd = known();
    const { waiting, kept, magic } = stored();
    // Compares only what stored() can supply. The worn pieces and the moneys are checked by the
    // comparison after the return.
    expect(atTheEnd).toMatchObject({ waiting: uuidsOf(waiting), kept: uuidsOf(kept), magic: uuidsOf(magic) });
    await client.comeBack();
    expect(known()).toEqual(atTheEnd);
  },
);

test.each([
  ["the server", 1],
  ["the client", 3],
])(
  "automatic refining continues or asks for a decision, whatever else happens, while %s filters",
  async (_who, day) => {
    filterOnClientFrom(3);
    await client.command("UpdateOpenDt", day);
    await client.enterNew(`everything${day}`);
    await client.stopFighting();
    await client.command("FurnaceLevelUp", 13);
    ModelManager.StoveModel.setAutoStoveInfo({
      ...defaultSettings(),
      autoMaxCount: 4,
      autoQuality: KEPT_FROM,
    });
    const random = seededRandom(day);
    // Either a view that asks about a piece is open, or the button that leads to it is shown.
    const awaitsDecision = () =>
      client.visibleViews().some((view) => /^Equip(Has|Comparison)View$/.test(view)) ||
      client.isSeen("MainUIView", "equipMakeItem.equipWaitLookBtn");
    const interruptions = [
      () => equip().reqWearPlan(1 + Math.floor(3 * random())),
      () => client.open("BagView").then(() => client.close("BagView")),
      () => client.sandbox.game.faults.set({ slow: 1300 }, 2000),
      () => ModelManager.StoveModel.reqFigure(1001 + Math.floor(2 * random())),
      () => client.give(anyMagicCode(random), 1),
    ];
    ModelManager.StoveModel.endRun();
    Dispatcher.dispatchEvent("Stove_Begin_Auto", true);
    let decisions = 0;
    for (let time = 0; time < 400; time++) {
      const before = client.money("Talent");
      await client.wait(3 * random());
      // The interruptions take turns, so round 7 uses number 7 % 5 = 2, the slow server.
      await interruptions[time % interruptions.length]();
      // Stamina below the value from before the interruption proves that another batch was made.
      const goesOn = () => awaitsDecision() || client.money("Talent") < before;
      // The comparison waits while the player is looking at magic equipment.
      const waitsItsTurn = () =>
        ModelManager.EquipModel.refining === "onHold" && client.visibleViews().includes(MAGIC);
      await client.until(() => goesOn() || waitsItsTurn(), "the run to go on", 20);
      if (!goesOn()) {
        // Closing the magic comparison must bring up the one that was on hold. If it doesn't, the
        // run is stuck and the test fails.
        await client.close(MAGIC);
        await client.until(awaitsDecision, "the comparison that had to wait");
      }
      if (!awaitsDecision()) continue;
      decisions++;
      await client.goHome();
      // Selling everything that waits is the decision here. The next round again expects the run
      // to go on.
      equip().reqSell(uuidsOf(equip().getEquipTempList()));
    }
    // Without this, the test could pass although the path with a decision was never taken.
    expect(decisions).toBeGreaterThan(0);
  },
);

test("hundreds of automatic batches leak no nodes, timers or listeners", async () => {
  await client.enterNew("everything");
  await client.stopFighting();
  await client.command("FurnaceLevelUp", 6);
  ModelManager.StoveModel.setAutoStoveInfo({ ...defaultSettings(), autoMaxCount: 2, autoQuality: 99 });
  // Counts only after the run has ended, the leftover pieces are sold and the main view is back,
  // so that both calls measure the same idle state.
  const refine = async (seconds: number) => {
    const stamina = client.money("Talent");
    Dispatcher.dispatchEvent("Stove_Begin_Auto", true);
    await client.wait(seconds);
    ModelManager.StoveModel.endRun();
    await client.wait(10);
    if (equip().hasEquipTemp()) equip().reqSell(uuidsOf(equip().getEquipTempList()));
    await client.goHome();
    await client.wait(10);
    // Makes sure that batches were really made: a run of 120 seconds has to spend more than 120
    // stamina.
    expect(stamina - client.money("Talent")).toBeGreaterThan(seconds);
    return client.leakCounts();
  };
  // The first new level creates an effect that is kept for reuse.
  await client.command("RoleLevel", ModelManager.PlayerModel.level + 1);
  // The first run fills whatever is created once and then kept. A run five times as long must not
  // add anything to that.
  const warm = await refine(2 * MINUTE);
  expect(await refine(10 * MINUTE)).toEqual(warm);
});
