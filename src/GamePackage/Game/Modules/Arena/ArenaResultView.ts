import { Dispatcher, StringUtil, ViewManager } from "#core";
import {
  ColorUtil,
  countUp,
  DynamicConfigData,
  displayName,
  Face,
  ItemCell,
  ModelManager,
  playerRow,
  type RankType,
  type ResEntry,
  showPlayerBody,
  showPlayerHead,
  stackParts,
} from "#game";
import type { Part } from "#uikit";
import { showDuelResult } from "../Battle/afterFight";
import { resultWindowOf } from "../Battle/ResultWindow";
import type { DuelParties, OnPaid } from "./ArenaModel";
import { hasWon } from "./DuelRecordsWindow";
import { withoutMount } from "./sharedByArenas";

const [GAP, BOTTOM_MARGIN] = [16, 36];
const FIGHTER_SIZE = 0.36;

export class ArenaResultView extends resultWindowOf("Arena/ArenaResultView") {
  declare _args: {
    /** The player of this device comes first. */
    players: DuelParties;
    win?: boolean;
    rewards?: readonly ResEntry[];
    /** The player's; 0 without a place. Missing if the result is shown late. */
    places?: [before: number, after: number];
    /** Why the result of an earlier duel is only shown now. */
    note?: string;
  };

  override _initUI() {
    const { ui } = this;
    const { players, rewards, places: [before, after] = [0, 0], note = "" } = this._args;
    const isWon = hasWon(players[1]);
    const outcome = isWon ? "won" : "lost";
    ui.frame.setPages({ outcome });
    ui.stage.setPages({ outcome });
    const { fighter_1, fighter_2 } = ui.stage.ui;
    showFighter(fighter_1, players[1], FIGHTER_SIZE)?.setSkin(isWon ? Face.calm : Face.hurt);
    showFighter(fighter_2, players[2], -FIGHTER_SIZE)?.setSkin(isWon ? Face.hurt : Face.calm);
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
    ui.frame.height = end - GAP + BOTTOM_MARGIN - ui.frame.y;
    this.playOutcome(ui.frame);
  }

  override _exit() {
    ModelManager.ArenaModel.openBoxes();
  }
}

/** `places` is called only when the window opens: the new ranking arrives in the meantime. */
export function showResult(
  result: Omit<ArenaResultView["_args"], "places">,
  places: () => [before: number, after: number],
) {
  showDuelResult(() => ViewManager.open("ArenaResultView", { ...result, places: places() }));
}

/** Also shows the result. Needs no open window. */
export function reportRankedDuel(board: RankType, win: boolean, send: (onPaid: OnPaid) => void) {
  const { RankModel } = ModelManager;
  const place = () => RankModel.getMyRank(board).rank ?? 0;
  const before = place();
  send((players, rewards) => {
    Dispatcher.dispatchEvent("arena_updateRank");
    // The arena's page loads the ranking again only while it is open.
    RankModel.reqGetRankData(board);
    showResult({ players, win, rewards }, () => [before, place()]);
  });
}

const showFighter = (
  holder: Part<"UIPublic/RoleModelItem">,
  { playerId, model, miniPlayer }: DuelParties[number],
  size: number,
) => showPlayerBody(holder, withoutMount(playerRow({ id: playerId, model, miniPlayer })), size);

/** `pScore` is missing if the season's rewards were calculated before the duel ended. */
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
