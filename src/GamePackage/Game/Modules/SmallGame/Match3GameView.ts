/*
 * Shows a card puzzle and keeps its picture in step with the `CardGame` in `table`, which decides
 * what a move does. Each slot has one part for the whole game, on the table, in the hand or
 * hidden. A player's action changes `table` first; then redraw() places the parts from its new
 * state, so animations never carry game state. Matched cards are already gone from `table`, so
 * `leaving` keeps them in the picture until they have burst. Once finish() has set `isOver`,
 * further actions are ignored.
 */
import { SoundManager, StringUtil, UISoundType } from "#core";
import { type Point, Tween, tween } from "#engine";
import { DynamicConfigData, PathConfiger } from "#game";
import { createPart, type Part } from "#uikit";
import { type Card, CardGame, type CardSlot, grouped, HAND_SIZE, HELP, randomBelow } from "./CardGame";
import { showToast, smallGameType } from "./Match3GameModel";
import { smallGameOf } from "./SmallGameWindow";

/** The hand: centre of its first card, and the distance between cards. */
const TRAY = { x: 62, y: 709, step: 99.4 };
/** Seconds. `rest`: before three equal cards burst. `lost`: from the shaking of the cards until the window closes. */
const TIME = { fly: 0.3, rest: 0.1, burst: 0.26, lost: 0.7 };
/** Shuffling: seconds to move into a ring and to stay there; centre and radius of the ring. */
const WHIRL = { out: 0.5, rest: 0.15, x: 360, y: 230, radius: 170 };
/** Played in turn, each when three equal cards vanish. */
const NOTES = [
  UISoundType.music_muyu_1,
  UISoundType.music_muyu_2,
  UISoundType.music_muyu_3,
  UISoundType.music_muyu_4,
];

type CardPart = Part<"Match3Game/UiMatch3Point">;

/** `CardGame` has the rules. */
export class Match3GameView extends smallGameOf("Match3Game/Match3GameView") {
  protected override backgroundPath = "Bg/smallgame1202.jpg";
  readonly slots: readonly CardSlot[] = Object.values(DynamicConfigData.Herbal[1]);
  /**
   * Keyed by the slot's index, which `Card.slot` also holds.
   */
  readonly parts = new Map<number, CardPart>();
  /** Removed cards that are still being animated. */
  private leaving: readonly Card[] = [];
  table!: CardGame;
  /**
   * Set by finish() and not reset: another game needs another window.
   */
  private isOver = false;
  /**
   * Chooses the next note. Undoing doesn't lower it.
   */
  private removedSets = 0;

  override _initUI() {
    const { bg, btn_close, gameContent1, GoBackButton, RefreshButton } = this.ui;
    bg.url = this.backgroundPath;
    this.ui.levelPill.ui.txt_level.text = StringUtil.format(
      DynamicConfigData.Desc.smallGame_level,
      this.model.getCurLv(),
    );
    if (!this.model.isAct()) {
      this.setPages({ gameType: "front" });
      this.showTrialTime(this.ui.clock.ui.TimeCountText);
    }
    const kinds = Object.keys(this.kinds).map(Number);
    this.table = new CardGame(this.slots, kinds, randomBelow);
    for (const slot of this.slots) {
      const part = gameContent1.addChild(createPart("Match3Game/UiMatch3Point"));
      part.setPivot(0.5, 0.5, true);
      // Cards start in the middle of the ring, so the first whirl() spreads them from one point.
      part.setPosition(WHIRL.x, WHIRL.y);
      part.addClickListener(() => this.take(slot));
      this.parts.set(slot.index, part);
    }
    btn_close.addClickListener(() => this.openEnterView());
    GoBackButton.addClickListener(() => this.undo());
    // A second quick tap would use up another of the few shuffles.
    RefreshButton.addSingleTapListener(() => this.shuffle());
    // This order matters: redraw() starts a tween to the slot for each card, and whirl() replaces
    // it. The other way round, the cards would go straight to their slots.
    this.redraw();
    this.whirl();
  }

