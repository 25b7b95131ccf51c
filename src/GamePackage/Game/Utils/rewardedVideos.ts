import { SDKUtil } from "#login";
import { type OnReply, type ReportName, type RequestBody, RPCReq } from "#net";
import type { VideoPurpose } from "../Consts/VideoPurpose";
import { ModelManager } from "../FMVC/Core/ModelManager";

/** Or offers the card that replaces videos. `id` distinguishes videos of the same kind. */
export function watchVideo(kind: VideoPurpose, onWatched: () => void, id = 1) {
  if (!ModelManager.PrivilegeModel.tryOpenBuyView()) SDKUtil.playVideo(kind, id, onWatched);
}

/** While the request is pending, no video starts for it, as it would earn nothing. */
export function earnByVideo<Name extends ReportName>(
  play: (onWatched: () => void) => void,
  name: Name,
  body: RequestBody<Name>,
  onOk?: OnReply<Name>,
) {
  if (!RPCReq.isPending(name, body)) play(() => RPCReq.sendReliably(name, body, onOk));
}
