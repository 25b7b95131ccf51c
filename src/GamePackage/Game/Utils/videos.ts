import { SDKUtil } from "#login";
import { type OnReply, type RequestBody, type RequestName, RPCReq } from "#net";
import { ModelManager } from "../FMVC/Core/ModelManager";

/** What a video is watched for: its kind in the table of ad marks. */
export enum Video {
  Summon = 1,
  Research = 2,
  Mine = 3,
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

/**
 * What a video pays for is asked for until it has arrived. Meanwhile another video would earn nothing, so none starts.
 * `play` gets what follows once it has been watched.
 */
export function earnByVideo<Name extends RequestName>(
  play: (earned: () => void) => void,
  name: Name,
  body: RequestBody<Name>,
  onOk?: OnReply<Name>,
) {
  if (!RPCReq.isUnderWay(name, body)) play(() => RPCReq.sendSurely(name, body, onOk));
}