  private get kinds() {
    return DynamicConfigData.TravelAtlas[smallGameType.Match3];
  }

  // The player's actions

  private take(slot: CardSlot) {
    const { table } = this;
    // An empty array means that the card was taken but completed no set. It is truthy, so the
    // refusal check below lets it pass.
    const alike = !this.isOver && table.take(slot);
    if (!alike) return;
    // Must come before redraw(), which would otherwise hide the three cards at once, as `table` no
    // longer has them.
    if (alike.length > 0) this.burstCards(alike);
    this.redraw();
    // A win waits for the server's answer in smallGame_Passed(). A loss is settled here without a
    // request.
    if (table.isWon) this.model.ReqSmallGamePass();
    else if (table.isLost) this.finish(() => this.showLoss());
  }

  private undo() {
    const { table } = this;
    const { Match3Game_tip3, Match3Game_tip4 } = DynamicConfigData.Desc;
    // After the last card the pass has already been requested, though `isOver` is still false
    // until the answer comes.
    if (this.isOver || table.isWon) return;
    if (table.undoTimes === 0) return showToast(Match3Game_tip3);
    if (table.handCards.length === 0) return showToast(Match3Game_tip4);
    table.undo();
    // Three equal cards may have come back.
    for (const part of this.parts.values()) part.getTransition("burst")?.setToStart();
    this.redraw();
  }

  private shuffle() {
    const { table } = this;
    if (this.isOver || table.isWon) return;
    if (table.refreshTimes === 0) return showToast(DynamicConfigData.Desc.Match3Game_tip2);
    table.shuffle();
    // Updates icons and counter. Then whirl() takes over the cards on the table, while those in
    // the hand keep the tweens from here.
    this.redraw();
    this.whirl();
  }

  // Winning and losing

  /** The server has confirmed that the player has won. */
  smallGame_Passed() {
    const { Match3Game_tip6 } = DynamicConfigData.Desc;
    // A repeated message does no harm, since finish() ignores a second call.
    if (this.table.isWon) this.finish(() => this.celebrateWin(Match3Game_tip6, this.ui.petalLoader));
  }

  private showLoss() {
    for (const { slot } of this.table.handCards) this.parts.get(slot)?.play("stuck");
    const leave = () => {
      showToast(DynamicConfigData.Desc.Match3Game_tip7);
      this.openEnterView();
    };
    this.scheduleOnce(leave, TIME.lost);
  }

  /** After the last card's animation. */
  private finish(then: () => void) {
    // The first outcome counts. Its follow-up comes 0.3 + 0.1 + 0.26 = 0.66 seconds later, just
    // when the last set has burst.
    if (this.isOver) return;
    this.isOver = true;
    this.scheduleOnce(then, TIME.fly + TIME.rest + TIME.burst);
  }

  // Cards

  private burstCards(alike: readonly Card[]) {
    // Sets can overlap: the player may complete another while this one is still flying or
    // bursting, so add to the list instead of replacing it.
    this.leaving = [...this.leaving, ...alike];
    // Checked when the burst begins, not now: an undo in the 0.4 seconds before may have given the
    // cards back to `table`, and then they must stay whole.
    const isLeaving = (card: Card) => this.leaving.includes(card) && !this.table.holds(card);
    const burst = () => {
      SoundManager.playUISound(NOTES[this.removedSets++ % NOTES.length]);
      this.ui.sorters.play("glad");
      for (const card of alike.filter(isLeaving)) this.parts.get(card.slot)?.play("burst");
    };
    // Removes just this set's cards, as a later set has its own timer. The redraw hides them and
    // closes the gap in the hand.
    const close = () => {
      this.leaving = this.leaving.filter((card) => !alike.includes(card));
      this.redraw();
    };
    this.scheduleOnce(burst, TIME.fly + TIME.rest);
    this.scheduleOnce(close, TIME.fly + TIME.rest + TIME.burst);
  }

