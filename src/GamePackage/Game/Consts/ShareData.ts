/*
 * Builds two tables of shared pages from the settings as the module loads, each with a
 * `defaultAgent` entry beside those per agent.
 */
import { settings } from "../../../settings";

/**
 * Without the cast, the pair would be typed as `string[]`.
 */
const entry = (page: string) => ["Share/fb_share.jpg", page] as [picture: string, page: string];

export const ShareData = {
  /** By store channel. */
  shareUrl: {
    defaultAgent: entry(settings.sharedPage),
    ...Object.fromEntries(
      Object.entries(settings.agentSharedPages).map(([agent, page]) => [agent, entry(page)]),
    ),
  } as Record<string, [picture: string, page: string]>,

  /** The page that players visit for a reward. */
  fackbookUrl: {
    defaultAgent: settings.sharedPage,
    ...settings.agentSharedPages,
  } as Record<string, string>,
};
