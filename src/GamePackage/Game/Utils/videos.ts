import { SDKUtil } from "#login";
import { ModelManager } from "../FMVC/Core/ModelManager";

/** What a video is watched for: its kind in the table of ad marks. */
export enum Video {
  Summon = 1,
  Research = 2,
  CopyTicket = 4,
  HeroPills = 5,
  DailyTask = 6,
  IdleIncome = 7,
  Blessing = 8,
  Mail = 9,
  FlyBox = 10,
  Speed = 11,
  Furnace = 13,
}

/** Plays a video, or offers the card that is sold in place of videos. `id` tells several of one kind apart. */
export function watchVideo(kind: Video, onEarned: () => void, id = 1) {
  if (!ModelManager.PrivilegeModel.tryOpenBuyView()) SDKUtil.playVideo(kind, id, onEarned);
}