  /**
   * Can be called at any time: it derives everything from `table` and `leaving`, and cards move on
   * from wherever they are.
   */
  private redraw() {
    const { table, ui } = this;
    const { gameContent1, GoBackButton, RefreshButton } = ui;
    for (const slot of this.slots) {
      const kind = table.kindAt(slot.index);
      if (kind !== undefined) this.place(slot.index, kind, slot, table.isCovered(slot));
    }
    // Cards that came back through an undo are in `table` again and would otherwise appear twice.
    const leaving = this.leaving.filter((card) => !table.holds(card));
    const hand = grouped([...table.handCards, ...leaving]);
    // Vanishing cards can make the row longer than HAND_SIZE. The step then shrinks so that the
    // last card stays where the last of a full hand would be. If HAND_SIZE were 7, ten cards would
    // be 99.4 * 6 / 9 = 66.3 apart, and the last would still be at x = 658.4. Math.max keeps the
    // divisor positive for an empty hand or a single card.
    const step = TRAY.step * Math.min(1, (HAND_SIZE - 1) / Math.max(1, hand.length - 1));
    for (const [i, { slot, kind }] of hand.entries())
      this.place(slot, kind, { x: TRAY.x + i * step, y: TRAY.y }, false);
    const inHand = new Set(hand.map(({ slot }) => slot));
    // Includes the slots of vanished cards. Their parts are hidden below, not removed, so that an
    // undo can show them again.
    const onTable = this.slots.map(({ index }) => index).filter((slot) => !inHand.has(slot));
    // Cards in the hand are drawn above all others, but let taps through: on their way they cross the table.
    for (const [depth, slot] of [...onTable, ...inHand].entries()) {
      const part = this.parts.get(slot)!;
      part.visible = inHand.has(slot) || table.kindAt(slot) !== undefined;
      part.touchable = !inHand.has(slot);
      // Depths are given in ascending order, so moving a part doesn't disturb those already
      // placed. Among the cards on the table, later slots cover earlier ones.
      gameContent1.setChildIndex(part, depth);
    }
    // Changes when one place is left, not when the hand is full. Vanishing cards don't count.
    this.setPages({ handCtrl: table.handCards.length >= HAND_SIZE - 1 ? "full" : "free" });
    GoBackButton.ui.txt_num.text = `${table.undoTimes}/${HELP.undo}`;
    RefreshButton.ui.txt_num.text = `${table.refreshTimes}/${HELP.refresh}`;
  }

  private place(slot: number, kind: number, { x, y }: Point, isCovered: boolean) {
    const part = this.parts.get(slot)!;
    part.ui.IconImage.url = PathConfiger.GetTravelAtlasIcon(this.kinds[kind].icon);
    part.setPages({ grayctrl: isCovered ? "covered" : "free" });
    // Two tweens would fight over the position. This also cuts a whirl short: a card taken
    // meanwhile sends the others straight to their slots.
    Tween.stopTarget(part);
    tween(part).to(TIME.fly, { x, y }, "quadOut").start();
  }

  /** The player can already take cards meanwhile. */
  private whirl() {
    for (const [i, slot] of this.slots.entries()) {
      // Cards in the hand must stay there; the last tween would carry them back to the table.
      if (this.table.kindAt(slot.index) === undefined) continue;
      const part = this.parts.get(slot.index)!;
      // Slot 0 goes to (360, 400), and one a quarter of the way through the list to (530, 230).
      // Empty slots leave gaps in the ring. The whole movement takes 0.5 + 0.15 + 0.5 = 1.15
      // seconds.
      const angle = (2 * Math.PI * i) / this.slots.length;
      const [x, y] = [WHIRL.x + WHIRL.radius * Math.sin(angle), WHIRL.y + WHIRL.radius * Math.cos(angle)];
      Tween.stopTarget(part);
      tween(part)
        .to(WHIRL.out, { x, y }, "quadOut")
        .delay(WHIRL.rest)
        .to(WHIRL.out, { x: slot.x, y: slot.y }, "quadInOut")
        .start();
    }
  }
}
