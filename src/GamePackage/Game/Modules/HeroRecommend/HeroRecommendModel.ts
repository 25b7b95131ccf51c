/*
 * Fetches a hero's ranking, comments and ranked players' squads, and remembers which places the
 * player has liked today. Each request hands its result to a callback and keeps no copy. Only
 * likes are stored, in the file cache, under the hero and the place and with the day they were
 * given. The model also handles two events: one opens a player's profile, the other passes a
 * shared hero to the chat.
 */
import { BaseModel, FileCacheManager } from "#core";
import { type ChatTypeI, ModelManager, parseJsonObject, playerRow, TimeLib } from "#game";
import { RPCReq } from "#net";

export type Master = Records["RankRow"];
export type HeroCopy = Records["HeroCopy"];
type Evaluation = Records["HeroEvaluation"];

interface SharedCard {
  cardId: number;
  cardUuid: string;
  cardStar: number;
  serverId: number;
  playerId: number;
  channelType: ChatTypeI;
  successfulTips: string;
  msgStr: string;
}

declare global {
  interface Models {
    HeroRecommendModel: HeroRecommendModel;
  }
  interface EventNames {
    /** Opens the profile of a player whose hero was tapped. `index`: the hero's place in the squad, from 1. */
    HeroInfo_Show: [
      shown: { playerInfo: { playerId: number; serverId: number }; heroArray: string[]; index: number },
    ];
    update_chatClientCardShareTo: [card: SharedCard];
  }
}

const RECORDS = "master_recommend_records";
const ARENA_SQUAD = 1;
const MAX_REQUESTS = 20;
const MAX_SQUADS = 2;

interface LikeRecords {
  date?: number;
  liked_indices?: Record<string, Record<string, boolean> | undefined>;
}

/** The strongest players who have a hero ("masters"), their squads, and comments on the hero. */
export class HeroRecommendModel extends BaseModel {
  reqMasters(heroCode: number, onReply: (masters: Master[]) => void) {
    RPCReq.sendQuery("GodRecommend_GetRank", { heroCode }, ({ rankData = [] }) =>
      onReply(rankData.map((row) => playerRow(row))),
    );
  }

  reqComments(heroCode: number, onReply: (comments: Evaluation[]) => void) {
    // Most approved first, with a missing count as 0: counts of 2, none and 5 come out as 5, 2,
    // none.
    RPCReq.sendQuery("HeroTotems_GetHeroEvaluationInfo", { heroCode }, ({ data }) =>
      onReply(Object.values(data?.evaluation ?? {}).sort((a, b) => (b.suppor ?? 0) - (a.suppor ?? 0))),
    );
  }

  reqLike(heroId: number, place: number, master: Master, onReply: () => void) {
    // The server is told the hero of the ranking row, while the like is stored under the hero
    // whose ranking is open.
    const heroCode = master.hero?.code ?? heroId;
    RPCReq.sendConcurrently("GodRecommend_DoLike", { playerId: master.id, heroCode }, ({ totalLike = 0 }) => {
      // The mark and the new total are set before onReply, because the caller redraws from both.
      this.markLiked(heroId, place);
      master.exParam = { param1: totalLike };
      onReply();
    });
  }

  /** Asks one player after the other, because some have no squad. */
  gatherSquads(masters: readonly Master[], onDone: (squads: { index: number; array: HeroCopy[] }[]) => void) {
    const squads: { index: number; array: HeroCopy[] }[] = [];
    // Each reply starts the request for the next place, so the squads stay in ranking order. If
    // places 2 and 4 are the first with a squad, four requests are made and onDone gets the
    // indexes 2 and 4.
    const requestSquad = (index: number) => {
      const master = masters[index - 1];
      // Ends at the end of the ranking, after 20 requests or with 2 squads, whichever comes first.
      // An empty ranking calls onDone at once with an empty list.
      if (!master || index > MAX_REQUESTS || squads.length >= MAX_SQUADS) return onDone(squads);
      const request = { serverId: master.serverId ?? 0, playerId: master.id, arrayType: ARENA_SQUAD };
      const onReply = ({ playerInfo }: Requests["Player_FindPlayer"]["reply"]) => {
        const array = playerInfo?.array ?? [];
        if (array.length > 0) squads.push({ index, array });
        requestSquad(index + 1);
      };
      // A failed request counts like a player without a squad; otherwise one error would end the
      // chain and onDone would never be called.
      const skip = () => {
        requestSquad(index + 1);
        return false;
      };
      RPCReq.sendQuery("Player_FindPlayer", request, onReply, skip);
    };
    requestSquad(1);
  }

  // Today's likes, by place in the ranking

  isLiked(heroId: number, place: number) {
    const { date, liked_indices } = this.records;
    // Likes of another day are ignored here, not deleted, so nothing has to run at midnight.
    return date === TimeLib.getTotalDays() && !!liked_indices?.[`hid${heroId}`]?.[`index${place}`];
  }

  private markLiked(heroId: number, place: number) {
    const date = TimeLib.getTotalDays();
    const { records } = this;
    // The first like of a new day starts from an empty object and so drops the old ones. Liking
    // place 2 of hero 1 after place 1 on the same day gives hid1 with index1 and index2.
    const marks = records.date === date ? { ...records.liked_indices } : {};
    marks[`hid${heroId}`] = { ...marks[`hid${heroId}`], [`index${place}`]: true };
    FileCacheManager.setStringForKey(RECORDS, JSON.stringify({ date, liked_indices: marks }));
  }

  private get records(): LikeRecords {
    // Read and parsed at each access, so a like counts as soon as markLiked has written it.
    return parseJsonObject(FileCacheManager.getStringForKey(RECORDS, ""));
  }

  HeroInfo_Show(_event: string, { playerInfo: { serverId, playerId } }: EventNames["HeroInfo_Show"][0]) {
    // The hero list and index of the event aren't used: the whole profile is opened.
    ModelManager.PlayerModel.openPlayerInfo(serverId, playerId);
  }

  update_chatClientCardShareTo(_event: string, card: SharedCard) {
    const { playerId, channelType, msgStr, serverId, successfulTips } = card;
    const { ChatModel } = ModelManager;
    ChatModel.sendMsg(playerId, channelType, msgStr, serverId, undefined, successfulTips);
  }
}
