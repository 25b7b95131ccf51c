import { later } from "#engine";
import {
  displayName,
  fitWindowToList,
  MathUtil,
  podiumScale,
  RankConfiger,
  RankType,
  resizeWindowPart,
  showClickablePlayerHead,
  showPlayer,
} from "#game";
import type { Part } from "#uikit";
import { damageText, showOwnStanding } from "./bountyBossTexts";

type RankRow = Records["RankRow"];
type Board = Part<"OfferRewardBoss/OfferRankView">["ui"];

const FIGURE_SCALE = 0.3;

export function drawDamageBoard(
  { podium, board, own }: Board,
  rows: readonly RankRow[],
  ownRow?: RankRow,
  show: typeof showClickablePlayerHead = showClickablePlayerHead,
) {
  const { rankRole_1, rankRole_2, rankRole_3 } = podium.ui;
  const podiumPlaces = [rankRole_1, rankRole_2, rankRole_3];
  for (const [index, podiumPlace] of podiumPlaces.entries())
    drawPodiumPlace(podiumPlace, rows.at(index), show);
  board.ui.ranklist.setArrow({ bottomArrowp: board.ui.more });
  const others = rows.slice(podiumPlaces.length);
  board.ui.ranklist.fill(others, ({ ui }, row) => {
    ui.txtrank.text = `${row.rank}`;
    ui.txtname.text = displayName(row);
    ui.txthurt.text = damageText(row);
    show(ui.heroCell, row);
  });
  board.ui.tip.visible = rows.length === 0;
  // If everybody is on the podium, the list needs no height. It is resized in the next frame: by then the placeholder
  // `tip`, if it was visible, has restored the window's height.
  if (rows.length > 0 && others.length === 0) later(0, () => board.isValid && resizeWindowPart(board, 0));
  else fitWindowToList(board.ui.ranklist);
  showOwnStanding(own, ownRow);
}

function drawPodiumPlace(
  podiumPlace: Part<"OfferRewardBoss/Podium">,
  row: RankRow | undefined,
  show: typeof showClickablePlayerHead,
) {
  const { ui } = podiumPlace;
  podiumPlace.setPages({ state: row ? "taken" : "empty" });
  showPlayer(ui.roleModel, row, podiumScale(row, FIGURE_SCALE));
  if (!row) return;
  ui.txt_name.text = displayName(row);
  ui.txt_attrName.text = RankConfiger.getAttrName2(RankType.BossReward);
  ui.txt_attr.text = MathUtil.toShortBigStr(row.value ?? 0);
  show(ui.headItem, row);
}
