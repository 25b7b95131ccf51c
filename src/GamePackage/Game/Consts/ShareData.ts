import { settings } from "../../../settings";

const entry = (page: string) => ["Share/fb_share.jpg", page] as [picture: string, page: string];

/** What leaves the game when somebody shares it. */
export const ShareData = {
  /** By store channel; `defaultAgent` serves those without an entry. */
  shareUrl: {
    defaultAgent: entry(settings.sharedPage),
    ...Object.fromEntries(
      Object.entries(settings.agentSharedPages).map(([agent, page]) => [agent, entry(page)]),
    ),
  } as Record<string, [picture: string, page: string]>,

  /** The game's page among friends, likewise. */
  fackbookUrl: {
    defaultAgent: settings.sharedPage,
    ...settings.agentSharedPages,
  } as Record<string, string>,
};
