/** What a build must know before it has loaded anything. The values of development builds run against the sandbox. */
export const settings = {
  /** Patch scripts run only when the owner of this Ed25519 key has signed them. */
  patchKey: "a7c918c3fce4cfcf09f79840b0f21b55d4d56e93789f23ebf59fb08e51b872b7",
  /** Signs requests to the web backend, which checks them with the same key. */
  signingKey: "sandbox-key-1",
  /** The store channel of release builds, and its number. */
  agentCode: "wdsandbox",
  channelId: "1",
  /** Domain of the backend's hosts in release builds. */
  domain: "furnace-and-heroes.example",
  /** Hosts that a release build takes from the page's address or the page around it; those below them count too. */
  trustedHosts: ["furnace-and-heroes.example"],
  /** In the content server's address, what names the usual host and the one for store reviews. */
  contentHost: "cdn-",
  reviewContentHost: "cdn-review-",
  gameId: "1",
  /** Channels outside of China, and those of them on iOS. */
  overseasAgents: [] as string[],
  overseasIosAgents: [] as string[],
  /** Channels with a backend domain or a signing key of their own. */
  agentDomains: {} as Record<string, string>,
  agentKeys: {} as Record<string, string>,
  /** Channels whose browser forgets local storage and leaves no room for a notch. */
  forgetfulAgents: [] as string[],
};
