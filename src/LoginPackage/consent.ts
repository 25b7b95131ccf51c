import { FileCacheManager } from "#core";
import { host } from "#host";
import { globals } from "../main/globals";
import { settings } from "../settings";
import { LoginUtil } from "./LoginUtil";

/** What stands between the player and the game until the agreements are accepted. */
export enum Consent {
  /** Nothing: accepted, or never asked for. */
  Given,
  /** The box below the button must be ticked. */
  ByBox,
  /** A question comes up. */
  ByQuestion,
}

/** The operators' switch for a channel. */
enum AgreementType {
  None = 0,
  Box = 1,
  Question = 2,
}

/** Apps that want a box whatever the channel. */
const BOX_HOSTS = ["oppo", "vivo"];

const KEY = "showAgreement";

export function hasConsented() {
  return FileCacheManager.getStringForKey(KEY, "0", false, true) === "1";
}

/** Called for the player's own taps only. */
export function setConsent(given: boolean) {
  FileCacheManager.setStringForKey(KEY, given ? "1" : "0", false, true);
}

export function missingConsent(): Consent {
  if (hasConsented()) return Consent.Given;
  switch (LoginUtil.getStateByAgreement()) {
    case AgreementType.None:
      return Consent.Given;
    case AgreementType.Box:
      return Consent.ByBox;
    case AgreementType.Question:
      return Consent.ByQuestion;
  }
  const agent = globals.__AGENT_CODE__;
  if (settings.questionAgents.includes(agent)) return Consent.ByQuestion;
  return settings.boxAgents.includes(agent) || BOX_HOSTS.includes(host.kind) ? Consent.ByBox : Consent.Given;
}
