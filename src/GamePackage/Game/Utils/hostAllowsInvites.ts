/*
 * Lets players invite others only where the host's kind is "wechat".
 */
import { host } from "#host";

export const canInvite = () => host.kind === "wechat";
