import { FileCacheManager } from "#core";
import { host } from "#host";
import { globals } from "../main/globals";
import { settings } from "../settings";
import { LoginUtil } from "./LoginUtil";

/** How the player still has to accept the agreements before entering the game. */
export enum Consent {
  /** The player has already accepted the agreements, or needn't. */
  Given,
  /** The player has to accept the agreements with the checkbox below the "enter" button. */
  ByBox,
  /** The player has to accept the agreements in a dialog. */
  ByQuestion,
}

/** The operators' setting for how a store channel asks for consent to the agreements. */
enum AgreementType {
  None = 0,
  Box = 1,
  Question = 2,
}

/**
 * Hosts on which players have to tick the checkbox for the agreements, unless the store channel's settings say
 * otherwise.
 */
const BOX_HOSTS = ["oppo", "vivo"];

const KEY = "showAgreement";

export function hasConsented() {
  return FileCacheManager.getStringForKey(KEY, "0", false, true) === "1";
}

/** Stores whether the player has accepted the agreements. Call this only in response to the player's tap. */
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
