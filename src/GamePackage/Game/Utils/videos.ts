import { SDKUtil } from "#login";
import { type OnReply, type RequestBody, type RequestName, RPCReq } from "#net";
import type { VideoPurpose } from "../Consts/VideoPurpose";
import { ModelManager } from "../FMVC/Core/ModelManager";

/** Plays a video, or offers the card that is sold in place of videos. `id` tells several of one kind apart. */
export function watchVideo(kind: VideoPurpose, onEarned: () => void, id = 1) {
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
  if (!RPCReq.isPending(name, body)) play(() => RPCReq.sendReliably(name, body, onOk));
}
