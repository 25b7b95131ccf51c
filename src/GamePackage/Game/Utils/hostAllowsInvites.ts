import { host } from "#host";

/** Whether the host app lets players invite others. */
export const canInvite = () => host.kind === "wechat";
