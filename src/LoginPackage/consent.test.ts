import { afterEach, beforeEach, expect, test } from "vitest";
import { type HostKind, host, memoryStore, setHost, setStorage, storage } from "#host";
import { LoadingConfig } from "../LoadingPackage/LoadingConfig";
import { globals } from "../main/globals";
import { settings } from "../settings";
import { Consent, missingConsent, setConsent } from "./consent";

const original = { host, storage, agent: globals.__AGENT_CODE__ };
beforeEach(() => setStorage(memoryStore()));
afterEach(() => {
  setHost(original.host);
  setStorage(original.storage);
  globals.__AGENT_CODE__ = original.agent;
  LoadingConfig.getVerData = null;
});

const [questioned] = settings.dialogAgents;
const [boxed] = settings.checkboxAgents;

test.each<[string, string, HostKind, number | undefined, Consent]>([
  ["a channel with a dialog", questioned, "browser", undefined, Consent.ByDialog],
  ["a channel with a checkbox", boxed, "browser", undefined, Consent.ByCheckbox],
  ["any other channel", "elsewhere", "browser", undefined, Consent.Given],
  ["an app that requires a checkbox", "elsewhere", "vivo", undefined, Consent.ByCheckbox],
  ["a channel whose operators want a checkbox", questioned, "browser", 1, Consent.ByCheckbox],
  ["a channel whose operators want a dialog", "elsewhere", "browser", 2, Consent.ByDialog],
  ["a channel whose operators want neither", boxed, "browser", 0, Consent.Given],
])(
  "on %s players are asked for consent in the right way, and only once",
  (_case, agent, kind, agreementType, missing) => {
    globals.__AGENT_CODE__ = agent;
    setHost({ ...original.host, kind });
    LoadingConfig.getVerData = { extend: { agreementType } };
    expect(missingConsent()).toBe(missing);
    setConsent(true);
    expect(missingConsent()).toBe(Consent.Given);
  },
);
