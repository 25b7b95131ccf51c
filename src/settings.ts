const wechatTemplates = [1, 2, 3, 4, 5, 6].map((kind) => `sandbox-template-${kind}`);
const douyinTemplates = [1, 2, 3, 4, 5, 6, 7, 8].map((kind) => `sandbox-douyin-${kind}`);

/**
 * What a build of the client is told: its language, addresses, keys, ids, and the store channels that differ from the
 * others, by their codes. These values run against the sandbox.
 */
export const settings = {
  /** "CN" is what everything is written in; any other takes translated files and texts, as far as there are some. */
  language: "CN",

  /** The store channel of release builds, and its number. */
  agentCode: "wdsandbox",
  channelId: "1",
  /** Channels outside of China, and those of them on iOS. */
  overseasAgents: [] as string[],
  overseasIosAgents: [] as string[],
  /** Where players outside of China read the news. */
  overseasSocialPage: "https://www.furnace-and-heroes.example/news.html",

  /** The game's page that players share outside of China, and channels with one of their own. */
  sharedPage: "https://www.furnace-and-heroes.example/",
  agentSharedPages: {} as Record<string, string>,
  /** The game in the store whose players are asked to rate it, by language. */
  storeListings: { default: "https://store.furnace-and-heroes.example/" } as Record<string, string> & {
    default: string;
  },

  /** Signs requests to the web backend, which checks them with the same key. */
  signingKey: "sandbox-key-1",
  /** Patch scripts run only when the owner of this Ed25519 key has signed them. */
  patchKey: "a7c918c3fce4cfcf09f79840b0f21b55d4d56e93789f23ebf59fb08e51b872b7",

  /** In which zone the backend writes dates, in hours east of Greenwich. */
  backendZone: 8,

  /** Domain of the backend's hosts in release builds. */
  domain: "furnace-and-heroes.example",
  /** Channels with a domain or a signing key of their own. */
  agentDomains: {} as Record<string, string>,
  agentKeys: {} as Record<string, string>,
  /** Hosts that a release build takes from the page's address or the page around it; those below them count too. */
  trustedHosts: ["furnace-and-heroes.example"],
  /** In the content server's address, what names the usual host and the one for store reviews. */
  contentHost: "cdn-",
  reviewContentHost: "cdn-review-",
  /** Where uploaded portraits lie, with a slash at the end. */
  portraits: "https://portraits.furnace-and-heroes.example/",
  /** The storage that takes them, with a slash at the end of its address. Without id and secret nothing is uploaded. */
  portraitStorage: { address: "", region: "", bucket: "", accessId: "", secret: "" },
  privacyPolicy: "https://www.furnace-and-heroes.example/privacy.html",
  /** The game server for network tests; developers only. */
  netTestServer: "localhost",
  /** The machine on which testers record what they tap, in builds for developers. Without one nothing is recorded. */
  clickRecorder: "",

  /** The product in the names of the backend's hosts, also where an edition has hosts of its own. */
  project: "p7",
  overseasProject: "p7",
  languageProjects: {} as Record<string, string>,
  /** The product, as the backend's gift codes and its identity check know it. */
  giftCodeProject: "p7",
  identityProject: "rq4",

  /** The game at the publisher: in the backend, and in subscriptions. */
  gameId: "1",
  subscriptionGameId: "100000001",
  /** Where the publisher collects what players write in the chat, and what it calls game, channel and app there. */
  chatLog: { address: "", gameId: "1", channelId: "1", packageName: "sandbox" },

  /** The account that answers players' questions, where a screen names one, and the channels that name none. */
  customerService: "",
  agentsWithoutService: ["dodozeverarad2"],

  /** Channels that show the game's logo, besides those abroad and those with their own. */
  logoAgents: ["test", "wdsandbox", "tessarowechat", "radedevaruded"],
  /** Pictures below "UI/Login/" for channels with a logo of their own. */
  agentLogos: {} as Record<string, string>,
  /** Where a session of the host's SDK stands for the account, as it does outside of China. */
  sessionAgents: ["zovevezarev"],
  /** Where the browser forgets local storage and leaves no room for a notch. */
  forgetfulAgents: [] as string[],
  /** Where players consent to the agreements even if the operators ask for nothing: by a question, or by a box. */
  questionAgents: ["p7tessarohw", "p7h5btvossik", "p7h5btvossikios", "p7h5btlumet", "p7h5btlumetios"],
  boxAgents: ["p7tessarosq", "wddouyinxiaogame", "p7h5btpintaro", "p7h5bttessik"],
  /** Where a mini-game passes the login screen by itself only after that. */
  carefulAgents: ["wddouyinxiaogame", "p7tessaromt"],
  /** Whether there is an entry to the host app's game club; other channels have it in development builds. */
  gameClubs: { tessarowechat: true, wddouyinxiaogame: true, p7tessarofenwa: false } as Record<
    string,
    boolean
  >,
  /** The game, as that app knows it. */
  clubAppId: "sandbox",
  agentsWithoutSharing: ["p7tessaromt"],

  /** Units of rewarded videos, by host and for single channels. */
  adUnits: { wechat: "adunit-0000000000000001", bytedance: "sandboxunit0000001" } as Record<string, string>,
  agentAdUnits: { radedevaruded: "adunit-0000000000000002" } as Record<string, string>,

  /** Where the constant "AdvSwitch2" says whether there are videos, in place of "AdvSwitch". */
  ownAdSwitchAgents: ["dodozeverarad2"],

  /** Templates of subscription messages, in the order of their kinds; kinds without one are not offered. */
  templates: wechatTemplates,
  agentTemplates: {
    radedevaruded: wechatTemplates.slice(0, 5),
    wddouyinxiaogame: douyinTemplates,
    wddouyinh5: douyinTemplates,
  } as Record<string, string[]>,
  /** Where the SDK asks players for subscriptions, not the app. */
  sdkSubscriptionAgents: ["p3tessaromerrow"],

  /** A partner wants reports of characters signed, under this name; its channels' codes contain the other. */
  partnerSignKey: "partner_sign",
  partnerAgents: "divozuviv",
};
