import { host } from "#host";

/** The app around the game can bring others. */
export const canInvite = () => host.kind === "wechat";
