import { RollTipsUtil } from "#core";
import { host } from "#host";
import { LoginDesc } from "./LoginDesc";

export async function copyAndTell(text: string, copied: string) {
  RollTipsUtil.loginShow((await host.copyText(text)) ? copied : LoginDesc.login_notCopied);
}
