import { StringUtil } from "#core";
import {
  BigNumUtil,
  BindManager,
  DAY,
  DateUtil,
  DynamicConfigData,
  localClock,
  MINUTE,
  ModelManager,
  ownDisplayName,
} from "#game";
import type { Part } from "#uikit";
import { BossOpenState } from "./OfferRewardBossModel";

type RankRow = Records["RankRow"];

export const damageText = (row?: RankRow) => BigNumUtil.bigToStr(row?.value ?? 0);
export const rankText = (row?: RankRow) => `${row?.rank || DynamicConfigData.Desc.Offer_Rank_Tip1}`;

export function traitText() {
  const { OfferRewardBossModel: model } = ModelManager;
  const { Desc, t_BossReward } = DynamicConfigData;
  return StringUtil.format(
    Desc.Offer_Copy_Desc,
    model.getTodayBoss().monsterName,
    t_BossReward[model.copyLv].desc,
  );
}

/** When the boss is there, now or next. */
export function hoursText() {
  const { Desc } = DynamicConfigData;
  const [start, end, state] = ModelManager.OfferRewardBossModel.getNextOpenTime();
  const { ServerTimeModel: time } = ModelManager;
  // In the player's time zone, like the hours shown.
  const dayOf = (seconds: number) => Math.floor((seconds + MINUTE * time.localMinutesAhead) / DAY);
  const begins = DateUtil.getTimeSecByStr(start) + (state === BossOpenState.AfterLast ? DAY : 0);
  const day = dayOf(begins) > dayOf(time.getTodaySeconds()) ? Desc.Offer_tom_Tip : "";
  return {
    caption: state === BossOpenState.Now ? Desc.Offer_Boss_Tip : Desc.Offer_Next_Tip,
    hours: `${day}${localClock(start)}-${localClock(end)}`,
  };
}

export function showOwnStanding(
  { ui }: Part<"OfferRewardBoss/OwnStanding">,
  own: RankRow | undefined,
  caption = "",
) {
  const { PlayerModel } = ModelManager;
  ui.txtname.text = ownDisplayName();
  ui.txtlevel.text = `Lv.${PlayerModel.level}`;
  ui.txtrank.text = rankText(own);
  ui.txthurt.text = caption + damageText(own);
  BindManager.bindPlayerCell(ui.heroCell).showOwn();
}
