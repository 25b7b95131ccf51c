import { FileCacheManager } from "#core";
import { host } from "#host";
import { globals } from "../main/globals";
import { settings } from "../settings";
import { LoginUtil } from "./LoginUtil";

/** How the player still has to accept the agreements before entering the game. */
export enum Consent {
  /** Already accepted, or not required. */
  Given,
  /** Below the "enter" button. */
  ByCheckbox,
  ByDialog,
}

/** The operators' setting for a store channel. */
enum AgreementType {
  None = 0,
  Checkbox = 1,
  Dialog = 2,
}

/** Unless the store channel's settings say otherwise. */
const CHECKBOX_HOSTS = ["oppo", "vivo"];

const KEY = "showAgreement";

export function hasConsented() {
  return FileCacheManager.getStringForKey(KEY, "0", false, true) === "1";
}

/** Call this only in response to the player's tap. */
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
