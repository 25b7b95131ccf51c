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
  ByCheckbox,
  /** The player has to accept the agreements in a dialog. */
  ByDialog,
}

/** The operators' setting for how a store channel asks for consent to the agreements. */
enum AgreementType {
  None = 0,
  Checkbox = 1,
  Dialog = 2,
}

/**
 * Hosts on which players have to tick the checkbox for the agreements, unless the store channel's settings say
 * otherwise.
 */
const CHECKBOX_HOSTS = ["oppo", "vivo"];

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
    case AgreementType.Checkbox:
      return Consent.ByCheckbox;
    case AgreementType.Dialog:
      return Consent.ByDialog;
  }
  const agent = globals.__AGENT_CODE__;
  if (settings.dialogAgents.includes(agent)) return Consent.ByDialog;
  return settings.checkboxAgents.includes(agent) || CHECKBOX_HOSTS.includes(host.kind)
    ? Consent.ByCheckbox
    : Consent.Given;
}
