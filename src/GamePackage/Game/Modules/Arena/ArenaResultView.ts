import { Scheduler, StringUtil, ViewManager } from "#core";
import {
  ColorUtil,
  countUp,
  DynamicConfigData,
  displayName,
  ItemCell,
  ModelManager,
  type ResEntry,
  showPlayerHead,
  stackParts,
} from "#game";
import type { Part } from "#uikit";
import { resultWindowOf } from "../Battle/ResultWindow";
import type { DuelParties } from "./ArenaModel";
import { hasWon } from "./DuelRecordsWindow";

/** Between the parts, and below the last one. */
const [GAP, FOOT] = [16, 36];

/** What a duel has moved: both scores, the player's place, and what it pays. */
export class ArenaResultView extends resultWindowOf("Arena/ArenaResultView") {
  declare _args: {
    /** The player is the first. */
    players: DuelParties;
    win?: boolean;
    rewards?: readonly ResEntry[];
    /** The player's place before and after, on a board that tells it. */
    places?: [before: number, after: number];
    /** Why it comes only now. */
    note?: string;
  };

  override _initUI() {
    const { ui } = this;
    const { players, rewards, places: [before, after] = [0, 0], note = "" } = this._args;
    const isWon = hasWon(players[1]);
    ui.frame.setPages({ outcome: isWon ? "won" : "lost" });
    ui.frame.text = DynamicConfigData.Desc[isWon ? "arena_won" : "arena_lost"];
    drawParty(ui.party_1, players[1]);
    drawParty(ui.party_2, players[2]);
    ui.txt_note.text = note;
    ui.txt_note.visible = note !== "";
    ui.places.visible = before > 0 && after > 0;
    ui.places.ui.txt_before.text = `${before}`;
    countUp(ui.places.ui.txt_after, before, after);
    const { txt_before, txt_after } = ui.places.ui;
    txt_after.color =
      after === before ? txt_before.color : ColorUtil.textColor[after > before ? "red" : "green"];
    ItemCell.fill(ui.list_reward, rewards);
    ui.btn_ok.addClickListener(() => this.closeView());
    const end = stackParts([ui.party_1, ui.txt_note, ui.places, ui.list_reward, ui.btn_ok], GAP);
    ui.frame.height = end - GAP + FOOT - ui.frame.y;
    this.playOutcome(ui.frame);
  }

  override _exit() {
    ModelManager.ArenaModel.openBoxes();
  }
}

/** Seconds after which the result covers the board, which has moved meanwhile. */
const RESULT = 2;

/** `places` is asked when the board knows them. */
export function showResult(
  result: Omit<ArenaResultView["_args"], "places">,
  places: () => [before: number, after: number],
) {
  Scheduler.scheduleOnce(RESULT, () => ViewManager.open("ArenaResultView", { ...result, places: places() }));
}

/** The score counts to where it has come, unless it was settled before the duel ended. */
function drawParty({ ui }: Part<"Arena/DuelResult">, party: DuelParties[number]) {
  const { score, pScore } = party;
  const { arena_score1, arena_score2, arena_settled } = DynamicConfigData.Desc;
  showPlayerHead(ui.heroCell, party);
  ui.txt_playerName.text = displayName(party);
  if (pScore === undefined) {
    ui.txt_num.text = arena_settled;
    return;
  }
  countUp(ui.txt_num, pScore - score, pScore, (now) =>
    StringUtil.format(score > 0 ? arena_score1 : arena_score2, `${now}`, score > 0 ? "+" : "", score),
  );
}
