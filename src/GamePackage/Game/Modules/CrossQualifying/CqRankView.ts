/*
 * Shows the final ranking: the leaders on a podium, the others in a list, and the player's own row
 * apart from them. Places are derived from positions in `rank`, so it has to arrive ordered from
 * the best down. A player who isn't in it gets a record built from the local models.
 */
import { LayerDepth, StringUtil } from "#core";
import {
  BindManager,
  DynamicConfigData,
  displayName,
  ModelManager,
  PODIUM,
  playerRow,
  RankType,
  showClickablePlayerHead,
  windowOf,
} from "#game";
import type { Part } from "#uikit";
import { showWinner } from "../Rank/showWinner";

type Entry = Requests["CrossQualifying_GetFinalRankData"]["reply"]["rank"];
type Fighter = NonNullable<Entry>[number];

/** Results of the last stage. */
export class CqRankView extends windowOf("Arena/cqRankView") {
  declare _args: { rank?: Entry };
  override _rootDepth = LayerDepth.Window;
  protected override isLarge = true;

  override _initUI() {
    const { rank = [] } = this._args;
    const { podium, list_hurt, myRank, more } = this.ui;
    this.setPages({ none: rank.length > 0 ? "some" : "none" });
    // Places count from 1, the array from 0. A place that nobody holds is still drawn, with an
    // undefined fighter.
    for (const place of PODIUM) showLeader(podium.ui[`rankRole_${place}`], rank[place - 1]);
    list_hurt.setArrow({ bottomArrowp: more });
    // With three places on the podium, the first row here has index 0 and gets place 0 + 3 + 1 =
    // 4.
    list_hurt.fill(rank.slice(PODIUM.length), (row, fighter, index) =>
      drawPlace(row, fighter, index + PODIUM.length + 1),
    );
    // `findIndex` gives -1 for a player outside the ranking: `rank[-1]` is undefined, so the
    // fallback is used, and the place becomes 0. At index 4 the place is 5.
    const own = rank.findIndex(({ playerId }) => playerId === ModelManager.PlayerModel.userid);
    drawPlace(myRank, rank[own] ?? ownUnrankedFighter(), own + 1);
  }
}

const serverText = (serverId: number) =>
  StringUtil.format(DynamicConfigData.Desc.crossArena_server, serverId);
const danName = (dan: number) => DynamicConfigData.t_CrossQualifying[dan]?.danName ?? "";

function showLeader(column: Part<"UIPublic/Winner">, fighter?: Fighter) {
  const row = fighter && playerRow({ ...fighter });
  showWinner(column, RankType.Arena, row, fighter && danName(fighter.dan));
}

/** `place`: 0 for a player who isn't in the ranking. */
function drawPlace(row: Part<"Arena/QualifyingPlace">, fighter: Fighter, place: number) {
  const { ui } = row;
  const { id, serverId, dan, miniPlayer, head } = fighter;
  row.setPages({ c1: id === ModelManager.PlayerModel.userid ? "own" : "other" });
  showClickablePlayerHead(ui.head, { id, serverId, head, miniPlayer });
  ui.txt_name.text = displayName(fighter);
  ui.txt_server.text = serverText(serverId);
  ui.txt_rank.text = place > 0 ? `${place}` : DynamicConfigData.Desc.guild_tips10;
  BindManager.bindCrossQualifyingTitle(ui.scoreIcon).setData(dan);
}

/**
 * `id` is the local user's, so `drawPlace` marks the row as the player's own. The rank tier is the
 * model's `lastDan`.
 */
function ownUnrankedFighter(): Fighter {
  const { PlayerModel, LoginModel, CrossQualifyingModel: model } = ModelManager;
  const { userid: id, username: name, head, useAppearance } = PlayerModel;
  return {
    id,
    playerId: id,
    name,
    head,
    miniPlayer: { useAppearance },
    serverId: LoginModel.getUnitServerId(),
    dan: model.lastDan,
  };
}
