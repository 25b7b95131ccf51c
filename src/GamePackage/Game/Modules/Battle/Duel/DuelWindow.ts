/*
 * Shows a duel in a window of its own and decides whether a new one may open. `showDuel` first
 * asks `hasRoomFor`, which closes finished duels, and then opens the view by name. `duel` connects
 * the frame, the scene and the battle mode, and `end` closes the window shortly after its own
 * fight is over. `paramObj` links these steps: it tells whether the window shows a replay and
 * which result belongs to it.
 */
import { ViewManager, withDesign } from "#core";
import {
  BigNumUtil,
  BindManager,
  DynamicConfigData,
  displayName,
  ModelManager,
  RollTips,
  showPlayerHead,
  Window,
} from "#game";
import type { DesignPath, Part } from "#uikit";
import type { FightEnding } from "../BattleParam";
import { bringFightToFront } from "../FightWindow";
import type { BattleScene } from "../Scene/BattleScene";
import type { BattleDuel } from "./BattleDuel";

/** One digit per battle second. 0 is the text "fight". */
const COUNT = [3, 2, 1, 0];
const LAST_SHOWS = 0.3;
/** Seconds after the fight. */
const CLOSE_DELAY = 2;

export class DuelWindow extends Window {
  declare _args: { battleInfo: Records["BattleInfo"] };
  protected override isLarge = true;
  protected override isReplacedByNext = false;
  protected override backgroundPath = "UI/Arena/arena_battle.jpg";
  paramObj?: BattleDuel;
  private hasEnded = false;

  /** Whether this is the player's own duel, and still goes on. */
  get isUndecided() {
    // `end` doesn't write a result into `battleInfo`, so `hasEnded` is needed to notice that a
    // live duel has finished.
    return !this.hasEnded && !isOver(this._args.battleInfo);
  }

  protected duel(
    frame: Part<"BattleScene/DuelFrame">,
    Mode: new (scene: BattleScene, frame: Part<"BattleScene/DuelFrame">) => BattleDuel,
  ) {
    const { battleInfo } = this._args;
    const { ui } = frame;
    bringFightToFront(this);
    ui.bgLoader.url = this.backgroundPath;
    ui.BattleScene.setPages({ sky: "free" });
    const scene = BindManager.bindBattle(ui.BattleScene);
    scene.backdrop = ui.bgLoader;
    // `setBossData` has to run before `isPlayback` is asked below, since that reads the data.
    const mode = new Mode(scene, frame).setBossData(battleInfo);
    this.paramObj = mode;
    ui.btn_speed.visible = !mode.isPlayback();
    // `mayLeave` asks `paramObj`, so it must be set by now. Otherwise a replay would look like a
    // live duel and have no exit button.
    ui.btn_Exit.visible = this.mayLeave;
    ui.btn_Exit.addClickListener(() => this.closeView());
    const { 1: left, 2: right } = battleInfo.battleInfos;
    for (const [side, head, board] of [
      [left, ui.head_1, ui.board_1],
      [right, ui.head_2, ui.board_2],
    ] as const) {
      showPlayerHead(head, { miniPlayer: side });
      board.ui.txt_name.text = displayName(side);
      board.ui.txt_power.text = BigNumUtil.bigStrToChinese(side.combat ?? "0");
    }
    scene.setData(mode);
    this.countDown(frame, scene);
  }

  /** Not the player's own duel: its result is only known and reported at the end. */
  private get mayLeave() {
    return !!this.paramObj?.isPlayback() || ModelManager.ArenaModel.isArenaTest;
  }

  override goBack() {
    // Going back is ignored during a live duel.
    if (this.mayLeave) this.closeView();
  }

  /** In battle time, which only begins after the intro. */
  private countDown({ ui: { countDown } }: Part<"BattleScene/DuelFrame">, { battleUtil }: BattleScene) {
    // The index is the battle second: 3 drops at 0, 2 at 1, 1 at 2, and the text at 3. It
    // disappears at 4 - 1 + 0.3 = 3.3 seconds.
    for (const [second, digit] of COUNT.entries())
      battleUtil.after(second, () => {
        countDown.visible = true;
        countDown.setPages({ c2: digit });
        countDown.play("drop");
      });
    battleUtil.after(COUNT.length - 1 + LAST_SHOWS, () => (countDown.visible = false));
  }

  /** `fight` may be another window's duel. */
  protected end({ fight }: FightEnding, report?: () => void) {
    if (fight !== this.paramObj) return;
    this.hasEnded = true;
    this.scheduleOnce(() => this.closeView(), CLOSE_DELAY);
    // The result of a replay was known before, so it isn't reported again.
    if (!this.paramObj?.isPlayback()) report?.();
  }
}

const isOver = ({ result }: Records["BattleInfo"]) => result !== undefined;

/** Also closes replays. */
export function hasRoomFor(battleInfo: Records["BattleInfo"]) {
  // Windows are judged by the data with which they were opened. A live duel therefore counts as
  // unfinished until its window closes, even in the two seconds after the fight. It blocks
  // replays, but not another live duel.
  for (const view of ViewManager.viewsOf(DuelWindow)) {
    if (isOver(view._args.battleInfo)) view.closeView();
    else if (isOver(battleInfo)) {
      RollTips.show(DynamicConfigData.Desc.duel_first);
      return false;
    }
  }
  return true;
}

type Duels = "Arena" | "CrossQualifying" | "Manor" | "Parking" | "SingleArena";

/**
 * The data are copied, so the caller's object stays unchanged. The empty list doesn't turn a live
 * duel into a replay, because `isPlayback` also requires a result.
 */
export function showDuel(name: `${Duels}FightView`, battleInfo: Records["BattleInfo"]) {
  if (!hasRoomFor(battleInfo)) return;
  // Without a list, a replay would count as a live duel.
  ViewManager.open(name, { battleInfo: { ...battleInfo, battleRand: battleInfo.battleRand ?? [] } });
}

export const duelWindowOf = <A extends DesignPath>(address: A) => withDesign(DuelWindow, address);
