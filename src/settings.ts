const wechatTemplates = [1, 2, 3, 4, 5, 6].map((kind) => `sandbox-template-${kind}`);
const douyinTemplates = [1, 2, 3, 4, 5, 6, 7, 8].map((kind) => `sandbox-douyin-${kind}`);

/**
 * Settings of a client build, here for the sandbox. Every player can read them in the client's code. Exceptions for
 * store channels are listed by channel code.
 */
export const settings = {
  /** "CN" is the original language. Others use translated files and texts where they exist. */
  language: "CN",

  /** Store channel of release builds, and its id. */
  agentCode: "wdsandbox",
  channelId: "1",
  /** iOS channels outside China are in both lists. */
  overseasAgents: [] as string[],
  overseasIosAgents: [] as string[],
  overseasSocialPage: "https://www.furnace-and-heroes.example/news.html",

  /** Web page that players visit for a reward, or share on iOS outside China. */
  sharedPage: "https://www.furnace-and-heroes.example/",
  agentSharedPages: {} as Record<string, string>,
  /** Where players are asked to rate the game, by language. */
  storeListings: { default: "https://store.furnace-and-heroes.example/" } as Record<string, string> & {
    default: string;
  },

  /** For requests to the web backend, which uses the same key. It doesn't prove who has sent them. */
  signingKey: "sandbox-key-1",
  /** Public Ed25519 key. Only patch scripts signed with its private key run. */
  patchKey: "a7c918c3fce4cfcf09f79840b0f21b55d4d56e93789f23ebf59fb08e51b872b7",

  /** Of the backend's dates, in hours east of Greenwich. */
  backendZone: 8,

  /** Of the backend's hosts in release builds. */
  domain: "furnace-and-heroes.example",
  agentDomains: {} as Record<string, string>,
  agentKeys: {} as Record<string, string>,
  /**
   * The page or its URL can name another server for the client to use. Release builds accept only servers of these
   * domains and their subdomains.
   */
  trustedHosts: ["furnace-and-heroes.example"],
  /** Part of the content server's host name, and its replacement while an app store reviews the build. */
  contentHost: "cdn-",
  reviewContentHost: "cdn-review-",
  /** Folder of the uploaded portraits, with a slash at the end. */
  portraits: "https://portraits.furnace-and-heroes.example/",
  /**
   * `address` ends with a slash. Without `accessId` and `secret` nothing is uploaded. Since players can use this key too,
   * the storage must let it only add pictures to this bucket: not replace, delete or list them, nor add large files.
   */
  portraitStorage: { address: "", region: "", bucket: "", accessId: "", secret: "" },
  privacyPolicy: "https://www.furnace-and-heroes.example/privacy.html",
  netTestServer: "localhost",
  /** Server that records testers' taps in development builds. If empty, nothing is recorded. */
  clickRecorder: "",

  /** The product in the backend's host names. */
  project: "p7",
  overseasProject: "p7",
  languageProjects: {} as Record<string, string>,
  /** The product in two services of the backend. */
  giftCodeProject: "p7",
  identityProject: "rq4",

  /** The game at the publisher: for the backend, and for message subscriptions. */
  gameId: "1",
  subscriptionGameId: "100000001",
  /** Patch scripts can report chat messages to `address`, unless it is empty. The others are the publisher's ids. */
  chatLog: { address: "", gameId: "1", channelId: "1", packageName: "sandbox" },

  /** Account that players can contact. */
  customerService: "",
  /** File names in "UI/Login/", without ".png". */
  agentLogos: {} as Record<string, string>,

  // Store channels with a special rule

  /** No contact is shown, and `GameSettingView` offers neither customer service nor the game club. */
  agentsWithoutService: ["dodozeverarad2"],
  /** The game's logo is shown, as in overseas channels and those in `agentLogos`. */
  logoAgents: ["test", "wdsandbox", "tessarowechat", "radedevaruded"],
  /** The backend finds the player's account by the session of the SDK, as in all overseas channels. */
  sessionAgents: ["zovevezarev"],
  /**
   * The browser deletes local storage, so settings are also kept in the host's storage. The client caches as little as
   * possible, and screens leave no room for a notch.
   */
  forgetfulAgents: [] as string[],
  /** Players have to accept the agreements, unless the operators decide otherwise. */
  dialogAgents: ["p7tessarohw", "p7h5btvossik", "p7h5btvossikios", "p7h5btlumet", "p7h5btlumetios"],
  checkboxAgents: ["p7tessarosq", "wddouyinxiaogame", "p7h5btpintaro", "p7h5bttessik"],
  /** A mini-game enters the game without a tap only if the player has a character and has accepted the agreements. */
  carefulAgents: ["wddouyinxiaogame", "p7tessaromt"],
  agentsWithoutSharing: ["p7tessaromt"],
  /** The game constant "AdvSwitch2" enables videos, instead of "AdvSwitch". */
  ownAdSwitchAgents: ["dodozeverarad2"],
  /** The SDK, not the host app, asks players to subscribe to messages. */
  sdkSubscriptionAgents: ["p3tessaromerrow"],

  /**
   * Whether the home screen has a button for the host app's game club. Store channels that aren't listed have it only
   * in development builds, except "test", which always has it.
   */
  gameClubs: { tessarowechat: true, wddouyinxiaogame: true, p7tessarofenwa: false } as Record<
    string,
    boolean
  >,
  /** Of the game in the host app's game club. */
  clubAppId: "sandbox",

  /** Ids of the rewarded video ads, by host, with exceptions for single store channels on WeChat. */
  adUnits: { wechat: "adunit-0000000000000001", bytedance: "sandboxunit0000001" } as Record<string, string>,
  agentAdUnits: { radedevaruded: "adunit-0000000000000002" } as Record<string, string>,

  /** For subscription messages, in the order of `WXSubscribeType`. Without a template the player isn't asked. */
  templates: wechatTemplates,
  agentTemplates: {
    radedevaruded: wechatTemplates.slice(0, 5),
    wddouyinxiaogame: douyinTemplates,
    wddouyinh5: douyinTemplates,
  } as Record<string, string[]>,

  /**
   * One partner's store channels require a signature in the client's reports about characters. `partnerSignKey`: name
   * of the signature's field. `partnerAgents`: text by which these channels are recognised.
   */
  partnerSignKey: "partner_sign",
  partnerAgents: "divozuviv",
};
