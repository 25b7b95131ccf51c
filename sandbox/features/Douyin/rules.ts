import {
  ActivityType,
  grant,
  type Player,
  refuse,
  requireOpen,
  rules,
  showReward,
  storedState,
} from "#rules";
import { type PlatformRewardName, rewards } from "./rewards";

const platformRewardState = storedState("Douyin", () => ({
  claimed: {} as { [Done in PlatformRewardName]?: true },
}));

const rewardNameOf = (activityType: number) =>
  (Object.keys(rewards) as PlatformRewardName[]).find((name) => ActivityType[name] === activityType);

const event = (name: PlatformRewardName) => ({
  data: (player: Player) => ({
    douyin: { status: Number(platformRewardState(player).claimed[name] ?? false) },
  }),
});

export default rules({
  /** Only the platform's app knows whether the player has earned the reward, so the server has to trust the client. */
  Activity_DouyinActivity_GetReward(player, { activityType }) {
    requireOpen(player, "Douyin");
    const name = rewardNameOf(activityType) ?? refuse("ParamError");
    const { claimed } = platformRewardState(player);
    // The client reports each recording that the player shares, but only the first is rewarded.
    if (claimed[name] && name === "Douyin2") return {};
    if (claimed[name]) refuse("Common_UHadGetRewards");
    claimed[name] = true;
    const { reason, reward } = rewards[name];
    showReward(player, grant(player, reward, reason));
    return {};
  },

  events: {
    Douyin: event("Douyin"),
    Douyin1: event("Douyin1"),
    Facebook: event("Facebook"),
    GoogleScore: event("GoogleScore"),
    Douyin2: event("Douyin2"),
  },
});
